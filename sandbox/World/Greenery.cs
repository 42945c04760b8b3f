/*
 * Paints the bark and plant pictures from hashes and noise, with no image files. Each Surface is
 * given a name and a painter; bark painters build on Relief, while Card wraps the painters that
 * strew strokes over a clear picture with Leaf. Positions run from 0 to 1 with y growing
 * downwards, so an angle of -PI/2 points up and PI/2 points down. Strokes are placed by hashing
 * their index with the seed, so a seed stands for one fixed arrangement. The order of the loops
 * matters too, since later strokes are meant to lie in front.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.World;

/// <summary>Bark, leaves and blades. Leaves are cut out of clear pictures and drawn from both sides.</summary>
public static class Greenery
{
    public static readonly Surface Bark = new("bark", 64, () => Rind(0x7A5C42, 0x4E3928, 301));
    public static readonly Surface PineBark = new("bark_pine", 64, () => Rind(0x8A5B42, 0x5B3A2C, 302));
    public static readonly Surface Birch = new("bark_birch", 64, WhiteRind);
    /// <summary>
    /// The broadleaf cards share one painter and differ in their two colours and the seed; a new
    /// kind needs its own seed, or its leaves fall in the same places as another's.
    /// </summary>
    public static readonly Surface Oak = Card("leaves_oak", () => Twigs(0x4F7A2C, 0x8CA743, 303));
    public static readonly Surface Linden = Card("leaves_linden", () => Twigs(0x6D8E33, 0xABB552, 304));
    public static readonly Surface Amber = Card("leaves_amber", () => Twigs(0xB5642A, 0xDDA23C, 305));
    public static readonly Surface Scarlet = Card("leaves_scarlet", () => Twigs(0x9C3B2A, 0xD06D38, 306));
    public static readonly Surface Cherry = Card("leaves_cherry", () => Twigs(0xDD93A6, 0xF8CFD3, 307));
    public static readonly Surface Pine = Card("leaves_pine", () => Needles(0x2F5238, 0x5E8449, 308));
    public static readonly Surface Grass = Card("grass", () => Blades(0x55752F, 0xA0AE50, 309, 0));
    public static readonly Surface DryGrass = Card("grass_dry", () => Blades(0x78823E, 0xB3B05E, 310, 0));
    public static readonly Surface Wheat = Card("wheat", () => Blades(0xA98A3C, 0xD9B863, 311, 1));
    public static readonly Surface Reeds = Card("reeds", () => Blades(0x5B7436, 0x9C9A4C, 312, 2));
    public static readonly Surface Ferns = Card("ferns", Fronds);
    public static readonly Surface Poppies = Card("flowers_red", () => Blooms(0xD0432E, 0xE8803A, 313));
    public static readonly Surface Asters = Card("flowers_blue", () => Blooms(0x6C74C4, 0xB79AD6, 314));
    public static readonly Surface Daisies = Card("flowers_white", () => Blooms(0xF0E8CE, 0xE9C848, 315));
    public static readonly Surface Ivy = Card("ivy", () => Twigs(0x3F6A2D, 0x6F9440, 316));

    /// <summary>
    /// Every cut-out plant goes through here, so a change of cutoff or sidedness reaches them all
    /// at once, while the three barks stay as they are.
    /// </summary>
    private static Surface Card(string name, Func<Picture> paint) => new(name, 64, paint) { TwoSided = true, Cutoff = 0.4f, Airy = true };

    private static Picture Rind(int light, int dark, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark);
        // Six units across against two along stretch the ridges into long upright furrows, and the
        // cloud added to u makes them wander sideways instead of running dead straight.
        float Furrow(float u, float v) => Ridge(u * 6 + Cloud(u * 3, v * 3, 2, 3, seed) * 1.5f, v * 2, 3, 6, seed + 1);
        // Height picks the colour: at 0.1 or lower the bark is fully dark, at 0.65 or higher fully
        // light. The second cloud then varies the brightness, so equal heights don't look equal.
        return Relief(128, 2.4f, Furrow, (u, v, h) => Vector3.Lerp(d, l, Step(0.1f, 0.65f, h)) * (0.85f + 0.3f * Cloud(u * 4, v * 4, 2, 4, seed + 2)));
    }

    private static Picture WhiteRind()
    {
        Vector3 white = Rgb(0xCFC8B8), dark = Rgb(0x4A4038);
        // The marks use 3 cells across but 14 up, which makes them wide and low like the scars of
        // a birch. They show only where the value passes 0.7 and are fully dark from 0.8.
        return Relief(128, 0.8f, (u, v) => Cloud(u * 4, v * 12, 3, 4, 317), (u, v, h) =>
            Vector3.Lerp(white * (0.85f + 0.2f * h), dark, Step(0.7f, 0.8f, Value(u * 3, v * 14, 3, 14, 318))));
    }

    /// <summary>A thick spray of leaves, darker behind, lighter in front and above.</summary>
    private static Picture Twigs(int dark, int light, int seed)
    {
        Vector3 d = Rgb(dark), l = Rgb(light);
        var p = Clear(256, 256, Vector3.Lerp(d, l, 0.35f));
        const int Count = 420;
        for (int i = 0; i < Count; i++)
        {
            // The square root spreads the leaves evenly over the disc; without it they would crowd
            // in the middle. The sine reads the same hash as the angle below, so the rim swells
            // into five lobes, between 0.30 and 0.42 from the centre.
            float front = (float)i / Count, r = MathF.Sqrt(Hash(i, 1, seed)) * (0.36f + 0.06f * MathF.Sin(Hash(i, 2, seed) * 5 * MathF.Tau)),
                a = Hash(i, 2, seed) * MathF.Tau;
            Vector2 at = new(0.5f + MathF.Cos(a) * r, 0.5f + MathF.Sin(a) * r);
            float turn = a + (Hash(i, 3, seed) - 0.5f) * 2.2f, length = 0.052f + 0.032f * Hash(i, 4, seed);
            // Leaves painted late, leaves high up and a little chance all lighten the tone. The
            // last leaf at mid-height with a hash of 0.5 gets about 0.65 + 0 + 0.15 = 0.8, the
            // first one there only 0.15.
            float tone = Math.Clamp(front * 0.65f + (0.5f - at.Y) * 0.55f + Hash(i, 5, seed) * 0.3f, 0, 1);
            var c = Vector3.Lerp(d * 0.82f, l, tone);
            Leaf(p, at, turn, length, length * 0.36f, c, c * 1.1f);
        }
        return p;
    }

    /// <summary>A fan of twigs that hang from the top edge, dark above and light at the ragged lower end.</summary>
    private static Picture Needles(int dark, int light, int seed)
    {
        Vector3 d = Rgb(dark), l = Rgb(light);
        var p = Clear(256, 256, Vector3.Lerp(d, l, 0.3f));
        for (int row = 0; row < 9; row++)
            for (int i = 0; i < 15; i++)
            {
                // Each twig keeps to its own fifteenth of the width, with a jitter of less than
                // half a slot either way, so no gaps open. The angle starts straight down and
                // leans outwards on both sides, which makes the fan.
                float t = row / 8f, x = (i + 0.5f + (Hash(i, row, seed) - 0.5f) * 0.9f) / 15, angle = MathF.PI / 2 - (x - 0.5f) * 0.7f;
                // Row 0 starts at or just above the top edge, so the twigs seem to come from
                // outside the picture. Rows go downwards, and each covers the roots of the one
                // above; the spread widens from 0.72 to the full width.
                Vector2 at = new(0.5f + (x - 0.5f) * (0.72f + 0.28f * t), t * 0.74f - 0.05f + 0.05f * Hash(i, row, seed + 1));
                float length = 0.2f + 0.1f * Hash(i, row, seed + 2);
                var c = Vector3.Lerp(d, l, t * 0.62f + 0.3f * Hash(i, row, seed + 3));
                // Nine pairs of needles stand along the twig, 0.7 radians to either side, and the
                // stem is laid over their roots afterwards.
                for (int k = 0; k < 9; k++)
                    for (int side = -1; side <= 1; side += 2)
                        Leaf(p, at + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * length * k / 9,
                            angle + side * 0.7f, 0.05f, 0.0105f, c * 0.92f, c * 1.12f);
                Leaf(p, at, angle, length + 0.02f, 0.012f, c * 0.8f, c);
            }
        return p;
    }

    /// <summary>Blades growing from the bottom; kind 1 bears ears, kind 2 bulrushes.</summary>
    private static Picture Blades(int dark, int light, int seed, int kind)
    {
        Vector3 d = Rgb(dark), l = Rgb(light);
        var p = Clear(256, 256, Vector3.Lerp(d, l, 0.4f));
        int count = kind == 0 ? 64 : 38;
        for (int i = 0; i < count; i++)
        {
            float x = 0.12f + 0.76f * Hash(i, 1, seed), lean = (x - 0.5f) * 0.9f + (Hash(i, 2, seed) - 0.5f) * 0.5f;
            // Blades in the middle may grow taller than those at the sides. For plain grass the
            // tallest possible is 0.42 + 0.36 * 1.4 = 0.924 at x = 0.5, so the tips stay below the
            // top edge.
            float height = (kind == 0 ? 0.42f : 0.62f) + 0.36f * Hash(i, 3, seed) * (kind == 0 ? 1.4f : 0.95f) * (1 - MathF.Abs(x - 0.5f));
            // The foot lies just below the picture, so the blade is cut by the edge and shows no
            // rounded end.
            Vector2 foot = new(x, 1.01f);
            var c = Vector3.Lerp(d, l, 0.15f + 0.55f * i / count);
            float up = -MathF.PI / 2 + lean * 0.55f;
            Leaf(p, foot, up, height, kind == 0 ? 0.017f : 0.011f, c * 0.7f, Vector3.Lerp(c, l, 0.6f), 0.25f);
            // The point at 94 percent of the blade is where ears and bulrushes are hung; it must
            // follow the same angle and height as the blade itself.
            Vector2 top = foot + new Vector2(MathF.Cos(up), MathF.Sin(up)) * height * 0.94f;
            // Seven grains step down from the tip by 0.022 each, leaning left and right in turn.
            if (kind == 1)
                for (int k = 0; k < 7; k++)
                    Leaf(p, top + new Vector2(0, 0.022f * k), up + (k % 2 == 0 ? 0.55f : -0.55f), 0.05f, 0.013f, l, l * 1.12f);
            // Every third reed bears a head, 13 of the 38. It starts 0.1 below the tip and is 0.13
            // long, so it closes over the end of the stalk.
            if (kind == 2 && i % 3 == 0) Leaf(p, top + new Vector2(0, 0.1f), up, 0.13f, 0.02f, Rgb(0x6B4429), Rgb(0x7E5433), 0.5f);
        }
        return p;
    }

    /// <summary>
    /// Seven fronds fan out from the middle of the bottom edge, up to 1.08 radians from upright,
    /// the outer ones shorter. No stem is drawn: the pairs of leaflets alone make the line, and
    /// they begin at k = 2 to keep the crowded foot open.
    /// </summary>
    private static Picture Fronds()
    {
        Vector3 d = Rgb(0x3E6B2C), l = Rgb(0x86A544);
        var p = Clear(256, 256, Vector3.Lerp(d, l, 0.4f));
        for (int frond = 0; frond < 7; frond++)
        {
            float angle = -MathF.PI / 2 + (frond - 3) * 0.36f, length = 0.86f - 0.05f * MathF.Abs(frond - 3);
            Vector2 along = new(MathF.Cos(angle), MathF.Sin(angle));
            for (int k = 2; k < 24; k++)
            {
                float t = k / 24f;
                // The drop grows with the square of t, so a frond leaves the ground straight and
                // bends down towards its tip.
                Vector2 at = new Vector2(0.5f, 1) + along * length * t + new Vector2(0, t * t * 0.12f);
                var c = Vector3.Lerp(d, l, 0.2f + 0.7f * t);
                // The sine makes leaflets longest a little past the middle, about 0.135 at t =
                // 0.54, and shorter to both ends; the added 0.015 keeps them from vanishing.
                for (int s = -1; s <= 1; s += 2) Leaf(p, at, angle + s * 1.15f, 0.12f * MathF.Sin(t * 2.9f) + 0.015f, 0.013f, c, c * 1.15f);
            }
        }
        return p;
    }

    /// <summary>Grass below, heads of five petals above.</summary>
    private static Picture Blooms(int petal, int heart, int seed)
    {
        // The grass has to come first so that the flowers lie over it. It uses hash channels 1 to
        // 3 of the same seed, which is why the heads take theirs from 11 up.
        var p = Blades(0x527030, 0x8CA049, seed, 0);
        Vector3 c = Rgb(petal), h = Rgb(heart);
        for (int i = 0; i < 17; i++)
        {
            Vector2 at = new(0.1f + 0.8f * Hash(i, 11, seed), 0.1f + 0.5f * Hash(i, 12, seed));
            float size = 0.042f + 0.02f * Hash(i, 13, seed), tone = 0.85f + 0.3f * Hash(i, 14, seed);
            // The stalk runs down from the head for 0.4, so the lowest head, at 0.6, just reaches
            // the bottom and higher ones end among the grass.
            Leaf(p, at, MathF.PI / 2, 0.4f, 0.007f, Rgb(0x5F7D35), Rgb(0x4E6A2D));
            // The loop lays six petals 60 degrees apart; adding i turns each head differently.
            for (int k = 0; k < 6; k++) Leaf(p, at, k * MathF.Tau / 6 + i, size * 1.25f, size * 0.55f, c * tone * 0.9f, c * tone, 0.6f);
            // The heart comes last, over the petals' roots. It starts 0.3 of the size to the left
            // and is 0.6 long, which centres it.
            Leaf(p, at - new Vector2(size * 0.3f, 0), 0, size * 0.6f, size * 0.3f, h, h, 0.5f);
        }
        return p;
    }
}
