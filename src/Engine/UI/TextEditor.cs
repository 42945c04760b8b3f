namespace Zq.Engine.UI;

/// <summary>The state behind <see cref="TextEdit"/>.</summary>
internal sealed class TextEditor(ITextInput input)
{
    private bool _drawn, _allSelected;

    public string? Focus { get; private set; }
    public string Composition { get; private set; } = "";

    public void SetFocus(string? id)
    {
        _allSelected = id != null;
        if (id == Focus) return;
        Focus = id;
        Composition = "";
        _drawn = true;      // gets one paint pass to appear in
        if (id == null) input.Stop();
    }

    public void Compose(string text, int caret) => Composition = Focus == null ? "" : text;

    public void BeginPaint() => _drawn = false;

    public void EndPaint()
    {
        if (Focus != null && !_drawn) SetFocus(null);
    }

    public string Draw(string id, Rect rect, string text, int maxLength, TextEdit.Kind kind, GuiStyle style, out bool submitted)
    {
        submitted = false;
        if (Gui.Event is not { } e) return text;
        if (e.Kind == GuiEventKind.Repaint)
        {
            _drawn |= id == Focus;
            Gui.Label(rect, (kind & TextEdit.Kind.Password) != 0 ? new string('●', text.Length) : text, style);
            return text;
        }
        if (e.Kind == GuiEventKind.MouseDown && Gui.PointerIn(rect))
        {
            SetFocus(id);
            _allSelected = false;
            e.Use();
        }
        if (id != Focus || e.Kind != GuiEventKind.KeyDown) return text;
        var edited = Typed(e, _allSelected ? "" : text, maxLength, kind, ref submitted);
        if (e.Kind != GuiEventKind.Used || submitted) return text;
        _allSelected = false;
        return edited;
    }

    private static string Typed(GuiEvent e, string text, int maxLength, TextEdit.Kind kind, ref bool submitted)
    {
        if (e.Key == Key.Backspace)
        {
            e.Use();
            return text == "" ? "" : text[..^(text.Length > 1 && char.IsSurrogatePair(text[^2], text[^1]) ? 2 : 1)];
        }
        if (e.Key == Key.Return)
        {
            e.Use();
            if ((kind & TextEdit.Kind.Lines) != 0) return text.Length < maxLength ? text + '\n' : text;
            submitted = true;
        }
        if (char.IsHighSurrogate(e.Char) && text.Length + 2 > maxLength || char.IsLowSurrogate(e.Char) && (text == "" || !char.IsHighSurrogate(text[^1]))) return text;
        if (e.Char < ' ' || text.Length >= maxLength || ((kind & TextEdit.Kind.Digits) != 0 && !char.IsAsciiDigit(e.Char))) return text;
        e.Use();
        return text + e.Char;
    }
}
