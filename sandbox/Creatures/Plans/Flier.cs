/*
 * Draws a creature that hangs in the air round a set middle point, and bends it into the pose of a
 * moment. The base record calls Draw for joints and patches and Take for each moment, so the joint
 * names of the two must agree. Draw makes trunk and feet, then goes one of two ways: without a
 * Muzzle, DrawBird and Feathers; with one, the Muzzle's own head and Membrane. Wings are drawn
 * level on the right and paired for the left; Take gives them the slant of the body.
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

/// <summary>Birds and bats. They stay in the air as long as they live.</summary>
public sealed record Flier : Beast
{
    /// <summary>
    /// Tilt is in degrees round X; being negative, it raises the breast above the tail.
    /// </summary>
    private const float Height = 22, Tilt = -24;

    private static readonly Vector3 _middle = V(0, Height, 0), _shoulder = V(3, Height + 2.6f, 2.5f);

    /// <summary>The length of a wing.</summary>
    public float Span { get; init; } = 20;
    public float Neck { get; init; }
    public float Plump { get; init; } = 1;
    /// <summary>Wing beats a second when it hovers.</summary>
    public float Beats { get; init; } = 2;
    /// <summary>
    /// Read by DrawBird alone, as are HeadColour, Eye, Ruffed and Crested, so these change nothing
    /// once Muzzle is set.
    /// </summary>
    public (float Length, float Hook, int Colour) Beak { get; init; } = (4.6f, 0.5f, 0xF4B830);
    public int HeadColour { get; init; }
    public int WingColour { get; init; }
    public int FeetColour { get; init; } = 0xF09848;
    public Eye Eye { get; init; } = new(0x302028, 1.05f);
    public bool Ruffed { get; init; }
    public bool Crested { get; init; }
    /// <summary>Makes it a bat.</summary>
    public Muzzle? Muzzle { get; init; }

    /// <summary>
    /// Only sets the pace: at Size 1 a walking clip lasts 0.18 * sqrt(16) = 0.72 seconds.
    /// </summary>
    protected override float Stride => 16;

    /// <summary>
    /// Membrane works out the same point from its own origin, the shoulder; change both together,
    /// or the skin no longer folds at the joint Wing1.
    /// </summary>
    private Vector3 Wrist => _shoulder + V(Span * 0.45f, 0, 2);

    protected override void Draw(Figure figure)
    {
        var head = _middle + V(0, 5.6f + Neck * 0.5f, 6 + Neck);
        figure.Joint("Root", "", _middle);
        figure.Joint("Tail", "Root", _middle + V(0, -2.4f, -5.5f));
        figure.Joint("Feet", "Root", _middle + V(0, -3.5f, -1));
        // The trunk has to be added first, because Settle measures the first patch to find the
        // ground. Placed hands the paint its points and normals from before the tilt, so the
        // underside is judged on a level body.
        figure.Add("Root", Lying(10, R(0, 0, -9), R(0, 0, -5.5f, 2.6f * Plump), R(0, -0.4f, -0.5f, 4.6f * Plump), R(0, 0, 4, 4 * Plump), R(0, 0.4f, 6.8f))
            .Painted(s => Coat.Paint(s, -0.1f - s.N.Y, -1)).Placed(_middle, 1, V(Tilt, 0, 0)));
        // Three points give two joints on each side, Wing0 at the shoulder and Wing1 at the wrist;
        // the wing tip gets none.
        var grip = figure.Chain("Wing", "_R", "Root", _shoulder, Wrist, _shoulder + V(Span, 0, 0));
        if (Muzzle is null)
        {
            DrawBird(figure, head);
            figure.Add(Feathers(grip).Select(patch => patch.Pair()));
        }
        else
        {
            Muzzle.Draw(figure, "Root", head, Coat);
            // Skin follows the hand beyond the wrist and the arm before it, blending over four
            // units: with a Span of 20, from x = 10 to x = 14.
            figure.Add(Membrane(Span, Rgb(WingColour), Coat)
                .Select(patch => patch.Moved(_shoulder).Held(p => Grip.Between(p.X, (Wrist.X + 2, "Wing1_R"), (Wrist.X - 2, "Wing0_R"))).Pair()));
        }
        var heel = _middle + V(2, -7.4f * Sqrt(Plump), -1);
        // Both feet hang on one joint in the middle, so they swing together.
        figure.Add("Feet", Hose(4, At(_middle + V(1.8f, -3, -1.5f), 0.9f), At(heel, 0.45f)).Tinted(Rgb(FeetColour)).Pair());
        for (int toe = -1; toe <= 1; toe++)
            figure.Add("Feet", Horn(0.5f, heel, heel + V(toe * 0.9f, -0.5f, 1.5f), heel + V(toe * 1.2f, -2, 2.2f)).Tinted(Rgb(FeetColour)).Pair());
    }

    protected override void Take(Figure figure, Pose pose, Act act, Moment now)
    {
        float fallen = act.Fallen, rate = Beats * (1 + 0.4f * now.Running), level = 16 * now.Moving + 14 * now.Running;
        // Flight brings the tilted body towards level: with the 10 degrees taken off below, a run
        // turns it by 20, which leaves -4 of the -24.
        float pitch = level - 34 * act.Rear + 22 * act.Nod - 0.3f * Tilt * fallen;
        pose.Turn("Root", V(pitch - 10 * now.Life, 20 * act.Twist + 25 * fallen, -16 * act.Twist + 180 * fallen));
        pose.Shift = V(0, 4 * act.Hop - 4 * act.Crouch + 5 * act.Rear - 1.3f * now.Beat(rate, 0.1f), 11 * act.Lunge);
        // The head gives back 0.7 of what flight adds to the body, so that it keeps looking ahead.
        pose.Turn("Head", V(10 - 0.7f * level + 12 * act.Nod + 60 * fallen, 36 * act.Look + 30 * fallen, 0));
        pose.Turn("Jaw", V(32 * act.Jaw, 0, 0));
        pose.Turn("Tail", V(9 * now.Beat(rate, 0.3f), 0, 0));
        pose.Turn("Feet", V(3 * level - 70 * Max(0, act.Rear) - 20 * fallen, 0, 0));
        // Comes after the turn and shift of the root, since it measures the trunk in this pose and
        // lowers that same shift. The square makes the fall start slowly: half fallen is a quarter
        // of the way down.
        figure.Settle(pose, fallen * fallen);
        foreach (var (side, x) in Figure.Sides)
        {
            // A raised arm calms the beat. Alive and without one, the wing swings between -22 and
            // 50 degrees; with an arm of 1, only between about 45 and 67.
            float arm = act.Arm(x), free = 1 - 0.7f * Abs(arm);
            // On the spot the wings stand steep and row forwards.
            float steep = Tilt - 26 * (1 - now.Moving) * now.Life, raised = 14 * now.Life + 36 * free * now.Beat(rate) + 42 * arm;
            // Steep holds Tilt in every pose, because the trunk is drawn slanted but the wings
            // level. The factor x mirrors the turns round Y and Z; that round X is the same on
            // both sides.
            pose.Turn("Wing0" + side, V(steep, -x * (14 * now.Life + 8 * now.Beat(rate, 0.25f)), x * raised));
            // The hand follows the arm a fifth of a beat late, so the stroke runs outwards along
            // the wing.
            pose.Turn("Wing1" + side, V(0, x * 22 * fallen, x * (-10 * now.Life + 26 * free * now.Beat(rate, 0.2f))));
        }
    }

    private void DrawBird(Figure figure, Vector3 head)
    {
        var (length, hook, colour) = Beak;
        var skin = Rgb(HeadColour);
        figure.Joint("Head", "Root", head - V(0, 1.5f, 1.5f));
        figure.Joint("Jaw", "Head", head + V(0, -0.9f, 2));
        // The neck belongs to the head above head.Y - 1 and to the trunk below Height + 2, with a
        // blend between, so it stretches when the head turns.
        figure.Add(Hose(8, At(_middle + V(0, 1.4f, 3), 3.4f), At(head - V(0, 2.4f, 1.2f), Neck > 0 ? 1.5f : 3), At(head, 2))
            .Painted(s => Plain(skin.With(Coat.Accent, Coat.Marking == Marking.None ? 0 : 0.9f), s))
            .Held(p => Grip.Between(p.Y, (head.Y - 1, "Head"), (Height + 2, "Root"))));
        // Shaped round the origin and moved to the head afterwards, so sizes here count from the
        // middle of the head.
        Patch[] face =
        [
            Eye.On(Ball(default, V(3.4f, 3.4f, 3.8f), 10).Painted(s => Plain(skin, s)), 0.355f, 2.55f).Sharp(2.2f),
            Lying(6, R(0, -0.2f, 2.6f, 1.4f, 1.2f), R(0, -0.2f, 3 + length * 0.65f, 0.85f, 0.7f + hook * 0.2f), R(0, -0.7f - hook, 3 + length))
                .Tinted(Rgb(colour)),
        ];
        figure.Add("Head", face.Select(patch => patch.Placed(head)));
        figure.Add("Jaw", Lying(6, R(0, -1.2f, 2.4f, 1.2f, 0.6f), R(0, -1.1f, 2.6f + length * 0.8f)).Tinted(Rgb(colour) * 0.85f).Placed(head));
        // Each round adds a pair of tail feathers, further out than the last, and perhaps one
        // crest feather, shorter and further back.
        for (int i = 0; i < 3; i++)
        {
            var root = _middle + V(0.4f * i, -2.4f, -5.5f);
            figure.Add("Tail", Plume(root, root + V(0.8f + 2.2f * i, -3, -10 + i), 1.6f).Pair());
            if (Crested)
                figure.Add("Head", Leaf(head + V(0, 2.6f, 1 - 1.4f * i), head + V(0, 6.5f - i, -3 - 1.6f * i), 1, Vector3.UnitX, 0.5f)
                    .Tinted(skin, Coat.Accent));
        }
        if (Ruffed) figure.Add("Root", Hoop(3.4f, 2.2f, 1.3f).Painted(s => Fur(Ivory, s)).Placed(_middle + V(0, 3, 5.4f), 1, V(55, 0, 0)));
    }

    private Patch Plume(Vector3 root, Vector3 tip, float width) => Leaf(root, tip, width, Vector3.UnitY, 0.12f, widest: 0.72f).Sharp(0.7f)
        .Painted(s => Rgb(WingColour).With(Coat.Dark, Step(0.6f, 0.7f, s.V)).Shaded(0.3f * Pow(Abs(Sin(s.U * PI)), 4) + 0.3f * Step(0.4f, 0, s.V)));

    private IEnumerable<Patch> Feathers(Func<Vector3, Grip> grip)
    {
        var hand = _shoulder + V(Span * 0.72f, 0, 1);
        // The paint is given a normal that points straight up, so the upper and lower faces of the
        // arm are coloured alike.
        yield return Tube(Vector3.UnitY, 6, new(_shoulder - V(1.5f, 0, 1.6f), 2.8f, 1.2f),
            new(Wrist - V(0, 0, 1.6f), 3.2f, 0.95f), new(hand - V(0, 0, 1), 2, 0.6f), At(hand + V(3, 0, -1), 0))
            .Painted(s => Coat.Grained(Rgb(WingColour).With(Coat.Main, 0.35f), s with { N = Vector3.UnitY })).Held(grip);
        for (int i = 0; i < 10; i++)
        {
            // Fan counts in half turns, from 0 for straight back to 0.5 for straight out. The
            // power keeps the inner feathers close together: number 5 has turned only about 31
            // degrees.
            float share = i / 9f, fan = 0.5f * Pow(share, 1.8f);
            // Numbers 0 to 5 are rooted between shoulder and wrist, 6 to 9 between wrist and hand.
            // Each lies 0.04 lower than the one before, so that neighbours overlap on different
            // levels.
            var root = (share < 0.6f ? Vector3.Lerp(_shoulder, Wrist, share / 0.6f) : Vector3.Lerp(Wrist, hand, (share - 0.6f) / 0.4f)) + V(0, -0.04f * i, -1);
            // The grip is taken once, at the root, so a feather turns as one stiff piece instead
            // of bending at the wrist.
            yield return Plume(root, root + V(float.SinPi(fan), 0, -float.CosPi(fan)) * Span * (0.42f + 0.1f * share), 0.5f + Span * 0.055f).Held(grip(root));
        }
    }

    /// <summary>A right wing that lies level: skin between the fingers, which fan out from the wrist.</summary>
    public static IEnumerable<Patch> Membrane(float span, Vector3 skin, Coat coat)
    {
        var wrist = V(span * 0.45f, 0, 2);
        // Corners of the skin's edge, from the wing tip back to the shoulder, which is the origin
        // here; the five of them bound four panels.
        Vector3[] tips = [V(1, 0, -0.1f) * span, V(0.78f, 0, -0.52f) * span, V(0.4f, 0, -0.62f) * span, V(-0.07f, -0.05f, -0.45f) * span, default];
        yield return new Patch((u, row) =>
        {
            // At u = 1 the product is 4; the cap keeps it in the last panel, as finger + 1 would
            // otherwise run past the end of tips.
            int finger = Math.Min((int)(u * 4), 3);
            // The edge is drawn in towards the wrist by up to 0.24 between fingers; the panel next
            // to the body stays straight.
            float between = u * 4 - finger, scallop = finger < 3 ? 0.24f * Sin(between * PI) : 0;
            return Vector3.Lerp(wrist, Vector3.Lerp(tips[finger], tips[finger + 1], between), row / 2 * (1 - scallop));
        }, 14, 2).Line().Painted(s => skin.With(coat.Dark, 0.7f - 0.7f * s.V));
        yield return Hose(4, R(-1, 0, 0, 1.2f), At(wrist, 0.7f), At(wrist + V(0.6f, 0.4f, 2.6f), 0)).Tinted(coat.Main);
        foreach (var tip in tips[..3]) yield return Horn(0.5f, wrist, Vector3.Lerp(wrist, tip, 0.55f), Vector3.Lerp(wrist, tip, 1.08f)).Tinted(coat.Dark);
    }
}
