using System.Numerics;
using Zq.Engine.Animation;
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

    /// <summary>A fixed box that holds the part in every pose; null allows for the mesh turned about its first bone in any way.</summary>
    public Bounds? LocalBounds { get; set; }

    /// <summary>Each vertex follows its strongest joint alone: cheaper, and good enough from afar.</summary>
    public bool OneJointPerVertex { get; set; }

    public override Bounds Bounds
    {
        get
        {
            var first = Bones.Length > 0 ? Bones[0] : Object;
            if (LocalBounds is { } fixedBox) return fixedBox.Transform((Root ?? first).LocalToWorld);
            if (Mesh is not { Skinned: true } mesh) return new Bounds(first.Position, default);
            var box = mesh.Bounds.Transform(mesh.BindMatrices[0]);
            return new Bounds(default, new Vector3(box.Center.Length() + box.Extents.Length())).Transform(first.LocalToWorld);
        }
    }

    /// <summary>The matrices from the mesh's space into the world, one a joint, in the bones' present pose.</summary>
    public void GetJointMatrices(Span<Matrix4x4> into)
    {
        var bind = Mesh!.BindMatrices;
        for (var i = 0; i < bind.Length; i++)
            into[i] = i < Bones.Length ? bind[i] * Bones[i].LocalToWorld : Matrix4x4.Identity;
    }

    internal override void Collect(View view, SceneDrawList list)
    {
        if (Mesh is not { Exists: true, Skinned: true, Sections.Length: > 0 } mesh || Bones.Length == 0) return;
        // Joints are reckoned from the figure's root, so that they stay exact far from the middle of the world.
        var pose = Bones[0].Pose;
        var root = (pose?.Root ?? Bones[0]).LocalToWorld;
        var place = root.Translation - view.Eye;
        var firstJoint = -1;
        for (var i = 0; i < Materials.Length; i++)
        {
            if (Materials[i] is not { Exists: true } material) continue;
            var fade = FadeFor(SurfaceValues.Of(material), root, view);
            if (fade == 0) continue;
            if (firstJoint < 0) PutJoints(pose, root, list, mesh.BindMatrices, out firstJoint);
            var item = new DrawItem
            {
                Mesh = mesh, Section = Math.Min(i, mesh.Sections.Length - 1), Material = material, Overrides = Overrides,
                First = list.InstanceCount, Count = 1, FirstJoint = firstJoint, JointCount = mesh.BindMatrices.Length,
                OneJoint = OneJointPerVertex,
                Mirrored = root.GetDeterminant() < 0, Fading = fade != 1,
            };
            list.AddInstance().Set(view, new Vector3(root.M11, root.M12, root.M13), new Vector3(root.M21, root.M22, root.M23),
                new Vector3(root.M31, root.M32, root.M33), place, fade);
            list.Add(item, view.DepthOf(place));
        }
    }

    private void PutJoints(Pose? pose, in Matrix4x4 root, SceneDrawList list, Matrix4x4[] bind, out int first)
    {
        var rows = list.AddJoints(bind.Length, out first);
        var nodes = default(ReadOnlySpan<Matrix4x4>);
        if (pose != null)
        {
            pose.UpdateFor(list.Serial);
            nodes = pose.ToRoot;
        }
        for (var i = 0; i < bind.Length; i++)
        {
            var bone = i < Bones.Length ? Bones[i] : Bones[0];
            var m = bind[i] * (pose != null && bone.Pose == pose ? nodes[bone.PoseIndex] : ToRoot(bone, root));
            rows[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            rows[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            rows[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
    }

    private static Matrix4x4 ToRoot(SceneObject bone, in Matrix4x4 root) =>
        Matrix4x4.Invert(root, out var inverse) ? bone.LocalToWorld * inverse : Matrix4x4.Identity;

    protected internal override void OnCloned(CloneMap map)
    {
        base.OnCloned(map);
        Bones = map.Of(Bones);
        Root = map.Of(Root);
    }
}
