using System.Numerics;

namespace Zq.Engine.Particles;

/// <summary>One particle, with what it drew at its birth.</summary>
public struct Particle
{
    /// <summary>In the space of its system: see <see cref="ParticleSystem.ToWorld"/>.</summary>
    public Vector3 Position;

    /// <summary>From 0 at its birth to 1 at its end.</summary>
    public float Life;

    /// <summary>What start speed and forces have given it.</summary>
    internal Vector3 Velocity;

    /// <summary>One over its lifetime.</summary>
    internal float Pace;

    internal Vector3 Linear;
    internal float Radial;

    /// <summary>All its movement of the last step, a second.</summary>
    public Vector3 Heading;

    /// <summary>At birth; the system's curve and gradient come on top.</summary>
    public Vector3 Size;
    public Vector4 Color;

    public Vector3 Rotation;
    internal Vector3 Spin, Orbit;
}

/// <summary>Quick random numbers from 0 to below 1.</summary>
internal struct Dice()
{
    private uint _x = (uint)Random.Shared.Next() | 1;

    public float Next()
    {
        _x ^= _x << 13;
        _x ^= _x >> 17;
        _x ^= _x << 5;
        return (_x >> 8) / 16777216f;
    }

    public Vector3 Three() => new(Next(), Next(), Next());
}
