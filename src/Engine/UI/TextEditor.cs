using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Devices;

namespace Zq.Engine.UI;

/// <summary>The state behind <see cref="TextEdit"/>: the focused box, its caret, and what the input method composes.</summary>
internal sealed class TextEditor(ITextInput input)
{
    private const float DragPixels = 3;

    /// <summary>Until a writer has seen that he was interrupted.</summary>
    private const double DeafSeconds = 1;

    private static readonly Vector2 LastLines = new(0, float.MaxValue);     // of a text that is longer than its box

    private readonly TextCursor _cursor = new();
    private readonly TextBoxView _view = new();
    private IScreenKeyboardSession? _keyboard;
    private string _composition = "", _shown = "", _shownText = "", _shownComposition = "";
    private string? _given;             // the text that the focused box gave back last
    private int _compositionCaret, _shownCaret, _dragPress = -1, _dragIndex;
    private char _highSurrogate;
    private double _changed;            // the caret is lit after every change
    private double _deafUntil;
    private double _wroteAt = double.NegativeInfinity;   // forgotten as soon as he looks up
    private bool _drawn, _follow, _selectAll;
    private Vector2 _pressAt;
    private Rect _caretBox;

    public string? Focus { get; private set; }
    public string Composition => _composition;

    /// <summary>The key that ends a composition may come after it.</summary>
    public bool HearsItsEnd => !input.KeepsItsKeys;

    /// <summary>Keys are for nobody, since the writer still means them for the box that he had.</summary>
    public bool Deaf => Time.RealNow < _deafUntil;

    public void Interrupt(string? id)
    {
        // Between two lines he is a writer too.
        if (Focus != null || Time.RealNow - _changed < DeafSeconds) _deafUntil = Time.RealNow + DeafSeconds;
        SetFocus(id);
    }

    /// <summary>Whoever presses something, or ends a line, sees what comes of it.</summary>
    public void LookUp() => (_deafUntil, _wroteAt) = (0, double.NegativeInfinity);

    /// <summary>Focuses the box and selects its text, so that typing replaces it.</summary>
    public void SetFocus(string? id, bool selectAll = true)
    {
        _selectAll = id != null && selectAll;
        if (!selectAll) _cursor.Place(int.MaxValue);   // fitted into the text when the box is next drawn
        if (id == Focus) return;
        if (id == null && Time.RealNow - _wroteAt < DeafSeconds && Gui.Event is not { Kind: GuiEventKind.Used })
        {
            // No key of his has ended it: the box was taken away, and he goes on typing.
            _deafUntil = Time.RealNow + DeafSeconds;
            if (Gui.Event is { Kind: GuiEventKind.KeyDown } key) key.Kind = GuiEventKind.Ignore;
        }
        Focus = id;
        Input.TextHasFocus = id != null || Deaf;
        _given = null;
        _composition = "";
        _highSurrogate = '\0';
        _view.Scroll = LastLines;
        _caretBox = default;
        _drawn = true;      // has until the next paint pass to appear
        _keyboard?.Hide();
        _keyboard = null;
        input.Stop();
    }

    public void Compose(string text, int caret)
    {
        if (Focus == null) return;
        (_composition, _compositionCaret) = (text, Math.Clamp(caret, 0, text.Length));
        Touch();
    }

    public void BeginPaint() => _drawn = false;

    public void EndPaint()
    {
        if (Focus != null && !_drawn) SetFocus(null);
        Input.TextHasFocus = Focus != null || Deaf;
    }

    public string Draw(string id, Rect rect, string text, int maxLength, TextEdit.Kind kind, GuiStyle style, out bool submitted)
    {
        var box = new Box(text, maxLength, kind);
        // A number that the program has put there is typed over, never added to.
        if (id == Focus && box.Digits && _given != null && text != _given) _selectAll = true;
        text = Run(id, rect, box, style, out submitted);
        if (id == Focus) _given = text;
        return text;
    }

    private string Run(string id, Rect rect, Box box, GuiStyle style, out bool submitted)
    {
        submitted = false;
        var text = box.Text;
        if (Gui.Event is not { } e) return text;
        if (e.Kind == GuiEventKind.Repaint)
        {
            if (id != Focus) PaintResting(rect, box, style);
            else text = PaintFocused(rect, box, style);
            return text;
        }
        if (Gui.Pressed(rect, id.GetHashCode(), Gui.PointerIn(rect))) Press(id, e, rect, box, style);
        if (id != Focus || e.Kind is GuiEventKind.Used or GuiEventKind.Ignore or GuiEventKind.Layout) return text;
        Prepare(rect, box, style);
        switch (e.Kind)
        {
            case GuiEventKind.MouseDrag when e.PressId == _dragPress: DragTo(e); break;
            case GuiEventKind.ScrollWheel when box.Lines && Gui.PointerIn(rect):
                _view.Scroll.Y += e.Delta.Y * 2 * _view.LineHeight;
                e.Use();
                break;
            case GuiEventKind.KeyDown when e.Char != 0: return Typed(e, box);
            case GuiEventKind.KeyDown: return KeyDown(e, box, ref submitted);
        }
        return text;
    }

    /// <summary>The text of a box in this pass, and its rules.</summary>
    private readonly record struct Box(string Text, int MaxLength, TextEdit.Kind Kind)
    {
        public bool Lines => (Kind & TextEdit.Kind.Lines) != 0;
        public bool Digits => (Kind & TextEdit.Kind.Digits) != 0;

        /// <summary>What the input method composes is shown in place; not where it could reveal or spoil something.</summary>
        public bool ShowsComposition => !Password && !Digits;
        public bool Password => (Kind & TextEdit.Kind.Password) != 0;
    }

    private void Prepare(Rect rect, in Box box, GuiStyle style)
    {
        _cursor.FitInto(box.Text);
        if (_selectAll) _cursor.Select(0, box.Text.Length);
        _selectAll = false;
        _view.Set(rect, Shown(box), style, box.Lines);
    }

    private void Touch()
    {
        _changed = _wroteAt = Time.RealNow;
        _follow = true;
    }

    // ---- pointer ----

    private void Press(string id, GuiEvent e, Rect rect, in Box box, GuiStyle style)
    {
        if (id != Focus) SetFocus(id);
        if (_keyboard == null) OpenKeyboard(box);
        // Every click selects the whole of a number, however unsteady the hand: a digit added to a count multiplies it.
        _selectAll = box.Digits;
        Prepare(rect, box, style);
        Touch();
        if (box.Digits) return;
        var index = _view.IndexAt(e.Pointer);
        (_dragPress, _dragIndex, _pressAt) = (e.PressId, index, e.Pointer);
        if (e.ClickCount == 2 && box.Text != "" && !box.Password) SelectWord(box.Text, Math.Min(index, box.Text.Length - 1));
        else if (e.ClickCount >= 2) _cursor.Select(0, box.Text.Length);
        else _cursor.Place(index, e.Shift);
    }

    private void SelectWord(string text, int index) => _cursor.Select(TextCursor.WordStart(text, index), TextCursor.WordEnd(text, index));

    private void DragTo(GuiEvent e)
    {
        e.Use();
        // A click with an unsteady hand keeps what it has selected.
        if (_dragIndex >= 0 && Vector2.Distance(e.Pointer, _pressAt) < DragPixels) return;
        if (_dragIndex >= 0) _cursor.Place(_dragIndex);
        _dragIndex = -1;
        _cursor.Place(_view.IndexAt(e.Pointer), extend: true);
        Touch();
    }

    // ---- keys ----

    private string Typed(GuiEvent e, in Box box)
    {
        // The halves of a pair arrive one by one; alone they are nothing.
        var typed = e.Char.ToString();
        if (char.IsHighSurrogate(e.Char))
        {
            _highSurrogate = e.Char;
            e.Use();
            return box.Text;
        }
        if (char.IsLowSurrogate(e.Char) && _highSurrogate != 0) typed = $"{_highSurrogate}{e.Char}";
        _highSurrogate = '\0';
        typed = TextCursor.Clean(typed, box.Digits, false);
        if (typed == "") return box.Text;
        e.Use();
        Touch();
        return _cursor.Insert(box.Text, typed, box.MaxLength);
    }

    private string KeyDown(GuiEvent e, in Box box, ref bool submitted)
    {
        var text = box.Text;
        var word = e.Control || e.Alt;
        switch (e.Key)
        {
            case Key.Left when _cursor.HasSelection && !e.Shift: Move(e, _cursor.Start); break;
            case Key.Left: Move(e, word ? TextCursor.WordBefore(text, _cursor.Caret) : TextCursor.Before(text, _cursor.Caret)); break;
            case Key.Right when _cursor.HasSelection && !e.Shift: Move(e, _cursor.End); break;
            case Key.Right: Move(e, word ? TextCursor.WordAfter(text, _cursor.Caret) : TextCursor.After(text, _cursor.Caret)); break;
            case Key.Up when box.Lines: Move(e, _view.IndexInLine(_cursor.Caret, -1) ?? 0); break;
            case Key.Down when box.Lines: Move(e, _view.IndexInLine(_cursor.Caret, 1) ?? text.Length); break;
            case Key.Home: Move(e, e.Control ? 0 : _view.LineOf(_cursor.Caret).Start); break;
            case Key.End: Move(e, e.Control ? text.Length : _view.LineOf(_cursor.Caret).End); break;
            case Key.Backspace:
                return Edited(e, _cursor.Remove(text, word ? TextCursor.WordBefore(text, _cursor.Caret) : TextCursor.Before(text, _cursor.Caret)));
            case Key.Delete: return Edited(e, _cursor.Remove(text, word ? TextCursor.WordAfter(text, _cursor.Caret) : TextCursor.After(text, _cursor.Caret)));
            case Key.Return or Key.PadEnter when box.Lines: return Edited(e, _cursor.Insert(text, "\n", box.MaxLength));
            case Key.Return or Key.PadEnter:
                e.Use();
                submitted = !e.Repeat;   // one that is still held has opened the box
                break;
            // Control and Alt together are the key that types letters with accents.
            case Key.A or Key.C or Key.X or Key.V when (e.Control || e.Command) && !e.Alt: return Shortcut(e, box);
        }
        return text;
    }

    private string Shortcut(GuiEvent e, in Box box)
    {
        var text = box.Text;
        if (e.Key == Key.V) return Edited(e, _cursor.Insert(text, TextCursor.Clean(input.GetClipboard(), box.Digits, box.Lines), box.MaxLength));
        e.Use();
        if (e.Key == Key.A) _cursor.Select(0, text.Length);
        else if (_cursor.HasSelection && !box.Password)
        {
            input.SetClipboard(_cursor.Selected(text));
            if (e.Key == Key.X) return Edited(e, _cursor.Remove(text, _cursor.Caret));
        }
        return text;
    }

    private void Move(GuiEvent e, int to)
    {
        e.Use();
        _cursor.Place(to, e.Shift);
        Touch();
    }

    private string Edited(GuiEvent e, string text)
    {
        e.Use();
        Touch();
        return text;
    }

    // ---- painting ----

    private void PaintResting(Rect rect, in Box box, GuiStyle style)
    {
        var scroll = _view.Scroll;
        _view.Scroll = LastLines;
        _view.Set(rect, box.Password ? Stars(box.Text.Length) : box.Text, style, box.Lines);
        _view.PaintText();
        _view.Scroll = scroll;
    }

    private string PaintFocused(Rect rect, Box box, GuiStyle style)
    {
        _drawn = true;
        if (_keyboard != null) box = box with { Text = FollowKeyboard(box) };
        Prepare(rect, box, style);
        var composing = _composition != "" && box.ShowsComposition;
        var caret = _cursor.Caret + (composing ? _compositionCaret : 0);
        if (_follow) _view.Follow(caret);
        _follow = false;
        // What is selected will be replaced by what is being composed beside it.
        var shift = composing && _cursor.Caret == _cursor.Start ? _composition.Length : 0;
        if (_cursor.HasSelection) _view.PaintSelection(_cursor.Start + shift, _cursor.End + shift);
        if (composing) _view.PaintUnderline(_cursor.Caret, _cursor.Caret + _composition.Length);
        _view.PaintText();
        var caretBox = _view.PaintCaret(caret, (Time.RealNow - _changed) % 1 < 0.5);
        if (caretBox != _caretBox) input.Start(_caretBox = caretBox, (box.Kind & (TextEdit.Kind.Digits | TextEdit.Kind.Password)) != 0);
        return box.Text;
    }

    /// <summary>The text as it is drawn: stars for a password, else with the composition at the caret. Made anew only when something changed.</summary>
    private string Shown(in Box box)
    {
        if (box.Password) return Stars(box.Text.Length);
        if (_composition == "" || !box.ShowsComposition) return box.Text;
        if (_shownCaret != _cursor.Caret || !ReferenceEquals(_shownComposition, _composition) || _shownText != box.Text)
        {
            (_shownText, _shownComposition, _shownCaret) = (box.Text, _composition, _cursor.Caret);
            _shown = box.Text.Insert(_cursor.Caret, _composition);
        }
        return _shown;
    }

    private static readonly List<string> StarTexts = [""];

    private static string Stars(int count)
    {
        while (StarTexts.Count <= count) StarTexts.Add(new string('*', StarTexts.Count));
        return StarTexts[count];
    }

    // ---- on-screen keyboard ----

    private void OpenKeyboard(in Box box)
    {
        if (ScreenKeyboard.Provider is { } provider) _keyboard = provider.Open(box.Text, box.Digits, box.Lines, box.Password);
    }

    private string FollowKeyboard(in Box box)
    {
        var text = TextCursor.Clean(_keyboard!.Text, box.Digits, box.Lines);
        var whole = new TextCursor().Insert("", text, box.MaxLength);
        _cursor.Place(whole.Length);
        if (_keyboard.Status != ScreenKeyboardStatus.Visible) SetFocus(null);
        return whole;
    }
}
