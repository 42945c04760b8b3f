using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>A shader with values for its properties. What was never set has the shader's default.</summary>
public sealed class Material : PropertySet, IDisposable
{
    public static readonly int MainTextureId = Id("_MainTex");
    public static readonly int ColorId = Id("_Color");

    private int _queue = -1;

    /// <summary>What the renderer has worked out from the values.</summary>
    internal SurfaceValues? Surface;

    public Material(Shader shader, string name = "")
    {
        Shader = shader;
        Name = name;
    }

    /// <summary>An unknown shader is logged and shows as the stand-in.</summary>
    public Material(string shader, string name = "") : this(Shader.FindOrStandIn(shader), name) { }

    public string Name { get; set; }
    public Shader Shader { get; }

    /// <summary>False once it was disposed; what still uses it is not drawn.</summary>
    public bool Exists { get; private set; } = true;

    /// <summary>Lower ones are drawn first; from <see cref="RenderQueue.Transparent"/> on sorted back to front.</summary>
    public int Queue { get => _queue >= 0 ? _queue : Shader.Queue; set => _queue = value; }

    public Texture? MainTexture { get => GetTexture(MainTextureId); set => SetTexture(MainTextureId, value); }

    public Color Color
    {
        get
        {
            var c = GetVector(ColorId);
            return new Color(c.X, c.Y, c.Z, c.W);
        }
        set => SetVector(ColorId, new Vector4(value.R, value.G, value.B, value.A));
    }

    /// <summary>Whether the shader knows the property.</summary>
    public bool Has(string name) => Shader.Has(Id(name));

    public override Vector4 GetVector(int id) => TryGet(id, out var value) ? value : Shader.Default(id);

    public Material Copy()
    {
        var copy = new Material(Shader, Name) { _queue = _queue };
        copy.CopyValues(this);
        return copy;
    }

    /// <summary>Its textures are not its own and stay.</summary>
    public void Dispose() => Exists = false;

    public override string ToString() => $"{Name} ({Shader.Name})";
}

public static class RenderQueue
{
    public const int Solid = 2000, CutOut = 2450, Transparent = 3000;
}
