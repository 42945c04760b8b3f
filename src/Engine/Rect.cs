/*
 * Stores a corner and a size, derives the edges from them, and returns a new rectangle from each
 * operation.
 */
using System.Numerics;

namespace Zq.Engine;

/// <summary>Axis-aligned rectangle, y down, as the GUI and texture regions use it.</summary>
public readonly record struct Rect(float X, float Y, float W, float H)
{
    public static readonly Rect Empty = default;

    public float Right => X + W;
    public float Bottom => Y + H;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(W, H);
    public Vector2 Center => new(X + W / 2, Y + H / 2);

    /// <summary>
    /// Right and bottom edges are outside, so rectangles side by side never both claim a point on
    /// their shared edge.
    /// </summary>
    public bool Contains(Vector2 p) => p.X >= X && p.Y >= Y && p.X < X + W && p.Y < Y + H;

    public Rect Inset(float by) => new(X + by, Y + by, W - 2 * by, H - 2 * by);

    public Rect Moved(float x, float y) => new(X + x, Y + y, W, H);

    public Rect Intersect(Rect other)
    {
        var x = MathF.Max(X, other.X);
        var y = MathF.Max(Y, other.Y);
        // Without overlap the size stops at 0: X spans 0–10 and 15–20 give x 15, width max(0, 10 -
        // 15) = 0.
        return new Rect(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Bottom, other.Bottom) - y));
    }
}
