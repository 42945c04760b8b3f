using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.Collision;

/// <summary>What rays can hit: the front sides of a mesh, a box, a ball, or an upright capsule, in an object's own space.</summary>
public sealed class Shape
{
    private static readonly Mesh Cube = MakeCube();

    private Shape(Bounds bounds) => Bounds = bounds;

    public Bounds Bounds { get; }

    /// <summary>Null for round shapes.</summary>
    internal Mesh? Mesh { get; private init; }

    /// <summary>From the mesh's space into the object's.</summary>
    internal Matrix4x4 Fit { get; private init; } = Matrix4x4.Identity;

    internal Vector3 Center { get; private init; }
    internal float Radius { get; private init; }

    /// <summary>Half the distance between the middles of a capsule's two ends.</summary>
    internal float HalfLine { get; private init; }

    /// <summary>The tree is shared by all shapes of the mesh; <see cref="TriangleTree.Of"/> builds it ahead on a worker.</summary>
    public static Shape Of(Mesh mesh) => new(mesh.Bounds) { Mesh = mesh };

    public static Shape Box(Vector3 center, Vector3 size) =>
        new(new Bounds(center, size / 2)) { Mesh = Cube, Fit = Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(center) };

    public static Shape Ball(Vector3 center, float radius) =>
        new(new Bounds(center, new Vector3(radius))) { Center = center, Radius = radius };

    /// <summary>Upright, <paramref name="height"/> from tip to tip.</summary>
    public static Shape Capsule(Vector3 center, float radius, float height) =>
        new(new Bounds(center, new Vector3(radius, MathF.Max(height / 2, radius), radius)))
        {
            Center = center, Radius = radius, HalfLine = MathF.Max(0, height / 2 - radius),
        };

    private static Mesh MakeCube()
    {
        var corners = new Vector3[8];
        for (var i = 0; i < 8; i++) corners[i] = new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f);
        return new Mesh("cube", corners, null, null,
        [
            0, 2, 3, 0, 3, 1,  4, 5, 7, 4, 7, 6,  0, 4, 6, 0, 6, 2,
            1, 3, 7, 1, 7, 5,  0, 1, 5, 0, 5, 4,  2, 6, 7, 2, 7, 3,
        ]);
    }
}
