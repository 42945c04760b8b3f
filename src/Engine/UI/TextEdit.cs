namespace Zq.Engine.UI;

/// <summary>
/// The one text editor of the interface: caret, selection, clipboard, input method, one focus for all.
/// A box is known by its id and edited by <see cref="Draw"/> once in every pass; one that was not drawn in a
/// paint pass loses the focus.
/// </summary>
public static class TextEdit
{
    [Flags]
    public enum Kind { Plain = 0, Digits = 1, Password = 2, Lines = 4 }

    private static TextEditor Editor => GuiHost.Current.Editor;

    /// <summary>Id of the box that has the focus, or null.</summary>
    public static string? Focus => GuiHost.HasCurrent ? Editor.Focus : null;

    /// <summary>True while typing must not reach the game's keys.</summary>
    public static bool Focused => Focus != null;

    /// <summary>What the input method is composing at the caret right now.</summary>
    public static string Composition => Editor.Composition;

    /// <summary>
    /// Gives the box the focus with all its text selected, also when it has it already: the next key replaces the text. Null takes the focus away.
    /// </summary>
    /// <param name="selectAll">False puts the caret behind the text instead.</param>
    public static void SetFocus(string? id, bool selectAll = true) => Editor.SetFocus(id, selectAll);

    /// <summary>
    /// For a question that comes up unasked and can be answered by key: it takes the focus, for its box if it has one. Was
    /// somebody writing just now, what he types in the next second is for nobody.
    /// </summary>
    public static void Interrupt(string? id = null) => Editor.Interrupt(id);

    /// <summary>Gives up the focus when the box's id begins with the prefix.</summary>
    public static void Release(string prefix)
    {
        if (Focus?.StartsWith(prefix, StringComparison.Ordinal) == true) SetFocus(null);
    }

    /// <summary>
    /// Handles this pass's event for the box and paints text, selection, caret and composition into the rectangle
    /// (no frame). Returns the text as edited; <paramref name="submitted"/> is true when Return was pressed in a
    /// one-line box (never for a Return that ends a composition). The length counts UTF-16 units and never cuts a pair.
    /// </summary>
    public static string Draw(string id, Rect rect, string text, int maxLength, Kind kind, GuiStyle style, out bool submitted) =>
        Editor.Draw(id, rect, text, maxLength, kind, style, out submitted);
}
