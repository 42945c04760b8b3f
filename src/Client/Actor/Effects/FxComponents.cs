using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

/// <summary>Ends a copy of an effect: no more emission from <see cref="StopAt"/> on, and gone <see cref="After"/> seconds later.</summary>
public sealed class FxLife : Component, IUpdate
{
    private double? _goneAt;

    public double StopAt { get; set; }
    public float After { get; set; } = 1;

    /// <summary>The effect whose count of live copies this one is part of.</summary>
    public string Proto { get; set; } = "";

    /// <summary>Where its emitters go at its end; null when they end with it.</summary>
    internal SceneObject? Shelf { get; set; }

    public void StopNow()
    {
        StopAt = Time.Now;
        Update();
    }

    public void Update()
    {
        if (Time.Now >= _goneAt) FxLibrary.Kill(Object);
        else if (_goneAt == null && Time.Now >= StopAt) EndEmission();
    }

    private void EndEmission()
    {
        _goneAt = Time.Now + After;
        ParticleSystem.ForAll(Object, static system => system.Stop());
        Object.Get<FxFollow>()?.Enabled = false;
        if (Shelf == null) Object.Destroy(After);   // also when it hangs on something inactive
    }

    protected override void OnDestroyed() => FxLibrary.Released(Proto);
}

/// <summary>Flies a copy from one place to another and kills it there.</summary>
public sealed class FxMove : Component, IAfterUpdate
{
    private double _t0 = -1;

    public Vector3 From { get; set; }
    public Vector3 To { get; set; }

    /// <summary>As long as it exists, <see cref="To"/> follows it.</summary>
    public SceneObject? Target { get; set; }
    public Vector3 TargetOffset { get; set; }

    public float Duration { get; set; } = 0.4f;
    public Action? OnArrive { get; set; }

    public void AfterUpdate()
    {
        if (_t0 < 0) _t0 = Time.Now;
        if (Target is { Exists: true }) To = Target.Position + TargetOffset;
        var done = Duration > 0.001f ? (float)Math.Clamp((Time.Now - _t0) / Duration, 0, 1) : 1;
        var way = To - From;
        if (way.LengthSquared() > 0.01f) Object.Rotation = Rotations.Towards(way);
        Object.Position = From + way * done;
        if (done < 1) return;

        Enabled = false;
        OnArrive?.Invoke();
        FxLibrary.Kill(Object);
    }
}

/// <summary>Keeps a copy at an offset, in the world's directions, from something that moves. It is not turned.</summary>
public sealed class FxFollow : Component, IAfterUpdate
{
    public SceneObject? Target { get; set; }
    public Vector3 Offset { get; set; }

    /// <summary>From where the copy is now.</summary>
    public static void Attach(SceneObject copy, SceneObject target)
    {
        var follow = copy.Add<FxFollow>();
        (follow.Target, follow.Offset) = (target, copy.Position - target.Position);
    }

    public void AfterUpdate()
    {
        if (Target is { Exists: true }) Object.Position = Target.Position + Offset;
    }
}

/// <summary>Which entry of its effect's definition an emitter was built from.</summary>
public sealed class FxEmitterTag : Component
{
    public int Index { get; set; } = -1;
}
