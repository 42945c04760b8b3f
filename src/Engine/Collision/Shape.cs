using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.Collision;

/// <summary>What rays can hit: the front sides of a mesh, in an object's own space.</summary>
public sealed class Shape
{
    private Shape(Mesh mesh) => (Mesh, Bounds) = (mesh, mesh.Bounds);

    public Bounds Bounds { get; }
    internal Mesh Mesh { get; }

    /// <summary>The tree is shared by all shapes of the mesh; <see cref="TriangleTree.Of"/> builds it ahead on a worker.</summary>
    public static Shape Of(Mesh mesh) => new(mesh);

    public static Shape Box(Vector3 center, Vector3 size)
    {
        var corners = new Vector3[8];
        for (var i = 0; i < 8; i++) corners[i] = center + size * new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f);
        return new(new Mesh("box", corners, null, null,
        [
            0, 2, 3, 0, 3, 1,  4, 5, 7, 4, 7, 6,  0, 4, 6, 0, 6, 2,
            1, 3, 7, 1, 7, 5,  0, 1, 5, 0, 5, 4,  2, 6, 7, 2, 7, 3,
        ]));
    }
}
