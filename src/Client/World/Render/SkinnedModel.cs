/*
 * Builds an animated model from a file's bytes: AddNode first creates the whole node tree, then
 * each node with a mesh gets a renderer over the shared bones, and ReadClip turns the animations
 * into clips. The nodes array, indexed by the file's node numbers, ties these steps together, so
 * it must be filled before the others run. The x axis is mirrored on the way in, for the nodes and
 * for the clips alike.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Animation;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>A model with bones from the bytes of its file, and the clips that move it.</summary>
public static class SkinnedModel
{
    /// <summary>
    /// A root with a player, the file's nodes and a renderer for each mesh. What is made goes with the root; its clones
    /// only borrow it. Raises an error on bytes that are no sound model.
    /// </summary>
    public static ClipPlayer Build(byte[] bytes, string name, Dictionary<string, Clip> clips)
    {
        var file = new GlbFile(bytes);
        var nodes = new SceneObject[file.List("nodes").Count];
        // Node 0 is taken as the root, and only nodes reached through its children get an object;
        // bones, meshes and clips must refer to those.
        var root = AddNode(file, nodes, 0, null);
        root.Name = name;
        // Without sharing, the textures belong to this model alone, so ModelAssets can free them
        // together with the materials.
        var materials = ModelMaterials.Build(file, false, null);
        var assets = root.Add<ModelAssets>();
        assets.Own(materials);

        // Bones come from the first skin only and serve all meshes. Their order matters, as a
        // vertex names its bones by position in this list.
        var joints = MiniJson.A(file.List("skins")[0], "joints")!;
        SceneObject[] bones = [.. joints.Select(j => nodes[(int)(double)j!])];
        for (var i = 0; i < nodes.Length; i++)
        {
            if (MiniJson.I(file.List("nodes")[i], "mesh", -1) is not (>= 0 and var number)) continue;
            var part = nodes[i].Add<SkinnedRenderer>();
            part.Mesh = ReadMesh(file, file.List("meshes")[number], nodes[i].LocalToWorld, bones, out var material);
            (part.Bones, part.Material) = (bones, materials.ElementAtOrDefault(material));
            assets.Own(part.Mesh);
        }
        // TryAdd keeps a clip that is already in the dictionary, so the first of a name wins, also
        // across models that are built into the same one.
        foreach (var animation in file.Animations) clips.TryAdd(animation.Name ?? "", ReadClip(file, animation, nodes));
        var player = root.Add<ClipPlayer>();
        player.Bind();
        return player;
    }

    private static SceneObject AddNode(GlbFile file, SceneObject[] nodes, int index, SceneObject? parent)
    {
        var node = file.List("nodes")[index];
        var o = nodes[index] = new SceneObject(MiniJson.S(node, "name") ?? $"node{index}", parent);
        // Mirroring x negates a position's x and a rotation's y and z: (1, 2, 3) becomes (-1, 2,
        // 3). ReadClip has to use the same signs, or a clip would throw the bones out of their
        // rest pose.
        if (MiniJson.A(node, "translation") is { } t) o.LocalPosition = new Vector3(-F(t, 0), F(t, 1), F(t, 2));
        if (MiniJson.A(node, "rotation") is { } r) o.LocalRotation = new Quaternion(F(r, 0), -F(r, 1), -F(r, 2), F(r, 3));
        foreach (var child in MiniJson.A(node, "children") ?? []) AddNode(file, nodes, (int)(double)child!, o);
        return o;

        static float F(List<object?> list, int i) => ModelMaterials.F(list, i, 0);
    }

    /// <summary>
    /// Reads the mesh's first primitive only. The nodes must still stand in their rest pose,
    /// because the bind matrices are taken from them.
    /// </summary>
    private static Mesh ReadMesh(GlbFile file, object? json, in Matrix4x4 place, SceneObject[] bones, out int material)
    {
        var primitive = MiniJson.A(json, "primitives")![0];
        var geometry = GlbGeometry.Read(file, primitive, MiniJson.S(json, "name") ?? "");
        var attributes = MiniJson.O(primitive, "attributes");
        var joints = file.ReadInts(MiniJson.I(attributes, "JOINTS_0", -1), out _);
        var weights = file.ReadFloats(MiniJson.I(attributes, "WEIGHTS_0", -1), out _);
        // Source gives for each vertex of the geometry its number in the file, where joints and
        // weights lie in fours: file vertex 3 has the elements 12 to 15.
        var skin = Array.ConvertAll(geometry.Source, v => new VertexJoints(
            (ushort)joints[4 * v], (ushort)joints[4 * v + 1], (ushort)joints[4 * v + 2], (ushort)joints[4 * v + 3], new Vector4(weights.AsSpan(4 * v, 4))));
        var mesh = geometry.ToMesh();
        var bind = new Matrix4x4[bones.Length];
        // From mesh space to the world, then into the bone's space; with the bone unmoved, its
        // LocalToWorld undoes the second step and the vertex stays in place.
        for (var i = 0; i < bind.Length; i++) bind[i] = place * bones[i].WorldToLocal;
        mesh.SetSkin(skin, bind);
        material = geometry.Material;
        return mesh;
    }

    /// <summary>
    /// Each channel has one value per key time, packed as four floats for a rotation and three for
    /// a position: key 2 starts at 8 or at 6.
    /// </summary>
    private static Clip ReadClip(GlbFile file, GlbFile.Animation animation, SceneObject[] nodes)
    {
        var clip = new Clip(animation.Name ?? "");
        for (var c = 0; c < animation.Node.Length; c++)
        {
            var times = file.ReadFloats(animation.In[c], out _);
            var v = file.ReadFloats(animation.Out[c], out _);
            var path = PathOf(nodes[animation.Node[c]], nodes[0]);
            if (animation.Rot[c]) clip.SetRotation(path, times, [.. times.Select((_, k) => new Quaternion(v[4 * k], -v[4 * k + 1], -v[4 * k + 2], v[4 * k + 3]))]);
            else clip.SetPosition(path, times, [.. times.Select((_, k) => new Vector3(-v[3 * k], v[3 * k + 1], v[3 * k + 2]))]);
        }
        return clip;
    }

    /// <summary>
    /// Names joined from below the root down: "a/b" for b under a, and "" for the root, so renaming
    /// the root changes no path. The node must lie under the root, or the climb runs out of
    /// parents.
    /// </summary>
    private static string PathOf(SceneObject o, SceneObject root) =>
        o == root ? "" : o.Parent == root ? o.Name : $"{PathOf(o.Parent!, root)}/{o.Name}";
}
