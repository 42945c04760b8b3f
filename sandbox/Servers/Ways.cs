using System.Numerics;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>Where one can go on the island, in server coordinates.</summary>
public static class Ways
{
    /// <summary>In deeper water than this one swims, so far under the surface.</summary>
    private const int Wading = 40, Floating = 32;

    private const float Stride = 8;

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

    /// <summary>The nearest corner from which the goal can be seen, but for the last stretch; none where one corner is not enough.</summary>
    public static Vector2? Detour(Vector2 start, Vector2 to, float stretch)
    {
        var corners =
            from radius in new[] { 100, 200, 350, 550, 800 }
            from turn in Enumerable.Range(0, 16)
            let corner = (start + to) / 2 + Direction(turn * MathF.Tau / 16) * radius
            orderby Vector2.Distance(start, corner) + Vector2.Distance(corner, to)
            select corner;
        foreach (var corner in corners)
        {
            var near = Vector2.Lerp(to, corner, Math.Min(1, stretch / Vector2.Distance(to, corner)));
            if (IsClear(start, corner) && IsClear(corner, near)) return corner;
        }
        return null;
    }

    /// <summary>A dry and free place within the radius, for a walker with nothing in the way; none when chance finds none.</summary>
    public static Vector2? Somewhere(Random random, Vector2 middle, float radius, Creature? walker = null)
    {
        for (var i = 0; i < 20; i++)
        {
            var at = Vector2.Round(middle + Direction(random.NextSingle() * MathF.Tau) * radius * MathF.Sqrt(random.NextSingle()));
            if (IsDry(at) && IsClear(walker?.At ?? at, at)) return at;
        }
        return null;
    }

    /// <summary>The surface of the sea, or of the lake.</summary>
    private static int WaterAt(Vector2 at) => (int)MathF.Round(SampleWorld.Land.At(at - Geography.Square) - SampleWorld.Land.Dry(at - Geography.Square));
}
