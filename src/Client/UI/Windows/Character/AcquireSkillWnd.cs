/*
 * Shows a trainer's skills on the left and the requirements of the selected one on the right. A
 * tap in List selects a skill and asks for its details through OnInfo; Needs shows them once the
 * state holds details for that same id and level. The learn button sends the selection through
 * OnLearn. Closing is only reported through OnClose, and the window stays until the state is no
 * longer open.
 */
using Zq.Engine;
using Zq.State.Skills;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>What a trainer teaches, and beside it what the selected skill takes.</summary>
public sealed class AcquireSkillWnd
{
    private static readonly WindowFrame Frame = new("技能学习", "技能学习", 460, 340, Spots.Middle);

    public Rect ScreenRect;
    public Func<int, string> SkillName = _ => "", SkillIcon = _ => "", ItemName = _ => "";

    /// <summary>Skill id, level.</summary>
    public Action<int, int>? OnInfo, OnLearn;

    public Action? OnClose;

    /// <summary>
    /// Held by id and level, not by row alone, so the selection can be looked up again when the
    /// list changes.
    /// </summary>
    private Chosen<(int Id, int Level)> _sel;
    private int _row;

    public void Draw(AcquireSkillState? learn)
    {
        ScreenRect = default;
        if (learn is not { Open: true })
        {
            // Otherwise the next visit to a trainer could begin with a skill selected in the last
            // one.
            _sel.Clear();
            return;
        }
        using var w = Frame.Draw(true, ref ScreenRect, learn.Type switch { 1 => "钓鱼技能", 2 => "血盟技能", _ => null });
        if (w.Closed)
        {
            OnClose?.Invoke();
            return;
        }

        // Looked up again in the present list at each draw; a negative index means that nothing is
        // selected.
        var index = _sel.In(learn.List, static skill => (skill.Id, skill.Level));
        LearnRow? selected = index < 0 ? null : learn.List[index];
        var c = w.Content;
        List(c.At(0, 0, 250, c.H - 34), learn, index);
        Needs(c.At(256, 0, c.W - 256, c.H - 34), learn, selected);
        // Uses the detailed price only if it belongs to the selected skill and level, else the one
        // in its row. With nothing selected the comparison fails and the price is null.
        var price = (learn.InfoId, learn.InfoLevel) == (selected?.Id, selected?.Level) ? learn.InfoSp : selected?.Sp;
        using (ZqGui.About((selected, price)))
            if (ZqGui.Button(c.At(c.W - 180, c.H - 28, 88, 26), "学习") && selected is { } wanted) OnLearn?.Invoke(wanted.Id, wanted.Level);
        // The learn button above is drawn even without a selection, but then a press on it does
        // nothing.
        if (ZqGui.Button(c.At(c.W - 88, c.H - 28, 86, 26), "关闭")) OnClose?.Invoke();
    }

    private void List(Rect panel, AcquireSkillState learn, int selected)
    {
        ZqGui.Panel(panel);
        if (learn.List.Count == 0) ZqGui.Label(panel.At(6, 6, 230, 14), "没有可以学的技能");
        foreach (var line in Kit.Rows(panel.Inset(2), 36, learn.List.Count, ref _row, new Paging { Step = 0 }))
        {
            var row = line.Cut(34);
            var skill = learn.List[row.Index];
            using var about = ZqGui.About(skill.Id);
            row.Mark(row.Index == selected);
            if (UiTex.Get(SkillIcon(skill.Id)) != null) ZqGui.Tex(row.At(2, 1, 32, 32), SkillIcon(skill.Id));
            else ZqGui.Fill(row.At(2, 1, 32, 32), new Color(0.2f, 0.2f, 0.25f));
            // A highest level below 1 is left out: level 3 of 10 reads Lv3/10, with a MaxLevel of
            // 0 just Lv3.
            var highest = skill.MaxLevel >= 1 ? Texts.Of($"/{skill.MaxLevel}") : "";
            ZqGui.Label(row.At(38, 2, row.R.W - 40, 14), $"{Texts.SkillName(SkillName, skill.Id)}  Lv{skill.Level}{highest}", ZqGui.TextWhite);
            ZqGui.Label(row.At(38, 18, row.R.W - 40, 14), $"SP {skill.Sp:N0}", ZqGui.TextGold);
            if (!row.Tapped) continue;
            // Selected before the request goes out, so the right side already waits for this skill
            // when the details come.
            _sel.Set(row.Index, (skill.Id, skill.Level));
            OnInfo?.Invoke(skill.Id, skill.Level);
        }
    }

    private void Needs(Rect panel, AcquireSkillState learn, LearnRow? selected)
    {
        ZqGui.Panel(panel);
        var line = panel.At(6, 6, panel.W - 12, 14);
        if (selected is not { } skill)
        {
            ZqGui.Label(line, "点左边的技能看条件");
            return;
        }
        ZqGui.Label(line, $"{Texts.SkillName(SkillName, skill.Id)} Lv{skill.Level}", ZqGui.TextGold);
        line = line.Moved(0, 18);
        // Details of the skill selected before may still be in the state, so id and level must
        // both match before they are shown.
        if (learn.InfoId != skill.Id || learn.InfoLevel != skill.Level)
        {
            ZqGui.Label(line, "（条件载入中…）");
            return;
        }
        ZqGui.Label(line, $"需要 SP {learn.InfoSp:N0}", ZqGui.TextWhite);
        foreach (var (itemId, count) in learn.InfoReq)
        {
            line = line.Moved(0, 16);
            // Requirements that would stick out below the panel are left off, along with those
            // after them.
            if (line.Bottom > panel.Bottom) return;
            ZqGui.Label(line, $"需要 {Texts.ItemName(ItemName, itemId)} ×{count}", ZqGui.TextWhite);
        }
    }
}
