/*
 * Draws map pictures on one raster surface whose canvas is scaled and shifted at construction, so
 * that callers pass world coordinates and lengths and the pixels follow. Roads, trees, houses and
 * names come down to Stroke, Shape or direct canvas calls, and take their paint from Fill or Line.
 * Later strokes cover earlier ones, so the order of calls is the order of layers. ToJpeg reads the
 * surface as it stands and must come before Dispose.
 */
using System.Numerics;
using SkiaSharp;
using static Zq.Sandbox.Skin.Colors;

namespace Zq.Sandbox.Maps;

/// <summary>A part of the world on paper, and the strokes of a map maker. Everything is given in server units.</summary>
internal sealed class Sheet : IDisposable
{
    public static readonly SKColor Ink = Rgb(0x3A2A1A), Paper = Rgb(0xF3E7C6);

    /// <summary>
    /// Loaded once and shared by all sheets, which is why Dispose leaves it alone.
    /// </summary>
    private static readonly SKTypeface Letters = SKTypeface.FromFile(Path.Join(AppContext.BaseDirectory, "map-letters.ttf"));

    private readonly SKSurface _surface;
    private readonly SKPaint _fill = new() { IsAntialias = true };
    private readonly SKPaint _line = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };

    public Sheet(SKRect area, int pixelsAcross)
    {
        (Area, Pixel) = (area, area.Width / pixelsAcross);
        // Whole pixels only, so the vertical scale is taken from the rounded count. An area of
        // 1000 by 333 on 100 pixels has Pixel 10 and 33 rows, and is scaled by 33/333 to fill them
        // exactly.
        var pixelsDown = (int)MathF.Round(area.Height / Pixel);
        _surface = SKSurface.Create(new SKImageInfo(pixelsAcross, pixelsDown, SKColorType.Rgba8888, SKAlphaType.Premul));
        Canvas.Scale(1 / Pixel, pixelsDown / area.Height);
        // Called after Scale but applied to points before it, so the shift is in units.
        Canvas.Translate(-area.Left, -area.Top);
    }

    public SKRect Area { get; }

    /// <summary>Units to a pixel.</summary>
    public float Pixel { get; }

    public SKCanvas Canvas => _surface.Canvas;

    /// <summary>
    /// Recolours and returns the one shared paint: use it before the next Fill, and leave disposing
    /// of it to the sheet.
    /// </summary>
    public SKPaint Fill(SKColor color)
    {
        _fill.Color = color;
        return _fill;
    }

    public SKPaint Line(SKColor color, float width)
    {
        (_line.Color, _line.StrokeWidth) = (color, width);
        return _line;
    }

    /// <summary>
    /// The path stays open, so an outline closes only when its last point repeats the first.
    /// </summary>
    public void Stroke(IEnumerable<Vector2> points, SKColor color, float width)
    {
        using var path = Through(points);
        Canvas.DrawPath(path, Line(color, width));
    }

    public void Shape(IEnumerable<Vector2> corners, SKColor color)
    {
        using var path = Through(corners);
        Canvas.DrawPath(path, Fill(color));
    }

    /// <summary>All edges first, so that roads run into each other.</summary>
    public void Roads(IReadOnlyCollection<(Vector2[] Way, float Width)> roads)
    {
        // The edge adds 0.7 pixels on either side. With Pixel = 100, a road of 120 units is
        // widened to 150 and its edge to 290.
        foreach (var (way, width) in roads) Stroke(way, Rgb(0x5E4426, 0.7f), MathF.Max(width, 1.5f * Pixel) + 1.4f * Pixel);
        foreach (var (way, width) in roads) Stroke(way, Rgb(0xF0DDA8), MathF.Max(width, 1.5f * Pixel));
    }

    /// <summary>Seen from the side, and lit from the left.</summary>
    public void Tree(Vector2 at, float size, SKColor leaves, bool pine)
    {
        var dark = Skin.Material.Mix(leaves, Rgb(0x14200E), 0.55f);
        Canvas.DrawOval(at.X + 0.4f * size, at.Y + 0.7f * size, size, 0.5f * size, Fill(Rgb(0x1C2410, 0.25f)));
        if (pine)
        {
            Vector2 top = at + new Vector2(0, -1.5f * size), foot = at + new Vector2(0, 0.8f * size), half = new(0.9f * size, 0);
            Shape([top, foot + half, foot - half], dark);
            // Reaches from the middle to 0.8 of the left half, so the dark triangle still shows on
            // the right and as a rim on the left.
            Shape([top, foot, foot - 0.8f * half], leaves);
            return;
        }
        Canvas.DrawCircle(at.X, at.Y, size, Fill(dark));
        Canvas.DrawCircle(at.X - 0.14f * size, at.Y - 0.18f * size, 0.78f * size, Fill(leaves));
        Canvas.DrawCircle(at.X - 0.3f * size, at.Y - 0.38f * size, 0.36f * size, Fill(Skin.Material.Mix(leaves, Paper, 0.3f)));
    }

    /// <summary>A roof from above, by its half measures.</summary>
    public void House(Vector2 at, float yaw, float along, float across, SKColor roof)
    {
        Canvas.Save();
        Canvas.Translate(at.X, at.Y);
        Canvas.RotateRadians(yaw);
        var r = new SKRect(-along, -across, along, across);
        // Half of this stroke lies inside the rectangle, where an opaque roof covers it. The cap
        // keeps the ink from swamping small houses on coarse maps: 60.5 units at most for an along
        // of 110.
        Canvas.DrawRect(r, Line(Ink.WithAlpha(200), MathF.Min(2 * Pixel, 0.55f * along)));
        Canvas.DrawRect(r, Fill(roof));
        Canvas.DrawRect(r with { Left = 0 }, Fill(Rgb(0x301008, 0.22f)));
        Canvas.Restore();
    }

    /// <summary>Centred on the point, with a pale rim that keeps it readable on woods and rocks.</summary>
    public void Name(string text, Vector2 at, float size, SKColor? color = null)
    {
        using var font = new SKFont(Letters, size) { Embolden = true };
        // Text starts at the left end of its baseline, hence half the measured width to the left
        // and 0.37 of the size down.
        using var letters = font.GetTextPath(text, new SKPoint(at.X - font.MeasureText(text) / 2, at.Y + 0.37f * size));
        Canvas.DrawPath(letters, Line(Paper.WithAlpha(215), 0.26f * size));
        Canvas.DrawPath(letters, Fill(color ?? Ink));
    }

    public byte[] ToJpeg()
    {
        // A view of the surface's own memory; ToArray makes the copy that outlives it.
        using var pixels = _surface.PeekPixels();
        using var data = pixels.Encode(new SKJpegEncoderOptions(88, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore))!;
        return data.ToArray();
    }

    public void Dispose()
    {
        _surface.Dispose();
        _fill.Dispose();
        _line.Dispose();
    }

    private static SKPath Through(IEnumerable<Vector2> points) =>
        Skin.Shapes.Built(path => path.AddPoly(points.Select(p => new SKPoint(p.X, p.Y)).ToArray(), close: false));
}
