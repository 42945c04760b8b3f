using System.Numerics;
using System.Text;
using Silk.NET.OpenGL;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// A vertex and a fragment shader from one text, which is compiled twice: with <c>VERTEX</c> and with
/// <c>FRAGMENT</c> defined. A line <c>#include "NAME"</c> brings in the embedded file <c>shaders/NAME</c>. The
/// version line is added here.
/// </summary>
internal sealed class ShaderProgram : IDisposable
{
    private readonly GraphicsDevice _device;

    /// <param name="defines">Words that the text asks for with <c>#ifdef</c>, separated by spaces.</param>
    public ShaderProgram(GraphicsDevice device, string title, string source, string defines = "")
    {
        _device = device;
        Title = title;
        var gl = device.Gl;
        var text = Expand(source, 0);
        var vertex = Compile(ShaderType.VertexShader, "VERTEX " + defines, text);
        var fragment = Compile(ShaderType.FragmentShader, "FRAGMENT " + defines, text);
        Name = gl.CreateProgram();
        gl.AttachShader(Name, vertex);
        gl.AttachShader(Name, fragment);
        gl.LinkProgram(Name);
        gl.GetProgram(Name, ProgramPropertyARB.LinkStatus, out var linked);
        if (linked == 0) throw new InvalidOperationException($"shader {title}: {gl.GetProgramInfoLog(Name)}");
        gl.DetachShader(Name, vertex);
        gl.DetachShader(Name, fragment);
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
    }

    /// <summary>The program of the embedded file <c>shaders/NAME.glsl</c>.</summary>
    public static ShaderProgram Load(GraphicsDevice device, string name, string defines = "") =>
        new(device, name, Assets.Text($"shaders/{name}.glsl") ?? throw new FileNotFoundException($"no shader {name}"), defines);

    public string Title { get; }
    public uint Name { get; private set; }

    /// <summary>−1 when the shader doesn't use it; setting that does nothing.</summary>
    public int Location(string uniform) => _device.Gl.GetUniformLocation(Name, uniform);

    /// <summary>Reads a uniform block from a slot of <see cref="GraphicsDevice.BindUniforms"/>. False when the shader has no such block.</summary>
    public bool SetBlock(string block, int slot)
    {
        var index = _device.Gl.GetUniformBlockIndex(Name, block);
        if (index == uint.MaxValue) return false;
        _device.Gl.UniformBlockBinding(Name, index, (uint)slot);
        return true;
    }

    /// <summary>Reads a sampler from a texture unit.</summary>
    public void SetSampler(string sampler, int unit)
    {
        _device.Use(this);
        _device.Gl.Uniform1(Location(sampler), unit);
    }

    public void Set(int location, Vector4 value)
    {
        _device.Use(this);
        _device.Gl.Uniform4(location, value.X, value.Y, value.Z, value.W);
    }

    private uint Compile(ShaderType type, string defines, string text)
    {
        var gl = _device.Gl;
        var full = new StringBuilder("#version 330 core\n");
        foreach (var word in defines.Split(' ', StringSplitOptions.RemoveEmptyEntries)) full.Append("#define ").Append(word).Append(" 1\n");
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, full.Append("#line 1\n").Append(text).ToString());
        gl.CompileShader(shader);
        gl.GetShader(shader, ShaderParameterName.CompileStatus, out var compiled);
        if (compiled == 0) throw new InvalidOperationException($"{type} {Title} ({defines.Trim()}): {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    private static string Expand(string source, int depth)
    {
        if (!source.Contains("#include")) return source;
        if (depth > 8) throw new InvalidOperationException("shader files include each other");
        var lines = source.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            if (!lines[i].StartsWith("#include", StringComparison.Ordinal)) continue;
            var name = lines[i].Split('"')[1];
            var text = Assets.Text($"shaders/{name}") ?? throw new FileNotFoundException($"no shader file {name}");
            lines[i] = Expand(text, depth + 1);
        }
        return string.Join('\n', lines);
    }

    public void Dispose()
    {
        _device.Discard(GpuObject.Program, Name);
        Name = 0;
        GC.SuppressFinalize(this);
    }

    ~ShaderProgram() => Log.Warning($"the shader program {Title} was never disposed");
}
