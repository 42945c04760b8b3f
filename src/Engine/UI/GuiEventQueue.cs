using System.Numerics;
using Zq.Engine.App;

namespace Zq.Engine.UI;

/// <summary>
/// Turns the window's input into GUI events: counts clicks, tells drags from moves, cuts typed text into units and
/// keeps back the keys that belong to the input method. Touches are left out: the window reports the first finger
/// as the left button too.
/// </summary>
internal sealed class GuiEventQueue(TextEditor editor)
{
    private const double DoubleClickSeconds = 0.5;
    private const float DoubleClickPixels = 6;

    private readonly Queue<Entry> _queue = new();
    private Entry _last;                // a move that may still grow
    private bool _hasLast;
    private Vector2 _pointer, _clickAt;
    private double _clickTime = double.NegativeInfinity;
    private int _clickButton, _clickCount, _pressId, _heldButton = -1;
    private Modifiers _modifiers;
    private bool _composing, _compositionEnded;

    public void Push(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.PointerMove: Move(input); break;
            case InputKind.Press: Press(input); break;
            case InputKind.Release: Release(input); break;
            case InputKind.Wheel: Add(At(input, GuiEventKind.ScrollWheel) with { Delta = input.Delta }); break;
            case InputKind.KeyDown: KeyDown(input); break;
            case InputKind.KeyUp: Add(Keyed(input, GuiEventKind.KeyUp)); break;
            case InputKind.Text: Typed(input); break;
            case InputKind.Composition: Compose(input); break;
            case InputKind.FocusLost: _heldButton = -1; break;
        }
    }

    /// <summary>Takes the next event out; false when all have been seen.</summary>
    public bool Next(GuiEvent into)
    {
        Flush();
        while (_queue.TryDequeue(out var entry))
        {
            if (entry.Composition != null)
            {
                editor.Compose(entry.Composition, entry.Caret);
                continue;
            }
            Fill(into, entry);
            return true;
        }
        _compositionEnded = false;
        return false;
    }

    /// <summary>The layout and repaint events, which nothing has caused.</summary>
    public void Still(GuiEvent into, GuiEventKind kind) =>
        Fill(into, new Entry { Kind = kind, Pointer = _pointer, PressId = _pressId, Modifiers = _modifiers });

    private void Move(in InputEvent input)
    {
        var kind = _heldButton >= 0 ? GuiEventKind.MouseDrag : GuiEventKind.MouseMove;
        var delta = input.Pointer - _pointer;
        // A quick mouse moves many times a frame: one event with the sum does.
        if (_hasLast && _last.Kind == kind) delta += _last.Delta;
        else Flush();
        _last = At(input, kind) with { Delta = delta, Button = Math.Max(0, _heldButton) };
        _hasLast = true;
    }

    private void Press(in InputEvent input)
    {
        var button = input.Button;
        var again = button == _clickButton && Time.RealNow - _clickTime <= DoubleClickSeconds
            && Vector2.Distance(input.Pointer, _clickAt) <= DoubleClickPixels;
        _clickCount = again ? _clickCount + 1 : 1;
        (_clickButton, _clickAt, _clickTime) = (button, input.Pointer, Time.RealNow);
        _pressId++;
        if (_heldButton < 0) _heldButton = button;
        Add(At(input, GuiEventKind.MouseDown) with { Button = button, ClickCount = _clickCount });
    }

    private void Release(in InputEvent input)
    {
        var button = input.Button;
        if (_heldButton == button) _heldButton = -1;
        Add(At(input, GuiEventKind.MouseUp) with { Button = button, ClickCount = _clickCount });
    }

    private void KeyDown(in InputEvent input)
    {
        // Return, digits and Backspace steer the input method while it composes. Some systems report the key
        // that ended the composition only after its text.
        if (_composing) return;
        if (_compositionEnded)
        {
            _compositionEnded = false;
            return;
        }
        Add(Keyed(input, GuiEventKind.KeyDown));
    }

    private void Typed(in InputEvent input)
    {
        foreach (var unit in input.Text ?? "") Add(Keyed(input, GuiEventKind.KeyDown) with { Key = Key.None, Char = unit });
    }

    private void Compose(in InputEvent input)
    {
        var text = input.Text ?? "";
        if (_composing && text == "") _compositionEnded = true;
        _composing = text != "";
        Add(new Entry { Composition = text, Caret = input.Caret });
    }

    private Entry At(in InputEvent input, GuiEventKind kind)
    {
        _pointer = input.Pointer;
        _modifiers = input.Modifiers;
        return new Entry { Kind = kind, Pointer = _pointer, PressId = _pressId, Modifiers = _modifiers };
    }

    private Entry Keyed(in InputEvent input, GuiEventKind kind)
    {
        _modifiers = input.Modifiers;
        return new Entry { Kind = kind, Pointer = _pointer, PressId = _pressId, Modifiers = _modifiers, Key = input.Key, Repeat = input.Repeat };
    }

    private void Add(in Entry entry)
    {
        Flush();
        _queue.Enqueue(entry);
    }

    private void Flush()
    {
        if (_hasLast) _queue.Enqueue(_last);
        _hasLast = false;
    }

    private static void Fill(GuiEvent e, in Entry entry)
    {
        e.Kind = e.RawKind = entry.Kind;
        e.ScreenPointer = entry.Pointer;
        e.Delta = entry.Delta;
        e.Button = entry.Button;
        e.ClickCount = entry.ClickCount;
        e.PressId = entry.PressId;
        e.Key = entry.Key;
        e.Char = entry.Char;
        e.Repeat = entry.Repeat;
        e.Shift = (entry.Modifiers & Modifiers.Shift) != 0;
        e.Control = (entry.Modifiers & Modifiers.Control) != 0;
        e.Alt = (entry.Modifiers & Modifiers.Alt) != 0;
        e.Command = (entry.Modifiers & Modifiers.Command) != 0;
    }

    private readonly record struct Entry
    {
        public GuiEventKind Kind { get; init; }
        public Vector2 Pointer { get; init; }
        public Vector2 Delta { get; init; }
        public int Button { get; init; }
        public int ClickCount { get; init; }
        public int PressId { get; init; }
        public Key Key { get; init; }
        public char Char { get; init; }
        public bool Repeat { get; init; }
        public Modifiers Modifiers { get; init; }
        public string? Composition { get; init; }
        public int Caret { get; init; }
    }
}
