using System.Numerics;
using System.Runtime.InteropServices;

namespace Zq.Engine.Devices;

/// <summary>A mouse button went down or up at this place; within a long frame the pointer has moved on.</summary>
public readonly record struct ButtonChange(int Button, bool Down, Vector2 At);

/// <summary>
/// The polled state of pointer, keys and touches. Positions are real pixels from the bottom left. While a text
/// box has the focus only function and modifier keys are reported, and no axes, so that typing moves nobody.
/// </summary>
public static class Input
{
    private static readonly bool[] HeldKeys = new bool[256], PressedKeys = new bool[256];
    private static readonly Modifiers[] PressedUnder = new Modifiers[256];
    private static readonly bool[] HeldButtons = new bool[8];
    private static readonly List<ButtonChange> Changes = [];
    private static readonly Touches Fingers = new();

    public static Vector2 Pointer { get; private set; }

    /// <summary>Those of this frame, in their order.</summary>
    public static ReadOnlySpan<ButtonChange> ButtonChanges => CollectionsMarshal.AsSpan(Changes);

    /// <summary>Movement of the pointer in this frame, y up.</summary>
    public static Vector2 PointerDelta { get; private set; }

    /// <summary>Notches in this frame, + towards the user.</summary>
    public static float Wheel { get; private set; }

    public static IReadOnlyList<Touch> Touches => Fingers.All;

    /// <summary>The left button or a finger is down: what makes a control look pressed.</summary>
    public static bool Pressing => HeldButtons[0] || Fingers.All.Count > 0;

    public static bool ButtonHeld(int button) => HeldButtons[button];

    public static bool Held(Key key) => HeldKeys[(int)key] && !Typing(key);
    public static bool Pressed(Key key) => PressedKeys[(int)key] && !Typing(key);

    /// <summary>The modifier was held when the key went down in this frame, though it may be up again by now.</summary>
    public static bool Pressed(Key key, Modifiers with) => Pressed(key) && (PressedUnder[(int)key] & with) == with;

    /// <summary>−1 to 1 from A, D and the left and right arrows.</summary>
    public static float Horizontal => Axis(Key.A, Key.Left, Key.D, Key.Right);

    /// <summary>−1 to 1 from S, W and the down and up arrows.</summary>
    public static float Vertical => Axis(Key.S, Key.Down, Key.W, Key.Up);

    private static float Axis(Key less, Key less2, Key more, Key more2) =>
        (Held(more) || Held(more2) ? 1 : 0) - (Held(less) || Held(less2) ? 1 : 0);

    /// <summary>By the keys themselves: where the right Alt types accents, the system doesn't count it as one.</summary>
    private static Modifiers HeldModifiers =>
        (Held(Key.LeftAlt) || Held(Key.RightAlt) ? Modifiers.Alt : 0) | (Held(Key.LeftShift) || Held(Key.RightShift) ? Modifiers.Shift : 0);

    /// <summary>Kept by the text editor: what is typed into a box doesn't reach the game's keys.</summary>
    internal static bool TextHasFocus { get; set; }

    private static bool Typing(Key key) =>
        TextHasFocus && key is not (>= Key.F1 and <= Key.F12 or >= Key.LeftShift and <= Key.RightCommand);

    /// <summary>Forgets what was true for one frame only; the frame loop calls it before the new events.</summary>
    internal static void BeginFrame()
    {
        Array.Clear(PressedKeys);
        Array.Clear(PressedUnder);
        Changes.Clear();
        PointerDelta = default;
        Wheel = 0;
        Fingers.BeginFrame();
    }

    internal static void Apply(in InputEvent e, int screenHeight)
    {
        switch (e.Kind)
        {
            case InputKind.PointerMove or InputKind.Press or InputKind.Release when e.FromTouch:
                break;
            case InputKind.PointerMove:
                MoveTo(e.Pointer, screenHeight);
                break;
            case InputKind.Press or InputKind.Release:
                MoveTo(e.Pointer, screenHeight);
                HeldButtons[e.Button] = e.Kind == InputKind.Press;
                Changes.Add(new ButtonChange(e.Button, HeldButtons[e.Button], Pointer));
                break;
            case InputKind.Wheel:
                Wheel += e.Delta.Y;
                break;
            case InputKind.KeyDown:
                // What goes down in a text box is its own until it comes up, though the typing may have ended before.
                HeldKeys[(int)e.Key] |= !Typing(e.Key);
                if (e.Repeat) break;
                PressedKeys[(int)e.Key] = true;
                PressedUnder[(int)e.Key] |= e.Modifiers | HeldModifiers;
                break;
            case InputKind.KeyUp:
                HeldKeys[(int)e.Key] = false;
                break;
            case InputKind.TouchDown or InputKind.TouchMove or InputKind.TouchUp:
                Fingers.Apply(e.Kind, e.Button, new Vector2(e.Pointer.X, screenHeight - e.Pointer.Y));
                break;
            case InputKind.FocusLost:
                // Releases that happen outside never arrive.
                Array.Clear(HeldKeys);
                Array.Clear(HeldButtons);
                Fingers.Clear();
                break;
        }
    }

    private static void MoveTo(Vector2 window, int screenHeight)
    {
        var to = new Vector2(window.X, screenHeight - window.Y);
        PointerDelta += to - Pointer;
        Pointer = to;
    }

    internal static void Reset()
    {
        BeginFrame();
        Array.Clear(HeldKeys);
        Array.Clear(HeldButtons);
        Fingers.Clear();
        Pointer = default;
    }
}
