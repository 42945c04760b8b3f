using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Audio;

/// <summary>
/// Something that sounds, in the world or flat. It keeps its own clock, so that it plays on (and ends) in
/// silence where there is no device or when louder ones have taken all voices.
/// </summary>
public sealed class AudioSource : Component, ILiveItem
{
    private double _offset, _since;
    private bool _playing;

    int ILiveItem.LiveSlot { get; set; } = -1;

    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>Silent, but playing on.</summary>
    public bool Muted { get; set; }

    public bool Loop { get; set; }

    /// <summary>Heard from its object's place; otherwise the same everywhere.</summary>
    public bool Positional { get; set; }

    /// <summary>Up to here at full volume, then falling evenly to nothing at <see cref="MaxDistance"/>.</summary>
    public float MinDistance { get; set; } = 1;
    public float MaxDistance { get; set; } = 500;

    public float Pitch
    {
        get;
        set
        {
            if (value == field) return;
            if (_playing) (_offset, _since) = (Position, Time.RealNow);
            field = value;
        }
    } = 1;

    /// <summary>Seconds within the clip.</summary>
    public double Position
    {
        get
        {
            if (Clip == null) return 0;
            var at = _playing ? _offset + (Time.RealNow - _since) * Pitch : _offset;
            return Loop && Clip.Length > 0 ? at % Clip.Length : Math.Min(at, Clip.Length);
        }
        set
        {
            (_offset, _since) = (Math.Max(0, value), Time.RealNow);
            Serial++;
        }
    }

    public bool IsPlaying => _playing && Clip is { Exists: true } && (Loop || Position < Clip.Length);

    /// <summary>Counts the jumps: a voice that plays an older one starts anew.</summary>
    internal int Serial { get; private set; }

    internal Voice? Voice;

    /// <summary>From the start, or from where <see cref="Position"/> was set while it was silent.</summary>
    public void Play()
    {
        if (IsPlaying || Position >= Clip?.Length) _offset = 0;
        _since = Time.RealNow;
        _playing = true;
        Serial++;
    }

    public void Stop()
    {
        _playing = false;
        _offset = 0;
        Serial++;
    }

    /// <summary>Plays a clip once at a place and cleans up after itself.</summary>
    public static AudioSource PlayOnce(SoundClip clip, Vector3 at, float volume, float minDistance, float maxDistance, Scene? scene = null)
    {
        var o = new SceneObject(clip.Name, null, scene) { LocalPosition = at };
        var source = o.Add<AudioSource>();
        (source.Clip, source.Volume, source.Positional, source.MinDistance, source.MaxDistance) = (clip, volume, true, minDistance, maxDistance);
        source.Play();
        o.Add<EndWithSound>();
        return source;
    }

    /// <summary>Plays a clip once at an offset from an object, follows it, and ends with it at the latest.</summary>
    public static AudioSource PlayOnce(SoundClip clip, SceneObject follow, Vector3 offset, float volume, float minDistance, float maxDistance)
    {
        var source = PlayOnce(clip, offset, volume, minDistance, maxDistance, follow.Scene);
        source.Object.SetParent(follow);
        return source;
    }

    /// <summary>Plays a clip once with this source's place and settings, over whatever it plays already.</summary>
    public AudioSource PlayOver(SoundClip clip, float volume = 1)
    {
        var source = PlayOnce(clip, Object, default, Volume * volume, MinDistance, MaxDistance);
        (source.Positional, source.Muted, source.Pitch) = (Positional, Muted, Pitch);
        return source;
    }

    /// <summary>Its loudness at the listener.</summary>
    internal float LoudnessAt(Vector3 listener)
    {
        if (Muted || Volume <= 0 || !IsPlaying) return 0;
        if (!Positional) return Volume;
        var distance = Vector3.Distance(Object.Position, listener);
        return Volume * Math.Clamp(1 - (distance - MinDistance) / MathF.Max(1e-3f, MaxDistance - MinDistance), 0, 1);
    }

    protected internal override void OnEnabled() => Scene.Sounds.Add(this);

    protected internal override void OnDisabled()
    {
        Stop();
        Scene.Sounds.Remove(this);
        Voice?.Release();
    }

    protected internal override void OnCloned(CloneMap map)
    {
        ((ILiveItem)this).LiveSlot = -1;
        Voice = null;
        _playing = false;
    }
}

internal sealed class EndWithSound : Component, IUpdate
{
    public void Update()
    {
        if (Object.Get<AudioSource>() is not { IsPlaying: true }) Object.Destroy();
    }
}
