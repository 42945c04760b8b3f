/*
 * Builds the upper part of an outfit: trunk, sleeves, belt, what hangs from the belt and what sits
 * on neck and shoulders. Patches picks one builder by cut; the builder yields its patches lazily,
 * taking shapes from helpers such as Trunk, Arm and Pauldron and from Skirts, and gives them
 * functions that colour single points. Those functions rest on measures that are negative inside a
 * shape, so Max keeps what two shapes share and Min joins them. Colour calls are chained from the
 * bottom up: a later one paints over an earlier one.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>What is worn from the neck to the hips and the wrists.</summary>
public sealed class Top(Outfit o, bool female, Vector3? skin)
{
    private const float X = Physique.ShoulderX;

    /// <summary>
    /// Skirts uses this grip too, for the belt and the upper end of what hangs from it, so trunk
    /// and skirt stay together when the body bends. Changing a height here moves both.
    /// </summary>
    public static readonly Func<Vector3, Grip> Hold = Grip.ByHeight((32, "Chest"), (28.4f, "Spine"), (27.2f, "Spine"), (24.6f, "Pelvis"));

    /// <summary>
    /// The elbow bends between 29.8 and 27.3. What is tied to Arm_R alone should therefore end
    /// above that stretch.
    /// </summary>
    private static readonly Func<Vector3, Grip> _arm = Grip.ByHeight((29.8f, "Arm_R"), (27.3f, "Forearm_R"));
    private static readonly Vector3 _fur = Rgb(0xD8C8AC);

    /// <summary>
    /// Armour has no skin of its own, so places that would be bare turn out as linen.
    /// </summary>
    private Vector3 Skin => skin ?? Outfit.Linen;

    public IEnumerable<Patch> Patches() => o.Cut switch
    {
        Cut.Tunic => Tunic(),
        Cut.Leather => Jerkin(),
        Cut.Plate => Cuirass(),
        Cut.Robe => Robe(),
        Cut.Hide => Harness(),
        _ => Ribs(),
    };

    private IEnumerable<Patch> Tunic()
    {
        yield return Trunk(0).Painted(s => Wrapped(Cloth(o.Main, s, 0.7f), s, 0.42f));
        // With a skin the linen stops at 27.6, like a rolled sleeve, and the forearm below is
        // bare.
        yield return Arm().Painted(s => skin == null ? Cloth(Outfit.Linen, s) : Bare(s).Layer(27.6f - s.P.Y, Cloth(Outfit.Linen, s)));
        // The short oversleeve ends at 31, above the elbow's bend, so one bone can hold it. Its
        // last ring turns up and inward to close the opening round the arm.
        yield return Upright(8,
            R(X - 1.4f, 36, -0.1f), R(X - 0.5f, 35.5f, -0.1f, 1.65f, 1.75f), R(X - 0.1f, 34, 0, 1.95f, 2.1f),
            R(X + 0.05f, 31, 0, 2, 2.1f), R(X, 31.2f, 0, 1.3f))
            .Held("Arm_R").Pair().Painted(s => o.Border(Cloth(o.Main, s, 0.7f), s, s.P.Y - 31.5f, s.Round, 0.45f));
        yield return Skirts.Down(o.Rank > 0 ? 16.5f : 19.5f, 0.3f, o.Rank > 0 ? 5 : 1.5f).Painted(s => Hemmed(Cloth(o.Main, s), s, 0.55f));
        yield return Belt();
        yield return Pouch();
    }

    private IEnumerable<Patch> Jerkin()
    {
        yield return Trunk(0.05f).Painted(Laced);
        yield return Arm().Painted(s => Cloth(o.Second, s).Band(s.P.Y - 31, 0.35f, Leather(Outfit.Strap, s)));
        yield return Skirts.Down(19.5f - 2 * o.Rank, 0.3f, 3 + o.Rank).Painted(s =>
        {
            // U spans 2, so a period of 0.25 cuts the skirt into eight strips. The studs are
            // shifted by 0.125, half a strip, and so sit in the middle of each.
            float gap = Repeat(s.U, 0.25f) * s.Girth / 2;
            var strip = Leather(o.Main, s).Seam(gap, 1.2f).Stitched(Abs(gap) - 0.45f, s.Down, o.Trim).Shaded(0.6f * Step(2.4f, 0.8f, s.Down));
            return strip.Band(s.Left, 0.4f, Plain(o.Trim, s)).Stud(Repeat(s.U + 0.125f, 0.25f) * s.Girth / 2, s.Left - 1.4f, 0.26f, o.Trim);
        });
        yield return Belt();
        yield return Pouch();
        yield return o.Rank == 2 ? Ruff().Painted(s => Fur(_fur, s)) : Collar(37.9f, 2).Painted(s => Leather(o.Second, s).Band(s.Down, 0.3f, Plain(o.Trim, s)));
        // Rank 0 gets one shell on each shoulder, higher ranks a second one under it.
        for (int i = 0; i <= Math.Min(o.Rank, 1); i++)
            yield return Pauldron(0.92f + 0.08f * o.Rank, i).Painted(s =>
                Leather(o.Main, s).Band(s.Left, 0.4f, Plain(o.Trim, s)).Stud(Repeat(s.Round, 1.6f), s.Left - 1, 0.2f, o.Trim));
    }

    private IEnumerable<Patch> Cuirass()
    {
        yield return Trunk(0.3f).Painted(Breastplate);
        yield return Arm().Painted(s => Mail(o.Main, s).Layer(Abs(s.P.Y - 28.6f) - 1.1f,
            Metal(o.Main, s).Stud(Abs(s.U + 0.5f) * 5, s.P.Y - 28.6f, 0.4f, o.Trim)));
        // The period is the whole length divided by 3.98, not 4. With 4, the measure would reach a
        // full multiple at the hem and Lames would begin a fifth strip there.
        yield return Skirts.Down(19.6f, 0.5f, -0.8f).Painted(s => o.Lames(s, s.Down, (s.Down + s.Left) / 3.98f));
        yield return Skirts.Tabard(16 - 2 * o.Rank, 1.1f, 0.13f).Painted(s => Banner(s, o.Second));
        yield return Belt();
        yield return Collar(37.8f, 2.1f).Painted(s => Metal(o.Main, s).Band(s.Down, 0.35f, Metal(o.Trim, s)));
        float size = 1.08f + 0.13f * o.Rank;
        for (int i = 0; i < 2; i++)
            yield return Pauldron(size, i).Painted(s => o.Border(Metal(o.Main, s), s, s.Left - 0.3f, s.Round, 0.25f + 0.14f * o.Rank));
        // Rank 0 gives -1 and so no spikes, rank 1 gives one for each shoulder, rank 2 three.
        for (int i = 0; i < o.Rank * 2 - 1; i++)
        {
            // The first spike is the tall one in the middle; the next two stand at z = -1.3 and
            // 1.3 with 0.65 of its size.
            float z = i == 0 ? 0 : i * 2.6f - 3.9f, tall = i == 0 ? 1 : 0.65f;
            yield return Spike(new(X + 1.3f, 36.2f, z), new(X + 1.3f + 2 * tall, 36.3f + 1.4f * tall, z * 1.2f),
                new(X + 1.3f + 2.6f * tall, 36.3f + 3.8f * tall, z * 1.4f), 0.8f, 0.6f)
                .Held(Shoulder).Pair().Painted(s => Metal(o.Trim, s));
        }
    }

    private IEnumerable<Patch> Robe()
    {
        yield return Trunk(0).Painted(s => Wrapped(Silk(s), s, 0.6f));
        // The last ring lies inside the wide mouth, higher than its edge. The dark colour near the
        // end makes that inward turn look like the depth of the sleeve.
        yield return Upright(8,
            R(X - 1.4f, 36, -0.1f), R(X - 0.5f, 35.4f, -0.1f, 1.6f, 1.7f), R(X - 0.1f, 33.8f, 0, 1.85f, 2), R(X, 29.8f, -0.1f, 1.8f, 2),
            R(X, 27.3f, -0.4f, 2, 2.4f), R(X, 23.8f, -1, 2.3f, 3.3f + 0.3f * o.Rank), R(X, 24.6f, 0, 0.9f))
            .Held(_arm).Pair().Painted(s => s.Left < 2.3f ? o.Second * 0.45f : o.Border(Silk(s), s, s.P.Y - 24.7f, s.Round, 0.85f));
        yield return Skirts.Down(18.5f, 0.3f, 3).Painted(s => Hemmed(Silk(s), s, 0.65f));
        yield return Skirts.Belt(1.5f).Painted(s => Cloth(o.Second, s, 0.4f).Band(s.P.Y - 26.9f, 0.22f, Plain(o.Trim, s))
            .Stud(s.Round, s.P.Y - 26.9f, 0.75f, o.Trim).Stud(s.Round, s.P.Y - 26.9f, 0.45f, Rgb(0x58C0A0)));
        yield return Skirts.Flap(15.5f - o.Rank, 0.95f, 0.1f).Painted(s => Banner(s, o.Second));
        // The plain robe ends here; the shoulder cape and the high collar need a rank.
        if (o.Rank == 0) yield break;
        // The cape sinks by up to 1.7 in front and behind. Its tips rise by 1.5 at rank 2 only,
        // since the factor is 0 at rank 1.
        yield return Upright(12, R(0, 37.2f, -0.3f, 1.8f), R(0, 36.7f, -0.2f, 4.4f, 2.7f), R(0, 35.4f, 0, 7 + 0.5f * o.Rank, 3.5f))
            .Formed(p => p with { Y = p.Y - Step(1.5f, 3.4f, Abs(p.Z)) * 1.7f + (o.Rank - 1) * Step(5, 8, Abs(p.X)) * 1.5f })
            .Held("Chest").Line().Painted(s => o.Border(Cloth(o.Second, s, 0.4f), s, s.Left - 0.6f, s.Round, 0.65f));
        // The cut keeps the back part of the collar, so the face stays free.
        if (o.Rank == 2)
            yield return (Collar(40, 3.6f) with { Sides = 6 }).Cut(0.72f, 1.28f)
            .Painted(s => o.Border(Cloth(o.Second, s, 0.4f), s, s.Down - 0.4f, s.Round, 0.5f));
    }

    private IEnumerable<Patch> Harness()
    {
        yield return Trunk(0).Painted(s =>
        {
            var body = female ? Bare(s).Layer(Abs(s.P.Y - 32.1f) - 1.9f, Cloth(o.Main, s).Stitched(Abs(s.P.Y - 32.1f) - 1.5f, s.Round, o.Trim)) : Muscles(s);
            // Two straps cross at 31.8: the distance from the middle grows both ways, to 1.4 at a
            // height of 33.8 and to 1.5 at 29.8.
            float strap = Abs(s.P.X) - (s.P.Y - 31.8f) * (s.P.Y > 31.8f ? 0.7f : -0.75f);
            return o.Rank > 0 ? Necklace(body, s) : female ? body : body.Band(strap, 0.55f, Leather(Outfit.Strap, s)).Stud(s.P.X, s.P.Y - 31.8f, 0.95f, o.Trim);
        });
        // The nested absolute values turn one zigzag into two parallel ones, 0.45 above and below
        // its line.
        yield return Arm().Painted(s => Bare(s).With(o.Main * 0.8f, 0.85f * Inside(Abs(Abs(s.P.Y - 31.6f + Abs(Repeat(s.Round, 1.8f))) - 0.45f) - 0.2f)));
        yield return Skirts.Down(21, 0.35f, 1).Painted(s => Fur(_fur * 0.8f, s));
        yield return Skirts.Tabard(14, 1, 0.14f).Painted(s => Banner(s, o.Main));
        yield return Belt();
        // A ruff replaces the shoulder piece. Without a rank, a single shell and its spike sit on
        // the right shoulder only, hence no pairing.
        if (o.Rank > 0)
        {
            yield return Ruff().Painted(s => Fur(_fur, s));
            yield break;
        }
        yield return (Pauldron(1.05f, 0) with { Paired = false }).Painted(s => Leather(o.Main, s).Band(s.Left, 0.7f, Fur(_fur, s)));
        yield return Spike(new(X + 1, 36, 0), new(X + 2.2f, 37.6f, 0), new(X + 2.3f, 39.6f, 0), 0.7f, 0.7f).Held(Shoulder).Painted(s => Plain(o.Trim, s));
    }

    private IEnumerable<Patch> Ribs()
    {
        yield return Trunk(-0.2f).Painted(s =>
        {
            // The term in x bends the ribs down at the sides, by 0.54 at x = 3. Max ends them at
            // 29.8, and the Min below adds the wavy spine over the whole height.
            float rib = Max(Abs(Repeat(s.P.Y + 0.06f * s.P.X * s.P.X, 1.35f)) - 0.38f, 29.8f - s.P.Y);
            return Rgb(0x241C20).With(Plain(o.Main, s), Inside(Min(rib, Abs(s.P.X) - 0.5f - 0.12f * Sin(s.P.Y * 7))));
        });
        // Thinned about the arm's own axis at X. Below 28 a seam at z = 0 splits the forearm into
        // two bones.
        yield return Arm().Formed(p => new(X + (p.X - X) * 0.6f, p.Y, p.Z * 0.6f))
            .Painted(s => Wood(o.Main, s).Seam(s.P.Y - 28.5f, 1.2f).Seam(s.P.Y < 28 ? s.P.Z : 1, 1.2f));
        yield return Skirts.Down(18, 0.1f, 4).Painted(s => Fur(o.Second, s));
        yield return Belt();
    }

    private Patch Trunk(float padding)
    {
        // Padding widens only the rings from 35.3 to 30.2. Neck and waist keep their size, so that
        // collars, belt and skirts fit over any trunk.
        var trunk = Upright(12,
            R(0, 37.1f, -0.35f, 1.6f), R(0, 36.35f, -0.3f, 3.1f, 2), R(0, 35.3f, -0.2f, 4.9f, 2.45f + padding),
            R(0, 33.6f, 0, 4.55f, 2.85f + padding), R(0, 32, 0.1f, 4.3f + padding, 2.9f + padding), R(0, 30.2f, 0.1f, 3.9f + padding, 2.7f + padding),
            R(0, 28.4f, 0, 3.55f, 2.5f), R(0, 26.4f, 0, 3.5f, 2.5f));
        return (female ? trunk.Formed(p => p with { Z = p.Z + Bust(p) }) : trunk).Held(Hold).Sharp(1.3f);

        // Pushes the front forward by at most 1.15, at a height of 32.1 and from 1.8 off the
        // middle; in the middle it is 0.86. It fades to nothing 2.6 above and below.
        static float Bust(Vector3 p) => Step(0.5f, 2.2f, p.Z) * Step(2.6f, 0, Abs(p.Y - 32.1f)) * (0.86f + 0.29f * Step(0, 1.8f, Abs(p.X)));
    }

    /// <summary>
    /// The open lower end at 22.9 lies inside the glove, which starts at 23.9.
    /// </summary>
    private static Patch Arm() =>
        Upright(6,
            R(X - 1.3f, 35.8f, -0.1f), R(X - 0.45f, 35.3f, -0.1f, 1.5f, 1.5f), R(X - 0.1f, 33.8f, 0, 1.75f, 1.8f),
            R(X, 29.8f, 0, 1.35f, 1.5f), R(X, 27.3f, 0, 1.35f, 1.45f), R(X, 22.9f, 0, 0.82f, 0.92f))
            .Held(_arm).Pair();

    /// <summary>
    /// Held partly by the chest, so a shoulder piece follows a raised arm only in part.
    /// </summary>
    private static Grip Shoulder => Grip.Mix("Arm_R", "Chest", 0.45f);

    /// <summary>A shell on the shoulder; further ones lie under it, down the arm.</summary>
    private static Patch Pauldron(float size, int under)
    {
        // The shell is shaped round the origin, so that scaling and tilting work about its own
        // middle; only then is it moved to the shoulder. The one beneath has 0.86 of the size and
        // sits 1.9 lower.
        var shell = Upright(8, R(0, 2.2f, 0), R(0, 1.6f, 0, 1.7f, 1.8f), R(0, 0.3f, 0, 2.45f, 2.55f), R(0, -0.9f, 0, 2.7f, 2.75f));
        var tilt = Pose.Angles(new(0, 0, under == 0 ? -24 : -12));
        return shell.Formed(p => Vector3.Transform(p * size * (1 - 0.14f * under), tilt) + new Vector3(X + 0.2f + 0.2f * under, 34.7f - 1.9f * under, 0))
            .Held(under == 0 ? Shoulder : "Arm_R").Pair();
    }

    private static Patch Collar(float top, float wide) =>
        Upright(8, R(0, top, -0.6f, wide), R(0, 36.9f, -0.35f, 2), R(0, 35.8f, -0.2f, 3, 2.5f)).Held("Chest").Line();

    private static Patch Ruff() =>
        Upright(10, R(0, 37.2f, -0.4f, 1.4f), R(0, 37.9f, -0.6f, 3, 2.6f), R(0, 36.5f, -0.4f, 4.9f, 3.6f), R(0, 34.8f, -0.2f, 3.6f, 2.6f))
            .Formed(p => p with { Y = p.Y - 0.3f * p.Z - 0.2f }).Held("Chest");

    private Patch Belt() => Skirts.Belt(0.85f).Painted(s =>
    {
        // The larger of the two distances makes a rectangle, 2 wide and 1.5 high, with its middle
        // in front.
        float y = s.P.Y - 26.75f, buckle = Max(Abs(s.Round) - 1, Abs(y) - 0.75f);
        var strap = Leather(Outfit.Strap, s).Stitched(Abs(y) - 0.55f, s.Round, o.Trim).Stud(Repeat(s.Round, 2.6f), y, 0.2f, o.Trim);
        // Inside the frame, 0.33 in from its edge, the strap shows again, except within 0.12 of
        // the middle height, where the metal stays as the tongue.
        return strap.Layer(buckle, (o.Trim * (0.95f + 0.2f * y)).With(Outfit.Strap * 0.7f, Inside(buckle + 0.33f) * Inside(0.12f - Abs(y))));
    });

    private Patch Pouch() =>
        Upright(6, R(-3.4f, 26.3f, 2.2f), R(-3.5f, 26, 2.5f, 1.05f, 0.7f), R(-3.8f, 23.9f, 3, 1.25f, 0.9f), R(-3.8f, 23.2f, 2.8f)).Held("Pelvis")
        .Painted(s => Leather(Outfit.Strap, s).Layer(s.Down - 2.2f, Leather(Outfit.Strap * 1.3f, s)).Stud(s.Round, 2.1f - s.Down, 0.24f, o.Trim));

    /// <summary>
    /// The darker tone is strongest where the surface faces down or sideways.
    /// </summary>
    private Vector3 Bare(Spot s) => Skin.With(Skin * new Vector3(0.8f, 0.68f, 0.68f), 0.3f - 0.4f * s.N.Y + 0.25f * s.N.X * s.N.X);

    private Vector3 Muscles(Spot s)
    {
        // Chest is 0 on the curved lower edge of the breast muscles and negative below it.
        float x = Abs(s.P.X), chest = s.P.Y - 31.4f - 0.12f * (x - 1.8f) * (x - 1.8f);
        float grooves = Step(0.4f, 0, x) * Step(35.5f, 34, s.P.Y);
        float belly = Step(0.3f, 0, Abs(Repeat(s.P.Y, 1.3f))) * Step(2.2f, 1.4f, x) * Step(0, -0.5f, chest);
        // The back gets only the groove down the middle. In front, the shadow deepens up to the
        // chest line and breaks off just above it.
        if (s.P.Z > 0) grooves += Step(-0.9f, 0, chest) * Step(0.15f, 0, chest) + 0.6f * belly;
        return Bare(s).Shaded(0.4f * grooves);
    }

    /// <summary>
    /// The beads hang on a curve that is lowest in the middle at 32.6 and about 0.7 higher at x =
    /// 1.8. The factor 0.6 stretches them upward.
    /// </summary>
    private Vector3 Necklace(Vector3 under, Spot s) =>
        s.P.Z < 0 ? under : under.Stud(Repeat(s.P.X, 0.9f), (s.P.Y - 32.6f - 0.22f * s.P.X * s.P.X) * 0.6f, 0.36f, o.Trim);

    /// <summary>The left side lies over the right one, with a shirt under both.</summary>
    private Vector3 Wrapped(Vector3 c, Spot s, float half)
    {
        c = c.Shaded(0.45f * Step(29.5f, 27.5f, s.P.Y));
        // The back has no overlap, so it returns early with a roundel and a border along the neck.
        if (s.P.Z < -0.3f) return o.Border(Roundel(c, s), s, s.Down - half, s.Round, half);
        // Both measures are distances from slanting edges that cross in front at a height of 33.
        // The factor 0.87 is 1 / sqrt(1 + 0.56 * 0.56), which makes them true lengths; its
        // inverse, 1.15, turns height into length along the edge.
        float over = (s.P.X + (s.P.Y - 33) * 0.56f) * 0.87f, under = (-s.P.X + (s.P.Y - 33) * 0.56f) * 0.87f;
        // The shirt shows only where both measures are positive, as at x = 0, y = 35, where each
        // is 0.97. The upper edge is drawn last and so covers the lower one.
        if (over > 0) c = o.Border(c.With(Plain(Outfit.Linen, s).Seam(s.P.X + (s.P.Y - 35) * 0.56f, 0.5f), Inside(-under)), s, under, s.P.Y * 1.15f, half);
        return o.Border(c, s, over, s.P.Y * 1.15f, half);
    }

    /// <summary>For the back, which is what a player sees of himself.</summary>
    private Vector3 Roundel(Vector3 under, Spot s) =>
        under.With(o.Trim, 0.85f * Max(Inside(Abs(Length(s.P.X, s.P.Y - 32.6f) - 1.75f) - 0.12f),
            Scroll(s.P.X, s.P.Y - 32.6f, 1.4f) * Inside(Abs(s.P.X) - 1.4f)));

    /// <summary>
    /// The border is centred half above the hem and so ends exactly on it. The shading at the top
    /// is the shadow of the belt.
    /// </summary>
    private Vector3 Hemmed(Vector3 c, Spot s, float half) => o.Border(c.Shaded(0.55f * Step(2.6f, 0.8f, s.Down)), s, s.Left - half, s.Round, half);

    /// <summary>
    /// Each row of the pattern is shifted by 1.7 against the one above. It is absent at rank 0 and
    /// grows stronger with rank.
    /// </summary>
    private Vector3 Silk(Spot s) =>
        Cloth(o.Main, s, 0.8f).With(o.Trim, 0.14f * o.Rank * Scroll(s.Round + Round(s.Down / 3.4f) * 1.7f, Repeat(s.Down, 3.4f), 1.1f));

    private Vector3 Banner(Spot s, Vector3 colour)
    {
        // Edge is the distance to the nearest side or the hem, and y is 0 at 3 above the hem,
        // where the badge has its middle.
        float edge = Min((1 - Abs(s.U)) * s.Girth / 2, s.Left), x = Abs(s.Round), y = s.Left - 3, diamond = x + Abs(y) * 0.7f;
        // The robe's scroll starts 1.05 below that middle and grows upward with rank: it ends at
        // 1.05, 3.15 or 5.25 above.
        float badge = o.Cut switch
        {
            Cut.Plate => Inside(Min(Abs(diamond - 1) - 0.14f, diamond - 0.4f)),
            Cut.Robe => Scroll(y, s.Round, 0.95f) * Inside(Abs(y - 1.05f * o.Rank) - 1.05f * (o.Rank + 1)),
            _ => Inside(Abs(Repeat(y + Abs(Repeat(x, 1.6f)), 1.3f)) - 0.18f) * Inside(s.Left - 4.6f),
        };
        return Cloth(colour, s, 0.5f).With(o.Trim, badge).Layer(edge - 0.38f, Plain(o.Trim, s));
    }

    private Vector3 Laced(Spot s)
    {
        // The opening is 0.45 wide to either side up to a height of 32, then widens by 0.3 for
        // each unit: 1.35 at 35.
        float x = Abs(s.P.X), y = s.P.Y, opening = x - 0.45f - 0.3f * Max(0, y - 32);
        var c = Leather(o.Main, s).Seam(x - 2.6f - 0.12f * (y - 30)).Stitched(x - 2.25f - 0.12f * (y - 30), y, o.Trim).Shaded(0.45f * Step(29.5f, 27.5f, y));
        if (o.Rank > 0) c = c.Seam(Repeat(x + y, 1.7f), 0.35f).Seam(Repeat(x - y, 1.7f), 0.35f);
        if (s.P.Z > 0)
        {
            c = c.With(Cloth(o.Second, s), Inside(opening)).Band(opening - 0.15f, 0.16f, Plain(o.Trim, s));
            // The laces are crosses repeated every 1.1, kept near the middle and below 33.5. They
            // come after the shirt, or it would hide them.
            c = c.With(Outfit.Linen, Inside(Abs(Abs(Repeat(y, 1.1f)) - x * 0.7f) - 0.08f) * Inside(x - 0.8f) * Inside(y - 33.5f));
        }
        // Here x keeps its sign, so the sling crosses the body one way only. The factor 0.8 is 1 /
        // sqrt(1 + 0.75 * 0.75) and gives it an even width.
        float sling = (s.P.X - (y - 31.5f) * 0.75f) * 0.8f;
        return c.Band(sling, 0.5f, Leather(Outfit.Strap * 0.85f, s).Stud(sling, Repeat(y, 2.2f), 0.22f, o.Trim));
    }

    private Vector3 Breastplate(Spot s)
    {
        // Negative above the lower edge of the plate, which rises from 30.2 in the middle to 31.1
        // at x = 3. Strips begin at 31, so they run on under the plate.
        float x = Abs(s.P.X), y = s.P.Y, rim = 30.2f + 0.1f * x * x - y;
        var plate = Metal(o.Main, s).Seam(x, 0.35f) * (1 + 0.2f * Step(0.9f, 0.1f, x));
        if (o.Rank > 0) plate = plate.With(o.Trim, 0.8f * Scroll(x - 0.9f, y - 33.4f - 0.2f * x, 0.8f) * Inside(x - 3.5f));
        var c = o.Lames(s, 31 - y, 1.25f).Layer(rim, plate).Band(rim, 0.24f, Plain(o.Trim, s));
        // The boss is two discs, the smaller laid over the larger, and both grow with rank.
        return s.P.Z < 0 ? Roundel(c, s) : c.Stud(x, y - 32.6f, 0.75f + 0.15f * o.Rank, o.Trim).Stud(x, y - 32.6f, 0.45f + 0.12f * o.Rank, o.Second * 1.3f);
    }
}
