/*
 * Ties one OpenAL source to at most one AudioSource at a time. Take only records the user; Follow,
 * which needs one, sends its settings and calls Begin when its Serial has changed. Clips in memory
 * play from a buffer, streamed ones through a SoundStream fed on another thread.
 */
using System.Numerics;

namespace Zq.Engine.Audio;

/// <summary>One of the device's sources, lent to the component that is heard best.</summary>
internal sealed class Voice(uint name)
{
    private int _serial;
    private SoundStream? _stream;

    public readonly uint Name = name;
    public AudioSource? User { get; private set; }

    public void Take(AudioSource user)
    {
        User = user;
        user.Voice = this;
        // Makes the next Follow begin the sound.
        _serial = -1;
    }

    public void Release()
    {
        if (User == null) return;
        Silence();
        User.Voice = null;
        User = null;
    }

    /// <summary>Brings the device up to what the component asks for; <paramref name="place"/> is as the listener sees it.</summary>
    public void Follow(AudioOutput output, Vector3 place)
    {
        var user = User!;
        if (_serial != user.Serial) Begin(output, user);
        OpenAl.Set(Name, OpenAl.Gain, user.Volume);
        OpenAl.Set(Name, OpenAl.Pitch, Math.Clamp(user.Pitch, 0.01f, 8));
        if (!user.Positional) return;
        OpenAl.Set(Name, OpenAl.Position, place.X, place.Y, -place.Z);   // the device looks along −z
        OpenAl.Set(Name, OpenAl.ReferenceDistance, user.MinDistance);
        // Keeps the range above zero, since the linear model divides by it: 5 and 5 become 5 and
        // 5.001.
        OpenAl.Set(Name, OpenAl.MaxDistance, MathF.Max(user.MaxDistance, user.MinDistance + 1e-3f));
    }

    private void Begin(AudioOutput output, AudioSource user)
    {
        Silence();
        _serial = user.Serial;
        OpenAl.Set(Name, OpenAl.SourceRelative, 1);
        OpenAl.Set(Name, OpenAl.RolloffFactor, user.Positional ? 1f : 0);
        OpenAl.Set(Name, OpenAl.Position, 0, 0, 0);
        if (user.Clip!.Streamed)
        {
            // A looping source reports no buffers as processed, so the stream could drop none; its
            // decoder loops instead.
            OpenAl.Set(Name, OpenAl.Looping, 0);
            _stream = output.Streams.Start(Name, user.Clip, user.Position, user.Loop, user.Positional);
            return;
        }
        OpenAl.Set(Name, OpenAl.Buffer, (int)output.BufferOf(user.Clip, user.Positional));
        OpenAl.Set(Name, OpenAl.Looping, user.Loop ? 1 : 0);
        OpenAl.Set(Name, OpenAl.SecondOffset, (float)user.Position);
        OpenAl.Play(Name);
    }

    private void Silence()
    {
        // The stream goes first, so that it queues nothing more; the buffer can only be detached
        // once the source has stopped.
        _stream?.Stop();
        _stream = null;
        OpenAl.Stop(Name);
        OpenAl.Set(Name, OpenAl.Buffer, 0);
    }
}
