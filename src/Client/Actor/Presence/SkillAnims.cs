using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Presence;

/// <summary>How skills are acted out: each skill has a letter, and each class, weapon and letter a sequence of clips.</summary>
public static class SkillAnims
{
    public enum K { Shot, Weapon, NoTarget, Buff, Throw }

    /// <param name="Hold">The step that is stretched to fill the cast; outside the list for none.</param>
    /// <param name="Clips">Null for a step without a clip.</param>
    public sealed record Steps(int Hold, string?[] Clips);

    private const string LettersFile = "技能动作.tsv", SequencesFile = "技能动作真表.tsv";

    private static readonly FileTable<Dictionary<int, string>> Letters = new(() => RaceModels.AnimationsDir, [LettersFile], Load);
    private static readonly FileTable<Dictionary<string, Steps>> Lines = new(() => RaceModels.AnimationsDir, [SequencesFile], LoadSeq);

    /// <summary>Players cast by their class's sequences, and stand ready to fight for as long as the server says.</summary>
    public static bool UseOriginal { get; set; } = true;

    public static bool HasTable => Sequences.Count > 0;

    private static Dictionary<string, Steps> Sequences => Lines.Value;

    /// <summary>Has workers read both tables.</summary>
    public static Task ReadAhead() => Task.WhenAll(Letters.ReadAhead(), Lines.ReadAhead());

    public static string Letter(int skillId) => Letters.Value.GetValueOrDefault(skillId, "");

    public static K Kind(int skillId) => Letter(skillId) switch
    {
        var letter when letter.StartsWith("Mix", StringComparison.OrdinalIgnoreCase) => K.Weapon,
        "DD" or "DI" or "M" or "U" or "V" or "S" or "Y" or "Z" or "t" => K.Weapon,
        "D2" or "H2" or "G" or "A" or "B" or "N" or "W" or "X" or "i" => K.NoTarget,
        "D" or "j" => K.Buff,
        "E2" or "K2" or "E" or "L" or "H" => K.Throw,
        _ => K.Shot,
    };

    /// <summary>The line for that weapon, or else the one for weapon 0; null without either.</summary>
    public static Steps? Sequence(string? classKey, int weaponIndex, int skillId)
    {
        if (classKey == null || Letter(skillId) is not { Length: > 0 } letter) return null;
        return Sequences.GetValueOrDefault($"{classKey}|{weaponIndex}|{letter}") ?? Sequences.GetValueOrDefault($"{classKey}|0|{letter}");
    }

    private static Dictionary<int, string> Load()
    {
        var letters = new Dictionary<int, string>();
        if (Rows(LettersFile, "") is not { } rows) return letters;
        foreach (var row in rows)
            if (row is [var skill, var letter, ..] && int.TryParse(skill, out var id)) letters[id] = letter.Trim();
        Log.Info($"[技能动作] {letters.Count} 个技能");
        return letters;
    }

    private static Dictionary<string, Steps> LoadSeq()
    {
        var sequences = new Dictionary<string, Steps>(StringComparer.OrdinalIgnoreCase);
        if (Rows(SequencesFile, "（退回中午版）") is not { } rows) return sequences;
        foreach (var row in rows)
        {
            if (row is not [var classKey, var weapon, var letter, var step, var clips, ..] || !int.TryParse(step, out var hold)) continue;
            var names = clips.Split('>', StringSplitOptions.TrimEntries).Select(name => name is "" or "—" ? null : name);
            sequences[$"{classKey}|{weapon}|{letter}"] = new Steps(hold, [.. names]);
        }
        Log.Info($"[技能动作] 真表 {sequences.Count} 笔");
        return sequences;
    }

    private static IEnumerable<string[]>? Rows(string file, string whenMissing)
    {
        try
        {
            if (ClientPaths.Find(RaceModels.AnimationsDir, file) is { } path)
                return File.ReadAllLines(path).Where(line => line is not ("" or ['#', ..])).Select(line => line.Split('\t'));
            Log.Info($"[技能动作] 没有 {Path.Combine(RaceModels.AnimationsDir ?? "", file)}{whenMissing}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[技能动作] 读 {file} 失败：{e.Message}");
        }
        return null;
    }
}
