/*
 * Moves a system's particles through one step in the space that holds them. The constructor brings
 * the emitter's axes, forces and centre into that space once; WayOf and PlaceOf do the same for
 * births. Advance moves a span and packs the survivors to its front. One instance serves the whole
 * step, first for the living, then for each newborn by its own age, so Reach takes in both.
 */
using System.Numerics;

namespace Zq.Engine.Particles;

/// <summary>The laws that the particles of one system follow in one step, brought into the space in which they are kept.</summary>
internal struct ParticleMotion
{
    private const float Gravity = 9.81f;

    /// <summary>
    /// In local space these keep unit axes and a zero origin, so WayOf and PlaceOf give back what
    /// they get.
    /// </summary>
    private readonly Vector3 _x = Vector3.UnitX, _y = Vector3.UnitY, _z = Vector3.UnitZ, _origin;    // the emitter's
    private readonly Vector3 _acceleration, _centre;
    private readonly float _drag, _scale = 1;
    private readonly ParticleValue _modifier = 1;
    private readonly bool _steered;
    private Vector3 _min = new(float.MaxValue), _max = new(float.MinValue);

    public ParticleMotion(ParticleSystem system, in Matrix4x4 world, Vector3 anchor)
    {
        var inWorld = system.Main.Space == ParticleSpace.World;
        if (inWorld)
        {
            (_x, _y, _z, _origin) = (world.X.AsVector3(), world.Y.AsVector3(), world.Z.AsVector3(), world.Translation - anchor);
            // The X axis stands for the scale of all three; the floor keeps the division in Orbit
            // finite.
            _scale = MathF.Max(_x.Length(), 1e-6f);
        }
        if (system.Force.Enabled) _acceleration = WayOf(system.Force.Acceleration);
        if (system.Main.Gravity != 0)
        {
            var fall = new Vector3(0, -Gravity * system.Main.Gravity, 0);
            // Gravity belongs to the world: under an object of scale 2, 9.81 becomes 4.905 here.
            _acceleration += inWorld ? fall : Vector3.TransformNormal(fall, system.Object.WorldToLocal);
        }
        _drag = system.Drag;
        _steered = system.Velocity.Enabled;
        if (_steered) (_centre, _modifier) = (PlaceOf(system.Velocity.OrbitalOffset), system.Velocity.SpeedModifier);
    }

    /// <summary>Round all that were advanced.</summary>
    public readonly Bounds Reach => Bounds.Between(_min, _max);

    public readonly Vector3 WayOf(Vector3 local) => _x * local.X + _y * local.Y + _z * local.Z;

    public readonly Vector3 PlaceOf(Vector3 local) => _origin + WayOf(local);

    /// <summary>Gives the number of those that live on; they are at the front, still in the order of their births.</summary>
    public int Advance(Span<Particle> particles, float seconds)
    {
        var (min, max) = (_min, _max);
        var gain = _acceleration * seconds;
        var kept = _drag > 0 ? MathF.Exp(-_drag * seconds) : 1;
        var count = 0;
        for (var i = 0; i < particles.Length; i++)
        {
            ref var particle = ref particles[i];
            particle.Life += particle.Pace * seconds;
            // Negated so that a life of NaN ends the particle too.
            if (!(particle.Life < 1)) continue;

            var heading = particle.Velocity = (particle.Velocity + gain) * kept;
            if (_steered)
            {
                (particle.Linear, particle.Radial) = (particle.Linear * kept, particle.Radial * kept);
                heading += WayOf(particle.Linear);
                if (particle.Radial != 0) heading += Radial(particle, seconds);
                // Changes only the heading, not the stored velocity, or the modifier would pile up
                // from step to step.
                heading *= _modifier.At(0, particle.Life);
            }
            particle.Heading = heading;
            particle.Position += heading * seconds;
            particle.Rotation += particle.Spin * seconds;
            if (_steered && particle.Orbit != Vector3.Zero) Orbit(ref particle, seconds);

            min = Vector3.MinNative(min, particle.Position);
            max = Vector3.MaxNative(max, particle.Position);
            // The count never passes i, so no particle is overwritten before it has been read.
            if (count != i) particles[count] = particle;
            count++;
        }
        (_min, _max) = (min, max);
        return count;
    }

    /// <summary>One that is drawn in stays at the centre instead of swinging through it.</summary>
    private readonly Vector3 Radial(in Particle particle, float seconds)
    {
        var away = particle.Position - _centre;
        var distance = away.Length();
        // Inward speed is capped at what reaches the centre in this step: 2 away with 0.5 seconds
        // gives at most 4 a second.
        return distance < 1e-4f ? default : away * (MathF.Max(particle.Radial * _scale, -distance / seconds) / distance);
    }

    /// <summary>A true turn: steps along the tangent would widen the circle.</summary>
    private readonly void Orbit(ref Particle particle, float seconds)
    {
        // WayOf brings the scale in; dividing it out leaves radians a second.
        var spin = WayOf(particle.Orbit) / _scale;
        var speed = spin.Length();
        if (speed < 1e-6f) return;
        var arm = Vector3.Transform(particle.Position - _centre, Quaternion.CreateFromAxisAngle(spin / speed, speed * seconds));
        particle.Position = _centre + arm;
        // Adds the turn's tangential velocity, so that stretched sprites follow the orbit too.
        particle.Heading += Vector3.Cross(spin, arm);
    }
}
