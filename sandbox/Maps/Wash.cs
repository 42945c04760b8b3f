/*
 * Turns a height function into a picture and lays it over the sheet as one image. Paint samples
 * the heights on a grid, colours each cell by its height and the difference to its neighbours, and
 * lets the canvas stretch the grid over the area. Rows are worked in parallel, so height and tint
 * must bear calls from several threads at once. Colours have channels from 0 to 1 until they
 * become bytes.
 */
using System.Numerics;
using SkiaSharp;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Maps;

/// <summary>The water colours under a map's drawing: sea by depth, land by height, slopes lit from the north-west.</summary>
internal static class Wash
{
    private const float Deep = 420;

    private static readonly (float Height, Vector3 Color)[] Land =
    [
        (0, Rgb(0xE6D6A0)), (35, Rgb(0xDDD094)), (80, Rgb(0xAEBC72)), (500, Rgb(0x9AAE66)), (1100, Rgb(0xB0A672)),
        (1900, Rgb(0xA38F70)), (2600, Rgb(0x9A9088)), (3200, Rgb(0xF4F1EA)),
    ];

    /// <param name="step">Units between two samples.</param>
    /// <param name="height">Above the water; below 0 is water.</param>
    /// <param name="tint">Changes the colour of land.</param>
    public static void Paint(Sheet sheet, SKRect area, float step, Func<Vector2, float> height, Func<Vector2, Vector3, Vector3>? tint = null)
    {
        // Rounded down, and At spreads the cells over the full area: 1000 units at a step of 300
        // give 3 columns, 333 apart. The area must measure at least one step each way.
        int w = (int)(area.Width / step), h = (int)(area.Height / step);
        Vector2 At(int x, int y) => new(area.Left + (x + 0.5f) * area.Width / w, area.Top + (y + 0.5f) * area.Height / h);
        var z = new float[w * h];
        // Clamped, so that cells at the border can ask for neighbours outside the grid.
        float Z(int x, int y) => z[Math.Clamp(y, 0, h - 1) * w + Math.Clamp(x, 0, w - 1)];
        Parallel.For(0, h, y =>
        {
            for (var x = 0; x < w; x++) z[y * w + x] = height(At(x, y));
        });

        var rgba = new byte[w * h * 4];
        // A second pass, because each cell needs the finished heights of the rows above and below.
        Parallel.For(0, h, y =>
        {
            for (var x = 0; x < w; x++)
            {
                // The neighbours are two cells apart, hence the half: 100 on the left and 140 on
                // the right is a rise of 20 per cell.
                var rise = new Vector2(Z(x + 1, y) - Z(x - 1, y), Z(x, y + 1) - Z(x, y - 1)) / 2;
                var color = Vector3.Clamp(ColorAt(At(x, y), Z(x, y), rise, step, tint), Vector3.Zero, Vector3.One) * 255;
                var i = (y * w + x) * 4;
                (rgba[i], rgba[i + 1], rgba[i + 2], rgba[i + 3]) = ((byte)color.X, (byte)color.Y, (byte)color.Z, 255);
            }
        });
        using var image = SKImage.FromPixelCopy(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Opaque), rgba);
        sheet.Canvas.DrawImage(image, area, new SKSamplingOptions(SKFilterMode.Linear));
    }

    public static Vector3 Rgb(int rgb) => new Vector3(rgb >> 16, rgb >> 8 & 255, rgb & 255) / 255;

    /// <param name="rise">From one sample to the next.</param>
    private static Vector3 ColorAt(Vector2 p, float z, Vector2 rise, float step, Func<Vector2, Vector3, Vector3>? tint)
    {
        // Distance to the waterline counted in samples: a height of 30 with a rise of 20 gives
        // 1.5. The minimum prevents a division by zero on flat ground.
        var samplesInland = z / MathF.Max(rise.Length(), 0.01f);
        var color = z < 0 ? Sea(-z) : Shaded(tint?.Invoke(p, Ground(z)) ?? Ground(z), rise / step);
        var shore = Step(1.1f, 0.2f, MathF.Abs(samplesInland)) * Step(160, 90, MathF.Abs(z));
        var blotches = 0.95f + 0.1f * Cloud(p.X / 9000, p.Y / 9000, 2, seed: 701);
        return Vector3.Lerp(color, Rgb(0x4A4230), 0.75f * shore) * blotches;
    }

    private static Vector3 Sea(float depth)
    {
        var ripples = Step(0.7f, 1, MathF.Cos(depth / 17)) * Step(Deep * 0.8f, 0, depth);
        return Vector3.Lerp(Rgb(0x9CCBC6), Rgb(0x5B8FA6), Step(0, Deep, depth)) + new Vector3(0.05f * ripples);
    }

    private static Vector3 Ground(float z)
    {
        // Ends at the upper entry of the band, so Land must ascend: 300 stops at 500 and blends
        // from 80. Heights beyond the last entry keep the last pair.
        var i = 1;
        while (i < Land.Length - 1 && z > Land[i].Height) i++;
        return Vector3.Lerp(Land[i - 1].Color, Land[i].Color, Step(Land[i - 1].Height, Land[i].Height, z));
    }

    private static Vector3 Shaded(Vector3 color, Vector2 slope)
    {
        // Positive where the ground rises to the right and downwards on the map, which is a slope
        // facing the upper left. Tanh keeps even cliffs within -1 and 1, so the mix stays below
        // 0.45 or 0.55.
        var light = MathF.Tanh(1.3f * (slope.X + slope.Y));
        return light > 0 ? Vector3.Lerp(color, Rgb(0xFFF4CE), 0.45f * light) : Vector3.Lerp(color, Rgb(0x3C3C48), -0.55f * light);
    }
}
