using System.Collections.Concurrent;
using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// The graphics card behind an OpenGL 3.3 core context. It remembers what is bound and skips repeats, so callers
/// set everything they need before each draw and never restore anything.
/// <para>All calls belong to the thread that made the device. The only exception is disposing of GPU objects, which
/// is legal anywhere: their names are queued and deleted by <see cref="BeginFrame"/>.</para>
/// <para>A draw needs: <see cref="SetTarget"/>, <see cref="Use"/> (program), <see cref="SetState"/>,
/// <see cref="Bind(int, Texture)"/> for each unit, <see cref="BindUniforms"/> for each block, then one of the Draw calls with its
/// vertex array. Matrices are System.Numerics ones: rows are uploaded as GLSL columns, so a shader writes
/// <c>matrix * vector</c>. Clip space is OpenGL's: z from −1 to 1.</para>
/// </summary>
public sealed unsafe partial class GraphicsDevice : IDisposable
{
    private readonly int _thread = Environment.CurrentManagedThreadId;
    private readonly ConcurrentQueue<(GpuObject Kind, long Name)> _discarded = new();
    private readonly Texture _white;

    /// <summary>
    /// Triangles after which the driver is told to begin. Without a card it prepares them on this thread and fills
    /// them in on others, which would wait for the end of a large picture.
    /// </summary>
    private readonly long _portion;
    private long _waiting;

    /// <param name="getProcAddress">Finds the context's functions by name; the context must be current.</param>
    public GraphicsDevice(Func<string, nint> getProcAddress)
    {
        Gl = GL.GetApi(getProcAddress);
        Name = Gl.GetStringS(StringName.Renderer) ?? "";
        UniformAlignment = Gl.GetInteger(GetPName.UniformBufferOffsetAlignment);
        MostSamples = Gl.GetInteger((GetPName)GLEnum.MaxSamples);
        Software = Name.Contains("llvmpipe") || Name.Contains("softpipe") || Name.Contains("SwiftShader");
        _portion = Software ? 200_000 : long.MaxValue;
        // A processor that stands in for a graphics card pays many times over for sharper slopes.
        var sharp = Gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic") || Gl.IsExtensionPresent("GL_ARB_texture_filter_anisotropic");
        MostAnisotropy = sharp && !Software ? Gl.GetFloat((GetPName)0x84FF) : 1;
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Gl.Disable(EnableCap.Dither);
        _white = new Texture(1, 1, [255, 255, 255, 255], name: "white");
        ResetState();
    }

    public string Name { get; }
    public int MostSamples { get; }
    public float MostAnisotropy { get; }

    /// <summary>There is no graphics card: the processor draws.</summary>
    public bool Software { get; internal set; }

    /// <summary>Draw calls since <see cref="BeginFrame"/>.</summary>
    public int DrawCalls { get; private set; }

    internal GL Gl { get; }

    /// <summary>Offsets into a buffer that are given to <see cref="BindUniforms"/> must be multiples of this.</summary>
    internal int UniformAlignment { get; private set; }

    /// <summary>Takes the shaders' path and the alignment of a real graphics card, to try them where there is none; before the first draw.</summary>
    public void ActAsCard() => (Software, UniformAlignment) = (false, Math.Max(UniformAlignment, 256));

    public void BeginFrame()
    {
        if (Environment.CurrentManagedThreadId != _thread) throw new InvalidOperationException("the graphics device belongs to another thread");
        DrawCalls = 0;
        _waiting = 0;
        DeleteDiscarded();
    }

    internal void Discard(GpuObject kind, long name)
    {
        if (name != 0) _discarded.Enqueue((kind, name));
    }

    private void DeleteDiscarded()
    {
        if (_discarded.IsEmpty) return;
        while (_discarded.TryDequeue(out var item))
        {
            var name = (uint)item.Name;
            switch (item.Kind)
            {
                case GpuObject.Buffer: Gl.DeleteBuffer(name); break;
                case GpuObject.Texture: Gl.DeleteTexture(name); break;
                case GpuObject.VertexArray: Gl.DeleteVertexArray(name); break;
                case GpuObject.Program: Gl.DeleteProgram(name); break;
                case GpuObject.Framebuffer: Gl.DeleteFramebuffer(name); break;
                case GpuObject.Renderbuffer: Gl.DeleteRenderbuffer(name); break;
                case GpuObject.Fence: Gl.DeleteSync((nint)item.Name); break;
            }
        }
        // GL reuses names and unbinds deleted objects: nothing that was bound counts any more.
        ForgetBindings();
    }

    // ---- draws ----

    /// <summary>Triangles from the array's index buffer; <paramref name="baseVertex"/> is added to every index.</summary>
    internal void DrawIndexed(VertexArray vertices, int firstIndex, int count, int instances = 1, int baseVertex = 0)
    {
        BindVertexArray(vertices.Name);
        DrawCalls++;
        var type = vertices.ShortIndices ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        var offset = (void*)((nint)firstIndex * (vertices.ShortIndices ? 2 : 4));
        if (instances != 1) Gl.DrawElementsInstancedBaseVertex(PrimitiveType.Triangles, (uint)count, type, offset, (uint)instances, baseVertex);
        else if (vertices.VertexCount > 0)
            Gl.DrawRangeElementsBaseVertex(PrimitiveType.Triangles, 0, (uint)vertices.VertexCount - 1, (uint)count, type, offset, baseVertex);
        else if (baseVertex != 0) Gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)count, type, offset, baseVertex);
        else Gl.DrawElements(PrimitiveType.Triangles, (uint)count, type, offset);
        _waiting += (long)count / 3 * instances;
        if (_waiting < _portion) return;
        Gl.Flush();
        _waiting = 0;
    }

    /// <summary>Colour and depth of the viewport alone; the rest of the target stays.</summary>
    internal void ClearViewport(Color? color, float? depth)
    {
        Gl.Enable(EnableCap.ScissorTest);
        Gl.Scissor(_viewport.X, _viewport.Y, (uint)_viewport.Width, (uint)_viewport.Height);
        Clear(color, depth);
        Gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Colour and depth of the current target; null leaves one as it is.</summary>
    internal void Clear(Color? color, float? depth = null)
    {
        var mask = default(ClearBufferMask);
        if (color is { } c)
        {
            Gl.ClearColor(c.R, c.G, c.B, c.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        if (depth is { } d)
        {
            Gl.ClearDepth(d);
            mask |= ClearBufferMask.DepthBufferBit;
        }
        SetState(default);      // masks hold for clearing too
        Gl.Clear(mask);
    }

    /// <summary>The picture of the current target as RGBA, top row first; for screenshots and tests.</summary>
    public byte[] ReadScreen(int width, int height)
    {
        var pixels = new byte[width * height * 4];
        fixed (byte* p = pixels) Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        Pixels.FlipRows(pixels, width, height);
        return pixels;
    }

    /// <summary>Logs what OpenGL has complained about since the last call. Slow: for tests and hunts.</summary>
    public bool CheckErrors(string place)
    {
        var clean = true;
        for (var error = Gl.GetError(); error != GLEnum.NoError; error = Gl.GetError())
        {
            Log.Error($"OpenGL: {error} in {place}");
            clean = false;
        }
        return clean;
    }

    public void Dispose()
    {
        _white.Dispose();
        DeleteDiscarded();
        Gl.Dispose();
    }
}

internal enum GpuObject : byte { Buffer, Texture, VertexArray, Program, Framebuffer, Renderbuffer, Fence }
