using System.Numerics;

namespace Zq.Sandbox.World;

/// <summary>Something that nobody walks through: a turned rectangle, given by half its length along the yaw and half its width.</summary>
public readonly record struct Obstacle(Vector2 At, float Yaw, float Along, float Across)
{
    /// <summary>Four of them make an octagon: the corners of a square would stop a walker far from anything round.</summary>
    public static IEnumerable<Obstacle> Round(Vector2 at, float radius) =>
        Enumerable.Range(0, 4).Select(i => new Obstacle(at, i * MathF.PI / 4, radius, radius * MathF.Tan(MathF.PI / 8)));

    /// <summary>It stands in the straight way between the two points, or one of them lies in it.</summary>
    public bool Blocks(Vector2 from, Vector2 to)
    {
        var turn = Matrix3x2.CreateRotation(-Yaw);
        Vector2 start = Vector2.Transform(from - At, turn), way = Vector2.Transform(to - At, turn) - start;
        var (enterX, leaveX) = Inside(start.X, way.X, Along);
        var (enterY, leaveY) = Inside(start.Y, way.Y, Across);
        return MathF.Max(0, MathF.Max(enterX, enterY)) <= MathF.Min(1, MathF.Min(leaveX, leaveY));
    }

    /// <summary>The shares of the way between which one coordinate lies within the rectangle.</summary>
    private static (float Enter, float Leave) Inside(float start, float way, float half)
    {
        if (way == 0) return MathF.Abs(start) <= half ? (0, 1) : (1, 0);
        float a = (-half - start) / way, b = (half - start) / way;
        return (MathF.Min(a, b), MathF.Max(a, b));
    }
}
