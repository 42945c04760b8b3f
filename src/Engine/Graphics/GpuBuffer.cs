using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;
using Zq.Engine.App;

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
    public void Set<T>(ReadOnlySpan<T> data, bool often = false) where T : unmanaged
    {
        Size = data.Length * Unsafe.SizeOf<T>();
        // The copy target belongs to no vertex array, so that no binding is disturbed.
        _device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Name);
        fixed (T* p = data) _device.Gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)Size, p, often ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw);
    }

    public void Update<T>(int offset, ReadOnlySpan<T> data) where T : unmanaged
    {
        _device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Name);
        fixed (T* p = data) _device.Gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, offset, (nuint)(data.Length * Unsafe.SizeOf<T>()), p);
    }

    /// <summary>New empty memory of that size.</summary>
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

/// <summary>
/// A buffer for data that is made anew every frame. <see cref="Write{T}"/> puts it behind what was written before;
/// when the end is reached, the driver gives fresh memory, so nothing ever waits for the card.
/// </summary>
internal sealed unsafe class StreamBuffer(GraphicsDevice device, int size) : IDisposable
{
    private int _used = int.MaxValue;

    public GpuBuffer Buffer { get; } = new(device);

    /// <summary>Gives the offset in bytes, a multiple of <paramref name="align"/> (a vertex size, or the uniform alignment).</summary>
    public int Write<T>(ReadOnlySpan<T> data, int align) where T : unmanaged
    {
        var offset = Reserve(data.Length * Unsafe.SizeOf<T>(), align, out var memory);
        data.CopyTo(new Span<T>(memory, data.Length));
        Commit();
        return offset;
    }

    /// <summary>Memory to write into, front to back and without reading, until <see cref="Commit"/>; no draw from this buffer in between.</summary>
    public int Reserve(int bytes, int align, out void* memory)
    {
        var offset = _used >= Buffer.Size ? Buffer.Size + 1 : (_used + align - 1) / align * align;
        device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Buffer.Name);
        if (offset > Buffer.Size - bytes)
        {
            while (size < bytes) size *= 2;
            Buffer.Allocate(size);
            offset = 0;
        }
        memory = device.Gl.MapBufferRange(BufferTargetARB.CopyWriteBuffer, offset, (nuint)Math.Max(1, bytes),
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.UnsynchronizedBit | MapBufferAccessMask.InvalidateRangeBit);
        if (memory == null) throw new OutOfMemoryException($"no {bytes} bytes of graphics memory");
        _used = offset + bytes;
        return offset;
    }

    public void Commit()
    {
        device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Buffer.Name);
        device.Gl.UnmapBuffer(BufferTargetARB.CopyWriteBuffer);
    }

    public void Dispose() => Buffer.Dispose();
}
