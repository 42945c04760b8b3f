/*
 * Draws and moves seven small characters over one shared set of joints: Root, with Top, Hem, Train
 * and Arm_R attached to it. Draw sets these at heights derived from Middle, then adds the patches
 * that the guise's own method yields, many of which name another joint to follow or blend several
 * through Bending. Take poses the shared joints for all guises, and its drift, 0 for those that
 * hop and 1 for those that float, picks between two ways of moving. The octopus alone adds joints,
 * its feelers, whose names and number Take has to match.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Creatures;

/// <summary>
/// The order carries meaning: Hops compares with Boulder, so a new guise placed before it hops and
/// one placed after it floats.
/// </summary>
public enum Guise { Toadstool, Scarecrow, Boulder, Lantern, Wisp, Octopus, Paper }

/// <summary>Things with a face and hardly any limbs, which hop or float: a root, a top that nods, a hem that trails, two arms.</summary>
public sealed record Sprite(Guise Guise) : Beast
{
    private static readonly Vector3 _straw = Rgb(0xE8C860), _lacquer = Rgb(0x3C2C34);

    public Eye Eye { get; init; } = new(0x402820, 1.4f);
    /// <summary>Of a lantern: 1 has eyes all over, 2 a roof and a train of small lanterns as well.</summary>
    public int Rank { get; init; }

    protected override float Stride => Guise == Guise.Boulder ? 20 : 14;

    private bool Hops => Guise <= Guise.Boulder;

    /// <summary>
    /// Height of Root, about which the whole figure turns. The patches are drawn at absolute
    /// heights, so this has to agree with them: the boulder's ball, for one, is centred at 10.5 as
    /// well.
    /// </summary>
    private float Middle => Guise switch { Guise.Toadstool => 6, Guise.Boulder => 10.5f, _ => 24 };

    protected override void Draw(Figure figure)
    {
        figure.Joint("Root", "", V(0, Middle, 0));
        figure.Joint("Top", "Root", V(0, Middle + 5, 0));
        figure.Joint("Hem", "Root", V(0, Middle - 5, 0));
        figure.Joint("Train", "Root", V(0, Middle, 0));
        // Only this arm is placed by hand, at positive x, while Take turns one for each of
        // Figure.Sides.
        figure.Joint("Arm_R", "Root", V(4, Middle + 2, 0));
        // The guise methods are iterators, so their bodies run only as the patches are read. The
        // octopus makes its feeler chains during that reading and hangs them from Hem, so the
        // joints above must be in place first.
        figure.Add("Root", Guise switch
        {
            Guise.Toadstool => Toadstool(),
            Guise.Scarecrow => Scarecrow(),
            Guise.Boulder => Boulder(),
            Guise.Lantern => Lantern(),
            Guise.Wisp => Wisp(),
            Guise.Octopus => Octopus(figure),
            _ => Paper(),
        });
    }

    protected override void Take(Figure figure, Pose pose, Act act, Moment now)
    {
        float fallen = act.Fallen, drift = Hops ? 0 : 1, sway = now.Beat(0.5f, 0.25f);
        float pitch = 20 * act.Lunge - 22 * act.Rear + drift * (8 * now.Moving + 12 * now.Running) + (1 - drift) * 8 * now.Step(0.5f);
        var hop = Hops ? now.Foot(0, 5).Way : V(0, 1.4f * now.Beat(0.5f) - 3 * act.Crouch, 0);
        // A running boulder rolls: one full turn as T goes from 0 to 1. This replaces the pitch
        // and hop worked out above, lunge and rear included.
        if (Guise == Guise.Boulder && now.Pace.Runs) (pitch, hop) = (360 * now.T, V(0, 0.6f, 0));
        pose.Turn("Root", V(pitch - (Guise == Guise.Toadstool ? 66 : 88) * fallen, 38 * act.Twist + 22 * act.Look, 3 * sway + 12 * fallen));
        // Max lets rearing lift the figure but keeps a negative Rear from pushing it down.
        pose.Shift = hop + V(0, 7 * act.Hop + 6 * Max(0, act.Rear), 10 * act.Lunge - 4 * fallen);
        pose.Turn("Top", V(16 * act.Nod + 10 * act.Crouch + 8 * now.Step(0.7f) + 14 * fallen, 0, 5 * now.Beat(0.5f, 0.45f)));
        // Multiplied by drift, so the hem of a hopping guise stays still.
        pose.Turn("Hem", drift * V(14 * now.Moving + 14 * now.Running + 9 * now.Beat(1) + 20 * act.Lunge, 0, 9 * now.Beat(0.5f, 0.5f)));
        pose.Face("Train", Pose.Angles(V(-88 * fallen, 25 * now.Beat(0.25f) + 70 * act.Twist + 40 * act.Lunge, 0)));
        // Comes before the arms and feelers are turned, so the pose handed over here does not yet
        // hold their angles.
        figure.Settle(pose, fallen);
        foreach (var (side, x) in Figure.Sides)
        {
            // The sign of arm picks the movement: -0.5 swings the arm 35 degrees about the upright
            // axis, 0.5 turns it 27.5 about the forward one. Multiplying by x mirrors both for the
            // other side.
            float arm = act.Arm(x);
            pose.Turn("Arm" + side, V(0, x * (70 * Min(0, arm) + 25 * now.Running + 15 * fallen),
                x * (55 * Max(0, arm) + 9 * now.Beat(1, 0.2f) + 14 * now.Step(0.5f))));
        }
        // The guise is tested in the loop's condition because no other guise has these joints. Six
        // feelers of three links match the chains made in Octopus.
        for (int i = 0; i < 6 && Guise == Guise.Octopus; i++)
            for (int link = 0; link < 3; link++)
            {
                // The phase moves on by 0.2 for each link and 0.3 for each feeler, so the curl
                // travels outwards and the feelers don't beat together.
                float curl = 13 * now.Beat(0.9f, 0.2f * link + 0.3f * i) - 28 * Abs(act.Right) + 16 * fallen;
                // The axis lies level and at right angles to the feeler's outward direction, so
                // each curls in its own upright plane. For i = 0, at 30 degrees, outwards is (0.5,
                // 0, 0.87) and the axis (0.87, 0, -0.5).
                pose.Turns[figure.Skeleton.Number($"Feeler{i}_{link}")] =
                    Quaternion.CreateFromAxisAngle(V(float.CosPi((i + 0.5f) / 3), 0, -float.SinPi((i + 0.5f) / 3)), float.DegreesToRadians(curl));
            }
    }

    /// <summary>
    /// Spreads a tall body over three joints by height: with Middle at 24 the marks are 36, 24 and
    /// 12. They are absolute heights, so it suits only patches drawn in place.
    /// </summary>
    private Grip Bending(Vector3 p) => Grip.Between(p.Y, (Middle + 12, "Top"), (Middle, "Root"), (Middle - 12, "Hem"));

    /// <summary>Eyes at a height, with a mouth below: a smile, or a scowl under a frown.</summary>
    private Vector3 Face(Vector3 under, Spot s, float apart, float y)
    {
        // Only the front gets a face; otherwise the same features would show on the back, as the
        // tests below look at X and Y alone.
        if (s.N.Z <= 0) return under;
        // Taking X without its sign draws both halves at once. The value below is 0 at 1.6 eye
        // radii under the eyes and negative further down.
        float x = Abs(s.P.X), below = s.P.Y - y + Eye.Radius * 1.6f, wide = apart * 0.5f;
        if (Eye.Frown <= 0 && !Eye.Glows) under = under.With(Rgb(0xF08080), 0.6f * Blot(x - apart * 1.45f, below - 0.4f, 1.6f, 1));
        // The greater of two distances keeps what lies inside both shapes. A smile is the half of
        // an ellipse under the line below = 0; for a scowl the ellipse sinks by 1 and only the
        // part above -0.9 stays, which arches upwards.
        float mouth = Max(Length(x / wide, (below + (Eye.Frown > 0 ? 1 : 0)) / 1.2f) - 1, Eye.Frown > 0 ? -below - 0.9f : below);
        return Eye.Before(under, s, apart, y).With(Eye.Glows ? Rgb(Eye.Iris) : Gullet * 0.55f, Inside(mouth));
    }

    /// <summary>
    /// The pairs are height and radius, from the top down, with radius 0 closing both ends. It is
    /// built around the origin, so each user has to place it.
    /// </summary>
    private static Patch Drop() => Turned(6, (2.8f, 0), (0.8f, 0.8f), (-0.5f, 1.2f), (-1.4f, 0));

    private IEnumerable<Patch> Toadstool()
    {
        // The stalk bends between Root and Top, so its upper end goes along when the cap nods.
        yield return Turned(12, (17, 3.8f), (12, 5.2f), (6, 6.6f), (2, 5.6f), (0.8f, 0)).Painted(s => Face(Plain(Coat.Pale, s), s, 2.5f, 9.6f)).Sharp(1.7f)
            .Held(p => Grip.Between(p.Y, (16, "Top"), (8, "Root")));
        // The last two pairs fold the rim inwards to an opening of radius 3, which the thicker
        // stalk fills.
        yield return Turned(16, (10, 0), (9, 4.6f), (5.6f, 9), (1.4f, 11.4f), (0, 10.2f), (1, 3)).Painted(s =>
        {
            if (s.N.Y < -0.5f) return (Coat.Pale * 0.85f).Seam(Repeat(s.Round, 2) * 0.5f, 0.5f);
            // Two rows of spots, 5 and 12 down from the crown, with 4 and 7 spots. The count has
            // to stay a float: as integers 2 / 4 would be 0.
            float ring = s.Down < 8.4f ? 5 : 12, spots = ring == 5 ? 4 : 7;
            // Distance to the nearest spot's middle: the offset in U becomes a length through PI
            // times the radius there, so spots stay round. At radius 5 an offset of 0.1 is 1.57,
            // still inside the 1.9 used below.
            float spot = Length(Repeat(s.U + 0.1f, 2 / spots) * PI * Length(s.P.X, s.P.Z), s.Down - ring);
            return Coat.Glossy(Coat.Main.With(Coat.Dark, Step(6, 0, s.P.Y)), s).Layer(spot - 1.9f, Plain(Ivory, s));
        }).Placed(V(0, 14.6f, -0.4f), 1, V(-12, 0, 0)).Held("Top");
        yield return Ball(V(3.2f, 1.3f, 2.6f), V(2.2f, 1.4f, 3)).Tinted(Coat.Dark).Pair();
        yield return Leaf(V(5, 7.6f, 0.5f), V(9.8f, 5.4f, 2), 1.4f, Vector3.UnitZ, 1, widest: 0.75f).Tinted(Coat.Pale).Held("Arm_R").Pair();
    }

    private IEnumerable<Patch> Scarecrow()
    {
        yield return Upright(10, R(0, 30, 0), R(0, 28.5f, 0, 4.6f, 3), R(0, 21, 0, 4, 3), R(0, 14, 0, 6.4f, 4.6f)).Line()
            .Painted(s => Shirt(s).Layer(Max(Abs(s.P.X - 2), Abs(s.P.Y - 17.5f)) - 1.6f, Coat.Accent).Band(s.P.Y - 21.5f, 0.6f, _straw));
        yield return Turned(6, (20, 1), (1, 0.9f), (0, 0)).Painted(s => Wood(Coat.Dark, s));
        yield return Ball(V(0, 34.4f, 0.4f), V(5.6f, 5.2f, 5.2f), 10).Sharp(1.8f).Held("Top").Painted(s =>
        {
            var sack = Eye.Before(Cloth(Coat.Pale, s, 0.5f), s, 2.3f, 35);
            // Zero along a curve whose ends turn up: height 31.4 in the middle and 31.8 at x = 2.
            float grin = s.P.Y - 31.4f - 0.1f * s.P.X * s.P.X;
            // A thin line along the grin, crossed every 1.2 by stitches that reach 0.6 above and
            // below it.
            return s.N.Z > 0.4f ? sack.With(Ink, Max(Inside(Abs(grin) - 0.14f), Inside(Abs(grin) - 0.6f) * Inside(Abs(Repeat(s.P.X, 1.2f)) - 0.1f))) : sack;
        });
        yield return Turned(12, (7.5f, 0), (3.4f, 3.6f), (1, 5.4f), (-0.4f, 10), (0, 4)).Painted(s => Wood(_straw, s).Band(s.P.Y - 2, 0.7f, Coat.Accent))
            .Placed(V(0, 38, -0.4f), 1, V(-14, 0, 9)).Held("Top");
        yield return Hoop(3, 1.4f, 0.9f).Tinted(Coat.Accent).Placed(V(0, 29.4f, 0.2f));
        yield return Hose(8, R(2, 27, 0, 2.1f), R(8, 26.6f, 0, 2.1f), R(13, 26.2f, 0, 2.9f), R(12.6f, 26.2f, 0)).Painted(Shirt).Held("Arm_R").Pair();
        for (int i = 0; i < 5; i++)
        {
            // The angles 18, 54, 90, 126 and 162 degrees all have a positive x, so pairing
            // completes the ring without doubling a straw on the midline.
            var round = V(float.SinPi(0.1f + 0.2f * i), 0, float.CosPi(0.1f + 0.2f * i));
            yield return Leaf(V(12, 26.2f, 0), V(18.5f - Abs(i - 2) * 0.7f, 22 + 1.9f * i, i % 2 * 3 - 1), 0.8f, Vector3.UnitZ, 0.6f)
                .Tinted(_straw).Held("Arm_R").Pair();
            yield return Leaf(round * 3 + V(0, 16, 0), round * 6.5f + V(0, 8.5f + i % 2 * 1.5f, 0), 1.3f, round).Tinted(_straw).Pair();
        }

        Vector3 Shirt(Spot s) => Cloth(Coat.Main, s).Seam(Repeat(s.Down, 2.6f) * 0.4f, 0.25f).Seam(Repeat(s.Round, 2.6f) * 0.4f, 0.25f);
    }

    private IEnumerable<Patch> Boulder()
    {
        // The noise has to scale p while the ball is still centred on the origin; only then is it
        // raised to 10.5, the height about which it rolls.
        yield return Ball(default, new(10.6f), 14).Formed(p => V(0, 10.5f, 0) + p * (0.9f + 0.18f * Value(p.X * 0.25f + p.Y * 0.2f, p.Z * 0.25f - p.Y * 0.15f)))
            .Painted(s => Face(Coat.Paint(s), s, 3.9f, 12)).Sharp(1.4f);
        yield return Rock(default, V(3.2f, 1.1f, 1.6f)).Painted(Coat.Paint).Placed(V(4, 14.6f, 8.2f), 1, V(0, 22, 18)).Pair();
        yield return Rock(V(13.4f, 7, 3), V(3.2f, 3.5f, 3.6f), 8).Painted(Coat.Paint).Held("Arm_R").Pair();
        // Each horn is modelled upright over the origin and then tipped about the boulder's
        // middle, from 15 to 83 degrees backwards, leaning 25 to either side by turns. Its base at
        // 8.5 is inside the ball's radius of 10.6.
        for (int i = 0; i < 5; i++)
            yield return Horn(2, V(0, 8.5f, 0), V(0, 11.6f, 0), V(0, 14, 0)).Tinted(Coat.Dark, Rgb(Eye.Iris))
                .Placed(V(0, 10.5f, 0), 1, V(-15 - 17 * i, 0, i % 2 * 50 - 25));
    }

    private IEnumerable<Patch> Lantern()
    {
        // Both ends are left open at radius 4; the lids at 34 and 14, of radius 4.8, cover them.
        yield return Turned(14, (33.5f, 4), (30.5f, 7.8f), (24, 9.6f), (17.5f, 7.8f), (14.5f, 4)).Sharp(1.5f).Painted(s =>
        {
            var paper = Glow(s);
            if (Rank > 0)
            {
                // Eight eyes to a row, and each row is shifted by a sixteenth of the girth, half
                // the gap, so that rows interlock.
                float row = Round((s.P.Y - 24) / 5.4f), x = Repeat(s.Round + row * s.Girth / 16, s.Girth / 8);
                // Keeps three rows, at heights 18.6, 24 and 29.4, and leaves a strip at the front
                // free for the large eye and the mouth, except above 30.
                if (Abs(row) < 2 && (Abs(s.U) > 0.17f || s.P.Y > 30))
                    paper = (Eye with { Radius = 1.5f, Frown = 0.4f }).Over(paper, x, s.P.Y - 24 - row * 5.4f);
            }
            if (s.N.Z <= 0) return paper;
            // A mouth with a zigzag edge: half its height is 1.8 at x = 0 and about 1.04 at x =
            // 0.9, then 1.8 less the taper again at the next peak. The second term ends it at 5.4
            // to each side.
            float gape = Max(Abs(s.P.Y - 19.4f - 0.06f * s.P.X * s.P.X) - 1.4f + 0.045f * s.P.X * s.P.X + 0.8f * Abs(Repeat(s.P.X, 1.8f)) - 0.4f,
                Abs(s.P.X) - 5.4f);
            return Eye.Over(paper, Abs(s.P.X), s.P.Y - 26).With(_lacquer, Inside(gape));
        });
        yield return Lid(34);
        yield return Lid(14);
        yield return Leaf(V(0, 19.4f, 7.4f), V(0.6f, 12, 12), 2, Vector3.UnitZ, 0.25f, V(0, 2, 1.8f), 0.65f).Tinted(Rgb(0xF06878));
        yield return Turned(6, (13, 0.3f), (10.5f, 0.4f), (9.6f, 1.3f), (4, 1.7f), (4.4f, 0)).Painted(s => Wood(Coat.Accent, s)).Held("Hem");
        // Ranks below 2 get a handle and two flames and stop here; the roof and the train that
        // follow are for rank 2 and up.
        if (Rank < 2)
        {
            yield return Hose(4, R(3.6f, 35, 0, 0.45f), R(2.8f, 38.6f, 0, 0.45f), R(0, 40, 0, 0.45f), R(-2.8f, 38.6f, 0, 0.45f), R(-3.6f, 35, 0, 0.45f))
                .Tinted(Gold).Held("Top");
            yield return Drop().Painted(s => Flame(Coat.Main, s.V * 1.2f)).Placed(V(14, 23, 2), 1.8f).Held("Arm_R").Pair();
            yield break;
        }
        yield return Turned(12, (45, 0), (41.5f, 1.4f), (37, 6), (34.6f, 12), (35.4f, 14), (33.6f, 11), (34, 3))
            .Painted(s => Plain(Coat.Dark, s).Seam(Repeat(s.Round, 3) * 0.4f)
                .With(Gold, Max(Step(12.4f, 12.8f, Length(s.P.X, s.P.Z)), Step(41, 41.5f, s.P.Y)))).Held("Top");
        for (int i = 0; i < 3; i++)
        {
            // Places the small lanterns 18 from the axis at about 49, 103 and 157 degrees, so a
            // turn of Train carries them round the body.
            var at = V(18 * float.SinPi(0.27f + 0.3f * i), 21 + i % 2 * 7, 18 * float.CosPi(0.27f + 0.3f * i));
            yield return Turned(8, (4, 0), (3.4f, 1.7f), (0, 3.2f), (-3.4f, 1.7f), (-6.5f, 0))
                .Painted(s => Abs(s.P.Y) > 2.9f ? Gold : Flame(Coat.Accent, 0.9f - Abs(s.P.Y) / 3).Seam(Repeat(s.P.Y, 1), 0.2f))
                .Placed(at).Held("Train").Pair();
        }

        Vector3 Glow(Spot s) => Coat.Main.With(Coat.Pale, Step(9, 0, Abs(s.P.Y - 23.5f)) * (0.45f + 0.55f * Abs(s.N.Z))).Seam(Repeat(s.P.Y, 1.8f), 0.3f);

        Patch Lid(float y) => Turned(10, (1.4f, 0), (1.2f, 4.8f), (-1.2f, 4.8f), (-1.4f, 0))
            .Painted(s => Plain(_lacquer, s).Band(s.P.Y, 0.3f, Gold)).Placed(V(0, y, 0));
    }

    private IEnumerable<Patch> Wisp()
    {
        yield return Upright(12, R(0, 43, -4), R(0, 38, -0.8f, 2.6f), R(0, 33, 0, 6.4f), R(0, 28, 0, 7.6f),
            R(0, 22, 0, 6), R(0, 15, -1.5f, 3.8f), R(0, 9.5f, -5, 1.9f), R(0, 8, -11))
            .Held(Bending).Sharp(1.5f).Painted(s =>
            {
                // Grain shifts the height at which the colour changes, so the border is ragged
                // instead of a level ring.
                var body = Coat.Paint(s, -1, 0.12f * (19 - s.P.Y)).With(Tongue(Step(34, 43, s.P.Y)), Step(34, 37, s.P.Y + 3 * Grain(s, 0.4f, 0.1f, 1) - 1.5f));
                if (Eye.Glows) body = body.With(Tongue(Step(16, 7, s.P.Y)), Step(17, 13, s.P.Y + 7 * Grain(s, 0.5f, 0.15f, 2) - 3));
                if (s.N.Z > 0) body = body.With(Eye.Glows ? Ink : Coat.Pale, Step(1, 0.8f, Length(s.P.X / 6, (s.P.Y - 28.4f) / 4.8f)) * 0.9f);
                // The face goes on last, over the patch just painted, or that would hide it.
                return Face(body, s, 2.8f, 29.4f);
            });
        yield return Hose(6, R(4, 24, 0, 2), R(8.5f, 23, 2, 2), R(11, 21.5f, 5, 1.7f), R(11.5f, 18.5f, 7.5f))
            .Tinted(Coat.Main, Tongue(0.5f)).Held("Arm_R").Pair();
        for (int i = 0; i < 3; i++)
        {
            var drop = V(11 - 2.5f * i, 33 - 9 * i + i % 2 * 13, -3 - 2 * i);
            yield return Leaf(V(5 - i, 31, -2 * i), V(9 - 2 * i, 39, -3 - 3 * i), 2, Vector3.UnitZ, 0.7f, V(1, -1, 0), 0.35f)
                .Tinted(Coat.Main, Tongue(0.7f)).Held("Top").Pair();
            yield return Drop().Painted(s => Tongue(s.V)).Placed(drop).Held("Train").Pair();
        }

        // Share runs from the body's colour to its tip; a glowing wisp takes flame colours here,
        // any other a plain blend.
        Vector3 Tongue(float share) => Eye.Glows ? Flame(Coat.Accent, share) : Coat.Main.With(Coat.Pale, share);
    }

    private IEnumerable<Patch> Octopus(Figure figure)
    {
        // Markings are kept to heights above 29, clear of the eyes at 25.6.
        yield return Upright(12, R(0, 41, -3), R(0, 39, -2.5f, 6), R(0, 33, -1.5f, 9.2f), R(0, 26, 0, 7.6f), R(0, 21, 0, 6.8f), R(0, 18.5f, 0))
            .Held(Bending).Sharp(1.4f)
            .Painted(s => Eye.Before((s.P.Y > 29 ? Coat : Coat with { Marking = Marking.None }).Paint(s), s, 3.7f, 25.6f));
        yield return Lying(8, R(0, 22.4f, 5.5f, 1.2f), R(0, 22, 9, 1.7f), R(0, 22, 8)).Tinted(Coat.Main, Coat.Pale);
        yield return Leaf(V(7, 34, -2), V(14, 37, -3), 3, Vector3.UnitZ, widest: 0.6f).Tinted(Coat.Main, Coat.Accent).Held("Top").Pair();
        for (int i = 0; i < 6; i++)
        {
            // The six directions go all the way round, so feelers are not paired as the arms of
            // other guises are.
            var outwards = V(float.SinPi((i + 0.5f) / 3), 0, float.CosPi((i + 0.5f) / 3));
            // Four points make the three links that Take curls; the horn's extra point beyond them
            // turns the tip upwards.
            Vector3[] path = [outwards * 4 + V(0, 21.5f, 0), outwards * 7.5f + V(0, 14, 0), outwards * 10 + V(0, 7.5f, 0), outwards * 15 + V(0, 7, 0)];
            yield return Horn(2.7f, [.. path, outwards * 16 + V(0, 11, 0)]).Held(figure.Chain($"Feeler{i}_", "", "Hem", path)).Sharp(0.7f)
                .Painted(s => Coat.Paint(s, -0.3f - s.N.Y, -1));
        }
    }

    private IEnumerable<Patch> Paper()
    {
        // The last ring sits higher than the one before, so the skirt closes inside itself.
        yield return Upright(8, R(0, 31, 0, 2, 0.5f), R(0, 28.5f, 0, 5, 1), R(0, 21, 0, 3.8f, 1), R(0, 13, 0, 6.4f, 0.7f), R(0, 15, 0))
            .Held(Bending).Sharp(1.3f).Painted(s =>
        {
            // Limits the script to heights from 13.3 to 19.7, below the sash at 21.5.
            float script = Scroll(s.P.Y, s.P.X, 1.5f) * Inside(Abs(s.P.Y - 16.5f) - 3.2f);
            return Folded(s).With(Coat.Accent, script).Band(s.P.Y - 21.5f, 1, Coat.Accent)
                .With(Coat.Accent, Inside(Abs(s.P.Y - 24.5f - 1.4f * Abs(s.P.X)) - 0.5f));
        });
        yield return Ball(V(0, 35.4f, 0), V(5.6f, 5.2f, 1.3f), 12).Held("Top").Sharp(1.7f)
            .Painted(s => Face(Coat.Pale, s, 2.3f, 35.2f).With(Coat.Accent, Inside(Length(s.P.X, s.P.Y - 38.2f) - 0.8f)));
        yield return Leaf(V(0, 39.4f, 0), V(0, 48, -2), 3.4f, Vector3.UnitZ, 0.4f, widest: 0.6f).Tinted(Coat.Dark).Held("Top");
        yield return Straight(Vector3.UnitX, Vector3.UnitY, 4, R(3, 27, 0, 0.6f, 2), R(9, 25.4f, 0, 0.8f, 3.8f),
            R(15, 23.6f, 0, 0.4f, 5.8f), R(15.1f, 23.6f, 0))
            .Painted(s => Folded(s).Band(s.P.X - 13.4f, 0.5f, Coat.Accent)).Held("Arm_R").Pair();
        yield return Leaf(V(3, 15, 0), V(4.4f, 4, -1), 2.6f, Vector3.UnitZ, widest: 0.3f).Tinted(Coat.Pale, Coat.Main).Held("Hem").Pair();
        // Two slips on each side, at heights 36 and 13, tilted 20 degrees in opposite directions.
        for (int i = 0; i < 2; i++)
            yield return Upright(4, R(0, 3.5f, 0, 1.5f, 0.1f), R(0, -3.5f, 0, 1.5f, 0.1f)).Painted(s => Gold.With(Coat.Accent, Scroll(s.P.Y, s.P.X, 0.9f)))
                .Placed(V(13 - 3 * i, 36 - 23 * i, -4), 1, V(0, 0, 40 * i - 20)).Held("Train").Pair();

        Vector3 Folded(Spot s) => Coat.Pale.With(Coat.Main, 0.6f * Step(0.8f, 1, Abs(s.N.X)) + 0.25f * Grain(s, 0.3f, 0.1f, 2));
    }
}
