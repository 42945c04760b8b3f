using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// The game's text boxes: frame and rules around the one editor of the interface. A box is known by its id, the
/// window's prefix and the field ("邮件.收件人"); the caller keeps the text and stores what comes back.
/// </summary>
public static class TextBox
{
    private static readonly GuiStyle Left = ZqGui.Mk(Align.MiddleLeft, ZqGui.TextWhite, 0);
    private static readonly GuiStyle Right = ZqGui.Mk(Align.MiddleRight, ZqGui.TextWhite, 0);
    private static readonly GuiStyle Area = ZqGui.Mk(Align.UpperLeft, ZqGui.TextWhite, 0);

    public static bool IsActive(string id) => TextEdit.Focus == id;

    /// <summary>Puts the cursor into the box; the next key replaces its text.</summary>
    public static void Focus(string id) => TextEdit.SetFocus(id);

    /// <summary>Puts the cursor behind the box's text, to go on writing.</summary>
    public static void FocusEnd(string id) => TextEdit.SetFocus(id, selectAll: false);

    /// <summary>Takes the focus from every box whose id begins with the prefix, or from any box.</summary>
    public static void Release(string? prefix = null) => TextEdit.Release(prefix ?? "");

    public static string Draw(Rect r, string id, string? text, int maxLen, bool numeric = false, bool password = false, float fontSize = 11)
    {
        var kind = (numeric ? TextEdit.Kind.Digits : 0) | (password ? TextEdit.Kind.Password : 0);
        return Edit(r, id, text, maxLen, kind, numeric ? Right : Left, margin: 1, fontSize);
    }

    /// <summary>Several lines; Return begins a new one.</summary>
    public static string DrawArea(Rect r, string id, string? text, int maxLen) =>
        Edit(r, id, text, maxLen, TextEdit.Kind.Lines, Area, margin: 2);

    /// <summary>One line without a frame, in the caller's style. Return gives <paramref name="submitted"/> and ends the focus.</summary>
    public static string Bare(Rect r, string id, string text, int maxLen, GuiStyle style, out bool submitted) =>
        Run(r, id, text, maxLen, TextEdit.Kind.Plain, style, out submitted);

    private static string Edit(Rect r, string id, string? text, int maxLen, TextEdit.Kind kind, GuiStyle style, float margin, float fontSize = 11)
    {
        ZqGui.Fill(r, new Color(0.02f, 0.02f, 0.02f, 0.9f));
        ZqGui.Border(r, IsActive(id) ? new Color(0.95f, 0.75f, 0.35f) : new Color(0.40f, 0.38f, 0.33f));
        style.FontSize = ZqGui.Px(fontSize);
        style.Padding = new Padding(4 * ZqGui.S, margin * ZqGui.S, 4 * ZqGui.S, margin * ZqGui.S);
        if ((kind & TextEdit.Kind.Digits) != 0) TextFit.Shrink(text ?? "", style, (r.W - 1) * ZqGui.S, r.H * ZqGui.S);

        var wasActive = IsActive(id);
        var edited = Run(r, id, text ?? "", maxLen, kind, style, out _);
        // A click on a one-line box selects its text: the next key replaces it.
        if (!wasActive && IsActive(id) && (kind & TextEdit.Kind.Lines) == 0) Focus(id);
        return edited;
    }

    private static string Run(Rect r, string id, string text, int maxLen, TextEdit.Kind kind, GuiStyle style, out bool submitted)
    {
        // The editor knows no layers: a press on something that lies over the box is not for it.
        var e = Gui.Event;
        var before = e?.Kind ?? GuiEventKind.Layout;
        var covered = before is GuiEventKind.MouseDown or GuiEventKind.ScrollWheel && Gui.PointerIn(ZqGui.Scr(r)) && !ZqGui.Over(ZqGui.Scr(r));
        if (covered) e!.Kind = GuiEventKind.Ignore;
        var wasActive = IsActive(id);
        var edited = TextEdit.Draw(id, ZqGui.Scr(r), text, maxLen, kind, style, out submitted);
        if (covered) e!.Kind = before;

        if (wasActive && (submitted || e is { Kind: GuiEventKind.KeyDown, Key: Key.Escape }))
        {
            e!.Use();
            TextEdit.SetFocus(null);
        }
        return edited;
    }
}
