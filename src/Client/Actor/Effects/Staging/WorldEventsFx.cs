/*
 * Answers two events of the session, which Init subscribes to and OnDestroyed lets go. A sound is
 * started as soon as it is asked for. A quake is merely noted, with its end, length and strength,
 * and AfterUpdate turns these into a fading shake in each frame.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.World.Coords;

namespace Zq.Actor.Effects;

/// <summary>Plays the sounds that the server asks for, and shakes the camera when the earth quakes near it.</summary>
public sealed class WorldEventsFx : CameraEffect, IAfterUpdate
{
    private const float SoundRadius = 200, QuakeReach = 4000, ShortestQuake = 0.3f;

    private GameSession? _s;
    private SkillSounds? _snd;
    private double _quakeUntil;
    private float _quakeLen, _quakeAmp;
    /// <summary>
    /// Whether the last frame shook; it allows one more call with a zero offset, so the camera
    /// doesn't stay displaced.
    /// </summary>
    private bool _shaken;

    public static bool On { get; set; } = true;

    public override int Order => FrameOrder.Shake;

    public void Init(GameSession session, ActorDirector? director)
    {
        (_s, Dir) = (session, director);
        session.Events.Sound += OnSound;
        session.Events.Quake += OnQuake;
    }

    public void OnSound(string file, int objectId, int x, int y, int z)
    {
        if (!On || string.IsNullOrEmpty(file)) return;
        // Searched for at the first sound, and again once the one found no longer exists.
        if (_snd is not { Exists: true }) _snd = Scene.Roots.SelectMany(root => root.GetInChildren<SkillSounds>()).FirstOrDefault();
        // The actor's place goes first, then the given point, then the camera's; x and y both 0
        // count as no point, whatever z is.
        var point = objectId != 0 && ViewOf(objectId) is { } view ? view.ViewPos
            : x != 0 || y != 0 ? WorldCoords.ToScene(x, y, z)
            : Camera?.Object.Position ?? default;
        _snd?.Spawn(file, point, follow: null, SkillSounds.FullVolume, SoundRadius);
    }

    public void OnQuake(int x, int y, int z, int intensity, float seconds)
    {
        if (!On || Camera is not { } camera || Vector3.Distance(camera.Object.Position, WorldCoords.ToScene(x, y, z)) > QuakeReach) return;
        _quakeLen = MathF.Max(ShortestQuake, seconds);
        _quakeUntil = Time.Now + _quakeLen;
        // An intensity of 10 gives 6, and anything from 50 up gives 30.
        _quakeAmp = 0.6f * Math.Clamp(intensity, 1, 50);
    }

    public void AfterUpdate()
    {
        var left = MathF.Max(0, (float)(_quakeUntil - Time.Now));
        if (left == 0 && !_shaken) return;
        _shaken = left > 0;
        // The shake dies down evenly: with strength 6 and half the time left, each axis moves by
        // at most 3. Without a quake the method has returned by now, so _quakeLen isn't zero.
        Owner?.Shake(new Vector3(Jolt(), Jolt(), Jolt()) * _quakeAmp * left / _quakeLen);
    }

    /// <summary>
    /// From -1 up to, but not including, 1.
    /// </summary>
    private static float Jolt() => 2 * Random.Shared.NextSingle() - 1;

    protected override void OnDestroyed()
    {
        _s?.Events.Sound -= OnSound;
        _s?.Events.Quake -= OnQuake;
    }
}
