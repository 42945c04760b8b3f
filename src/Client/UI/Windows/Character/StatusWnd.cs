/*
 * Draws the character sheet from the player object and the stats passed to Draw, and keeps no copy
 * of either. Draw lays one row rectangle at the top of the content and hands it on, moved down by
 * fixed steps, to Header, Gauges and Numbers. Header and Gauges place their rows by offsets, while
 * Numbers writes through a Sheet, which moves its own row down after each call. The order of the
 * calls in Numbers is therefore the order on the screen.
 */
using Zq.Engine;
using Zq.State.Objects;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The character sheet: rank, gauges and every number that the server tells of the player.</summary>
public sealed class StatusWnd
{
    /// <summary>
    /// Numbers starts 124 below the top of the content and adds five headings of 25 and thirteen
    /// rows of 16, so it ends at 457. Check the room that is left before adding a row.
    /// </summary>
    public const float Height = 503;

    private static readonly WindowFrame Frame = new("状态", "状态", 296, Height, Spots.At(8, 70))
    {
        Layout = "DetailStatusWnd", OwnSize = true, Anchored = true, Dark = false,
    };

    /// <summary>
    /// Indexed by PledgeClass from 0 to 12; any other value is shown as "-".
    /// </summary>
    private static readonly string[] PledgeClassName = ["流浪者", "侍从", "继承者", "骑士", "长老", "男爵", "子爵", "伯爵", "侯爵", "公爵", "大公爵", "统治者", "皇帝"];
    /// <summary>
    /// Indexed by AttackElement. The resistances in Numbers follow the same order, but have their
    /// labels written out there.
    /// </summary>
    private static readonly string[] ElemName = ["火", "水", "风", "地", "神圣", "黑暗"];

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ClassName = _ => "";

    /// <summary>What dyes add, in the order 智力, 力量, 体质, 精神, 敏捷, 智慧.</summary>
    public int[]? Henna;

    public void Draw(PlayerObject? me, MyStats my)
    {
        ScreenRect = default;
        if (!Open || me == null) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        // A template one row high, with a margin of 4 on both sides. The header's four rows end at
        // 64 and the gauges at 68 + 36 + 16 = 120, which is why the blocks start at 68 and 124.
        var rows = w.Content.At(4, 0, w.Content.W - 8, 16);
        Header(rows, me, my);
        Gauges(rows.Moved(0, 68), me, my);
        Numbers(new Sheet(rows.Moved(0, 124)), my);
    }

    private void Header(Rect r, PlayerObject me, MyStats my)
    {
        // Both ranks use the same star, so a player who has both gets two.
        ZqGui.Label(r, $"{(my.Noble ? "☆" : "")}{(my.Hero ? "☆" : "")}  {me.Name}", ZqGui.TextWhite);
        ZqGui.Label(r.At(0, 16, 60, 16), "所属血盟");
        ZqGui.Label(r.At(62, 16, r.W - 62, 16), my.ClanId == 0 ? "无所属血盟" : Texts.Of($"血盟 #{my.ClanId}"), ZqGui.TextWhite);
        ZqGui.Label(r.At(0, 32, 60, 16), "社会阶级");
        ZqGui.Label(r.At(62, 32, r.W - 62, 16), PledgeClassName.ElementAtOrDefault(my.PledgeClass) ?? "-", ZqGui.TextWhite);
        // An empty or null class name falls back to the number of the class.
        var profession = ClassName(my.ClassId) is { Length: > 0 } name ? name : Texts.Of($"职业 {my.ClassId}");
        ZqGui.Label(r.Moved(0, 48), $"Lv {me.Level}  {profession}", ZqGui.TextWhite);
    }

    private static void Gauges(Rect r, PlayerObject me, MyStats my)
    {
        Rect left = r.Column(0, 2, 6), right = r.Column(1, 2, 6);
        Bar(left, "体力", 40, "HP", me.CurHp, me.MaxHp, $"{me.CurHp}/{me.MaxHp}");
        Bar(right, "CP", 30, "CP", my.CurCp, my.MaxCp, $"{my.CurCp}/{my.MaxCp}");

        Bar(left.Moved(0, 18), "魔力", 40, "MP", me.CurMp, me.MaxMp, $"{me.CurMp}/{me.MaxMp}");
        ZqGui.TexPart(right.At(0, 19, 18, 14), "Icon.Icon_DF_Common_Weight", new Rect(0, 0, 18, 14));
        // The label is empty because the weight icon stands in its 30 units. LoadShare is a share
        // with 1 as the full gauge, as is ExpPct below.
        Bar(right.Moved(0, 18), "", 30, "Exp", my.LoadShare, 1, Texts.Percent(my.LoadShare));

        Bar(left.Moved(0, 36), "经验值", 40, "Exp", my.ExpPct, 1, Texts.Percent(my.ExpPct));
        ZqGui.Label(right.At(0, 36, 30, 16), "SP");
        ZqGui.Value(right.At(30, 36, right.W - 32, 16), $"{my.Sp}");
    }

    private static void Bar(Rect r, string label, float labelW, string kind, double value, double max, GuiText caption)
    {
        ZqGui.Label(r with { W = labelW }, label);
        ZqGui.Gauge(r.At(labelW, 2, r.W - labelW, 12), kind, value, max, caption);
    }

    /// <summary>
    /// All calls must go to this one variable: Sheet is a struct, and a copy handed to a helper
    /// would move down without it.
    /// </summary>
    private void Numbers(Sheet sheet, MyStats my)
    {
        sheet.Section("战斗数值");
        sheet.Pair("攻击力", my.PAtk, "魔法攻击力", my.MAtk);
        sheet.Pair("防御力", my.PDef, "魔法防御力", my.MDef);
        sheet.Pair("命中率", my.Accuracy, "回避率", my.Evasion);
        sheet.Pair("致命攻击率", my.Critical, "移动速度", my.RunSpd);
        sheet.Pair("攻击速度", my.AtkSpd, "施法速度", my.CastSpd);

        sheet.Section("基本能力");
        // The second argument is the index into Henna, whose order differs from the one on the
        // screen. With Str 40 and Henna[1] = 3 the text is "40(+3)"; a missing array, a short one
        // or a zero leaves "40".
        sheet.Three(("力量", Dyed(my.Str, 1)), ("敏捷", Dyed(my.Dex, 4)), ("体质", Dyed(my.Con, 2)));
        sheet.Three(("智力", Dyed(my.Int, 0)), ("智慧", Dyed(my.Wit, 5)), ("精神", Dyed(my.Men, 3)));

        sheet.Section("社会关系");
        sheet.Pair("性向", my.Karma, "个人声望值", my.Fame);
        sheet.Pair("PVP/PK", $"{my.PvpKills} / {my.PkKills}", "评价/推荐", $"{my.RecHave} / {my.RecLeft}");

        sheet.Section("攻击属性值");
        // An index outside 0 to 5 gives null. The sheet then shows 无 and 0, whatever
        // AttackElementValue holds.
        var element = ElemName.ElementAtOrDefault(my.AttackElement);
        sheet.Pair("攻击属性", element ?? "无", "攻击属性值", $"{(element == null ? 0 : my.AttackElementValue)}");

        sheet.Section("防御属性值");
        // Must have at least six entries, since indexes 0 to 5 are read without a check.
        var defense = my.DefenseElement;
        sheet.Pair("火耐性", defense[0], "水耐性", defense[1]);
        sheet.Pair("风耐性", defense[2], "地耐性", defense[3]);
        sheet.Pair("神圣耐性", defense[4], "黑暗耐性", defense[5]);
    }

    /// <summary>"40", or "40(+3)" with a dye.</summary>
    private string Dyed(int value, int stat) =>
        Henna != null && stat < Henna.Length && Henna[stat] != 0 ? Texts.Of($"{value}({Henna[stat]:+0;-0})") : Texts.Of($"{value}");

    /// <summary>Writes sections and their rows one under the other.</summary>
    private struct Sheet(Rect row)
    {
        /// <summary>
        /// The heading is 4 wider than the rows on either side. It starts 4 down and is 18 high,
        /// with a line at 22, so the next row at 25 clears it.
        /// </summary>
        public void Section(string title)
        {
            var head = row.At(-4, 4, row.W + 8, 18);
            ZqGui.Section(head, title);
            ZqGui.Panel(head.At(0, 18, head.W, 1));
            row = row.Moved(0, 25);
        }

        public void Pair(string a, int valueA, string b, int valueB) => Pair(a, $"{valueA}", b, $"{valueB}");

        public void Pair(string a, GuiText valueA, string b, GuiText valueB)
        {
            var half = row.W / 2;
            ZqGui.Label(row.At(0, 0, half - 50, 16), a);
            ZqGui.Value(row.At(half - 60, 0, 52, 16), valueA);
            ZqGui.Label(row.At(half + 4, 0, half - 50, 16), b);
            ZqGui.Value(row.At(row.W - 60, 0, 58, 16), valueB);
            row = row.Moved(0, 16);
        }

        public void Three(params ReadOnlySpan<(string Label, string Value)> stats)
        {
            for (var i = 0; i < stats.Length; i++)
            {
                var column = row.Column(i, 3, 0);
                ZqGui.Label(column, stats[i].Label);
                // The last column keeps 2 free instead of 8, so that its value ends at the same
                // right edge as the second value of Pair.
                ZqGui.Value(column with { W = column.W - (i == 2 ? 2 : 8) }, stats[i].Value);
            }
            row = row.Moved(0, 16);
        }
    }
}
