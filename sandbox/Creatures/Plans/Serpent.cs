/*
 * Builds and poses a long-bodied creature around one tube that runs from the head down the neck to
 * Root and on to the tip of the tail. Draw makes Root first, hangs the Neck and Tail chains from
 * it, and passes the grips they return to the methods for fins, dragon parts and frills, so that
 * these move with the body. NeckPath and Along fix the resting line in space, and GirthAt the
 * thickness along the tail, for tube and trimmings alike. The tail is modelled straight; its bends
 * come from Take, which turns the same joints by name and asks Wind for each link's swing.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Creatures;

/// <summary>
/// The choice reaches past the trimmings: Fish also thins the body faster and gives the head
/// another skin, and only None and Dragon get seams across the belly.
/// </summary>
public enum Fins { None, Fish, Dragon, Frills }

/// <summary>Snakes, water dragons, fish and slugs: one long body that winds behind the head, on the ground or above it.</summary>
public sealed record Serpent : Beast
{
    /// <summary>
    /// The tail needs one point more than it has links, so Draw lays ten points for Tail0 to Tail8.
    /// DrawTailFin roots its blades at 0.92 of the length, which lies in the last link only up to
    /// 12 links, as that link starts at 1 - 1/Links.
    /// </summary>
    private const int Links = 9;

    /// <summary>
    /// Half the body's thickness, not the distance round it; a body on the ground has its middle
    /// 0.9 of this above the floor.
    /// </summary>
    public float Girth { get; init; } = 3;
    /// <summary>From the foot of the neck to the end of the tail.</summary>
    public float Length { get; init; } = 48;
    /// <summary>How high it carries its head above its body.</summary>
    public float Rise { get; init; } = 18;
    /// <summary>
    /// Above 0 this does more than lift the body: the tail keeps one height to its tip, and Take
    /// adds a bob and an up-and-down wave.
    /// </summary>
    public float Hover { get; init; }
    /// <summary>Degrees by which its body winds to each side.</summary>
    public float Winding { get; init; } = 48;
    public Muzzle Head { get; init; } = new();
    public Fins Fins { get; init; }

    protected override float Stride => 14;

    private Vector3 Foot => V(0, Hover + Girth * 0.9f, 0);

    /// <summary>
    /// A tall neck makes an S: with Rise 18 its points lie 0, 5.4, 3.96 and 5.4 ahead of the foot.
    /// A neck no taller than the body is thick leans steadily forward by shares of Girth instead.
    /// Draw, DrawDragon and DrawFrills rely on there being four points.
    /// </summary>
    private Vector3[] NeckPath => Rise > 2 * Girth
        ? [Foot, Foot + V(0, Rise * 0.25f, Rise * 0.3f), Foot + V(0, Rise * 0.68f, Rise * 0.22f), Foot + V(0, Rise, Rise * 0.3f)]
        : [Foot, Foot + V(0, Rise * 0.2f, Girth * 0.4f), Foot + V(0, Rise * 0.55f, Girth * 0.8f), Foot + V(0, Rise, Girth * 1.1f)];

    protected override void Draw(Figure figure)
    {
        Vector3[] neck = NeckPath, tail = [.. Enumerable.Range(0, Links + 1).Select(i => Along((float)i / Links))];
        // Both chains name Root as their parent, so it has to exist before them.
        figure.Joint("Root", "", Foot);
        Func<Vector3, Grip> front = figure.Chain("Neck", "", "Root", neck), back = figure.Chain("Tail", "", "Root", tail);
        // The rings run from head to tail, hence the reversed neck. The tail's first point is
        // skipped because it falls on the foot of the neck, where a second ring would lie upon the
        // first.
        Ring[] rings =
        [
            .. neck.Select((p, i) => At(p, Mix(Girth, Min(Girth, Head.Size * 3.8f * Head.Flat), i / 3f))).Reverse(),
            .. tail.Select((p, i) => At(p, GirthAt((float)i / Links))).Skip(1),
        ];
        // Its rings' fronts look to the right, so the belly is a quarter of the way round.
        figure.Add(Tube(Vector3.UnitX, 8, rings).Held(p => p.Z > 0.01f ? front(p) : back(p)).Sharp(1.1f).Painted(s =>
        {
            // Gives 1 under the belly, 0 on the flanks and -1 along the back.
            float belly = Sin(s.U * PI);
            // Raising N.Y to at least -belly lets the back count as facing up on the steep neck
            // too, where the true normal points backwards.
            var hide = Coat.Paint(s with { N = s.N with { Y = Max(s.N.Y, -belly) } }, -1, -belly - 0.7f);
            // The first argument drops below zero where belly passes 0.5, so from U = 1/6 to 5/6,
            // a third of the way round.
            return hide.Layer(3 * (0.5f - belly), Coat.Pale.Seam(Fins is Fins.None or Fins.Dragon ? Repeat(s.Down, 1.7f) : 1, 0.4f));
        }));
        Head.Draw(figure, "Neck2", neck[3] + V(0, 0, Head.Size), Fins == Fins.Fish ? Coat with { Skin = Skin.Shell } : Coat);
        if (Fins == Fins.Fish) DrawFins(figure, back);
        if (Fins == Fins.Dragon) DrawDragon(figure, front, back);
        if (Fins == Fins.Frills) DrawFrills(figure, back);
    }

    protected override void Take(Figure figure, Pose pose, Act act, Moment now)
    {
        float fallen = act.Fallen, reared = Min(1, Rise / 14), strike = 30 * act.Lunge - 16 * act.Rear + 14 * now.Running + 8 * act.Crouch;
        float bob = Hover > 0 ? now.Beat(0.5f) + 3 * act.Hop + 4 * act.Rear - 2 * act.Crouch : 0;
        pose.Turn("Root", V(0, 0, 88 * fallen));
        // The negative lag cuts out Wind's idle sway, which grows with Max(0, lag), so at rest on
        // the ground the sideways shift hangs on Life alone.
        pose.Shift = V(Winding * Length / 650 * Wind(now, -0.25f), bob, (10 - 5 * reared) * act.Lunge);
        pose.Turn("Neck0", V(strike * (0.3f + 0.4f * reared) + 20 * fallen * reared, 18 * act.Twist + 0.2f * Winding * Wind(now, -0.1f), 0));
        pose.Turn("Neck1", V(strike * 0.7f * reared + 3 * now.Beat(0.5f), 0, 4 * now.Beat(0.5f, 0.25f) * reared));
        pose.Turn("Neck2", V(10 * act.Nod, 0, 0));
        pose.Face("Head", Pose.Angles(V(16 * act.Nod - 14 * act.Jaw, 30 * reared * act.Look + 14 * act.Twist, 88 * fallen)));
        pose.Turn("Jaw", V(42 * act.Jaw, 0, 0));
        for (int i = 0; i < Links; i++)
        {
            // Taken at the middle of each link. With Length 48 the lag runs from 0.07 at the first
            // link to 1.13 at the last; from Length 52 on the factor stays at 1.3, so longer
            // bodies show no more bends.
            float share = (i + 0.5f) / Links, lag = share * Min(1.3f, Length / 40);
            float arch = Hover > 0 ? 0.5f * Winding * now.Beat(0.5f, lag + 0.3f) : 0, limp = fallen * Winding * 0.7f * Sin(lag * Tau);
            // Each link repeats the 88 degree roll that Root and Head get; change them together.
            pose.Face("Tail" + i, Pose.Angles(V(arch, Winding * Wind(now, lag) + limp, 88 * fallen)));
        }
        figure.Settle(pose, fallen);
    }

    /// <summary>On its way the bends run down the body; at rest those of one that lies on the ground stay where they are.</summary>
    private float Wind(Moment now, float lag) =>
        now.Moving > 0 ? now.Step(lag) : Hover > 0 ? 0.7f * now.Beat(0.5f, lag) : -now.Life * Sin(lag * Tau) + 0.3f * Max(0, lag) * now.Beat(0.5f, lag);

    /// <summary>
    /// At share 0.5 a girth of 3 shrinks to 2.4, or to 2.2 for a fish, and at 1 it is 0, which
    /// closes the tail. Max keeps the base from going negative, where Pow would give NaN.
    /// </summary>
    private float GirthAt(float share) => Girth * Pow(Max(0, 1 - share * share), Fins == Fins.Fish ? 1.1f : 0.75f);

    /// <summary>
    /// On the ground the middle sinks as the body thins, so the underside stays down, but never
    /// below 0.4.
    /// </summary>
    private Vector3 Along(float share) => V(0, Hover > 0 ? Foot.Y : Max(GirthAt(share) * 0.9f, 0.4f), -Length * share);

    /// <summary>
    /// The second argument is an offset from the root, not the point where the fin ends.
    /// </summary>
    private Patch Fin(Vector3 root, Vector3 way, float width, Vector3 facing) => Leaf(root, root + way, width, facing, 0.12f, widest: 0.62f)
        .Painted(s => Coat.Accent.With(Coat.Pale, Step(0.3f, 1, s.V)).Shaded(0.2f * Step(0.2f, 0, Abs(Repeat(s.U * 6, 1))))).Sharp(0.7f);

    private void DrawTailFin(Figure figure, float size)
    {
        // The outer blades reach further back than the middle one, 0.98 against 0.7 of the size,
        // which forks the fin.
        for (int i = -2; i <= 2; i++)
            figure.Add("Tail" + (Links - 1), Fin(Along(0.92f), V(0, i * 0.36f, -0.7f - 0.14f * Abs(i)) * size, size * 0.2f, Vector3.UnitX));
    }

    private void DrawFins(Figure figure, Func<Vector3, Grip> back)
    {
        DrawTailFin(figure, 13);
        // The grip is taken on the spine rather than at the fin's own root, and one grip holds the
        // whole fin, so it stays stiff.
        for (int i = 0; i < 4; i++)
            figure.Add(Fin(Along(0.13f * i) + V(0, GirthAt(0.13f * i) - 1, 0), V(0, 7 - i, -5), 2.2f, Vector3.UnitX).Held(back(Along(0.13f * i))));
        for (int i = 0; i < 2; i++)
            figure.Add("Root", Fin(Foot + V(Girth * 0.7f, -2.4f, 2 - i), V(8 - 2 * i, -3 - i, -4 - 4 * i), 2.4f, V(0.3f, 1, 0.6f)).Pair());
        figure.Add(Fin(Along(0.45f) + V(1.5f, -3, 0), V(3, -4, -5), 1.6f, Vector3.UnitX).Held(back(Along(0.45f))).Pair());
    }

    private void DrawDragon(Figure figure, Func<Vector3, Grip> front, Func<Vector3, Grip> back)
    {
        DrawTailFin(figure, Girth * 2.6f);
        for (float share = 0.06f; share < 0.85f; share += 0.09f)
            figure.Add(Fin(Along(share) + V(0, GirthAt(share) * 0.8f, 0), V(0, 1.1f, -1) * Girth, Girth * 0.5f, Vector3.UnitX).Held(back(Along(share))));
        foreach (var p in NeckPath[2..])
            for (int i = 0; i < 2; i++)
            {
                // For i = 0 the fin stands on the midline and must stay single; only the side fin
                // of i = 1 is paired.
                var fin = Fin(p + V(i * Girth * 0.6f, 0, -Girth * 0.5f), V(i * 1.3f, 0.4f - 0.5f * i, -1.8f + 0.4f * i) * Girth, Girth * 0.55f, V(1, 0, i));
                figure.Add(fin.Held(front(p)) with { Paired = i > 0 });
            }
        foreach (var hip in (Vector3[])[NeckPath[1], Along(0.45f)])
        {
            Vector3 elbow = hip + V(1.6f, -0.7f, -0.3f) * Girth, paw = hip + V(1.7f, -1.3f, 0.7f) * Girth;
            // The fore hip lies ahead of Root and the hind hip behind it, so the sign of Z tells
            // which chain carries the leg. Limb and toes share this grip and have no joints of
            // their own.
            var grip = hip.Z > 0 ? front(hip) : back(hip);
            figure.Add(Hose(6, At(hip, Girth * 0.55f), At(elbow, Girth * 0.36f), At(paw, Girth * 0.3f), At(paw + V(0, -0.3f, 0.6f), 0))
                .Painted(Coat.Paint).Held(grip).Pair());
            for (int toe = -1; toe <= 1; toe++) figure.Add(Horn(0.5f, paw, paw + V(toe * 0.4f, -0.45f, 0.6f) * Girth).Tinted(Ivory).Held(grip).Pair());
        }
    }

    private void DrawFrills(Figure figure, Func<Vector3, Grip> back)
    {
        for (int i = 0; i < 12; i++)
        {
            // Twelve frills spread from share 0.04 to 0.755, leaning by turns 0.35 and 1 radian
            // from upright, which makes two rows on each side.
            float share = 0.04f + 0.065f * i, lean = i % 2 == 0 ? 0.35f : 1;
            var outwards = V(Sin(lean), Cos(lean), 0);
            var root = Along(share) + outwards * GirthAt(share) * 0.8f;
            figure.Add(Leaf(root, root + (outwards + V(0, 0.3f, -0.5f)) * (6 - 3 * share), 1.4f, Vector3.UnitZ, 1, widest: 0.6f)
                .Tinted(Coat.Dark, Coat.Accent).Held(back(root)).Pair());
        }
        var brow = NeckPath[3] + V(1.8f, 3, 1);
        figure.Add("Head", Leaf(brow, brow + V(2, 8, 0.5f), 1.1f, Vector3.UnitZ, 1, widest: 0.7f).Tinted(Coat.Main, Coat.Accent).Pair());
    }
}
