using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Actors;

/// <summary>What things are made of, with soft light from above painted in, and the strokes that go on top. Measures are units.</summary>
public static class Stuff
{
    /// <summary>Half the width of a painted edge: about a texel.</summary>
    private const float Edge = 0.07f;

    private static readonly Vector3 _shadow = new(0.42f, 0.38f, 0.5f), _gleam = new(1, 0.98f, 0.92f);

    public static Vector3 Plain(Vector3 colour, Spot s) => (colour * 1.1f).Shaded(0.08f - 0.2f * s.N.Y + 0.08f * s.N.X * s.N.X);

    public static Vector3 Cloth(Vector3 colour, Spot s, float folds = 1)
    {
        float crease = Grain(s, 0.8f, 0.11f, 1), fine = Grain(s, 1.7f, 0.3f, 2);
        return Plain(colour, s).Shaded(folds * (0.34f * Step(0.5f, 0.1f, crease) + 0.1f * fine - 0.08f)) * (1 + 0.14f * folds * Step(0.55f, 0.9f, crease));
    }

    public static Vector3 Leather(Vector3 colour, Spot s) =>
        Plain(colour, s) * (0.88f + 0.18f * Grain(s, 0.7f, 0.7f, 3) + 0.07f * Grain(s, 2.4f, 2.4f, 4) + 0.2f * Shine(s, 5));

    /// <summary>Mirrors a bright sky, a dark horizon and warm ground.</summary>
    public static Vector3 Metal(Vector3 colour, Spot s)
    {
        float up = s.N.Y + 0.1f * (Grain(s, 0.6f, 0.5f, 5) - 0.5f);
        var mirrored = colour.Shaded(0.7f * Step(0.25f, -0.2f, up) - 0.3f * Step(-0.35f, -0.9f, up)) * (1 + 0.12f * Step(0.2f, 0.8f, up));
        float streak = Step(0.2f, 0.02f, Abs(Abs(s.N.X) - 0.42f)) * Step(-0.5f, 0, s.N.Y);
        return mirrored.With(_gleam.With(colour, 0.3f), 0.75f * Shine(s, 26) + 0.3f * streak);
    }

    public static Vector3 Wood(Vector3 colour, Spot s) => Plain(colour, s) * (0.76f + 0.44f * Grain(s, 3, 0.25f, 6));

    public static Vector3 Fur(Vector3 colour, Spot s) => Plain(colour, s).Shaded(0.55f * Grain(s, 2.6f, 0.7f, 7) - 0.2f);

    public static Vector3 Gem(Vector3 colour, Spot s) => (colour * (0.95f - 0.35f * s.N.Y)).With(_gleam, 0.85f * Shine(s, 9));

    public static Vector3 Mail(Vector3 colour, Spot s)
    {
        float row = s.Down / 0.6f, ring = Repeat(s.Round + Floor(row) * 0.35f, 0.7f);
        return Plain(colour, s).Shaded(0.95f - 1.1f * Step(0.42f, 0.1f, Length(ring, (row - Floor(row) - 0.45f) * 0.6f)));
    }

    /// <summary>Noise 0 to 1 without a seam, with so many bumps a unit round the patch and along it.</summary>
    public static float Grain(Spot s, float round, float along, int seed)
    {
        int bumps = Math.Max(2, (int)(s.Girth * round));
        return Value((s.U + 1) / 2 * bumps, s.Down * along + s.Girth, bumps, 4096, seed);
    }

    /// <summary>1 where the distance is below 0, with a soft edge.</summary>
    public static float Inside(float distance, float edge = Edge) => Step(edge, -edge, distance);

    /// <summary>1 in the middle of an oval, fading to 0 at its edge.</summary>
    public static float Blot(float x, float y, float width, float height) => Step(1, 0, Length(x / width, y / height));

    public static float Length(float x, float y) => Sqrt(x * x + y * y);

    /// <summary>The way from the nearest multiple of the period.</summary>
    public static float Repeat(float at, float period) => at - Round(at / period) * period;

    /// <summary>A running scroll of clouds, 0 to 1, for a border of that half width.</summary>
    public static float Scroll(float along, float across, float half)
    {
        float x = Repeat(along, half * 2.2f) / half, y = across / half * (Repeat(along, half * 4.4f) is var place && Abs(place) < half * 1.1f ? 1 : -1);
        float radius = Length(x, y);
        return Inside(Abs(Repeat(radius - Atan2(y, x) / Tau * 0.62f, 0.62f)) - 0.14f, Edge / half) * Step(0.98f, 0.8f, radius);
    }

    public static Vector3 With(this Vector3 under, Vector3 over, float share) => Vector3.Lerp(under, over, Math.Clamp(share, 0, 1));

    /// <summary>Darker and cooler; a negative amount brightens.</summary>
    public static Vector3 Shaded(this Vector3 colour, float amount) => colour * Vector3.Lerp(Vector3.One, _shadow, Min(amount, 1.3f));

    /// <summary>Lays something over all where the distance is below 0; it casts a small shadow and has a lit rim.</summary>
    public static Vector3 Layer(this Vector3 under, float distance, Vector3 over) =>
        under.Shaded(0.6f * Step(0.45f, -0.05f, distance)).With(over * (1 + 0.16f * Step(-0.28f, -0.08f, distance)), Inside(distance));

    /// <summary>A strap or border along the line where the measure is 0.</summary>
    public static Vector3 Band(this Vector3 under, float measure, float half, Vector3 over) => under.Layer(Abs(measure) - half, over);

    public static Vector3 Seam(this Vector3 under, float measure, float depth = 0.7f) => under.Shaded(depth * Step(0.18f, 0.02f, Abs(measure)));

    public static Vector3 Stitched(this Vector3 under, float measure, float along, Vector3 thread) =>
        under.With(thread, 0.7f * Inside(Abs(measure) - 0.06f) * Inside(Abs(Repeat(along, 0.65f)) - 0.18f));

    public static Vector3 Stud(this Vector3 under, float x, float y, float radius, Vector3 colour) =>
        under.Layer(Length(x, y) - radius, (colour * (0.9f + 0.25f * y / radius))
            .With(_gleam, 0.7f * Blot(x, y - radius * 0.35f, radius * 0.6f, radius * 0.5f)));

    /// <summary>Highlights of two lamps high in front and two behind.</summary>
    private static float Shine(Spot s, float tightness) => Pow(Max(0, 0.42f * Abs(s.N.X) + 0.45f * s.N.Y + 0.785f * Abs(s.N.Z)), tightness);
}
