using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>A texture object of the graphics card; <see cref="Texture"/> is what the rest of the program holds. Row 0 is v = 0, the bottom.</summary>
internal sealed unsafe class GpuTexture : IDisposable
{
    /// <summary>A row of the widest texture that a card takes.</summary>
    private static readonly byte[] Zeros = new byte[65536 * 4];

    private readonly GraphicsDevice _device;

    public GpuTexture(GraphicsDevice device, int width, int height, int levels = 1,
        Wrap wrap = Wrap.Clamp, Filter filter = Filter.Bilinear, float anisotropy = 1)
    {
        (_device, Width, Height) = (device, width, height);
        var gl = device.Gl;
        Name = gl.GenTexture();
        device.BindForChange(this);
        // First: a driver that doesn't know of the levels yet makes room for one, and later copies all into a second texture.
        Set(TextureParameterName.TextureMaxLevel, levels - 1);
        for (var i = 0; i < levels; i++)
            gl.TexImage2D(TextureTarget.Texture2D, i, InternalFormat.Rgba8, (uint)Math.Max(1, width >> i), (uint)Math.Max(1, height >> i), 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, null);
        SetWrap(wrap);
        Set(TextureParameterName.TextureMagFilter, (int)(filter == Filter.Point ? GLEnum.Nearest : GLEnum.Linear));
        if (device.Software && filter == Filter.Trilinear) filter = Filter.Bilinear;   // half the reads
        Set(TextureParameterName.TextureMinFilter, (int)MinFilter(filter, levels > 1));
        if (anisotropy > 1 && device.MostAnisotropy > 1)
            gl.TexParameter(TextureTarget.Texture2D, (TextureParameterName)0x84FE, MathF.Min(anisotropy, device.MostAnisotropy));
    }

    private GpuTexture(GraphicsDevice device, int size, TextureTarget target = TextureTarget.Texture2D)
    {
        (_device, Width, Height, Target) = (device, size, size, target);
        Name = device.Gl.GenTexture();
        device.BindForChange(this);
    }

    /// <summary>
    /// Depths that are drawn and then compared with: a read gives the share of the four nearest that lie no nearer
    /// than the depth asked for.
    /// </summary>
    public static GpuTexture Depths(GraphicsDevice device, int size)
    {
        var texture = new GpuTexture(device, size);
        device.Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        texture.Set(TextureParameterName.TextureMaxLevel, 0);
        texture.Set(TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        texture.Set(TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        texture.Set(TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        texture.Set(TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        texture.Set(TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        texture.Set(TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        return texture;
    }

    /// <summary>The faces in the order +X, −X, +Y, −Y, +Z, −Z.</summary>
    public static GpuTexture Cube(GraphicsDevice device, int size, byte[][] faces)
    {
        var texture = new GpuTexture(device, size, TextureTarget.TextureCubeMap);
        for (var i = 0; i < faces.Length; i++)
        {
            var face = TextureTarget.TextureCubeMapPositiveX + i;
            fixed (byte* p = faces[i])
                device.Gl.TexImage2D(face, 0, InternalFormat.Rgba8, (uint)size, (uint)size, 0, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        }
        texture.Set(TextureParameterName.TextureMaxLevel, 0);
        texture.Set(TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        texture.Set(TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        texture.SetWrap(Wrap.Clamp);
        return texture;
    }

    public uint Name { get; private set; }
    public int Width { get; }
    public int Height { get; }
    public TextureTarget Target { get; } = TextureTarget.Texture2D;
    public Wrap Wrap { get; private set; }

    public void SetWrap(Wrap wrap)
    {
        Wrap = wrap;
        _device.BindForChange(this);
        var edge = (int)(wrap == Wrap.Clamp ? GLEnum.ClampToEdge : GLEnum.Repeat);
        Set(TextureParameterName.TextureWrapS, edge);
        Set(TextureParameterName.TextureWrapT, edge);
    }

    /// <summary>Replaces a part of one level; the rows come bottom first and without gaps.</summary>
    public void Update(int level, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        _device.BindForChange(this);
        fixed (byte* p = pixels)
            _device.Gl.TexSubImage2D(TextureTarget.Texture2D, level, x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
    }

    /// <summary>Makes the largest level transparent black.</summary>
    public void Clear()
    {
        var rows = Math.Max(1, Zeros.Length / (Width * 4));
        for (var y = 0; y < Height; y += rows) Update(0, 0, y, Width, Math.Min(rows, Height - y), Zeros);
    }

    /// <summary>The largest level as it lies on the card: bottom row first.</summary>
    public byte[] Read()
    {
        var pixels = new byte[Width * Height * 4];
        _device.BindForChange(this);
        fixed (byte* p = pixels) _device.Gl.GetTexImage(TextureTarget.Texture2D, 0, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        return pixels;
    }

    private void Set(TextureParameterName name, int value) => _device.Gl.TexParameter(Target, name, value);

    private static GLEnum MinFilter(Filter filter, bool mips) => (filter, mips) switch
    {
        (Filter.Point, false) => GLEnum.Nearest,
        (Filter.Point, true) => GLEnum.NearestMipmapNearest,
        (_, false) => GLEnum.Linear,
        (Filter.Bilinear, true) => GLEnum.LinearMipmapNearest,
        _ => GLEnum.LinearMipmapLinear,
    };

    public void Dispose()
    {
        _device.Discard(GpuObject.Texture, Name);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~GpuTexture() => Log.Warning($"a texture of {Width} x {Height} on the graphics card was never disposed");
}
