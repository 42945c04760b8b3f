using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.World;

/// <summary>The sky's two pictures and the colour of the haze that the land fades into.</summary>
public static class Sky
{
    public static readonly (int R, int G, int B) Haze = (205, 208, 200);

    /// <summary>White clouds with the light from above and warm bellies; alpha is their thickness.</summary>
    public static Picture Clouds()
    {
        Vector3 lit = Painter.Rgb(0xFFFDF6), belly = Painter.Rgb(0xC9C4CB);
        float Thick(float u, float v)
        {
            float where = Cloud(u * 3, v * 3, 2, 3, 171), body = Cloud(u * 9, v * 9, 6, 9, 172);
            return Step(0.5f, 0.66f, body * 0.55f + where * 0.5f);
        }
        return Painter.Plain(1024, 1024, (u, v) =>
        {
            float t = Thick(u, v), below = Thick(u, v + 0.012f);
            return new Vector4(Vector3.Lerp(belly, lit, Math.Clamp(0.8f + (below - t) * 1.2f + (1 - t) * 0.3f, 0, 1)), t);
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
