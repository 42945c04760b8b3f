using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Devices;

namespace Zq.Engine.UI;

/// <summary>
/// Turns the window's input into GUI events: tells drags from moves, cuts typed text into units and
/// keeps back the keys that belong to the input method. Only the left button presses, and the window reports the first
/// finger as that too; touches and the other buttons are for whoever asks <see cref="Input"/>.
/// </summary>
internal sealed class GuiEventQueue(TextEditor editor)
{
    /// <summary>What a frame adds to the pause between two presses at most: one that waited behind a hitch is older than it looks.</summary>
    private const double LongestFrame = 0.1;

    private readonly Queue<Entry> _queue = new();
    private Entry _last;                // a move that may still grow
    private bool _hasLast;
    private Vector2 _pointer;
    private double _pressTime = double.NegativeInfinity;
    private int _pressId;
    private bool _held;
    private Modifiers _modifiers;
    private bool _compositionEnded;     // by an event of this frame
    private Key? _hotkey;               // the last key that went down, if it writes and nobody was writing
    private bool _hotkeyRepeated;       // by the last event: a text right behind it is that key's

    /// <summary>Counted as the presses are taken out: the passes of one tell where the next would be its double.</summary>
    public Clicks Clicks { get; } = new();

    public void Push(in InputEvent input)
    {
        var ofHotkey = _hotkeyRepeated;
        // A key that was already held when the box came goes on being a hotkey. It repeats until another one goes down, Shift and its like aside.
        if (input is { Kind: InputKind.KeyDown, Repeat: false, Key: not (>= Key.LeftShift and <= Key.RightCommand) })
            _hotkey = Input.TextHasFocus || !Writes(input.Key) ? null : input.Key;
        _hotkeyRepeated = input.Repeat && input.Key == _hotkey;
        switch (input.Kind)
        {
            case InputKind.PointerMove: Move(input); break;
            case InputKind.Press or InputKind.Release when input.Button != 0: break;
            case InputKind.Press: Press(input); break;
            case InputKind.Release: _held = false; Add(At(input, GuiEventKind.MouseUp)); break;
            case InputKind.Wheel: Add(At(input, GuiEventKind.ScrollWheel)); break;
            case InputKind.Text when ofHotkey: break;
            case InputKind.KeyDown when input.Text == null || _hotkeyRepeated: Add(Keyed(input, GuiEventKind.KeyDown)); break;
            case InputKind.KeyUp: Add(Keyed(input, GuiEventKind.KeyUp)); break;
            case InputKind.KeyDown or InputKind.Text: Typed(input); break;
            case InputKind.Composition: Add(new Entry(GuiEventKind.Ignore, input, _pressId)); break;
            case InputKind.FocusLost: _held = false; break;
        }
    }

    public bool HasMoreThanMoves
    {
        get
        {
            Flush();
            foreach (var entry in _queue)
                if (entry.Kind != GuiEventKind.MouseMove) return true;
            return false;
        }
    }

    /// <summary>Takes the next event out; false when all have been seen.</summary>
    public bool Next(GuiEvent into)
    {
        Flush();
        while (_queue.TryDequeue(out var entry))
        {
            if (IsForInputMethod(entry) || entry.Kind == GuiEventKind.KeyDown && editor.Deaf) continue;
            if (entry.Kind == GuiEventKind.MouseDown || entry.Kind == GuiEventKind.KeyDown && entry.Input.Key is Key.Return or Key.PadEnter) editor.LookUp();
            if (entry.Kind == GuiEventKind.MouseDown) Clicks.Press(entry.Input, entry.Pause);
            if (entry.Kind == GuiEventKind.MouseUp) Clicks.Release(entry.Input);
            Fill(into, entry);
            return true;
        }
        _compositionEnded = false;
        return false;
    }

    private bool IsForInputMethod(in Entry entry)
    {
        var composing = editor.Composition != "";
        var steers = entry.Input.Kind == InputKind.Composition;
        if (steers || entry.Char != 0 && composing)
        {
            // Typed text ends a composition too: not every system says so itself.
            editor.Compose(steers ? entry.Input.Text ?? "" : "", entry.Input.Caret);
            _compositionEnded |= composing && editor.Composition == "" && editor.HearsItsEnd;
            return steers;
        }
        if (entry.Kind != GuiEventKind.KeyDown || entry.Char != 0) return false;
        // Return, digits and Backspace steer the input method while it composes. Some systems report the key
        // that ended the composition only after its text.
        var isFor = composing || _compositionEnded;
        _compositionEnded = false;
        return isFor;
    }

    /// <summary>The layout and repaint events, which nothing has caused.</summary>
    public void Still(GuiEvent into, GuiEventKind kind) =>
        Fill(into, new Entry(kind, new InputEvent { Pointer = _pointer, Modifiers = _modifiers }, _pressId));

    private void Move(in InputEvent input)
    {
        var kind = _held ? GuiEventKind.MouseDrag : GuiEventKind.MouseMove;
        var delta = input.Pointer - _pointer;
        // A quick mouse moves many times a frame: one event with the sum does.
        if (_hasLast && _last.Kind == kind) delta += _last.Input.Delta;
        else Flush();
        _last = At(input with { Delta = delta }, kind);
        _hasLast = true;
    }

    private void Press(in InputEvent input)
    {
        var pause = Time.RealNow - _pressTime - Math.Max(0, Time.UnscaledDelta - LongestFrame);
        _pressTime = Time.RealNow;
        _pressId++;
        _held = true;
        Add(At(input, GuiEventKind.MouseDown) with { Pause = pause });
    }

    /// <summary>A text right behind any other key is the input method's, which has kept the key that made it.</summary>
    private static bool Writes(Key key) => key is <= Key.D9 or Key.Space or >= Key.Minus and <= Key.Slash or >= Key.Pad0;

    private void Typed(in InputEvent input)
    {
        foreach (var unit in input.Text ?? "") Add(Keyed(input, GuiEventKind.KeyDown) with { Char = unit });
    }

    private Entry At(in InputEvent input, GuiEventKind kind)
    {
        _pointer = input.Pointer;
        _modifiers = input.Modifiers;
        return new Entry(kind, input, _pressId);
    }

    private Entry Keyed(in InputEvent input, GuiEventKind kind) => At(input with { Pointer = _pointer }, kind);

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

    private void Fill(GuiEvent e, in Entry entry)
    {
        e.Kind = e.RawKind = entry.Kind;
        e.ScreenPointer = entry.Input.Pointer;
        e.Delta = entry.Input.Delta;
        e.ClickCount = entry.Kind is GuiEventKind.MouseDown or GuiEventKind.MouseUp ? Clicks.Count : 0;
        e.PressId = entry.PressId;
        e.Key = entry.Input.Key;
        e.Char = entry.Char;
        e.Repeat = entry.Input.Repeat;
        e.Shift = (entry.Input.Modifiers & Modifiers.Shift) != 0;
        e.Control = (entry.Input.Modifiers & Modifiers.Control) != 0;
        e.Alt = (entry.Input.Modifiers & Modifiers.Alt) != 0;
        e.Command = (entry.Input.Modifiers & Modifiers.Command) != 0;
    }

    /// <summary>An input event with what it means to the interface.</summary>
    private readonly record struct Entry(GuiEventKind Kind, InputEvent Input, int PressId)
    {
        /// <summary>Of a press: seconds since the one before.</summary>
        public double Pause { get; init; }

        /// <summary>One unit of the typed text, or the letter of a key that sends none.</summary>
        public char Char { get; init; }
    }
}
