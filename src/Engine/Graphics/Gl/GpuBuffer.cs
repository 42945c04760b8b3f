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

/// <summary>
/// A buffer for data that is made anew every frame. <see cref="Write{T}"/> puts it behind what was written before;
/// when the end is reached, the driver gives fresh memory, so nothing ever waits for the card.
/// </summary>
internal sealed unsafe class StreamBuffer(GraphicsDevice device, int size) : IDisposable
{
    private const int LargestSpare = 16 << 20;

    private int _used = int.MaxValue;

    public GpuBuffer Buffer { get; } = new(device);

    /// <summary>Gives the offset in bytes, a multiple of <paramref name="align"/> (a vertex size, or the uniform alignment).</summary>
    public int Write<T>(ReadOnlySpan<T> data, int align) where T : unmanaged
    {
        data.CopyTo(Open<T>(data.Length, align, out var offset));
        Close();
        return offset;
    }

    /// <summary>Room to write into, never to read from, until <see cref="Close"/>. Nothing else may use the card in between.</summary>
    public Span<T> Open<T>(int count, int align, out int offset) where T : unmanaged
    {
        var bytes = count * Unsafe.SizeOf<T>();
        offset = _used >= Buffer.Size ? Buffer.Size + 1 : (_used + align - 1) / align * align;
        device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Buffer.Name);
        if (offset > Buffer.Size - bytes)
        {
            // New memory is dear: it should last for several frames.
            while (size < bytes || size < Math.Min(8L * bytes, LargestSpare)) size *= 2;
            Buffer.Allocate(size);
            offset = 0;
        }
        var memory = device.Gl.MapBufferRange(BufferTargetARB.CopyWriteBuffer, offset, (nuint)Math.Max(1, bytes),
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.UnsynchronizedBit | MapBufferAccessMask.InvalidateRangeBit);
        if (memory == null) throw new OutOfMemoryException($"no {bytes} bytes of graphics memory");
        _used = offset + bytes;
        return new Span<T>(memory, count);
    }

    public void Close() => device.Gl.UnmapBuffer(BufferTargetARB.CopyWriteBuffer);

    public void Dispose() => Buffer.Dispose();
}
