namespace Zq.Engine.Graphics;

/// <summary>The corners of all quads of a picture in drawing order, and the one index list that serves them all.</summary>
internal sealed class QuadStream : IDisposable
{
    private const int MostCorners = ushort.MaxValue + 1;

    private readonly GraphicsDevice _device;
    private readonly StreamBuffer _stream;
    private readonly GpuBuffer _indices;
    private readonly VertexArray _array;
    private readonly List<(int First, int Count)> _runs = [];
    private int _count, _first;

    public QuadStream(GraphicsDevice device)
    {
        _device = device;
        _stream = new StreamBuffer(device, 1 << 20);
        _indices = new GpuBuffer(device);
        var indices = new ushort[MostCorners / 4 * 6];
        ReadOnlySpan<int> turn = [0, 1, 2, 0, 2, 3];   // as meshes lie on the card: the front is where the corners go counter-clockwise
        for (var i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + turn[i % 6]);
        _indices.Set<ushort>(indices);
        _array = new VertexArray(device, _indices, shortIndices: true)
            .Point(0, _stream.Buffer, VertexFormat.Float3, 0, EffectVertex.Size)
            .Point(1, _stream.Buffer, VertexFormat.Byte4N, 12, EffectVertex.Size)
            .Point(2, _stream.Buffer, VertexFormat.Float2, 20, EffectVertex.Size)
            .Point(3, _stream.Buffer, VertexFormat.Byte4N, 16, EffectVertex.Size)
            .Point(4, _stream.Buffer, VertexFormat.Float4, 28, EffectVertex.Size);
    }

    public void Begin()
    {
        _runs.Clear();
        _count = 0;
    }

    /// <summary>Notes corners of the draw list as the next ones; gives the place of the first.</summary>
    public int Add(int first, int count)
    {
        _runs.Add((first, count));
        _count += count;
        return _count - count;
    }

    public void Upload(ReadOnlySpan<EffectVertex> corners)
    {
        if (_count == 0) return;
        var room = _stream.Open<EffectVertex>(_count, EffectVertex.Size, out var offset);
        foreach (var (first, count) in _runs)
        {
            corners.Slice(first, count).CopyTo(room);
            room = room[count..];
        }
        _stream.Close();
        _first = offset / EffectVertex.Size;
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
