/*
 * Builds the patches of headgear and of a cloak, coloured from an outfit. Of is the way in for
 * hats: it asks Shapes for the patches of one kind and ties them to the head bone, so the helpers
 * below set no grip. Cloak sets its own, because it passes from the chest to the cape bone. Dome,
 * Band, Jewel, Feather and Horn serve several hats and are placed to fit one another, so a change
 * to one of them shows in more than one hat.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>
/// A value without an arm in Shapes gives no patches and no error, which is how None works.
/// </summary>
public enum Hat { None, Helm, Cap, Circlet, Straw, Kerchief, Scholar, Blossom, Ears, Patch, Mask, Lantern, Plume, Horns, Browguard, Headband }

/// <summary>
/// Hats and cloaks. They hide nothing, so they are cut wide enough to go over hair and clothes; what players wear over any
/// hair style is open at the crown, or tall.
/// </summary>
public static class Headwear
{
    public static Patch[] Of(Hat hat, Outfit o) => [.. Shapes(hat, o).Select(patch => patch.Held("Head"))];

    /// <summary>
    /// The front of a shape is at 0.5 of the way round and the back at 1, so the cut from 0.79 to
    /// 1.21 keeps only the part behind the wearer.
    /// </summary>
    public static Patch Cloak(Outfit o) =>
        Upright(8, R(0, 37, -0.4f, 2.4f, 2.2f), R(0, 35.6f, -0.6f, 5, 3.2f), R(0, 31, -1, 5.6f, 3.5f), R(0, 22, -1.6f, 6.4f, 4.2f), R(0, 9, -2.6f, 7.6f, 5))
            .Cut(0.79f, 1.21f).Held(Grip.ByHeight((35.5f, "Chest"), (29, "Cape"))).Line().Painted(s =>
            {
                // The badge is centred on the back, 11 below the upper edge: a thin ring of radius
                // 3 with a scroll inside 2.4. Rank 0 goes without it.
                float badge = Length(s.Round, s.Down - 11);
                float roundel = Max(Inside(Abs(badge - 3) - 0.18f), Scroll(s.Round, s.Down - 11, 2.4f) * Inside(badge - 2.4f));
                var cloth = Cloth(o.Main, s, 1.3f).With(o.Trim, o.Rank > 0 ? roundel : 0);
                // Centred 0.9 above the hem with a half width of 0.9, the border fills exactly the
                // lowest 1.8. The band follows the side edges, where U is -1 and 1.
                return o.Border(cloth, s, s.Left - 0.9f, s.Round, 0.9f).Band((1 - Abs(s.U)) * s.Girth / 2, 0.4f, o.Trim);
            });

    /// <summary>
    /// Some arms place things by formula. The three blossoms get z = 1.9, 0.7 and 1.9, so the
    /// middle one sits further back. The strap of the eye patch sinks by 0.25 for each unit of x;
    /// at x = 1.36 it has come down by 0.34 and meets the patch.
    /// </summary>
    private static IEnumerable<Patch> Shapes(Hat hat, Outfit o) => hat switch
    {
        Hat.Helm => Helm(o),
        Hat.Cap =>
        [
            Dome(47.4f).Painted(s => Leather(o.Main, s).Seam(Repeat(s.Round, 4.4f))
                .Layer(s.Left - 1.2f, Leather(o.Second, s).Stitched(s.Left - 0.6f, s.Round, o.Trim))),
            Feather(3.8f, o.Trim),
        ],
        Hat.Browguard => Browguard(o),
        Hat.Headband =>
        [
            Band(0.6f).Painted(s => Leather(o.Second, s).Stitched(s.Left - 0.6f, s.Round, o.Trim)),
            Feather(3.8f, o.Trim),
            KnotEnds().Painted(s => Leather(o.Second, s)),
        ],
        Hat.Circlet =>
        [
            Band(0.28f).Painted(s => Metal(o.Trim, s)),
            Jewel(o.Second * 1.3f),
            Spike(new(0, 44.2f, 4.15f), new(0, 45, 4.2f), new(0, 46 + o.Rank * 0.5f, 4), 0.9f, 0.2f).Painted(s => Metal(o.Trim, s)),
        ],
        Hat.Straw =>
        [
            Upright(12, R(0, 51.2f, -1.6f), R(0, 49.2f, -1.1f, 3.5f, 4), R(0, 46, -0.5f, 6, 6.2f), R(0, 44.2f, 0, 8.4f)).Formed(Tipped).Line()
                .Painted(s => Wood(Rgb(0xE0C078), s).Seam(Repeat(s.Down, 1.1f), 0.3f).Band(s.Left, 0.4f, Outfit.Strap)),
        ],
        Hat.Kerchief =>
        [
            Dome(47.1f).Painted(s => Cloth(o.Second, s).Band(s.Left - 0.5f, 0.2f, o.Trim)),
            KnotEnds().Painted(s => Cloth(o.Second, s)),
        ],
        Hat.Scholar =>
        [
            Dome(47.2f).Painted(s => Cloth(Rgb(0x34323E), s).Band(s.Left - 0.6f, 0.3f, o.Trim)),
            Ball(new(0, 47.2f, -1.5f), new(2.6f, 2.4f, 2.2f), 8).Painted(s => Cloth(Rgb(0x34323E), s)),
            Jewel(Rgb(0x68C8A0)),
        ],
        Hat.Blossom =>
        [
            .. Enumerable.Range(0, 3).Select(i => Ball(new(3.2f + 0.35f * i, 45.2f - 0.9f * i, 1.9f - 0.6f * (i % 2 * 2)), new(0.85f))
                .Painted(s => Gem(o.Main, s).Seam(Repeat(s.Round, 1), 0.4f))),
        ],
        Hat.Ears =>
        [
            Band(0.4f).Painted(s => Cloth(o.Main, s)),
            Spike(new(2.2f, 45.6f, 0.4f), new(2.8f, 47.2f, 0.5f), new(3.3f, 49, 0.4f), 1.4f, 0.6f).Pair()
                .Painted(s => Fur(o.Main, s).With(o.Second, 2 * Blot(s.U, s.V - 0.4f, 0.35f, 0.5f))),
        ],
        Hat.Patch =>
        [
            Ball(new(1.36f, 41.5f, 3.05f), new(1, 0.85f, 0.35f)).Painted(s => Leather(o.Main, s)),
            Upright(12, R(0, 42.4f, 0, 3.25f, 3.55f), R(0, 42.1f, 0, 3.25f, 3.55f)).Formed(p => p with { Y = p.Y - 0.25f * p.X }).Painted(_ => o.Main),
        ],
        Hat.Mask =>
        [
            Ball(new(0, 41.2f, 2.5f), new(3, 3.1f, 1.7f), 10).Painted(s => Fox(s, o)),
            Spike(new(1.7f, 43.2f, 3.2f), new(2.1f, 44.6f, 3.9f), new(2.5f, 46.2f, 4), 1, 0.4f).Pair().Painted(s => o.Main.With(o.Second, s.V)),
        ],
        Hat.Lantern =>
        [
            Ball(new(0, 48.2f, -0.3f), new(3, 2.4f, 3), 10).Painted(s =>
                Gem(o.Main, s).Seam(Repeat(s.Round, 1.6f), 0.4f).Band(Abs(s.V - 0.5f) - 0.45f, 0.1f, o.Trim)),
            Band(0.3f).Painted(s => Metal(o.Trim, s)),
        ],
        Hat.Plume => [Band(0.45f).Painted(s => Metal(o.Trim, s)), Jewel(o.Main), Feather(3.6f, o.Main).Pair(), Feather(1.4f, o.Second).Pair()],
        Hat.Horns => [Horn(Rgb(0x40302C))],
        _ => [],
    };

    private static IEnumerable<Patch> Helm(Outfit o)
    {
        // U goes from -1 to 1, so a period of 0.5 gives four ribs: front, back and both sides. As
        // U is a share and not a length, the ribs narrow towards the crown.
        yield return Dome(47.8f)
            .Painted(s => o.Border(Metal(o.Main, s).Band(Repeat(s.U, 0.5f) * 12, 0.25f, Metal(o.Trim, s)), s, s.Left - 0.5f, s.Round, 0.55f));
        yield return NeckGuard(o);
        // The crest runs from front to back over the dome. A higher rank makes it thicker and
        // brings its tail down by 1.
        yield return Tube(Vector3.UnitX, 6,
            R(0, 47.4f, -0.3f, 0.4f), R(0, 49.2f, -0.8f, 0.7f + 0.15f * o.Rank),
            R(0, 49.2f, -3.2f, 0.9f + 0.15f * o.Rank), R(0, 45.5f - o.Rank, -5.8f))
            .Painted(s => Fur(o.Second * 1.2f, s));
        if (o.Rank > 0) yield return Jewel(o.Second * 1.3f);
        if (o.Rank > 1) yield return Horn(o.Trim);
    }

    /// <summary>A band of plate that rises to a peak over the brow.</summary>
    private static IEnumerable<Patch> Browguard(Outfit o)
    {
        // Taking 0.14 of z off again undoes the tilt from Tipped, so that only the upper edge
        // rises and the lower one stays. The peak is up to 2 high in the middle, fades out at x =
        // 2.86 to either side, and exists only in front.
        yield return Band(0.75f).Formed(p => p with { Y = p.Y + Step(43, 44.4f, p.Y - 0.14f * p.Z) * Step(0, 2, p.Z) * Max(0, 2 - 0.7f * Abs(p.X)) })
            .Painted(s => Metal(o.Main, s).Band(Abs(s.V - 0.5f) - 0.5f, 0.16f, Metal(o.Trim, s)));
        yield return NeckGuard(o);
        yield return Jewel(o.Second * 1.3f);
        // Horns replace the feathers at rank 2, since both spring from the sides of the band.
        yield return o.Rank > 1 ? Horn(o.Trim) : Feather(3.9f, o.Rank > 0 ? o.Trim : o.Second).Pair();
    }

    /// <summary>
    /// Open in front. The plate is about 4.3 long, so strips of 1.42 come out as three.
    /// </summary>
    private static Patch NeckGuard(Outfit o) =>
        Upright(8, R(0, 43.6f, -0.2f, 4, 4.25f), R(0, 39.4f, -0.5f, 4.6f, 4.8f)).Cut(0.68f, 1.32f).Line().Painted(s => o.Lames(s, s.Down, 1.42f));

    private static Patch KnotEnds() => Spike(new(0, 43, -4), new(1.2f, 41.6f, -5), new(1.6f, 39, -4.8f), 0.5f, 0.3f, 1.8f).Pair();

    /// <summary>
    /// Lifts the front and lowers the back: by 0.56 each at 4 from the middle.
    /// </summary>
    private static Vector3 Tipped(Vector3 p) => p with { Y = p.Y + 0.14f * p.Z };

    /// <summary>
    /// Only the crown varies. It must stay above the next ring at 46.6, or the shape would fold
    /// into itself.
    /// </summary>
    private static Patch Dome(float top) =>
        Upright(12, R(0, top, -0.3f), R(0, 46.6f, -0.25f, 2.4f, 2.6f), R(0, 45, -0.2f, 3.75f, 4), R(0, 43.1f, -0.15f, 4.1f, 4.35f)).Formed(Tipped).Line();

    private static Patch Band(float half) => Upright(12, R(0, 43.5f + half, -0.15f, 3.85f, 4.12f), R(0, 43.5f - half, -0.15f, 4, 4.27f)).Formed(Tipped).Line();

    /// <summary>
    /// The height fits the middle of a tipped band in front: 43.5 + 0.14 * 4.2 is about 44.1.
    /// </summary>
    private static Patch Jewel(Vector3 colour) => Ball(new(0, 44.1f, 4.2f), new(0.55f, 0.7f, 0.4f)).Painted(s => Gem(colour, s));

    /// <summary>
    /// A larger x also moves the feather back, which keeps it near the round of the head: 1.4
    /// starts at z = 2.5, and 3.8 at 0.1.
    /// </summary>
    private static Patch Feather(float x, Vector3 colour) =>
        Spike(new(x, 44.2f, 3.9f - x), new(x + 0.7f, 47.4f, 2.6f - x), new(x + 1, 50, -0.6f - x), 0.2f, 0.3f, 3)
            .Painted(s => Fur(colour, s) * (0.8f + 0.4f * s.V));

    private static Patch Horn(Vector3 colour) =>
        Spike(new(2.4f, 45, 1.4f), new(4.8f, 46.4f, 1.8f), new(5, 50.2f, 1), 0.85f, 0.85f).Pair().Painted(s => Metal(colour, s));

    private static Vector3 Fox(Spot s, Outfit o)
    {
        // The eye line climbs by 0.4 for each unit outward, which gives slanting eyes; the
        // absolute x mirrors them.
        float x = Abs(s.P.X), slant = s.P.Y - 41.5f - 0.4f * (x - 1.3f);
        // The dark eyes and nose come last, over the larger light patches. The factors 4 and 5
        // sharpen the soft edges of the blots.
        return Plain(o.Main, s).With(o.Second, 4 * Max(Blot(x - 1.4f, slant, 1.2f, 0.55f), Blot(x, s.P.Y - 43, 0.3f, 0.9f)))
            .With(Rgb(0x201820), 5 * Max(Blot(x - 1.3f, slant, 0.8f, 0.22f), Blot(x, s.P.Y - 40, 0.45f, 0.3f)));
    }
}
