/*
 * Shapes and paints the hair of one head as two lists of patches: Front gives cap, fringe and
 * beard, Back the rest of the style. Locks, curtains and thorns are placed by angles that On turns
 * into points, while tails, plaits, buns and ties are given in model space. Hold decides how far a
 * point follows the head or the body, and Strands gives almost all of it its streaked colour. The
 * same style and beard give the same shapes whatever the colour, which Bodies relies on when it
 * shares meshes between colours.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>
/// Folk.Hairdos offers all of these but Bald, which yields neither cap, fringe nor back, though a
/// beard would still be added.
/// </summary>
public enum Hairdo { Tousled, Topknot, Flowing, Spiky, Crest, Ponytail, Long, Bob, Pigtails, Buns, Braid, Crown, Bald }

/// <summary>
/// A cap on the skull with locks laid over it. Places on the head are two angles in degrees: round from the brow to the right,
/// and down from the crown; beyond <see cref="Widest"/> hair hangs straight.
/// </summary>
public sealed class Hair(Hairdo style, Vector3 colour, bool bearded)
{
    private const float Widest = 95;

    /// <summary>
    /// Middle and half-axes of the skull's ellipsoid that On works with. The hairline below is
    /// given for one side and read by absolute angle; its dip to 116 at 76 degrees makes a
    /// sideburn, and the 98 at 92 clears the ear.
    /// </summary>
    private static readonly Vector3 _middle = new(0, 42.6f, -0.15f), _radii = new(3.2f, 3.7f, 3.45f), _ribbon = Rgb(0xC83C40), _gold = Rgb(0xE8C060);

    /// <summary>How far down the cap reaches, by the way round.</summary>
    private static readonly Spline<float> _hairline = new((0, 66), (40, 70), (62, 88), (76, 116), (92, 98), (115, 128), (180, 146));

    /// <summary>Cap, fringe and beard.</summary>
    public IEnumerable<Patch> Front()
    {
        // The angles are those of Lock: where it starts round the crown, where it ends, and how
        // far down. Locks without Pair are the uneven ones.
        IEnumerable<Patch> fringe = style switch
        {
            Hairdo.Tousled => [Lock(-5, -42, 86, 1.25f), Lock(5, -10, 89, 1.2f), Lock(25, 22, 84, 1.2f), Lock(55, 54, 92, 1.1f), Lock(-55, -66, 98, 1)],
            Hairdo.Topknot or Hairdo.Crown => [Lock(8, 64, 100, 1.2f).Pair(), Lock(60, 66, 150, 0.5f).Pair()],
            Hairdo.Flowing or Hairdo.Braid => [Lock(2, 48, 92, 1.3f).Pair(), Lock(35, 70, 165, 0.95f).Pair()],
            Hairdo.Spiky => [Lock(0, 8, 92, 1), Lock(25, 42, 86, 1, 0.9f).Pair()],
            Hairdo.Ponytail => [Lock(20, -30, 88, 1.35f), Lock(25, 6, 86, 1.2f), Lock(35, 44, 88, 1.1f), Lock(-30, -56, 98, 1), Lock(58, 68, 150, 0.7f).Pair()],
            Hairdo.Crest or Hairdo.Bald => [],
            _ => [Lock(0, 0, 89, 1.15f), Lock(20, 25, 87, 1.15f).Pair(), Lock(42, 50, 94, 1.05f).Pair(),
                Lock(62, 69, style == Hairdo.Long ? 190 : 148, 0.85f).Pair()],
        };
        return [.. style == Hairdo.Bald ? [] : new[] { Cap() }, .. fringe, .. bearded ? Beard() : []];
    }

    public IEnumerable<Patch> Back() => style switch
    {
        Hairdo.Tousled =>
        [
            Lock(85, 92, 96, 1.5f, 0.9f).Pair(), Lock(120, 126, 112, 1.5f, 0.6f).Pair(), Lock(160, 162, 124, 1.5f, 0.6f).Pair(),
            Thorn(170, 22, 1.6f), Thorn(120, 40, 1.3f).Pair(),
        ],
        Hairdo.Topknot =>
        [
            Bun(new(0, 47.3f, -1.2f), 1.35f), Tie(new(0, 46.3f, -1), 1.15f, _gold), Pin(47),
            Tail(0.9f, new(0, 47, -2), new(0, 45.5f, -4.3f), new(0, 41.5f, -4.7f), new(0, 36.5f, -4.5f)),
        ],
        Hairdo.Flowing => Curtain(112, 215, 0.9f),
        Hairdo.Spiky =>
        [
            Thorn(0, 42, 2.6f), Thorn(45, 48, 2.4f).Pair(), Thorn(0, 8, 3), Thorn(95, 40, 2.7f).Pair(), Thorn(100, 72, 2).Pair(),
            Thorn(180, 42, 3), Thorn(145, 72, 2.6f).Pair(), Thorn(180, 100, 2.2f),
        ],
        Hairdo.Crest =>
        [
            Thorn(0, 55, 2.4f), Thorn(0, 28, 3.3f), Thorn(0, 2, 3.6f), Thorn(180, 26, 3.4f), Thorn(180, 54, 2.8f),
            Plait(new(0, 43, -3.4f), new(0, 40.5f, -4.4f), new(0, 33.5f, -4.4f)),
        ],
        Hairdo.Ponytail =>
        [
            Tie(new(0, 45.4f, -3), 1, _ribbon),
            Tail(1.55f, new(0, 45.2f, -2.7f), new(0, 46.2f, -5), new(0, 41.5f, -6.2f), new(0.5f, 33.5f, -5.2f)),
        ],
        Hairdo.Long => Curtain(108, 275, 1.1f),
        Hairdo.Bob => Curtain(88, 152, 0.1f),
        Hairdo.Pigtails =>
        [
            Tie(new(3, 44.8f, -1.3f), 0.9f, _ribbon).Pair(),
            Tail(1.35f, new(2.7f, 44.7f, -1.2f), new(4.9f, 45, -1.8f), new(5.8f, 41, -2.3f), new(5, 35.5f, -2.8f)).Pair(),
        ],
        Hairdo.Buns => [Bun(new(3, 45.7f, -0.9f), 1.55f).Pair(), Tie(new(2.5f, 45, -0.8f), 1.4f, _ribbon).Pair()],
        Hairdo.Braid => [Plait(new(0, 43, -3.2f), new(0, 39.5f, -4.5f), new(0, 28.5f, -4.4f)), Tie(new(0, 30.4f, -4.4f), 0.7f, _gold)],
        Hairdo.Crown => [Bun(new(0, 46.7f, -1.9f), 2), Bun(new(0, 44, -3.7f), 1.5f), Tie(new(0, 45.7f, -1.5f), 1.9f, _gold), Pin(46.9f)],
        _ => [],
    };

    /// <summary>
    /// Turns the two angles into a point, standing off from the skull by the lift. Round 0 faces +Z
    /// and 90 faces +X; down 0 is the crown, so On(0, 0, 0) is (0, 46.3, -0.15).
    /// </summary>
    private static Vector3 On(float round, float down, float lift)
    {
        var (sin, cos) = SinCos(float.DegreesToRadians(round));
        var (out_, up) = SinCos(float.DegreesToRadians(Min(down, Widest)));
        // Past Widest the angle stands still and the point sinks 0.062 for each further degree,
        // about as long as a degree of arc on the skull, so spacing stays even. A lock of 275 ends
        // 180 × 0.062 = 11.2 lower.
        return _middle + new Vector3(sin * out_, up, cos * out_) * (_radii + new Vector3(lift)) - Vector3.UnitY * Max(0, down - Widest) * 0.062f;
    }

    /// <summary>
    /// Hair above 41.5 moves with the head alone. By 35 the hair at the back has gone over to the
    /// Mane, but hair in front only half to the Chest, so that it still turns with the face.
    /// </summary>
    private static Grip Hold(Vector3 p) => Grip.Mix("Head", p.Z < -1.5f ? "Mane" : "Chest", Step(41.5f, 35, p.Y) * (p.Z < -1.5f ? 1 : 0.5f));

    /// <summary>
    /// Above the middle this points away from it; below, the height cancels out and the direction
    /// is level, as suits hair that hangs.
    /// </summary>
    private static Vector3 Outwards(Vector3 p) => p - _middle with { Y = Min(p.Y, _middle.Y) };

    private Patch Cap()
    {
        float thick = style == Hairdo.Crest ? 0.24f : 0.32f;
        var cap = new Patch((u, row) =>
        {
            // The seam, u 0 and 1, lies at the nape. Rows 0 to 3 spread from the crown, and rows 4
            // and 5 both lie on the hairline.
            float round = 180 - 360 * u, down = _hairline[Abs(round)] * Min(1, row / 3.8f);
            // The last row has the same angle but sinks by 0.55, below the skull's surface, so the
            // cap ends in a closed hem. The other term draws the cap in at the nape.
            return On(round, down, thick - 0.55f * Step(4, 5, row) - 0.9f * Step(105, 150, down));
        }, 14, 5);
        return cap.Held("Head").Painted(s => Strands(s).Shaded(style == Hairdo.Crest ? 0.5f : 0.15f));
    }

    /// <summary>From near the crown to a point; <paramref name="flare"/> is how far its tip stands off.</summary>
    private Patch Lock(float from, float round, float down, float wide, float flare = 0.3f)
    {
        // Rings by degrees from the crown. A long lock gets one more and has fixed ones down to
        // 112, so it follows the skull before it hangs.
        float[] downs = down > 140 ? [12, 42, 78, 112, Mix(112, down, 0.62f), down] : [12, down * 0.38f, down * 0.62f, down * 0.83f, down];
        var strand = Stranded(Tube(Outwards, 4, [.. downs.Select((at, i) =>
        {
            float along = i / (downs.Length - 1f), full = i == 0 ? 0.3f : i == downs.Length - 1 ? 0 : i == downs.Length - 2 ? 0.8f : 1;
            // The lock swings from its first angle to its last within 90 degrees, or by its tip if
            // that comes sooner. The final ring has no size, which closes the point.
            return new Ring(On(Mix(from, round, Min(1, at / Min(down, 90))), at, i == 0 ? 0.1f : Mix(0.42f, flare, along * along)), wide * full, 0.38f * full);
        })]));
        // What lies on the head is seen from outside only.
        return down > 110 || flare > 0.5f ? strand : (strand with { Sides = 2 }).Cut(0.25f, 0.75f);
    }

    private IEnumerable<Patch> Curtain(float first, float down, float flare) => Enumerable.Range(0, 3).Select(i =>
    {
        // Three pairs from the given angle to 166, the front ones shortest: Long ends at 242.6,
        // 258.8 and 275.
        float round = Mix(first, 166, i / 2f);
        return Lock(round, round + (down > 200 ? 10 - 5 * i : 0), down - (2 - i) * (down - 140) * 0.12f, 1.75f, flare).Pair();
    });

    private Patch Thorn(float round, float down, float length)
    {
        // The root lies 0.3 inside the skull so that its base stays hidden. The added vector leans
        // each thorn up and back before its length is set.
        Vector3 root = On(round, down, -0.3f), way = Vector3.Normalize(Vector3.Normalize(root - _middle) + new Vector3(0, 0.25f, -0.45f)) * length;
        return Stranded(Spike(root, root + way * 0.6f, root + way * 1.15f - Vector3.UnitZ * length * 0.3f, 1.15f, 1.25f, 0.7f));
    }

    private Patch Tail(float thick, Vector3 root, Vector3 top, Vector3 belly, Vector3 tip)
    {
        // Rings are sampled by the spline's own parameter, so both lists have to end at 5.
        var path = new Spline<Vector3>((0, root), (1, top), (2.6f, belly), (5, tip));
        (float At, float Full)[] rings = [(0, 0.4f), (0.5f, 0.65f), (1.1f, 0.85f), (1.7f, 1), (2.6f, 1), (3.9f, 0.7f), (5, 0)];
        // Roots on the midline are written with x exactly 0, so the equality is a plain choice
        // between a middle tail and a side one.
        return Stranded(Tube(root.X == 0 ? Vector3.UnitX : Vector3.UnitZ, 6,
            [.. rings.Select(ring => new Ring(path[ring.At], thick * ring.Full * 0.85f, thick * ring.Full))]));
    }

    /// <summary>
    /// Narrows at 0.8 of the way and widens again at 0.9, which leaves a tuft below the tie. The
    /// paint slants with the distance from the middle and shifts one side by 0.7, half its period,
    /// so the strands interlock.
    /// </summary>
    private Patch Plait(Vector3 root, Vector3 bend, Vector3 tip) =>
        Tube(Vector3.UnitX, 6,
            new(root, 0.9f, 1.3f), new(bend, 0.9f, 1.15f), new(Vector3.Lerp(bend, tip, 0.8f), 0.5f, 0.6f),
            new(Vector3.Lerp(bend, tip, 0.9f), 0.7f, 0.85f), new(tip, 0, 0))
            .Held(Hold)
            .Painted(s => Strands(s).Shaded(0.9f * Step(0.35f, 0.7f, Abs(Repeat(s.Down - 1.3f * Abs(s.P.X) + (s.P.X > 0 ? 0.7f : 0), 1.4f))) - 0.15f));

    private Patch Bun(Vector3 at, float radius) => Ball(at, new(radius), 8).Held("Head").Painted(Strands);

    /// <summary>
    /// Uses Hold rather than the head alone, so that a tie low on a braid moves with the hair it
    /// binds.
    /// </summary>
    private static Patch Tie(Vector3 at, float radius, Vector3 tint) =>
        Ball(at, new(radius, radius * 0.6f, radius)).Held(Hold).Sharp(0.5f).Painted(s => Plain(tint, s));

    private static Patch Pin(float height) =>
        Spike(new(3.2f, height + 0.7f, -1.5f), new(2.4f, height + 0.5f, -1.5f), new(-3.4f, height - 0.4f, -1.5f), 0.1f, 0.1f, 3).Held("Head")
            .Painted(s => Metal(_gold, s));

    /// <summary>
    /// The mass of the beard, the whiskers beside the cheeks and the moustache. Only the first
    /// gives way to the chest, by up to half, as it reaches far below the chin.
    /// </summary>
    private IEnumerable<Patch> Beard() =>
    [
        Upright(8, R(0, 39.25f, 1.3f, 2.5f, 2), R(0, 38.2f, 1.9f, 2.6f, 2.1f), R(0, 36, 3.2f, 2.1f, 1.5f), R(0, 34, 4.2f, 1.1f, 0.8f), R(0, 32.4f, 4.6f))
            .Held(p => Grip.Mix("Head", "Chest", 0.5f * Step(38, 33, p.Y))).Painted(Strands),
        Stranded(Spike(new(2.85f, 41.6f, 0.8f), new(2.55f, 39.4f, 1.5f), new(1.4f, 36.6f, 3), 0.35f, 0.5f, 2.2f)).Held("Head").Pair(),
        Stranded(Spike(new(0, 40, 3.35f), new(1.15f, 39.65f, 3.4f), new(2.1f, 38.3f, 3.4f), 0.25f, 0.25f, 1.9f)).Held("Head").Pair(),
    ];

    /// <summary>
    /// The paint keeps the shape as passed in, so a lock that is cut to its outer half afterwards
    /// is still shaded at the edges as a four-sided one.
    /// </summary>
    private Patch Stranded(Patch shape) =>
        shape.Held(Hold).Painted(s => Strands(s).Shaded(shape.Sides == 4 ? 0.5f * Step(0.25f, 0.55f, Abs(s.U)) - 0.08f : 0));

    /// <summary>Streaks, darker towards the nape, and a ring of light round the head.</summary>
    private Vector3 Strands(Spot s)
    {
        float streak = Grain(s, 2.6f, 0.12f, 11);
        // One band of light at height 44.7 and a weaker one at 37 for long hair; the streak moves
        // each up or down so that its edge looks ragged.
        float sheen = Step(0.75f, 0, Abs(s.P.Y - 44.7f + 1.1f * (streak - 0.5f))) + 0.5f * Step(1.5f, 0, Abs(s.P.Y - 37 + 3 * (streak - 0.5f)));
        var c = colour.Shaded(0.14f - 0.42f * streak + 0.22f * Step(44, 40, s.P.Y) - 0.12f * s.N.Y);
        return c.With(colour * 1.3f + new Vector3(0.13f), sheen * (0.25f + 0.45f * streak));
    }
}
