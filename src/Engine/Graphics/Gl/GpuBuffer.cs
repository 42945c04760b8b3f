using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>Memory on the graphics card for vertices, indices or uniforms: written once, or now and then as a whole.</summary>
internal sealed unsafe class GpuBuffer : IDisposable
{
    private readonly GraphicsDevice _device;

    public GpuBuffer(GraphicsDevice device)
    {
        _device = device;
        Name = device.Gl.GenBuffer();
    }

    public uint Name { get; private set; }

    /// <summary>In bytes.</summary>
    public int Size { get; private set; }

    /// <summary>Replaces the whole content; draws that were given before still see the old one.</summary>
    public void Set<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        Size = data.Length * Unsafe.SizeOf<T>();
        // The copy target belongs to no vertex array, so that no binding is disturbed.
        _device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Name);
        fixed (T* p = data) _device.Gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)Size, p, BufferUsageARB.StaticDraw);
    }

    /// <summary>New empty memory of that size, to be written over and over.</summary>
    public void Allocate(int size)
    {
        Size = size;
        _device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Name);
        _device.Gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)size, null, BufferUsageARB.StreamDraw);
    }

    public void Dispose()
    {
        _device.Discard(GpuObject.Buffer, Name);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~GpuBuffer() => Log.Warning($"a GPU buffer of {Size} bytes was never disposed");
}
