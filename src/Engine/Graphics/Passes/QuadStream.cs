using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>Makes so many quads that it pays to write them straight to the card. It must not read what it has written.</summary>
internal interface IQuadSource { void Fill(Span<EffectVertex> corners); }

/// <summary>The corners of all quads of a picture in drawing order, and the one index list that serves them all.</summary>
internal sealed class QuadStream : IDisposable
{
    private const int MostCorners = ushort.MaxValue + 1;

    private readonly GraphicsDevice _device;
    private readonly StreamBuffer _stream;
    private readonly GpuBuffer _indices;
    private readonly VertexArray _array;
    private readonly List<(IQuadSource? Source, int First, int Count)> _runs = [];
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
            .Point(4, _stream.Buffer, VertexFormat.Byte4N, 28, EffectVertex.Size);
    }

    public void Begin()
    {
        _runs.Clear();
        _count = 0;
    }

    /// <summary>Notes the item's corners as the next ones; gives the place of the first.</summary>
    public int Add(in DrawItem item)
    {
        _runs.Add((item.Source, item.FirstCorner, item.CornerCount));
        _count += item.CornerCount;
        return _count - item.CornerCount;
    }

    public void Upload(ReadOnlySpan<EffectVertex> corners)
    {
        if (_count == 0) return;
        var room = _stream.Open<EffectVertex>(_count, EffectVertex.Size, out var offset);
        _first = offset / EffectVertex.Size;
        foreach (var (source, first, count) in _runs)
        {
            if (source != null) Fill(source, room[..count]);
            else corners.Slice(first, count).CopyTo(room);
            room = room[count..];
        }
        _stream.Close();
        _runs.Clear();
    }

    public void Draw(int first, int count)
    {
        for (; count > 0; first += MostCorners, count -= MostCorners)
            _device.DrawIndexed(_array, 0, Math.Min(count, MostCorners) / 4 * 6, baseVertex: _first + first);
    }

    private static void Fill(IQuadSource source, Span<EffectVertex> room)
    {
        try
        {
            source.Fill(room);
        }
        catch (Exception e)
        {
            room.Clear();
            Log.Failure("making quads", e, source);
        }
    }

    public void Dispose()
    {
        _array.Dispose();
        _indices.Dispose();
        _stream.Dispose();
    }
}
