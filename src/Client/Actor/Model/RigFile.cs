using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Model;

/// <summary>
/// All of a skinned model that needs no scene: its checked tree of nodes, its meshes and its pictures. Any thread may
/// make one; <see cref="CharacterRig.Build(RigFile, string, Material?, CharacterRig.ClipLibrary?)"/> uses it up.
/// </summary>
public sealed class RigFile
{
    /// <summary>Scenes are walked by recursion; no skeleton comes near this.</summary>
    private const int DeepestTree = 512;

    /// <param name="Path">The names from below the root down to the node, joined by "/".</param>
    /// <param name="ToRoot">In the pose of rest, which is the pose that the meshes are bound in.</param>
    public readonly record struct Node(string Name, int Parent, string Path, Vector3 Position, Quaternion Rotation, Matrix4x4 ToRoot);

    public readonly record struct Part(int Node, Mesh Mesh, int Material);

    /// <summary>Raises an error on a file that is no sound model.</summary>
    public RigFile(GlbFile glb)
    {
        Glb = glb;
        var nodes = glb.List("nodes");
        if (nodes.Count == 0 || glb.List("skins") is not [var skin, ..]) throw new InvalidDataException("模型没有骨架");
        Joints = Indices(MiniJson.A(skin, "joints"), nodes.Count);
        if (Joints.Length == 0) throw new InvalidDataException("模型没有骨架");

        var parents = ParentsOf(nodes);
        Order = ParentsFirst(parents);
        Nodes = new Node[nodes.Count];
        Nodes[0] = new Node("", -1, "", default, Quaternion.Identity, Matrix4x4.Identity);
        foreach (var i in Order.AsSpan(1)) Nodes[i] = ReadNode(nodes[i], i, Math.Max(0, parents[i]));
        if (MiniJson.A(nodes[0], "scale") is { Count: 3 } scale) Scale = new Vector3(F(scale, 0, 1), F(scale, 1, 1), F(scale, 2, 1));

        var toJoints = Array.ConvertAll(Joints, j => Matrix4x4.Invert(Nodes[j].ToRoot, out var inverse) ? inverse : Matrix4x4.Identity);
        for (var i = 0; i < nodes.Count; i++)
            if (MiniJson.I(nodes[i], "mesh", -1) is >= 0 and var mesh) Parts.Add(ReadPart(i, glb.List("meshes")[mesh], toJoints));
        Pictures = ModelMaterials.ReadAhead(glb);
    }

    public GlbFile Glb { get; }
    public Node[] Nodes { get; }

    /// <summary>The numbers of all nodes, the root first and each after its parent.</summary>
    public int[] Order { get; }

    public int[] Joints { get; }
    public Vector3 Scale { get; } = Vector3.One;
    public List<Part> Parts { get; } = [];
    public Dictionary<int, Texture?> Pictures { get; }

    public static RigFile Read(string path) => new(new GlbFile(File.ReadAllBytes(path)));

    private static int[] Indices(List<object?>? list, int nodes) =>
        [.. (list ?? []).Select(i => i is double n && n >= 0 && n < nodes ? (int)n : throw new InvalidDataException($"节点 {i} 不在档里"))];

    private static int[] ParentsOf(List<object?> nodes)
    {
        var parents = new int[nodes.Count];
        Array.Fill(parents, -1);
        for (var i = 0; i < nodes.Count; i++)
            foreach (var child in Indices(MiniJson.A(nodes[i], "children"), nodes.Count))
            {
                if (parents[child] >= 0) throw new InvalidDataException($"节点 {child} 有两个上层，或节点绕成了圈");
                parents[child] = i;
            }
        return parents;
    }

    /// <summary>Node 0 counts as the root whatever the file says; other nodes without a parent hang below it.</summary>
    private static int[] ParentsFirst(int[] parents)
    {
        var depths = new int[parents.Length];
        for (var i = 0; i < parents.Length; i++)
            for (var above = i; above >= 0; above = parents[above])
                if (++depths[i] > DeepestTree) throw new InvalidDataException($"节点 {i} 的上层绕成了圈，或层数太多");
        depths[0] = 0;
        return [.. Enumerable.Range(0, parents.Length).OrderBy(i => depths[i])];
    }

    private Node ReadNode(object? json, int index, int parent)
    {
        var name = MiniJson.S(json, "name") is { Length: > 0 } given ? given : $"node{index}";
        var (t, r) = (MiniJson.A(json, "translation"), MiniJson.A(json, "rotation"));
        var position = new Vector3(-F(t, 0), F(t, 1), F(t, 2));
        var rotation = new Quaternion(F(r, 0), -F(r, 1), -F(r, 2), F(r, 3, 1));
        rotation = rotation.LengthSquared() > 0 ? Quaternion.Normalize(rotation) : Quaternion.Identity;
        var toRoot = SceneObject.Compose(position, rotation, Vector3.One) * Nodes[parent].ToRoot;
        return new Node(name, parent, parent == 0 ? name : $"{Nodes[parent].Path}/{name}", position, rotation, toRoot);
    }

    private Part ReadPart(int node, object? json, Matrix4x4[] toJoints)
    {
        if (MiniJson.A(json, "primitives") is not [var primitive, ..]) throw new InvalidDataException("网格是空的");
        var attributes = MiniJson.O(primitive, "attributes");
        foreach (var needed in (ReadOnlySpan<string>)["POSITION", "NORMAL", "TEXCOORD_0", "JOINTS_0", "WEIGHTS_0"])
            if (!MiniJson.Has(attributes, needed)) throw new InvalidDataException("网格没有 " + needed);

        var geometry = GlbGeometry.Read(Glb, primitive, MiniJson.S(json, "name") ?? "");
        var joints = Glb.ReadInts(MiniJson.I(attributes, "JOINTS_0"), out _);
        var weights = Glb.ReadFloats(MiniJson.I(attributes, "WEIGHTS_0"), out _);
        var skin = Array.ConvertAll(geometry.Source, v => new VertexJoints(
            Joint(4 * v), Joint(4 * v + 1), Joint(4 * v + 2), Joint(4 * v + 3), new Vector4(weights.AsSpan(4 * v, 4))));
        var mesh = geometry.ToMesh();
        mesh.SetSkin(skin, Array.ConvertAll(toJoints, toJoint => Nodes[node].ToRoot * toJoint));
        return new Part(node, mesh, geometry.Material);

        // Places without weight may hold any number.
        ushort Joint(int at) => (ushort)((uint)joints[at] < (uint)toJoints.Length ? joints[at] : 0);
    }

    private static float F(List<object?>? list, int index, float fallback = 0) =>
        ModelMaterials.F(list, index, fallback) is var number && float.IsFinite(number * number) ? number : throw new InvalidDataException("节点的数值不合理");
}
