using System.Numerics;

namespace Zq.Engine;

/// <summary>Upright rotations from angles and directions.</summary>
public static class Rotations
{
    /// <summary>Degrees: pitch downwards, then yaw about the up axis.</summary>
    public static Quaternion Turn(float pitch, float yaw) => Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), 0);

    /// <summary>Radians: about Z first, then X, then Y.</summary>
    public static Quaternion Euler(Vector3 angles) => Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);

    public static Vector3 Forward(float pitch, float yaw) => Vector3.Transform(Vector3.UnitZ, Turn(pitch, yaw));

    /// <summary>The upright rotation that looks along a direction.</summary>
    public static Quaternion Towards(Vector3 direction) => Quaternion.CreateFromYawPitchRoll(
        MathF.Atan2(direction.X, direction.Z), -MathF.Atan2(direction.Y, MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z)), 0);
}
