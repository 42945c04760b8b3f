using Zq.Data.Common;
using Zq.Engine.Graphics;

namespace Zq.World.Render;

/// <summary>
/// One texture for each key, counted by its users: models, characters, terrain and water. Every Acquire has its
/// Release. Main thread only, but for <see cref="Live"/>.
/// </summary>
public static class SharedTex
{
    private sealed class Entry(Texture tex)
    {
        public readonly Texture Tex = tex;
        public int Refs = 1;
    }

    private static readonly Dictionary<string, Entry> All = new(StringComparer.Ordinal);

    // What workers may ask; changed under its own lock.
    private static readonly HashSet<string> LiveKeys = new(StringComparer.Ordinal);

    static SharedTex() => DataCaches.Register(all: Forget);

    public static int Count => All.Count;
    public static long Created { get; private set; }
    public static long Freed { get; private set; }

    public static Texture? Acquire(string key, Func<Texture?> maker)
    {
        if (key.Length == 0) return Pictures.Upload(maker());
        if (All.TryGetValue(key, out var entry) && entry.Tex.Exists)
        {
            entry.Refs++;
            return entry.Tex;
        }
        if (Pictures.Upload(maker()) is not { } made) return null;
        All[key] = new Entry(made);
        lock (LiveKeys) LiveKeys.Add(key);
        Created++;
        return made;
    }

    /// <summary>As above with a texture that a worker has made already; it is freed when another was faster.</summary>
    public static Texture? Acquire(string key, Texture? ready)
    {
        var shared = Acquire(key, () => ready);
        if (shared != ready) ready?.Dispose();
        return shared;
    }

    public static void Release(string key)
    {
        if (!All.TryGetValue(key, out var entry) || --entry.Refs > 0) return;
        All.Remove(key);
        lock (LiveKeys) LiveKeys.Remove(key);
        entry.Tex.Dispose();
        Freed++;
    }

    private static void Forget()
    {
        foreach (var entry in All.Values) entry.Tex.Dispose();
        Freed += All.Count;
        All.Clear();
        lock (LiveKeys) LiveKeys.Clear();
    }

    public static bool Has(string key) => All.TryGetValue(key, out var entry) && entry.Tex.Exists;

    /// <summary>Whether the texture is in memory; any thread may ask.</summary>
    public static bool Live(string key)
    {
        lock (LiveKeys) return LiveKeys.Contains(key);
    }
}
