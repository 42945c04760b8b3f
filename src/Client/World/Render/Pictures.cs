using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>
/// Picture files of the world. Reading and decoding need no main thread; <see cref="Fetch"/> and <see cref="Acquire"/>,
/// which share textures under their path, and <see cref="Upload"/> belong to it.
/// </summary>
public static class Pictures
{
    private static readonly Dictionary<string, Task<Texture?>> Fetched = new(StringComparer.Ordinal);

    static Pictures() => DataCaches.Register(all: ForgetFetched, misses: ForgetFetched);

    /// <summary>Starts reading a picture that will soon be acquired; wait for the task to acquire it without delay.</summary>
    public static Task Fetch(string path, bool mips, Wrap wrap, int anisotropy, bool solid = false)
    {
        var key = KeyOf(path);
        if (SharedTex.Has(key)) return Task.CompletedTask;
        if (!Fetched.TryGetValue(key, out var task)) Fetched[key] = task = Task.Run(() => Read(path, mips, wrap, anisotropy, solid));
        return task;
    }

    /// <summary>The shared texture of that file; null when it can't be read.</summary>
    /// <param name="keys">Gets its key, for <see cref="SharedTex.Release"/>.</param>
    public static Texture? Acquire(string path, List<string> keys, bool mips, Wrap wrap, int anisotropy, bool solid = false)
    {
        var key = KeyOf(path);
        Fetched.Remove(key, out var fetched);
        var texture = SharedTex.Acquire(key, () => fetched?.GetAwaiter().GetResult() ?? Read(path, mips, wrap, anisotropy, solid));
        if (texture != null) keys.Add(key);
        return texture;
    }

    /// <summary>A file that has been replaced is another picture.</summary>
    private static string KeyOf(string path) => $"{path} {File.GetLastWriteTimeUtc(path).Ticks}";

    /// <summary>
    /// For whoever takes a picture into use: it goes to the card within his share of the frame. Else all that come into view together
    /// would go in one frame, and the others keep their pixels in memory.
    /// </summary>
    public static Texture? Upload(Texture? texture)
    {
        if (texture != null) Scene.Current.Output?.Upload(texture);
        return texture;
    }

    /// <summary>Drops what was fetched and never acquired.</summary>
    public static void ForgetFetched() => Fetched.Clear();

    /// <summary>Null for a missing file and for one that is no picture.</summary>
    public static Texture? Read(string? path, bool mips, Wrap wrap, int anisotropy, bool solid = false)
    {
        if (path == null) return null;
        try
        {
            return Decode(File.ReadAllBytes(path), path, mips, wrap, anisotropy, solid);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static Texture? Decode(ReadOnlySpan<byte> file, string name, bool mips, Wrap wrap, int anisotropy, bool solid = false)
    {
        var texture = Texture.Decode(file, mips, wrap, mips ? Filter.Trilinear : Filter.Bilinear, name, solid);
        if (texture != null) texture.Anisotropy = anisotropy;
        return texture;
    }

    // ---- the disk cache ----

    public static Texture? FromCache(TexCache.Entry? cached, string name, int anisotropy)
    {
        if (cached == null) return null;
        var texture = Texture.FromLevels(cached.W, cached.H, cached.Levels, Wrap.Repeat, Filter.Trilinear, name);
        texture.Anisotropy = anisotropy;
        return texture;
    }

    /// <summary>Writes all levels of a picture on a worker; nobody waits for it.</summary>
    public static void Keep(Texture texture, string? path, long sourceLength, long sourceStamp)
    {
        if (path == null) return;
        var levels = texture.ReadLevels();
        var (width, height) = (texture.Width, texture.Height);
        Task.Run(() => TexCache.Write(path, sourceLength, sourceStamp, width, height, TexCache.Rgba, levels));
    }
}
