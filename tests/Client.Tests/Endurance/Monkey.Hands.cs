/*
 * Turns the dice into pointer, touch, wheel and key input for the headless window. Aim picks a
 * point and the pointer deeds act there; Click and Drag go through Down, MoveTo and Up, which
 * choose touch or mouse by ZqGui.IsMobile. The keyboard deeds have no aim and reach whatever holds
 * the keys. Explore fills _stale for a while, so that Aim passes over what was drawn before a
 * scene or menu opened, and clears it afterwards.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Client.Tests.Endurance;

// Mouse, fingers and keys.
internal sealed partial class Monkey
{
    private static readonly Key[] AllKeys = Enum.GetValues<Key>();
    private static readonly Key[] BusyKeys =
    [
        Key.Return, Key.Escape, Key.Tab, Key.Backspace, Key.Delete, Key.Up, Key.Down, Key.Left, Key.Home, Key.A, Key.V, Key.X,
    ];

    /// <summary>Where something was drawn before it began to explore.</summary>
    private readonly HashSet<Rect> _stale = [];

    private HeadlessGui Gui => _rig.Game.Gui;

    /// <summary>Mostly at something that is drawn, and rather at what lies on top.</summary>
    private Vector2 Aim()
    {
        // 0 to 2 want text, 3 to 5 a button, 6 and 7 a nearly square icon, and 8 takes whatever is
        // drawn. 9 goes to a chance point, up to 20 pixels outside the window, as do the others
        // when nothing fits.
        var kind = _random.Next(10);
        var drawn = Gui.Drawn.Where(d => !_stale.Contains(d.Rect) && kind switch
        {
            < 3 => d.Text.Length > 0 && !Refusals.Contains(d.Text),
            < 6 => d.Texture.Contains("Button") || d.Texture == "ramp",
            < 8 => MathF.Abs(d.Rect.W - d.Rect.H) < 4 && d.Rect.W > 24 * ZqGui.S,   // icons
            _ => true,
        }).ToList();
        if (kind == 9 || drawn.Count == 0) return new Vector2(_random.Next(-20, Gui.Window.Width + 20), _random.Next(-20, Gui.Window.Height + 20));
        var goal = _stale.Count > 0 ? _random.Pick(drawn) : RatherOnTop(drawn);
        Note($"at {goal.Text[..Math.Min(goal.Text.Length, 12)]}{goal.Texture}");
        return goal.Visible.Center;
    }

    /// <summary>
    /// Expects a list that isn't empty, with what lies on top at its end. The cube crowds the dice
    /// towards zero: 0.5 becomes 0.125, which among 40 is the sixth from the end, while 0.99 still
    /// reaches the second from the start.
    /// </summary>
    private Drawn RatherOnTop(List<Drawn> drawn) => drawn[^(1 + (int)(Math.Pow(_random.NextDouble(), 3) * drawn.Count))];

    /// <summary>Stays a while with what a scene or a menu has just opened, to get to the buttons behind the buttons.</summary>
    private void Explore()
    {
        // _stale remembers bare rectangles, so the window must keep its size until they are
        // cleared; none of the deeds below resizes it.
        Gui.Window.SetSize(1280, 720);
        Tidy();
        if (!InWorld) return;
        _stale.UnionWith(Gui.Drawn.Select(d => d.Rect));
        _random.Pick([PlayScene, PlayScene, PlayScene, OpenMenu])();
        Step(5);
        for (var i = 0; i < 40 && InWorld; i++, Step()) _random.Pick([Click, Click, Click, Click, Click, Click, Click, Drag, Type, Wheel])();
        // Left filled, it would go on hiding these places from Aim.
        _stale.Clear();
    }

    private void Down(Vector2 at, int button = 0)
    {
        if (ZqGui.IsMobile) Gui.Touch(InputKind.TouchDown, at.X, at.Y);
        else Gui.Press(at.X, at.Y, button);
    }

    private void MoveTo(Vector2 to)
    {
        if (ZqGui.IsMobile) Gui.Touch(InputKind.TouchMove, to.X, to.Y);
        else Gui.Drag(to.X, to.Y);
    }

    private void Up(int button = 0)
    {
        if (ZqGui.IsMobile) Gui.Touch(InputKind.TouchUp, Gui.Pointer.X, Gui.Pointer.Y);
        else Gui.Release(button);
    }

    private void Click()
    {
        var (at, button) = (Aim(), _random.Next(8) == 0 ? _random.Next(1, 3) : 0);
        // InWorld is asked before a press but not before its release, so a world lost in between
        // doesn't leave the button down. Both presses of a double click use the same point, even
        // if what was there has moved.
        for (var clicks = _random.Next(4) == 0 ? 2 : 1; clicks > 0 && InWorld; clicks--)
        {
            Down(at, button);
            if (_random.Next(3) > 0) Step();
            if (InWorld && _random.Next(30) == 0) SendBadPackets();
            Up(button);
            if (clicks > 1) Step(_random.Pick([0, 1, 1, 6]));
        }
    }

    private void Drag()
    {
        var button = _random.Next(6) == 0 ? 1 : 0;
        Down(Aim(), button);
        Step(2);
        for (var moves = _random.Next(1, 4); moves > 0 && InWorld; moves--)
        {
            MoveTo(Aim());
            // Happens under the held pointer, so it may take away the very thing that is being
            // dragged.
            if (_random.Next(6) == 0) _random.Pick([SendBadPackets, PlayScene, Strike, OpenMenu, LoseFocus])();
            Step();
        }
        Up(button);
    }

    private void Pinch()
    {
        var (first, second, end) = (Aim(), Aim(), Aim());
        // Both fingers touch whatever IsMobile says. The second has number 1 and alone moves, so
        // each is lifted where it last was.
        Gui.Touch(InputKind.TouchDown, first.X, first.Y);
        Gui.Touch(InputKind.TouchDown, second.X, second.Y, 1);
        Step();
        Gui.Touch(InputKind.TouchMove, end.X, end.Y, 1);
        Step();
        Gui.Touch(InputKind.TouchUp, first.X, first.Y);
        Gui.Touch(InputKind.TouchUp, end.X, end.Y, 1);
    }

    private void Wheel()
    {
        var at = Aim();
        Gui.Move(at.X, at.Y);
        Gui.Wheel(_random.Pick([1, -1, 3, -3, 0.2f, 500, -500]));
    }

    private void Type()
    {
        var text = _random.Pick(Vandal.Texts);
        Note("type " + text[..Math.Min(text.Length, 12)]);
        // A composition may stay open after this; CheckWaysOut ends it.
        if (_random.Next(5) == 0) Gui.Compose(text);
        else if (_random.Next(5) == 0) Gui.Clipboard = text;
        else Gui.Type(text);
        if (_random.Next(3) == 0) Gui.KeyPress(Key.Return);
    }

    private void Strike()
    {
        var key = _random.Pick(_random.Next(2) == 0 ? AllKeys : BusyKeys);
        var modifiers = _random.Pick([Modifiers.None, Modifiers.None, Modifiers.Shift, Modifiers.Control, Modifiers.Alt]);
        Note($"{modifiers} {key}");
        Gui.KeyPress(key, modifiers);
    }

    private void LoseFocus() => Gui.Send(new InputEvent(InputKind.FocusLost));
}
