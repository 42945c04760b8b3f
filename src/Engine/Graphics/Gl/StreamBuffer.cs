using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Zq.Engine.Graphics;

/// <summary>
/// A buffer for data that is made anew every frame; what is written must be drawn before the next write. Its two halves
/// are filled in turn. Should the card still read the one that is due, the driver gives fresh memory, so nothing ever waits.
/// </summary>
internal sealed unsafe class StreamBuffer(GraphicsDevice device, int size) : IDisposable
{
    private const int LargestSpare = 16 << 20;

    /// <summary>Follows the last draw from the other half; 0 when there was none.</summary>
    private nint _fence;

    private int _used, _end;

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
        var bytes = Math.Max(1, count * Unsafe.SizeOf<T>());
        if (_end - _used < bytes + align) ChangeHalf(bytes + align);
        offset = (_used + align - 1) / align * align;
        device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Buffer.Name);
        var memory = device.Gl.MapBufferRange(BufferTargetARB.CopyWriteBuffer, offset, (nuint)bytes,
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.UnsynchronizedBit | MapBufferAccessMask.InvalidateRangeBit);
        if (memory == null) throw new OutOfMemoryException($"no {bytes} bytes of graphics memory");
        _used = offset + bytes;
        return new Span<T>(memory, count);
    }

    public void Close() => device.Gl.UnmapBuffer(BufferTargetARB.CopyWriteBuffer);

    private void ChangeHalf(int bytes)
    {
        // A half should last for the few frames that a card lags behind.
        while (size < Math.Max(2L * bytes, Math.Min(8L * bytes, LargestSpare))) size *= 2;
        var reuse = size == Buffer.Size && OtherHalfIsFree();
        if (_fence != 0) device.Gl.DeleteSync(_fence);
        if (reuse)
        {
            _fence = device.Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, 0u);
            _used = _end % size;
        }
        else
        {
            Buffer.Allocate(size);
            (_fence, _used) = (0, 0);
        }
        _end = _used + size / 2;
    }

    /// <summary>Asks without waiting or flushing: a fence that has not even reached the card counts as busy.</summary>
    private bool OtherHalfIsFree() => _fence == 0 || device.Gl.ClientWaitSync(_fence, 0u, 0) is GLEnum.AlreadySignaled or GLEnum.ConditionSatisfied;

    public void Dispose()
    {
        device.Discard(GpuObject.Fence, _fence);
        _fence = 0;
        Buffer.Dispose();
    }
}
