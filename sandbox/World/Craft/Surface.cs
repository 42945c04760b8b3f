using System.IO.Compression;
using System.Numerics;

namespace Zq.Sandbox.World.Craft;

/// <summary>A painted material: its picture, how many units the picture covers, and how it is drawn.</summary>
public sealed class Surface
{
    public readonly string Name;
    public readonly float Span;
    public bool TwoSided { get; init; }
    public float Cutoff { get; init; }
    public bool Glow { get; init; }
    public Vector2 Pan { get; init; }
    /// <summary>Nothing to bump into: leaves, light, cloth.</summary>
    public bool Airy { get; init; }

    private readonly Lazy<Picture> _picture;
    private readonly Lazy<byte[]> _png;

    public Surface(string name, float span, Func<Picture> paint)
    {
        Name = name;
        Span = span;
        _picture = new(paint);
        _png = new(() => Picture.ToPng(CompressionLevel.Optimal));
    }

    public Picture Picture => _picture.Value;
    public byte[] Png => _png.Value;

    /// <summary>The material for a file, its picture included.</summary>
    public GlbMaterial ToMaterial(GlbWriter glb) =>
        new(Name, glb.Image(Name, Png)) { TwoSided = TwoSided, Cutoff = Cutoff, Glow = Glow, Pan = Pan };
}
