/*
 * Draws the macro window in one of two modes, chosen each frame by whether a draft is held in
 * _edit: the list without one, the editor with one. Draw both paints the controls and acts on
 * their presses. Running, pinning, stopping, deleting and saving all leave through the callbacks,
 * and the macros themselves are only read here. The selection is kept as an id and looked up again
 * in MacroState on each pass through the list, so a macro that has gone drops out of it.
 */
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.State.Macros;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The player's macros: a list from which they are run and put on the shortcut bar, and an editor for one of them.</summary>
public sealed class MacroWnd
{
    /// <summary>Gives why the macro can't be saved, or null when it is on its way.</summary>
    public delegate string? Save(int id, string name, string acronym, string description, int icon, string commands);

    /// <summary>
    /// Icons are numbered from 1 to this; the range checks and the row of choices in the editor all
    /// depend on it.
    /// </summary>
    private const int Icons = 7;
    /// <summary>
    /// Boxes starts the key of every text box here. The key given to TextBox.Focus has to match the
    /// one DrawEditor passes, or the name box won't get the focus.
    /// </summary>
    private const string Boxes = "按键宏.", DefaultIcon = SystemMenuWnd.Icons + "Macro";

    private static readonly WindowFrame Frame = new("按键宏", "按键宏", 260, 360, Spots.Top(50));

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> SkillName = _ => "";
    public Save? OnSave;
    public Action<int>? OnDelete, OnRun, OnPin;
    public Action? OnStop;

    /// <summary>
    /// A _sel of 0 means that nothing is selected.
    /// </summary>
    private int _sel, _row;
    private Arm<int> _delArm = new();

    /// <summary>What stands in the editor; none while the list shows.</summary>
    private Draft? _edit;

    /// <summary>
    /// A working copy, so typing and cancelling leave the macro as it was. Id stays 0 for a new
    /// macro, and that is what OnSave then receives.
    /// </summary>
    private sealed class Draft
    {
        public int Id, Icon = 1;
        public string Name = "", Acronym = "", Desc = "", Text = "";
        public string? Error;
    }

    /// <summary>
    /// Icon 3 gives "MacroWnd.Macro_Icon3"; 0 or 8 lies outside the range and gives the default.
    /// </summary>
    public static string IconName(int icon) => icon is >= 1 and <= Icons ? Texts.Of($"MacroWnd.Macro_Icon{icon}") : DefaultIcon;

    /// <summary>
    /// The second lookup covers a number that is in range but whose texture can't be found.
    /// </summary>
    public static Texture? IconOf(int icon) => UiTex.Get(IconName(icon)) ?? UiTex.Get(DefaultIcon);

    public static void DrawIcon(Rect r, string acronym, int icon)
    {
        ZqGui.ItemCell(r.Inset(-1), IconOf(icon));
        DrawAcronym(r, acronym);
    }

    /// <summary>Across the middle of an icon, on a dark band: some icons are as white as the letters.</summary>
    public static void DrawAcronym(Rect icon, string? acronym)
    {
        if (string.IsNullOrEmpty(acronym)) return;
        // On an icon 30 high the band runs from 9 to 21, and it stops one unit short of each side.
        ZqGui.Fill(icon.At(1, icon.H / 2 - 6, icon.W - 2, 12), new Color(0, 0, 0, 0.55f));
        ZqGui.Center(icon.At(-6, icon.H / 2 - 8, icon.W + 12, 16), acronym, ZqGui.TextWhite);
    }

    /// <summary>Opens the editor with that macro, or empty for a new one.</summary>
    public void BeginEdit(Macro? macro) => _edit = macro == null ? new Draft() : new Draft
    {
        Id = macro.Id, Icon = macro.Icon is >= 1 and <= Icons ? macro.Icon : 1,
        Name = macro.Name, Acronym = macro.Acronym, Desc = macro.Desc, Text = MacroText.JoinAll(macro, SkillName),
    };

    public void Draw(MacroState? macros)
    {
        // A missing state counts as closed; DrawList relies on that when it takes macros as not
        // null.
        using var w = Frame.Draw(Open && macros != null, ref ScreenRect, _edit == null ? null : "编辑按键宏");
        // Closing also drops the draft, so unsaved text is lost and the window opens on the list
        // next time.
        if (w.Closed) (Open, _edit) = (false, null);
        if (!w.Shown) return;
        if (_edit != null) DrawEditor(w.Content, _edit);
        else DrawList(w.Content, macros!);
    }

    // ---- the list ----

    private void DrawList(Rect c, MacroState macros)
    {
        const int visible = 6;
        var list = macros.List;
        // Must come before the rows and buttons, which would otherwise work with the id of a macro
        // that no longer exists.
        if (macros.Find(_sel) == null) _sel = 0;
        ZqGui.Label(c.At(4, 0, c.W, 14), $"按键宏 {list.Count}/{MacroState.MaxMacros}");
        Kit.Group(c.At(0, 18, c.W, 224));
        // The pager is given how many rows lie beyond the visible six: 4 for ten macros, and a
        // negative number for fewer than six. The loop below checks the end of the list for
        // itself.
        Kit.Pager(c.At(0, 20, c.W - 2, 220), list.Count - visible, ref _row);
        for (var i = 0; i < visible && _row + i < list.Count; i++)
            DrawRow(c.At(3, 20 + 34 * i, c.W - 22, 32), list[_row + i], macros.Runner);

        var foot = c.Below(248);
        if (macros.Runner.Running is { } running)
        {
            var steps = running.Cmds.Count;
            // Step is capped at the number of commands, so a runner past its last command shows
            // 3/3 and not 4/3.
            ZqGui.Label(foot.At(2, 0, c.W - 70, 14), $"执行中：{running.Name}（{Math.Min(macros.Runner.Step, steps)}/{steps}）", ZqGui.TextGold);
            if (ZqGui.Button(foot.At(c.W - 62, -4, 60, 22), "停止")) OnStop?.Invoke();
            // Moves the buttons down by the height of the status line, which is there only while a
            // macro runs.
            foot = foot.Below(20);
        }
        DrawButtons(foot with { H = 24 }, _sel == 0 ? null : macros.Find(_sel));
    }

    private void DrawRow(Rect r, Macro macro, MacroRunner runner)
    {
        Kit.Mark(r, macro.Id == _sel);
        // With nothing running the left side is null, which equals no id, so no row gets the green
        // strip.
        if (macro.Id == runner.Running?.Id) ZqGui.Fill(r with { W = 3 }, new Color(0.4f, 0.85f, 0.45f));
        DrawIcon(r.At(3, 1, 30, 30), macro.Acronym, macro.Icon);
        ZqGui.Label(r.At(38, 2, r.W - 40, 14), macro.Name, ZqGui.TextWhite);
        ZqGui.Label(r.At(38, 16, r.W - 40, 14), macro.Desc);
        if (!Kit.Tapped(r)) return;
        _sel = macro.Id;
        // Disarms the delete button, so a confirmation begun for one macro can't carry over to the
        // next one tapped.
        _delArm.Clear();
    }

    private void DrawButtons(Rect line, Macro? selected)
    {
        if (ZqGui.Button(line.Column(0, 3), "新增"))
        {
            BeginEdit(null);
            TextBox.Focus(Boxes + "名字");
        }
        // The button stands first in the condition because calling it is what draws it; without a
        // selection it shows but does nothing.
        if (ZqGui.Button(line.Column(1, 3), "编辑") && selected != null) BeginEdit(selected);
        // The armed state belongs to the selected id: while it holds, the label asks for
        // confirmation, and OnDelete waits for Press to return true.
        if (ZqGui.Button(line.Column(2, 3), _delArm.Is(_sel) ? "确定删除" : "删除") && selected != null && _delArm.Press(_sel))
        {
            OnDelete?.Invoke(_sel);
            _sel = 0;
        }
        line = line.Moved(0, 28);
        if (ZqGui.Button(line.Column(0, 2), "执行") && selected != null) OnRun?.Invoke(_sel);
        if (ZqGui.Button(line.Column(1, 2), "放快捷栏") && selected != null) OnPin?.Invoke(_sel);
    }

    // ---- the editor ----

    private void DrawEditor(Rect c, Draft draft)
    {
        ZqGui.Label(c.At(2, 0, 40, 14), "名字");
        draft.Name = TextBox.Draw(c.At(40, -2, c.W - 40, 18), Boxes + "名字", draft.Name, 16);
        ZqGui.Label(c.At(2, 22, 40, 14), "缩写");
        draft.Acronym = TextBox.Draw(c.At(40, 20, 60, 18), Boxes + "缩写", draft.Acronym, 4);
        DrawIcon(c.At(108, 16, 28, 28), draft.Acronym, draft.Icon);

        ZqGui.Label(c.At(2, 52, 40, 14), "图示");
        for (var icon = 1; icon <= Icons; icon++)
        {
            // Cells are 26 apart, so icon 1 starts at 40 and icon 7 at 196.
            var cell = c.At(40 + 26 * (icon - 1), 48, 24, 24);
            DrawIcon(cell, "", icon);
            if (icon == draft.Icon) ZqGui.Border(cell, new Color(1, 0.85f, 0.4f));
            if (Kit.Tapped(cell)) draft.Icon = icon;
        }

        ZqGui.Label(c.At(2, 76, 40, 14), "说明");
        draft.Desc = TextBox.Draw(c.At(40, 74, c.W - 40, 18), Boxes + "说明", draft.Desc, MacroState.MaxDesc);
        ZqGui.Label(c.At(2, 98, c.W, 14), "指令（一行一条，最多 12 行）");
        draft.Text = TextBox.DrawArea(c.At(0, 114, c.W, 122), Boxes + "指令", draft.Text, 400);
        ZqGui.Label(c.At(2, 240, c.W - 2, 14), "/useskill 技能名　/delay 秒　/attack　/target 名字");
        ZqGui.Label(c.At(2, 256, c.W, 14), draft.Error, new Color(1, 0.45f, 0.4f));

        if (ZqGui.Button(c.At(0, 274, 80, 24), "储存"))
        {
            // An error keeps the draft open with its text and shows on the line above the button
            // from the next frame. Null closes the editor, and null is also what comes back when
            // no handler is set. The commands are passed untrimmed, unlike the other texts.
            draft.Error = OnSave?.Invoke(draft.Id, draft.Name.Trim(), draft.Acronym.Trim(), draft.Desc.Trim(), draft.Icon, draft.Text);
            if (draft.Error == null) _edit = null;
        }
        if (ZqGui.Button(c.At(86, 274, 80, 24), "取消")) _edit = null;
    }
}
