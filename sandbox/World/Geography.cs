/*
 * Lays out the island as fixed data, with two helpers for lines of points. Off finds where a point
 * stands against a line, and Curve makes a denser, rounded line that Off can measure too. Several
 * places are repeated as plain numbers in the tables, so moving one means changing its roads,
 * river or level by hand. The arrays are shared and their elements can be written, so readers must
 * leave them as they are.
 */
using System.Numerics;

namespace Zq.Sandbox.World;

/// <summary>
/// The plan of the island, drawn by hand. Points are (x, y) in server units from the market square:
/// x grows to the east, y to the south. Heights are above the sea.
/// </summary>
public static class Geography
{
    public const int BlockSize = 32768, FirstColumn = 17, FirstRow = 25, Columns = 2, Rows = 2;
    /// <summary>
    /// Counted from the world's origin, where column 20 and row 18 begin, and not from the square:
    /// West is -98304 and North 229376. Subtract Square to compare them with the points below,
    /// which puts the western edge at -13986.
    /// </summary>
    public const float West = (FirstColumn - 20) * BlockSize, North = (FirstRow - 18) * BlockSize;
    public const float SeaLevel = -3780;

    /// <summary>The market square, where everything begins.</summary>
    public static readonly Vector2 Square = new(-84318, 244579);

    public sealed record Road(float Width, bool Paved, params Vector2[] Points);

    /// <summary>Level ground: flat up to Inner, eased into the land up to Outer. Height NaN keeps the land's own height there.</summary>
    public sealed record Level(Vector2 At, float Inner, float Outer, float Height = float.NaN);

    /// <summary>
    /// The middle of the crossing. BridgeHalf runs along y: 1800 less or plus 420 gives the points
    /// at y -1380 and -2220 in the first road, and River passes through the same middle. All of
    /// these must move together.
    /// </summary>
    public static readonly Vector2 Bridge = new(240, -1800);
    public const float BridgeHalf = 420, BridgeDeck = 128;
    public static readonly Vector2 Pier = new(-2900, 260);
    /// <summary>
    /// Doors places its leaves from Temple and turns them towards the square, so moving Temple also
    /// changes their angle.
    /// </summary>
    public static readonly Vector2 Temple = new(2750, 1700), Lighthouse = new(-4560, 2800), Windmill = new(1350, -3900);
    public static readonly Vector2 Waterfall = new(8900, -3500), Ruins = new(1500, 8000), Stones = new(6400, 2300);
    public static readonly Vector2 Pass = new(13600, -600), Lake = new(25200, 1200), Hamlet = new(6200, 23500), Shrine = new(30500, 27000);
    public const float LakeRadius = 2700, LakeLevel = 430;

    /// <summary>
    /// Runs from the waterfall to a last point inside the first bay, about 3860 units from its
    /// centre. Static fields are set in the order they are written, so Waterfall must stay above
    /// this one or it would be read as (0, 0).
    /// </summary>
    public static readonly Vector2[] River =
        [Waterfall, new(7700, -3050), new(5900, -2350), new(3900, -2250), new(2100, -1750), new(240, -1800),
            new(-1400, -2150), new(-3200, -2500), new(-5600, -2700)];

    /// <summary>
    /// A branch repeats the point where it leaves: (1050, -3450) stands in both of the first two
    /// roads. The fourth leaves between two points of the third instead, at the centre of the last
    /// entry in Levels.
    /// </summary>
    public static readonly Road[] Roads =
    [
        new(150, true, new(0, -60), new(20, -880), new(120, -1250), new(240, -1380), new(240, -2220), new(420, -2800), new(1050, -3450), new(1350, -3650)),
        new(110, false, new(1050, -3450), new(700, -4600), new(1500, -6300), new(1100, -8200), new(2400, -9600)),
        new(150, true, new(0, 0), new(-900, 60), new(-1700, 250), new(-2500, 260), new(-2900, 260)),
        new(90, false, new(-2450, 260), new(-2560, 1000), new(-2900, 1900), new(-3600, 2500), new(-4350, 2760)),
        new(150, true, new(0, 0), new(900, 0), new(1700, -160), new(2500, -60), new(3400, 350), new(4300, 550)),
        new(80, false, new(1700, -160), new(1900, 500), new(2250, 900), new(2800, 950), new(3150, 1350), new(2800, 1620)),
        new(110, false, new(4300, 550), new(5300, 1400), new(6350, 2200)),
        new(110, false, new(4300, 550), new(6000, 100), new(7700, 500), new(8900, 100), new(9800, 900),
            new(10800, 200), new(11700, 500), new(12600, -400), new(13600, -600),
            new(15000, -100), new(16600, 900), new(18800, 600), new(20700, 1600), new(22000, 2600)),
        new(110, false, new(5900, -1400), new(7050, -1850), new(8200, -2600)),
        new(110, false, new(4300, 550), new(5000, -600), new(5900, -1400)),
        new(130, false, new(0, 0), new(60, 900), new(300, 1900), new(150, 3300), new(600, 5000), new(300, 6600), new(1300, 7700)),
        new(110, false, new(300, 6600), new(-500, 8600), new(300, 11000), new(1700, 13600),
            new(1900, 17000), new(3800, 20000), new(5500, 22600), new(6200, 23500)),
        new(110, false, new(6200, 23500), new(5400, 27000), new(6800, 31500), new(5800, 36000), new(7000, 40500)),
        new(110, false, new(6200, 23500), new(10500, 24500), new(15000, 23000), new(20000, 24800), new(25500, 24500), new(29000, 26000), new(30500, 26600)),
        new(110, false, new(25500, 24500), new(26500, 19500), new(24500, 14500), new(26800, 9500), new(25000, 5500), new(22000, 2600)),
    ];

    /// <summary>
    /// Only Ruins omits its height and so holds NaN, which must be tested with float.IsNaN because
    /// == is false for it.
    /// </summary>
    public static readonly Level[] Levels =
    [
        new(new(0, 0), 1260, 2050, 150),
        new(Temple, 570, 1400, 560),
        new(Lighthouse, 260, 800, 260),
        new(Windmill, 330, 900, 230),
        new(Ruins, 520, 1100),
        new(Stones, 620, 1400, 210),
        new(Pass, 330, 1200, 2150),
        new(Hamlet, 700, 1600, 330),
        new(Shrine, 620, 1500, 620),
        new(new(-2450, 260), 180, 620, 34),
    ];

    /// <summary>Ridges of the mountains with the height of their crests.</summary>
    public static readonly (Vector2 From, Vector2 To, float Crest, float Reach)[] Ridges =
    [
        (new(7800, -8800), new(11800, -4200), 3300, 4200),
        (new(11800, -4200), new(14200, 1500), 3900, 4600),
        (new(14200, 1500), new(13000, 8200), 3300, 4300),
        (new(20500, -6500), new(33000, -7500), 4300, 5200),
        (new(33000, -7500), new(40000, -500), 4700, 5600),
        (new(40000, -500), new(38500, 10500), 3600, 5200),
        (new(17500, 12500), new(24000, 14000), 2100, 3400),
        (new(33500, 13500), new(41000, 22000), 2600, 4200),
    ];

    /// <summary>Round bites that the sea has taken out of the island.</summary>
    public static readonly (Vector2 At, float Radius)[] Bays =
        [(new(-8700, -400), 5750), (new(-3800, -11800), 3900), (new(12500, 47500), 5200), (new(-11000, 14500), 4200),
            (new(-12000, 30000), 4600), (new(47500, 31000), 4200)];

    /// <summary>
    /// The first covers Lighthouse, which otherwise lies within the first bay, about 5230 units
    /// from a centre with radius 5750. The second covers the northern road's end at (2400, -9600).
    /// </summary>
    public static readonly (Vector2 At, float Radius)[] Capes = [(new(-4450, 2800), 760), (new(2500, -10000), 1500)];

    /// <summary>Distance to a line of points and how far along it, in units.</summary>
    public static (float Distance, float Along) Off(Vector2 p, Vector2[] line)
    {
        // A line of fewer than two points has no piece to measure and returns float.MaxValue and
        // 0.
        float best = float.MaxValue, along = 0, passed = 0;
        for (int i = 0; i + 1 < line.Length; i++)
        {
            Vector2 a = line[i], d = line[i + 1] - a;
            // The nearest spot on this piece, as a part of its length, held to its ends. From (0,
            // 0) to (900, 0), the point (300, 40) gives t = 1/3, distance 40 and 300 along. A
            // doubled point makes t NaN, and the comparison below then passes that piece over.
            float length = d.Length(), t = Math.Clamp(Vector2.Dot(p - a, d) / (length * length), 0, 1);
            float distance = Vector2.Distance(p, a + d * t);
            if (distance < best) (best, along) = (distance, passed + t * length);
            passed += length;
        }
        return (best, along);
    }

    /// <summary>The same line with a point every few steps and its corners rounded.</summary>
    public static Vector2[] Curve(Vector2[] line, float step)
    {
        List<Vector2> curve = [];
        for (int i = 0; i + 1 < line.Length; i++)
        {
            // The neighbours on either side shape the bend; at the ends of the line the end point
            // stands in for the missing one.
            Vector2 a = line[Math.Max(i - 1, 0)], b = line[i], c = line[i + 1], d = line[Math.Min(i + 2, line.Length - 1)];
            // Rounded down, so 900 units at a step of 200 make 4 pieces of about 225. At least one
            // piece keeps the corners of short stretches.
            int n = Math.Max(1, (int)(Vector2.Distance(b, c) / step));
            for (int k = 0; k < n; k++)
            {
                float t = (float)k / n;
                // A Catmull-Rom spline: it gives b at t = 0 and would reach c at t = 1, so the
                // curve passes through the given points, and neighbouring pieces share their
                // direction where they meet.
                curve.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        }
        // Since t stays below 1, each piece leaves its end to the next one, and the last point has
        // to be added here. An empty line throws.
        curve.Add(line[^1]);
        return [.. curve];
    }
}
