/*
 * Turns model files into prototypes on two threads. PrepareAsync queues Prepare on a worker, which
 * fills a PreparedModel with meshes, material descriptions and pictures; Finish takes that result
 * on the main thread, makes the scene objects and notes in Prototypes what the new root owns.
 * Release looks the root up there and frees what belongs to it. Check Error before Finish, because
 * a failed result may hold meshes and textures that are already disposed.
 */
using Zq.Data.Common;
using Zq.Engine.Collision;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>
/// Turns a scenery model's file into a prototype in two halves: <see cref="Prepare"/> reads, converts and decodes on a
/// worker, <see cref="Finish"/> puts the parts together on the main thread. Prototypes are never shown themselves.
/// </summary>
public static class ModelPrep
{
    private const int Anisotropy = 4;

    /// <summary>
    /// Limits how many preparations run at once: with 8 processors 6, with 2 or 4 processors 2. The
    /// others wait without blocking a thread.
    /// </summary>
    private static readonly SemaphoreSlim Gate = new(Math.Max(2, Environment.ProcessorCount - 2));
    /// <summary>
    /// Finish adds a root and Release removes it, so a second Release of the same root finds
    /// nothing left to free.
    /// </summary>
    private static readonly Dictionary<SceneObject, Owned> Prototypes = [];

    /// <summary>
    /// Keyed textures are counted in SharedTex and only their key is kept here; a texture without a
    /// key has no count, so it is held itself and disposed directly.
    /// </summary>
    private sealed class Owned
    {
        public readonly List<Mesh> Meshes = [];
        public readonly List<Material> Mats = [];
        public readonly List<string> TexKeys = [];
        public readonly List<Texture> Texs = [];
    }

    static ModelPrep() => DataCaches.Register(all: ReleaseAll);

    /// <summary>Preparations that have not ended yet.</summary>
    public static int Running => Volatile.Read(ref _running);

    /// <summary>
    /// Raised before the task is queued, so preparations still waiting at the gate count as well.
    /// </summary>
    private static int _running;

    public static Task<PreparedModel> PrepareAsync(string clientData, string file)
    {
        // Read before the task is queued, so a change of the tag while it waits doesn't affect
        // this preparation.
        var tag = TexCache.Tag;
        Interlocked.Increment(ref _running);
        return Task.Run(async () =>
        {
            await Gate.WaitAsync().ConfigureAwait(false);
            try
            {
                return Prepare(clientData, file, tag);
            }
            finally
            {
                Interlocked.Decrement(ref _running);
                Gate.Release();
            }
        });
    }

    /// <summary>Never raises: what went wrong is in the result.</summary>
    public static PreparedModel Prepare(string clientData, string file, string tag)
    {
        var p = new PreparedModel(file);
        if (ClientPaths.Find(clientData, file) is not { } path)
        {
            p.Error = "找不到 " + file;
            return p;
        }
        try
        {
            // Must come before the pictures: ReadPicture hands length and time to the cache on
            // reading and on writing.
            var info = new FileInfo(path);
            (p.SrcLen, p.SrcTicks) = (info.Length, info.LastWriteTimeUtc.Ticks);
            var glb = new GlbFile(File.ReadAllBytes(path));

            // From a picture's number in the file to its index in Texs, so a picture used twice is
            // read once. Materials with pictures 5, -1, 5 give one entry in Texs and the indices
            // 0, -1, 0.
            var known = new Dictionary<int, int>();
            var looks = GlbMaterial.ReadAll(glb);
            foreach (var look in looks)
            {
                if (look.Image >= 0 && !known.ContainsKey(look.Image))
                {
                    // Taken before the Add, when Count is still the index that the new entry will
                    // get.
                    known[look.Image] = p.Texs.Count;
                    p.Texs.Add(ReadPicture(p, glb, look.Image, TexCache.PathFor(clientData, file, look.Image, tag), GlbMaterial.IsSolid(looks, look.Image)));
                }
                p.Mats.Add(new PreparedModel.Mat(look, look.Image < 0 ? -1 : known[look.Image]));
            }
            foreach (var part in GlbGeometry.ReadAll(glb))
            {
                var mesh = part.ToMesh();
                p.Sections.Add(new PreparedModel.Section(mesh, part.Material));
                if (!Foliage.Is(part.Name)) TriangleTree.Of(mesh);   // or the first ray near it would wait for the tree
            }
        }
        catch (Exception e)
        {
            // Whatever was made before the error is disposed here, as nobody will finish this
            // model.
            p.Error = $"{file}：{e.Message}";
            p.Drop();
        }
        return p;
    }

    /// <summary>
    /// Tries the shared textures, then the disk cache, then decoding, and stores a freshly decoded
    /// picture for next time. A borrowed entry carries no texture and takes no count, so it can
    /// vanish before Finish; PreparedModel.LacksPicture tells that. An empty key is never live, so
    /// such a picture is always read.
    /// </summary>
    private static PreparedModel.Tex ReadPicture(PreparedModel p, GlbFile glb, int image, string? cachePath, bool solid)
    {
        var (name, key) = (GlbMaterial.PictureName(glb, image), GlbMaterial.PictureKey(glb, image));
        if (SharedTex.Live(key)) return new PreparedModel.Tex(key, null, Borrowed: true);

        var texture = Pictures.FromCache(TexCache.TryRead(cachePath, p.SrcLen, p.SrcTicks), name, Anisotropy);
        if (texture == null)
        {
            texture = Pictures.Decode(GlbMaterial.PictureBytes(glb, image), name, true, Wrap.Repeat, Anisotropy, solid);
            if (texture != null) Pictures.Keep(texture, cachePath, p.SrcLen, p.SrcTicks);
        }
        return new PreparedModel.Tex(key, texture);
    }

    /// <summary>The prototype: a root with one child for each primitive. Free it with <see cref="Release"/> only.</summary>
    public static SceneObject Finish(PreparedModel p, SceneObject? parent = null)
    {
        var root = new SceneObject(p.Name, parent);
        var owned = Prototypes[root] = new Owned();
        // ConvertAll keeps the order, so the indices in Mats and Sections stay valid for these
        // lists.
        var textures = p.Texs.ConvertAll(t => Adopt(t, owned));
        var materials = p.Mats.ConvertAll(m => m.Tex < 0 ? null : ModelMaterials.Make(m.Look, textures[m.Tex]));
        foreach (var material in materials)
            if (material != null) owned.Mats.Add(material);

        // Each model has its own: the material carries the distances at which the model fades.
        Material? fallback = null;
        foreach (var section in p.Sections)
        {
            owned.Meshes.Add(section.Mesh);
            var renderer = new SceneObject(section.Mesh.Name, root).Add<MeshRenderer>();
            renderer.Mesh = section.Mesh;
            // An index of -1 or past the end gives null, as does a material without a picture; all
            // such sections of this model share one fallback, made only when needed.
            renderer.Material = materials.ElementAtOrDefault(section.Material) ?? (fallback ??= new Material(ModelMaterials.ShaderName));
        }
        if (fallback != null) owned.Mats.Add(fallback);
        return root;
    }

    /// <summary>
    /// If another model has brought the same key in meanwhile, Acquire disposes this copy and
    /// returns the shared one. Only a successful Acquire is noted, so that each noted key matches
    /// one count to give back.
    /// </summary>
    private static Texture? Adopt(PreparedModel.Tex t, Owned owned)
    {
        if (SharedTex.Acquire(t.Key, t.Ready) is not { } texture) return null;
        if (t.Key.Length > 0) owned.TexKeys.Add(t.Key);
        else owned.Texs.Add(texture);
        return texture;
    }

    private static void ReleaseAll()
    {
        // Walks a copy of the keys, since Release removes entries from the dictionary.
        foreach (var prototype in Prototypes.Keys.ToArray()) Release(prototype);
    }

    /// <summary>
    /// Meshes and materials are the prototype's own and go at once; a keyed texture stays until its
    /// last user releases it. A root that Finish didn't make is merely destroyed.
    /// </summary>
    public static void Release(SceneObject? prototype)
    {
        if (prototype == null) return;
        if (Prototypes.Remove(prototype, out var owned))
        {
            foreach (var mesh in owned.Meshes) mesh.Dispose();
            foreach (var material in owned.Mats) material.Dispose();
            foreach (var key in owned.TexKeys) SharedTex.Release(key);
            foreach (var texture in owned.Texs) texture.Dispose();
        }
        prototype.Destroy();
    }
}
