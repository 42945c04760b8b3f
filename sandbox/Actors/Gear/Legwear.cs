/*
 * Builds trousers or a long skirt through Legs, and boots through Boots, for whatever cut the
 * outfit has. Both bend by the same table of heights, _hold, so a trouser leg and the boot over it
 * move together at the knee. Shapes are made round the right leg at X and paired, except for the
 * long skirt, which goes round both legs. Trousers, Shaft and Shoe then colour single points by
 * their place on the body.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Actors;

/// <summary>What is worn below the belt. All legs end inside all boots.</summary>
public sealed class Legwear(Outfit o)
{
    private const float X = Physique.LegX;

    /// <summary>
    /// Two neighbouring heights with one bone make a stiff stretch; between different bones the
    /// grip passes over. The knee therefore bends from 14.6 to 11.2.
    /// </summary>
    private static readonly Func<Vector3, Grip> _hold =
        Grip.ByHeight((25.5f, "Pelvis"), (21.5f, "Thigh_R"), (14.6f, "Thigh_R"), (11.2f, "Shin_R"), (4.4f, "Shin_R"), (2, "Foot_R"));

    private Vector3 BootColour => o.Cut switch { Cut.Leather => o.Main.With(Outfit.Strap, 0.4f) * 0.85f, Cut.Robe => o.Second * 0.7f, _ => Outfit.Strap };

    public IEnumerable<Patch> Legs()
    {
        // The leg ends at 8.5, well below the boot's rim at 11.1, so no gap opens between them.
        var leg = Upright(8,
            R(1.4f, 26.2f, 0, 1.7f, 2.1f), R(X - 0.2f, 22.5f, 0, 2.2f, 2.6f), R(X, 18, 0.05f, 2.1f, 2.3f),
            R(X, 14.4f, 0.1f, 1.7f, 1.85f), R(X, 11.4f, 0, 1.6f, 1.75f), R(X, 8.5f, 0, 1.25f, 1.35f));
        yield return o.Cut == Cut.Robe ? LongSkirt() : Thinned(leg).Held(_hold).Pair().Sharp(0.85f).Painted(Trousers);
        // The guard sits at 13, in the middle of the knee's bend. Plate has it at any rank,
        // leather from rank 1.
        if (o.Cut == Cut.Plate || o is { Cut: Cut.Leather, Rank: > 0 })
            yield return Ball(new(X, 13, 1.35f), new(1.45f, 1.8f, 1.05f)).Held(_hold).Pair()
                .Painted(s => (o.Cut == Cut.Plate ? Metal(o.Main, s) : Leather(o.Main, s)).Stud(s.P.X - X, s.P.Y - 13, 0.45f, o.Trim));
    }

    public IEnumerable<Patch> Boots()
    {
        float cuff = o.Cut switch { Cut.Hide => 2.5f, Cut.Robe => 1.85f, _ => 2.15f };
        // The first ring lies under the rim and is narrower, which turns the edge of the boot
        // inward.
        var shaft = Upright(8,
            R(X, 10.9f, 0, 1.4f), R(X, 11.1f, 0, cuff, cuff + 0.1f), R(X, 9, -0.1f, cuff - 0.2f, cuff - 0.05f),
            R(X, 4.4f, -0.1f, 1.25f, 1.4f), R(X, 1.6f, -0.1f, 1.35f, 1.7f));
        // Flat on the inner side, where a long skirt stretches from leg to leg.
        yield return Thinned(shaft.Formed(p => p with { X = Max(p.X, X - (p.Y > 10 ? 1.55f : 1.35f)) })).Held(_hold).Pair().Painted(Shaft);
        float toe = o.Cut == Cut.Robe ? 1.5f : 0.7f;
        var foot = Straight(Vector3.UnitZ, Vector3.UnitY, 8,
            R(X, 0.9f, -2), R(X, 1, -1.6f, 1.25f, 1.5f), R(X, 1.2f, 0.8f, 1.5f, 1.8f),
            R(X, 0.6f, 2.9f, 1.6f, 1.25f), R(X, 0.55f, 4.1f, 1.05f, 0.9f), R(X, toe, 4.8f));
        // The rings reach below the ground; raising those points to 0 makes the flat sole.
        yield return foot.Formed(p => p with { Y = Max(0, p.Y) }).Held("Foot_R").Pair().Painted(Shoe);
    }

    /// <summary>
    /// U spans 2, so a period of 1/9 gives 18 folds.
    /// </summary>
    private Patch LongSkirt() => Skirts.Down(3.6f, 0).Sharp(0.8f).Painted(s =>
        o.Border(Cloth(o.Second.With(o.Main, 0.25f), s, 1.2f).Seam(Repeat(s.U, 1 / 9f) * 12, 0.3f), s, s.Left - 1.1f, s.Round, 1.1f));

    /// <summary>
    /// Shrinks towards the leg's own axis at X: a half width of 2.2 becomes 1.21. Scaling x itself
    /// would pull the leg to the middle of the body.
    /// </summary>
    private Patch Thinned(Patch patch) => o.Cut == Cut.Bones ? patch.Formed(p => new(X + (p.X - X) * 0.55f, p.Y, p.Z * 0.55f)) : patch;

    /// <summary>
    /// Plate strips need both measures negative, so they cover the front of the thigh above 14.6
    /// and leave mail elsewhere. The last shading darkens the leg under the skirt and on its inner
    /// side.
    /// </summary>
    private Vector3 Trousers(Spot s) => (o.Cut switch
    {
        Cut.Plate => Mail(o.Main * 0.9f, s).Layer(Max(Abs(s.U + 0.12f) * 7 - 3.4f, 14.6f - s.P.Y), o.Lames(s, 22 - s.P.Y, 3.6f)),
        Cut.Leather => Leather(o.Second, s).Seam(s.Round + 3.6f).Stitched(s.Round + 3.2f, s.Down, o.Trim).Band(s.P.Y - 16.4f, 0.35f, Leather(Outfit.Strap, s)),
        Cut.Bones => Wood(o.Main, s).Seam(s.P.Y - 12.8f, 1.2f),
        _ => Cloth(o.Second, s).Shaded(0.3f * Step(0.5f, 0.9f, Grain(s, 0.3f, 1.3f, 8)) * Step(16, 12, s.P.Y)),
    }).Shaded(0.55f * Step(17, 21, s.P.Y) + 0.3f * Step(0, -1, s.N.X));

    private Vector3 Shaft(Spot s)
    {
        float y = s.P.Y;
        var leather = Leather(BootColour, s);
        // Hide lacing crosses because its distance from the repeated heights grows with U. The
        // default cut has two straps, at 4.6 and 6.6, from one absolute value.
        return o.Cut switch
        {
            Cut.Plate => o.Border(Metal(o.Main, s).Seam(s.Round, 0.3f).Layer(y - 4.4f, o.Lames(s, 4.4f - y, 1.1f)), s, y - 10.5f, s.Round, 0.5f),
            Cut.Robe => o.Border(Cloth(BootColour, s), s, y - 10.3f, s.Round, 0.6f),
            Cut.Hide => leather.Band(Abs(Repeat(y, 2.2f)) - Abs(s.U) * 1.1f, 0.16f, Plain(o.Trim, s))
                .Layer(8.2f + Grain(s, 2, 0, 3) - y, Fur(o.Trim.With(Outfit.Linen, 0.7f) * 0.8f, s)),
            Cut.Bones => Wood(o.Main, s).Seam(s.Round, 1.2f),
            _ => leather.Band(Abs(y - 5.6f) - 1, 0.28f, Leather(BootColour * 0.65f, s)).Stud(s.Round + 2.6f, Abs(y - 5.6f) - 1, 0.3f, o.Trim)
                .Layer(9 - y, Leather(BootColour * 1.35f, s).Stitched(y - 9.45f, s.Round, o.Trim)),
        };
    }

    private Vector3 Shoe(Spot s)
    {
        // Only the part ahead of z = 1 is split into toes.
        if (o.Cut == Cut.Bones) return Wood(o.Main, s).Seam(s.P.Z > 1 ? Repeat(s.P.X, 0.7f) : 1, 1.2f);
        var upper = o.Cut == Cut.Plate ? o.Lames(s, s.P.Z + 2, 1.4f) : Leather(BootColour, s).Seam(s.P.Z - 2.7f, 0.5f);
        return upper.Layer(s.P.Y - 0.42f, o.Cut == Cut.Robe ? Outfit.Linen * 0.85f : Outfit.Strap * 0.45f);
    }
}
