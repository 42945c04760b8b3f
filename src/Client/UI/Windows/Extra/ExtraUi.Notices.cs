/*
 * Draws what lies over the world outside the panels. Draw calls Notices before the panels, for the
 * observer's box, the film bars and the tutorial marks, whose buttons and taps send requests.
 * DrawLines is a pass of its own that only shows text: first the placed texts, then the lines of
 * StatusLines, stacked downwards.
 */
using Zq.Engine;
using Zq.State;
using Zq.State.Quests;
using Zq.State.Screen;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// What stands over the world without a window.
public sealed partial class ExtraUi
{
    /// <summary>Each gives its text, or none while it has nothing to say.</summary>
    private static readonly Func<ExtraUi, GameSession, string?>[] StatusLines =
    [
        (_, s) => Regeneration(s),
        (ui, s) => ui.ShortBuff(s),
        (_, s) => PcPoints(s),
    ];

    private void Notices(GameSession s)
    {
        // Who watches a match leaves by the arena's own box, which sends another request.
        if (s.Screen.Observing && !s.Olympiad.Watching) ObserverBox(s);
        // Movie numbers start at 0; a negative one means that no film runs.
        if (s.Screen.Movie >= 0) MovieBars(s);
        TutorialMarks(s);
    }

    /// <summary>Apart from <see cref="Draw"/>: they stay for long, and would spoil the windows and pages that lay under them.</summary>
    public void DrawLines(GameSession s)
    {
        foreach (var (_, text) in s.Screen.Texts) PlacedText(text);
        var y = 108f;
        foreach (var line in StatusLines)
        {
            // A line with nothing to say is skipped before y moves, so no gap is left: if only the
            // second and third speak, they stand at 108 and 123.
            if (line(this, s) is not { } text) continue;
            Kit.OnWorld(new Rect(ZqGui.ScreenW / 2 - 120, y, 240, 14), text);
            y += 15;
        }
    }

    /// <summary>Its place is in pixels from the top right corner.</summary>
    private static void PlacedText(SpecialText text)
    {
        // The color is packed as 0xRRGGBB, and higher bits are masked off: 0xFF8000 gives red 1,
        // green about 0.5, blue 0.
        var color = new Color((text.Color >> 16 & 255) / 255f, (text.Color >> 8 & 255) / 255f, (text.Color & 255) / 255f);
        // Dividing by ZqGui.S turns pixels into units of the UI. With ScreenW 800, S 2 and X 100
        // the box runs from 550 to 750, so it ends 50 units from the right edge.
        Kit.OnWorld(new Rect(ZqGui.ScreenW - text.X / ZqGui.S - 200, text.Y / ZqGui.S, 200, 16), text.Text, color);
    }

    private void ObserverBox(GameSession s)
    {
        var r = new Rect(ZqGui.ScreenW / 2 - 90, 70, 180, 30);
        ZqGui.Cover(r);
        ZqGui.Box(r, 8);
        ZqGui.Label(r.At(8, 7, 90, 16), "观战中", ZqGui.TextGold);
        if (ZqGui.Button(r.At(110, 4, 64, 22), "结束")) ScreenRequests.ObserverReturn(s);
    }

    private void MovieBars(GameSession s)
    {
        float w = ZqGui.ScreenW, h = ZqGui.ScreenH;
        ZqGui.Fill(new Rect(0, 0, w, 40), new Color(0, 0, 0, 0.85f));
        ZqGui.Fill(new Rect(0, h - 40, w, 40), new Color(0, 0, 0, 0.85f));
        ZqGui.LabelCenter(new Rect(0, h - 30, w, 20), $"过场动画 {s.Screen.Movie}（手机版尚无影片）", ZqGui.TextWhite);
        var skip = new Rect(w - 90, h - 36, 80, 28);
        ZqGui.Cover(skip);
        if (!ZqGui.Button(skip, "略过")) return;
        // The request needs the number, so it goes out before the field is set to -1, which takes
        // the bars away from the next pass on.
        ScreenRequests.EndScene(s, s.Screen.Movie);
        s.Screen.Movie = -1;
    }

    private void TutorialMarks(GameSession s)
    {
        var marks = s.QuestExtra.TutorialMarks;
        for (var i = 0; i < marks.Count; i++)
        {
            using var about = ZqGui.About(marks[i]);
            var r = new Rect(8, 0.42f * ZqGui.ScreenH + 40 * i, 34, 34);
            ZqGui.Cover(r);
            ZqGui.Box(r, 6);
            ZqGui.LabelCenter(r, "?", ZqGui.TextGold);
            if (!Kit.Tapped(r)) continue;
            // Leaves after the first tapped mark, so the list is not read any further once the
            // request has gone out.
            QuestExtraRequests.TutorialMarkClicked(s, marks[i]);
            return;
        }
    }

    /// <summary>
    /// Disappears by itself when the time left reaches 0; nothing has to reset RegenSeconds for
    /// that.
    /// </summary>
    private static string? Regeneration(GameSession s)
    {
        var status = s.StatusExtra;
        return status.RegenSeconds > 0 && Clock.Left(status.RegenSeconds, status.RegenAt) is > 0 and var left
            ? Texts.Of($"持续回复 {left} 秒（每 {status.RegenTick} 秒 +{status.RegenAmount:0}）")
            : null;
    }

    /// <summary>
    /// Skill 0 means no buff. Not static like its neighbours, because it needs this instance's
    /// SkillName.
    /// </summary>
    private string? ShortBuff(GameSession s)
    {
        var skills = s.SkillExtra;
        return skills.ShortBuffSkill != 0 && Clock.Left(skills.ShortBuffSeconds, skills.ShortBuffAt) is > 0 and var left
            ? Texts.Of($"{SkillName(skills.ShortBuffSkill)} {left} 秒")
            : null;
    }

    private static string? PcPoints(GameSession s)
    {
        var (points, change) = (s.StatusExtra.PcPoints, s.StatusExtra.PcAdd);
        if (points <= 0) return null;
        // The change carries its sign, as in +5 or -5, and is left out when it is 0.
        return change == 0 ? Texts.Of($"PC 点数 {points}") : Texts.Of($"PC 点数 {points}（{change:+0;-0}）");
    }
}
