/*
 * Lays out the match list, the result tables and the hero list from an OlympiadState handed in on
 * each pass. Each Draw method opens its frame with the state's flag and a kept rectangle by
 * reference, returns if the frame is not shown, and otherwise draws its rows and a button that
 * clears the flag. The player's choice of a match leaves through OnWatch, and class names come in
 * through ClassName. Scroll positions live in the instance, so the same object must serve from
 * pass to pass.
 */
using Zq.Engine;
using Zq.State.Olympiad;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The arena's windows: the matches to watch, a match's result, and the heroes. Each is shown while its flag in the state is set.</summary>
public sealed partial class OlympiadWnd
{
    private const int Running = 2;
    private const float MatchH = 20, ResultH = 16, HeroH = 18;

    private static readonly WindowFrame ListFrame = new("奥林匹亚比赛", "奥林匹亚比赛清单", 420, 320, Spots.Middle);
    private static readonly WindowFrame ResultFrame = new("奥林匹亚结果", "比赛结果", 480, 300, Spots.Middle);
    private static readonly WindowFrame HeroFrame = new("英雄名单", "英雄名单", 601, 325, Spots.Middle) { Layout = "HeroTowerWnd", OwnSize = true, Anchored = true };

    /// <summary>
    /// Indexed by a match's kind. Kind -1 has no entry here, and MatchRow deals with it before it
    /// looks in the array.
    /// </summary>
    private static readonly string[] Kinds = ["", "不分职业", "分职业"];
    private static readonly Color Green = new(0.55f, 0.85f, 0.55f), Red = new(1, 0.55f, 0.5f);

    private static readonly Column[] MatchColumns =
        [new("场地", 0, 50), new("种类", 50, 80), new("状态", 130, 70), new("选手 1", 200, 110), new("选手 2", 310, 94)];

    private static readonly Column[] ResultColumns =
        [new("名字", 0, 108), new("血盟", 110, 98), new("职业", 210, 88), new("伤害", 300, 58), new("积分", 360, 48), new("增减", 410, 48)];

    private static readonly Column[] HeroColumns =
        [new("名字", 0, 125), new("职业", 130, 115), new("血盟", 250, 125), new("同盟", 380, 125), new("次数", 510, 60)];

    public Rect ListRect, ResultRect, HeroRect;
    /// <summary>
    /// The defaults let the windows draw before the owner has set anything: names and icons are
    /// then empty strings.
    /// </summary>
    public Func<int, string> ClassName = _ => "", SkillIcon = _ => "";
    public Func<int> MyId = () => 0;
    public Action? OnMatchList, OnEndObserve;

    /// <summary>The arena, from 0.</summary>
    public Action<int>? OnWatch;

    private readonly ScrollArea _matches = ScrollArea.ByLines(MatchH), _result = ScrollArea.ByLines(ResultH);
    /// <summary>
    /// Index of the first hero shown. DrawHeroes brings it back into range in each pass before it
    /// is used.
    /// </summary>
    private int _hrow;

    public void DrawList(OlympiadState state)
    {
        using var w = ListFrame.Draw(ref state.ListOpen, ref ListRect);
        if (!w.Shown) return;
        var c = w.Content;
        Column.Heads(c with { H = 14 }, MatchColumns, ZqGui.TextGray);
        if (state.Matches.Count == 0) ZqGui.Label(c.At(0, 18, 300, 14), "现在没有比赛");
        // The heads take 18 at the top, and the hint and the button take 30 at the bottom.
        using (var view = _matches.Lines(c.At(0, 18, c.W, c.H - 18 - 30), state.Matches.Count))
            foreach (var row in view.Rows(MatchH, state.Matches.Count)) MatchRow(row.Cut(18), state.Matches[row.Index]);
        ZqGui.Label(c.At(0, c.H - 30, 250, 14), "点一列＝去那一场观战");
        if (ZqGui.Button(Corner(c), "关闭")) state.ListOpen = false;
    }

    private static Rect Corner(Rect c) => c.At(c.W - 90, c.H - 28, 88, 26);

    private void MatchRow(Row row, OlyMatch match)
    {
        using var about = ZqGui.About(match.Stadium);
        var running = match.State == Running;
        if (running) ZqGui.Fill(row.R, new Color(0.35f, 0.15f, 0.1f, 0.35f));
        // Stadiums count from 0 but are shown from 1, while OnWatch still gets the number from 0.
        // Adding a long keeps the sum from overflowing at the largest int.
        MatchColumns[0].Draw(row, $"{match.Stadium + 1L}");
        // The cast turns a negative kind into a huge number, so one comparison guards both ends of
        // the array: -2 becomes 4294967294 and gives an empty cell.
        MatchColumns[1].Draw(row, match.Kind == -1 ? "队伍" : (uint)match.Kind < Kinds.Length ? Kinds[match.Kind] : "");
        MatchColumns[2].Draw(row, running ? "进行中" : "等待中", running ? new Color(1, 0.55f, 0.45f) : ZqGui.TextGray);
        MatchColumns[3].Draw(row, match.P1);
        MatchColumns[4].Draw(row, match.P2);
        if (row.Tapped) OnWatch?.Invoke(match.Stadium);
    }

    public void DrawResult(OlympiadState state)
    {
        using var w = ResultFrame.Draw(ref state.ResultOpen, ref ResultRect);
        if (!w.Shown) return;
        var c = w.Content;
        ZqGui.LabelCenter(c with { H = 16 }, state.Tie ? "平手" : Texts.Of($"胜利：{state.Winner}"), ZqGui.TextGold);

        var area = c.At(0, 22, c.W, c.H - 22 - 30);
        // The four extra lines are a title and a row of heads for each team, and 6 is the gap
        // between the tables. Three fighters a side give 10 * 16 + 6 = 166. This must agree with
        // how far Table moves y, or the scrolled height would not fit what is drawn.
        var height = (4 + state.Winners.Count + state.Losers.Count) * ResultH + 6;
        using (var view = _result.View(area, height, ScrollArea.Beside(area)))
        {
            var tables = view.At(0, 0, c.W, height);
            var y = Table(state.Tie ? "一方" : "胜方", state.Winners, tables, 0, Green);
            Table(state.Tie ? "另一方" : "败方", state.Losers, tables, y + 6, Red);
        }
        if (ZqGui.Button(Corner(c), "确定")) state.ResultOpen = false;
    }

    /// <summary>One team; gives the y below it.</summary>
    private float Table(string title, List<OlyResultRow> fighters, Rect c, float y, Color color)
    {
        ZqGui.Label(c.At(0, y, 100, 14), title, color);
        Column.Heads(c.At(0, y + ResultH, c.W, 14), ResultColumns, ZqGui.TextGray);
        // With three fighters from y 0, the rows start at 32 and the method gives 80; the second
        // table then starts at 86.
        y += 2 * ResultH;
        foreach (var row in new RowList(c.At(0, y, c.W, ResultH), 0, fighters.Count))
        {
            var fighter = fighters[row.Index];
            var cells = row.Cut(14);
            ResultColumns[0].Draw(cells, fighter.Name);
            ResultColumns[1].Draw(cells, fighter.Clan);
            ResultColumns[2].Draw(cells, ClassName(fighter.ClassId));
            ResultColumns[3].Draw(cells, $"{fighter.Damage}");
            ResultColumns[4].Draw(cells, $"{fighter.Points}");
            // A gain gets a plus sign and a loss a minus; zero is shown bare and counts as green.
            ResultColumns[5].Draw(cells, $"{fighter.Diff:+0;-0;0}", fighter.Diff >= 0 ? Green : Red);
        }
        return y + fighters.Count * ResultH;
    }

    public void DrawHeroes(OlympiadState state)
    {
        using var w = HeroFrame.Draw(ref state.HeroOpen, ref HeroRect);
        if (!w.Shown) return;
        var c = w.Content;
        var heroes = state.Heroes;
        // Whole rows only: 18 of the 50 belong to the heads and 32 to the buttons below. A content
        // height of 250 gives 200 / 18, so 11 rows.
        var lines = (int)((c.H - 50) / HeroH);
        if (heroes.Count > lines)
        {
            // A page moves one row less than is visible, so that one row of the old page stays in
            // sight.
            if (ZqGui.Button(c.At(0, c.H - 28, 40, 26), "▲", rapid: true)) _hrow -= lines - 1;
            if (ZqGui.Button(c.At(44, c.H - 28, 40, 26), "▼", rapid: true)) _hrow += lines - 1;
        }
        // Clamping comes after the buttons and the wheel, and also pulls the view back when the
        // list has shrunk. The inner Max matters for short lists, since Math.Clamp throws if its
        // upper bound is below the lower.
        _hrow = Math.Clamp(_hrow + Kit.Notches(c), 0, Math.Max(0, heroes.Count - lines));

        Column.Heads(c with { H = 14 }, HeroColumns, ZqGui.TextGold);
        if (heroes.Count == 0) ZqGui.Label(c.At(0, 18, 300, 14), "现在没有英雄");
        foreach (var row in new RowList(c.At(0, 18, c.W, HeroH), _hrow, Math.Min(heroes.Count, _hrow + lines))) HeroLine(row, heroes[row.Index]);
        if (ZqGui.Button(Corner(c), "关闭")) state.HeroOpen = false;
    }

    private void HeroLine(Row row, HeroRow hero)
    {
        // Parity is counted from the first visible row, so the stripes stay in place on the screen
        // while the names scroll.
        if ((row.Index - _hrow) % 2 == 0) ZqGui.Fill(row.R, new Color(1, 1, 1, 0.04f));
        HeroColumns[0].Draw(row, hero.Name, new Color(0.85f, 0.7f, 1));
        HeroColumns[1].Draw(row, ClassName(hero.ClassId));
        HeroColumns[2].Draw(row, hero.Clan);
        HeroColumns[3].Draw(row, hero.Ally);
        HeroColumns[4].Draw(row, $"{hero.Count}");
    }
}
