/*
 * Sorts the player's skills into foldable groups, draws them as a grid of icons and turns taps
 * into callbacks. Draw does it all anew in every pass: the tab control sets _tab, SortIntoGroups
 * refills _groups for that tab, then List measures the groups and draws them through Group and
 * Skill. What lasts between passes is the tab, the folded names, the scroll position, the tap
 * selection and the last tooltip. Names, icons, cooldowns and kinds come from delegates that the
 * owner sets.
 */
using Zq.Engine;
using Zq.State.Skills;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The skill book: active and passive skills in groups that fold. A tap offers a skill to the shortcut bar, a second one uses it.</summary>
public sealed class SkillWnd
{
    private const int Columns = 6, Pitch = 36, HeadingH = 18, Gap = 4;

    private static readonly WindowFrame Frame = new("技能", "技能", 260, 510, Spots.At(9, 150)) { Layout = "MagicSkillWnd", Anchored = true };

    /// <summary>The groups of each tab, from the top.</summary>
    private static readonly string[][] GroupNames =
    [
        ["物理技能", "魔法技能", "强化技能", "弱化技能", "道具技能", "其他技能"],
        ["装备技能", "能力技能", "血盟技能", "道具技能"],
    ];

    public bool Open;
    public Rect ScreenRect;
    public Action<SkillEntry>? OnUse, OnPick;
    public Action<SkillEntry?>? OnEnchant;
    public Func<int, string> Name = _ => "", Icon = _ => "";
    public Func<int, int> Magic = _ => 0, Oper = _ => -1;

    /// <summary>In seconds.</summary>
    public Func<int, float> CooldownLeft = _ => 0, CooldownTotal = _ => 0;

    /// <summary>More lines for the tooltip of a skill at a level.</summary>
    public Func<int, int, string[]?>? TipInfo;

    /// <summary>
    /// Six lists serve both tabs. The passive tab has four names, so there the last two lists stay
    /// empty and List does not reach them.
    /// </summary>
    private readonly List<SkillEntry>[] _groups = [[], [], [], [], [], []];
    /// <summary>
    /// Holds names, not positions, so 道具技能 folded on one tab is folded on the other as well.
    /// </summary>
    private readonly HashSet<string> _folded = [];
    private readonly ScrollArea _scroll = new() { Slim = true };
    private TapRule _taps = new();
    private int _tab;
    private (SkillEntry? Skill, string[] Lines) _tip;

    public int SelectedId => _taps.Selected;

    public void Draw(SkillState? skills)
    {
        // Cleared before the early returns, so that a closed window leaves no old rectangle
        // behind.
        ScreenRect = default;
        if (!Open || skills == null) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        ZqGui.Nine(w.El("TexTabBg", 0, 31, 258, 445), "tab.Tab_DF_bg", 8);
        if (Kit.TabPressed(w.El("TabCtrl", 8, 31, 156, 23).Column(0, 2, 0), 0, ref _tab, "主动", "被动")) _scroll.Offset = 0;
        ZqGui.Tex(w.El("TexTabBgLine", 164, 31, 90, 54) with { H = 32 }, "tab.Tab_DF_Bg_line");
        var box = w.El("Texgroupbox", 6, 58, 245, 411);
        Kit.Group(box);
        // Has to follow the tab control, which may just have changed _tab, and precede List, which
        // reads the lists.
        SortIntoGroups(skills.Skills);
        List(ZqGui.L("ASkill", "ASkillScroll", box, box.At(1, 2, 243, 408)));

        var button = w.El("ResearchButton", (w.R.W - 84) / 2, w.R.H - 31, 84, 27);
        // Id 0 stands for no selection. The button can be pressed even then, and OnEnchant
        // receives null.
        var selected = SelectedId == 0 ? null : skills.Find(SelectedId);
        var line = box.At(4, box.H + 4, MathF.Max(40, button.X - box.X - 8), 14);
        if (selected != null) ZqGui.Label(line, Texts.SkillTitle(Name, selected.Id, selected.Level), ZqGui.TextGold);
        if (ZqGui.Button(button, "技能强化")) OnEnchant?.Invoke(selected);
    }

    /// <summary>
    /// Each name that GroupOf can give for a tab must stand in GroupNames for that tab; otherwise
    /// IndexOf gives -1 and the indexing throws.
    /// </summary>
    private void SortIntoGroups(List<SkillEntry> skills)
    {
        foreach (var group in _groups) group.Clear();
        foreach (var skill in skills)
            if (skill.Passive == (_tab == 1)) _groups[Array.IndexOf(GroupNames[_tab], GroupOf(skill))].Add(skill);
    }

    /// <summary>
    /// The arms are tried from the top, so the id range wins over the operation: an active skill
    /// 2500 with operation 1 is 道具技能, not 魔法技能. With operation -1, the default of Oper, an active
    /// skill is placed by Magic instead.
    /// </summary>
    internal string GroupOf(SkillEntry skill) => (skill.Passive, Oper(skill.Id)) switch
    {
        _ when skill.Id is >= 2000 and <= 3999 => "道具技能",
        (false, 5) or (true, 16) => "道具技能",
        (false, 0) => "物理技能",
        (false, 1) => "魔法技能",
        (false, 2) => "强化技能",
        (false, 3) => "弱化技能",
        (false, -1) => Magic(skill.Id) == 1 ? "魔法技能" : "物理技能",
        (false, _) => "其他技能",
        (true, 11) => "装备技能",
        (true, 15) => "血盟技能",
        (true, _) => "能力技能",
    };

    /// <summary>
    /// The total height and the drawing both rest on HeightOf, so the scroll range matches what is
    /// drawn.
    /// </summary>
    private void List(Rect area)
    {
        var names = GroupNames[_tab];
        float height = Gap;
        for (var i = 0; i < names.Length; i++) height += HeightOf(i);

        using var view = _scroll.View(area, height, area.At(area.W - 6, 2, 4, area.H - 4));
        float y = Gap;
        for (var i = 0; i < names.Length; i++)
        {
            var groupH = HeightOf(i);
            if (groupH > 0) Group(view.At(0, y, area.W, groupH), names[i], _groups[i], area.H);
            y += groupH;
        }
    }

    /// <summary>
    /// An empty group takes no room and gets no heading. A folded one takes 18 + 4 = 22, and an
    /// open one with 7 skills 22 + 2 × 36 + 7 = 101.
    /// </summary>
    private float HeightOf(int group) =>
        _groups[group].Count == 0 ? 0 : HeadingH + Gap + (_folded.Contains(GroupNames[_tab][group]) ? 0 : BoxHeight(_groups[group]));

    /// <summary>
    /// Rounds up: 6 skills give 11 / 6 = 1 row, 7 give 12 / 6 = 2.
    /// </summary>
    private static int RowsOf(List<SkillEntry> group) => (group.Count + Columns - 1) / Columns;

    private static float BoxHeight(List<SkillEntry> group) => RowsOf(group) * Pitch + 7;

    private void Group(Rect r, string name, List<SkillEntry> group, float viewH)
    {
        var folded = _folded.Contains(name);
        Kit.Fold(r.At(5, 0, 16, 16), !folded);
        ZqGui.Head(r.At(25, 0, 200, 14), name);
        // Remove gives false for a name that was not folded, and only then is it added. The state
        // was read before the tap, so the group changes its shape in the next pass, together with
        // its height.
        if (Kit.Tapped(r.At(5, 0, 221, 20)) && !_folded.Remove(name)) _folded.Add(name);
        if (folded) return;

        var box = r.At(5, HeadingH, 221, BoxHeight(group));
        ZqGui.Nine(box, "GroupBox.GroupBox_DF_2nd", 2);
        for (var row = 0; row < RowsOf(group); row++)
        {
            var slots = box.At(3, 4 + row * Pitch, Columns * Pitch, Pitch);
            // Rows wholly above or below the visible area are skipped; their height is already
            // counted, so nothing shifts.
            if (slots.Y + 34 < 0 || slots.Y > viewH) continue;
            // Row by row: a long group is higher than the texture.
            ZqGui.TexPart(slots, "ItemWindow.ItemWindow_DF_Slotbox_2x2", new Rect(0, 0, slots.W, slots.H));
            // The last row may be short: with 8 skills, row 1 runs over indexes 6 and 7, at x 1
            // and 37.
            for (var i = row * Columns; i < Math.Min(group.Count, (row + 1) * Columns); i++) Skill(slots.At(1 + i % Columns * Pitch, 0, 34, 34), group[i]);
        }
    }

    private void Skill(Rect r, SkillEntry skill)
    {
        var cell = Kit.Icon(r, UiTex.Get(Icon(skill.Id)), selected: skill.Id == SelectedId);
        // The share is capped at 1, and an unknown total (0 or less) covers the whole icon.
        if (CooldownLeft(skill.Id) is > 0 and var left) CoolSweep.Draw(r, CooldownTotal(skill.Id) is > 0 and var total ? MathF.Min(1, left / total) : 1);
        if (skill.Disabled) ZqGui.Fill(r, new Color(0.2f, 0, 0, 0.45f));
        if (cell.Pressed) cell.Drag(skill.Passive ? ZqGui.DragItem.TipOnly : ZqGui.DragItem.Skill, skill.Id, skill.Level, Name(skill.Id));
        if (cell.Asked) ZqGui.Tip(r, $"{Texts.SkillName(Name, skill.Id)}  Lv {skill.Level}", TipLines(skill));
        if (!cell.TappedAgain(skill.Id)) return;

        // A passive skill goes through the tap rule too, but calls neither OnUse nor OnPick.
        var tap = _taps.Press(skill.Id);
        if (!skill.Passive) (tap == Tap.Use ? OnUse : OnPick)?.Invoke(skill);
    }

    /// <summary>Kept for as long as the pointer rests on the same skill.</summary>
    private string[] TipLines(SkillEntry skill)
    {
        // TipInfo is asked only when the skill changes; if it gives null, the tooltip has the kind
        // alone.
        if (_tip.Skill != skill) _tip = (skill, [skill.Passive ? "被动" : Texts.SkillKind(Magic(skill.Id)), .. TipInfo?.Invoke(skill.Id, skill.Level) ?? []]);
        return _tip.Lines;
    }
}
