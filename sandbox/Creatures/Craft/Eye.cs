using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Creatures;

/// <summary>A pair of painted eyes.</summary>
/// <param name="Frown">0 wide and friendly, 1 a glare; below 0 sad.</param>
/// <param name="Slit">1 narrows the pupil to a line.</param>
/// <param name="White">The share of it that is white.</param>
/// <param name="Glows">Only a light in a dark hollow.</param>
public sealed record Eye(int Iris, float Radius = 1.35f, float Frown = 0, float Slit = 0, float White = 0, bool Glows = false)
{
    /// <summary>Paints them on both sides of a patch, the right one round the point at these arguments of <see cref="Patch.At"/>.</summary>
    public Patch On(Patch patch, float u, float row)
    {
        var middle = patch.At(u, row);
        var normal = Vector3.Normalize(Vector3.Cross(patch.At(u + 0.02f, row) - middle, patch.At(u, row + 0.1f) - middle));
        var facing = Vector3.Normalize(normal * Sign(normal.X) + V(0, 0, 0.3f));
        var outwards = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, facing));
        var up = Vector3.Cross(facing, outwards);
        return patch.Painted(s =>
        {
            var way = s.P with { X = Abs(s.P.X) } - middle;
            return way.Length() > 2.2f * Radius ? patch.Paint(s) : Over(patch.Paint(s), Vector3.Dot(way, outwards), Vector3.Dot(way, up));
        });
    }

    /// <summary>Paints them on what faces forwards, so far from the middle and at that height.</summary>
    public Vector3 Before(Vector3 under, Spot s, float x, float y) => s.N.Z > 0 ? Over(under, Abs(s.P.X) - x, s.P.Y - y) : under;

    /// <param name="x">Outwards from the middle of the eye.</param>
    public Vector3 Over(Vector3 under, float x, float y)
    {
        const float Soft = 0.06f;
        (x, y) = (x / Radius, y / Radius);
        if (Length(x, y) > 2) return under;
        float lid = y - 1.1f + 0.72f * Abs(Frown) - 0.5f * Frown * x, outline = Max(Length(x, y / 1.08f) - 1, lid * 0.85f);
        under = under.Shaded(0.3f * Step(0.7f, 0, outline)).With(Ink, Inside(outline - 0.14f - 0.1f * Step(0, 0.6f, y), Soft));
        if (Glows) return under.With(Rgb(Iris).With(Vector3.One, 0.85f * Blot(x, y + 0.15f, 0.9f, 0.9f)), Inside(outline + 0.08f, Soft));

        float iris = 1 - White;
        (x, y) = (x + 0.1f + 0.3f * White, y + 0.1f * Abs(Frown));
        var ball = (Rgb(Iris) * (0.95f - 0.35f * y)).With(Ink, Inside(Length(x / (1 - 0.68f * Slit), y / (1 + 0.5f * Slit)) - 0.56f * iris, Soft));
        if (White > 0) ball = ball.With(Ivory, Inside(iris - Length(x, y), Soft));
        ball = ball.With(Vector3.One, Inside(Length(x + 0.28f * iris, y - (0.38f - 0.25f * Abs(Frown)) * iris) - 0.22f * iris, Soft));
        return under.With(ball, Inside(outline, Soft));
    }
}
