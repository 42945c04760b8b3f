/*
 * Paints the textures for building materials, cloth, rock, fire and falling water out of noise and
 * simple geometry. Each field gives a Surface its name, a number, sometimes flags, and a delegate
 * to one of the painters below. A painter either hands Relief a height function and a colour
 * function that also receives h, or hands Plain one function that returns colour and alpha
 * together. Where grooves and colours must coincide, both functions call the same local helper
 * with the same seed. The painters keep nothing between calls: their pictures follow from
 * coordinates, colours and seeds.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.World;

/// <summary>What people build with: walls, roofs, wood, metal, cloth.</summary>
public static class Surfaces
{
    /// <summary>
    /// Light stone, dark stone and joint, then the seed. Masonry counts up from the seed to seed +
    /// 6, so that its joints, tones, wear and stains do not follow one another.
    /// </summary>
    public static readonly Surface Stone = new("stone", 128, () => Masonry(0xC2B59E, 0xA1957F, 0x75695A, 201));
    public static readonly Surface OldStone = new("oldstone", 128, () => Masonry(0xAEAA94, 0x8E907A, 0x5D5F4B, 202, 0x6E8040));
    public static readonly Surface Marble = new("marble", 160, () => Masonry(0xE0D6C0, 0xCBBFA9, 0x9F927D, 203));
    public static readonly Surface Cream = new("plaster_cream", 128, () => Plaster(0xE6D3AE, 204));
    public static readonly Surface Ochre = new("plaster_ochre", 128, () => Plaster(0xDBAE6C, 205));
    public static readonly Surface Rose = new("plaster_rose", 128, () => Plaster(0xD8A48A, 206));
    /// <summary>
    /// With a single board Wood leaves out the gaps, so a beam shows grain only.
    /// </summary>
    public static readonly Surface Timber = new("timber", 64, () => Wood(0x73523A, 0x543A29, 1, 207));
    public static readonly Surface Planks = new("planks", 96, () => Wood(0xAE8557, 0x876240, 6, 208));
    public static readonly Surface GreyPlanks = new("planks_grey", 96, () => Wood(0xA89D8A, 0x80776A, 6, 209));
    public static readonly Surface RedRoof = new("roof_red", 80, () => Tiles(0xB4573A, 0x8C3D2C, 0xC97B4C, 210));
    public static readonly Surface TealRoof = new("roof_teal", 80, () => Tiles(0x4C7D7E, 0x39616A, 0x6E9C8E, 211));
    public static readonly Surface Thatch = new("thatch", 96, () => Straw(0xB99B5A, 0x8C7040, 212));
    public static readonly Surface Iron = new("iron", 64, () => Metal(0x56534F, 213));
    public static readonly Surface Gold = new("gold", 64, () => Metal(0xC39A45, 214));
    public static readonly Surface Hay = new("hay", 48, () => Straw(0xCBAE62, 0xA08240, 215));
    public static readonly Surface RedCloth = new("cloth_red", 64, () => Stripes(0xB5402F, 0xD9CBAA, 216)) { TwoSided = true, Airy = true };
    public static readonly Surface BlueCloth = new("cloth_blue", 64, () => Stripes(0x3F6C8E, 0xD9CBAA, 217)) { TwoSided = true, Airy = true };
    public static readonly Surface GoldCloth = new("cloth_gold", 64, () => Stripes(0xC7923B, 0xD9CBAA, 218)) { TwoSided = true, Airy = true };
    public static readonly Surface Sail = new("sail", 96, () => Stripes(0xC9BC9E, 0xD6CBB0, 219)) { TwoSided = true, Airy = true };
    public static readonly Surface Lacquer = new("lacquer", 128, () => Plaster(0xB8402F, 224));
    /// <summary>
    /// Two noises stretched at right angles, 40 by 8 and 8 by 40, cross like warp and weft. The
    /// raised threads also come out lighter, because the colour grows with h.
    /// </summary>
    public static readonly Surface Sackcloth = new("sackcloth", 40, () => Relief(128, 1.2f,
        (u, v) => Value(u * 40, v * 8, 40, 8, 225) * 0.4f + Value(u * 8, v * 40, 8, 40, 226) * 0.4f,
        (u, v, h) => Rgb(0xB49A6C) * (0.75f + 0.4f * h)));
    public static readonly Surface Boulder = new("boulder", 230, () => Rock(0xB3A793, 0x837B6E, 0x83894A, 220));
    public static readonly Surface RedBoulder = new("boulder_warm", 230, () => Rock(0xC29A76, 0x93705A, 0x8A8650, 221));
    public static readonly Surface Openings = new("openings", 128, Doors);
    public static readonly Surface Fruit = new("fruit", 48, Fruits);
    public static readonly Surface Lamp = new("lamplight", 32, () => Plain(32, 32, (u, v) => new(1, 0.86f, 0.52f, 1)));
    public static readonly Surface Halo = new("halo", 32, () => Plain(64, 64, (u, v) =>
    {
        // The distance from the centre is doubled, so d falls from 1 in the middle to 0 at the
        // middle of each side, and the clamp keeps the corners at 0 too. Squaring softens the rim:
        // halfway out d is 0.5 and the colour is scaled by 0.125. Alpha stays 1; the fading is
        // done by going black.
        float d = 1 - Math.Clamp(2 * MathF.Sqrt((u - 0.5f) * (u - 0.5f) + (v - 0.5f) * (v - 0.5f)), 0, 1);
        return new Vector4(new Vector3(0.95f, 0.62f, 0.26f) * d * d * 0.5f, 1);
    }))
    { Glow = true, TwoSided = true, Airy = true };
    public static readonly Surface Flags = new("flagstones", 200, () => Slabs(0x9A8F7E, 0x7D7468, 222));
    /// <summary>A runner: u across from border to border, v along it.</summary>
    public static readonly Surface Carpet = new("carpet", 190, Runner);
    public static readonly Surface Flame = new("flame", 32, Tongues) { Glow = true, TwoSided = true, Airy = true };
    /// <summary>Sunlight in dusty air, strongest at the top.</summary>
    public static readonly Surface Shaft = new("lightshaft", 32, () => Plain(32, 32, (u, v) =>
        new Vector4(new Vector3(0.34f, 0.27f, 0.16f) * MathF.Sin(u * MathF.PI) * v * v, 1)))
    { Glow = true, TwoSided = true, Airy = true };
    public static readonly Surface Foam = new("foam", 300, Falls) { Glow = true, TwoSided = true, Airy = true, Pan = new(0, 0.55f) };
    /// <summary>
    /// Water colours the whole picture, unlike Falls with its black gaps, so this surface goes
    /// without Glow.
    /// </summary>
    public static readonly Surface Falling = new("falling_water", 300, Water) { TwoSided = true, Airy = true, Pan = new(0, 0.4f) };

    /// <summary>Parts of the openings' picture: left, bottom, right, top.</summary>
    public static readonly Vector4 Window = new(0, 0.5f, 0.5f, 1), Door = new(0.5f, 0.5f, 0.75f, 1),
        Gate = new(0, 0, 0.5f, 0.5f), Slit = new(0.75f, 0.5f, 1, 1), Rosette = new(0.5f, 0, 1, 0.5f);

    /// <summary>Rows of hewn stones of different lengths, each with its own tone.</summary>
    private static Picture Masonry(int light, int dark, int joint, int seed, int moss = 0)
    {
        Vector3 l = Rgb(light), d = Rgb(dark), j = Rgb(joint), m = Rgb(moss);
        // Block finds the stone under a point and returns the distance to its nearest joint and a
        // random number for its tone. Every row has three cells, each split into two stones.
        const int Rows = 6;
        (float Edge, float Id) Block(float u, float v)
        {
            int row = (int)(v * Rows);
            // Each row is pushed sideways by its own amount so that upright joints do not line up.
            // The push carries x past 3, which is why the column is wrapped below: with a push of
            // 0.5, u = 0 gives column 0 and u = 1 gives column 3, which wraps to 0, so the stone
            // cut by the edge matches itself.
            float y = v * Rows - row, x = u * 3 + Hash(row, 0, seed);
            int column = (int)MathF.Floor(x);
            float inside = x - column, split = 0.35f + 0.3f * Hash(((column % 3) + 3) % 3, row, seed + 1);
            bool second = inside > split;
            float left = second ? split : 0, right = second ? 1 : split;
            // A cell is a third of the picture wide but a row only a sixth high, so sideways
            // distances count double to make upright and level joints equally thick.
            float edge = MathF.Min(MathF.Min(inside - left, right - inside) * 2.0f, MathF.Min(y, 1 - y));
            return (edge, Hash(((column % 3) + 3) % 3 * 2 + (second ? 1 : 0), row, seed + 2));
        }
        // Wear frays the joint line. Height and colour both add it to the edge, otherwise the
        // mortar colour would drift off the groove.
        float Wear(float u, float v) => (Cloud(u * 12, v * 12, 3, 12, seed + 3) - 0.5f) * 0.14f;
        return Relief(256, 2.3f, (u, v) =>
        {
            var (edge, id) = Block(u, v);
            // The face of a stone levels off once the worn edge distance passes about 0.16 (0.55 /
            // 3.4); the id then lifts each stone by a different amount.
            return MathF.Min((edge + Wear(u, v)) * 3.4f, 0.55f) + id * 0.16f + Cloud(u * 20, v * 20, 3, 20, seed + 4) * 0.3f;
        }, (u, v, h) =>
        {
            var (edge, id) = Block(u, v);
            var c = Vector3.Lerp(j, Vector3.Lerp(d, l, id), Step(0.02f, 0.1f, edge + Wear(u, v)));
            c *= 0.88f + 0.24f * Cloud(u * 6, v * 6, 3, 6, seed + 5);
            // Zero stands for no moss, so pure black cannot be used as a moss colour. Otherwise
            // patches cover the stone by at most 80 percent.
            return moss == 0 ? c : Vector3.Lerp(c, m, 0.8f * Step(0.5f, 0.68f, Cloud(u * 5, v * 5, 4, 5, seed + 6)));
        });
    }

    /// <summary>
    /// The bumps, the broad stains and the thin darker lines each use their own seed, so they fall
    /// independently. The lines take away at most 12 percent of the colour.
    /// </summary>
    private static Picture Plaster(int colour, int seed)
    {
        var c = Rgb(colour);
        return Relief(256, 0.9f, (u, v) => Cloud(u * 9, v * 9, 4, 9, seed), (u, v, h) =>
            c * (0.84f + 0.3f * Cloud(u * 3, v * 3, 4, 3, seed + 1)) * (1 - 0.12f * Step(0.62f, 0.72f, Ridge(u * 5, v * 5, 2, 5, seed + 2))));
    }

    /// <summary>Boards lying along u, with grain, gaps and a few knots.</summary>
    private static Picture Wood(int light, int dark, int boards, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark);
        float Gap(float v)
        {
            // y runs from 0 to 1 across one board. The gap opens within a twelfth of the board's
            // width at either side, and the result is 1 over the rest.
            float y = v * boards % 1;
            return boards == 1 ? 1 : Math.Clamp(MathF.Min(y, 1 - y) * 12, 0, 1);
        }
        float Grain(float u, float v)
        {
            int board = (int)(v * boards);
            // Each board starts its grain elsewhere. The shift is floored to a whole number, 2.4
            // becoming 2, to stay on the noise's own lattice, whose period along u is 4; the
            // second noise bends the lines.
            float shift = Hash(board, 7, seed) * 4;
            return Value(u * 4 + MathF.Floor(shift), v * boards * 9 + Value(u * 6, v * 8, 6, 8, seed + 1) * 2.2f, 4, 9 * boards, seed + 2);
        }
        return Relief(256, 1.7f, (u, v) => Gap(v) * 0.5f + Grain(u, v) * 0.28f, (u, v, h) =>
        {
            float tone = 0.82f + 0.34f * Hash((int)(v * boards), 3, seed);
            return Vector3.Lerp(d, l, 0.25f + 0.75f * Grain(u, v)) * tone * (0.45f + 0.55f * Gap(v));
        });
    }

    /// <summary>Overlapping rounded tiles; the lower edge of each row throws a shade on the next.</summary>
    private static Picture Tiles(int body, int dark, int light, int seed)
    {
        Vector3 b = Rgb(body), d = Rgb(dark), l = Rgb(light);
        const int Rows = 6, Columns = 6;
        (float Down, float Across, float Id) Tile(float u, float v)
        {
            int row = (int)(v * Rows);
            // Odd rows move by half a tile. The modulo then gives the two halves of a tile cut by
            // the picture's edge one id: in row 1, u = 0.95 gives x = 6.2 and so column 0, as u =
            // 0 does. Rows must stay even for the stagger to carry on from one repeat to the next.
            float x = u * Columns + (row % 2) * 0.5f;
            int column = (int)MathF.Floor(x) % Columns;
            return (v * Rows - row, x - MathF.Floor(x), Hash(column, row, seed));
        }
        return Relief(256, 1.9f, (u, v) =>
        {
            var (down, across, id) = Tile(u, v);
            float arch = 1 - MathF.Pow(MathF.Abs(across * 2 - 1), 2.5f);
            return 0.6f * arch + 0.55f * down + id * 0.1f;
        }, (u, v, h) =>
        {
            var (down, across, id) = Tile(u, v);
            // The id picks the tone: 0 is dark, 0.5 is the body colour, and above that it moves
            // towards light, by 80 percent at most.
            var c = id < 0.5f ? Vector3.Lerp(d, b, id * 2) : Vector3.Lerp(b, l, (id - 0.5f) * 1.6f);
            // Shade is deepest at the start of a row, where down is 0, and gone at 0.28. The
            // height rises with down, so each row ends proud of the next one's start.
            float shade = 0.62f + 0.38f * Step(0, 0.28f, down);
            return c * shade * (0.88f + 0.24f * Cloud(u * 10, v * 10, 3, 10, seed + 1));
        });
    }

    /// <summary>Stalks lying along v.</summary>
    private static Picture Straw(int light, int dark, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark);
        // The inner noise pushes a stalk sideways by up to two stalk widths, which keeps the 44
        // stalks from looking ruled.
        float Stalk(float u, float v) => Value(u * 44 + Value(u * 8, v * 4, 8, 4, seed) * 2, v * 5, 44, 5, seed + 1);
        // The fraction of v * 4 makes four overlapping layers: height climbs along each one and
        // drops at the next, where the colour is darkened too.
        return Relief(256, 1.8f, (u, v) => Stalk(u, v) * 0.5f + 0.4f * (v * 4 % 1), (u, v, h) =>
            Vector3.Lerp(d, l, 0.2f + 0.8f * Stalk(u, v)) * (0.72f + 0.28f * Step(0, 0.3f, v * 4 % 1)));
    }

    private static Picture Metal(int colour, int seed)
    {
        var c = Rgb(colour);
        return Relief(64, 0.8f, (u, v) => Cloud(u * 6, v * 6, 3, 6, seed), (u, v, h) => c * (0.75f + 0.5f * Cloud(u * 3, v * 3, 3, 3, seed + 1)));
    }

    /// <summary>
    /// The sine passes through two full waves across u, giving two bands of each colour. The narrow
    /// range around 0.5 in Step leaves the borders only slightly soft.
    /// </summary>
    private static Picture Stripes(int a, int b, int seed)
    {
        Vector3 ca = Rgb(a), cb = Rgb(b);
        return Relief(128, 0.6f, (u, v) => Value(u * 40, v * 40, 40, seed) * 0.4f, (u, v, h) =>
            Vector3.Lerp(ca, cb, Step(0.46f, 0.54f, 0.5f + 0.5f * MathF.Sin(u * 2 * MathF.Tau))) * (0.85f + 0.25f * Cloud(u * 3, v * 3, 3, 3, seed + 1)));
    }

    /// <summary>Broken planes, each tilted its own way, with grain and moss in the hollows.</summary>
    private static Picture Rock(int light, int dark, int moss, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark), m = Rgb(moss);
        float Plane(float u, float v, int n, int s)
        {
            // Bending the coordinates before the cell lookup keeps the cracks from running
            // straight.
            float bend = (Cloud(u * 4, v * 4, 3, 4, s + 7) - 0.5f) * 1.4f;
            var (_, edge, id) = Cells(u * n + bend, v * n - bend, n, s, 0.95f);
            float a = id * MathF.Tau;
            // The id turns into a direction of tilt. The slope is built from sines of whole turns
            // instead of u and v themselves, so that opposite edges of the picture meet at the
            // same height. The last term sinks a crack along cell borders and is level from 0.08
            // inwards.
            return (MathF.Cos(a) * MathF.Sin(u * MathF.Tau) + MathF.Sin(a) * MathF.Sin(v * MathF.Tau)) * 0.35f + id * 0.5f + MathF.Min(edge, 0.08f) * 2;
        }
        // Large planes carry smaller, weaker ones, with fine grain on top. Moss takes its place
        // from a noise of its own, not from h, and covers half at most.
        return Relief(256, 1.5f, (u, v) => Plane(u, v, 4, seed) * 0.55f + Plane(u, v, 9, seed + 3) * 0.22f + Cloud(u * 16, v * 16, 4, 16, seed + 1) * 0.5f,
            (u, v, h) => Vector3.Lerp(Vector3.Lerp(d, l, Step(0.2f, 0.9f, h)), m, 0.5f * Step(0.55f, 0.72f, Cloud(u * 4, v * 4, 4, 4, seed + 2))));
    }

    /// <summary>Windows, doors and a gate in one picture, each drawn into its own part.</summary>
    private static Picture Doors()
    {
        Vector3 frame = Rgb(0x5A402D), glass = Rgb(0x6F8A90), warm = Rgb(0xE0B465), shutter = Rgb(0x4F7A6B),
            door = Rgb(0x7A5233), iron = Rgb(0x3D3A38), wall = Rgb(0x8D8373);
        float Grain(float u, float v) => 0.84f + 0.3f * Value(u * 60, v * 9, 60, 9, 231);
        Vector3 WindowAt(float x, float y)
        {
            if (x < 0.22f || x > 0.78f) // shutters with slats
                return shutter * (MathF.Abs(x < 0.5f ? x - 0.11f : x - 0.89f) > 0.085f || y < 0.05f || y > 0.95f ? 0.75f : 0.82f + 0.3f * (y * 14 % 1));
            // Rescales the space between the shutters to 0 to 1, so that the frame and glazing
            // bars can be placed in the window's own measure.
            float px = (x - 0.22f) / 0.56f;
            bool bar = px < 0.09f || px > 0.91f || y < 0.07f || y > 0.93f || MathF.Abs(px - 0.5f) < 0.035f || MathF.Abs(y - 0.55f) < 0.03f;
            return bar ? frame * 1.25f * Grain(x, y) : Vector3.Lerp(glass, warm, Step(0.1f, 0.9f, y * 0.7f + px * 0.3f)) * (0.8f + 0.25f * (1 - y));
        }
        Vector3 DoorAt(float x, float y, int boards)
        {
            // The frame runs along both sides and the top only, leaving the door to reach the
            // ground.
            bool edge = x < 0.07f || x > 0.93f || y < 0.04f;
            if (edge) return frame * Grain(x, y);
            float board = x * boards % 1;
            var c = door * Grain(x, y) * (MathF.Min(board, 1 - board) < 0.06f ? 0.55f : 0.9f + 0.2f * Hash((int)(x * boards), 1, 232));
            // The two iron bands come after the boards and replace their colour, seams included.
            if (MathF.Abs(y - 0.22f) < 0.03f || MathF.Abs(y - 0.78f) < 0.03f) c = iron * (0.9f + 0.3f * Value(x * 20, y * 20, 20, 233));
            return c;
        }
        // Here v counts from the top, while the rectangles Window, Door, Gate, Slit and Rosette
        // count from the bottom: the window is drawn at v below 0.5 and addressed as 0.5 to 1.
        // Move a part here and its rectangle has to follow. Each part is stretched to 0 to 1
        // before it is drawn.
        return Plain(256, 256, (u, v) =>
        {
            Vector3 c;
            if (v < 0.5f)
            {
                if (u < 0.5f) c = WindowAt(u * 2, v * 2);
                else if (u < 0.75f)
                    c = Vector2.Distance(new((u - 0.5f) * 4, v * 2), new(0.84f, 0.56f)) < 0.05f ? Rgb(0xC9A24E) : DoorAt((u - 0.5f) * 4, v * 2, 4);
                else
                {
                    float x = (u - 0.75f) * 4, y = v * 2;
                    c = MathF.Abs(x - 0.5f) < 0.16f && y is > 0.12f and < 0.9f ? Rgb(0x2C2620) : wall * Grain(x, y);
                }
            }
            else if (u < 0.5f) c = MathF.Abs(u * 2 - 0.5f) < 0.012f ? iron : DoorAt(u * 2, (v - 0.5f) * 2, 9);
            else
            {
                float x = (u - 0.75f) * 4, y = (v - 0.75f) * 4, r = MathF.Sqrt(x * x + y * y), a = MathF.Atan2(y, x);
                // Atan2 also gives negative angles, so one turn is added before the modulo to keep
                // the petal within 0 to 11. An eighth of a turn gives 1.125 * 12 = 13.5, the
                // middle of petal 1.
                int petal = (int)MathF.Floor((a / MathF.Tau + 1) * 12) % 12;
                // From outside in: wall beyond the circle, iron for the rim, inner ring and
                // spokes, then glass. Twelve petals divide by the three colours, so neighbours
                // differ all the way round.
                c = r > 0.94f ? wall : r > 0.84f || MathF.Abs(r - 0.42f) < 0.035f || MathF.Abs((a / MathF.Tau + 1) * 12 % 1 - 0.5f) > 0.45f ? iron
                    : (petal % 3) switch { 0 => Rgb(0x4D8FA8), 1 => Rgb(0xD8A848), _ => Rgb(0xB5553F) } * (0.8f + 0.3f * r);
            }
            return new Vector4(c, 1);
        });
    }

    private static Picture Slabs(int light, int dark, int seed)
    {
        Vector3 l = Rgb(light), d = Rgb(dark), joint = Rgb(0x4E473E);
        return Relief(256, 1.2f, (u, v) =>
        {
            float x = u * 4 % 1, y = v * 4 % 1;
            // The slab is level from about 0.036 (0.5 / 14) inwards, which is close to where the
            // joint colour ends at 0.035; change both together.
            return MathF.Min(MathF.Min(MathF.Min(x, 1 - x), MathF.Min(y, 1 - y)) * 14, 0.5f) + 0.2f * Cloud(u * 16, v * 16, 3, 16, seed);
        }, (u, v, h) =>
        {
            int column = (int)(u * 4), row = (int)(v * 4);
            float x = u * 4 % 1, y = v * 4 % 1, edge = MathF.Min(MathF.Min(x, 1 - x), MathF.Min(y, 1 - y));
            // Light and dark alternate like a chessboard, which carries over the picture's edge
            // because four slabs is an even count.
            return Vector3.Lerp(joint, ((column + row) % 2 == 0 ? l : d) * (0.85f + 0.15f * Hash(column, row, seed)), Step(0.01f, 0.035f, edge))
                * (0.85f + 0.3f * Cloud(u * 6, v * 6, 4, 6, seed + 1));
        });
    }

    private static Picture Runner()
    {
        Vector3 red = Rgb(0x9E2B28), deep = Rgb(0x6E1C22), gold = Rgb(0xCFA348);
        return Relief(256, 0.5f, (u, v) => Value(u * 90, v * 90, 90, 261) * 0.4f, (u, v, h) =>
        {
            // side is 0 in the middle and 1 at either border. The diamond's outline lies at 0.62,
            // so it reaches about 0.21 across but 0.39 along the runner.
            float side = MathF.Abs(u - 0.5f) * 2, diamond = MathF.Abs(u - 0.5f) * 3 + MathF.Abs(v - 0.5f) * 1.6f;
            if (side > 0.95f) return deep;
            if (side is > 0.82f and < 0.88f) return gold;
            // The outermost strip has already returned, so only 0.88 to 0.95 arrives here, cut
            // into twelve gold dashes along v.
            if (side > 0.88f) return v * 12 % 1 < 0.5f ? gold * 0.85f : deep;
            return MathF.Abs(diamond - 0.62f) < 0.035f || diamond < 0.12f ? gold * 0.9f : diamond < 0.62f ? deep * 1.15f : red;
        });
    }

    /// <summary>Tongues of fire, added to what is behind.</summary>
    private static Picture Tongues() => Plain(64, 128, (u, v) =>
    {
        // Sway grows with height, so the root of the flame stays in place while the tip wanders.
        float up = 1 - v, sway = (Value(up * 3, 2, 64, 271) - 0.5f) * 0.3f * up, x = MathF.Abs(u - 0.5f - sway) * 2;
        // The square root closes the flame at the top, and the next factor narrows its foot to
        // 0.4, reaching full width at a height of 0.12.
        float width = 0.75f * MathF.Sqrt(MathF.Max(0, 1 - up)) * MathF.Min(1, up * 5 + 0.4f) * (0.7f + 0.5f * Value(u * 4, up * 5, 64, 272));
        float heat = Math.Clamp((width - x) * 2.6f, 0, 1);
        // Everything is multiplied by heat, so outside the flame is black. Green and blue fade
        // faster than red: heat 1 gives (1, 0.74, 0.3), heat 0.5 about (0.5, 0.22, 0.04).
        return new Vector4(new Vector3(1, 0.62f * heat + 0.12f, 0.3f * heat * heat) * heat, 1);
    });

    private static Picture Fruits()
    {
        Vector3[] kinds = [Rgb(0xC0452F), Rgb(0xD98A2E), Rgb(0x8FA53A), Rgb(0xD2B13F)];
        return Relief(128, 2.4f, (u, v) =>
        {
            var (near, _, _) = Cells(u * 6, v * 6, 6, 241, 0.4f);
            // A half ball of radius 0.6 round each cell's centre; the Max keeps the root from
            // going negative in the hollows between fruits.
            return MathF.Sqrt(MathF.Max(0, 0.36f - near * near));
        }, (u, v, h) =>
        {
            var (near, _, id) = Cells(u * 6, v * 6, 6, 241, 0.4f);
            // The factor 3.99 keeps the index at 3 even for an id of 1. Cells must get the same
            // arguments as above, or the colours would slip off the balls.
            return kinds[(int)(id * 3.99f)] * (near < 0.55f ? 0.75f + 0.5f * h : 0.35f);
        });
    }

    /// <summary>Streaks of white water; black is clear, since it is added to what lies behind.</summary>
    private static Picture Falls() => Plain(128, 256, (u, v) =>
    {
        // Multiplying a coarse noise by a finer one leaves streaks only where both are strong, and
        // the rest stays black.
        float streak = Value(u * 14 + Value(u * 4, v * 6, 4, 6, 251), v * 3, 14, 3, 252) * Value(u * 28, v * 6, 28, 6, 253);
        return new Vector4(new Vector3(0.75f, 0.88f, 0.9f) * Step(0.2f, 0.62f, streak), 1);
    });

    private static Picture Water() => Plain(128, 256, (u, v) =>
    {
        float streak = Value(u * 12 + Value(u * 4, v * 5, 4, 5, 254), v * 3, 12, 3, 255);
        return new Vector4(Vector3.Lerp(Rgb(0x4F8F98), Rgb(0xB9DAD8), streak), 1);
    });
}
