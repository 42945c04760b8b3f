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

    // The button under the last press: where it was, and which press.
    private static Rect _pressed;
    private static int _pressedId;

    /// <summary>
    /// Whether the press that is going on counts for the control that it lies on. Of a double click only the first press does,
    /// unless the control takes repeats: then the later ones count too, if the first hit this very control and thing.
    /// </summary>
    /// <param name="repeatsOn">For a control that takes repeats: the id of what it shows, or 0 where that never changes.</param>
    public static bool ClaimClick(Rect rect, int? repeatsOn = null) => GuiHost.Current.Events.Clicks.Claim(Place(rect), repeatsOn);

    /// <summary>This click has done what a double click does: the second press of its pair counts for nothing.</summary>
    public static void SpendClick() => GuiHost.Current.Events.Clicks.Spend();

    private static Rect Place(Rect rect) => new(ToScreen(rect.Position).X, ToScreen(rect.Position).Y, rect.W, rect.H);

    public static bool Button(Rect rect, string text, GuiStyle? style = null)
    {
        if (Event is not { } e) return false;
        style ??= Skin.Button;
        var place = Place(rect);
        var held = _pressedId == e.PressId && _pressed == place;
        switch (e.Kind)
        {
            case GuiEventKind.MouseDown when PointerIn(rect):
                (_pressed, _pressedId) = (place, e.PressId);
                e.Use();
                break;
            case GuiEventKind.MouseUp when held:
                _pressedId = 0;
                if (!PointerIn(rect)) break;
                e.Use();
                return ClaimClick(rect);
            case GuiEventKind.Repaint:
                var over = PointerIn(rect);
                PaintFrame(rect, style.Background, held && over ? FaceDown : over ? FaceOver : Face);
                Label(rect, text, style);
                break;
        }
        return false;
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
