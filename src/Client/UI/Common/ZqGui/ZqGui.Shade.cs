/*
 * Paints rectangles as flat fills or shaded relief, in units that the current scale S turns into
 * pixels. Edges go through Whole and plain colour ends in FillPixels, while Dome and Dish stretch
 * a small ramp texture over the rectangle through Ramp. Bevel, Strip and Inset are layered from
 * these, so their order of calls decides what shows on top. Drawing happens only in the paint
 * pass, and Gui.Color is put back after each draw.
 */
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Plain fills, and the ramps that make a flat rectangle look raised or sunken.
public static partial class ZqGui
{
    /// <summary>
    /// Ramps are built at first use and then shared by rectangles of every size, since only their
    /// stretching differs.
    /// </summary>
    private static Texture? _cylV, _cylH, _dishV;

    public static void Fill(Rect r, Color c)
    {
        if (!Painting) return;
        FillPixels(Whole(r), c);
    }

    /// <summary>Four lines inside the rectangle's edge, equally thick at every scale.</summary>
    public static void Border(Rect r, Color c)
    {
        if (!Painting) return;
        var p = Whole(r);
        float line = Math.Max(1, Px(1));
        FillPixels(new Rect(p.X, p.Y, p.W, line), c);
        FillPixels(new Rect(p.X, p.Bottom - line, p.W, line), c);
        // The sides start below the top line and stop above the bottom one, so a translucent
        // colour is not laid twice on the corners.
        FillPixels(new Rect(p.X, p.Y + line, line, p.H - 2 * line), c);
        FillPixels(new Rect(p.Right - line, p.Y + line, line, p.H - 2 * line), c);
    }

    /// <summary>The rectangle on whole pixels; a line never gets thinner than one.</summary>
    private static Rect Whole(Rect r)
    {
        float x = MathF.Round(r.X * S), y = MathF.Round(r.Y * S);
        // The far edge is rounded, not the size: at S = 1.25, X = 1 and W = 10 give 1 to 14, and a
        // neighbour at X = 11 starts at 14 too.
        return new Rect(x, y, Side(x, r.X, r.W), Side(y, r.Y, r.H));

        // Thin lines keep one thickness wherever they lie; larger sides end where the neighbour begins.
        static float Side(float from, float at, float size) =>
            size <= 0 ? 0 : size <= 3 ? MathF.Max(1, MathF.Round(size * S)) : MathF.Round((at + size) * S) - from;
    }

    private static void FillPixels(Rect p, Color c)
    {
        // Border's sides get a negative height when the rectangle is lower than its two lines.
        if (p.W <= 0 || p.H <= 0) return;
        var before = Gui.Color;
        Gui.Color = c;
        Gui.DrawTexture(p, Gui.White);
        Gui.Color = before;
    }

    /// <summary>One ramp of 64 pixels across a cylinder: light and dark bands between dark edges.</summary>
    public static Texture Cyl(bool vertical, bool dish)
    {
        var pixels = new byte[64 * 4];
        for (var i = 0; i < 64; i++)
        {
            var t = i / 63f;
            var dark = 0.72f * (Bump(t, 0, 0.07f) + Bump(t, 1, 0.07f)) + 0.3f * Bump(t, 0.56f, 0.2f);
            var light = 0.36f * Bump(t, 0.22f, 0.09f) + 0.12f * Bump(t, 0.86f, 0.05f);
            // The sign picks warm white or black and the size becomes alpha. At t = 0 a cylinder
            // has about -0.72, black at alpha 183; a dish flips it to a faint light of 0.25.
            var value = dish ? 0.35f * dark - 1.2f * light : light - dark;
            var (r, g, b) = value > 0 ? (1f, 0.96f, 0.88f) : (0f, 0f, 0f);
            pixels[i * 4] = Byte(r);
            pixels[i * 4 + 1] = Byte(g);
            pixels[i * 4 + 2] = Byte(b);
            pixels[i * 4 + 3] = Byte(MathF.Min(MathF.Abs(value), 1));
        }
        return vertical ? new Texture(1, 64, pixels, name: "ramp") : new Texture(64, 1, pixels, name: "ramp");

        static float Bump(float t, float at, float width) => MathF.Exp(-((t - at) / width) * ((t - at) / width));
        static byte Byte(float v) => (byte)MathF.Round(v * 255);
    }

    /// <summary>Raised, like a pillow; tall rectangles are rounded from left to right.</summary>
    public static void Dome(Rect r, float strength)
    {
        if (!Painting) return;
        Ramp(r, r.H > 1.3f * r.W ? _cylH ??= Cyl(false, false) : _cylV ??= Cyl(true, false), strength);
    }

    public static void Dish(Rect r, float strength)
    {
        if (!Painting) return;
        Ramp(r, _dishV ??= Cyl(true, true), strength);
    }

    private static void Ramp(Rect r, Texture ramp, float strength)
    {
        var before = Gui.Color;
        Gui.Color = new Color(1, 1, 1, strength);
        Gui.DrawTexture(Whole(r), ramp);
        Gui.Color = before;
    }

    public static void Bevel(Rect r, float strength)
    {
        if (!Painting) return;
        // Stays one unit inside, so an outline drawn before it, as in Flat, remains visible.
        var i = r.Inset(1);
        Dome(i, 0.8f * strength);
        Fill(new Rect(i.X, i.Y, i.W, 1), Warm(0.32f * strength));
        Fill(new Rect(i.X, r.Y + 2, i.W, 1), Warm(0.12f * strength));
        Fill(new Rect(i.X, i.Y, 1, i.H), Warm(0.22f * strength));
        Fill(new Rect(i.X, r.Bottom - 2, i.W, 1), Dark(0.75f * strength));
        Fill(new Rect(i.X, r.Bottom - 3, i.W, 1), Dark(0.3f * strength));
        Fill(new Rect(r.Right - 2, i.Y, 1, i.H), Dark(0.65f * strength));
    }

    public static void Strip(Rect r)
    {
        Fill(r, Dark(0.35f));
        Dome(r, 0.9f);
        Fill(new Rect(r.Right - 1, r.Y + 1, 1, r.H - 2), Dark(0.6f));
    }

    /// <summary>A sunken well.</summary>
    public static void Inset(Rect r)
    {
        // The shading goes first and the edges over it: dark at top and left, light at bottom and
        // right, the reverse of Bevel.
        Dish(r, 0.6f);
        Fill(new Rect(r.X, r.Y, r.W, 2), Dark(0.7f));
        Fill(new Rect(r.X, r.Y, 2, r.H), Dark(0.6f));
        Fill(new Rect(r.X, r.Bottom - 1, r.W, 1), Warm(0.25f));
        Fill(new Rect(r.Right - 1, r.Y, 1, r.H), Warm(0.2f));
    }

    private static Color Warm(float alpha) => new(1, 0.95f, 0.85f, alpha);
    private static Color Dark(float alpha) => new(0, 0, 0, alpha);
}
