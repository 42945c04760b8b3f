using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Actors;

/// <summary>All that hangs from the waist has one outline and moves alike, so that any layer can be worn over any other.</summary>
public static class Skirts
{
    private const float Waist = 26.8f;

    /// <summary>The share of the way round, from the middle, at which a skirt goes wholly with one leg.</summary>
    private const float Crease = 0.015f;

    /// <summary>Half widths by the way down from the waist.</summary>
    private static readonly Spline<Vector2> _outline = new((0, new(3.5f, 2.5f)), (2.4f, new(4.6f, 3.25f)), (5, new(5.1f, 3.7f)), (14, new(6, 4.7f)),
        (24, new(6.9f, 5.7f)));

    /// <param name="layer">How far it stands off from the innermost.</param>
    /// <param name="slit">How far the hem rises at the sides.</param>
    public static Patch Down(float hem, float layer, float slit = 0)
    {
        // Sides crowd between the legs, where the cloth stretches; else a knee would come through it.
        var skirt = Bell(hem, layer, slit, 12);
        return skirt with { At = (u, row) => skirt.At(u - 0.079f * Sin(2 * u * Tau), row), Lined = hem < 19 };
    }

    /// <summary>A strip in front, of that share of the way round.</summary>
    public static Patch Flap(float hem, float layer, float share)
    {
        // It creases between the legs where the skirt under it does.
        float[] ways = [-share / 2, -share / 4, -Crease, 0, Crease, share / 4, share / 2];
        var round = new Spline<float>([.. ways.Select((way, i) => (i / 6f, way))]);
        var flap = Bell(hem, layer, 0, 6);
        return flap with { At = (u, row) => flap.At(0.5f + round[u], row), Lined = true };
    }

    /// <summary>A strip that hangs between the legs instead of going with them.</summary>
    public static Patch Tabard(float hem, float layer, float share) => Flap(hem, layer, share).Held(p => Hold(p with { X = p.X * 0.1f, Y = Max(p.Y, 16) }));

    public static Patch Belt(float half) =>
        Upright(12, R(0, 26.9f + half, 0, 3.55f, 2.55f), R(0, 26.7f + half, 0, 3.95f, 2.95f), R(0, 26.8f - half, 0, 4.3f, 3.2f))
            .Held(Top.Hold).Sharp(1.2f);

    private static Patch Bell(float hem, float layer, float slit, int sides)
    {
        float[] heights = [Waist, .. new[] { 24.4f, 21.5f, 17, 12.5f, 8 }.Where(y => y > hem + 1.2f), hem];
        var skirt = new Patch((u, row) =>
        {
            var (sin, cos) = float.SinCosPi(1 - 2 * u);
            int i = Math.Min((int)row, heights.Length - 2);
            float y = Mix(heights[i], heights[i + 1], row - i);
            y += slit * Pow(Abs(sin), 3) * (Waist - y) / (Waist - hem);
            var half = _outline[Waist - y] + new Vector2(layer * (0.3f + 0.7f * Step(Waist, 24, y)));
            return new(sin * half.X, y, cos * half.Y);
        }, sides, heights.Length - 1);
        return skirt.Held(Hold);
    }

    private static Grip Hold(Vector3 p)
    {
        float right = Step(-1, 1, p.X / Mix(2.4f, 0.5f, Step(23, 17, p.Y)));
        var legs = Grip.Mix(Grip.Mix("Thigh_L", "Thigh_R", right), Grip.Mix("Shin_L", "Shin_R", right), Step(16.5f, 8, p.Y));
        return Grip.Mix(Top.Hold(p), legs, Step(26.2f, p.Z > 0 ? 20.5f : 19, p.Y));
    }
}
