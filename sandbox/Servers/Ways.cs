using System.Numerics;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>Where one can go on the island, in server coordinates.</summary>
public static class Ways
{
    /// <summary>In deeper water than this one swims, so far under the surface.</summary>
    private const int Wading = 40, Floating = 32;

    private const float Stride = 8, Cell = 30, SlideSteps = 70;
    private const int MostCells = 2500;

    /// <summary>Degrees, the smallest first.</summary>
    private static readonly float[] Swerves = [12, -12, 25, -25, 40, -40, 55, -55, 70, -70];

    private static readonly Vector2[] Neighbours = [.. Enumerable.Range(0, 9).Select(i => new Vector2(i % 3 - 1, i / 3 - 1) * Cell)];

    public static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    public static int Heading(double dx, double dy) => (int)(Math.Atan2(dy, dx) / Math.Tau * 65536) & 0xFFFF;

    /// <summary>On the ground, or afloat.</summary>
    public static int HeightAt(double x, double y)
    {
        var (ground, water) = (World.GroundAt(x, y), WaterAt(new((float)x, (float)y)));
        return water - ground > Wading ? water - Floating : ground;
    }

    public static bool IsDry(Vector2 at) => World.GroundAt(at.X, at.Y) > WaterAt(at) + 5;

    public static bool IsClear(Vector2 from, Vector2 to) => SampleWorld.CanWalk((int)from.X, (int)from.Y, (int)to.X, (int)to.Y);

    /// <summary>How far one gets on the straight way. Whoever has been put into an obstacle may leave it.</summary>
    public static Vector2 Reach(Vector2 from, Vector2 to)
    {
        var length = Vector2.Distance(from, to);
        Vector2 Along(float distance) => Vector2.Lerp(from, to, distance / length);

        var outside = 0f;
        while (outside < length && !IsClear(Along(outside), Along(outside))) outside += Stride;
        if (outside >= length || IsClear(Along(outside), to)) return to;

        var (free, blocked) = (outside, length);
        while (blocked - free > 1)
        {
            var middle = (free + blocked) / 2;
            if (IsClear(Along(outside), Along(middle))) free = middle;
            else blocked = middle;
        }
        return Along(Math.Max(outside, free - Stride));
    }

    /// <summary>Where one gets who presses on towards a wall at a slant: a few steps along it. None for one who faces it squarely.</summary>
    public static Vector2? Slide(Vector2 from, Vector2 goal)
    {
        var way = Vector2.Normalize(goal - from) * SlideSteps;
        foreach (var degrees in Swerves)
        {
            var to = Vector2.Round(from + Vector2.Transform(way, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees))));
            if (IsClear(from, to)) return to;
        }
        return null;
    }

    /// <summary>The first corner of a way to within the range of a goal; none when a short search over a grid finds no way of that length.</summary>
    public static Vector2? Detour(Vector2 start, Vector2 goal, float range, float longest = float.MaxValue)
    {
        var cameFrom = new Dictionary<Vector2, Vector2> { [start] = start };
        var open = new PriorityQueue<(Vector2 At, float Way), float>([((start, 0), 0)]);
        while (cameFrom.Count < MostCells && open.TryDequeue(out var cell, out _))
        {
            if (Vector2.Distance(cell.At, goal) <= range)
            {
                var corner = cell.At;
                while (!IsClear(start, corner) && cameFrom[corner] != start) corner = cameFrom[corner];
                return corner;
            }
            foreach (var step in Neighbours)
            {
                var (next, way) = (Vector2.Round(cell.At + step), cell.Way + step.Length());
                if (cameFrom.ContainsKey(next) || way + Vector2.Distance(next, goal) > longest || !IsClear(cell.At, next)) continue;
                cameFrom[next] = cell.At;
                open.Enqueue((next, way), way + 1.5f * Vector2.Distance(next, goal));
            }
        }
        return null;
    }

    /// <summary>A dry and free place within the radius, for a walker with nothing in the way; none when chance finds none.</summary>
    public static Vector2? Somewhere(Random random, Vector2 middle, float radius, Creature? walker = null)
    {
        for (var i = 0; i < 20; i++)
        {
            var at = Vector2.Round(middle + Direction(random.NextSingle() * MathF.Tau) * radius * MathF.Sqrt(random.NextSingle()));
            if (IsDry(at) && !IsSteep(at) && IsClear(walker?.At ?? at, at)) return at;
        }
        return null;
    }

    /// <summary>More than about 35 degrees: whoever stands there seems to hang on a wall.</summary>
    private static bool IsSteep(Vector2 at)
    {
        var east = World.GroundAt(at.X + Cell, at.Y) - World.GroundAt(at.X - Cell, at.Y);
        var south = World.GroundAt(at.X, at.Y + Cell) - World.GroundAt(at.X, at.Y - Cell);
        return new Vector2(east, south).Length() > 0.7f * 2 * Cell;
    }

    /// <summary>The surface of the sea, or of the lake.</summary>
    private static int WaterAt(Vector2 at) => (int)MathF.Round(SampleWorld.Land.At(at - Geography.Square) - SampleWorld.Land.Dry(at - Geography.Square));
}
