using Zq.Data.Common;
using Zq.Engine.Graphics;

namespace Zq.World.Render;

/// <summary>The whole road from a character's PNG to a texture: from the disk cache when it is there, else decoded and kept.</summary>
public static class CharTexCache
{
    private static int _hits, _misses;

    public static int Hits => _hits;
    public static int Misses => _misses;

    /// <summary>Null when the bytes are no picture; then nothing is cached either.</summary>
    public static Texture? Load(string group, string name, ReadOnlySpan<byte> png, int anisotropy, bool solid = false)
    {
        if (png.IsEmpty) return null;
        if (TexCache.Root.Length == 0 || name.Length == 0) return Decode(name, png, anisotropy, solid);

        var path = ClientPaths.Within(Path.Combine(TexCache.Root, "TexCache", TexCache.Tag), $"{group}/{Safe(name)}.zqtc");
        var stamp = Sig(png);
        if (Pictures.FromCache(TexCache.TryRead(path, png.Length, stamp), name, anisotropy) is { } cached)
        {
            Interlocked.Increment(ref _hits);
            return cached;
        }

        Interlocked.Increment(ref _misses);
        var texture = Decode(name, png, anisotropy, solid);
        if (texture != null) Pictures.Keep(texture, path, png.Length, stamp);
        return texture;
    }

    public static Texture? Decode(string name, ReadOnlySpan<byte> png, int anisotropy, bool solid = false) =>
        Pictures.Decode(png, name, true, Wrap.Repeat, anisotropy, solid);

    /// <summary>The name with everything replaced that a file name can't hold.</summary>
    public static string Safe(string name) => string.Create(name.Length, name, static (to, from) =>
    {
        for (var i = 0; i < to.Length; i++) to[i] = from[i] is '\\' or '/' or ':' or '*' or '?' or '"' or '<' or '>' or '|' ? '_' : from[i];
    });

    /// <summary>64-bit FNV-1a.</summary>
    public static long Sig(ReadOnlySpan<byte> bytes)
    {
        var hash = 0xcbf29ce484222325;
        foreach (var b in bytes) hash = (hash ^ b) * 0x100000001b3;
        return unchecked((long)hash);
    }
}
