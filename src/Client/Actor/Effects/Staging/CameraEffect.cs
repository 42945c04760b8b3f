using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Actor.Effects;

/// <summary>Moves the camera after the controls have placed it.</summary>
public abstract class CameraEffect : Component
{
    /// <summary>Without one the scene's main camera counts.</summary>
    public Camera? Cam { get; set; }

    /// <summary>Says who places that camera.</summary>
    public CameraOwner? Owner
    {
        get => field ??= Camera is { } camera ? new CameraOwner(camera) : null;
        set;
    }

    public ActorDirector? Dir { get; set; }

    /// <summary>Whether something else hides the world; what is there to be watched stands still meanwhile.</summary>
    public Func<bool>? Covered { get; set; }

    private protected Camera? Camera => Cam is { Exists: true } ? Cam : Scene.MainCamera;
    private protected static Rect WholeScreen => new(0, 0, Gui.ScreenWidth, Gui.ScreenHeight);
    private protected static float BarHeight => 0.11f * Gui.ScreenHeight;

    private protected ActorView? ViewOf(int objectId) => Dir?.ViewOf(objectId) is { Exists: true } view ? view : null;

    /// <summary>Degrees about the up axis; 0 for a direction straight up or down.</summary>
    private protected static float HeadingOf(Vector3 facing) =>
        facing.X * facing.X + facing.Z * facing.Z < 1e-4f ? 0 : float.RadiansToDegrees(MathF.Atan2(facing.X, facing.Z));

    private protected static void DrawBars()
    {
        Gui.Fill(new Rect(0, 0, Gui.ScreenWidth, BarHeight), Color.Black);
        Gui.Fill(new Rect(0, Gui.ScreenHeight - BarHeight, Gui.ScreenWidth, BarHeight), Color.Black);
    }
}
