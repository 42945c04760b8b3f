using System.Text;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>What a surface shader is compiled for, beside its own variants from <see cref="FirstOwn"/> on.</summary>
[Flags]
internal enum SurfaceVariant
{
    Plain = 0,

    /// <summary>Part of the pixels is left out: the thing comes or goes.</summary>
    Fading = 1,

    /// <summary>Follows joints: at most one, two or four a vertex.</summary>
    Joints1 = 2, Joints2 = 4, Joints4 = 8, Skinned = Joints1 | Joints2 | Joints4,

    /// <summary>Reads <see cref="EffectVertex"/>.</summary>
    Quads = 16,

    /// <summary>Draws depths alone, for the sun.</summary>
    Casting = 32,

    /// <summary>May lie in the shade.</summary>
    Shaded = 64,

    /// <summary>The first of a shader's own variants; the others follow bit by bit.</summary>
    FirstOwn = 128,
}

/// <summary>A surface shader compiled for one variant. Its values reach it as one block of constants.</summary>
internal sealed class SurfaceProgram
{
    public const int SceneSlot = 0, DrawSlot = 1;

    public readonly ShaderProgram Program;

    /// <summary>Bytes that must lie behind the offset given for a draw.</summary>
    public readonly int BlockSize;

    public SurfaceProgram(GraphicsDevice device, Shader shader, SurfaceVariant variant)
    {
        var defines = new StringBuilder(device.Software ? "" : "CARD ");
        if ((variant & SurfaceVariant.Fading) != 0) defines.Append("FADING ");
        if ((variant & SurfaceVariant.Quads) != 0) defines.Append("QUADS ");
        if ((variant & SurfaceVariant.Casting) != 0) defines.Append("CASTING ");
        if ((variant & SurfaceVariant.Shaded) != 0) defines.Append("SHADED ");
        var skinned = (variant & SurfaceVariant.Skinned) != 0;
        if (skinned) defines.Append("SKINNED ").Append(variant & SurfaceVariant.Skinned).Append(' ');
        for (var i = 0; i < shader.Variants.Count; i++)
            if (((int)variant & (int)SurfaceVariant.FirstOwn << i) != 0) defines.Append(shader.Variants[i].Word).Append(' ');
        BlockSize = (Math.Max(1, shader.Values.Length) + (skinned ? SceneDrawList.InstanceVectors + GpuMesh.MostJoints * 3 : 0)) * 16;
        Program = new ShaderProgram(device, shader.Name, Header(shader) + shader.Source, defines.ToString());
        Program.SetBlock("Scene", SceneSlot);
        Program.SetBlock("Draw", DrawSlot);
        for (var i = 0; i < shader.Textures.Length; i++) Program.SetSampler(PropertySet.NameOf(shader.Textures[i].Id), i);
        if ((variant & SurfaceVariant.Shaded) != 0) Program.SetSampler("shadowMap", GraphicsDevice.ShadowUnit);
    }

    /// <summary>Makes the shader's properties known under their names.</summary>
    private static string Header(Shader shader)
    {
        var text = new StringBuilder();
        text.Append("#define VALUES ").Append(Math.Max(1, shader.Values.Length)).Append('\n');
        for (var i = 0; i < shader.Values.Length; i++)
            text.Append("#define ").Append(PropertySet.NameOf(shader.Values[i].Id)).Append(" values[").Append(i).Append(']')
                .Append(shader.Values[i].Size switch { 1 => ".x", 2 => ".xy", 3 => ".xyz", _ => "" }).Append('\n');
        foreach (var (id, standIn) in shader.Textures)
            text.Append(standIn == Shader.Cube ? "uniform samplerCube " : "uniform sampler2D ").Append(PropertySet.NameOf(id)).Append(";\n");
        return text.ToString();
    }
}

/// <summary>The compiled shaders of one graphics card.</summary>
internal sealed class SurfacePrograms(GraphicsDevice device) : IDisposable
{
    private readonly Dictionary<(Shader, SurfaceVariant), SurfaceProgram> _all = [];

    /// <summary>Compiled at the first use. A text that doesn't compile is logged and shows as the stand-in.</summary>
    public SurfaceProgram Get(Shader shader, SurfaceVariant variant)
    {
        if (_all.TryGetValue((shader, variant), out var program)) return program;
        try
        {
            program = new SurfaceProgram(device, shader, variant);
        }
        catch (InvalidOperationException e)
        {
            Log.Error(e.Message);
            program = new SurfaceProgram(device, Shader.StandIn, variant & (SurfaceVariant.Skinned | SurfaceVariant.Fading | SurfaceVariant.Quads));
        }
        return _all[(shader, variant)] = program;
    }

    public void Dispose()
    {
        foreach (var program in _all.Values) program.Program.Dispose();
        _all.Clear();
    }
}
