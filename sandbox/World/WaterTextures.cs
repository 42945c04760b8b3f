using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.World;

/// <summary>The flip-book of the water: bright veins that wander and close their round after the last frame.</summary>
public static class WaterTextures
{
    public const int Frames = 18;
    public static string FrameName(int i) => $"water{i:00}.png";

    public static Picture Paint(int frame)
    {
        const int Size = 256;
        float turn = frame * MathF.Tau / Frames;
        Vector3 deep = new(0.80f), bright = new(1.15f);     // grey: each sheet of water brings its own colour
        return Painter.Plain(Size, Size, (u, v) =>
        {
            // The lattice points circle on the spot, so every frame repeats in space and the book in time.
            float near = 9, second = 9;
            int ix = (int)(u * 7), iy = (int)(v * 7);
            for (int cy = iy - 1; cy <= iy + 1; cy++)
                for (int cx = ix - 1; cx <= ix + 1; cx++)
                {
                    int wx = (cx + 7) % 7, wy = (cy + 7) % 7;
                    float a = Hash(wx, wy, 161) * MathF.Tau, r = 0.18f + 0.2f * Hash(wx, wy, 162);
                    float dx = cx + 0.5f + MathF.Cos(a + turn) * r - u * 7, dy = cy + 0.5f + MathF.Sin(a * 3 + turn) * r - v * 7;
                    float d = MathF.Sqrt(dx * dx + dy * dy);
                    if (d < near) (second, near) = (near, d);
                    else if (d < second) second = d;
                }
            float vein = MathF.Pow(1 - Math.Clamp((second - near) * 2.2f, 0, 1), 3);
            float swell = Cloud(u * 4, v * 4, 3, 4, 163);
            return new Vector4(Vector3.Min(Vector3.One, Vector3.Lerp(deep * (0.82f + 0.36f * swell), bright, vein * 0.55f * (0.4f + swell))), 1);
        });
    }
}
