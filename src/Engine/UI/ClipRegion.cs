using System.Numerics;

namespace Zq.Engine.UI;

/// <summary>
/// What of the screen the open groups leave visible: a box as long as nothing is turned, else a convex polygon.
/// </summary>
internal sealed class ClipRegion
{
    /// <summary>A rectangle cut by some nested turned groups; more corners than this are never needed in earnest.</summary>
    public const int MostPoints = 32;

    private readonly Vector2[] _points = new Vector2[MostPoints];
    private int _count;

    /// <summary>The box, or what bounds the polygon.</summary>
    public Rect Bounds { get; private set; }
    public bool IsBox { get; private set; }
    public bool IsEmpty => Bounds.W <= 0 || Bounds.H <= 0;
    public ReadOnlySpan<Vector2> Points => _points.AsSpan(0, _count);

    public void SetBox(Rect box)
    {
        Bounds = box;
        IsBox = true;
        Corners(box, Matrix3x2.Identity, _points);
        _count = 4;
    }

    /// <summary>The part of the parent that lies in the rectangle, which the matrix brings to the screen.</summary>
    public void SetInside(ClipRegion parent, Rect rect, in Matrix3x2 toScreen)
    {
        if (parent.IsBox && IsUpright(toScreen))
        {
            SetBox(parent.Bounds.Intersect(Transform(rect, toScreen)));
            return;
        }
        Span<Vector2> corners = stackalloc Vector2[4];
        Corners(rect, toScreen, corners);
        _count = Cut(corners, parent.Points, _points);
        IsBox = false;
        Bounds = BoundsOf(Points);
    }

    public bool Contains(Vector2 point)
    {
        if (!Bounds.Contains(point)) return false;
        if (IsBox) return true;
        for (var i = 0; i < _count; i++)
            if (Side(_points[i], _points[(i + 1) % _count], point) < 0) return false;
        return _count > 2;
    }

    public static bool IsUpright(in Matrix3x2 m) => m.M12 == 0 && m.M21 == 0 && m.M11 > 0 && m.M22 > 0;

    public static Rect Transform(Rect rect, in Matrix3x2 upright) =>
        new(rect.X * upright.M11 + upright.M31, rect.Y * upright.M22 + upright.M32, rect.W * upright.M11, rect.H * upright.M22);

    /// <summary>The corners on the screen, clockwise as seen there, also when the matrix mirrors.</summary>
    public static void Corners(Rect rect, in Matrix3x2 m, Span<Vector2> into)
    {
        into[0] = Vector2.Transform(rect.Position, m);
        into[1] = Vector2.Transform(new Vector2(rect.Right, rect.Y), m);
        into[2] = Vector2.Transform(new Vector2(rect.Right, rect.Bottom), m);
        into[3] = Vector2.Transform(new Vector2(rect.X, rect.Bottom), m);
        if (m.GetDeterminant() < 0) (into[1], into[3]) = (into[3], into[1]);
    }

    /// <summary>The part of a convex polygon that lies inside another one; both clockwise. Gives the number of its corners.</summary>
    public static int Cut(ReadOnlySpan<Vector2> subject, ReadOnlySpan<Vector2> by, Span<Vector2> result)
    {
        Span<Vector2> from = stackalloc Vector2[MostPoints];
        Span<Vector2> to = stackalloc Vector2[MostPoints];
        subject.CopyTo(from);
        var count = by.Length < 3 ? 0 : subject.Length;
        for (var edge = 0; edge < by.Length && count > 0; edge++)
        {
            count = CutByEdge(from[..count], by[edge], by[(edge + 1) % by.Length], to);
            var swap = from;
            from = to;
            to = swap;
        }
        from[..count].CopyTo(result);
        return count;
    }

    private static int CutByEdge(ReadOnlySpan<Vector2> polygon, Vector2 a, Vector2 b, Span<Vector2> result)
    {
        var count = 0;
        var last = polygon[^1];
        var lastSide = Side(a, b, last);
        foreach (var point in polygon)
        {
            var side = Side(a, b, point);
            if (side >= 0 != lastSide >= 0 && count < MostPoints) result[count++] = Vector2.Lerp(last, point, lastSide / (lastSide - side));
            if (side >= 0 && count < MostPoints) result[count++] = point;
            (last, lastSide) = (point, side);
        }
        return count;
    }

    /// <summary>Positive to the inner side of an edge of a clockwise polygon, y down.</summary>
    private static float Side(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);

    private static Rect BoundsOf(ReadOnlySpan<Vector2> points)
    {
        if (points.Length < 3) return Rect.Empty;
        var (least, most) = (points[0], points[0]);
        foreach (var p in points) (least, most) = (Vector2.Min(least, p), Vector2.Max(most, p));
        return new Rect(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }
}
