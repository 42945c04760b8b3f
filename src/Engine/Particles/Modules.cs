using System.Numerics;

namespace Zq.Engine.Particles;

// The settings of a particle system. They are values: a clone has its own and may change them at any time.
// Lengths, velocities and forces are those of the system's object and grow with its scale; angles are radians.

public enum ParticleSpace
{
    /// <summary>Particles follow the object.</summary>
    Local,

    /// <summary>The object's movement concerns only where they are born.</summary>
    World,
}

public struct MainModule()
{
    public bool Loop = true;

    /// <summary>Starts anew whenever the system becomes active.</summary>
    public bool PlayOnAwake = true;

    /// <summary>Seconds of emission after the delay, unless it loops.</summary>
    public float Duration = 1;

    public ParticleValue Delay, Lifetime = 1;

    /// <summary>In the direction that the shape gives.</summary>
    public ParticleValue Speed;

    /// <summary>Without it the X of <see cref="Size"/> counts for all axes.</summary>
    public bool SizePerAxis;

    /// <summary>One chance is drawn for all three, so that particles keep their form.</summary>
    public ParticleAxes Size = ParticleAxes.All(1);

    /// <summary>Without it only the Z of <see cref="Rotation"/> counts.</summary>
    public bool RotationPerAxis;
    public ParticleAxes Rotation;

    /// <summary>Each particle gets a mixture of the two.</summary>
    public Color ColorMin = Color.White, ColorMax = Color.White;

    /// <summary>Times 9.81 units a second squared, downwards in the world.</summary>
    public float Gravity;

    public int MaxParticles = 1000;
    public ParticleSpace Space;
}

public struct EmissionModule()
{
    public bool Enabled = true;

    /// <summary>Particles a second.</summary>
    public float Rate;

    /// <summary>So many at once when the delay is over.</summary>
    public int Burst;
}

public struct VelocityModule()
{
    public bool Enabled;
    public ParticleAxes Linear;

    /// <summary>Away from the centre.</summary>
    public ParticleValue Radial;

    /// <summary>Radians a second round the axes through the centre.</summary>
    public ParticleAxes Orbital;

    /// <summary>The centre of both.</summary>
    public Vector3 OrbitalOffset;

    /// <summary>On all movement but the orbit.</summary>
    public ParticleValue SpeedModifier = 1;
}

public struct ForceModule
{
    public bool Enabled;
    public Vector3 Acceleration;
}

public struct SpinModule
{
    public bool Enabled;

    /// <summary>Without it only the Z of <see cref="Speed"/> counts.</summary>
    public bool PerAxis;
    public ParticleAxes Speed;
}
