using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Graphics;

/// <summary>
/// Shows a mesh whose vertices follow bones. The bones place it alone: where its own object stands plays no
/// part. To put a part on another skeleton, give it that skeleton's bones in the order of the mesh's joints.
/// </summary>
public sealed class SkinnedRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>One for each joint of the mesh; several joints may share a bone.</summary>
    public SceneObject[] Bones { get; set; } = [];

    /// <summary>The object in whose space <see cref="LocalBounds"/> are given; the first bone when null.</summary>
    public SceneObject? Root { get; set; }

    /// <summary>A fixed box that holds the part in every pose; null takes the mesh's bounds, twice as large.</summary>
    public Bounds? LocalBounds { get; set; }

    public override Bounds Bounds
    {
        get
        {
            var root = Root ?? (Bones.Length > 0 ? Bones[0] : Object);
            var box = LocalBounds ?? (Mesh == null ? default : new Bounds(Mesh.Bounds.Center, Mesh.Bounds.Extents * 2));
            return box.Transform(root.LocalToWorld);
        }
    }

    /// <summary>The matrices from the mesh's space into the world, one a joint, in the bones' present pose.</summary>
    public void GetJointMatrices(Span<Matrix4x4> into)
    {
        var bind = Mesh!.BindMatrices;
        for (var i = 0; i < bind.Length; i++)
            into[i] = i < Bones.Length ? bind[i] * Bones[i].LocalToWorld : Matrix4x4.Identity;
    }

    protected internal override void OnCloned(CloneMap map)
    {
        base.OnCloned(map);
        Bones = map.Of(Bones);
        Root = map.Of(Root);
    }
}
