using System.Numerics;
using Zq.Engine.Devices;

namespace Zq.Engine.UI;

public enum GuiEventKind { Layout, Repaint, MouseDown, MouseUp, MouseDrag, MouseMove, ScrollWheel, KeyDown, KeyUp, Ignore, Used }

/// <summary>What a GUI pass is run for. One object is reused for all events; read it, don't keep it.</summary>
public sealed class GuiEvent
{
    /// <summary>Writable, so that a screen can hide a press from covered layers and give it back.</summary>
    public GuiEventKind Kind { get; set; }

    /// <summary>The kind as it arrived; using the event doesn't change it.</summary>
    public GuiEventKind RawKind { get; internal set; }

    /// <summary>Pointer in the coordinates of the current group and matrix, y down, real pixels; valid in every kind.</summary>
    public Vector2 Pointer => Gui.ToGui(ScreenPointer);

    public Vector2 ScreenPointer { get; internal set; }

    /// <summary>Movement of a drag; for the wheel y is +1 a notch towards the user.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>1 on the press and release of a click, 2 on the second ones of a double click, and so on.</summary>
    public int ClickCount { get; internal set; }

    /// <summary>Counts presses: a press and its drags and release share the number.</summary>
    public int PressId { get; internal set; }

    /// <summary>Set on the key event itself; the typed text follows as events with <see cref="Char"/> alone.</summary>
    public Key Key { get; internal set; }

    /// <summary>The key was down already and is still held.</summary>
    public bool Repeat { get; internal set; }

    /// <summary>One UTF-16 unit of typed text, or 0.</summary>
    public char Char { get; internal set; }

    public bool Shift { get; internal set; }
    public bool Control { get; internal set; }
    public bool Alt { get; internal set; }
    public bool Command { get; internal set; }

    /// <summary>Whoever acts on an event uses it, so that nobody else does.</summary>
    public void Use() => Kind = GuiEventKind.Used;
}
