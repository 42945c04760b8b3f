using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

/// <summary>Shows or plays something at characters, unless they are too far from the camera for anybody to notice.</summary>
public abstract class EffectPlayer(float maxDistance) : Component
{
    private protected ActorDirector? _dir;

    public float MaxDistance { get; set; } = maxDistance;

    /// <summary>Without one the scene's main camera counts; without any everything is near.</summary>
    public Camera? Cam { get; set; }

    public bool Near(Vector3 point) =>
        (Cam is { Exists: true } ? Cam : Scene.MainCamera) is not { } camera || Vector3.DistanceSquared(camera.Object.Position, point) <= MaxDistance * MaxDistance;

    private protected ActorView? ViewOf(int objectId) => _dir?.ViewOf(objectId) is { Exists: true } view ? view : null;
}
