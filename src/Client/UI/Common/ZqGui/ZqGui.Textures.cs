using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Common;

// Skin textures by name: whole, in part, as nine or three slices, and the panel box. A missing one never stops a window.
public static partial class ZqGui
{
    private const string LargeBg = "Windows.Windows_DF_Large_Bg";
    private const float LiftBright = 1.3f;

    /// <summary>Panels over a 3D scene: brighter, with a shadow and a golden rim.</summary>
    public static bool Lift;

    public static void Tex(Rect r, string? name, Color? tint = null)
    {
        if (Painting && UiTex.Get(name) is { } texture) Tinted(Scr(r), texture, tint);
    }

    public static void TexShadow(Rect r, string name)
    {
        if (!Painting || UiTex.Get(name) is not { } texture) return;
        Tinted(Scr(r.Moved(1, 1)), texture, Dark(0.6f));
        Gui.DrawTexture(Scr(r), texture);
    }

    private static void Tinted(Rect pixels, Texture texture, Color? tint)
    {
        var before = Gui.Color;
        if (tint is { } c) Gui.Color = c;
        Gui.DrawTexture(pixels, texture);
        Gui.Color = before;
    }

    /// <summary>A part of the texture, in its pixels from the top left, stretched over the rectangle.</summary>
    public static void TexPart(Rect r, Texture? texture, Rect src)
    {
        if (Painting && texture != null) Part(Whole(r), UiTex.Describe(texture), src);
    }

    public static void TexPart(Rect r, string name, Rect src)
    {
        if (Painting && UiTex.Find(name) is { } picture) Part(Whole(r), picture, src);
    }

    private static void Part(Rect pixels, UiTex.Picture picture, Rect src) => Gui.DrawTextureUv(pixels, picture.Texture, picture.Uv(src));

    public static void Nine(Rect r, string name, float border) => Nine(r, name, border, border, border, border);

    /// <summary>Corners keep their size, edges stretch one way, the middle both ways.</summary>
    public static void Nine(Rect r, string name, float left, float top, float right, float bottom)
    {
        if (!Painting) return;
        if (UiTex.Find(name) is not { } picture)
        {
            Fill(r, new Color(0.12f, 0.11f, 0.10f, 0.85f));
            return;
        }
        var o = picture.Opaque;
        if (left + right + 1 > o.W || top + bottom + 1 > o.H) o = new Rect(0, 0, picture.W, picture.H);

        Span<float> toX = [r.X, r.X + left, r.Right - right, r.Right];
        Span<float> toY = [r.Y, r.Y + top, r.Bottom - bottom, r.Bottom];
        Span<float> fromX = [o.X, o.X + left, o.Right - right, o.Right];
        Span<float> fromY = [o.Y, o.Y + top, o.Bottom - bottom, o.Bottom];
        for (var x = 0; x < 3; x++)
            for (var y = 0; y < 3; y++)
            {
                if (toX[x + 1] <= toX[x] || toY[y + 1] <= toY[y]) continue;
                Part(Between(toX[x], toY[y], toX[x + 1], toY[y + 1]), picture,
                    new Rect(fromX[x], fromY[y], fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]));
            }
    }

    /// <summary>Pixels between edges given in units: neighbours meet without a seam.</summary>
    private static Rect Between(float x0, float y0, float x1, float y1)
    {
        float x = MathF.Round(x0 * S), y = MathF.Round(y0 * S);
        return new Rect(x, y, MathF.Round(x1 * S) - x, MathF.Round(y1 * S) - y);
    }

    /// <summary>Two caps in the rectangle's height and a stretched middle.</summary>
    public static void Bar3(Rect r, string left, string center, string right)
    {
        if (!Painting) return;
        UiTex.Picture? l = UiTex.Find(left), c = UiTex.Find(center), e = UiTex.Find(right);
        var x1 = r.X + Cap(l);
        var x2 = r.Right - Cap(e);
        if (l != null) Gui.DrawTexture(Between(r.X, r.Y, x1, r.Bottom), l.Texture);
        if (c != null && x2 > x1) Gui.DrawTexture(Between(x1, r.Y, x2, r.Bottom), c.Texture);
        if (e != null) Gui.DrawTexture(Between(x2, r.Y, r.Right, r.Bottom), e.Texture);

        float Cap(UiTex.Picture? p) => p == null ? 0 : r.H * p.W / p.H;
    }

    // ---- the panel box ----

    private const int MostIdleBoxes = 48;
    private const double BoxIdleSeconds = 5;
    private static readonly Dictionary<long, BoxPicture> _boxCache = [];
    private static byte[]? _boxSrc;
    private static int _boxSW, _boxSH;
    private static float _boxDensity;

    private sealed class BoxPicture(Texture texture)
    {
        public readonly Texture Texture = texture;
        public double Used;
    }

    public static void Box(Rect r, float border)
    {
        if (!Painting) return;
        if (Lift) Shadow(r);
        var before = Gui.Color;
        if (Lift) Gui.Color = Brighter(before);
        if (BoxTex((int)MathF.Round(r.W), (int)MathF.Round(r.H), (int)MathF.Round(border)) is { } box) Gui.DrawTexture(Whole(r), box);
        else PlainBox(r);
        Gui.Color = before;
        if (Lift) Rim(r);
    }

    private static Color Brighter(Color c) => new(c.R * LiftBright, c.G * LiftBright, c.B * LiftBright, c.A);

    /// <summary>The window background cut in nine for exactly this size, at two pixels a unit: sharp however large it is drawn.</summary>
    public static Texture? BoxTex(int w, int h, int border)
    {
        if (w < 1 || h < 1) return null;
        var key = ((long)w << 32) | ((long)h << 8) | (uint)border;
        if (_boxCache.TryGetValue(key, out var box) && box.Texture.Exists)
        {
            box.Used = Time.RealNow;
            return box.Texture;
        }
        if (_boxSrc == null)
        {
            if (UiTex.Find(LargeBg) is not { } picture) return null;
            (_boxSW, _boxSH, _boxDensity) = (picture.Texture.Width, picture.Texture.Height, picture.Density);
            _boxSrc = picture.Texture.ReadPixels();
        }
        if (_boxCache.Count >= MostIdleBoxes) DropIdleBoxes();
        box = new BoxPicture(new Texture(2 * w, 2 * h, Resample(w, h, border), name: "box")) { Used = Time.RealNow };
        _boxCache[key] = box;
        return box.Texture;
    }

    /// <summary>A panel that is being stretched leaves one box behind for every width.</summary>
    private static void DropIdleBoxes()
    {
        foreach (var (key, box) in _boxCache)
            if (Time.RealNow - box.Used > BoxIdleSeconds)
            {
                box.Texture.Dispose();
                _boxCache.Remove(key);
            }
    }

    private static byte[] Resample(int w, int h, int border)
    {
        // Positions in source pixels; the output has two pixels a unit.
        var step = _boxDensity / 2;
        float b = border * _boxDensity, width = w * _boxDensity, height = h * _boxDensity;
        int sw = _boxSW, sh = _boxSH;

        var columns = new int[2 * w];
        for (var x = 0; x < columns.Length; x++)
        {
            var u = (x + 0.5f) * step;
            var sx = u < b
                ? (int)u
                : u >= width - b ? sw - (int)MathF.Ceiling(width - u) : (int)b + (int)((u - b) * (sw - 2 * b) / MathF.Max(1, width - 2 * b));
            columns[x] = Math.Clamp(sx, 0, sw - 1) * 4;
        }

        var pixels = new byte[4 * w * h * 4];
        var stride = 2 * w * 4;
        var before = -1;
        for (var y = 0; y < 2 * h; y++)
        {
            var t = (y + 0.5f) * step;
            // The top border is the bottom one mirrored: the background's own top lies under a window's title.
            var sy = t < b
                ? sh - 1 - (int)t
                : t >= height - b ? sh - (int)MathF.Ceiling(height - t) : (int)b + (int)((t - b) * (sh - 2 * b) / MathF.Max(1, height - 2 * b));
            sy = Math.Clamp(sy, 0, sh - 1);
            var row = pixels.AsSpan(y * stride, stride);
            if (sy == before) pixels.AsSpan((y - 1) * stride, stride).CopyTo(row);
            else
                for (var x = 0; x < columns.Length; x++)
                    _boxSrc.AsSpan(sy * sw * 4 + columns[x], 4).CopyTo(row[(x * 4)..]);
            before = sy;
        }
        return pixels;
    }

    /// <summary>A soft shadow, a little to the right and below.</summary>
    public static void Shadow(Rect r)
    {
        for (var n = 6; n >= 1; n--)
        {
            var a = 2.2f * n;
            Fill(new Rect(r.X - a + 3, r.Y - a + 5, r.W + 2 * a, r.H + 2 * a), Dark(0.09f));
        }
    }

    public static void Rim(Rect r)
    {
        var gold = new Color(0.95f, 0.80f, 0.45f, 0.55f);
        Fill(new Rect(r.X - 1, r.Y - 1, r.W + 2, 1), gold);
        Fill(new Rect(r.X - 1, r.Bottom, r.W + 2, 1), gold);
        Fill(new Rect(r.X - 1, r.Y, 1, r.H), gold);
        Fill(new Rect(r.Right, r.Y, 1, r.H), gold);
        Fill(new Rect(r.X + 2, r.Y + 1, r.W - 4, 1), Warm(0.25f));
    }
}
