/*
 * Draws and moves low animals on three or four pairs of jointed legs. Draw sets up the joints
 * Root, Belly and Head, hands over to the method for the kind, and adds the legs; Take poses those
 * joints for one moment of an act. The two are tied together by joint names alone (Claw, Pincer,
 * Leg0_ and so on), so a name changed in one must change in the other. The fangs of spiders and
 * beetles use the name Claw as well, which lets one loop move them and the claws of crabs.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Creatures;

public enum Crawler { Crab, Spider, Beetle }

/// <summary>Crabs, spiders and beetles: a low body on jointed legs, with claws or fangs in front.</summary>
public sealed record ManyLegs(Crawler Kind) : Beast
{
    /// <summary>
    /// The height of the three body joints and the base for the hips and the spider's body. The
    /// shells of crab and beetle are written with fixed heights and do not follow a change here.
    /// </summary>
    private const float Height = 8;

    public Eye Eye { get; init; } = new(0x302028, 1.7f, White: 0.35f);
    /// <summary>The size of a crab's right claw, a spider's belly or a beetle's horn.</summary>
    public float Pride { get; init; } = 1;
    /// <summary>The length of the thorns on its back.</summary>
    public float Thorns { get; init; }
    /// <summary>
    /// Has an effect on crabs only.
    /// </summary>
    public bool Crowned { get; init; }

    protected override float Stride => Kind == Crawler.Spider ? 9 : 7;

    /// <summary>
    /// Shared by Draw and Take, so that the legs posed are the legs drawn.
    /// </summary>
    private int Pairs => Kind == Crawler.Spider ? 4 : 3;

    protected override void Draw(Figure figure)
    {
        // Root comes first because the other joints name it as their parent.
        figure.Joint("Root", "", V(0, Height, 0));
        figure.Joint("Belly", "Root", V(0, Height, -3));
        figure.Joint("Head", "Root", V(0, Height, 4));
        if (Kind == Crawler.Crab) DrawCrab(figure);
        else if (Kind == Crawler.Spider) DrawSpider(figure);
        else DrawBeetle(figure);
        for (int i = 0; i < Pairs; i++) DrawLeg(figure, i);
    }

    protected override void Take(Figure figure, Pose pose, Act act, Moment now)
    {
        float fallen = act.Fallen;
        // A full fall rolls the body by 172 degrees, nearly onto its back.
        pose.Turn("Root", V(-26 * act.Rear + 6 * act.Nod, 18 * act.Twist + 3 * now.Step(), 172 * fallen + 2.5f * now.Step(0.25f)));
        // The sine lifts the body by 9 in the middle of a fall and by nothing at its start and
        // end, which gives it room to roll over.
        pose.Shift = V(0, 2 * act.Hop - 2.2f * act.Crouch + 2 * Max(0, act.Rear) + 0.3f * now.Beat(0.75f) + 9 * Sin(PI * fallen), 4.5f * act.Lunge);
        // The factor of 0 keeps crabs and beetles from pitching the belly; a spider's breathes,
        // and lifts as it rears.
        pose.Turn("Belly", V((Kind == Crawler.Spider ? 1 : 0) * (3 * now.Beat(0.75f, 0.2f) + 22 * act.Rear - 22 * fallen), 3 * now.Step(0.2f), 0));
        pose.Turn("Head", V(Kind == Crawler.Beetle ? 22 * act.Nod + 45 * fallen : 6 * act.Nod, 12 * act.Look, 0));
        figure.Settle(pose, fallen);
        foreach (var (side, x) in Figure.Sides)
        {
            // The jaws never rest quite still: a slow beat opens them a little until act.Jaw asks
            // for more.
            float arm = act.Arm(x), open = Max(act.Jaw, 0.25f + 0.25f * now.Beat(1.2f, x / 4));
            // A crab swings its claws with the arms of the act. The others have fangs on these
            // joints, which spread with the jaw, mirrored by the sign of x.
            pose.Turn("Claw" + side, Kind == Crawler.Crab
                ? V(-48 * Max(0, arm) - 8 * Min(0, arm) - 14 * now.Running + 4 * now.Beat(0.5f, x / 4) + 30 * fallen, x * 24 * arm, 0)
                : V(-30 * open, x * 25 * open, 0));
            if (Kind == Crawler.Crab) pose.Turn("Pincer" + side, V(-38 * open, 0, 0));
            for (int i = 0; i < Pairs; i++)
            {
                // Neighbouring legs and opposite legs step about half a cycle apart, and 0.05 per
                // pair makes a ripple. On the right the phases are 0, 0.55, 0.1 and on the left
                // 0.5, 0.05, 0.6.
                var (way, _) = now.Foot((i + (x > 0 ? 0 : 1)) % 2 * 0.5f + 0.05f * i, 2.6f);
                // Only the front pair joins in a blow: a spider raises it by the full 13, the
                // others by a fifth of that.
                float raised = i == 0 ? Step(0.2f, 1, arm) * (Kind == Crawler.Spider ? 1 : 0.2f) : 0;
                // An offset from the foot's resting place that draws the legs in when dead. A foot
                // resting at x 10, z 5 gets -5 and -2 and ends at x 5, z 3. The i % 2 keeps
                // neighbours from curling to the same height.
                var curled = figure.Skeleton.PlaceOf($"Leg{i}_2{side}") * V(-0.5f, 0, -0.4f) + V(0, -2 + i % 2, 0);
                figure.Stand(pose, $"Leg{i}_", side, way + V(0, 13, 2) * raised + V(0, 0, i == 0 ? 3 * Max(0, act.Lunge) : 0) + curled * fallen, 0, fallen);
            }
        }
    }

    private void DrawLeg(Figure figure, int i)
    {
        bool spider = Kind == Crawler.Spider;
        // Degrees are counted from straight ahead towards the side: a crab's legs stand at 82, 109
        // and 136, a spider's at 38, 71, 104 and 137.
        float degrees = Kind == Crawler.Crab ? 82 + 27 * i : spider ? 38 + 33 * i : 55 + 38 * i, reach = spider ? 17 : 10.5f, girth = spider ? 1.15f : 1.3f;
        var outwards = V(float.SinPi(degrees / 180), 0, float.CosPi(degrees / 180));
        var hip = outwards * (Kind == Crawler.Crab ? 6.5f : 4) + V(0, Height - 1.2f, spider ? 1 : 0);
        // The knee lies above the hip, much more so on a spider, and the toe is put on the ground
        // whatever Height is.
        Vector3 knee = hip + outwards * reach * 0.52f + V(0, spider ? 8 : 3, 0), toe = (hip + outwards * reach) with { Y = 0 }, ankle = toe + V(0, 0.8f, 0);
        var grip = figure.Chain($"Leg{i}_", "_R", "Root", hip, knee, ankle, toe);
        var leg = Tube(Vector3.Cross(outwards, Vector3.UnitY), 6, At(hip, girth * 0.8f),
            At(Vector3.Lerp(hip, knee, 0.75f), girth * 1.05f), At(knee + outwards * 0.6f, girth),
            At(Vector3.Lerp(knee, toe, 0.5f) + outwards * 1.1f, girth * 0.85f), At(toe, 0));
        // Below height 1 the chain's own grip is overruled, so the pointed tip goes with joint 1
        // of the leg.
        figure.Add(leg.Held(p => p.Y < 1 ? $"Leg{i}_1_R" : grip(p)).Pair().Painted(s =>
        {
            float bands = Inside(Abs(Repeat(s.V - 0.42f, 0.27f)) - 0.03f, 0.01f);
            return Coat.Grained((Kind == Crawler.Crab ? Coat.Main : Coat.Dark).With(spider ? Coat.Accent : Coat.Pale, bands * 0.8f)
                .With(Coat.Dark, Step(0.8f, 0.95f, s.V)), s);
        }));
    }

    private void DrawCrab(Figure figure)
    {
        var shell = Upright(14, R(0, 14, -0.5f), R(0, 13, -0.5f, 5.6f, 4.6f), R(0, 10.4f, 0, 9.6f, 7.4f),
            R(0, 8.6f, 0, 10.2f, 7.8f), R(0, 5.6f, 0, 7.4f, 6), R(0, 4.4f, 0));
        figure.Add("Root", shell.Sharp(1.3f).Painted(s =>
        {
            var colour = Coat.Paint(s, 0.8f * (8.4f - s.P.Y), s.N.Y - 0.9f).Seam(s.P.Y - 8.5f, 0.5f);
            if (s.N.Y < -0.6f) colour = colour.Seam(Repeat(s.P.Z, 2.2f), 0.35f);
            // The sign bends the mouth: at x = 2 it lies at 10.06 for a friendly crab and at 9.18
            // for one whose eyes frown.
            float smile = s.P.Y - 9.5f - (Eye.Frown > 0 ? -0.08f : 0.14f) * s.P.X * s.P.X;
            return s.N.Z > 0 ? colour.With(Ink, Inside(Abs(smile) - 0.18f) * Inside(Abs(s.P.X) - 2)) : colour;
        }));
        figure.Add("Head", Hose(4, R(2.6f, 11, 4.4f, 0.9f), R(3.1f, 15, 5.2f, 0.7f)).Tinted(Coat.Main).Pair(),
            Ball(V(3.2f, 16, 5.4f), new(2.1f), 8).Painted(s => Eye.Before(Coat.Glossy(Coat.Main, s), s, 3.2f, 16)).Sharp(2).Pair());
        for (int i = 0; i < 3; i++)
        {
            // Points read from the shell's surface, so the spikes follow when its rings change.
            // The root is pulled in to 0.9 to hide it inside the shell.
            var rim = shell.At(0.31f - 0.07f * i, 2.6f);
            figure.Add("Root", Horn(1.1f, rim * V(0.9f, 1, 0.9f), rim * V(1.22f, 1.14f, 1.22f)).Tinted(Coat.Main, Coat.Pale).Pair());
            var top = shell.At(0.3f - 0.115f * i, 1.25f);
            if (Thorns > 0)
                figure.Add("Root", Horn(1.5f, top - V(0, 0.8f, 0), top + V(top.X / 12, 1, top.Z / 12) * Thorns).Tinted(Coat.Dark, Coat.Pale).Pair());
        }
        if (Crowned) figure.Add("Root", Crown().Select(patch => patch.Placed(V(0, 15, -1.2f), 1.3f, V(-8, 0, 0))));
        figure.Joint("Claw_R", "Root", V(7, 7.5f, 4));
        figure.Joint("Pincer_R", "Claw_R", V(10.5f, 9.6f, 12));
        // The claws are drawn one by one and not as a pair, because Pride enlarges just the right
        // one.
        DrawClaw(figure, "_R", 1, Pride);
        DrawClaw(figure, "_L", -1, 1);
    }

    private void DrawClaw(Figure figure, string side, float x, float size)
    {
        var wrist = V(x * 11.5f, 8, 8.5f);
        figure.Add("Claw" + side, Hose(6, R(x * 6.5f, 7.5f, 3.5f, 1.3f), R(x * 11, 6.8f, 5.5f, 1.6f), At(wrist, 1.3f)).Painted(Coat.Paint));
        figure.Add("Claw" + side, Set(Lying(8, R(0, 0, -1), R(0, 0, 0.4f, 2, 2.5f), R(0, 0, 3.2f, 2.5f, 3.4f), R(0, -1.6f, 6, 1.5f, 1.6f), R(0, -0.4f, 9.6f))));
        figure.Add("Pincer" + side, Set(Lying(6, R(0, 1.2f, 2.6f, 1.4f, 1.5f), R(0, 2.5f, 6, 1.3f, 1.4f), R(0, 0.4f, 10))));

        // The claw is built round its own origin and scaled about the wrist, so a large one stays
        // on its arm. Its colours are set before placing and so use unscaled measures: the pale
        // tip begins near z 7.4 at whatever size.
        Patch Set(Patch patch) => patch.Painted(s => Coat.Paint(s, Max(-0.7f - s.N.Y, 0.2f * (s.P.Z - 7.4f)), s.N.Y - 0.9f))
            .Placed(wrist, size, V(-10, -x * 22, 0));
    }

    private static IEnumerable<Patch> Crown() => Enumerable.Range(0, 6)
        .Select(i => Leaf(V(0, 1, 2.9f), V(0, 6, 4.1f), 1.2f, Vector3.UnitZ, 0.35f, widest: 0.3f).Placed(default, 1, V(0, 60 * i, 0)))
        .Append(Turned(10, (2.2f, 3.2f), (0, 2.9f), (-1.5f, 3.1f)).Line()).Select(patch => patch.Painted(s => Coat.Glossy(Gold, s)));

    private void DrawSpider(Figure figure)
    {
        var belly = Lying(12, R(0, 0, -9), R(0, 0, -6.6f, 4.6f, 4.3f), R(0, 0, -1.5f, 7.4f, 6.8f), R(0, 0, 4, 5.8f, 5.4f), R(0, 0, 7));
        figure.Add("Belly", belly.Painted(s =>
        {
            // Stripes 4 apart that slant with the distance from the middle. Their half width
            // shrinks from 1.1 at x = 0 to nothing at 5.5, and the 2 - s.P.Y below confines them
            // to the upper side.
            float chevron = Abs(Repeat(s.P.Z - 0.7f * Abs(s.P.X), 4)) - 1.1f + 0.2f * Abs(s.P.X);
            return Coat.Paint(s).Layer(Max(chevron, 2 - s.P.Y), Coat.Glossy(Coat.Accent, s));
        }).Placed(V(0, Height + 4 * Pride, -3 - 6 * Pride), Pride, V(20, 0, 0)));
        figure.Add("Root", Ball(V(0, Height, 1), V(5, 3.8f, 5.5f), 8).Painted(Coat.Paint));
        // The small eyes drop the frown and are painted over the result of the main ones, from the
        // innermost call outwards.
        var small = Eye with { Radius = 0.62f, Frown = 0 };
        figure.Add("Head", Ball(V(0, Height + 1.6f, 6.4f), V(4.4f, 3.8f, 3.8f), 10).Sharp(2.2f)
            .Painted(s => small.Before(small.Before(Eye.Before(Coat.Paint(s), s, 1.7f, Height + 1.7f), s, 1, Height + 4), s, 3, Height + 3.5f)));
        DrawFangs(figure, V(1.6f, Height - 0.4f, 8.6f));
    }

    private void DrawBeetle(Figure figure)
    {
        var back = Upright(12, R(0, 16.5f, -4), R(0, 15, -4, 5, 6), R(0, 11, -4, 8.2f, 9.8f),
            R(0, 7, -4, 8.6f, 10.4f), R(0, 5.4f, -4, 6.5f, 8.5f), R(0, 4.6f, -4));
        figure.Add("Belly", back.Painted(s => Coat.Paint(s, 6.6f - s.P.Y, -1).With(Ink, Inside(Abs(s.P.X) - 0.2f))));
        figure.Add("Root", Ball(V(0, 10, 4.5f), V(6.2f, 4.8f, 4.4f), 8).Painted(s => Coat.Glossy(Coat.Dark, s)),
            Horn(1.6f, V(0, 13, 4), V(0, 16.5f, 6.5f), V(0, 17, 10.5f)).Tinted(Coat.Dark, Coat.Accent));
        // The long horn hangs on Head, so the strong nod in Take tosses it, while the one on Root
        // stays with the body. Pride moves just its last point, and the side prongs keep their
        // place.
        figure.Add("Head", Ball(V(0, 8, 9), V(4, 3.3f, 3.4f), 8).Painted(s => Eye.Before(Coat.Glossy(Coat.Dark, s), s, 2.3f, 8.2f)).Sharp(2),
            Horn(1.7f, V(0, 9, 10), V(0, 11, 14.5f), V(0, 15.5f, 17), V(0, 15.5f + 5 * Pride, 15.5f)).Tinted(Coat.Dark, Coat.Accent),
            Horn(0.8f, V(0, 15, 16.8f), V(2.2f, 17, 17.4f), V(3, 19.5f, 16.8f)).Tinted(Coat.Accent).Pair());
        DrawFangs(figure, V(1.5f, 6.6f, 11));
    }

    /// <summary>
    /// Needs the joint Head to exist already. Drawn for the right side and paired.
    /// </summary>
    private void DrawFangs(Figure figure, Vector3 root)
    {
        figure.Joint("Claw_R", "Head", root);
        figure.Add("Claw_R", Horn(1.15f, root, root + V(0.4f, -1.6f, 1.8f), root + V(-0.8f, -4.2f, 1.8f)).Tinted(Coat.Dark, Ivory).Pair());
    }
}
