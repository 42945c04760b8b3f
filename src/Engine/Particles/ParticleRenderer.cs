using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Particles;

public enum ParticleMode
{
    /// <summary>Faces the camera.</summary>
    Billboard,

    /// <summary>The texture's v runs along the particle's movement, without any along the object's Y.</summary>
    Stretched,

    /// <summary>Lies flat in the world.</summary>
    Horizontal,

    /// <summary>Stands upright and turns to the camera.</summary>
    Vertical,

    /// <summary>A mesh, turned with the object.</summary>
    Mesh,
}

/// <summary>What is worked out for the shader. Place, colour and texture coordinates always are.</summary>
[Flags]
public enum ParticleStreams { Position = 1, Normal = 2, Color = 4, Custom1 = 8, Uv = 16 }

/// <summary>
/// Shows the particles of the system on its object, in the order of their births. Of siblings at one place the later
/// ones lie on top. It takes no part in shadows.
/// </summary>
public sealed class ParticleRenderer : Renderer, IQuadSource
{
    private byte _rank;
    private View? _view;

    public ParticleMode Mode { get; set; }
    public ParticleStreams Streams { get; set; } = ParticleStreams.Position | ParticleStreams.Color | ParticleStreams.Uv;

    /// <summary>A stretched particle is so many times as long as its size.</summary>
    public float LengthScale { get; set; } = 1;

    public Mesh? Mesh { get; set; }

    /// <summary>
    /// Unless it is zero, sprites are beams: they reach from the particle in this direction of the object and turn only
    /// about it. Their length is their height in <see cref="ParticleMode.Vertical"/>, otherwise their width.
    /// </summary>
    public Vector3 BeamAxis { get; set; }

    internal ParticleSystem? Source { get; set; }

    /// <summary>The work that one particle makes, in sprites. All vertices of a mesh are placed, whether or not a triangle uses them.</summary>
    internal int Load => Mode == ParticleMode.Mesh && Mesh != null ? Math.Max(1, Math.Max(Mesh.Triangles.Length, Mesh.VertexCount) / 3) : 1;

    public override Bounds Bounds
    {
        get
        {
            if (Source is not { Count: > 0 } source) return new Bounds(Object.Position, default);
            var form = Mode == ParticleMode.Mesh && Mesh != null ? Mesh.Bounds.Center.Length() + Mesh.Bounds.Extents.Length()
                : BeamAxis != Vector3.Zero ? 1
                : Mode == ParticleMode.Stretched ? MathF.Max(1, LengthScale) / 2 : 0.5f;
            var scale = ParticleQuads.ScaleOf(Object.LocalToWorld);
            var margin = source.Largest * MathF.Abs(source.SizeOverLife.Max) * form * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            var reach = source.Reach.Transform(source.ToWorld);
            return reach with { Extents = reach.Extents + new Vector3(margin) };
        }
    }

    internal override void Collect(View view, SceneDrawList list)
    {
        if (view.ForShadows || Source is not { Count: > 0 } source || Material is not { Exists: true } material) return;
        var count = Mode != ParticleMode.Mesh ? source.Count : Mesh is { Exists: true } mesh ? mesh.Triangles.Length / 3 * source.Count : 0;
        _view = view;
        if (count > 0) list.AddQuads(this, count, material, Overrides, view.DepthOf(Object.Position - view.Eye), _rank);
    }

    void IQuadSource.Fill(Span<EffectVertex> corners)
    {
        var quads = new ParticleQuads(Source!, _view!);
        if (Mode == ParticleMode.Mesh) quads.Meshes(Mesh!, corners);
        else quads.Sprites(corners);
    }

    protected internal override void OnCreated() => _rank = (byte)Math.Min(Object.Parent?.Children.Count ?? 0, byte.MaxValue);

    protected internal override void OnCloned(CloneMap map)
    {
        base.OnCloned(map);
        Source = map.Of(Source);
    }
}
