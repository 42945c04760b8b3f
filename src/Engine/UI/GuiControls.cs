using Zq.Engine.Devices;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>The base styles of <see cref="Gui.Label"/> and <see cref="Gui.Button"/>; callers may change them.</summary>
public static class Skin
{
    public static readonly GuiStyle Label = new();
    public static readonly GuiStyle Button = new() { Align = Align.MiddleCenter, Padding = Padding.All(4) };
}

public static partial class Gui
{
    private static readonly Color Face = new(0.2f, 0.22f, 0.27f), FaceOver = new(0.26f, 0.29f, 0.36f), FaceDown = new(0.13f, 0.14f, 0.18f);
    private static readonly Color Edge = new(0.45f, 0.42f, 0.34f);

    /// <summary>Counts the clicks that controls have taken.</summary>
    public static int ClicksTaken { get; private set; }

    /// <summary>
    /// To be asked in every pass by all that can be clicked: true once for a press and release on it that the player can have
    /// meant for it. Of a double click only the first press counts. Others see the press too, and the first that matches the
    /// release keeps it.
    /// </summary>
    /// <param name="shows">What makes it another control in the same place: its caption, or the id of its thing.</param>
    /// <param name="over">Whether the pointer is on it; only asked at presses and releases.</param>
    /// <param name="repeats">It also takes the later presses of a series, if the first one hit it.</param>
    /// <param name="slip">Pixels that the pointer may move before the release.</param>
    public static bool Clicked(Rect rect, int shows, bool over, bool repeats = false, float slip = float.MaxValue)
    {
        if (Event is not { RawKind: not GuiEventKind.Repaint } e) return false;
        var control = Seen(rect, shows);
        if (over && e.Kind == GuiEventKind.MouseDown) Clicks.Hit(control);
        if (!over || e.Kind != GuiEventKind.MouseUp || !Clicks.CountsFor(control, repeats, slip)) return false;
        e.Use();
        ClicksTaken++;
        return true;
    }

    /// <summary>The same for what answers to the press itself: also to the later ones of a series, and none of them is a click any more.</summary>
    public static bool Pressed(Rect rect, int shows, bool over)
    {
        if (Event is not { RawKind: not GuiEventKind.Repaint } e) return false;
        var control = Seen(rect, shows);
        if (!over || e.Kind != GuiEventKind.MouseDown) return false;
        Clicks.Hit(control);
        e.Use();
        if (!Clicks.Take(control)) return false;
        ClicksTaken++;
        return true;
    }

    /// <summary>The press lies on something that is no control, such as the world: what comes to lie there gets no second half of a double click.</summary>
    public static void PressedBeside() => Clicks.Hit(new Clicks.Control(new Rect(0, 0, ScreenWidth, ScreenHeight), 0));

    /// <summary>The press that is going on will be no click; with <paramref name="pair"/> the second one of its double click neither.</summary>
    public static void SpendPress(bool pair = false) => Clicks.Spend(pair);

    private static Clicks Clicks => GuiHost.Current.Events.Clicks;

    private static Clicks.Control Seen(Rect rect, int shows)
    {
        var control = new Clicks.Control(ToScreen(rect), shows);
        Clicks.See(control, Layer);
        return control;
    }

    public static bool Button(Rect rect, string text, GuiStyle? style = null)
    {
        style ??= Skin.Button;
        var over = PointerIn(rect);
        if (Event is { Kind: GuiEventKind.Repaint })
        {
            PaintFrame(rect, style.Background, over ? Input.Pressing ? FaceDown : FaceOver : Face);
            Label(rect, text, style);
        }
        return Clicked(rect, text.GetHashCode(), over);
    }

    /// <summary>The background of a control, or the built-in plain look that needs no pictures.</summary>
    private static void PaintFrame(Rect rect, Texture? background, Color face)
    {
        if (background != null)
        {
            DrawTexture(rect, background);
            return;
        }
        Fill(rect, Edge);
        Fill(rect.Inset(1), face);
    }
}
