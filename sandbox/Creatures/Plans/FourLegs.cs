/*
 * Builds a walking animal from a few measures and poses it for each moment of a clip. Draw sets up
 * the joints and lays trunk, neck, head, legs, tail, mane and tack on them, with Back, Withers and
 * Poll as shared landmarks. Take first turns and shifts the body, settles it if it is falling,
 * then bends neck and tail, and leaves the feet to TakeLegs, which needs the finished body. Spine
 * and Nape decide which joints carry a point of trunk or neck, so that whatever is fastened there
 * moves with the skin.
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

/// <param name="Lift">Degrees above straight back at which it sets out; it then bends upwards by <paramref name="Curl"/> twice.</param>
/// <param name="Bushy">Thickest in the middle instead of at its root.</param>
/// <param name="Tip">The colour of its end, as <paramref name="Colour"/> is that of the rest; 0 for the coat's.</param>
public readonly record struct Tail(
    float Length, float Girth, float Lift, float Curl = 0, bool Bushy = true, int Colour = 0, int Tip = 0, int Count = 1, bool Burns = false);

/// <summary>Locks or spines along the neck and, as far as they reach (0 to 1), along the back.</summary>
public readonly record struct Mane(float Length, int Colour, int Tip, float Reach = 0);

/// <summary>Wolves, boars, goats, cats, mice, lizards and mounts. The measures are those of a wolf.</summary>
public sealed record FourLegs : Beast
{
    /// <summary>The height of the belly.</summary>
    public float Leg { get; init; } = 11.5f;
    /// <summary>From the middle to the shoulders, and to the hips.</summary>
    public float Length { get; init; } = 8.5f;
    /// <summary>
    /// Half heights of the trunk; Broad turns them into half widths. Chest also sets the height of
    /// the back.
    /// </summary>
    public (float Chest, float Waist, float Rump) Girth { get; init; } = (6.8f, 5.1f, 5.6f);
    /// <summary>Width against height.</summary>
    public float Broad { get; init; } = 0.88f;
    /// <summary>How much lower the back is over the hips.</summary>
    public float Slope { get; init; } = 1;
    public float Limb { get; init; } = 1.7f;
    /// <summary>How far the feet stand out from under the body.</summary>
    public float Sprawl { get; init; }
    public bool Hoofed { get; init; }
    /// <summary>The colour of the lower legs; 0 for none.</summary>
    public int Socks { get; init; }
    /// <summary>
    /// Degrees count upwards from straight ahead.
    /// </summary>
    public (float Length, float Degrees) Neck { get; init; } = (10, 38);
    public Muzzle Head { get; init; } = new();
    /// <summary>
    /// Left unset it is all zeros, Count too, so there is no tail; the Count of 1 holds only for a
    /// Tail made with its arguments.
    /// </summary>
    public Tail Tail { get; init; }
    public Mane Mane { get; init; }
    /// <summary>The length of the fur round the neck.</summary>
    public float Ruff { get; init; }
    public Tack Tack { get; init; }

    protected override float Stride => Leg * 0.9f + 2;

    /// <summary>
    /// Without a saddle there is no seat, and the base record then does not sink the model for a
    /// rider.
    /// </summary>
    protected override float? Seat => Tack.HasFlag(Tack.Saddle) ? Back : null;

    /// <summary>
    /// The chest hangs down to exactly Leg: for the wolf 11.5 + 2 * 6.8 = 25.1.
    /// </summary>
    private float Back => Leg + 2 * Girth.Chest;

    /// <summary>
    /// Lies inside the chest, so that the root of the neck is hidden in the trunk.
    /// </summary>
    private Vector3 Withers => V(0, Back - Girth.Chest * 0.85f, Length * 0.9f);

    private Vector3 Poll => Withers + Heading(Neck.Degrees) * Neck.Length;

    /// <summary>
    /// Horned or tusked heads strike with the brow: in Take they nod deeper and open the jaw half
    /// as far.
    /// </summary>
    private bool Butts => Head.Horns != Horns.None || Head.Traits.HasFlag(Trait.Tusks);

    protected override void Draw(Figure figure)
    {
        var (chest, waist, rump) = Girth;
        figure.Joint("Root", "", V(0, Back - chest, 0));
        // Chest and Hips turn close to the middle of the trunk, a fifth of Length to either side,
        // so the back bends there and not at the legs.
        figure.Joint("Chest", "Root", V(0, Back - chest, Length * 0.2f));
        figure.Joint("Hips", "Root", V(0, Back - chest, -Length * 0.2f));
        figure.Joint("Neck", "Chest", Withers);
        float hips = Back - Slope - rump;
        // Rings run from rump to breast, with a radius of 0 closing both ends. The waist hangs
        // from the line of the back, so the belly is tucked up: the wolf's waist ends at 13.9, its
        // chest at 11.5.
        var trunk = Lying(10, Round(hips, -Length - rump, 0), Round(hips, -Length - rump * 0.65f, rump * 0.74f), Round(hips, -Length * 0.85f, rump),
            Round(Back - Slope * 0.7f - waist - 0.3f, -Length * 0.1f, waist), Round(Back - chest, Length * 0.72f, chest),
            Round(Back - chest, Length + chest * 0.5f, chest * 0.76f), Round(Back - chest, Length + chest * 0.85f, 0));
        // Has to be the first patch and have its grip, since Settle measures it to find how far
        // the body may sink.
        figure.Add(trunk.Held(Spine).Painted(s => Coat.Paint(s, Max(-0.5f - s.N.Y, s.N.Z - 0.7f), s.N.Y - 0.62f)));
        DrawNeck(figure);
        Head.Draw(figure, "Neck", Poll, Coat);
        DrawLeg(figure, "Fore", "Chest", V(chest * Broad * 0.6f, Back - chest * 1.05f, Length), chest * 0.52f, -1);
        DrawLeg(figure, "Hind", "Hips", V(rump * Broad * 0.62f, hips, -Length), rump * 0.74f, 1);
        for (int i = 0; i < Tail.Count; i++) DrawTail(figure, i, V(0, hips + rump * 0.4f, -Length - rump * 0.6f));
        DrawMane(figure);
        figure.Add("Root", Harness.On(trunk, Tack, Coat));

        Ring Round(float y, float z, float radius) => R(0, y, z, radius * Broad, radius);
    }

    protected override void Take(Figure figure, Pose pose, Act act, Moment now)
    {
        // Walk is 1 only in a walk, as a run takes its share away again; standing, both are 0.
        float walk = now.Moving - now.Running, run = now.Running, fallen = act.Fallen, snake = Sprawl * 3 * now.Step(0.1f);
        // In a run, chest and hips turn by arch in opposite directions, so the back bends and
        // stretches once a stride.
        float pitch = -36 * act.Rear - 6 * run * now.Step(-0.05f), arch = 9 * run * now.Step(0.6f);
        pose.Turn("Root", V(pitch, 14 * act.Twist, 86 * fallen + 2 * walk * now.Step()));
        // Rearing turns the body about its middle, which would push the hips down; this lifts it
        // by as much, about 5 units for the wolf at a full 36 degrees. It sets the shift that the
        // next lines add to.
        pose.Shift = V(0, Length * Sin(float.DegreesToRadians(36 * Max(0, act.Rear))), Stride * 0.55f * act.Lunge);
        // A moving body is carried 0.11 of Leg lower, which leaves the legs room to reach; it bobs
        // twice a stride in a walk and once in a run.
        pose.Shift.Y += Leg * (0.2f * act.Hop - 0.3f * act.Crouch - 0.11f * now.Moving + 0.025f * walk * now.Step(0.3f, 2) + 0.07f * run * now.Step(0.65f));
        // Breathing while it stands: the body sinks by 0 to 0.36 and never rises above its resting
        // height.
        pose.Shift.Y += 0.18f * (1 - now.Moving) * (now.Beat(0.5f) - now.Life);
        pose.Turn("Chest", V(arch, 3 * walk * now.Step() + snake + 8 * act.Twist, 0));
        pose.Turn("Hips", V(-arch, -4 * walk * now.Step() - snake, 0));
        // Chest, hips and shift must be set by now, because the trunk is measured in this pose;
        // the legs must come later, because they start from the settled body.
        figure.Settle(pose, fallen);

        float nod = act.Nod * (Butts ? 1.6f : 1), stretch = Neck.Degrees * (0.3f * run + 0.1f * walk + 0.5f * fallen);
        // Neck and head together give back 0.7 of the body's pitch, so a rearing animal still
        // looks ahead. The nod goes twice a stride in a walk and once in a run.
        pose.Turn("Neck", V(18 * nod + stretch - pitch * 0.4f - arch + 3 * now.Step(0.2f, 2 - (int)run), 16 * act.Look - snake - 10 * fallen, 0));
        pose.Turn("Head", V((Butts ? 14 : -4) * nod - stretch * 0.9f - pitch * 0.3f - 10 * act.Jaw, 20 * act.Look, -7 * act.Look));
        pose.Turn("Jaw", V((Butts ? 18 : 36) * act.Jaw, 0, 0));
        for (int tail = 0; tail < Tail.Count; tail++)
            for (int i = 0; i < 3; i++)
            {
                // Speed or death lowers the first joint by 0.6 of Lift, 18 degrees for a Lift of
                // 30; the other two lose half their Curl, but only in a run.
                float stream = i == 0 ? -Tail.Lift * 0.6f * Max(run, fallen) : -Tail.Curl * 0.5f * run;
                // Each joint lags the one before, so the sway travels down the tail, and each tail
                // lags its neighbour. The names must match those DrawTail gives to Chain.
                pose.Turn($"Tail{tail}_{i}",
                    V(stream + 9 * run * now.Step(0.2f * i) + 10 * act.Crouch, 11 * now.Beat(0.9f, 0.16f * i + 0.13f * tail) - 9 * fallen, 0));
            }
        foreach (var (side, x) in Figure.Sides) TakeLegs(figure, pose, act, now, side, x);
    }

    private void TakeLegs(Figure figure, Pose pose, Act act, Moment now, string side, float x)
    {
        // A walk goes round one foot at a time; a run bounds from the hind pair to the fore pair.
        float lag = x > 0 ? 0 : now.Pace.Runs ? 0.1f : 0.5f, lift = Leg * (0.2f + 0.2f * now.Running) + 0.5f;
        // In a walk the feet follow at 0 (right hind), 0.27 (right fore), 0.5 (left hind) and 0.77
        // (left fore) of a stride; in a run at 0, 0.48, 0.1 and 0.58.
        var (fore, foreHang) = now.Foot(lag + (now.Pace.Runs ? 0.48f : 0.27f), lift);
        var (hind, hindHang) = now.Foot(lag, lift * 0.8f);
        // Carried hands the forefeet from the ground over to the body, wholly so from a Rear of
        // 0.4; the hind feet below go over only in death, so they stay planted while it rears.
        float lunge = Math.Clamp(act.Lunge, 0, 1), raised = Step(0.3f, 1, act.Arm(x)), carried = Max(act.Fallen, Step(0, 0.4f, act.Rear));
        // The product lunge * (1 - lunge) is 0 at both ends, so the foot rises on the way and is
        // down again when the lunge is complete.
        fore += V(0, Leg * (0.45f * raised + 0.5f * lunge * (1 - lunge)), Stride * (0.6f * lunge + 0.3f * raised));
        // Dead, it lies on its left side, where the body's -X points down: the right legs drop by
        // 0.8 of the chest onto the left ones, and the shift along Z keeps the pairs apart.
        var slack = V(-Sprawl * 0.5f - (x > 0 ? Girth.Chest * 0.8f : 0), Leg * 0.15f, x * Leg * 0.2f) * act.Fallen;
        figure.Stand(pose, "Fore", side, fore + slack, 65 * Max(foreHang, raised) + 30 * act.Fallen, carried);
        figure.Stand(pose, "Hind", side, hind + slack, 45 * hindHang + 25 * lunge + 20 * act.Fallen, act.Fallen);
    }

    /// <summary>
    /// 0 is straight ahead, 90 up and 180 straight back.
    /// </summary>
    private static Vector3 Heading(float degrees) => V(0, float.SinPi(degrees / 180), float.CosPi(degrees / 180));

    private Grip Spine(Vector3 p) => Grip.Between(p.Z, (Length * 0.6f, "Chest"), (-Length * 0.6f, "Hips"));

    /// <summary>
    /// Measures how far along the neck a point lies: 0 at the withers goes with the chest, 0.5 with
    /// the neck, 1 with the head.
    /// </summary>
    private Grip Nape(Vector3 p) =>
        Grip.Between(Vector3.Dot(p - Withers, Heading(Neck.Degrees)) / Neck.Length, (1, "Head"), (0.5f, "Neck"), (0, "Chest"));

    /// <summary>
    /// The power below 1 lets the neck change its girth mostly near the chest: halfway along, 0.62
    /// of the change is done.
    /// </summary>
    private float NeckGirth(float share) => float.Lerp(Girth.Chest * 0.8f, Head.Size * 3.7f * Head.Flat, Pow(share, 0.7f));

    private void DrawNeck(Figure figure)
    {
        float[] shares = [0, 0.5f, 1];
        // A body broader than it is high still gets a neck no wider than high.
        Ring[] rings = [.. shares.Select(share => new Ring(Vector3.Lerp(Withers, Poll, share), NeckGirth(share) * Min(Broad, 1), NeckGirth(share)))];
        var up = Heading(Neck.Degrees + 90);
        figure.Add(Tube(up, 10, rings).Held(Nape).Painted(s => Coat.Paint(s, Abs(s.U) * 2 - 1.35f, 0.5f - Abs(s.U) * 2)));
        if (Tack.HasFlag(Tack.Collar))
            figure.Add(Harness.Collar(NeckGirth(0.5f), Coat).Select(patch => patch.Placed(rings[1].Middle, 1, V(90 - Neck.Degrees, 0, 0)).Held(Nape)));
        // Two rows of five locks, the first nearer the head; a Ruff of 0 ends the loop before it
        // starts.
        for (int i = 0; i < 10 && Ruff > 0; i++)
        {
            // Round counts half turns from the nape down to the throat. The second row starts at
            // 0.18 instead of 0.08, so its locks fall between those of the first.
            float share = i < 5 ? 0.85f : 0.5f, round = i < 5 ? 0.08f + 0.21f * i : 0.18f + 0.19f * (i - 5);
            var outwards = up * float.CosPi(round) + Vector3.UnitX * float.SinPi(round);
            var root = Vector3.Lerp(Withers, Poll, share) + outwards * NeckGirth(share) * 0.7f;
            var colour = round > 0.6f ? Coat.Pale : round < 0.2f ? Coat.Dark : Coat.Main;
            figure.Add(Leaf(root, root + (outwards * 0.55f - Heading(Neck.Degrees + 40 * round)) * Ruff, Ruff * 0.4f, outwards, 0.36f, outwards * 0.5f, 0.45f)
                .Tinted(colour * 0.92f, colour.With(Coat.Pale, 0.35f)).Held(Nape(root)).Pair());
        }
    }

    /// <param name="knee">1 when the leg bends forwards, -1 backwards.</param>
    private void DrawLeg(Figure figure, string name, string parent, Vector3 top, float haunch, float knee)
    {
        float x = top.X + Sprawl, hock = knee > 0 ? Leg * 0.17f : 0;
        var middle = V(x, Mix(Leg * 0.9f, top.Y, 0.2f + 0.06f * Sprawl), top.Z + knee * (0.8f + Leg * 0.11f));
        // The lower bound keeps the ankle clear of the paw on very short legs.
        var ankle = V(x, Max(Leg * (knee > 0 ? 0.44f : 0.34f), Limb * 1.5f), top.Z - hock);
        var toe = V(x, 0, top.Z - hock * 0.6f);
        // Four points make the three joints, 0 to 2, that Stand looks up as hip, knee and ankle;
        // the toe only ends the path.
        var grip = figure.Chain(name, "_R", parent, top, middle, ankle, toe);
        float paw = Hoofed ? 1.1f : 1.5f;
        var leg = Upright(6, At(top + V(-haunch * 0.4f, haunch * 1.1f, 0), 0), new(top, haunch * 0.68f, haunch),
            new(middle, Limb * 1.2f, Max(Limb * 1.4f, haunch * 0.6f)),
            new(ankle, Limb * 0.82f, Limb * 0.92f), At(toe + V(0, Limb * 1.2f, 0), Limb * 0.85f),
            new(toe + V(0, 0.05f, Limb * (paw - 0.9f)), Limb * 1.2f, Limb * paw), At(toe, 0));
        // Towards the top of the haunch the skin goes over to the parent joint, so that it does
        // not tear away from the trunk when the leg swings.
        figure.Add(leg.Held(p => Grip.Mix(grip(p), parent, Step(top.Y - haunch * 0.3f, top.Y + haunch, p.Y))).Painted(s =>
        {
            var colour = Coat.Paint(s, -0.75f - s.N.X, -1);
            // The edge of the sock is frayed by the grain and fades over two units about the
            // ankle.
            if (Socks != 0) colour = colour.With(Coat.Grained(Rgb(Socks), s), Step(1, -1, s.P.Y - ankle.Y - 2 * Grain(s, 1, 0.2f, 3)));
            if (Hoofed) return colour.With(Plain(Rgb(0x483C3C), s), Inside(s.P.Y - Limb * 1.15f));
            return s.N.Z > 0 && s.P.Y < Limb * 0.9f ? colour.Seam(Abs(s.P.X - x) - Limb * 0.36f) : colour;
        }).Pair());
    }

    private void DrawTail(Figure figure, int number, Vector3 root)
    {
        // Several tails spread 21 degrees apart about the middle, three of them at -21, 0 and 21;
        // odd ones are also pitched by 14, so neighbours do not lie in one plane.
        var fan = Pose.Angles(V(number % 2 * 14, 0, (number - (Tail.Count - 1) / 2f) * 21));
        Vector3[] path = [root, default, default, default];
        // With a Lift of 30 and a Curl of 20 the three stretches head 150, 130 and 110 degrees,
        // each steeper than the last.
        for (int i = 1; i < 4; i++) path[i] = path[i - 1] + Vector3.Transform(Heading(180 - Tail.Lift - Tail.Curl * (i - 1)), fan) * Tail.Length / 3;
        var grip = figure.Chain($"Tail{number}_", "", "Hips", path);
        // Girths and middles are read by the same index and must be equally long; a bushy tail
        // therefore gets a fifth point, 0.6 along its last stretch.
        float[] girths = Tail.Bushy ? [0.42f, 0.92f, 1, 0.62f, 0] : [1, 0.68f, 0.4f, 0];
        Vector3[] middles = Tail.Bushy ? [.. path[..3], Vector3.Lerp(path[2], path[3], 0.6f), path[3]] : path;
        var coat = Tail.Colour == 0 ? Coat : new Coat(Tail.Colour, Tail.Colour, Tail.Colour);
        figure.Add(Hose(Tail.Count > 1 || Tail.Girth < 2 ? 6 : 8, [.. middles.Select((p, i) => At(p, girths[i] * Tail.Girth))]).Held(grip).Painted(s =>
        {
            float end = s.V + 0.25f * Grain(s, 0.8f, 0.15f, 4);
            // Fire goes before Tip, which a burning tail ignores.
            if (Tail.Burns) return coat.Paint(s).With(Flame(Coat.Accent, end * 2 - 1.2f), Step(0.55f, 0.7f, end));
            return Tail.Tip == 0 ? coat.Paint(s) : coat.Paint(s).With(coat.Grained(Rgb(Tail.Tip), s), Step(0.74f, 0.8f, end));
        }).Sharp(Tail.Count > 1 ? 0.6f : 1));
        for (int i = 0; i < 3 && Tail.Burns; i++)
        {
            var from = Vector3.Lerp(path[2], path[3], 0.75f - 0.3f * i);
            figure.Add(Leaf(from, from + V(0, 8 - 1.6f * i, -2), 2 - 0.3f * i, Vector3.UnitX, 0.7f, V(0, 0, -1), 0.3f)
                .Painted(s => Flame(Coat.Accent, 1 - s.V)).Held(grip(from)).Sharp(0.6f));
        }
    }

    private void DrawMane(Figure figure)
    {
        // Also leaves out the spines on the back, whatever Reach says.
        if (Mane.Length == 0) return;
        var up = Heading(Neck.Degrees + 90);
        // One lock for about every 2.4 units: a neck of 10 gives 4 steps and so five locks, from
        // just beyond the poll down to a quarter of the neck.
        int locks = (int)(Neck.Length / 2.4f);
        for (int i = 0; i <= locks; i++)
        {
            float share = 1.05f - 0.8f * i / locks;
            var root = Vector3.Lerp(Withers, Poll, share) + up * NeckGirth(share) * 0.8f;
            Lock(root, up - Heading(Neck.Degrees) * 0.7f, 1, Nape(root));
        }
        // A Reach of 0 makes both bounds equal, so nothing grows here; with 1 the wolf gets six,
        // ending over the rump.
        for (float z = Length * 0.7f; z > Length * (0.7f - 2 * Mane.Reach); z -= 3.2f)
        {
            // Runs from 0 at the shoulders to 1 at the hips; the locks shrink by it and sink with
            // the slope of the back.
            float behind = Step(Length * 0.7f, -Length, z);
            Lock(V(0, Back - 1.2f - Slope * behind, z), V(0, 1, -0.6f), 1 - 0.35f * behind, Spine(V(0, 0, z)));
        }

        void Lock(Vector3 root, Vector3 way, float size, Grip grip) => figure.Add(
            Leaf(root, root + way * Mane.Length * size, 2.3f, Vector3.UnitX, 0.55f, V(0, 0.4f, 0.4f), 0.4f).Tinted(Rgb(Mane.Colour), Rgb(Mane.Tip)).Held(grip));
    }
}
