/*
 * Wraps a Skia canvas with the fills, gradients, frames and mouldings that pictures are composed
 * of, in units for which the caller has already scaled the canvas. The simple strokes create and
 * dispose their own paint, while solid shapes are handed on to Shapes, which also parses their
 * text form. In, Corners and Mirror change the canvas matrix, run a callback and restore the
 * matrix, so whatever the callback draws through the same pen lands in the altered grid.
 */
using SkiaSharp;
using static Zq.Sandbox.Skin.Colors;

namespace Zq.Sandbox.Skin;

/// <summary>Draws a skin texture in layout units, at two pixels each, with the strokes that all of them share.</summary>
internal sealed class Pen(SKCanvas canvas, float w, float h)
{
    public static readonly SKColor
        GoldLight = Rgb(0xF6E2A6), Gold = Rgb(0xC59A4E), GoldDark = Rgb(0x6B4A1E), GoldDeep = Rgb(0x33220E),
        Black = Rgb(0x050505), StoneLight = Rgb(0x47433C), Stone = Rgb(0x2B2824), StoneDark = Rgb(0x171512);

    public readonly SKCanvas Canvas = canvas;
    public float W => w;
    public float H => h;
    public SKRect All => new(0, 0, w, h);

    public void Fill(SKRect r, SKColor c, float round = 0)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = c };
        Canvas.DrawRoundRect(r, round, round, paint);
    }

    /// <summary>From top to bottom, in equal steps.</summary>
    public void Fade(SKRect r, float round, params SKColor[] colors)
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Down(r, colors) };
        Canvas.DrawRoundRect(r, round, round, paint);
    }

    public void Fade(SKPath path, params SKColor[] colors)
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Down(path.Bounds, colors) };
        Canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// Without explicit positions Skia spreads the colours evenly, so three of them sit at 0, 0.5
    /// and 1 of the height.
    /// </summary>
    private static SKShader Down(SKRect r, SKColor[] colors) =>
        SKShader.CreateLinearGradient(new(r.Left, r.Top), new(r.Left, r.Bottom), colors, null, SKShaderTileMode.Clamp);

    public void Line(float x0, float y0, float x1, float y1, SKColor c, float width = 0.5f)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = c, StrokeWidth = width };
        Canvas.DrawLine(x0, y0, x1, y1, paint);
    }

    /// <summary>A line of that width just inside the rectangle's edge.</summary>
    public void Frame(SKRect r, SKColor c, float width = 0.5f, float round = 0)
    {
        // A stroke straddles its path, so the path moves in by half the width: at width 2 it runs
        // 1 inside, and the outer side touches the edge.
        r.Inflate(-width / 2, -width / 2);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = c };
        Canvas.DrawRoundRect(r, round, round, paint);
    }

    /// <summary>A golden moulding inside the rectangle's edge: lit from the upper left, between dark lines.</summary>
    public void Moulding(SKRect r, float width = 1.5f, float round = 0, float dim = 0)
    {
        Frame(r, Black.WithAlpha(230), 0.5f, round);
        r.Inflate(-0.5f, -0.5f);
        // Centre line of the gold band. With the default width of 1.5 it runs 1.25 inside the
        // outer edge, so the band covers 0.5 to 2 and the inner dark line starts at 2.
        var middle = r;
        middle.Inflate(-width / 2, -width / 2);
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width,
            Shader = SKShader.CreateLinearGradient(new(r.Left, r.Top), new(r.Right, r.Bottom),
                [Dim(GoldLight), Dim(Gold), Dim(GoldDark), Dim(Gold), Dim(GoldDark)], [0, 0.18f, 0.5f, 0.75f, 1], SKShaderTileMode.Clamp),
        };
        Canvas.DrawRoundRect(middle, round, round, paint);
        Frame(r, Dim(GoldLight).WithAlpha(90), 0.5f, round);
        r.Inflate(-width, -width);
        Frame(r, Black.WithAlpha(200), 0.5f, MathF.Max(0, round - width));

        SKColor Dim(SKColor c) => Material.Mix(c, StoneLight, dim);
    }

    public void Shape(SKPath path, Material m, float depth = 0.4f) => Shapes.Solid(Canvas, path, m, depth);

    public void Shape(string kind, string numbers, Material m, float depth = 0.4f)
    {
        using var path = Shapes.Read(kind, numbers);
        Shape(path, m, depth);
    }

    /// <summary>Draws in another grid: the 64 by 64 of the icons, for example.</summary>
    public void In(SKRect r, float grid, Action draw)
    {
        // The scale is taken for each axis, so a rectangle that is not square stretches the
        // drawing.
        Canvas.Save();
        Canvas.Translate(r.Left, r.Top);
        Canvas.Scale(r.Width / grid, r.Height / grid);
        draw();
        Canvas.Restore();
    }

    /// <summary>The same drawing in all four corners.</summary>
    public void Corners(SKRect r, Action draw)
    {
        // The negative scales flip the drawing, so positive offsets point inwards from every
        // corner: on the right side x = 3 lands at Right - 3.
        foreach (var (x, y) in new[] { (1, 1), (-1, 1), (1, -1), (-1, -1) })
        {
            Canvas.Save();
            Canvas.Translate(x > 0 ? r.Left : r.Right, y > 0 ? r.Top : r.Bottom);
            Canvas.Scale(x, y);
            draw();
            Canvas.Restore();
        }
    }

    public void Mirror(Action draw)
    {
        Canvas.Save();
        // Flips about the picture's vertical middle: in a width of 100, x = 10 lands at 90.
        Canvas.Scale(-1, 1, w / 2, 0);
        draw();
        Canvas.Restore();
    }

    public static SKRect R(float x, float y, float w, float h) => new(x, y, x + w, y + h);
}
