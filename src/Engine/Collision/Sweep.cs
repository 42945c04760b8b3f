using System.Numerics;

namespace Zq.Engine.Collision;

/// <summary>Where a moving point or ball first touches something. Distances are multiples of the direction's length.</summary>
internal static class Sweep
{
    /// <summary>From the front only: what is not drawn from behind does not stop a ray from there.</summary>
    public static bool Ray(Vector3 origin, Vector3 direction, in Triangle t, out float distance)
    {
        distance = 0;
        var (ab, ac) = (t.B - t.A, t.C - t.A);
        var across = Vector3.Cross(direction, ac);
        var det = Vector3.Dot(ab, across);
        if (!(det > 1e-20f)) return false;   // from behind, or along the face
        // A hair of tolerance closes the seam between neighbours.
        var from = origin - t.A;
        var u = Vector3.Dot(from, across) / det;
        if (u is < -1e-5f or > 1 + 1e-5f || float.IsNaN(u)) return false;
        var q = Vector3.Cross(from, ab);
        var v = Vector3.Dot(direction, q) / det;
        if (v < -1e-5f || u + v > 1 + 1e-5f) return false;
        distance = Vector3.Dot(ac, q) / det;
        return distance >= 0;
    }

    /// <summary>A ball against the front of a triangle; one that touches it from the start passes it.</summary>
    public static bool Ball(Vector3 origin, Vector3 direction, float radius, in Triangle t, out float distance, out Vector3 normal)
    {
        distance = float.MaxValue;
        normal = Vector3.Normalize(Vector3.Cross(t.B - t.A, t.C - t.A));
        var falling = Vector3.Dot(direction, normal);
        if (!(falling < 0)) return false;   // away from it, along it, or a triangle without area
        var height = Vector3.Dot(origin - t.A, normal);
        if (height < 0) return false;
        if (height >= radius)
        {
            var at = (radius - height) / falling;
            if (Inside(origin + direction * at - normal * radius, t, normal))
            {
                distance = at;
                return true;
            }
        }
        else if (Vector3.DistanceSquared(Nearest(origin, t), origin) <= radius * radius) return false;

        // Past the face: the rim is a line of balls from corner to corner.
        var face = normal;
        Rim(origin, direction, radius, t.A, t.B, ref distance, ref normal);
        Rim(origin, direction, radius, t.B, t.C, ref distance, ref normal);
        Rim(origin, direction, radius, t.C, t.A, ref distance, ref normal);
        if (distance < float.MaxValue) return true;
        normal = face;
        return false;
    }

    private static void Rim(Vector3 origin, Vector3 direction, float radius, Vector3 a, Vector3 b, ref float best, ref Vector3 normal)
    {
        if (!Capsule(origin, direction, a, b, radius, out var at, out var side) || at >= best) return;
        (best, normal) = (at, side);
    }

    /// <summary>A ray against a thick line. A ray that begins inside does not hit.</summary>
    private static bool Capsule(Vector3 origin, Vector3 direction, Vector3 a, Vector3 b, float radius, out float distance, out Vector3 normal)
    {
        distance = float.MaxValue;
        normal = default;
        var axis = b - a;
        var length = axis.LengthSquared();
        var along = length > 0 ? Math.Clamp(Vector3.Dot(origin - a, axis) / length, 0, 1) : 0;
        if (Vector3.DistanceSquared(origin, a + axis * along) <= radius * radius) return false;

        if (length > 0)
        {
            var from = origin - a;
            var d = direction - axis * (Vector3.Dot(direction, axis) / length);
            var f = from - axis * (Vector3.Dot(from, axis) / length);
            if (Root(Vector3.Dot(d, d), Vector3.Dot(f, d), Vector3.Dot(f, f) - radius * radius, out var at))
            {
                var s = Vector3.Dot(from + direction * at, axis) / length;
                if (s is >= 0 and <= 1)
                {
                    distance = at;
                    normal = Vector3.Normalize(f + d * at);
                    return true;
                }
            }
        }
        End(origin, direction, a, radius, ref distance, ref normal);
        End(origin, direction, b, radius, ref distance, ref normal);
        return distance < float.MaxValue;
    }

    private static void End(Vector3 origin, Vector3 direction, Vector3 center, float radius, ref float best, ref Vector3 normal)
    {
        var from = origin - center;
        if (!Root(direction.LengthSquared(), Vector3.Dot(from, direction), from.LengthSquared() - radius * radius, out var at) || at >= best) return;
        best = at;
        normal = Vector3.Normalize(from + direction * at);
    }

    /// <summary>The smaller solution of at² + 2bt + c = 0 when it lies ahead.</summary>
    private static bool Root(float a, float b, float c, out float t)
    {
        var under = b * b - a * c;
        t = under >= 0 && a > 0 ? (-b - MathF.Sqrt(under)) / a : -1;
        return t >= 0;
    }

    private static bool Inside(Vector3 p, in Triangle t, Vector3 normal) =>
        Vector3.Dot(Vector3.Cross(t.B - t.A, p - t.A), normal) >= 0 &&
        Vector3.Dot(Vector3.Cross(t.C - t.B, p - t.B), normal) >= 0 &&
        Vector3.Dot(Vector3.Cross(t.A - t.C, p - t.C), normal) >= 0;

    private static Vector3 Nearest(Vector3 p, in Triangle t)
    {
        var normal = Vector3.Normalize(Vector3.Cross(t.B - t.A, t.C - t.A));
        var flat = p - normal * Vector3.Dot(p - t.A, normal);
        if (Inside(flat, t, normal)) return flat;
        var (x, y, z) = (OnLine(p, t.A, t.B), OnLine(p, t.B, t.C), OnLine(p, t.C, t.A));
        var best = Vector3.DistanceSquared(p, y) < Vector3.DistanceSquared(p, x) ? y : x;
        return Vector3.DistanceSquared(p, z) < Vector3.DistanceSquared(p, best) ? z : best;
    }

    private static Vector3 OnLine(Vector3 p, Vector3 a, Vector3 b)
    {
        var ab = b - a;
        return a + ab * Math.Clamp(Vector3.Dot(p - a, ab) / MathF.Max(ab.LengthSquared(), 1e-20f), 0, 1);
    }
}
