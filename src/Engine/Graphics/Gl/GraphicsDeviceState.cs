using Silk.NET.OpenGL;

namespace Zq.Engine.Graphics;

/// <summary>What is bound and switched on right now.</summary>
public sealed unsafe partial class GraphicsDevice
{
    /// <summary>Textures are changed here, so that no draw loses a binding.</summary>
    internal const int UploadUnit = 15;

    /// <summary>Where surfaces read how far the sun's light gets.</summary>
    internal const int ShadowUnit = 14;

    private const int Units = 16, UniformSlots = 12;

    private readonly uint[] _textures = new uint[Units];
    private readonly (uint Buffer, nint Offset, nint Size)[] _uniforms = new (uint, nint, nint)[UniformSlots];
    private uint _program, _vertexArray, _framebuffer;
    private int _unit;
    private RenderState _state;
    private (int X, int Y, int Width, int Height) _viewport;

    /// <summary>Draws into the target from now on, or onto the window; the viewport covers all of it.</summary>
    internal void SetTarget(RenderTarget? target, int windowWidth = 0, int windowHeight = 0)
    {
        BindFramebuffer(target?.Name ?? 0);
        SetViewport(0, 0, target?.Width ?? windowWidth, target?.Height ?? windowHeight);
    }

    /// <summary>In pixels from the bottom left.</summary>
    internal void SetViewport(int x, int y, int width, int height)
    {
        if (_viewport == (x, y, width, height)) return;
        _viewport = (x, y, width, height);
        Gl.Viewport(x, y, (uint)width, (uint)height);
    }

    internal void Use(ShaderProgram program)
    {
        if (_program == program.Name) return;
        _program = program.Name;
        Gl.UseProgram(program.Name);
    }

    /// <summary>Uploads the texture when it is new or has changed. One that is gone, or null, shows white.</summary>
    internal void Bind(int unit, Texture? texture) => Bind(unit, (texture is { Exists: true } ? texture : _white).OnCard(this));

    internal void Bind(int unit, GpuTexture texture)
    {
        if (_textures[unit] == texture.Name) return;
        _textures[unit] = texture.Name;
        ActivateUnit(unit);
        Gl.BindTexture(texture.Target, texture.Name);
    }

    /// <summary>Makes the texture the one that uploads and settings go to.</summary>
    internal void BindForChange(GpuTexture texture)
    {
        Bind(UploadUnit, texture);
        ActivateUnit(UploadUnit);   // it may have been bound there before, with another unit active now
    }

    private void ActivateUnit(int unit)
    {
        if (_unit == unit) return;
        _unit = unit;
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
    }

    /// <summary>Gives a uniform block its values; slots are tied to blocks by <see cref="ShaderProgram.SetBlock"/>.</summary>
    internal void BindUniforms(int slot, GpuBuffer buffer, int offset, int size)
    {
        if (_uniforms[slot] == (buffer.Name, offset, size)) return;
        _uniforms[slot] = (buffer.Name, offset, size);
        Gl.BindBufferRange(BufferTargetARB.UniformBuffer, (uint)slot, buffer.Name, offset, (nuint)size);
    }

    internal void BindVertexArray(uint name)
    {
        if (_vertexArray == name) return;
        _vertexArray = name;
        Gl.BindVertexArray(name);
    }

    internal void BindFramebuffer(uint name)
    {
        if (_framebuffer == name) return;
        _framebuffer = name;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, name);
    }

    internal void ForgetFramebuffer() => _framebuffer = uint.MaxValue;

    internal void SetState(in RenderState state)
    {
        if (_state == state) return;
        var old = _state;
        _state = state;
        if (old.Blend != state.Blend) SetBlend(old.Blend, state.Blend);
        if (old.BothSides != state.BothSides) Switch(EnableCap.CullFace, !state.BothSides);
        if (old.FrontIsClockwise != state.FrontIsClockwise) Gl.FrontFace(state.FrontIsClockwise ? FrontFaceDirection.CW : FrontFaceDirection.Ccw);
        if (old.UsesDepth != state.UsesDepth) Switch(EnableCap.DepthTest, state.UsesDepth);
        if (old.NoDepthTest != state.NoDepthTest) Gl.DepthFunc(state.NoDepthTest ? DepthFunction.Always : DepthFunction.Lequal);
        if (old.NoDepthWrite != state.NoDepthWrite) Gl.DepthMask(!state.NoDepthWrite);
        if (old.OffsetFactor != state.OffsetFactor || old.OffsetUnits != state.OffsetUnits)
        {
            Switch(EnableCap.PolygonOffsetFill, state.OffsetFactor != 0 || state.OffsetUnits != 0);
            Gl.PolygonOffset(state.OffsetFactor, state.OffsetUnits);
        }
    }

    private void SetBlend(Blend old, Blend blend)
    {
        if (blend == Blend.Off || old == Blend.Off) Switch(EnableCap.Blend, blend != Blend.Off);
        // Alpha adds up like coverage, so that a picture drawn into a texture can be laid over others later.
        switch (blend)
        {
            case Blend.Alpha:
                Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Blend.Add: Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.One, BlendingFactor.One, BlendingFactor.One); break;
            case Blend.Premultiplied: Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha); break;
            case Blend.Sum: Gl.BlendFunc(BlendingFactor.One, BlendingFactor.One); break;
            case Blend.Darken: Gl.BlendFuncSeparate(BlendingFactor.Zero, BlendingFactor.OneMinusSrcColor, BlendingFactor.Zero, BlendingFactor.One); break;
            case Blend.Screen: Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcColor); break;
        }
    }

    private void Switch(EnableCap what, bool on)
    {
        if (on) Gl.Enable(what);
        else Gl.Disable(what);
    }

    /// <summary>Brings a fresh context to the default state.</summary>
    private void ResetState()
    {
        Gl.Enable(EnableCap.DepthTest);
        Gl.DepthFunc(DepthFunction.Lequal);
        Gl.Enable(EnableCap.CullFace);
        _state = default;
        ForgetBindings();
    }

    internal void ForgetBindings()
    {
        Array.Fill(_textures, uint.MaxValue);
        Array.Fill(_uniforms, (uint.MaxValue, 0, 0));
        _program = _vertexArray = _framebuffer = uint.MaxValue;
        _unit = -1;
    }
}
