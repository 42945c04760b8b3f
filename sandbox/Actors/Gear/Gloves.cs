/*
 * Builds a hand or glove, its thumb and a flaring cuff on the bones of the right arm, and has them
 * paired for the other side. Patches picks the shapes by the outfit's cut, while Hand and Cuff
 * colour them point by point. A given skin replaces the glove on the hand but leaves the cuff as
 * it is.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Actors;

/// <summary>Hands, loosely closed round where a hilt would be, and the cuffs above them.</summary>
public sealed class Gloves(Outfit o, Vector3? skin)
{
    private const float X = Physique.ShoulderX;

    public IEnumerable<Patch> Patches()
    {
        // Below 20.9 the seam repeats every 0.6 from front to back and parts the fingers; above,
        // the constant 1 is too far from a seam to draw one.
        yield return Upright(6,
            R(X, 23.9f, 0, 0.7f, 0.8f), R(X, 22.5f, 0, 0.72f, 0.9f), R(X, 21.2f, 0, 0.98f, 1.3f),
            R(X - 0.15f, 20.1f, 0, 0.95f, 1.25f), R(X - 0.45f, 19.65f, 0))
            .Held(Grip.ByHeight((23.6f, "Forearm_R"), (22.2f, "Hand_R"))).Pair().Sharp(1.2f)
                .Painted(s => Hand(s).Seam(s.P.Y < 20.9f ? Repeat(s.P.Z, 0.6f) : 1, 0.5f));
        yield return Tube(Vector3.UnitX, 4,
            R(X - 0.2f, 22.4f, 0.5f, 0.5f), R(X - 0.55f, 21.5f, 1.35f, 0.48f),
            R(X - 0.85f, 20.7f, 1.3f, 0.36f), R(X - 0.9f, 20.4f, 1.1f))
            .Held("Hand_R").Pair().Painted(Hand);
        if (o.Cut is Cut.Robe or Cut.Bones) yield break;
        float flare = o.Cut == Cut.Plate ? 1.85f : 1.55f, top = o.Cut == Cut.Tunic ? 25.6f : 26.8f;
        // The first ring is narrower and lies 0.2 below the rim, so the edge turns inward and
        // shows some thickness.
        yield return Upright(8, R(X, top - 0.2f, 0, 1), R(X, top, 0, flare, flare + 0.1f), R(X, 23.2f, 0, 1.08f, 1.18f), R(X, 23, 0, 0.6f))
            .Held("Forearm_R").Pair().Painted(s => Cuff(s, top));
    }

    private Vector3 Hand(Spot s)
    {
        // The darker tone grows towards the fingertips and on the side that faces the body, where
        // N.X is negative.
        if (skin is { } bare) return bare.With(bare * new Vector3(0.85f, 0.68f, 0.66f), 0.25f - 0.3f * s.N.X + 0.25f * Step(21, 19.6f, s.P.Y));
        return o.Cut switch
        {
            Cut.Plate => Leather(Outfit.Strap * 0.7f, s).Layer(X - 0.2f - s.P.X, Metal(o.Main, s).Seam(Repeat(s.P.Y, 0.9f))),
            Cut.Robe => Plain(Outfit.Linen, s).Band(s.P.Y - 22.6f, 0.25f, o.Trim),
            _ => Leather(o.Main.With(Outfit.Strap, 0.5f), s),
        };
    }

    /// <summary>
    /// Outside plate, the distance from the middle height makes one band into two: with a top of
    /// 25.6 they lie at about 23.5 and 25.3.
    /// </summary>
    private Vector3 Cuff(Spot s, float top) => o.Cut == Cut.Plate
        ? o.Border(Metal(o.Main, s), s, s.P.Y - top + 0.4f, s.Round, 0.45f).Band(s.P.Y - 23.3f, 0.25f, o.Trim)
        : Leather(o.Cut == Cut.Leather ? o.Main : Outfit.Strap, s).Band(Abs(s.P.Y - (top + 23.2f) / 2) - (top - 23.2f) * 0.36f, 0.17f, Plain(o.Trim, s))
            .Stud(Repeat(s.Round, 1.7f), s.P.Y - (top + 23.2f) / 2, 0.2f, o.Trim);
}
