/*
 * Keeps textures on the card through OpenGL, in two kinds. The first owns its pixels: the
 * constructor sets memory aside and fixes wrapping and filtering, after which parts can be
 * replaced or the largest level read back. These calls act on the bound texture, so BindForChange
 * comes before them, and one table of formats serves creation and updates so that they agree. The
 * second kind has no pixels of its own and shows shaders a GpuBuffer.
 */
using Silk.NET.OpenGL;
using Zq.Engine.App;

namespace Zq.Engine.Graphics;

internal enum GpuFormat : byte { Rgba8, R8, Rgba32F, Depth24 }

/// <summary>A texture object of the graphics card; <see cref="Texture"/> is what the rest of the program holds. Row 0 is v = 0, the bottom.</summary>
internal sealed unsafe class GpuTexture : IDisposable
{
    private readonly GraphicsDevice _device;

    public GpuTexture(GraphicsDevice device, int width, int height, int levels = 1, GpuFormat format = GpuFormat.Rgba8,
        Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, float anisotropy = 1)
    {
        (_device, Width, Height, Format) = (device, width, height, format);
        var gl = device.Gl;
        Name = gl.GenTexture();
        device.BindForChange(this);
        var (inner, outer, type) = Describe(format);
        // Sides halve from level to level but stop at 1: level 7 of 256 x 64 is 2 x 1. The null
        // gives memory without content, so pixels are undefined until Update fills them.
        for (var i = 0; i < levels; i++)
            gl.TexImage2D(TextureTarget.Texture2D, i, inner, (uint)Math.Max(1, width >> i), (uint)Math.Max(1, height >> i), 0, outer, type, null);
        // OpenGL expects levels down to 1 x 1 unless told where they end; a shorter chain would
        // otherwise count as incomplete under a mipmap filter.
        Set(TextureParameterName.TextureMaxLevel, levels - 1);
        var edge = (int)(wrap == Wrap.Clamp ? GLEnum.ClampToEdge : GLEnum.Repeat);
        Set(TextureParameterName.TextureWrapS, edge);
        Set(TextureParameterName.TextureWrapT, edge);
        Set(TextureParameterName.TextureMagFilter, (int)(filter == Filter.Point ? GLEnum.Nearest : GLEnum.Linear));
        if (device.Software && filter == Filter.Trilinear) filter = Filter.Bilinear;   // half the reads
        Set(TextureParameterName.TextureMinFilter, (int)MinFilter(filter, levels > 1));
        // Left alone unless both the wish and the card go above 1; a wish of 16 where the card
        // allows 8 becomes 8.
        if (anisotropy > 1 && device.MostAnisotropy > 1)
            gl.TexParameter(TextureTarget.Texture2D, (TextureParameterName)0x84FE, MathF.Min(anisotropy, device.MostAnisotropy));
    }

    public uint Name { get; private set; }
    public int Width { get; }
    public int Height { get; }
    public GpuFormat Format { get; }
    public TextureTarget Target => TextureTarget.Texture2D;

    /// <summary>Replaces a part of one level; the rows come bottom first and without gaps.</summary>
    public void Update(int level, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        _device.BindForChange(this);
        var (_, outer, type) = Describe(Format);
        // The driver works out the byte count from size and format, not from the span, so the
        // caller must bring enough: 4 x 4 pixels are 64 bytes as Rgba8, 256 as Rgba32F.
        fixed (byte* p = pixels) _device.Gl.TexSubImage2D(TextureTarget.Texture2D, level, x, y, (uint)width, (uint)height, outer, type, p);
    }

    /// <summary>The largest level as it lies on the card: bottom row first.</summary>
    public byte[] Read()
    {
        var pixels = new byte[Width * Height * 4];
        _device.BindForChange(this);
        fixed (byte* p = pixels) _device.Gl.GetTexImage(TextureTarget.Texture2D, 0, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        return pixels;
    }

    private void Set(TextureParameterName name, int value) => _device.Gl.TexParameter(TextureTarget.Texture2D, name, value);

    /// <summary>
    /// With a single level the mipmap filters have nothing to choose from, so Trilinear then ends
    /// as plain Linear.
    /// </summary>
    private static GLEnum MinFilter(Filter filter, bool mips) => (filter, mips) switch
    {
        (Filter.Point, false) => GLEnum.Nearest,
        (Filter.Point, true) => GLEnum.NearestMipmapNearest,
        (_, false) => GLEnum.Linear,
        (Filter.Bilinear, true) => GLEnum.LinearMipmapNearest,
        _ => GLEnum.LinearMipmapLinear,
    };

    private static (InternalFormat Inner, PixelFormat Outer, PixelType Type) Describe(GpuFormat format) => format switch
    {
        GpuFormat.R8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        GpuFormat.Rgba32F => (InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
        GpuFormat.Depth24 => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
    };

    public void Dispose()
    {
        _device.Discard(GpuObject.Texture, Name);
        Name = 0;
        // Leaves the finalizer's warning to textures that nobody disposed.
        GC.SuppressFinalize(this);
    }

    ~GpuTexture() => Log.Warning($"a texture of {Width} x {Height} on the graphics card was never disposed");
}

/// <summary>Lets shaders read a buffer by index (<c>texelFetch</c> on a <c>samplerBuffer</c>): poses, instance data. Four floats a texel.</summary>
internal sealed class BufferTexture : IDisposable
{
    private readonly GraphicsDevice _device;
    private uint _name, _buffer;

    public BufferTexture(GraphicsDevice device)
    {
        _device = device;
        _name = device.Gl.GenTexture();
    }

    public void Bind(int unit, GpuBuffer buffer)
    {
        _device.BindName(unit, TextureTarget.TextureBuffer, _name);
        // Attaching is needed only when another buffer comes; _buffer starts at 0, so the first
        // call attaches. TexBuffer works on the active unit, which is why the unit is activated
        // before it.
        if (_buffer == buffer.Name) return;
        _buffer = buffer.Name;
        _device.ActivateUnit(unit);
        _device.Gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, buffer.Name);
    }

    public void Dispose()
    {
        _device.Discard(GpuObject.Texture, _name);
        _name = 0;
    }
}
