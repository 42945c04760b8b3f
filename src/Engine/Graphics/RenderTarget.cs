using Silk.NET.OpenGL;
using Zq.Engine.App;

namespace Zq.Engine.Graphics;

/// <summary>
/// Draws into a texture, with depth and, when wished, several samples a pixel; or for the window, with several
/// samples. After drawing call <see cref="Resolve"/>; until then a smoothed picture isn't where it belongs.
/// </summary>
internal sealed unsafe class RenderTarget : IDisposable
{
    private readonly GraphicsDevice _device;
    private readonly uint _resolved, _color, _depth;   // the window's own picture is framebuffer 0

    /// <param name="depth">False for post effects, which need none.</param>
    public RenderTarget(GraphicsDevice device, Texture texture, int samples = 1, bool depth = true)
    {
        (_device, Width, Height, Samples) = (device, texture.Width, texture.Height, Possible(device, samples));
        var gl = device.Gl;
        var picture = texture.OnCard(device);
        texture.IsTarget = true;
        Name = gl.GenFramebuffer();
        device.BindFramebuffer(Name);
        if (Samples > 1)
        {
            _color = Renderbuffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
            _resolved = gl.GenFramebuffer();
        }
        else gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, picture.Name, 0);
        if (depth) _depth = Renderbuffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
        Check();
        if (_resolved == 0) return;
        device.BindFramebuffer(_resolved);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, picture.Name, 0);
        Check();
    }

    /// <summary>In place of the window, for a picture with more than one sample a pixel.</summary>
    public RenderTarget(GraphicsDevice device, int width, int height, int samples)
    {
        (_device, Width, Height, Samples) = (device, width, height, Possible(device, samples));
        Name = device.Gl.GenFramebuffer();
        device.BindFramebuffer(Name);
        _color = Renderbuffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        _depth = Renderbuffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
        Check();
    }

    public uint Name { get; private set; }
    public int Width { get; }
    public int Height { get; }
    public int Samples { get; }

    private static int Possible(GraphicsDevice device, int samples) => Math.Clamp(samples, 1, Math.Max(1, device.MostSamples));

    /// <summary>Brings the smoothed picture into the texture or the window; costs nothing with one sample.</summary>
    public void Resolve()
    {
        if (_color == 0) return;
        var gl = _device.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Name);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _resolved);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        _device.ForgetFramebuffer();
    }

    private uint Renderbuffer(InternalFormat format, FramebufferAttachment at)
    {
        var gl = _device.Gl;
        var name = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, name);
        if (Samples > 1) gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)Width, (uint)Height);
        else gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, at, RenderbufferTarget.Renderbuffer, name);
        return name;
    }

    private void Check()
    {
        var status = _device.Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (status != GLEnum.FramebufferComplete) throw new InvalidOperationException($"render target {Width} x {Height}: {status}");
    }

    /// <summary>The texture stays; it belongs to whoever made it.</summary>
    public void Dispose()
    {
        _device.Discard(GpuObject.Framebuffer, Name);
        _device.Discard(GpuObject.Framebuffer, _resolved);
        _device.Discard(GpuObject.Renderbuffer, _color);
        _device.Discard(GpuObject.Renderbuffer, _depth);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~RenderTarget() => Log.Warning($"a render target of {Width} x {Height} was never disposed");
}
