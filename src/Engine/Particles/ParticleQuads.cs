/*
 * Turns living particles into quads of four vertices, placed relative to the eye. ParticleRenderer
 * builds one for each fill and calls Sprites or Meshes with a span that must hold the quads it
 * announced in Collect. Sprites finds two half axes for each particle, from the view, its movement
 * or the beam, and sets the corners round its middle. Meshes transforms the whole mesh for each
 * particle into a shared buffer and then picks the triangles from it.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Engine.Graphics;

namespace Zq.Engine.Particles;

/// <summary>Makes the corners of one system's particles for one view.</summary>
internal readonly ref struct ParticleQuads
{
    /// <summary>
    /// Shared by all systems and overwritten for each particle, so two calls of Meshes must not
    /// overlap.
    /// </summary>
    private static EffectVertex[] _placed = [];

    private readonly ParticleSystem _system;
    private readonly ParticleRenderer _renderer;
    private readonly View _view;
    private readonly Matrix4x4 _object, _toEye;
    private readonly Vector3 _scale;
    private readonly bool _custom;

    public ParticleQuads(ParticleSystem system, View view)
    {
        (_system, _renderer, _view) = (system, system.Renderer, view);
        (_object, _toEye) = (system.Object.LocalToWorld, system.ToWorld);
        _toEye.Translation -= view.Eye;
        _scale = ScaleOf(_object);
        _custom = (_renderer.Streams & ParticleStreams.Custom1) != 0;
    }

    /// <summary>
    /// Lengths of the axis rows, so a mirrored axis still counts as positive.
    /// </summary>
    public static Vector3 ScaleOf(in Matrix4x4 m) => new(m.X.AsVector3().Length(), m.Y.AsVector3().Length(), m.Z.AsVector3().Length());

    public void Sprites(Span<EffectVertex> corners)
    {
        var (across, along) = Plane();
        // One normal serves all sprites of the system, stretched ones and beams included, though
        // their own planes differ.
        var normal = EffectVertex.PackNormal(Vector3.Cross(along, across));
        var beam = _renderer.BeamAxis != Vector3.Zero;
        var stretched = _renderer.Mode == ParticleMode.Stretched;
        // Halved because u and v run from the middle to an edge: size 2 at scale 3 reaches 3 to
        // each side.
        var (toEye, halfScale, growth) = (_toEye, _scale / 2, _system.SizeOverLife);
        foreach (ref readonly var particle in _system.Particles)
        {
            var middle = Vector3.Transform(particle.Position, toEye);
            var half = particle.Size * halfScale * growth.At(0, particle.Life);
            var (u, v) = (across, along);
            // A beam takes precedence over stretching, and both leave the particle's rotation
            // aside.
            if (beam) (middle, u, v) = Beam(middle, half);
            else if (stretched) (u, v) = Stretched(particle, middle);
            else if (particle.Rotation.Z != 0)
            {
                // Turns both axes within their plane: a quarter turn makes u the negative of
                // along, and v across.
                var (sin, cos) = MathF.SinCos(particle.Rotation.Z);
                (u, v) = (across * cos - along * sin, across * sin + along * cos);
            }
            u *= half.X;
            v *= half.Y;

            var (color, custom) = (ColorOf(particle), CustomOf(particle));
            var quad = corners[..4];
            quad[0].Set(middle - u - v, normal, color, new Vector2(0, 0), custom);
            quad[1].Set(middle + u - v, normal, color, new Vector2(1, 0), custom);
            quad[2].Set(middle + u + v, normal, color, new Vector2(1, 1), custom);
            quad[3].Set(middle - u + v, normal, color, new Vector2(0, 1), custom);
            corners = corners[4..];
        }
    }

    /// <summary>One quad a triangle.</summary>
    public void Meshes(Mesh mesh, Span<EffectVertex> corners)
    {
        if (_placed.Length < mesh.VertexCount) _placed = new EffectVertex[mesh.VertexCount];
        var triangles = mesh.Triangles;
        foreach (ref readonly var particle in _system.Particles)
        {
            var size = particle.Size * _system.SizeOverLife.At(0, particle.Life);
            // Size and rotation apply before the object's matrix. The translation is replaced
            // afterwards, since the position may be kept in the world and not in the object.
            var place = Scenes.SceneObject.Compose(default, Rotations.Euler(particle.Rotation), size) * _object;
            place.Translation = Vector3.Transform(particle.Position, _toEye);
            Place(mesh, place, ColorOf(particle), CustomOf(particle));

            // Quads go round the other way than meshes; their second triangle is given no area.
            var (second, third) = place.GetDeterminant() < 0 ? (2, 1) : (1, 2);
            // An incomplete triple at the end is skipped, which agrees with the division by 3 in
            // Collect.
            for (var i = 0; i + 2 < triangles.Length; i += 3)
            {
                // Indices 0, 1, 2 give the corners 0, 2, 1, 1, or 0, 1, 2, 2 when the matrix
                // mirrors.
                corners[0] = _placed[triangles[i]];
                corners[1] = _placed[triangles[i + third]];
                corners[3] = corners[2] = _placed[triangles[i + second]];
                corners = corners[4..];
            }
        }
    }

    private void Place(Mesh mesh, in Matrix4x4 place, uint color, uint custom)
    {
        var normals = (_renderer.Streams & ParticleStreams.Normal) != 0;
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            // The mesh's normals are read only if the stream asks for them; otherwise 0 is stored.
            var normal = normals ? EffectVertex.PackNormal(Ribbon.Unit(Vector3.TransformNormal(mesh.Normals[i], place), Vector3.UnitY)) : 0;
            _placed[i].Set(Vector3.Transform(mesh.Positions[i], place), normal, color, mesh.Uv[i], custom);
        }
    }

    private (Vector3 Across, Vector3 Along) Plane() => _renderer.Mode switch
    {
        ParticleMode.Horizontal => (Vector3.UnitX, Vector3.UnitZ),
        ParticleMode.Vertical => (Ribbon.Unit(_view.Right with { Y = 0 }, Vector3.UnitX), Vector3.UnitY),
        _ => (_view.Right, _view.Up),
    };

    private (Vector3 U, Vector3 V) Stretched(in Particle particle, Vector3 middle)
    {
        // The heading is in the particles' space, so it goes through their matrix; the object's Y
        // steps in when there is no movement.
        var way = Ribbon.Unit(Vector3.TransformNormal(particle.Heading, _toEye), _object.Y.AsVector3() / _scale.Y);
        return (Ribbon.Side(way, middle, _view), way * _renderer.LengthScale);
    }

    private (Vector3 Middle, Vector3 U, Vector3 V) Beam(Vector3 middle, Vector3 half)
    {
        var way = Ribbon.Unit(Vector3.TransformNormal(_renderer.BeamAxis, _object), Vector3.UnitY);
        var upright = _renderer.Mode == ParticleMode.Vertical;
        // The middle moves on by half the length, so that the beam begins at the particle: a half
        // length of 2 covers 0 to 4.
        middle += way * (upright ? half.Y : half.X);
        var side = Ribbon.Side(way, middle, _view);
        // Swapping the axes needs the minus sign, or the corners would go round the other way.
        return upright ? (middle, side, way) : (middle, way, -side);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private uint ColorOf(in Particle particle) =>
        EffectVertex.PackColor(_system.ColorOverLife is { } gradient ? particle.Color * gradient.At(particle.Life) : particle.Color);

    /// <summary>
    /// Without the stream the curves are not evaluated and every channel is full.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private uint CustomOf(in Particle particle) => _custom ? EffectVertex.PackColor(new Vector4(_system.Custom.At(default, particle.Life), 1)) : uint.MaxValue;
}
