/*
 * Finds, decodes and caches the textures and meshes that emitters name. Prefetch lets the parse
 * queues read ahead; Tex and MeshOf later take the result from the same queue under the same name
 * and keep it. ReadFile prefers a loose file to a pack. The caches are plain dictionaries without
 * locks, so the methods that touch them belong on one thread, while the reader functions touch
 * none of them. A remembered miss lasts until ForgetMissingFiles or ForgetFiles removes it.
 */
using System.Numerics;
using System.Text;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;

namespace Zq.Actor.Effects;

// Textures and meshes, from loose files or from any pack in the folder. A miss is remembered as null.
public static partial class FxLibrary
{
    private static readonly Dictionary<string, Texture?> _tex = [];
    private static readonly Dictionary<string, Mesh?> _mesh = [];
    private static readonly Dictionary<string, bool> _hasAlpha = [];
    private static readonly ParseQueue<Texture> ReadyTex = new(atOnce: 1);
    private static readonly ParseQueue<Mesh> ReadyMesh = new(atOnce: 1);

    /// <summary>
    /// Entries are keyed by bare file name, so the folder inside a pack doesn't matter:
    /// "Textures\a.png" is found as "a.png". Backslashes are replaced first because GetFileName
    /// doesn't split at them on every platform.
    /// </summary>
    private static readonly ZipPacks Packs = new(() => OpenZips.In(Dir, "*.zip"),
        (entries, entry) => entries[Path.GetFileName(entry.FullName.Replace('\\', '/'))] = entry, ZipPacks.Warn("[特效]"));

    /// <summary>Any thread may read.</summary>
    public static byte[]? ReadFile(string folder, string file) =>
        ClientPaths.Find(Path.Combine(Dir, folder), file) is { } path ? File.ReadAllBytes(path) : Packs.Read(file);

    /// <summary>Has workers read the textures and meshes of an effect that is about to be shown.</summary>
    public static Task Prefetch(string effect) => Task.WhenAll((EmittersOf(effect) ?? []).SelectMany(Prefetch));

    /// <summary>
    /// Runs lazily, so the requests go out only as WhenAll walks through the sequence. A name
    /// already in the cache is skipped, even when it stands for a miss.
    /// </summary>
    private static IEnumerable<Task> Prefetch(object? emitter)
    {
        if (MiniJson.S(emitter, "tex") is { Length: > 0 } texture && !_tex.ContainsKey(texture)) yield return ReadyTex.Ask(texture, TextureReader(texture));
        if (MiniJson.S(emitter, "mesh") is { Length: > 0 } mesh && !_mesh.ContainsKey(mesh)) yield return ReadyMesh.Ask(mesh, MeshReader(mesh));
    }

    public static Texture? Tex(string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        return _tex.TryGetValue(name, out var known) ? known : _tex[name] = Read(ReadyTex, "贴图", name, TextureReader(name));
    }

    public static Texture? TexOf(string? name) => Tex(name);

    /// <summary>Judged by every seventh pixel.</summary>
    public static bool HasAlpha(string? name)
    {
        if (name != null && _hasAlpha.TryGetValue(name, out var known)) return known;
        // The answer for a missing texture isn't stored, so it is judged afresh if the texture
        // turns up later.
        if (Tex(name) is not { } texture) return false;
        var pixels = texture.ReadPixels();
        var found = false;
        // Alpha is the fourth byte of each pixel, so the bytes looked at are 3, 31, 59 and so on.
        // Values from 250 up still count as opaque.
        for (var i = 3; i < pixels.Length && !found; i += 7 * 4) found = pixels[i] < 250;
        return _hasAlpha[name!] = found;
    }

    public static Mesh? MeshOf(string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        return _mesh.TryGetValue(name, out var known) ? known : _mesh[name] = Read(ReadyMesh, "网格", name, MeshReader(name));
    }

    private static Func<Texture?> TextureReader(string name) =>
        () => ReadFile("Textures", name + ".png") is { } file ? Texture.Decode(file, mips: true, name: name) : null;

    /// <summary>
    /// GetString keeps a byte order mark as a character, which has to be trimmed before parsing.
    /// </summary>
    private static Func<Mesh?> MeshReader(string name) => () =>
        ReadFile("Meshes", name + ".json") is { } file ? ParseMesh(name, MiniJson.Parse(Encoding.UTF8.GetString(file).TrimStart('\uFEFF'))) : null;

    /// <summary>
    /// Both a missing file and a failed read end as null. The callers store that null, so each is
    /// logged once and not at every request.
    /// </summary>
    private static T? Read<T>(ParseQueue<T> ready, string what, string name, Func<T?> read) where T : class
    {
        try
        {
            if (ready.Take(name, read) is { } file) return file;
            Log.Info($"[特效] 缺{what} {name}");
        }
        catch (Exception e)
        {
            Log.Warning($"[特效] {what} {name} 读不起来：{e.Message}");
        }
        return null;
    }

    private static Mesh ParseMesh(string name, object? root)
    {
        // Read catches this and turns it into a logged miss.
        if (MiniJson.A(root, "pos") is not { } pos || MiniJson.A(root, "idx") is not { } idx) throw new InvalidDataException("没有 pos 或 idx");
        var flat = MiniJson.A(root, "uv") ?? [];
        var positions = new Vector3[pos.Count / 3];
        var uv = new Vector2[positions.Length];
        for (var i = 0; i < positions.Length; i++)
        {
            // V is flipped on reading. A vertex without a full pair in "uv" keeps (0, 0).
            positions[i] = new Vector3(F(pos, 3 * i, 0), F(pos, 3 * i + 1, 0), F(pos, 3 * i + 2, 0));
            if (2 * i + 2 <= flat.Count) uv[i] = new Vector2(F(flat, 2 * i, 0), 1 - F(flat, 2 * i + 1, 0));
        }
        // Indices that don't fill a last triangle are dropped: of 10, the first 9 are used.
        return new Mesh(name, positions, null, uv, [.. idx.Take(idx.Count / 3 * 3).Select(n => (int)F(n, 0))]);
    }

    /// <summary>True when there was a miss.</summary>
    private static bool ForgetMissingFiles()
    {
        // Comes first, so that the next attempts look into the packs as they are now.
        Packs.CloseIfOutdated();
        var before = _tex.Count + _mesh.Count;
        RemoveWhere(_tex, texture => texture == null);
        RemoveWhere(_mesh, mesh => mesh == null);
        if (_tex.Count + _mesh.Count == before) return false;
        // Materials made while their texture was missing have to be made again. They only leave
        // the cache here, since a prototype may still be using them.
        RemoveWhere(_mats, material => material.MainTexture == null);
        return true;
    }

    /// <summary>
    /// Disposes the cached textures and meshes whatever _refs says, so prototypes that use them
    /// must not be shown afterwards.
    /// </summary>
    private static void ForgetFiles()
    {
        ReadyTex.Clear();
        ReadyMesh.Clear();
        Packs.Close();
        foreach (var texture in _tex.Values) texture?.Dispose();
        foreach (var mesh in _mesh.Values) mesh?.Dispose();
        _tex.Clear();
        _mesh.Clear();
        _mats.Clear();
        _hasAlpha.Clear();
    }

    private static void RemoveWhere<T>(Dictionary<string, T> cache, Predicate<T> gone)
    {
        // Removing during the loop is allowed for a Dictionary; adding would make the enumerator
        // throw.
        foreach (var (key, value) in cache)
            if (gone(value)) cache.Remove(key);
    }
}
