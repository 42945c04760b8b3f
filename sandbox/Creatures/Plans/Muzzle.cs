/*
 * Models an animal's head out of an upper half with skull, ears and horns, and a lower half with
 * the jaw and what hangs from it. Both are drawn round the skull's middle in unscaled measures,
 * and Set then flattens, tilts, scales and moves each patch to its place. Draw does this for a
 * figure with a hinged jaw; callers without such a joint can combine Upper, Lower and Set
 * themselves. The lip line, End and TipY are shared by both halves, so that they keep meeting when
 * the snout changes.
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
/// Button adds a ball, Nostrils and Disc are painted on by Face, and Disc also flattens the end of
/// the snout. None leaves it bare.
/// </summary>
public enum Nose { Button, Nostrils, Disc, None }

public enum Horns { None, Swept, Curled, Lyre, Antlers, Bull }

/// <summary>
/// Beard, Tongue and Tusks are drawn with the lower half and move with the jaw. Blaze is just paint
/// in Face, and the rest belongs to the upper half.
/// </summary>
[Flags]
public enum Trait
{
    None = 0, Fangs = 1, Tusks = 2, Buckteeth = 4, Cheeks = 8, Beard = 16, Whiskers = 32,
    Barbels = 64, Brows = 128, Tongue = 256, Blaze = 512, Tufts = 1024, Curls = 2048,
}

/// <param name="Droop">Degrees outwards from upright.</param>
/// <param name="Widest">Where on its way: low makes it pointed, high makes it round.</param>
public readonly record struct Ears(float Length, float Width, float Droop = 18, float Widest = 0.4f);

/// <summary>The head of an animal, with a jaw that opens. It is drawn round the middle of a skull of radius 5.</summary>
public sealed record Muzzle
{
    /// <summary>The height of the line between the lips.</summary>
    private const float Lips = -3;

    private static readonly Vector3 _pink = Rgb(0xE8A09C), _horn = Rgb(0x8C7458);

    public float Size { get; init; } = 1;
    /// <summary>Degrees by which the nose points down.</summary>
    public float Tilt { get; init; } = 5;
    /// <summary>
    /// Widens the skull and moves ears, curls and cheeks outwards with it; the snout keeps its
    /// Girth.
    /// </summary>
    public float Broad { get; init; } = 1;
    /// <summary>
    /// Scales heights about the skull's middle. It must not be 0, as Set divides by it.
    /// </summary>
    public float Flat { get; init; } = 1;
    public float Snout { get; init; } = 5;
    /// <summary>The snout's half width at its root and at its end.</summary>
    public (float Root, float Tip) Girth { get; init; } = (2.6f, 1.7f);
    public Nose Nose { get; init; }
    public int NoseColour { get; init; } = 0x302830;
    /// <summary>
    /// Left unset, all its values are 0, not the defaults of the constructor, and a length of 0
    /// means no ears.
    /// </summary>
    public Ears Ears { get; init; }
    public Eye Eye { get; init; } = new(0x6A4020);
    public Horns Horns { get; init; }
    /// <summary>Of horns and tusks.</summary>
    public float HornSize { get; init; } = 1;
    public Trait Traits { get; init; }

    /// <summary>
    /// The z of the snout's end: 9.2 with the default snout.
    /// </summary>
    private float End => 4.2f + Snout;

    /// <summary>
    /// The height of the snout's middle at its end. It rises with the tip's girth, so that the
    /// lower edge stays just under the lip line however thick the snout is.
    /// </summary>
    private float TipY => Lips + Girth.Tip * 0.75f;

    /// <summary>Adds the joints Head and Jaw and all that hangs on them.</summary>
    public void Draw(Figure figure, string parent, Vector3 at, Coat coat)
    {
        figure.Joint("Head", parent, at - V(0, 1, 2) * Size);
        // The hinge goes through the same flattening, scaling and tilting as the patches do in
        // Set. Change one without the other and the jaw turns about a point off its place.
        figure.Joint("Jaw", "Head", at + Vector3.Transform(V(0, Lips * Flat, 0.5f) * Size, Pose.Angles(V(Tilt, 0, 0))));
        figure.Add("Head", Upper(coat).Select(patch => Set(patch, at)));
        figure.Add("Jaw", Lower(coat).Select(patch => Set(patch, at)));
    }

    /// <summary>
    /// The painter gets the height divided by Flat again, so that the face is coloured as if it
    /// were not flattened: with Flat 0.8 a point at 5 moves to 4 but is painted as 5. Placing comes
    /// last, so tilt and size apply to the finished shape.
    /// </summary>
    public Patch Set(Patch patch, Vector3 at) =>
        patch.Formed(p => p with { Y = p.Y * Flat }).Painted(s => patch.Paint(s with { P = s.P with { Y = s.P.Y / Flat } })).Placed(at, Size, V(Tilt, 0, 0));

    public IEnumerable<Patch> Upper(Coat coat)
    {
        var (root, tip) = Girth;
        // The last ring closes the snout: 0.6 of the tip's girth beyond End for a rounded one, at
        // End itself for the flat face of a disc.
        var skull = Lying(12, R(0, 0, -4.7f), R(0, 0, -3.6f, 3.5f * Broad, 3.3f), R(0, 0, -0.8f, 5.1f * Broad, 4.7f), R(0, 0, 2.4f, 4.5f * Broad, 4.1f),
            R(0, Lips + root * 0.8f, 4.3f, root * 1.04f, root * 0.9f), R(0, TipY, End - 0.2f, tip, tip * 0.85f),
            R(0, TipY, End + (Nose == Nose.Disc ? 0 : tip * 0.6f)));
        yield return Eye.On(skull.Painted(s => Face(coat, s)), 0.345f, 3.02f).Sharp(2.1f);
        // The ball is sized for a tip of at least 1.6, so a thin snout still has a visible nose.
        if (Nose == Nose.Button)
            yield return Ball(V(0, TipY + tip * 0.42f, End + tip * 0.25f), V(0.62f, 0.45f, 0.45f) * Max(tip, 1.6f))
                .Painted(s => Coat.Glossy(Rgb(NoseColour), s));
        if (Ears.Length > 0) yield return AtEar(Ear(coat)).Pair();
        // Horns and trimmings are drawn for the right side and paired here, so their methods must
        // not pair them.
        foreach (var patch in HornsOf(coat).Concat(Trimmings(coat))) yield return patch.Pair();
    }

    public IEnumerable<Patch> Lower(Coat coat)
    {
        var (root, tip) = Girth;
        // The jaw is coloured by its normal: pale below, then a dark rim, and the gullet where it
        // faces up, which shows when the mouth opens.
        yield return Lying(8, R(0, Lips + 0.4f, -0.5f, root, 1.5f), R(0, Lips - 0.1f, 3.8f, root * 0.92f, 1.25f),
                R(0, Lips - 0.1f, End - 0.9f, tip * 0.85f, 0.85f), R(0, Lips, End - 0.1f))
            .Painted(s => coat.Grained(coat.Pale, s).With(Ink, 0.7f * Step(0.1f, 0.4f, s.N.Y)).With(Gullet, Step(0.6f, 0.8f, s.N.Y)));
        if (Has(Trait.Beard))
            yield return Leaf(V(0, Lips, End - 3), V(0, Lips - 6, End - 1.5f), 1.4f, Vector3.UnitZ, 0.9f).Painted(s => coat.Grained(coat.Pale, s));
        if (Has(Trait.Tongue))
            yield return Leaf(V(0, Lips + 0.3f, End - 2), V(0, Lips - 2.2f, End + 1.8f), 0.9f, Vector3.UnitY, bow: V(0, 0.8f, 0.6f)).Tinted(Rgb(0xF06878));
        if (Has(Trait.Tusks))
        {
            var from = V(tip * 0.75f, Lips - 0.2f, End - 2.8f);
            yield return Horn(0.75f * HornSize, from, from + V(1.8f, 0.7f, 1) * HornSize, from + V(2.3f, 3.8f, 1.2f) * HornSize).Tinted(Ivory).Pair();
        }
    }

    private bool Has(Trait trait) => Traits.HasFlag(trait);

    /// <summary>
    /// Takes x without its sign, so both halves of the face match. Later colours cover earlier
    /// ones: coat, gullet, nose, nostrils.
    /// </summary>
    private Vector3 Face(Coat coat, Spot s)
    {
        var (x, y, z) = (Abs(s.P.X), s.P.Y, s.P.Z);
        // Positive where the pale muzzle begins. With a button nose the limit sinks by 1 near the
        // middle, from -0.9 to -1.9 on the skull, which leaves a strip of the main colour down the
        // bridge. Other noses have an even limit at -1.2.
        float pale = 0.4f * (Nose == Nose.Button ? -0.9f + 0.5f * Step(4, 5, z) - y - Step(1.2f, 0.4f, x) : -1.2f - y);
        float brow = Min(0.25f * (y - 2.2f - 0.45f * x + 0.35f * z), 0.2f * (End - 1 - z));
        if (Has(Trait.Blaze)) pale = Max(pale, Min(0.6f * (0.9f - x), 0.5f * z));
        // Markings are taken off the face, moss excepted.
        var colour = (coat.Marking == Marking.Moss ? coat : coat with { Marking = Marking.None })
            .Paint(s with { Down = s.Down * 1.5f, Girth = s.Girth * 1.5f }, pale, brow);
        // Paints the roof of the mouth: faces of the snout that look almost straight down.
        colour = colour.With(Gullet * 0.6f, Step(-0.85f, -0.95f, s.N.Y) * Step(2.5f, 3.5f, z));
        if (Nose is Nose.Button or Nose.None) return colour;
        colour = colour.With(Plain(Rgb(NoseColour), s), Nose == Nose.Disc ? Step(End - 1.2f, End - 0.9f, z) : 0.8f * Step(End - 2, End, z));
        // With the default tip of 1.7 the nostrils lie 0.77 to each side and have a radius of
        // 0.32; the radius stops growing at 0.42.
        float nostril = Length(x - Girth.Tip * 0.45f, (y - TipY - (Nose == Nose.Disc ? 0 : 0.3f * Girth.Tip)) * 0.75f);
        return z > End - 1 ? colour.With(Ink, 0.85f * Inside(nostril - Min(0.19f * Girth.Tip, 0.42f))) : colour;
    }

    /// <summary>
    /// Stands upright on the origin with its root sunk to -1; AtEar brings it to the skull. With
    /// length 5, Widest 0.4 puts the widest ring at 2 and narrows to 0.42 of the width at 4.2.
    /// Widest 0.8 puts it at 4 and still has 1.06 at 4.9. Above about 0.85 that third ring would
    /// pass the tip.
    /// </summary>
    private Patch Ear(Coat coat)
    {
        var (length, width, _, widest) = Ears;
        return Tube(Vector3.UnitZ, 6, R(0, -1, 0, width * (1.3f - widest), 1.1f), R(0, length * widest, 0, width, 0.75f),
                R(0, length * (0.7f + 0.35f * widest), 0.2f, width * (widest * 1.6f - 0.22f), 0.4f), R(0, length, 0.4f))
            .Painted(s => coat.Grained(coat.Main.With(coat.Dark, Step(0.5f, 0.85f, s.V)), s)
                .With(_pink.With(coat.Pale, 0.3f) * (0.6f + 0.5f * s.V), Step(0.36f, 0.27f, Abs(s.U)) * Step(0.85f, 0.75f, s.V)));
    }

    /// <summary>
    /// Shared by ears and tufts, so that the tufts stay on the tips. More droop turns the ear
    /// outwards and also moves its root out and down the skull.
    /// </summary>
    private Patch AtEar(Patch patch) => patch.Placed(V((2.5f + Ears.Droop / 55) * Broad, 3.5f - Ears.Droop / 60, -1.2f), 1, V(-6, 22, -Ears.Droop));

    /// <summary>
    /// Each horn starts near the origin, so that HornSize scales it about its root before it is
    /// moved to the skull. The smaller antler tines start close to points of the main beam and have
    /// to move with it.
    /// </summary>
    private IEnumerable<Patch> HornsOf(Coat coat)
    {
        Patch[] horns = Horns switch
        {
            Horns.Swept => [Horn(1.25f, V(0, -1, 0), V(0.4f, 3, -1), V(1.1f, 5.6f, -4), V(2, 6, -8))],
            Horns.Lyre => [Horn(1.15f, V(0, -1, 0), V(1.4f, 3.5f, -2), V(1.6f, 7, -5.5f), V(1, 10.5f, -8), V(2, 14.5f, -8.5f))],
            Horns.Bull => [Horn(1.7f, V(0.5f, -1.5f, 0), V(4.5f, 0.5f, 0), V(6.2f, 4.5f, 0.8f), V(4.6f, 9, 1.5f))],
            Horns.Curled => [Horn(2, V(0, -1, 0.5f), V(1.5f, 2.6f, -2), V(3.4f, 1.4f, -6), V(4.8f, -3, -6.4f),
                V(5.6f, -5.2f, -2.6f), V(7, -3.2f, 0.6f), V(8.6f, -1, 0.2f))],
            Horns.Antlers =>
            [
                Horn(0.95f, V(0, -1, 0), V(1.5f, 3, -2), V(4.4f, 6.4f, -5), V(5.6f, 10.5f, -7), V(4.6f, 14, -7.5f)),
                Horn(0.6f, V(1.2f, 2.4f, -1.6f), V(1.6f, 4.6f, 0.6f), V(1.4f, 7, 1)),
                Horn(0.6f, V(4, 6, -4.6f), V(3, 8.6f, -3), V(2.2f, 11, -3)),
                Horn(0.55f, V(4.8f, 7.4f, -5.6f), V(7.6f, 8.6f, -7.2f), V(9, 11.4f, -8.4f)),
            ],
            _ => [],
        };
        // Antlers take on the accent colour towards their tips. Other horns pale along their
        // length and are darkened in rings 1.3 apart.
        return horns.Select(horn => horn.Painted(s => Horns == Horns.Antlers
            ? Plain(Ivory.With(coat.Accent, Step(2, 16, s.P.Y) * 0.8f), s)
            : Plain(_horn.With(Ivory, s.V * 1.1f), s).Shaded(0.35f * Step(0.3f, 0.1f, Abs(Repeat(s.Down, 1.3f))))).Placed(V(1.9f, 3.9f, 0.4f), HornSize));
    }

    /// <summary>
    /// Lip follows the snout's tip and cheek the skull's breadth, which keeps the trimmings on the
    /// surface when those change.
    /// </summary>
    private IEnumerable<Patch> Trimmings(Coat coat)
    {
        float lip = Girth.Tip * 0.72f, cheek = 4 * Broad;
        if (Has(Trait.Fangs)) yield return Horn(0.45f, V(lip, Lips + 0.6f, End - 1.3f), V(lip + 0.2f, Lips - 1.4f, End - 1.2f)).Tinted(Ivory);
        if (Has(Trait.Buckteeth))
            yield return Leaf(V(0.36f, Lips + 0.6f, End - 0.2f), V(0.3f, Lips - 1.5f, End - 0.2f), 0.42f, Vector3.UnitZ, widest: 0.85f).Tinted(Ivory);
        if (Has(Trait.Brows)) yield return Leaf(V(1.4f, 2.4f, 3.2f), V(7.2f, 5.4f, -0.4f), 0.9f, Vector3.UnitZ, 0.6f, V(0.2f, 0, 0.9f)).Tinted(Vector3.One);
        if (Has(Trait.Barbels))
            yield return Horn(0.36f, V(lip, TipY, End - 0.8f), V(lip + 3.5f, TipY + 0.8f, End - 0.6f), V(lip + 6, -4, End - 3), V(lip + 8.5f, -3.5f, End - 7))
                .Tinted(Gold);
        if (Has(Trait.Tufts)) yield return AtEar(Horn(0.45f, V(0, Ears.Length - 1, 0.3f), V(-0.3f, Ears.Length + 2.6f, 0.4f)).Tinted(Ink));
        // Two arcs of curls from the crown down the side, counted in half turns from upright: five
        // at 0.09 to 0.81, then four farther back on a wider radius at 0.17 to 0.77. Placing them
        // between the first ones covers the gaps.
        for (int i = 0; i < 9 && Has(Trait.Curls); i++)
        {
            float round = i < 5 ? 0.09f + 0.18f * i : 0.17f + 0.2f * (i - 5), far = i < 5 ? 5 : 5.8f;
            yield return Turned(6, (1.7f, 0), (0.7f, 1.7f), (-1.4f, 1.9f))
                .Painted(s => Plain(coat.Dark, s).Seam(Repeat(s.Down + s.U * 0.5f, 1)))
                .Placed(V(float.SinPi(round) * far * Broad, float.CosPi(round) * far, i < 5 ? -0.6f : -3.6f), 1, V(0, -30, -180 * round));
        }
        // Two whiskers and two tufts of cheek hair for the right side; the second of each lies
        // lower.
        for (int i = 0; i < 2; i++)
        {
            if (Has(Trait.Whiskers)) yield return Horn(0.13f, V(lip, TipY, End - 1), V(lip + 5, TipY + 0.8f - 1.8f * i, End - 1.6f)).Tinted(Ivory);
            if (Has(Trait.Cheeks))
                yield return Leaf(V(cheek - 1 - i, -0.6f - 1.6f * i, 1), V(cheek + 3.6f - 1.2f * i, -1.2f - 3.2f * i, -2.2f), 1.8f, V(0.5f, 0, 1), 0.55f)
                    .Painted(s => coat.Grained(coat.Pale, s));
        }
    }
}
