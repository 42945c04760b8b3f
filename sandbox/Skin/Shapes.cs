/*
 * Turns short text descriptions into Skia paths and paints paths as lit bodies. Read parses a
 * shape, joins it with its mirror image where asked, and leaves the returned path for the caller
 * to dispose. Solid paints in a fixed order: halo or shadow, gradient body, edge strokes clipped
 * to the path, then the outline, so that the body covers the blur that falls inside it.
 */
using System.Globalization;
using SkiaSharp;

namespace Zq.Sandbox.Skin;

/// <summary>
/// Pictures written as text on a grid of 64 by 64, one layer a line: material, shape, numbers.
/// Shapes: <c>p</c> path, <c>l</c> line (its width first), <c>o</c> ellipse (middle, radii), <c>b</c> box (corner, size, rounding);
/// with an <c>m</c> in front also its mirror image.
/// </summary>
internal static class Shapes
{
    public static SKPath Read(string shape, string numbers)
    {
        var mirrored = shape[0] == 'm';
        // The last character picks the shape, so "mo" is an ellipse with its twin. Anything but o,
        // b or l is read as SVG path data.
        var path = Plain(shape[^1], numbers);
        if (!mirrored) return path;
        using var other = new SKPath(path);
        // Mirrors about x = 32, the middle of the grid: 10 goes to 54.
        other.Transform(SKMatrix.CreateScale(-1, 1, 32, 0));
        using var both = new SKPathBuilder();
        both.AddPath(path);
        both.AddPath(other);
        path.Dispose();
        return both.Detach();
    }

    private static SKPath Plain(char shape, string numbers)
    {
        switch (shape)
        {
            case 'o':
                var o = Numbers(numbers);
                // "32 20 10 5" spans 22 to 42 across and 15 to 25 down.
                return Built(p => p.AddOval(new SKRect(o[0] - o[2], o[1] - o[3], o[0] + o[2], o[1] + o[3])));
            case 'b':
                var b = Numbers(numbers);
                return Built(p => p.AddRoundRect(new SKRect(b[0], b[1], b[0] + b[2], b[1] + b[3]), b[4], b[4]));
            case 'l':
                var cut = numbers.IndexOf(' ');
                using (var line = SKPath.ParseSvgPathData(numbers[cut..]))
                using (var pen = new SKPaint
                {
                    Style = SKPaintStyle.Stroke, StrokeWidth = Numbers(numbers[..cut])[0], StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
                })
                    return pen.GetFillPath(line) ?? new SKPath();
            default:
                return SKPath.ParseSvgPathData(numbers) ?? throw new FormatException($"no path: {numbers}");
        }
    }

    public static SKPath Built(Action<SKPathBuilder> build)
    {
        using var builder = new SKPathBuilder();
        build(builder);
        return builder.Detach();
    }

    private static float[] Numbers(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))];

    /// <summary>A shape as a solid body under a light from the upper left.</summary>
    public static void Solid(SKCanvas canvas, SKPath path, Material m, float depth = 1)
    {
        if (m.Glows) Shine(canvas, path, m.Face, 7);
        else Shadow(canvas, path, depth);

        var r = path.Bounds;
        using var body = new SKPaint { IsAntialias = true };
        // The added 1 keeps the gradient's ends apart even when the path has no extent.
        body.Shader = SKShader.CreateLinearGradient(new(r.Left, r.Top), new(r.Left + r.Width * 0.6f + 1, r.Bottom + 1),
            [Material.Mix(m.Face, m.Light, m.Glows ? 0.65f : 0.45f), m.Face, Material.Mix(m.Face, m.Shade, m.Glows ? 0.2f : 0.6f)],
            [0, 0.45f, 1], SKShaderTileMode.Clamp);
        canvas.DrawPath(path, body);

        // Light along the edges that face it, shade along the others.
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        using var edge = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.9f * depth };
        edge.Color = m.Shade.WithAlpha(210);
        // Shifted up and left, the shade stroke falls inside the clip mainly along the lower right
        // edges; the light stroke, shifted the other way, shows along the upper left ones.
        canvas.Translate(-0.7f * depth, -0.7f * depth);
        canvas.DrawPath(path, edge);
        edge.Color = m.Light.WithAlpha(230);
        // Twice the first shift, because the canvas still carries that one: -0.7 plus 1.4 ends at
        // +0.7 times depth.
        canvas.Translate(1.4f * depth, 1.4f * depth);
        canvas.DrawPath(path, edge);
        canvas.Restore();

        using var outline = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.8f, Color = new SKColor(0, 0, 0, m.Glows ? (byte)60 : (byte)200),
        };
        canvas.DrawPath(path, outline);
    }

    public static void Shine(SKCanvas canvas, SKPath path, SKColor color, float width)
    {
        using var far = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, width * 0.7f);
        using var glow = new SKPaint { IsAntialias = true, Color = color.WithAlpha(200), MaskFilter = far, BlendMode = SKBlendMode.Screen };
        canvas.DrawPath(path, glow);
        // The second pass strengthens the halo; Screen blending can only lighten what lies
        // beneath.
        canvas.DrawPath(path, glow);
    }

    private static void Shadow(SKCanvas canvas, SKPath path, float depth)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 1.2f);
        using var shadow = new SKPaint { IsAntialias = true, Color = new SKColor(0, 0, 0, 150), MaskFilter = blur };
        canvas.Save();
        canvas.Translate(1.4f * depth, 1.9f * depth);
        canvas.DrawPath(path, shadow);
        canvas.Restore();
    }
}
