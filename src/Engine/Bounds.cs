using System.Numerics;

namespace Zq.Engine;

/// <summary>An axis-aligned box: its middle and its half sizes.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    public static Bounds Between(Vector3 min, Vector3 max) => new((min + max) * 0.5f, (max - min) * 0.5f);

    /// <summary>The box round all points; a point at the origin when there are none.</summary>
    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        var (min, max) = (points[0], points[0]);
        foreach (var p in points)
        {
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        return Between(min, max);
    }

    public Bounds Join(Bounds other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public Bounds Join(Vector3 point) => Between(Vector3.Min(Min, point), Vector3.Max(Max, point));

    /// <summary>The axis-aligned box round this one after the transform.</summary>
    public Bounds Transform(in Matrix4x4 m)
    {
        var x = Vector3.Abs(new Vector3(m.M11, m.M12, m.M13)) * Extents.X;
        var y = Vector3.Abs(new Vector3(m.M21, m.M22, m.M23)) * Extents.Y;
        var z = Vector3.Abs(new Vector3(m.M31, m.M32, m.M33)) * Extents.Z;
        return new Bounds(Vector3.Transform(Center, m), x + y + z);
    }
}
