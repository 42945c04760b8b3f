using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Actor.Effects;

/// <summary>What whoever borrows the camera has to give back.</summary>
/// <param name="Fov">Degrees.</param>
internal readonly record struct CameraPose(Vector3 Position, Quaternion Rotation, float Fov)
{
    /// <summary>What a camera looks at that has nobody to look at.</summary>
    public Vector3 Ahead => Position + Vector3.Transform(300 * Vector3.UnitZ, Rotation);

    public static CameraPose Of(Camera camera) => new(camera.Object.Position, camera.Object.Rotation, camera.FieldOfView);

    /// <summary>On the way to a goal, slow at both ends. The field of view stays.</summary>
    public CameraPose Glide(Vector3 position, Quaternion rotation, float share)
    {
        var t = Math.Clamp(share, 0, 1);
        var eased = t * t * (3 - 2 * t);
        return new(Vector3.Lerp(Position, position, eased), Quaternion.Slerp(Rotation, rotation, eased), Fov);
    }

    public void ApplyTo(Camera camera) => (camera.Object.Position, camera.Object.Rotation, camera.FieldOfView) = (Position, Rotation, Fov);
}
