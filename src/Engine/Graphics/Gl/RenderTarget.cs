using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// Draws into a texture, when wished with depth and several samples a pixel. After drawing call
/// <see cref="Resolve"/>; until then a smoothed picture isn't where it belongs.
/// </summary>
internal sealed unsafe class RenderTarget : IDisposable
{
    private readonly GraphicsDevice _device;
    private readonly uint _resolved, _color, _depth;

    public RenderTarget(GraphicsDevice device, Texture texture, int samples = 1, bool depth = true)
    {
        (_device, Width, Height, Samples) = (device, texture.Width, texture.Height, Math.Clamp(samples, 1, Math.Max(1, device.MostSamples)));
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

    public uint Name { get; private set; }
    public int Width { get; }
    public int Height { get; }
    public int Samples { get; }

    /// <summary>Brings the smoothed picture into the texture; costs nothing with one sample.</summary>
    public void Resolve()
    {
        if (_resolved != 0) Copy(Name, _resolved);
    }

    /// <summary>
    /// Brings the picture onto the window. By way of the texture: samples only come together in a picture of the same
    /// format, and the window's may be another.
    /// </summary>
    public void Show()
    {
        Resolve();
        Copy(_resolved != 0 ? _resolved : Name, 0);
    }

    private void Copy(uint from, uint to)
    {
        var gl = _device.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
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
        if (Name == 0) return;
        _device.Discard(GpuObject.Framebuffer, Name);
        _device.Discard(GpuObject.Framebuffer, _resolved);
        _device.Discard(GpuObject.Renderbuffer, _color);
        _device.Discard(GpuObject.Renderbuffer, _depth);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~RenderTarget() => Log.Warning($"a render target of {Width} x {Height} was never disposed");
}
