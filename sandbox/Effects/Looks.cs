/*
 * Paints the textures of the effects from formulas and names the looks by which emitters refer to
 * them. Files walks Table, has Painter call the row's formula for each pixel, and returns the PNG
 * under the look's texture name. Formulas work in a square from -1 to 1 with y upwards; sheets go
 * through InSheet, which hands each cell its own such square and frame number. The looks must be
 * declared before Table, since static fields are set in the order of the text.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static System.MathF;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Effects;

/// <summary>The textures of all effects. They are white or grey with their form in alpha: emitters give the colour.</summary>
public static class Looks
{
    public static readonly Look Glow = new("fx_glow"), Ring = new("fx_ring"), Sigil = new("fx_sigil"), Streak = new("fx_streak"), Flash = new("fx_flash");
    public static readonly Look Crescent = new("fx_crescent"), Bolt = new("fx_bolt"), Veil = new("fx_veil"), Facets = new("fx_facets"), Flame = new("fx_flame");
    /// <summary>
    /// Puff shares the sheet of Puffs but stays on its first frame, so the sheet needs only one row
    /// in Table.
    /// </summary>
    public static readonly Look Puffs = new("fx_puffs", 2, 2, Frames: 4), Puff = Puffs with { Frames = 1 };
    /// <summary>
    /// The numbers are the frames that MoteDistance draws; changing one means changing the other.
    /// All share one texture, which is painted through the row of Star.
    /// </summary>
    public static readonly Look Star = Mote(0), Cross = Mote(1), Snow = Mote(2), Leaf = Mote(3), Chevron = Mote(6), Bubble = Mote(7);
    /// <summary>
    /// Frames 4 and 5, of which each particle shows one.
    /// </summary>
    public static readonly Look Notes = Mote(4) with { Frames = 2 };

    /// <summary>Each gives grey and alpha for x to the right and y upwards, from -1 to 1.</summary>
    private static readonly (Look Look, int Size, Func<float, float, (float Grey, float Alpha)> Paint)[] Table =
    [
        (Glow, 64, (x, y) => (1, Pow(Step(1, 0, Length(x, y)), 1.4f))),
        (Ring, 128, (x, y) => (1, Step(0.98f, 0.92f, Length(x, y)) * Pow(Step(0.45f, 0.95f, Length(x, y)), 4))),
        (Sigil, 256, (x, y) => (1, SigilAt(x, y))),
        (Streak, 64, (x, y) => (1, Step(1, 0.15f, Abs(x) / Max(0.01f, (1 - y * y) * (0.75f + 0.25f * y))) * Step(-1, -0.2f, y))),
        (Flash, 128, (x, y) => (1, FlashAt(x, y))),
        (Crescent, 128, (x, y) => (1, CrescentAt(x, y))),
        (Bolt, 256, (x, y) => (1, BoltAt(x, y))),
        (Veil, 128, (x, y) => (1, VeilAt(x, y))),
        (Facets, 32, (x, y) => (0.75f + 0.25f * x, 0.96f)),
        (Flame, 64, FlameAt),
        (Puffs, 128, (x, y) => InSheet(x, y, 2, 2, PuffAt)),
        (Star, 256, (x, y) => InSheet(x, y, 4, 2, (frame, u, v) => (1, Step(0.05f, -0.05f, MoteDistance(frame, u, v))))),
    ];

    /// <summary>
    /// Evaluated lazily: each enumeration paints the pictures again.
    /// </summary>
    public static IEnumerable<(string Name, byte[] Png)> Files => Table.Select(row =>
    {
        // The height follows from the grid so that cells stay square: the motes are 256 wide and
        // 256 * 2 / 4 = 128 high, eight cells of 64 by 64.
        var picture = Painter.Plain(row.Size, row.Size * row.Look.Rows / row.Look.Columns, (u, v) =>
        {
            // Painter counts v downwards, the formulas count y upwards, hence the flip.
            var (grey, alpha) = row.Paint(u * 2 - 1, 1 - v * 2);
            return new Vector4(grey, grey, grey, alpha);
        });
        return (row.Look.Texture, picture.ToPng());
    });

    private static Look Mote(int frame) => new("fx_motes", 4, 2, frame);

    private static float Length(float x, float y) => Sqrt(x * x + y * y);

    /// <summary>
    /// Alpha of a stroke about distance 0: full up to width - 0.004, gone at width + 0.012, which
    /// softens the edge. So width is half the stroke's thickness.
    /// </summary>
    private static float Line(float distance, float width) => Step(width + 0.012f, width - 0.004f, Abs(distance));

    /// <summary>
    /// Distance from a point to a segment. The two ends must differ, or the division below is by
    /// zero.
    /// </summary>
    private static float ToSegment(float x, float y, float x0, float y0, float x1, float y1)
    {
        var (dx, dy) = (x1 - x0, y1 - y0);
        // The place of the nearest point along the segment; the clamp keeps it between the ends,
        // which gives strokes round caps.
        var t = Math.Clamp(((x - x0) * dx + (y - y0) * dy) / (dx * dx + dy * dy), 0, 1);
        return Length(x - x0 - t * dx, y - y0 - t * dy);
    }

    /// <summary>The point turned into the first of so many equal slices, which lies about the x axis.</summary>
    private static (float X, float Y, int Slice) Folded(float x, float y, int slices)
    {
        // Rounding picks the nearest slice, so slices are centred on their axis. With 12 slices
        // the point (0, 1) is in slice 3 and turns into (1, 0).
        var slice = Round(Atan2(y, x) / Tau * slices);
        var (sin, cos) = SinCos(slice / slices * Tau);
        // Atan2 gives negative slices below the x axis; adding the count brings them into range,
        // so -3 of 12 becomes 9.
        return (x * cos + y * sin, y * cos - x * sin, ((int)slice + slices) % slices);
    }

    /// <summary>Frames run down each column first.</summary>
    private static (float, float) InSheet(float x, float y, int columns, int rows, Func<int, float, float, (float, float)> paint)
    {
        // Counts cells from the top left, x and y having been turned into columns and rows.
        var (u, v) = ((x + 1) / 2 * columns, (1 - y) / 2 * rows);
        // In the sheet of 4 by 2, the top cell of the second column is frame 1 * 2 + 0 = 2. The
        // fractions are spread to -1 to 1 again, with y upwards.
        return paint((int)u * rows + (int)v, u % 1 * 2 - 1, 1 - v % 1 * 2);
    }

    /// <summary>Two rings with broken strokes between them, two squares, and a ring in the middle.</summary>
    private static float SigilAt(float x, float y)
    {
        var r = Length(x, y);
        var lines = Max(Max(Line(r - 0.95f, 0.024f), Line(r - 0.75f, 0.016f)), Line(r - 0.33f, 0.016f));
        // Both squares have a half-side of 0.53; the factor 0.7071 turns the second by an eighth
        // of a turn without changing its size.
        var squares = Max(Line(Max(Abs(x), Abs(y)) - 0.53f, 0.016f), Line((Abs(x) + Abs(y)) * 0.7071f - 0.53f, 0.016f));
        var (along, across, slice) = Folded(x, y, 16);
        // Three strokes lie one above the other from 0.785 outwards, 0.045 apart; 0.85 falls into
        // stroke 1. The clamp gives places beyond them to the nearest.
        var stroke = (int)Math.Clamp((along - 0.785f) / 0.045f, 0, 2);
        // The hash decides for each stroke whether it is whole or has a gap in the middle, the
        // same way at each run.
        var whole = Hash(slice, stroke, 5) > 0.5f || Abs(across) > 0.025f;
        var signs = whole && Abs(across) < 0.095f ? Line(along - 0.805f - stroke * 0.045f, 0.008f) : 0;
        // Max instead of a sum, so that crossings are no brighter than lines; the last term is a
        // faint fill of the disc.
        return Max(Max(lines, squares), Max(signs, 0.12f * Step(0.97f, 0.93f, r) * Step(0.2f, 0.9f, r)));
    }

    private static float FlashAt(float x, float y)
    {
        var (along, across, slice) = Folded(x, y, 12);
        // Slices 0, 3, 6 and 9 get the four long rays, the others a length of their own.
        var reach = slice % 3 == 0 ? 0.98f : 0.5f + 0.3f * Hash(slice, 1, 9);
        // A ray narrows from 0.1 at the centre to nothing at its reach; the small addend keeps the
        // divisor above zero near the tip.
        var spike = along < reach ? Step(1, 0.3f, Abs(across) / (0.1f * (1 - along / reach) + 1e-3f)) : 0;
        return Max(spike, Step(0.5f, 0.08f, Length(x, y)));
    }

    /// <summary>Bulges upwards, with a sharp outer edge.</summary>
    private static float CrescentAt(float x, float y)
    {
        var r = Length(x, y + 0.45f);
        // With x given first, the angle is 0 straight up and grows alike to both sides; 1 marks
        // the horns.
        var angle = Abs(Atan2(x, y + 0.45f)) / 1.35f;
        // Thickness falls from 0.34 at the top to 0 at the horns; beyond them it is negative and
        // the next line returns 0.
        var width = 0.34f * (1 - angle * angle);
        return width <= 0 ? 0 : Step(0.99f, 0.96f, r) * Step(0.98f - width - 0.02f, 0.98f - width * 0.3f, r);
    }

    private static float BoltAt(float x, float y)
    {
        var at = (y + 1) * 6;
        // Joins random points, one at each of twelve steps of height, by straight lines, and adds
        // a finer tremble.
        var path = float.Lerp(Hash((int)at, 0, 3), Hash((int)at + 1, 0, 3), at % 1) - 0.5f + (Value(y * 22, 0) - 0.5f) * 0.2f;
        // The factor draws the path to x = 0 at the lower end, so the bolt strikes the middle
        // there.
        var away = Abs(x - path * Step(-1, -0.7f, y));
        return Max(Step(0.11f, 0.05f, away), 0.4f * Step(0.42f, 0, away)) * Step(1, 0.7f, y);
    }

    /// <summary>Rays of unequal height; it joins left to right.</summary>
    private static float VeilAt(float x, float y)
    {
        // The noise coordinate runs from 0 to 18 across the picture, and 18 is also passed as an
        // argument; change both together or the sides no longer meet.
        var height = 0.35f + 0.65f * Value((x + 1) * 9, 0, 18, 4);
        return Pow(Step(height, 0, (y + 1) / 2), 1.3f) * Step(-1, -0.95f, y);
    }

    private static (float, float) FlameAt(float x, float y)
    {
        var up = (y + 1) / 2;
        // Zero at the foot and at the tip, which is why the division below has a least width.
        var width = 1.9f * Sqrt(up) * Pow(1 - up, 1.1f);
        // Sway and noise both grow with height, so the foot stands still while the tip licks
        // about.
        var inside = Abs(x - 0.4f * Sin(up * 8) * up) / Max(width, 0.01f) + (Value(x * 5 + 9, up * 2.5f) - 0.5f) * up * 1.6f;
        return (1, Step(1, 0.25f, inside) * Step(0, 0.3f, up) * Step(1, 0.9f, up));
    }

    private static (float, float) PuffAt(int frame, float x, float y)
    {
        // The frame goes into the seed, which makes the four puffs differ.
        var cloud = Cloud(x * 2.2f + 9, y * 2.2f + 9, 3, seed: frame * 7);
        // The last factor brings alpha to 0 at radius 1 whatever the cloud does, so a puff does
        // not spill into the next cell.
        return (Math.Clamp(0.66f + 0.5f * cloud + 0.08f * y, 0, 1), Step(0.85f, 0.3f, Length(x, y) + (cloud - 0.5f) * 0.8f) * Step(1, 0.8f, Length(x, y)));
    }

    /// <summary>Below 0 inside: star, cross, snowflake, leaf, two notes, chevron, bubble.</summary>
    private static float MoteDistance(int frame, float x, float y)
    {
        var (along, across, _) = Folded(x, y, 6);
        // Min joins shapes and Max keeps what they share. The leaf is the overlap of two circles
        // of radius 1.1 centred at x = -0.7 and 0.7, thus 0.4 to each side of the middle. Values
        // need not be true distances, but their scale near 0 sets how soft the edge gets, as alpha
        // runs from 0.05 to -0.05.
        return frame switch
        {
            0 => (Pow(Abs(x), 0.55f) + Pow(Abs(y), 0.55f) - 0.95f) * 0.5f,
            1 => Min(Max(Abs(x) - 0.24f, Abs(y) - 0.78f), Max(Abs(y) - 0.24f, Abs(x) - 0.78f)),
            2 => Min(ToSegment(along, across, 0, 0, 0.82f, 0), ToSegment(along, Abs(across), 0.42f, 0, 0.64f, 0.22f)) - 0.07f,
            3 => Length(Abs(x) + 0.7f, y) - 1.1f,
            4 => Min(Note(x + 0.15f, y), ToSegment(x, y, 0.08f, 0.72f, 0.5f, 0.3f) - 0.1f),
            5 => Min(Min(Note(x + 0.5f, y), Note(x - 0.42f, y)), ToSegment(x, y, -0.25f, 0.68f, 0.62f, 0.68f) - 0.12f),
            6 => ToSegment(Abs(x), y, 0, 0.4f, 0.62f, -0.3f) - 0.19f,
            _ => Min(Abs(Length(x, y) - 0.72f) - 0.1f, Length(x + 0.25f, y - 0.28f) - 0.17f),
        };

        // A head flattened by 1.25, so 0.32 wide but 0.256 high to each side, joined to a stem on
        // its right.
        static float Note(float x, float y) => Min(Length(x, (y + 0.52f) * 1.25f) - 0.32f, ToSegment(x, y, 0.24f, -0.5f, 0.24f, 0.72f) - 0.07f);
    }
}
