using System.Numerics;

namespace Zq.Engine.Devices;

/// <summary>
/// The polled state of pointer, keys and touches. Positions are real pixels from the bottom left. While a text
/// box has the focus only function and modifier keys are reported, and no axes, so that typing moves nobody.
/// </summary>
public static class Input
{
    private static readonly bool[] HeldKeys = new bool[256], PressedKeys = new bool[256];
    private static readonly bool[] HeldButtons = new bool[8], PressedButtons = new bool[8], ReleasedButtons = new bool[8];
    private static readonly Touches Fingers = new();

    public static Vector2 Pointer { get; private set; }

    /// <summary>Where a button last went down; within a long frame the pointer has moved on.</summary>
    public static Vector2 PressedAt { get; private set; }

    /// <summary>Movement of the pointer in this frame, y up.</summary>
    public static Vector2 PointerDelta { get; private set; }

    /// <summary>Notches in this frame, + towards the user.</summary>
    public static float Wheel { get; private set; }

    public static IReadOnlyList<Touch> Touches => Fingers.All;

    /// <summary>The left button or a finger is down: what makes a control look pressed.</summary>
    public static bool Pressing => HeldButtons[0] || Fingers.All.Count > 0;

    public static bool ButtonHeld(int button) => HeldButtons[button];
    public static bool ButtonPressed(int button) => PressedButtons[button];
    public static bool ButtonReleased(int button) => ReleasedButtons[button];

    public static bool Held(Key key) => HeldKeys[(int)key] && !Typing(key);
    public static bool Pressed(Key key) => PressedKeys[(int)key] && !Typing(key);

    /// <summary>−1 to 1 from A, D and the left and right arrows.</summary>
    public static float Horizontal => Axis(Key.A, Key.Left, Key.D, Key.Right);

    /// <summary>−1 to 1 from S, W and the down and up arrows.</summary>
    public static float Vertical => Axis(Key.S, Key.Down, Key.W, Key.Up);

    private static float Axis(Key less, Key less2, Key more, Key more2) =>
        (Held(more) || Held(more2) ? 1 : 0) - (Held(less) || Held(less2) ? 1 : 0);

    /// <summary>Kept by the text editor: what is typed into a box doesn't reach the game's keys.</summary>
    internal static bool TextHasFocus { get; set; }

    private static bool Typing(Key key) =>
        TextHasFocus && key is not (>= Key.F1 and <= Key.F12 or >= Key.LeftShift and <= Key.RightCommand);

    /// <summary>Forgets what was true for one frame only; the frame loop calls it before the new events.</summary>
    internal static void BeginFrame()
    {
        Array.Clear(PressedKeys);
        Array.Clear(PressedButtons);
        Array.Clear(ReleasedButtons);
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
            case InputKind.Press:
                MoveTo(e.Pointer, screenHeight);
                PressedAt = Pointer;
                HeldButtons[e.Button] = PressedButtons[e.Button] = true;
                break;
            case InputKind.Release:
                MoveTo(e.Pointer, screenHeight);
                HeldButtons[e.Button] = false;
                ReleasedButtons[e.Button] = true;
                break;
            case InputKind.Wheel:
                Wheel += e.Delta.Y;
                break;
            case InputKind.KeyDown:
                if (!e.Repeat) PressedKeys[(int)e.Key] = true;
                HeldKeys[(int)e.Key] = true;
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
