using SkiaSharp;
using Zq.Engine.App;

namespace Zq.Engine.Graphics;

public enum Wrap { Clamp, Repeat }
public enum Filter { Point, Bilinear, Trilinear }

/// <summary>
/// A picture for the graphics card. Made on any thread from pixels or a PNG or JPEG file; the GL object
/// appears at the first draw, so it also works where nothing is drawn. Colours are never converted.
/// </summary>
public sealed partial class Texture : IDisposable
{
    private byte[][] _levels;

    /// <summary>Rows of straight-alpha RGBA, the top row first.</summary>
    public Texture(int width, int height, byte[]? rgba = null, bool mips = false, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "")
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        (Width, Height, HasMips, Wrap, Filter, Name) = (width, height, mips, wrap, filter, name);
        _levels = LevelsOf(rgba ?? new byte[width * height * 4]);
    }

    public string Name { get; set; } = "";
    public int Width { get; }
    public int Height { get; }
    public bool HasMips { get; }
    public Wrap Wrap { get; }
    public Filter Filter { get; }

    /// <summary>False once it was disposed; drawing it then draws nothing.</summary>
    public bool Exists { get; private set; } = true;

    /// <summary>Counts the changes of the pixels, so that copies in atlases know when they are old.</summary>
    internal int Version { get; private set; }

    /// <summary>Null when the bytes are no picture.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file, bool mips = false, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "")
    {
        if (DecodePixels(file, out var width, out var height) is not { } rgba) return null;
        return new Texture(width, height, rgba, mips, wrap, filter, name);
    }

    /// <summary>The texture's own pixels, unchanged, top row first; also after the upload.</summary>
    public byte[] ReadPixels() => (byte[])_levels[0].Clone();

    public void SetPixels(byte[] rgba)
    {
        _levels = LevelsOf(rgba);
        Version++;
    }

    public void Dispose() => Exists = false;

    private byte[][] LevelsOf(byte[] rgba)
    {
        if (rgba.Length != Width * Height * 4) throw new ArgumentException($"{Width} x {Height} pixels need {Width * Height * 4} bytes, not {rgba.Length}");
        return [rgba];
    }

    private static unsafe byte[]? DecodePixels(ReadOnlySpan<byte> file, out int width, out int height)
    {
        width = height = 0;
        fixed (byte* start = file)
        {
            using var data = SKData.Create((nint)start, file.Length);
            using var codec = SKCodec.Create(data);
            if (codec == null) return null;
            // Straight alpha and no colour space: the bytes come out as they stand in the file.
            var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            var rgba = new byte[info.BytesSize];
            fixed (byte* pixels = rgba)
            {
                var result = codec.GetPixels(info, (nint)pixels);
                if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return null;
                if (result == SKCodecResult.IncompleteInput) Log.Warning("a picture file ends too early");
            }
            (width, height) = (info.Width, info.Height);
            return rgba;
        }
    }
}
