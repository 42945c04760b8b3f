/*
 * Computes the colour of a point on the head from its position, so a face is formulas rather than
 * an image. Face.Of picks the mark that goes with a mood and body, and Paint then lays skin, mark,
 * eye, brow and mouth over each other, each step taking the colour so far and returning the new
 * one. Most shapes are written as a distance that is negative inside the shape, which Inside turns
 * into coverage with a soft edge. Heights are those of the pattern body, so they must move
 * together with the skull's rings in Head.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>
/// Face.Of never picks Skull or Blank; a face has them only when it is constructed directly.
/// </summary>
public enum Mark { None, Freckles, Stubble, Scar, Petals, Stripes, Wrinkles, Skull, Blank }

/// <summary>A painted face, seen from the front on the pattern body: x is the way from its middle, y the height.</summary>
/// <param name="Mood">0 open and calm, 1 keen, 2 merry.</param>
public sealed record Face(Race Race, bool Female, Vector3 Skin, int Mood, Mark Mark)
{
    /// <summary>
    /// Each row of eye colours below needs this many entries, as Eye indexes them by mood.
    /// </summary>
    public const int Moods = 3;

    /// <summary>
    /// Middle of the eye on either side, and the line where the lips meet. The colour rows below
    /// are indexed by the number of the Race, so they must keep the order of that enum.
    /// </summary>
    private const float EyeX = 1.36f, EyeY = 41.4f, MouthY = 39.5f;

    /// <summary>By race: the brows, the paint on the skin, and the eyes of each mood.</summary>
    private static readonly (int Brow, int Paint, int[] Eyes)[] _colours =
    [
        (0x4A3226, 0xD04048, [0x8A5A2C, 0x4880B8, 0x589058]),
        (0x9A7A48, 0x58A878, [0x40A880, 0x58A0E0, 0xA078D0]),
        (0xE0DCF0, 0x58287C, [0xE0A830, 0xD84050, 0x70D8E0]),
        (0x2C2A20, 0xB03020, [0xE0A020, 0xD05020, 0x90B830]),
        (0x8A4422, 0x3868A8, [0x4888C0, 0x7A5430, 0x58A060]),
        (0x58546C, 0x70388C, [0xC03850, 0x9060D0, 0xD8A840]),
    ];

    /// <summary>
    /// Multiplying by the second keeps red and cuts green and blue to two thirds, which turns skin
    /// rosy.
    /// </summary>
    private static readonly Vector3 _ink = Rgb(0x2A1A1C), _rose = new(1, 0.66f, 0.66f);

    /// <summary>
    /// The first matching arm wins, so order matters: a male elf gets a scar in mood 1, and petals
    /// only in mood 2 because the scar's arm stands above. What reaches the last arm is mood 2 of
    /// humans, orcs and female dwarves.
    /// </summary>
    public static Face Of(Folk folk, int mood) => new(folk.Race, folk.Female, Rgb(folk.Skin), mood, (mood, folk.Race, folk.Female) switch
    {
        (0, _, _) => Mark.None,
        (1, Race.Orc or Race.DarkElf or Race.Tirhan, _) => Mark.Stripes,
        (1, _, false) => Mark.Scar,
        (1, _, true) or (_, Race.Elf or Race.DarkElf or Race.Tirhan, _) => Mark.Petals,
        (_, Race.Dwarf, false) => Mark.Wrinkles,
        _ => folk.Female ? Mark.Freckles : Mark.Stubble,
    });

    public Vector3 Shadow => Skin * new Vector3(0.8f, 0.66f, 0.66f);

    /// <summary>
    /// Tilts the eyes and brows. It runs from -0.35 for a merry human woman to 1.4 (0.3 + 0.5 +
    /// 0.6) for a keen male orc.
    /// </summary>
    private float Fierce => (Female ? 0 : 0.3f) + (Race is Race.Orc or Race.DarkElf ? 0.5f : 0) + (Mood == 1 ? 0.6f : Mood == 2 ? -0.35f : 0);

    public Vector3 Paint(Spot s)
    {
        var c = Complexion(s);
        float x = Abs(s.P.X), y = s.P.Y;
        // The sides and back of the head get skin only; without this the features, which ignore
        // depth, would show again on the back of the skull.
        if (s.P.Z < 0.6f || Mark == Mark.Blank) return c;
        if (Mark == Mark.Skull) return Bones(c, x, y);
        // The innermost call paints first, so the eye covers a scar that runs through it. Mark and
        // eye need the signed x because they are not quite mirrored; brow and mouth are.
        return Mouth(Brow(Eye(Marked(c, s.P.X, y), s.P.X, y), x, y), x, y);
    }

    /// <summary>The skin with its light and shade, without features.</summary>
    public Vector3 Complexion(Spot s)
    {
        float x = Abs(s.P.X), y = s.P.Y, front = Step(0, 1.5f, s.P.Z);
        // Sides, underside of the jaw and top of the forehead add up. The jaw's edge climbs with x
        // squared: its shade begins at height 38.95 in the middle and at 39.83 where x is 2.
        float shade = 0.4f * Step(1.9f, 3.2f, x) + 0.5f * Step(39.3f, 38.1f, y - 0.22f * x * x + 0.35f) + 0.55f * Step(42.7f, 44.2f, y);
        shade += front * (0.5f * Blot(x - 1.05f, y - 41.85f, 1.15f, 0.7f) + 0.55f * Blot(x, y - 40.1f, 0.62f, 0.26f));
        return Skin.With(Shadow, shade).With(Skin * _rose, front * (Female || Race == Race.Dwarf ? 0.5f : 0.22f) * Blot(x - 1.8f, y - 40.4f, 1.15f, 0.8f));
    }

    private Vector3 Eye(Vector3 c, float signedX, float y)
    {
        // Runs from -1 at the inner corner to 1 at the outer one.
        float x = Abs(signedX), wide = Female ? 0.74f : 0.7f, across = (x - EyeX) / wide;
        float open = (Female ? 0.5f : 0.37f) * (Mood == 1 ? 0.78f : Mood == 2 ? 1.08f : 1) * (Race == Race.Orc ? 0.8f : 1) * (Mark == Mark.Wrinkles ? 0.7f : 1);
        // Height above a slanted eye line, so a larger Fierce lifts the outer corner. The arch is
        // held at zero or more, since Pow of a negative number with a broken exponent gives NaN.
        float up = y - EyeY - across * (0.05f + 0.09f * Fierce + (Race == Race.Elf ? 0.05f : 0)), arch = Max(0, 1 - across * across);
        // The lids as heights over that line. In the middle of a calm woman's eye they lie at 0.5
        // and -0.36; a merry eye has its lower lid raised.
        float top = open * Pow(arch, 0.62f), bottom = -open * (Mood == 2 ? 0.55f : 0.72f) * Pow(arch, 0.7f), within = Inside(Abs(across) - 1, 0.06f);
        if (Female) c = c.With(Skin * _rose * 0.85f, 0.55f * Blot(across - 0.3f, up - open, 1.2f, 0.42f));
        c = c.With(Shadow * 0.85f, 0.6f * Inside(Abs(up - top - 0.22f) - 0.02f, 0.04f) * Step(1, 0.5f, Abs(across)));

        // Distance from the middle of the iris, where 1 is its rim; the dark rim and the pupil are
        // both steps of this value.
        float radius = Female ? 0.42f : 0.35f, dx = x - EyeX + 0.05f, dy = y - EyeY - 0.06f, far = Length(dx, dy * 0.88f) / radius;
        var colour = Rgb(_colours[(int)Race].Eyes[Mood]);
        var iris = (colour * (0.85f - 0.6f * dy / radius)).With(_ink, Max(0.75f * Step(0.72f, 1, far), Step(0.5f, 0.36f, far)));
        var ball = Rgb(0xFCF8F4).With(iris, Inside(far - 1, 0.08f)).Shaded(0.55f * Step(0.26f, 0, top - up));
        // The sign undoes the mirroring, so the glint sits on the same side of both eyes, as from
        // one light.
        ball = ball.With(Vector3.One, Inside(Length(dx * Sign(signedX) - radius * 0.36f, dy - radius * 0.3f) - radius * 0.22f, 0.03f));
        c = c.With(ball, within * Inside(Max(up - top, bottom - up), 0.03f));

        // The upper lash line thickens outwards and runs on past the corner to the flick, rising
        // by half of what it goes beyond 1.
        float lash = (Female ? 0.085f : 0.055f) * (1 + 0.45f * across), flick = Female ? 1.28f : 1.1f;
        c = c.With(_ink, 0.45f * Inside(Abs(up - bottom) - 0.02f, 0.03f) * within * Step(-0.7f, 0.5f, across));
        return c.With(_ink, Inside(Abs(up - top - 0.03f - 0.5f * Max(0, across - 1)) - lash * Step(flick + 0.1f, 0.85f, across), 0.03f)
            * Step(-1.08f, -0.92f, across) * Inside(across - flick));
    }

    private Vector3 Brow(Vector3 c, float x, float y)
    {
        // From 0 at the inner end, x 0.55, to 1 at the outer end, x 2.25.
        float along = (x - 0.55f) / 1.7f, thick = (Female ? 0.065f : 0.14f) * (Race is Race.Dwarf or Race.Orc && !Female ? 1.6f : Race == Race.Elf ? 0.75f : 1);
        // Tilts about the point 0.65 along: a Fierce of 1.4 lowers the inner end by 0.27 and lifts
        // the outer one by 0.15.
        float line = (Female ? 42.42f : 42.3f) + 0.3f * Fierce * (along - 0.65f) + 0.17f * Sin(Math.Clamp(along, 0, 1) * 2.9f);
        var colour = Mark == Mark.Wrinkles ? Rgb(0xC8C0B8) : Rgb(_colours[(int)Race].Brow);
        return c.With(colour, 0.92f * Inside(Abs(y - line) - thick * (1.15f - 0.85f * along * along), 0.04f) * Step(-0.06f, 0.08f, along)
            * Step(1.04f, 0.9f, along));
    }

    private Vector3 Mouth(Vector3 c, float x, float y)
    {
        float wide = (Female ? 0.58f : 0.72f) * (Race == Race.Orc ? 1.45f : 1) * (Mood == 2 ? 1.15f : 1), across = x / wide, arch = Max(0, 1 - across * across);
        // Subtracting a share of across squared bends the mouth: its corners stand 0.2 higher when
        // merry and 0.02 lower when keen.
        float up = y - MouthY - (Mood == 2 ? 0.2f : Mood == 1 ? -0.02f : 0.09f) * across * across, full = Female ? 1 : 0.7f;
        // Only a merry mouth opens. The upper lip loses up to 40% of its height near the middle,
        // which makes the notch.
        float gap = Mood == 2 ? 0.15f * arch : 0, upper = 0.14f * full * arch * (1 - 0.4f * Step(0.3f, 0, across));
        var lip = Skin * (Female ? new Vector3(0.92f, 0.52f, 0.56f) : new(0.88f, 0.68f, 0.66f));
        c = c.With(Shadow, 0.5f * Blot(x, up + 0.42f + gap, 0.5f, 0.16f));
        c = c.With(lip * (up > 0 ? 0.88f : 1.05f), Inside(Max(up - upper, -up - gap - 0.22f * full * arch), 0.04f) * Step(1, 0.8f, across));
        c = c.With(Rgb(0xFFF8F0), Inside(Max(up, -up - gap) + 0.02f, 0.02f) * Step(0.95f, 0.8f, across));
        // Drawn last, so that the dark line between the lips stays on top of lips and teeth.
        return c.With(lip * 0.42f, 0.9f * Inside(Abs(up) - 0.022f, 0.03f) * Step(1.16f, 1, across));
    }

    private Vector3 Marked(Vector3 c, float signedX, float y)
    {
        // Scars use the signed x and so lie on one side; the other shapes use this mirrored one.
        float x = Abs(signedX);
        var paint = Rgb(_colours[(int)Race].Paint);
        return Mark switch
        {
            Mark.Freckles => c.With(Shadow * 0.8f, Step(0.3f, 0.15f, Cells(signedX * 3.6f + 20, y * 3.6f, 4096).Near)
                * Min(1, 2 * Blot(x - 1.3f, y - 40.55f, 1.4f, 0.55f))),
            Mark.Stubble => c.With(_ink, (0.2f + 0.14f * Value(x * 14, y * 14)) * Step(0.2f, -0.1f, y - 39.95f - 0.25f * Max(0, x - 1.3f) * x)),
            Mark.Scar => c.With(Skin * _rose * 0.8f, Inside(Abs(signedX - 1.75f + 0.22f * (y - 41.4f)) - 0.09f * Step(1.7f, 0.4f, Abs(y - 41.4f)), 0.03f)
                * Inside(Abs(y - 41.4f) - 1.5f)),
            Mark.Petals => c.With(paint, 4 * Max(Blot(x, y - 42.85f, 0.17f, 0.42f), Blot(x - 0.3f - 0.5f * (y - 42.7f), y - 42.7f, 0.13f, 0.26f))),
            Mark.Stripes => c.With(paint, 0.85f * Inside(Abs(Repeat(y - 40.55f - 0.25f * (x - 1), 0.5f)) - 0.09f * (x - 0.9f), 0.03f)
                * Inside(Abs(y - 40.3f - 0.25f * (x - 1)) - 0.5f) * Step(0.9f, 1.1f, x)),
            Mark.Wrinkles => c.With(Shadow * 0.9f, 0.7f * Wrinkles(x, y)),
            _ => c,
        };
    }

    /// <summary>
    /// Three sets of lines are added: across the forehead, under the eyes, and from the nose down
    /// past the mouth. The steps cut the last two circles down to arcs.
    /// </summary>
    private static float Wrinkles(float x, float y) =>
        Inside(Abs(Repeat(y + 0.04f * x * x, 0.33f)) - 0.02f, 0.04f) * Min(1, 2 * Blot(x, y - 43.1f, 2, 0.55f))
        + Inside(Abs(Length(x - EyeX, y - 41.75f) - 0.95f) - 0.02f, 0.04f) * Step(41.1f, 40.85f, y)
        + Inside(Abs(Length(x, (y - 39.4f) * 1.05f) - 1.15f) - 0.02f, 0.05f) * Step(39.2f, 39.6f, y) * Step(0.5f, 0.7f, x);

    private static Vector3 Bones(Vector3 c, float x, float y)
    {
        c = c.Shaded(0.9f * Blot(x - 2.2f, y - 39.8f, 1, 0.9f));
        // Sockets and nose come before the glow, which would otherwise be covered by their ink.
        c = c.With(_ink, 5 * Max(Blot(x - 1.3f, y - 41.5f - 0.15f * (x - 1.3f), 1.15f, 1), Blot(x - 0.15f, y - 40.4f, 0.3f, 0.5f)));
        c = c.With(Rgb(0x70E8FF), 2 * Blot(x - 1.25f, y - 41.45f, 0.36f, 0.36f));
        return c.With(_ink, Inside(x - 1.45f) * Max(Inside(Abs(y - 39.3f) - 0.04f, 0.04f),
            Inside(Abs(Repeat(x, 0.4f)) - 0.02f, 0.04f) * Inside(Abs(y - 39.3f) - 0.42f)));
    }
}
