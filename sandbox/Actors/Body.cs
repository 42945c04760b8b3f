using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>One oval cross-section of a body part: its middle and its half widths sideways and forwards.</summary>
public readonly record struct Ring(Vector3 Middle, float Side, float Front);

/// <summary>A part of the picture in which a body is painted: from the upper left corner to the lower right one, 0 to 1.</summary>
public readonly record struct Area(float Left, float Top, float Right, float Bottom)
{
    public static readonly Area All = new(0, 0, 1, 1);
}

/// <summary>A point that holds at a height (or any other measure) to one joint; between two such points the hold passes over.</summary>
public readonly record struct Hold(float At, string Joint);

/// <summary>Skinned surfaces of one material, made of rings. Works in the space of <see cref="Skeleton"/>.</summary>
public sealed class Body(int sides = 14)
{
    public readonly GlbPart Part = new();

    /// <summary>
    /// A skin over rings, from the first to the last, closed at its ends. The picture runs once round it: its middle is
    /// in front, its left edge at the back. <paramref name="front"/> says where forwards is for a part that doesn't stand upright.
    /// </summary>
    public void Skin(Area area, Func<Vector3, (int, int, float)> hold, Vector3 front, params Ring[] rings)
    {
        int first = Part.Positions.Count;
        float length = 0, whole = 0;
        rings = [rings[0] with { Side = 0, Front = 0 }, .. rings, rings[^1] with { Side = 0, Front = 0 }];
        for (int i = 1; i < rings.Length; i++) whole += Way(i);
        for (int i = 0; i < rings.Length; i++)
        {
            if (i > 0) length += Way(i);
            var along = Vector3.Normalize(rings[Math.Min(i + 2, rings.Length - 1)].Middle - rings[Math.Max(i - 2, 0)].Middle);
            var ahead = Vector3.Normalize(front - along * Vector3.Dot(front, along));
            var aside = Vector3.Cross(ahead, along);
            for (int k = 0; k <= sides; k++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI - k % sides * MathF.Tau / sides);
                var p = rings[i].Middle + aside * sin * rings[i].Side + ahead * cos * rings[i].Front;
                Vertex(p, new(area.Left + (area.Right - area.Left) * k / sides, 1 - (area.Top + (area.Bottom - area.Top) * length / whole)), hold(p));
            }
        }
        for (int i = 0; i + 1 < rings.Length; i++)
            for (int k = 0; k < sides; k++)
            {
                int a = first + i * (sides + 1) + k, b = a + sides + 1;
                Part.Triangles.AddRange([a, a + 1, b + 1, a, b + 1, b]);
            }
        Smooth(first);

        float Way(int i) => Vector3.Distance(rings[i].Middle, rings[i - 1].Middle) + MathF.Abs(rings[i].Side - rings[i - 1].Side) * 0.5f;
    }

    /// <summary>For bodies that bend where heights lie between two holds, which come from the top down.</summary>
    public static Func<Vector3, (int, int, float)> ByHeight(params Hold[] holds) => p => Between(p.Y, holds);

    public static Func<Vector3, (int, int, float)> By(string joint) => _ => (Skeleton.Number(joint), 0, 0);

    private static (int, int, float) Between(float at, Hold[] holds)
    {
        int i = 0;
        while (i < holds.Length - 2 && at < holds[i + 1].At) i++;
        float share = Math.Clamp((holds[i].At - at) / (holds[i].At - holds[i + 1].At), 0, 1);
        return (Skeleton.Number(holds[i].Joint), Skeleton.Number(holds[i + 1].Joint), share);
    }

    private void Vertex(Vector3 p, Vector2 uv, (int A, int B, float Share) hold)
    {
        Part.Positions.Add(Skeleton.Turned(p));
        Part.Normals.Add(default);
        Part.Uvs.Add(uv);
        Part.Joints.Add((hold.A, hold.B, 0, 0));
        Part.Weights.Add(new(1 - hold.Share, hold.Share, 0, 0));
    }

    /// <summary>Normals from the triangles round each place, across the seam too.</summary>
    private void Smooth(int first)
    {
        var sums = new Dictionary<Vector3, Vector3>();
        int from = Part.Triangles.FindIndex(v => v >= first);
        for (int i = from; i < Part.Triangles.Count; i += 3)
        {
            var (a, b, c) = (Place(i), Place(i + 1), Place(i + 2));
            var normal = Vector3.Cross(b - a, c - a);
            foreach (var p in new[] { a, b, c }) sums[p] = sums.GetValueOrDefault(p) + normal;
        }
        for (int i = first; i < Part.Positions.Count; i++)
            Part.Normals[i] = Vector3.Normalize(sums.GetValueOrDefault(Part.Positions[i]) + new Vector3(0, 1e-6f, 0));

        Vector3 Place(int i) => Part.Positions[Part.Triangles[i]];
    }
}
