/*
 * Collects the quads of a frame in unmanaged memory and draws them in the order they were added.
 * Choose sets the texture and blending for the quads that follow, the Add methods write four
 * vertices each, and a change of texture or blending closes a range. Flush uploads all vertices in
 * one write, issues the draws for each range and empties the lists for the next frame. Ranges are
 * not sorted or merged, so alternating between textures costs a draw for each change.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>
/// 24 bytes: the place and texture coordinates at offset 0, the tint at 16. The vertex array in the
/// constructor names these offsets, so both have to change together.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct GuiVertex
{
    public Vector4 PlaceUv;
    public ulong Tint;      // four half floats: colours above 1 brighten
}

/// <summary>
/// The vertices of a frame's interface, four for each quad, uploaded once and drawn as ranges that share texture
/// and blending.
/// </summary>
internal sealed unsafe class GuiBatches : IDisposable
{
    /// <summary>
    /// 16384 quads have 65536 vertices, so the last index is 65535, the largest a ushort holds.
    /// </summary>
    private const int QuadsPerDraw = 16384;     // as far as short indices reach

    private readonly GraphicsDevice _device;
    private readonly ShaderProgram _program;
    private readonly GpuBuffer _indices;
    private readonly StreamBuffer _stream;
    private readonly VertexArray _vertices;
    private readonly int _toClip;
    private readonly List<Range> _ranges = [];
    /// <summary>
    /// Unmanaged, and moved by Grow: a pointer from Next holds only until the next call of Next.
    /// </summary>
    private GuiVertex* _quads;
    private int _count, _capacity;
    private GpuTexture? _texture;
    private Blend _blend;

    /// <summary>
    /// First and Count are in quads, not in vertices or indices.
    /// </summary>
    private readonly record struct Range(GpuTexture Texture, Blend Blend, int First, int Count);

    public GuiBatches(GraphicsDevice device)
    {
        _device = device;
        _program = ShaderProgram.Load(device, "Gui");
        _program.SetSampler("picture", 0);
        _toClip = _program.Location("toClip");
        _indices = new GpuBuffer(device);
        _indices.Set<ushort>(QuadIndices());
        _stream = new StreamBuffer(device, 4 << 20);
        _vertices = new VertexArray(device, _indices, shortIndices: true)
            .Point(0, _stream.Buffer, VertexFormat.Float4, 0, sizeof(GuiVertex))
            .Point(1, _stream.Buffer, VertexFormat.Half4, 16, sizeof(GuiVertex));
        Grow(4096);
    }

    /// <summary>
    /// Two triangles for each quad, sharing the diagonal from its first to its third corner: 0 1 2
    /// and 0 2 3, then 4 5 6 and 4 6 7. Corners therefore have to be added in order around the
    /// quad.
    /// </summary>
    private static ushort[] QuadIndices()
    {
        var indices = new ushort[QuadsPerDraw * 6];
        for (var i = 0; i < QuadsPerDraw; i++)
        {
            var (at, v) = (i * 6, i * 4);
            (indices[at], indices[at + 1], indices[at + 2]) = ((ushort)v, (ushort)(v + 1), (ushort)(v + 2));
            (indices[at + 3], indices[at + 4], indices[at + 5]) = ((ushort)v, (ushort)(v + 2), (ushort)(v + 3));
        }
        return indices;
    }

    /// <summary>What the next quads are drawn with.</summary>
    public void Choose(GpuTexture texture, Blend blend)
    {
        if (texture == _texture && blend == _blend) return;
        // Before the fields change, since the quads so far belong to the old texture and blending.
        CloseRange();
        (_texture, _blend) = (texture, blend);
    }

    /// <summary>An upright quad from one corner to the other; <c>XY</c> the place, <c>ZW</c> the place in the texture.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add(Vector4 topLeft, Vector4 bottomRight, ulong tint)
    {
        var v = Next();
        var (a, b) = (topLeft.AsVector128(), bottomRight.AsVector128());
        v[0].PlaceUv = topLeft;
        v[0].Tint = tint;
        // The mask has all bits set for X and Z, so those come from the bottom right and Y and W
        // from the top left: the top right corner. Swapping the sources below gives the bottom
        // left.
        v[1].PlaceUv = Vector128.ConditionalSelect(Vector128.Create(-1, 0, -1, 0).AsSingle(), b, a).AsVector4();
        v[1].Tint = tint;
        v[2].PlaceUv = bottomRight;
        v[2].Tint = tint;
        v[3].PlaceUv = Vector128.ConditionalSelect(Vector128.Create(-1, 0, -1, 0).AsSingle(), a, b).AsVector4();
        v[3].Tint = tint;
    }

    public void Add(Vector4 a, Vector4 b, Vector4 c, Vector4 d, ulong tint)
    {
        var v = Next();
        v[0] = new GuiVertex { PlaceUv = a, Tint = tint };
        v[1] = new GuiVertex { PlaceUv = b, Tint = tint };
        v[2] = new GuiVertex { PlaceUv = c, Tint = tint };
        v[3] = new GuiVertex { PlaceUv = d, Tint = tint };
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private GuiVertex* Next()
    {
        if (_count == _capacity) Grow(_capacity * 2);
        return _quads + 4 * _count++;
    }

    private void Grow(int quads)
    {
        // Keeps the quads written so far; the first call, with a null pointer, simply allocates.
        _quads = (GuiVertex*)NativeMemory.AlignedRealloc(_quads, (nuint)(quads * 4 * sizeof(GuiVertex)), 64);
        _capacity = quads;
    }

    private void CloseRange()
    {
        // A range starts where the last one ended. When no quad came since then, nothing is added,
        // so choosing textures without drawing costs nothing.
        var first = _ranges.Count == 0 ? 0 : _ranges[^1].First + _ranges[^1].Count;
        if (_texture != null && _count > first) _ranges.Add(new Range(_texture, _blend, first, _count - first));
    }

    /// <summary>Draws everything onto the window and begins anew.</summary>
    public void Flush(int width, int height, (int Width, int Height) pixels)
    {
        CloseRange();
        if (_count > 0)
        {
            _device.SetTarget(null, pixels.Width, pixels.Height);
            var offset = _stream.Write<GuiVertex>(new ReadOnlySpan<GuiVertex>(_quads, _count * 4), sizeof(GuiVertex));
            // Scale and shift: x from 0 to width becomes -1 to 1, y from 0 to height becomes 1 to
            // -1, as clip space points up. This takes the layout's size, not the target's, which
            // stretches the interface when they differ.
            _program.Set(_toClip, new Vector4(2f / width, -2f / height, -1, 1));
            foreach (var range in _ranges) Draw(range, offset / sizeof(GuiVertex));
        }
        _ranges.Clear();
        _count = 0;
        _texture = null;
    }

    private void Draw(in Range range, int baseVertex)
    {
        _device.Use(_program);
        _device.SetState(RenderState.Overlay with { Blend = range.Blend });
        _device.Bind(0, range.Texture);
        // The indices start again at 0 for each part and the base vertex moves instead: 20000
        // quads become draws of 16384 and 3616, the second 65536 vertices further on.
        for (var done = 0; done < range.Count; done += QuadsPerDraw)
            _device.DrawIndexed(_vertices, 0, Math.Min(QuadsPerDraw, range.Count - done) * 6, baseVertex: baseVertex + (range.First + done) * 4);
    }

    public void Dispose()
    {
        NativeMemory.AlignedFree(_quads);
        _quads = null;
        _vertices.Dispose();
        _stream.Dispose();
        _indices.Dispose();
        _program.Dispose();
    }
}
