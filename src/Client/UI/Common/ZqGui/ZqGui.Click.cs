using System.Numerics;
using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Clicks, and panels that are moved or widened by the pointer.
public static partial class ZqGui
{
    /// <summary>The HUD lies above the windows and takes presses first; it draws in a <see cref="Layer(object)"/> of its own.</summary>
    public static bool HudOnTop;

    /// <summary>Width of the strip by which a panel is moved.</summary>
    public const float GripW = 12;

    private static int _about;

    /// <summary>
    /// What is drawn until the scope closes is about that: a question's text, a letter, a line of a list. Where the captions
    /// stay the same, this tells whether a press was meant for what lies there at its release.
    /// </summary>
    public static AboutScope About<T>(T thing) where T : notnull
    {
        var scope = new AboutScope(_about);
        _about = HashCode.Combine(_about, thing);
        return scope;
    }

    public readonly ref struct AboutScope(int before)
    {
        public void Dispose() => _about = before;
    }

    /// <summary>
    /// True once for a click: pressed and released inside without moving far. The second press of a double click is none.
    /// With <paramref name="allowDouble"/> it is one, at once, if the first press hit the same <paramref name="thing"/> here.
    /// </summary>
    public static bool Hit(Rect screenRect, bool allowDouble = false, int thing = 0) =>
        allowDouble && Gui.Event is { Kind: GuiEventKind.MouseDown, ClickCount: var count } && count % 2 == 0
            ? Gui.Pressed(screenRect, thing ^ _about, Over(screenRect))
            : Clicked(screenRect, thing, allowDouble);

    /// <summary>For what a player hammers: every click counts, however fast, as long as the first one hit the same <paramref name="thing"/> here.</summary>
    public static bool RapidHit(Rect screenRect, int thing = 0) => Clicked(screenRect, thing, repeats: true);

    private static bool Clicked(Rect screenRect, int thing, bool repeats) =>
        Gui.Clicked(screenRect, thing ^ _about, Gui.Event is { Kind: GuiEventKind.MouseDown or GuiEventKind.MouseUp } && Over(screenRect), repeats, 12 * S);

    /// <summary>A window's close button: larger than it looks, and on a phone it reacts to the press.</summary>
    public static bool CloseHit(Rect button)
    {
        if (!IsMobile) return Hit(Scr(new Rect(button.X - 6, button.Y - 6, 28, 28)));
        var finger = Scr(new Rect(button.X - 16, button.Y - 12, button.W + 26, button.H + 26));
        if (!Gui.Pressed(finger, _about, Over(finger))) return false;
        WindowDrag.Cancel();
        _gripDrag.Drop();
        return true;
    }

    /// <summary>The rectangle where the player has dragged the window of that name; until then it lies whole on the screen.</summary>
    public static Rect Place(string id, Rect r)
    {
        using var _ = Layer(id);
        var p = WindowDrag.Place(id, Scr(OnScreen(r)), 34 * S);
        // On whole pixels, so that texts and frames stay sharp.
        return r with { X = MathF.Round(p.X) / S, Y = MathF.Round(p.Y) / S };
    }

    /// <summary>For tests: every window and panel is back where a new run of the program has it.</summary>
    internal static void ForgetPlaces()
    {
        WindowDrag.ForgetPlaces();
        _gripOff.Clear();
        _stretch.Clear();
    }

    // ---- panels moved by a grip ----

    private static readonly Dictionary<string, Vector2> _gripOff = [];
    private static Hold _gripDrag;
    private static Vector2 _gripLast;

    public static Rect WithGrip(Rect r) => new(r.X - GripW, r.Y, r.W + GripW, r.H);

    /// <summary>A panel with a strip at its left by which it is moved.</summary>
    public static Rect Grip(string id, Rect r, bool draw = true)
    {
        var off = _gripOff.GetValueOrDefault(id);
        var p = Reachable(r, off, GripW);
        var gx = p.X - GripW;
        if (draw)
        {
            var strip = new Rect(gx, p.Y, 16, r.H);
            Nine(strip, "Windows_DF_Small_Vertical_Bg", 5, 3, 0, 3);
            Bevel(strip, 0.8f);
            Strip(new Rect(gx + 1, p.Y + 1, 12, r.H - 2));
        }
        if (Gui.Event is { } e) MoveBy(id, off, new Rect(gx - 10, p.Y, GripW + 14, r.H), e, keepPress: true);
        return p;
    }

    /// <summary>A panel moved by an edge that also holds controls of its own.</summary>
    public static Rect Movable(string id, Rect r, float handleW)
    {
        var off = _gripOff.GetValueOrDefault(id);
        var p = Reachable(r, off, 0);
        if (Gui.Event is { } e) MoveBy(id, off, new Rect(p.X - 4, p.Y, handleW + 4, r.H), e, keepPress: false);
        return p;
    }

    private static Rect Reachable(Rect r, Vector2 off, float leastX) => r with
    {
        X = Math.Clamp(r.X + off.X / S, leastX, MathF.Max(leastX, ScreenW - 30)),
        Y = Math.Clamp(r.Y + off.Y / S, 0, MathF.Max(0, ScreenH - 20)),
    };

    private static void MoveBy(string id, Vector2 off, Rect handle, GuiEvent e, bool keepPress)
    {
        Cover(handle);
        if (e.Kind == GuiEventKind.MouseDown && Over(Scr(handle)))
        {
            _gripDrag.Take(id, e);
            _gripLast = e.Pointer;
            if (keepPress) e.Use();
        }
        else if (_gripDrag.Has(id, e) && e.Kind == GuiEventKind.MouseDrag)
        {
            _gripOff[id] = off + e.Pointer - _gripLast;
            _gripLast = e.Pointer;
            e.Use();
        }
        else if (_gripDrag.Has(id, e) && e.RawKind == GuiEventKind.MouseUp) _gripDrag.Drop();
    }

    // ---- panels widened at their right edge ----

    private static readonly Dictionary<string, float> _stretch = [];
    private static Hold _stretchDrag;
    private static float _stretchLast;
    private static Engine.Graphics.Texture? _resizeArrow;

    /// <summary>The panel as wide as the player has drawn it: up to 2.5 times its width.</summary>
    public static Rect Stretch(string id, Rect r)
    {
        var extra = _stretch.GetValueOrDefault(id);
        var most = MathF.Max(r.W, MathF.Min(2.5f * r.W, ScreenW - r.X));
        var width = Math.Clamp(r.W + extra / S, r.W, most);
        if (Gui.Event is not { } e) return r with { W = width };

        var handle = new Rect(r.X + width - 7, r.Y, 13, r.H);
        Cover(handle);
        if (e.Kind == GuiEventKind.MouseDown && Over(Scr(handle)))
        {
            _stretchDrag.Take(id, e);
            _stretchLast = e.Pointer.X;
            Gui.SpendPress();
            e.Use();
        }
        else if (_stretchDrag.Has(id, e) && e.Kind == GuiEventKind.MouseDrag)
        {
            extra = Math.Clamp(extra + e.Pointer.X - _stretchLast, 0, (most - r.W) * S);
            _stretchLast = e.Pointer.X;
            _stretch[id] = extra;
            width = r.W + extra / S;
            e.Use();
        }
        else if (_stretchDrag.Has(id, e) && e.RawKind == GuiEventKind.MouseUp)
        {
            _stretchDrag.Drop();
            e.Use();
        }
        return r with { W = width };
    }

    /// <summary>Shows over the right edge that the panel can be widened.</summary>
    public static void StretchArrow(string id, Rect r)
    {
        if (!Painting) return;
        if (!_stretchDrag.Has(id, Gui.Event!) && (IsMobile || !Over(Scr(new Rect(r.Right - 7, r.Y, 13, r.H))))) return;
        Gui.DrawTexture(Scr(new Rect(r.Right - 15, r.Y + r.H / 2 - 6.5f, 30, 13)), ResizeArrow());
    }

    /// <summary>A golden double arrow with a black edge.</summary>
    public static Engine.Graphics.Texture ResizeArrow()
    {
        if (_resizeArrow != null) return _resizeArrow;
        const int w = 60, h = 26;
        var pixels = new byte[w * h * 4];
        for (var row = 0; row < h; row++)
            for (var x = 0; x < w; x++)
            {
                var y = h - 1 - row;
                var p = pixels.AsSpan((row * w + x) * 4, 4);
                if (Inside(x, y))
                {
                    var k = Math.Clamp((25 - y) / 26f * 0.8f, 0, 1);
                    (p[0], p[1], p[2], p[3]) = ((byte)(222 - 152 * k), (byte)(196 - 141 * k), (byte)(120 - 95 * k), 255);
                }
                else if (Inside(x - 1, y) || Inside(x + 1, y) || Inside(x, y - 1) || Inside(x, y + 1)) p[3] = 230;
            }
        return _resizeArrow = new Engine.Graphics.Texture(w, h, pixels, name: "resize arrow");

        static bool Inside(int x, int y)
        {
            var a = Math.Abs(y - 13);
            return x is > 0 and <= 13 && a < x
                || x is >= 46 and <= 58 && 58 - x >= a
                || x is >= 14 and <= 45 && a < 3
                || y is >= 3 and <= 22 && Math.Abs(x - 30) < 3;
        }
    }
}
