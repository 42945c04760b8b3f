using System.Numerics;
using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// Moves windows by their title bars. A window has no place of its own: each pass it asks where its default
/// rectangle now lies. Everything here is in pixels.
/// </summary>
public static class WindowDrag
{
    private static readonly Dictionary<string, Vector2> _offset = [];
    private static Hold _dragging;
    private static Vector2 _grab, _last;

    /// <summary>The rectangle moved by what the player dragged; enough of it stays on the screen to take hold of.</summary>
    public static Rect Place(string id, Rect r, float titleH)
    {
        var off = _offset.GetValueOrDefault(id);
        var keep = MathF.Min(r.W, 160);
        var x = Clamp(r.X + off.X, keep - r.W, Gui.ScreenWidth - keep);
        var y = Clamp(r.Y + off.Y, 0, Gui.ScreenHeight - titleH);
        if (Gui.Event is not { } e) return r with { X = x, Y = y };

        if (e.Kind == GuiEventKind.MouseDown && ZqGui.Over(new Rect(x, y, r.W, titleH)))
        {
            _dragging.Take(id, e);
            _last = e.Pointer;
            _grab = e.Pointer - new Vector2(x, y);
        }
        else if (_dragging.Has(id, e) && e.Kind == GuiEventKind.MouseDrag)
        {
            // The pointer's own way, not the way from the clamped window, else the overshoot counts at every event.
            _offset[id] = off + e.Pointer - _last;
            _last = e.Pointer;
            (x, y) = (e.Pointer.X - _grab.X, e.Pointer.Y - _grab.Y);
            e.Use();
        }
        else if (_dragging.Has(id, e) && e.RawKind == GuiEventKind.MouseUp) _dragging.Drop();
        return r with { X = x, Y = y };
    }

    /// <summary>A plain window: black, with a strip for the title.</summary>
    public static void Draw(Rect r, float titleH, float alpha)
    {
        var before = Gui.Color;
        Gui.Color = new Color(0, 0, 0, alpha);
        Gui.DrawTexture(r, Gui.White);
        Gui.Color = new Color(0.35f, 0.30f, 0.20f, 0.7f);
        Gui.DrawTexture(r with { H = titleH }, Gui.White);
        Gui.Color = before;
    }

    /// <summary>Puts the window back to its default place.</summary>
    public static void Reset(string id) => _offset.Remove(id);

    public static void Cancel() => _dragging.Drop();

    private static float Clamp(float value, float least, float most) => value < least ? least : value > most ? most : value;

    internal static void ForgetPlaces() => _offset.Clear();
}
