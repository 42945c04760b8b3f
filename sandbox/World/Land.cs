/*
 * Builds the island's height grid and answers questions about it. The constructor runs the stages
 * in a fixed order: raw shape, rain, level places, lake, roads, river and bridge ends, each
 * working on what the last one left. During all this the heights count from the sea; only the
 * final loop turns them into server z, rounded to what the terrain can store. Vertex, At, Dry and
 * Normal belong to the finished grid, while the stages read it through Sample and Wide. Points are
 * counted from the market square throughout.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>The island's ground: heights on the terrain's own grid, so that what is asked here is what the game shows.</summary>
public sealed class Land
{
    public const int Cell = 128, Side = 256, Width = Columns * Side, Height = Rows * Side;
    public const float BaseZ = -3000, ScaleZ = 76;

    private readonly float[] _z = new float[Width * Height];
    public static readonly Vector2[] RiverCurve = Curve(River, 120);
    /// <summary>
    /// The curves are shared: Grade shapes the ground along them and Ground paints them, so surface
    /// and slope always follow the same line.
    /// </summary>
    public static readonly (Road Road, Vector2[] Curve)[] RoadCurves = [.. Roads.Select(r => (r, Curve(r.Points, 60)))];

    public Land()
    {
        Parallel.For(0, Height, r =>
        {
            for (int c = 0; c < Width; c++) _z[r * Width + c] = Wild(Point(r, c));
        });
        // Rain comes before everything built, or it would wear gullies into level places and
        // roads.
        Weather();
        foreach (var level in Levels) Flatten(level);
        Basin();
        foreach (var (road, curve) in RoadCurves) Grade(road, curve);
        // The river follows the roads because Grade may lift the ground across its bed; the bridge
        // ends follow the river because Carve would cut them away again.
        Carve();
        Abutments();
        // Passing through the stored word rounds each height to steps of 76 / 256, about 0.3, so
        // later answers agree with the terrain to the last step.
        for (int i = 0; i < _z.Length; i++) _z[i] = ToZ(ToWord(_z[i] + SeaLevel));
    }

    /// <summary>
    /// BaseZ maps to the middle word, 32768. Heights outside about -12728 to 6727 are clamped to
    /// the ends instead of wrapping round.
    /// </summary>
    public static ushort ToWord(float z) => (ushort)Math.Clamp(MathF.Round((z - BaseZ) * 256 / ScaleZ) + 32768, 0, 65535);
    private static float ToZ(ushort word) => BaseZ + ScaleZ * (word - 32768) / 256;

    /// <summary>Server z of a grid vertex, rows to the south.</summary>
    public float Vertex(int row, int column) => _z[Math.Clamp(row, 0, Height - 1) * Width + Math.Clamp(column, 0, Width - 1)];

    /// <summary>Server z of the ground, p counted from the market square; the same two triangles a cell as in the game.</summary>
    public float At(Vector2 p)
    {
        float gx = (p.X + Square.X - West) / Cell, gy = (p.Y + Square.Y - North) / Cell;
        int c = (int)MathF.Floor(gx), r = (int)MathF.Floor(gy);
        float fx = gx - c, fy = gy - r, z01 = Vertex(r, c + 1), z10 = Vertex(r + 1, c);
        // The cell is split from its north-east to its south-west corner, and the far corner has
        // no say in a triangle. With z00 = 0, z01 = 10 and z10 = 20, the point at 0.25, 0.25 gives
        // 2.5 + 5 = 7.5 whatever z11 is. On the diagonal both formulas agree.
        if (fx + fy <= 1)
        {
            float z00 = Vertex(r, c);
            return z00 + fx * (z01 - z00) + fy * (z10 - z00);
        }
        float z11 = Vertex(r + 1, c + 1);
        return z11 + (1 - fx) * (z10 - z11) + (1 - fy) * (z01 - z11);
    }

    /// <summary>How high the ground lies above the sea, or above the mountain lake near it; below 0 there is water.</summary>
    public float Dry(Vector2 p)
    {
        float z = At(p) - SeaLevel, half = LakeRadius * 1.15f;
        // The lake is tested as a square, not a circle, so its corners are measured from the
        // lake's level as well.
        return MathF.Abs(p.X - Lake.X) < half && MathF.Abs(p.Y - Lake.Y) < half ? z - LakeLevel : z;
    }

    /// <summary>Ground normal in scene axes (X = south, Y = up, Z = east), smoothed over a step.</summary>
    public Vector3 Normal(Vector2 p, float step = 90)
    {
        // The difference spans twice the step, which evens out the creases between triangles.
        // Level ground gives Y = 1; a rise of one in one gives about 0.71.
        float east = (At(p + new Vector2(step, 0)) - At(p - new Vector2(step, 0))) / (2 * step);
        float south = (At(p + new Vector2(0, step)) - At(p - new Vector2(0, step))) / (2 * step);
        return Vector3.Normalize(new(-south, 1, -east));
    }

    private static Vector2 Point(int r, int c) => new(West + c * Cell - Square.X, North + r * Cell - Square.Y);

    /// <summary>How far inland a point lies; below 0 it is in the sea.</summary>
    public static float Inland(Vector2 p)
    {
        // The wobble moves the coast by up to 2600 either way, in sweeps thousands of units long.
        float wobble = (Noise.Cloud(p.X / 3800, p.Y / 3800, 3, seed: 11) - 0.5f) * 5200;
        // Distance to the edge of the blocks, with wide round corners.
        const float Half = Columns * BlockSize / 2, Corner = 16000;
        // Both parts of q are negative in the inner field, where the distance to the nearer side
        // counts; in the corners the length of q rounds the edge. The very middle gives Half, the
        // middle of a side gives 0.
        var q = Vector2.Abs(p + Square - new Vector2(West + Half, North + Half)) - new Vector2(Half - Corner);
        float edge = Corner - Vector2.Max(q, default).Length() - MathF.Min(MathF.Max(q.X, q.Y), 0);
        // Without wobble the shore lies 4300 inside the edge of the blocks, which leaves room for
        // sea all round.
        float inland = edge - 4300 + wobble;
        float ripple = (Noise.Cloud(p.X / 900, p.Y / 900, 2, seed: 12) - 0.5f) * 420;
        // Bays cut by taking the smaller value and capes add by taking the larger. Capes come
        // second, so where both overlap the land wins.
        foreach (var (at, radius) in Bays) inland = MathF.Min(inland, Vector2.Distance(p, at) - radius + ripple);
        foreach (var (at, radius) in Capes) inland = MathF.Max(inland, radius - Vector2.Distance(p, at) + ripple * 0.4f);
        return inland;
    }

    /// <summary>Height above the sea before anybody built here.</summary>
    private static float Wild(Vector2 p)
    {
        // One even slope through the water's edge: a bend there would draw the grid into the shoreline.
        const float Shore = 0.07f;
        float inland = Inland(p);
        // Past 170 from the shore the bottom falls more steeply: at 500 out it is 35 + 36, about
        // 71 deep. It ends at 900.
        if (inland < 0) return MathF.Max(-900, inland * Shore + MathF.Min(0, inland + 170) * 0.11f);
        float beach = MathF.Min(inland, 620) * Shore;
        float plain = Noise.Step(500, 2600, inland) * 95 + Noise.Step(3000, 14000, inland) * 260;
        float hills = Noise.Cloud(p.X / 2600, p.Y / 2600, 4, seed: 21);
        // Squaring flattens the low ground and sharpens the hills: noise of 0.5 gives 145, noise
        // of 0 gives a hollow of 60.
        float rolling = Noise.Step(600, 3500, inland) * (hills * hills * 820 - 60);

        float peaks = 0;
        foreach (var (from, to, crest, reach) in Ridges)
        {
            var (distance, _) = Off(p + Sway(p), [from, to]);
            float k = Math.Clamp(1 - distance / reach, 0, 1);
            // The highest ridge counts, not the sum, so crossing ridges don't pile up into a
            // tower. The cubic is flat at the crest and at the foot, which leaves no crease.
            peaks = MathF.Max(peaks, crest * k * k * (3 - 2 * k));
        }
        float rough = Noise.Ridge(p.X / 3100, p.Y / 3100, 5, seed: 31);
        peaks *= (0.42f + 0.85f * rough) * Noise.Step(0, 2600, inland);
        // Tall peaks damp the rolling hills, by half at 750 and by 70 percent at most from 1050
        // on.
        return beach + plain + rolling * (1 - Math.Clamp(peaks / 1500, 0, 0.7f)) + peaks;
    }

    /// <summary>
    /// Shifts the point before it is measured, by up to 1200 on each axis, so that mountains along
    /// a straight line wander.
    /// </summary>
    private static Vector2 Sway(Vector2 p) =>
        new((Noise.Cloud(p.X / 2200, p.Y / 2200, 2, seed: 41) - 0.5f) * 2400, (Noise.Cloud(p.X / 2200, p.Y / 2200, 2, seed: 42) - 0.5f) * 2400);

    /// <summary>Rain: drops run downhill, take ground where they are fast and leave it where they are slow.</summary>
    private void Weather()
    {
        // The drops must run one after another, since each flows over ground the earlier ones have
        // changed.
        for (int drop = 0; drop < 90_000; drop++)
        {
            // The margin of two or three vertices, kept again for each move, lets the cell's four
            // corners be used without checks.
            float x = 2 + Noise.Hash(drop, 1, 51) * (Width - 5), y = 2 + Noise.Hash(drop, 2, 51) * (Height - 5);
            if (_z[(int)y * Width + (int)x] < 420) continue;
            float carried = 0, speed = 0;
            Vector2 heading = default;
            for (int step = 0; step < 40; step++)
            {
                int c = (int)x, r = (int)y, i = r * Width + c;
                float fx = x - c, fy = y - r;
                var slope = new Vector2(
                    Noise.Mix(_z[i + 1] - _z[i], _z[i + Width + 1] - _z[i + Width], fy),
                    Noise.Mix(_z[i + Width] - _z[i], _z[i + Width + 1] - _z[i + 1], fx));
                // About a third of the old direction is kept, so a drop swings through a bend
                // instead of turning at once; on steep ground the slope takes over.
                heading = heading * 0.35f - slope * 0.65f;
                if (heading.LengthSquared() < 1e-4f) break;
                heading = Vector2.Normalize(heading);
                float nx = x + heading.X, ny = y + heading.Y;
                if (nx < 2 || ny < 2 || nx >= Width - 3 || ny >= Height - 3) break;
                float before = Sample(x, y), fall = before - Sample(nx, ny);
                // A drop starts with no speed and so has no room: its first step can't take
                // anything. The least fall of 4 lets a fast drop keep its load over nearly level
                // ground.
                float room = MathF.Max(fall, 4) * speed * 0.5f;
                // Uphill the drop fills the hollow behind it, but no higher than the rise.
                // Downhill it leaves 12 percent of any surplus, or takes 12 percent of the free
                // room, at most 0.6 of the fall so it can't dig a pit. Fall 10, speed 1 and no
                // load give room 5 and a move of 0.6.
                float move = fall < 0
                    ? -MathF.Min(carried, -fall)
                    : carried > room ? -(carried - room) * 0.12f : MathF.Min((room - carried) * 0.12f, fall * 0.6f);
                carried += move;
                // The four shares add up to 1, so the ground loses just what the drop gains.
                _z[i] -= move * (1 - fx) * (1 - fy);
                _z[i + 1] -= move * fx * (1 - fy);
                _z[i + Width] -= move * (1 - fx) * fy;
                _z[i + Width + 1] -= move * fx * fy;
                speed = MathF.Min(MathF.Sqrt(MathF.Max(0, speed * speed + fall * 0.01f)), 2.2f);
                (x, y) = (nx, ny);
                // Near the sea the drop ends and its load is lost, which keeps the beach's even
                // slope.
                if (before < 60) break;
            }
        }
    }

    /// <summary>
    /// Works in grid units without clamping: x must be at least 0 and below Width - 1, and y
    /// likewise. Weather keeps to that by its margin, Wide by its clamp.
    /// </summary>
    private float Sample(float x, float y)
    {
        int c = (int)x, r = (int)y, i = r * Width + c;
        return Noise.Mix(Noise.Mix(_z[i], _z[i + 1], x - c), Noise.Mix(_z[i + Width], _z[i + Width + 1], x - c), y - r);
    }

    private float Wide(Vector2 p) =>
        Sample(Math.Clamp((p.X + Square.X - West) / Cell, 0, Width - 2), Math.Clamp((p.Y + Square.Y - North) / Cell, 0, Height - 2));

    /// <summary>
    /// Replaces the heights in a square, not a circle, so the callback also gets corners beyond its
    /// reach and must hand back z there.
    /// </summary>
    private void Around(Vector2 at, float reach, Func<Vector2, float, float> height)
    {
        int c0 = (int)((at.X - reach + Square.X - West) / Cell), r0 = (int)((at.Y - reach + Square.Y - North) / Cell), n = (int)(2 * reach / Cell) + 2;
        for (int r = Math.Max(0, r0); r <= Math.Min(Height - 1, r0 + n); r++)
            for (int c = Math.Max(0, c0); c <= Math.Min(Width - 1, c0 + n); c++)
                _z[r * Width + c] = height(Point(r, c), _z[r * Width + c]);
    }

    private void Flatten(Level level)
    {
        // A height of NaN means the place keeps the level it has. The target is read before
        // anything is written, so it doesn't drift as the ground is flattened.
        float target = float.IsNaN(level.Height) ? Wide(level.At) : level.Height;
        Around(level.At, level.Outer, (p, z) => Noise.Mix(target, z, Noise.Step(level.Inner, level.Outer, Vector2.Distance(p, level.At))));
    }

    /// <summary>The mountain lake: a bowl below its level and a rim above it as far as the water sheet reaches.</summary>
    private void Basin() => Around(Lake, LakeRadius * 1.75f, (p, z) =>
    {
        float shore = LakeRadius * (0.78f + 0.3f * Noise.Cloud(p.X / 1500, p.Y / 1500, 2, seed: 61));
        float d = Vector2.Distance(p, Lake);
        // The bottom is 8 deep at the shore and falls by 0.22 a unit to 320, reached some 1400
        // inside. The rim opposite starts 14 above the water, so the sheet's edge is hidden in the
        // ground.
        if (d < shore) return LakeLevel - MathF.Min(320, (shore - d) * 0.22f + 8);
        if (d > LakeRadius * 1.7f) return z;
        float rim = LakeLevel + 14 + (d - shore) * 0.07f;
        // Near the shore the ground is held between the rim and a slope of one in two above it, so
        // mountains don't drop sheer into the lake; farther out only the lower bound remains.
        return Noise.Mix(MathF.Max(rim, MathF.Min(z, rim + (d - shore) * 0.5f)), MathF.Max(z, rim), Noise.Step(shore + 900, LakeRadius * 1.7f, d));
    });

    /// <summary>
    /// Roads climb evenly and never more than three in ten: the ground follows the road's smoothed height and eases back on
    /// both sides, the wider the deeper it was cut.
    /// </summary>
    private void Grade(Road road, Vector2[] curve)
    {
        const float Steepest = 0.3f;
        var ground = curve.Select(Wide).ToArray();
        var z = ground.ToArray();
        // Sweeping forwards and then backwards limits the climb both ways. Both only lower: points
        // 60 apart may differ by 18, and whatever stands higher is cut.
        for (int i = 1; i < z.Length; i++) z[i] = MathF.Min(z[i], z[i - 1] + Steepest * Vector2.Distance(curve[i], curve[i - 1]));
        for (int i = z.Length - 2; i >= 0; i--) z[i] = MathF.Min(z[i], z[i + 1] + Steepest * Vector2.Distance(curve[i], curve[i + 1]));
        for (int pass = 0; pass < 3; pass++)
        {
            var smooth = new float[z.Length];
            for (int i = 0; i < z.Length; i++)
            {
                // The window shrinks towards the ends, down to the point alone, so the road still
                // meets the places it joins at their own height.
                int reach = Math.Min(9, Math.Min(i, z.Length - 1 - i));
                for (int k = -reach; k <= reach; k++) smooth[i] += z[i + k] / (2 * reach + 1);
            }
            z = smooth;
        }
        var nearest = new Dictionary<int, (float Part, float Z)>();
        float inner = road.Width * 0.5f + 110;
        for (int i = 0; i < curve.Length; i++)
        {
            // A cut of 500 widens the slope by 450 to 870; the widening stops at 1500.
            float outer = inner + 420 + MathF.Min(1500, MathF.Abs(ground[i] - z[i]) * 0.9f);
            int c0 = (int)((curve[i].X + Square.X - West) / Cell), r0 = (int)((curve[i].Y + Square.Y - North) / Cell), n = (int)(outer / Cell) + 1;
            for (int r = Math.Max(0, r0 - n); r <= Math.Min(Height - 1, r0 + n); r++)
                for (int c = Math.Max(0, c0 - n); c <= Math.Min(Width - 1, c0 + n); c++)
                {
                    float part = (Vector2.Distance(Point(r, c), curve[i]) - inner) / (outer - inner);
                    int key = r * Width + c;
                    // Each vertex keeps the curve point it is relatively closest to. Writing only
                    // after the loop blends it once, from untouched ground, however many points
                    // reach it. A negative part lies on the road bed and takes its full height.
                    if (part < 1 && (!nearest.TryGetValue(key, out var best) || part < best.Part)) nearest[key] = (part, z[i]);
                }
        }
        foreach (var (key, (part, height)) in nearest) _z[key] = Noise.Mix(height, _z[key], Noise.Step(0, 1, part));
    }

    /// <summary>The river lies at sea level all the way, so the sea's own sheet fills it.</summary>
    private void Carve()
    {
        Parallel.For(0, Height, r =>
        {
            for (int c = 0; c < Width; c++)
            {
                var p = Point(r, c);
                // This box spares most vertices the costly distance to the curve. It must enclose
                // the river with its banks: a stretch moved outside would not be dug.
                if (p.X < -6500 || p.X > 10500 || p.Y < -5500 || p.Y > 400) continue;
                var (d, along) = Off(p, RiverCurve);
                float half = 210 + 80 * Noise.Cloud(along / 900, 3, 2, seed: 71) + (along < 500 ? 130 : 0), z = _z[r * Width + c];
                // High ground gets wider banks: at z = 500 they reach 450 farther, so the river
                // runs in a valley and not in a slot.
                float bank = half + 120 + MathF.Min(MathF.Max(z, 0) * 0.9f, 900);
                if (d > bank) continue;
                float bed = -74 + 46 * Noise.Step(0, half, d);
                // Taking the lower value means the river only digs. The bed is 74 below the sea in
                // the middle and 28 at the side, so there is water right across.
                _z[r * Width + c] = MathF.Min(z, d < half ? bed : Noise.Mix(bed, z, Noise.Step(half - 40, bank, d)));
            }
        });
    }

    /// <summary>Solid ground under both ends of the stone bridge.</summary>
    private void Abutments()
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The centres lie 130 beyond the bridge's ends, and the level part has a radius of
            // 165, so firm ground reaches 35 in under the deck. It fades out at 300, inside the
            // square of 320 that is visited.
            var at = Bridge + new Vector2(0, side * (BridgeHalf + 130));
            Around(at, 320, (p, z) => Noise.Mix(BridgeDeck, z, Noise.Step(165, 300, Vector2.Distance(p, at))));
        }
    }
}
