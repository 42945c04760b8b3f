namespace Zq.Engine.Graphics;

public enum Wrap { Clamp, Repeat }
public enum Filter { Point, Bilinear, Trilinear }

/// <summary>
/// A picture for the graphics card. Made on any thread from pixels or a PNG or JPEG file; the GL object
/// appears at the first draw, so it also works where nothing is drawn. Colours are never converted.
/// </summary>
public sealed class Texture : IDisposable
{
    /// <summary>Rows of straight-alpha RGBA, the top row first.</summary>
    public Texture(int width, int height, byte[]? rgba = null, bool mips = false, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "") =>
        throw new NotImplementedException();

    public string Name { get; set; } = "";
    public int Width { get; }
    public int Height { get; }

    /// <summary>False once it was disposed; drawing it then draws nothing.</summary>
    public bool Exists => throw new NotImplementedException();

    /// <summary>Null when the bytes are no picture.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file, bool mips = false, Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, string name = "") =>
        throw new NotImplementedException();

    /// <summary>The texture's own pixels, unchanged, top row first; also after the upload.</summary>
    public byte[] ReadPixels() => throw new NotImplementedException();

    public void SetPixels(byte[] rgba) => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
