using System.Numerics;

namespace Zq.Engine.Devices;

public enum InputKind { PointerMove, Press, Release, Wheel, KeyDown, KeyUp, Text, Composition, TouchDown, TouchMove, TouchUp, FocusLost }

[Flags]
public enum Modifiers : byte { None = 0, Shift = 1, Control = 2, Alt = 4, Command = 8 }

/// <summary>
/// One event of the operating system, or of a test's script, in order of arrival. The polled <see cref="Input"/>
/// state and the GUI's event queue are both fed from it.
/// </summary>
public readonly record struct InputEvent(InputKind Kind)
{
    /// <summary>Real pixels of the window, y down.</summary>
    public Vector2 Pointer { get; init; }

    /// <summary>Wheel: y is +1 a notch towards the user.</summary>
    public Vector2 Delta { get; init; }

    /// <summary>Mouse button (0 left, 1 right, 2 middle) or number of the finger.</summary>
    public int Button { get; init; }

    /// <summary>The first finger once more, as the left button: for the interface alone.</summary>
    public bool FromTouch { get; init; }

    public Key Key { get; init; }
    public bool Repeat { get; init; }
    public Modifiers Modifiers { get; init; }

    /// <summary>
    /// Typed text, or what the input method is composing (empty: nothing any more). A key has its own letter here while the
    /// system sends no text for it.
    /// </summary>
    public string? Text { get; init; }

    /// <summary>Caret inside the composition.</summary>
    public int Caret { get; init; }
}
