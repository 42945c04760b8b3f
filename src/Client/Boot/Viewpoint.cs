using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Boot;

/// <summary>The camera and the sun that every screen starts with, and the directions that they look in.</summary>
internal static class Viewpoint
{
    public static Camera Camera() => First<Camera>() ?? new SceneObject("Camera").Add<Camera>();

    public static SunLight Sun(float pitch, float yaw)
    {
        var sun = First<SunLight>() ?? new SceneObject("Sun").Add<SunLight>();
        sun.Object.Rotation = Turn(pitch, yaw);
        return sun;
    }

    /// <summary>Degrees: pitch downwards, then yaw about the up axis.</summary>
    public static Quaternion Turn(float pitch, float yaw) => Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), 0);

    public static Vector3 Forward(float pitch, float yaw) => Vector3.Transform(Vector3.UnitZ, Turn(pitch, yaw));

    /// <summary>The upright rotation that looks along a direction.</summary>
    public static Quaternion Towards(Vector3 direction) => Quaternion.CreateFromYawPitchRoll(
        MathF.Atan2(direction.X, direction.Z), -MathF.Atan2(direction.Y, MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z)), 0);

    public static void LookAt(this Camera camera, Vector3 from, Vector3 at)
    {
        camera.Object.Position = from;
        if (at != from) camera.Object.Rotation = Towards(at - from);
    }

    private static T? First<T>() where T : class
    {
        foreach (var root in Scene.Current.Roots)
            if (root.GetInChildren<T>() is [var found, ..]) return found;
        return null;
    }
}
