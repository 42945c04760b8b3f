using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

/// <summary>Shows or plays something at characters, unless they are too far from the camera for anybody to notice.</summary>
public abstract class EffectPlayer(float maxDistance) : Component
{
    /// <summary>Far above a siege; what a server asks for beyond them is left out.</summary>
    private protected const int MostPlaying = 1000, MostWaiting = 4000;

    /// <summary>Seconds. The next cast may be heard of this much before the last one's hit time is over: the line and the frames delay either.</summary>
    private protected const float Early = 0.3f;

    private protected ActorDirector? _dir;
    private readonly List<SceneObject> _playing = [];

    public float MaxDistance { get; set; } = maxDistance;

    /// <summary>Without one the scene's main camera counts; without any everything is near.</summary>
    public Camera? Cam { get; set; }

    public bool Near(Vector3 point) =>
        (Cam is { Exists: true } ? Cam : Scene.MainCamera) is not { } camera
            || Vector3.DistanceSquared(camera.Object.Position, point) <= MaxDistance * MaxDistance;

    /// <summary>Whether one more may be <see cref="Started"/>.</summary>
    private protected bool HasRoom() => _playing.Count < MostPlaying || _playing.RemoveAll(static o => !o.Exists) > 0;

    private protected SceneObject? Started(SceneObject? o)
    {
        if (o != null) _playing.Add(o);
        return o;
    }

    private protected ActorView? ViewOf(int objectId) => _dir?.ViewOf(objectId) is { Exists: true } view ? view : null;
}
