using Silk.NET.OpenGL;
using Zq.Engine.App;

namespace Zq.Engine.Graphics;

/// <summary>The form of one vertex value. The normalised kinds (N) arrive in the shader as 0 to 1, the I kinds as integers.</summary>
internal enum VertexFormat : byte { Float1, Float2, Float3, Float4, Half2, Half4, Byte4N, Byte4I, UShort2N, UShort4N, UShort2I, UShort4I, Int1I }

/// <summary>
/// Where a shader's inputs come from. The locations are those of <c>layout(location = n) in</c>. A source can be
/// pointed elsewhere at any time, as instance data in a <see cref="StreamBuffer"/> needs for every draw.
/// </summary>
internal sealed unsafe class VertexArray : IDisposable
{
    private readonly GraphicsDevice _device;
    private bool _instanced;

    public VertexArray(GraphicsDevice device, GpuBuffer? indices = null, bool shortIndices = false)
    {
        _device = device;
        Name = device.Gl.GenVertexArray();
        ShortIndices = shortIndices;
        if (indices == null) return;
        device.BindVertexArray(Name);
        device.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices.Name);
    }

    public uint Name { get; private set; }
    public bool ShortIndices { get; }

    /// <summary>When it is known, drivers without a card prepare each vertex just once.</summary>
    public int VertexCount { get; set; }

    /// <param name="offset">Of the first value in the buffer, in bytes.</param>
    /// <param name="stride">From one value to the next, in bytes.</param>
    /// <param name="perInstance">The value moves on with the instances, not with the vertices.</param>
    public VertexArray Point(int location, GpuBuffer buffer, VertexFormat format, int offset, int stride, bool perInstance = false)
    {
        var gl = _device.Gl;
        var (count, type, kind) = Describe(format);
        _device.BindVertexArray(Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Name);
        gl.EnableVertexAttribArray((uint)location);
        if (kind == 'I') gl.VertexAttribIPointer((uint)location, count, (VertexAttribIType)type, (uint)stride, (void*)offset);
        else gl.VertexAttribPointer((uint)location, count, type, kind == 'N', (uint)stride, (void*)offset);
        gl.VertexAttribDivisor((uint)location, perInstance ? 1u : 0u);
        return this;
    }

    /// <summary>Points consecutive locations at vectors that lie one behind the other, moving on with the instances.</summary>
    public void PointInstances(int location, int vectors, GpuBuffer buffer, int offset)
    {
        var gl = _device.Gl;
        _device.BindVertexArray(Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Name);
        for (var i = 0; i < vectors; i++)
        {
            if (!_instanced)
            {
                gl.EnableVertexAttribArray((uint)(location + i));
                gl.VertexAttribDivisor((uint)(location + i), 1);
            }
            gl.VertexAttribPointer((uint)(location + i), 4, VertexAttribPointerType.Float, false, (uint)vectors * 16, (void*)(offset + i * 16));
        }
        _instanced = true;
    }

    private static (int Count, VertexAttribPointerType Type, char Kind) Describe(VertexFormat format) => format switch
    {
        VertexFormat.Float1 => (1, VertexAttribPointerType.Float, 'F'),
        VertexFormat.Float2 => (2, VertexAttribPointerType.Float, 'F'),
        VertexFormat.Float3 => (3, VertexAttribPointerType.Float, 'F'),
        VertexFormat.Float4 => (4, VertexAttribPointerType.Float, 'F'),
        VertexFormat.Half2 => (2, VertexAttribPointerType.HalfFloat, 'F'),
        VertexFormat.Half4 => (4, VertexAttribPointerType.HalfFloat, 'F'),
        VertexFormat.Byte4N => (4, VertexAttribPointerType.UnsignedByte, 'N'),
        VertexFormat.Byte4I => (4, VertexAttribPointerType.UnsignedByte, 'I'),
        VertexFormat.UShort2N => (2, VertexAttribPointerType.UnsignedShort, 'N'),
        VertexFormat.UShort4N => (4, VertexAttribPointerType.UnsignedShort, 'N'),
        VertexFormat.UShort2I => (2, VertexAttribPointerType.UnsignedShort, 'I'),
        VertexFormat.UShort4I => (4, VertexAttribPointerType.UnsignedShort, 'I'),
        VertexFormat.Int1I => (1, VertexAttribPointerType.Int, 'I'),
        _ => throw new ArgumentOutOfRangeException(nameof(format)),
    };

    public void Dispose()
    {
        _device.Discard(GpuObject.VertexArray, Name);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~VertexArray() => Log.Warning("a vertex array was never disposed");
}
