using Zq.Engine.Basics;

namespace Zq.Engine.Audio;

/// <summary>
/// Decodes one file ahead of what is heard, a quarter of a second at a time. The gate guards the device's source and is
/// never held while decoding, so <see cref="Stop"/> doesn't wait for a decoder.
/// </summary>
internal sealed class SoundStream(uint source, SoundClip clip, double start, bool loop, bool mono) : IDisposable
{
    private const int Ahead = 4;

    /// <summary>Portions in one turn: a stream that starts far into its file must not starve the others.</summary>
    private const int MostPortions = 16;

    private readonly Lock _gate = new();
    private readonly OggDecoder _decoder = new(clip, start, loop);
    private readonly int _channels = mono ? 1 : clip.Channels;
    private readonly float[] _read = new float[clip.Rate / 4 * clip.Channels];
    private readonly short[] _write = new short[clip.Rate / 4 * clip.Channels];
    private int _queued;
    private volatile bool _stopped;

    /// <summary>It wants its next turn at once.</summary>
    public bool Hungry => !_stopped && !_decoder.Ended && _queued < Ahead;

    /// <summary>Refills what has been heard; false when the stream is over.</summary>
    public bool Feed()
    {
        try
        {
            DropHeard();
            for (var i = 0; i < MostPortions && Hungry; i++)
                if (_decoder.Read(_read) is > 0 and var count) Queue(count / clip.Channels);
            return KeepPlaying();
        }
        catch (Exception e)
        {
            Log.Failure($"sound {clip.Name}", e);
            return false;
        }
    }

    /// <summary>After this the stream touches the device's source no more.</summary>
    public void Stop()
    {
        lock (_gate)
        {
            if (_stopped) return;
            _stopped = true;
            OpenAl.Stop(source);
            Unqueue(_queued);
        }
    }

    /// <summary>Closes the file; on the thread that feeds.</summary>
    public void Dispose() => _decoder.Dispose();

    private void DropHeard()
    {
        lock (_gate)
        {
            if (_stopped) return;
            OpenAl.Get(source, OpenAl.BuffersProcessed, out var heard);
            Unqueue(heard);
        }
    }

    private void Unqueue(int count)
    {
        for (; count > 0; count--, _queued--)
        {
            OpenAl.Unqueue(source, 1, out var old);
            OpenAl.DeleteBuffers(1, old);
        }
    }

    private void Queue(int frames)
    {
        var mixed = _channels < clip.Channels;
        for (var i = 0; i < frames * _channels; i++) _write[i] = SoundClip.ToShort(mixed ? (_read[2 * i] + _read[2 * i + 1]) / 2 : _read[i]);
        lock (_gate)
        {
            if (_stopped) return;
            OpenAl.GenBuffers(1, out var buffer);
            OpenAl.Fill(buffer, _channels == 1 ? OpenAl.Mono16 : OpenAl.Stereo16, _write, frames * _channels * 2, clip.Rate);
            OpenAl.Queue(source, 1, buffer);
            _queued++;
        }
    }

    private bool KeepPlaying()
    {
        lock (_gate)
        {
            if (_stopped) return false;
            OpenAl.Get(source, OpenAl.SourceState, out var state);
            if (state != OpenAl.Playing && _queued > 0) OpenAl.Play(source);
            return !_decoder.Ended || _queued > 0;
        }
    }
}

/// <summary>The thread that keeps all streams fed, however long a frame takes.</summary>
internal sealed class SoundStreams : IDisposable
{
    private readonly List<SoundStream> _all = [];
    private readonly AutoResetEvent _wake = new(false);
    private readonly Thread _thread;
    private volatile bool _over;

    public SoundStreams()
    {
        _thread = new Thread(Run) { IsBackground = true, Name = "sound streams" };
        _thread.Start();
    }

    public SoundStream Start(uint source, SoundClip clip, double start, bool loop, bool mono)
    {
        var stream = new SoundStream(source, clip, start, loop, mono);
        lock (_all) _all.Add(stream);
        _wake.Set();
        return stream;
    }

    public void Dispose()
    {
        _over = true;
        _wake.Set();
        _thread.Join(200);     // all streams are stopped by now; a decoder that hangs ends with the process
    }

    private void Run()
    {
        var turn = new List<SoundStream>();
        while (!_over)
        {
            lock (_all) turn.AddRange(_all);
            var pause = turn.Count == 0 ? Timeout.Infinite : 60;
            foreach (var stream in turn)
            {
                if (!stream.Feed()) End(stream);
                else if (stream.Hungry) pause = 0;
            }
            turn.Clear();
            _wake.WaitOne(pause);
        }
        foreach (var stream in _all.ToArray()) End(stream);
    }

    private void End(SoundStream stream)
    {
        lock (_all) _all.Remove(stream);
        stream.Dispose();
    }
}
