using System.IO.Compression;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;

namespace Zq.UI.Common;

/// <summary>
/// The pictures of the interface: PNG files in the packs <c>UI/*.zip</c> of the client data, found by names such as
/// "Windows.Windows_DF_Large_Bg", decoded at the first request and kept. What no pack has comes from the program
/// itself, or is null. A file "name@2x.png" holds two pixels a layout unit and stays crisp on large screens.
/// </summary>
public static class UiTex
{
    internal const int LongestName = 256;

    private const int MostPixelsWorked = 512 * 512, MostNames = 50_000;
    private const string Double = "@2x", IconFile = "itemicon.tsv";

    /// <summary>The folder of packs and layout table, and the one of the name tables; set before the first request.</summary>
    public static string? Dir { get; set; }
    public static string? SystemDir { get; set; }

    private static readonly OpenZips Packs = new();
    private static readonly Dictionary<string, ZipArchiveEntry> Index = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, Picture?> Cache = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<Texture, Picture> Known = new(ReferenceEqualityComparer.Instance);

    /// <summary>By file: a page can name one picture in endless ways.</summary>
    private static readonly Dictionary<string, Picture> Decoded = new(StringComparer.OrdinalIgnoreCase);

    private static readonly FileTable<Dictionary<int, string>> ItemIcons = new(() => SystemDir, [IconFile], ReadItemIcons);
    private static bool _opened;

    /// <summary>A texture with its visible part and size in units of the interface (pixels, but for "@2x" files).</summary>
    /// <param name="Checksum">Of its file in a pack.</param>
    internal sealed record Picture(Texture Texture, Rect Opaque, float Density, uint Checksum = 0)
    {
        public float W => Texture.Width / Density;
        public float H => Texture.Height / Density;

        /// <summary>A part, measured from the top left, as texture coordinates from the bottom left.</summary>
        public Rect Uv(Rect part) => new(part.X / W, 1 - part.Bottom / H, part.W / W, part.H / H);
    }

    static UiTex() => DataCaches.Register(all: Reset, misses: ForgetMisses);

    public static Texture? Get(string? name) => Find(name)?.Texture;

    /// <summary>The rectangle that holds the visible pixels, from the top left.</summary>
    public static Rect Opaque(Texture? texture) => texture == null ? default : Describe(texture).Opaque;

    public static Vector2 Size(Texture texture) => Describe(texture) is var p ? new Vector2(p.W, p.H) : default;

    public static Texture? ItemIcon(int itemId) => ItemIcons.Value.TryGetValue(itemId, out var name) ? Get(name) : null;

    /// <summary>Has a worker read the table of the items' icons.</summary>
    public static Task ReadAhead() => ItemIcons.ReadAhead();

    /// <summary>Closes the packs and forgets every picture: the folder is read again at the next request.</summary>
    public static void Reset()
    {
        foreach (var picture in Known.Values) picture.Texture.Dispose();
        Cache.Clear();
        Known.Clear();
        Decoded.Clear();
        ItemIcons.Forget();
        Close();
    }

    private static void ForgetMisses()
    {
        if (!Packs.Outdated) return;
        Close();
        Cache.Clear();   // what a pack has not changed is still decoded
    }

    private static void Close()
    {
        Packs.Dispose();
        Index.Clear();
        _opened = false;
    }

    internal static Picture? Find(string? name)
    {
        if (name is not { Length: > 0 and <= LongestName }) return null;
        if (Cache.TryGetValue(name, out var picture)) return picture;
        if (!_opened) Open();
        try
        {
            picture = Load(name);
        }
        catch (Exception e)
        {
            Log.Warning($"[界面贴图] {name} 读不出：{e.Message}");
        }
        if (picture != null) Known[picture.Texture] = picture;
        if (Cache.Count >= MostNames) Cache.Clear();
        Cache[name] = picture;
        return picture;
    }

    internal static Picture Describe(Texture texture) =>
        Known.TryGetValue(texture, out var picture) ? picture : new Picture(texture, new Rect(0, 0, texture.Width, texture.Height), 1);

    private static Picture? Load(string name)
    {
        var packed = Index.ContainsKey(name) ? name : AfterLast(name, '.');
        var entry = Index.GetValueOrDefault(packed);
        var file = entry != null ? packed : "登录器界面/" + AfterLast(name, '/').Replace('.', '_');
        if (Decoded.TryGetValue(file, out var picture) && picture.Checksum == (entry?.Crc32 ?? 0)) return picture;
        var density = entry?.FullName[..^4].EndsWith(Double, StringComparison.OrdinalIgnoreCase) == true ? 2 : 1;
        picture = entry != null ? Prepare(name, OpenZips.Read(entry), density) with { Checksum = entry.Crc32 } : BuiltIn(name, file);
        if (picture != null) Decoded[file] = picture;
        return picture;
    }

    private static Picture? BuiltIn(string name, string builtIn)
    {
        if (Assets.Bytes(builtIn + Double) is { } crisp) return Prepare(name, crisp, 2);
        return Assets.Bytes(builtIn) is { } bytes ? Prepare(name, bytes, 1) : null;
    }

    private static Picture Prepare(string name, byte[] file, float density)
    {
        var texture = Texture.Decode(file, name: name) ?? throw new InvalidDataException("不是图片");
        int w = texture.Width, h = texture.Height;
        if ((long)w * h > MostPixelsWorked) return new Picture(texture, new Rect(0, 0, w / density, h / density), density);

        var pixels = texture.ReadPixels();
        var (x, y, right, bottom) = VisibleBounds(pixels, w, h);
        if (Bleed(pixels, w, h)) texture.SetPixels(pixels);
        return new Picture(texture, new Rect(x / density, y / density, (right - x + 1) / density, (bottom - y + 1) / density), density);
    }

    /// <summary>Smallest rectangle around all visible pixels, one pixel wider on every side.</summary>
    internal static (int Left, int Top, int Right, int Bottom) VisibleBounds(byte[] rgba, int w, int h)
    {
        int left = w, top = h, right = -1, bottom = -1;
        for (var y = 0; y < h; y++)
            for (var x = 0; x < w; x++)
            {
                if (rgba[(y * w + x) * 4 + 3] == 0) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x);
                top = Math.Min(top, y);
                bottom = y;
            }
        return right < 0 ? (0, 0, w - 1, h - 1) : (Math.Max(0, left - 1), Math.Max(0, top - 1), Math.Min(w - 1, right + 1), Math.Min(h - 1, bottom + 1));
    }

    /// <summary>
    /// Spreads the visible colours three pixels into the transparent surroundings, so that scaling mixes no foreign
    /// colour into the edges. Alpha stays. True when something changed.
    /// </summary>
    internal static bool Bleed(byte[] rgba, int w, int h)
    {
        var filled = new bool[w * h];
        for (var i = 0; i < filled.Length; i++) filled[i] = rgba[i * 4 + 3] != 0;
        var added = new List<int>();
        var changed = false;
        for (var pass = 0; pass < 3; pass++)
        {
            added.Clear();
            for (var y = 0; y < h; y++)
                for (var x = 0; x < w; x++)
                    if (!filled[y * w + x] && Average(x, y)) added.Add(y * w + x);
            if (added.Count == 0) break;
            foreach (var i in added) filled[i] = true;
            changed = true;
        }
        return changed;

        bool Average(int x, int y)
        {
            int r = 0, g = 0, b = 0, n = 0;
            for (var v = Math.Max(0, y - 1); v <= Math.Min(h - 1, y + 1); v++)
                for (var u = Math.Max(0, x - 1); u <= Math.Min(w - 1, x + 1); u++)
                {
                    var i = v * w + u;
                    if (!filled[i]) continue;
                    r += rgba[i * 4];
                    g += rgba[i * 4 + 1];
                    b += rgba[i * 4 + 2];
                    n++;
                }
            if (n == 0) return false;
            var at = (y * w + x) * 4;
            rgba[at] = (byte)(r / n);
            rgba[at + 1] = (byte)(g / n);
            rgba[at + 2] = (byte)(b / n);
            return true;
        }
    }

    private static void Open()
    {
        _opened = true;
        Packs.Open(() => OpenZips.In(Dir, "*.zip"), Add, (path, e) => Log.Warning($"[界面贴图] {path} 打不开：{e.Message}"));
        if (Directory.Exists(Dir)) Log.Info($"[界面贴图] 载入 {Packs.Count} 包、{Index.Count} 个名字");
        else Log.Warning("[界面贴图] 找不到 " + Dir);
    }

    private static void Add(ZipArchiveEntry entry)
    {
        var path = entry.FullName.Replace('\\', '/');
        if (!path.EndsWith(".png", StringComparison.OrdinalIgnoreCase)) return;
        path = path[..^4];
        if (path.EndsWith(Double, StringComparison.OrdinalIgnoreCase)) path = path[..^Double.Length];
        var file = AfterLast(path, '/');
        Index.TryAdd(path, entry);
        Index.TryAdd(file, entry);
        Index.TryAdd(AfterLast(file, '.'), entry);
    }

    private static Dictionary<int, string> ReadItemIcons()
    {
        var icons = new Dictionary<int, string>();
        var path = Path.Combine(SystemDir ?? "", IconFile);
        if (!File.Exists(path)) return icons;
        foreach (var line in File.ReadLines(path))
            if (line.Split('\t') is [var id, var icon, ..] && int.TryParse(id, out var item))
                icons[item] = icon;
        return icons;
    }

    private static string AfterLast(string text, char mark) => text[(text.LastIndexOf(mark) + 1)..];
}
