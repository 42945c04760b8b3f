using SkiaSharp;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

public enum Wrap { Clamp, Repeat }
public enum Filter { Point, Bilinear, Trilinear }

/// <summary>
/// A picture for the graphics card. Made on any thread from pixels or a PNG or JPEG file; the GL object
/// appears at the first draw or upload, so it also works where nothing is drawn. Colours are never converted.
/// </summary>
public sealed class Texture : IDisposable
{
    /// <summary>Pixels of larger textures are given up after the upload; the card has them.</summary>
    private const int KeptPixels = 128 * 128;

    /// <summary>Of a file; a larger number in its header is damage.</summary>
    private const int LongestSide = 16384;

    private bool _solid;
    private byte[][]? _levels;      // bottom row first, as the card wants them
    private byte[][]? _faces;       // of a cube, top row first
    private GpuTexture? _card;
    private int _uploaded = -1;
    private List<(int X, int Y, int Width, int Height, byte[] Rgba)>? _patches;

    /// <summary>Rows of straight-alpha RGBA, the top row first. The array is copied.</summary>
    public Texture(int width, int height, byte[]? rgba = null, bool mips = false, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "")
        : this(width, height, mips, wrap, filter, name) =>
        _levels = rgba == null ? Levels(new byte[width * height * 4]) : LevelsOf(rgba);

    private Texture(int width, int height, bool mips, Wrap wrap, Filter filter, string name)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        (Width, Height, HasMips, Wrap, Filter, Name) = (width, height, mips, wrap, filter, name);
    }

    public string Name { get; set; }
    public int Width { get; }
    public int Height { get; }
    public bool HasMips { get; }
    public Wrap Wrap { get; set; }
    public Filter Filter { get; }

    /// <summary>Sharper at flat angles; up to 16. Counts when it is set before the first draw.</summary>
    public float Anisotropy { get; set; } = 1;

    /// <summary>False once it was disposed; drawing it then draws nothing.</summary>
    public bool Exists { get; private set; } = true;

    /// <summary>Counts the changes of the pixels, so that copies in atlases know when they are old.</summary>
    internal int Version { get; private set; }

    /// <summary>The renderer's own note on this texture: its place in the GUI's atlas.</summary>
    internal object? Place { get; set; }

    /// <summary>A camera draws into it, so its pixels are on the card only and change without notice.</summary>
    internal bool IsTarget { get; set; }

    /// <summary>Null when the bytes are no picture.</summary>
    /// <param name="solid">Nobody looks through it: whatever its alpha says, all colours count alike in its smaller versions.</param>
    public static Texture? Decode(
        ReadOnlySpan<byte> file, bool mips = false, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "", bool solid = false)
    {
        if (DecodePixels(file, name, out var width, out var height) is not { } rgba) return null;
        Pixels.FlipRows(rgba, width, height);
        var texture = new Texture(width, height, mips, wrap, filter, name) { _solid = solid };
        texture._levels = texture.Levels(rgba);
        return texture;
    }

    /// <summary>For cameras to draw into: it has no pixels but on the card.</summary>
    internal static Texture Target(int width, int height, string name) => new(width, height, false, Wrap.Clamp, Filter.Bilinear, name) { IsTarget = true };

    /// <summary>From what <see cref="ReadLevels"/> gave, such as a cache on disk: nothing is computed.</summary>
    public static Texture FromLevels(int width, int height, byte[][] levels, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "")
    {
        if (levels.Length != 1 && levels.Length != Pixels.LevelCount(width, height))
            throw new ArgumentException($"{levels.Length} levels for {width} x {height}");
        for (var i = 0; i < levels.Length; i++)
            if (levels[i].Length != Math.Max(1, width >> i) * Math.Max(1, height >> i) * 4)
                throw new ArgumentException($"level {i} of {width} x {height} has {levels[i].Length} bytes");
        return new Texture(width, height, levels.Length > 1, wrap, filter, name) { _levels = levels };
    }

    /// <summary>Six equal squares, for a shader's <c>cube</c>, in the order +X, −X, +Y, −Y, +Z, −Z. Their pixels are copied.</summary>
    public static Texture Cube(IReadOnlyList<Texture> faces, string name = "")
    {
        if (faces.Count != 6 || faces.Any(face => face.Width != faces[0].Width || face.Height != faces[0].Width))
            throw new ArgumentException($"the cube {name} needs six equal squares");
        return new Texture(faces[0].Width, faces[0].Width, false, Wrap.Clamp, Filter.Bilinear, name) { _faces = [.. faces.Select(face => face.ReadPixels())] };
    }

    /// <summary>The picture with its smaller versions, largest first, each with the bottom row first. Only before the first draw.</summary>
    public byte[][] ReadLevels() => _levels ?? throw new InvalidOperationException($"the pixels of {Name} are on the graphics card by now");

    /// <summary>The texture's own pixels, unchanged, top row first; also after the upload (then on the main thread).</summary>
    public byte[] ReadPixels()
    {
        var pixels = _levels != null && !IsTarget ? (byte[])_levels[0].Clone()
            : _card != null ? _card.Read()
            : new byte[Width * Height * 4];
        Pixels.FlipRows(pixels, Width, Height);
        return pixels;
    }

    /// <summary>New pixels of the same size, top row first.</summary>
    public void SetPixels(byte[] rgba)
    {
        _levels = LevelsOf(rgba);
        Version++;
    }

    /// <summary>New pixels for a part, bottom row first like its place. They go to the card alone, with the first draw at the latest.</summary>
    internal void Patch(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (_card != null && _uploaded == Version) _card.Update(0, x, y, width, height, rgba);
        else (_patches ??= []).Add((x, y, width, height, rgba.ToArray()));
    }

    /// <summary>A texture with what was patched into this one, and clear rows after it.</summary>
    internal Texture Taller(int height)
    {
        var taller = new Texture(Width, height, false, Wrap, Filter, Name) { _patches = [.. _patches ?? []] };
        if (_card != null) taller._patches.Insert(0, (0, 0, Width, Height, _card.Read()));
        return taller;
    }

    public void Dispose()
    {
        Exists = false;
        _levels = null;
        _card?.Dispose();
        _card = null;
    }

    /// <summary>The smallest pixels that the GUI's atlas copies, or null when they are on the card alone.</summary>
    internal byte[]? OwnPixels => IsTarget ? null : _levels?[0];

    internal GpuTexture OnCard(GraphicsDevice device)
    {
        if (_faces != null) return _card ??= GpuTexture.Cube(device, Width, _faces);
        var card = _card != null && _uploaded == Version ? _card : Upload(device);
        if (card.Wrap != Wrap) card.SetWrap(Wrap);
        if (_patches == null) return card;
        foreach (var (x, y, width, height, rgba) in _patches) card.Update(0, x, y, width, height, rgba);
        _patches = null;
        return card;
    }

    private GpuTexture Upload(GraphicsDevice device)
    {
        _card ??= new GpuTexture(device, Width, Height, _levels?.Length ?? 1, Wrap, Filter, Anisotropy);
        if (_levels == null) _card.Clear();
        for (var i = 0; i < _levels?.Length; i++) _card.Update(i, 0, 0, Math.Max(1, Width >> i), Math.Max(1, Height >> i), _levels[i]);
        _uploaded = Version;
        if (Width * Height > KeptPixels) _levels = null;
        return _card;
    }

    private byte[][] LevelsOf(byte[] rgba)
    {
        if (rgba.Length != Width * Height * 4) throw new ArgumentException($"{Width} x {Height} pixels need {Width * Height * 4} bytes, not {rgba.Length}");
        var flipped = (byte[])rgba.Clone();
        Pixels.FlipRows(flipped, Width, Height);
        return Levels(flipped);
    }

    private byte[][] Levels(byte[] pixels) => HasMips ? Pixels.Mips(pixels, Width, Height, _solid) : [pixels];

    private static unsafe byte[]? DecodePixels(ReadOnlySpan<byte> file, string name, out int width, out int height)
    {
        width = height = 0;
        if (file.IsEmpty) return null;
        fixed (byte* start = file)
        {
            using var data = SKData.Create((nint)start, file.Length);
            using var codec = SKCodec.Create(data);
            if (codec == null || Math.Max(codec.Info.Width, codec.Info.Height) > LongestSide) return null;
            // Straight alpha and no colour space: the bytes come out as they stand in the file.
            var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            var rgba = new byte[info.BytesSize];
            fixed (byte* pixels = rgba)
            {
                var result = codec.GetPixels(info, (nint)pixels);
                if (result == SKCodecResult.IncompleteInput) Log.Warning($"the picture {name} ends too early");
                else if (result != SKCodecResult.Success) return null;
            }
            (width, height) = (info.Width, info.Height);
            return rgba;
        }
    }
}
