using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>A single model from the bytes of its file in one go: weapons, doors, ships, the lobby's things.</summary>
public static class StaticModel
{
    public sealed record Prepared(List<GlbGeometry> Geometry, Material?[] Materials);

    /// <summary>The half of the work that a worker can do.</summary>
    public static Prepared Prepare(byte[] bytes)
    {
        var file = new GlbFile(bytes);
        return new Prepared(GlbGeometry.ReadAll(file), ModelMaterials.Build(file, false, null));
    }

    /// <summary>
    /// A root with one child for each primitive. Meshes, materials and textures go with the root; its clones only
    /// borrow them. Raises an error on bytes that are no sound model.
    /// </summary>
    public static SceneObject Build(byte[] bytes, string name) => Build(Prepare(bytes), name);

    public static SceneObject Build(Prepared model, string name)
    {
        var (geometry, materials) = model;
        var fallback = new Material(ModelMaterials.ShaderName);

        var root = new SceneObject(name);
        var assets = root.Add<ModelAssets>();
        assets.Own(materials);
        assets.Own([fallback]);
        foreach (var material in materials) Pictures.Upload(material?.MainTexture);
        foreach (var part in geometry)
        {
            var mesh = part.ToMesh();
            assets.Own(mesh);
            var renderer = new SceneObject(part.Name, root).Add<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.Material = materials.ElementAtOrDefault(part.Material) ?? fallback;
        }
        return root;
    }
}

/// <summary>What a built model owns; freed with the object that was built, not with its clones.</summary>
public sealed class ModelAssets : Component
{
    private List<IDisposable> _owned = [];

    public void Own(IDisposable asset) => _owned.Add(asset);

    /// <summary>The materials together with their textures.</summary>
    public void Own(IEnumerable<Material?> materials)
    {
        foreach (var material in materials)
        {
            if (material == null) continue;
            _owned.Add(material);
            if (material.MainTexture is { } texture && !_owned.Contains(texture)) _owned.Add(texture);
        }
    }

    protected override void OnCloned(CloneMap map) => _owned = [];

    protected override void OnDestroyed()
    {
        foreach (var asset in _owned) asset.Dispose();
    }
}
