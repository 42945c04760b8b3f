using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.World;

/// <summary>The sky's two pictures and the colour of the haze that the land fades into.</summary>
public static class Sky
{
    public static readonly (int R, int G, int B) Haze = (205, 208, 200);

    /// <summary>Heaped clouds, lit from the sun's side and shaded on the other; alpha is their thickness.</summary>
    public static Picture Clouds()
    {
        Vector3 lit = Painter.Rgb(0xFFFEFA), shade = Painter.Rgb(0xA9B4C6);
        // Round heaps upon heaps, where the weather lets them grow.
        static float Heap(float u, float v, int across, int seed)
        {
            float near = Cells(u * across, v * across, across, seed).Near;
            return MathF.Max(0, 1 - near * near * 1.6f);
        }
        static float Bulk(float u, float v)
        {
            float where = Cloud(u * 6, v * 6, 2, 6, 189);
            u += 0.02f * Cloud(u * 12, v * 12, 3, 12, 173);
            v += 0.02f * Cloud(u * 12, v * 12, 3, 12, 174);
            return (where - 0.64f) * 2.3f + Heap(u, v, 12, 175) * 0.30f + Heap(u, v, 26, 176) * 0.17f
                + Heap(u, v, 56, 177) * 0.09f + Cloud(u * 64, v * 64, 2, 64, 178) * 0.06f;
        }
        return Painter.Plain(1024, 1024, (u, v) =>
        {
            float here = Bulk(u, v), fine = here - Bulk(u - 0.003f, v - 0.005f), broad = here - Bulk(u - 0.012f, v - 0.022f);
            float light = 0.74f + fine * 1.3f + broad * 0.55f - MathF.Max(0, here - 0.5f) * 0.25f;
            return new Vector4(Vector3.Lerp(shade, lit, Math.Clamp(light, 0, 1)), Step(0.06f, 0.42f, here));
        });
    }

    /// <summary>A band of far, hazy hills and cloud banks round the horizon, clear at the top.</summary>
    public static Picture Ring()
    {
        var haze = new Vector3(Haze.R, Haze.G, Haze.B) / 255;
        return Painter.Plain(2048, 256, (u, v) =>
        {
            float up = 1 - v;
            float bank = 0.30f + 0.35f * Cloud(u * 12, 3, 4, 12, 181);
            float veil = Step(bank + 0.25f, bank - 0.25f, up) * (0.55f + 0.45f * Cloud(u * 24, v * 4, 4, 24, 182));
            return new Vector4(Vector3.Lerp(haze, Vector3.One, 0.25f * up), Math.Clamp(MathF.Max(veil, Step(0.28f, 0.02f, up)), 0, 1));
        });
    }
}
