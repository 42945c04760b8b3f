using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Animation;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Model;

// Where rigs come from: prototypes from files, clones from prototypes.
public sealed partial class CharacterRig
{
    /// <summary>Edge of the box that holds a part of a person in any pose.</summary>
    internal const float PartBox = 160;

    // A clone owns nothing.
    private List<IDisposable> _owned = [];
    private List<string> _textureKeys = [];

    /// <summary>For parts without a picture; one for all rigs.</summary>
    public static Material Fallback => field ??= new Material(ModelMaterials.ShaderName, "无贴图底材质") { Color = new Color(0.62f, 0.6f, 0.56f) };

    public static CharacterRig Build(byte[] glbBytes, string name, Material? baseMaterial = null, ClipLibrary? shareClips = null) =>
        Build(new GlbFile(glbBytes), name, baseMaterial, shareClips);

    public static CharacterRig Build(GlbFile glb, string name, Material? baseMaterial = null, ClipLibrary? shareClips = null) =>
        Build(new RigFile(glb), name, baseMaterial, shareClips);

    /// <summary>A prototype, as a root of the scene. What it owns goes with its object. An error leaves nothing behind.</summary>
    /// <param name="baseMaterial">Copied for parts without a picture.</param>
    /// <param name="shareClips">The clips of another model with the same nodes; they stay that one's.</param>
    public static CharacterRig Build(RigFile file, string name, Material? baseMaterial = null, ClipLibrary? shareClips = null)
    {
        var rig = new SceneObject(name).Add<CharacterRig>();
        try
        {
            rig.AddParts(file, rig.AddNodes(file), baseMaterial);
            rig.AddClips(file, shareClips);
            rig.Object.LocalScale = rig.ModelScale = file.Scale;
            return rig;
        }
        catch
        {
            ReleaseProto(rig);
            throw;
        }
    }

    /// <summary>A copy that borrows the prototype's meshes, materials and clips, and keeps it from being evicted.</summary>
    public static CharacterRig Clone(CharacterRig src, SceneObject? parent)
    {
        var rig = src.Object.Clone(parent).Get<CharacterRig>()!;
        rig.Source = src;
        src.Uses++;
        return rig;
    }

    public static void ReleaseProto(CharacterRig? rig)
    {
        rig?.FreeOwned();
        rig?.Object.Destroy();
    }

    /// <summary>The names from below <paramref name="root"/> down to the object, as clips name it.</summary>
    public static string PathFrom(SceneObject root, SceneObject o) =>
        o == root ? "" : o.Parent == null || o.Parent == root ? o.Name : $"{PathFrom(root, o.Parent)}/{o.Name}";

    private SceneObject[] AddNodes(RigFile file)
    {
        var objects = new SceneObject[file.Nodes.Length];
        objects[0] = Object;
        foreach (var i in file.Order.AsSpan(1))
        {
            var node = file.Nodes[i];
            objects[i] = new SceneObject(node.Name, objects[node.Parent]) { LocalPosition = node.Position, LocalRotation = node.Rotation };
        }
        return objects;
    }

    private void AddParts(RigFile file, SceneObject[] nodes, Material? baseMaterial)
    {
        var bones = Array.ConvertAll(file.Joints, joint => nodes[joint]);
        foreach (var bone in bones) Bones[bone.Name] = bone;

        var materials = ModelMaterials.Build(file.Glb, share: true, _textureKeys, file.Pictures);
        foreach (var material in materials.OfType<Material>())
        {
            _owned.Add(material);
            if (material.MainTexture is { Name: "" } unshared) _owned.Add(unshared);
        }
        foreach (var (node, mesh, material) in file.Parts)
        {
            _owned.Add(mesh);
            var part = Parts[mesh.Name] = nodes[node].Add<SkinnedRenderer>();
            (part.Mesh, part.Bones, part.Root) = (mesh, bones, bones[0]);
            part.Material = materials.ElementAtOrDefault(material) ?? PlainMaterial(baseMaterial);
        }
    }

    private Material PlainMaterial(Material? baseMaterial)
    {
        if (baseMaterial?.Copy() is not { } copy) return Fallback;
        _owned.Add(copy);
        return copy;
    }

    private void AddClips(RigFile file, ClipLibrary? shared)
    {
        Clips = shared ?? new ClipLibrary(file);
        if (shared == null) _owned.Add(Clips);
        ClipNames = Clips.Names;
        _player = Object.Add<ClipPlayer>();
        _player.Bind();
    }

    protected override void OnCloned(CloneMap map)
    {
        _player = map.Of(_player);
        (_owned, _textureKeys, Attached) = ([], [], []);
        (Source, Uses, PendingDress, Disposed) = (null, 0, null, null);
        (Bones, Parts) = (new Dictionary<string, SceneObject>(Bones.Count + Parts.Count + 1), []);
        Enter(Object);
    }

    private void Enter(SceneObject o)
    {
        Bones[o.Name] = o;
        if (o.Get<SkinnedRenderer>() is { } part)
        {
            Parts[part.Mesh?.Name ?? o.Name] = part;
            var diagonal = part.Mesh?.Bounds.Size.Length() ?? 0;
            part.LocalBounds = new Bounds(default, new Vector3(MathF.Max(PartBox, 2 * diagonal) / 2));
        }
        for (var i = 0; i < o.Children.Count; i++) Enter(o.Children[i]);
    }

    private void FreeOwned()
    {
        foreach (var asset in _owned) asset.Dispose();
        foreach (var key in _textureKeys) SharedTex.Release(key);
        _owned.Clear();
        _textureKeys.Clear();
        Clips = null;
    }
}
