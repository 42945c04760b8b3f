using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>The form of one vertex value. Byte4N arrives in the shader as 0 to 1, Byte4I as integers.</summary>
internal enum VertexFormat : byte { Float2, Float3, Float4, Half4, Byte4N, Byte4I }

/// <summary>
/// Where a shader's inputs come from. The locations are those of <c>layout(location = n) in</c>. A source can be
/// pointed elsewhere at any time, as instance data in a <see cref="StreamBuffer"/> needs for every draw.
/// </summary>
internal sealed unsafe class VertexArray : IDisposable
{
    private readonly GraphicsDevice _device;
    private bool _instanced;

    public VertexArray(GraphicsDevice device, GpuBuffer indices, bool shortIndices)
    {
        _device = device;
        Name = device.Gl.GenVertexArray();
        ShortIndices = shortIndices;
        device.BindVertexArray(Name);
        device.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices.Name);
    }

    public uint Name { get; private set; }
    public bool ShortIndices { get; }

    /// <summary>When it is known, drivers without a card prepare each vertex just once.</summary>
    public int VertexCount { get; set; }

    /// <param name="offset">Of the first value in the buffer, in bytes.</param>
    /// <param name="stride">From one value to the next, in bytes.</param>
    public VertexArray Point(int location, GpuBuffer buffer, VertexFormat format, int offset, int stride)
    {
        var gl = _device.Gl;
        _device.BindVertexArray(Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Name);
        gl.EnableVertexAttribArray((uint)location);
        switch (format)
        {
            case VertexFormat.Byte4I: gl.VertexAttribIPointer((uint)location, 4, VertexAttribIType.UnsignedByte, (uint)stride, (void*)offset); break;
            case VertexFormat.Byte4N: Numbers(4, VertexAttribPointerType.UnsignedByte); break;
            case VertexFormat.Half4: Numbers(4, VertexAttribPointerType.HalfFloat); break;
            case VertexFormat.Float4: Numbers(4, VertexAttribPointerType.Float); break;
            case VertexFormat.Float3: Numbers(3, VertexAttribPointerType.Float); break;
            case VertexFormat.Float2: Numbers(2, VertexAttribPointerType.Float); break;
        }
        return this;

        void Numbers(int count, VertexAttribPointerType type) =>
            gl.VertexAttribPointer((uint)location, count, type, type == VertexAttribPointerType.UnsignedByte, (uint)stride, (void*)offset);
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

    public void Dispose()
    {
        _device.Discard(GpuObject.VertexArray, Name);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~VertexArray() => Log.Warning("a vertex array was never disposed");
}
