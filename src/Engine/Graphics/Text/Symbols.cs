/*
 * Strokes four characters in white onto a canvas that the caller owns. FontFace gives them an
 * advance of one em when the typeface has no glyph for them, and GlyphPainter then calls Draw
 * instead of drawing text.
 */
using SkiaSharp;

namespace Zq.Engine.Graphics;

/// <summary>Characters that the interface uses and the typeface lacks, drawn by hand on whole pixels, one em wide.</summary>
internal static class Symbols
{
    /// <summary>
    /// A character added only here would come out as an empty box, Draw's fallback.
    /// </summary>
    public static bool Has(int code) => code is '☐' or '☑' or '☒' or '⏱';

    public static void Draw(SKCanvas canvas, int code, float x, float baseLine, int size, bool bold)
    {
        var line = MathF.Max(1, MathF.Round(size * (bold ? 0.11f : 0.075f)));
        using var pen = new SKPaint
        {
            Color = SKColors.White, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = line, StrokeCap = SKStrokeCap.Round,
        };
        var side = MathF.Round(size * 0.78f);
        var left = MathF.Floor(x) + MathF.Round((size - side) / 2) + line / 2;
        var top = baseLine - MathF.Round(size * 0.74f) + line / 2;
        var box = SKRect.Create(left, top, side - line, side - line);
        if (code == '⏱') DrawStopwatch(canvas, box, line, pen);
        else canvas.DrawRect(box, pen);
        // Only after the box, so that just the marks get thicker.
        pen.StrokeWidth = line * 1.4f;
        if (code == '☑') canvas.DrawPoints(SKPointMode.Polygon, [At(box, 0.22f, 0.5f), At(box, 0.43f, 0.72f), At(box, 0.8f, 0.26f)], pen);
        if (code == '☒')
            canvas.DrawPoints(SKPointMode.Lines, [At(box, 0.25f, 0.25f), At(box, 0.75f, 0.75f), At(box, 0.75f, 0.25f), At(box, 0.25f, 0.75f)], pen);
    }

    /// <summary>
    /// The circle rests on the box's bottom edge; the button lies one line above its top.
    /// </summary>
    private static void DrawStopwatch(SKCanvas canvas, SKRect box, float line, SKPaint pen)
    {
        var radius = box.Width * 0.45f;
        var middle = new SKPoint(box.MidX, box.Bottom - radius);
        canvas.DrawCircle(middle, radius, pen);
        canvas.DrawLine(middle, new SKPoint(middle.X, middle.Y - radius * 0.6f), pen);
        canvas.DrawLine(box.MidX - line, box.Top - line, box.MidX + line, box.Top - line, pen);
    }

    private static SKPoint At(SKRect box, float x, float y) => new(box.Left + box.Width * x, box.Top + box.Height * y);
}
