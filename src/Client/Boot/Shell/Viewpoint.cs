using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Boot;

/// <summary>The camera and the sun that every screen starts with.</summary>
internal static class Viewpoint
{
    /// <summary>What a pixel of the mouse's movement counts where a drag turns a test screen's camera.</summary>
    public const float MouseAxis = 0.05f;

    public static Camera Camera() => First<Camera>() ?? new SceneObject("Camera").Add<Camera>();

    public static SunLight Sun(float pitch, float yaw)
    {
        var sun = First<SunLight>() ?? new SceneObject("Sun").Add<SunLight>();
        sun.Object.Rotation = Rotations.Turn(pitch, yaw);
        return sun;
    }

    private static T? First<T>() where T : class
    {
        foreach (var root in Scene.Current.Roots)
            if (root.GetInChildren<T>() is [var found, ..]) return found;
        return null;
    }
}
