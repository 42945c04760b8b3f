/*
 * Wraps a framebuffer that has a square depth texture and no colour. The constructor builds both
 * and throws if the driver calls them incomplete; Begin must precede each round of draws, and
 * Depths holds the result for shaders.
 */
using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>A square to draw depths alone into, which shaders can then compare with.</summary>
internal sealed class DepthTarget : IDisposable
{
    private readonly GraphicsDevice _device;
    private readonly int _size;
    private uint _framebuffer;

    public DepthTarget(GraphicsDevice device, int size)
    {
        (_device, _size) = (device, size);
        Depths = GpuTexture.Depths(device, size);
        var gl = device.Gl;
        _framebuffer = gl.GenFramebuffer();
        device.BindFramebuffer(_framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, Depths.Name, 0);
        // A new framebuffer draws to and reads from its first colour attachment; there is none
        // here, which may count as incomplete unless both are off.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        var status = gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (status != GLEnum.FramebufferComplete) throw new InvalidOperationException($"depth target of {size}: {status}");
    }

    public GpuTexture Depths { get; }

    /// <summary>Empties it; the next draws go into it.</summary>
    public void Begin()
    {
        _device.BindFramebuffer(_framebuffer);
        _device.SetViewport(0, 0, _size, _size);
        // 1 is the farthest depth. The clear strikes the bound framebuffer, so binding comes
        // first.
        _device.Clear(null, 1);
    }

    public void Dispose()
    {
        // Zero marks it as disposed: a second call does nothing.
        if (_framebuffer == 0) return;
        _device.Discard(GpuObject.Framebuffer, _framebuffer);
        Depths.Dispose();
        _framebuffer = 0;
        GC.SuppressFinalize(this);
    }

    ~DepthTarget() => Log.Warning("a depth target was never disposed");
}
