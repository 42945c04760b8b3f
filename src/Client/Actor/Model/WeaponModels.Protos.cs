/*
 * Turns weapon model files into parked prototypes, which Put clones into the hands of rigs.
 * Prefetch has workers read and parse a file through Parses; Proto takes the result, builds the
 * object, corrects it in ToOriginal and keeps it in Protos. A failure is kept there as null, so a
 * bad file isn't tried again until ForgetMisses drops its entry.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Model;

// One prototype for each model file, its blade along z. They stay.
public static partial class WeaponModels
{
    private static readonly (string Name, Vector4 Value)[] StillUv = [("_UVPan", new Vector4(0, 0, 1, 1)), ("_UVOsc", default), ("_UVRot", default)];

    private static readonly ParseQueue<StaticModel.Prepared> Parses = new(atOnce: 1);
    /// <summary>
    /// TryAdd keeps the first entry under a name, so the order of PackFiles decides which pack
    /// wins. Entries go by bare name, whatever their folder in the zip.
    /// </summary>
    private static readonly ZipPacks Packs = new(PackFiles, (entries, entry) => entries.TryAdd(entry.Name, entry), ZipPacks.Warn("[武器]"));
    private static readonly Park Park = new("武器原型（不显示）");

    /// <summary>Null for a file that is missing or broken.</summary>
    private static readonly Dictionary<string, (SceneObject? Model, SourceFiles Files)> Protos = new(StringComparer.Ordinal);

    private static HashSet<string>? _keepAxis;

    /// <summary>Builds the item's models now.</summary>
    public static void Preload(int item)
    {
        if (Alias(item) is not { } weapon) return;
        Proto(weapon.R);
        Proto(weapon.L);
    }

    /// <summary>Has workers read the item's models, and the body whose sockets a rig may have to borrow.</summary>
    public static Task Prefetch(int item, bool urgent = false) => Alias(item) is { } weapon
        ? Task.WhenAll(PrefetchFile(weapon.R, urgent), PrefetchFile(weapon.L, urgent), RaceModels.Prefetch(RaceModels.DefaultKey, urgent))
        : Task.CompletedTask;

    /// <summary>
    /// An empty name, as for a weapon with no left-hand file, needs no work. Nor does a file
    /// already in Protos, even one known to be missing.
    /// </summary>
    private static Task PrefetchFile(string file, bool urgent) =>
        file.Length > 0 && !Protos.ContainsKey(file) ? Parses.Ask(file, Reader(file), urgent) : Task.CompletedTask;

    private static Func<StaticModel.Prepared?> Reader(string file) => () => Read(file) is { } bytes ? StaticModel.Prepare(bytes) : null;

    /// <summary>
    /// A loose file goes before the packs; null when neither has it.
    /// </summary>
    private static byte[]? Read(string file) => ClientPaths.Find(Dir, file) is { } path ? File.ReadAllBytes(path) : Packs.Read(file);

    /// <summary>The winning one first: custom packs before the others, later ones before earlier ones.</summary>
    private static IEnumerable<string> PackFiles() => OpenZips.In(Dir, "*.zip").OrderBy(path => Path.GetFileName(path).Contains("自定义")).Reverse();

    private static SceneObject? Proto(string file)
    {
        if (file.Length == 0) return null;
        if (Protos.TryGetValue(file, out var known)) return known.Model;
        SceneObject? prototype = null;
        // Kept with the prototype, so that ForgetMisses can ask whether the files have changed.
        var files = new SourceFiles(Dir);
        files.Find(file);
        try
        {
            if (Parses.Take(file, Reader(file)) is { } model)
            {
                prototype = StaticModel.Build(model, Path.GetFileNameWithoutExtension(file));
                Park.Put(prototype);
                ToOriginal(prototype, file);
            }
            else Log.Info($"[武器] 找不到 {file}");
        }
        catch (Exception e)
        {
            Log.Warning($"[武器] {file} 载入失败：{e.Message}");
        }
        Protos[file] = (prototype, files);
        return prototype;
    }

    /// <summary>Stops the textures from moving, and turns a blade that was converted along y to lie along z.</summary>
    private static void ToOriginal(SceneObject prototype, string file)
    {
        var renderers = prototype.GetInChildren<MeshRenderer>();
        foreach (var material in renderers.SelectMany(r => r.Materials).OfType<Material>())
            foreach (var (name, value) in StillUv)
                if (material.Has(name)) material.SetVector(name, value);

        // The files of shields and crossbows are exempt from the turn below. ForgetMisses resets
        // the set, and the next model built gathers it again from the index.
        _keepAxis ??= new HashSet<string>(
            Index.ById.Values.Where(w => w.Shield || w.Handness == Crossbow).SelectMany(w => new[] { w.R, w.L }), StringComparer.OrdinalIgnoreCase);
        if (renderers.Count == 0 || _keepAxis.Contains(file)) return;

        var meshes = renderers.ConvertAll(r => r.Mesh!);
        var box = meshes.Select(mesh => mesh.Bounds).Aggregate((a, b) => a.Join(b));
        // Y must be strictly the longest: a box of 0.1 by 1.2 by 0.2 is turned, a tie stays as it
        // is.
        if (box.Size.Y <= box.Size.Z || box.Size.Y <= box.Size.X) return;
        // The end farther from the origin counts as the tip: y from -0.2 to 1.0 turns by 90, y
        // from -1.0 to 0.2 by -90.
        var tipUp = MathF.Abs(box.Max.Y) >= MathF.Abs(box.Min.Y);
        foreach (var mesh in meshes) Turn(mesh, Rotations.Turn(tipUp ? 90 : -90, 0));
        Log.Info($"[武器] {file}：刀身沿 Y → 转成沿 Z（原版方向）");
    }

    private static void Turn(Mesh mesh, Quaternion turn)
    {
        // A rotation keeps the length of the normals, so they aren't normalized again. The bounds
        // come after, as they depend on the new positions.
        mesh.SetVertices(Turned(mesh.Positions), Turned(mesh.Normals));
        mesh.ComputeBounds();

        Vector3[] Turned(ReadOnlySpan<Vector3> vectors) => Array.ConvertAll(vectors.ToArray(), v => Vector3.Transform(v, turn));
    }
}
