using System.Globalization;

namespace Zq.UI.Common;

/// <summary>The small texts and numbers that every window writes the same way.</summary>
public static class Texts
{
    /// <summary>An interpolated text as a string, without garbage when it was made before.</summary>
    public static string Of(GuiText text) => text.ToString();

    /// <summary>1234567 → "1,234,567"</summary>
    public static string Money(long value) => Of($"{value:N0}");

    /// <summary>The count in the corner of a cell: from 100000 on in thousands.</summary>
    public static string Count(long count) => count < 100_000 ? Of($"{count}") : Of($"{count / 1000}K");

    /// <summary>The name, or "物品 57" for an item that has none.</summary>
    public static string ItemName(Func<int, string?> names, int id) => names(id) is { Length: > 0 } name ? name : Of($"物品 {id}");

    /// <summary>The name with "+7 " in front of an enchanted item.</summary>
    public static string ItemTitle(Func<int, string?> names, int id, int enchant) =>
        enchant > 0 ? Of($"+{enchant} {ItemName(names, id)}") : ItemName(names, id);

    /// <summary>The name, or "技能 3" for a skill that has none.</summary>
    public static string SkillName(Func<int, string?> names, int id) => names(id) is { Length: > 0 } name ? name : Of($"技能 {id}");

    /// <summary>"猛击  Lv 9"; a level above 100 is route × 100 + enchant level, and reads "Lv +5".</summary>
    public static string SkillTitle(Func<int, string?> names, int id, int level) =>
        level > 100 ? Of($"{SkillName(names, id)}  Lv +{level % 100}") : Of($"{SkillName(names, id)}  Lv {level}");

    /// <summary>What the skill table's magic number says.</summary>
    public static string SkillKind(int magic) => magic switch { 0 => "物理", 1 => "魔法", 3 => "歌舞", _ => "其他" };

    /// <summary>0.5 → "50.00%"</summary>
    public static string Percent(double share) => Of($"{share * 100:0.00}%");

    /// <summary>What was typed into a digit box: commas and blanks don't count, and what is no number gives the other value.</summary>
    public static long Number(string? typed, long otherwise = 0) =>
        long.TryParse(typed?.Replace(",", ""), NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite,
            CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    /// <summary>Seconds until then, never below 0.</summary>
    public static double SecondsLeft(DateTime utc) => Math.Max(0, (utc - Clock.UtcNow).TotalSeconds);

    /// <summary>That moment lies less than so many seconds back.</summary>
    public static bool Recent(DateTime utc, double seconds) => (Clock.UtcNow - utc).TotalSeconds < seconds;

    /// <summary>Seconds since 1970 as the player's own "MM-dd HH:mm".</summary>
    public static string Moment(long unixSeconds)
    {
        var at = DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(unixSeconds, 0, 253_402_300_799)).LocalDateTime;
        return Of($"{at.Month:00}-{at.Day:00} {at.Hour:00}:{at.Minute:00}");
    }
}
