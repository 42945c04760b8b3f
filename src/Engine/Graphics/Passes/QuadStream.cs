namespace Zq.Engine.Graphics;

/// <summary>The corners of all quads of a picture in drawing order, and the one index list that serves them all.</summary>
internal sealed class QuadStream : IDisposable
{
    private const int MostCorners = ushort.MaxValue + 1;

    private readonly GraphicsDevice _device;
    private readonly StreamBuffer _stream;
    private readonly GpuBuffer _indices;
    private readonly VertexArray _array;
    private EffectVertex[] _corners = new EffectVertex[1024];
    private int _count, _first;

    public QuadStream(GraphicsDevice device)
    {
        _device = device;
        _stream = new StreamBuffer(device, 1 << 20);
        _indices = new GpuBuffer(device);
        var indices = new ushort[MostCorners / 4 * 6];
        ReadOnlySpan<int> turn = [0, 2, 1, 0, 3, 2];
        for (var i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + turn[i % 6]);
        _indices.Set<ushort>(indices);
        _array = new VertexArray(device, _indices, shortIndices: true)
            .Point(0, _stream.Buffer, VertexFormat.Float3, 0, EffectVertex.Size)
            .Point(1, _stream.Buffer, VertexFormat.Byte4N, 12, EffectVertex.Size)
            .Point(2, _stream.Buffer, VertexFormat.Float2, 20, EffectVertex.Size)
            .Point(3, _stream.Buffer, VertexFormat.Byte4N, 16, EffectVertex.Size)
            .Point(4, _stream.Buffer, VertexFormat.Float4, 28, EffectVertex.Size);
    }

    public void Begin() => _count = 0;

    /// <summary>Gives the place of the first corner.</summary>
    public int Add(ReadOnlySpan<EffectVertex> corners)
    {
        var first = _count;
        _count += corners.Length;
        while (_count > _corners.Length) Array.Resize(ref _corners, _corners.Length * 2);
        corners.CopyTo(_corners.AsSpan(first));
        return first;
    }

    public void Upload()
    {
        if (_count > 0) _first = _stream.Write<EffectVertex>(_corners.AsSpan(0, _count), EffectVertex.Size) / EffectVertex.Size;
    }

    public void Draw(int first, int count)
    {
        for (; count > 0; first += MostCorners, count -= MostCorners)
            _device.DrawIndexed(_array, 0, Math.Min(count, MostCorners) / 4 * 6, baseVertex: _first + first);
    }

    public void Dispose()
    {
        _array.Dispose();
        _indices.Dispose();
        _stream.Dispose();
    }
}
