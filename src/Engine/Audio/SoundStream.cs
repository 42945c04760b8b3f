using NVorbis;
using Zq.Engine.Basics;

namespace Zq.Engine.Audio;

/// <summary>Decodes one file ahead of what is heard, a quarter of a second at a time.</summary>
internal sealed class SoundStream(uint source, SoundClip clip, double start, bool loop, bool mono)
{
    private const int Ahead = 4;

    private readonly Lock _gate = new();
    private readonly int _channels = mono ? 1 : Math.Min(2, clip.Channels);
    private readonly float[] _read = new float[clip.Rate / 4 * clip.Channels];
    private readonly short[] _write = new short[clip.Rate / 4 * Math.Min(2, clip.Channels)];
    private VorbisReader? _reader;
    private int _queued;
    private bool _stopped, _ended, _atStart;

    /// <summary>Refills what has been heard; false when the stream is over.</summary>
    public bool Feed()
    {
        lock (_gate)
        {
            if (_stopped) return false;
            try
            {
                _reader ??= Open();
                OpenAl.Get(source, OpenAl.BuffersProcessed, out var heard);
                for (; heard > 0; heard--, _queued--)
                {
                    OpenAl.Unqueue(source, 1, out var old);
                    OpenAl.DeleteBuffers(1, old);
                }
                while (_queued < Ahead && !_ended) Queue();
                OpenAl.Get(source, OpenAl.SourceState, out var state);
                if (state != OpenAl.Playing && _queued > 0) OpenAl.Play(source);
                return !_ended || _queued > 0;
            }
            catch (Exception e)
            {
                Log.Failure($"sound {clip.Name}", e);
                return false;
            }
        }
    }

    /// <summary>After this the stream touches the device's source no more.</summary>
    public void Stop()
    {
        lock (_gate)
        {
            if (_stopped) return;
            _stopped = true;
            _reader?.Dispose();
            OpenAl.Stop(source);
            for (; _queued > 0; _queued--)
            {
                OpenAl.Unqueue(source, 1, out var old);
                OpenAl.DeleteBuffers(1, old);
            }
        }
    }

    private VorbisReader Open()
    {
        var reader = clip.OpenStream();
        if (start > 0.05 && start < clip.Length) reader.SeekTo(TimeSpan.FromSeconds(start));
        return reader;
    }

    private void Queue()
    {
        var count = _reader!.ReadSamples(_read, 0, _read.Length);
        if (count == 0)
        {
            _ended = !loop || _atStart;     // a broken file that gives nothing must not turn round for ever
            if (!_ended) _reader.SeekTo(0L);
            _atStart = true;
            return;
        }
        _atStart = false;
        var frames = count / clip.Channels;
        for (var i = 0; i < frames; i++)
            for (var c = 0; c < _channels; c++)
                _write[i * _channels + c] = SoundClip.ToShort(_channels == 1 ? Mean(i * clip.Channels) : _read[i * clip.Channels + c]);
        OpenAl.GenBuffers(1, out var buffer);
        OpenAl.Fill(buffer, _channels == 1 ? OpenAl.Mono16 : OpenAl.Stereo16, _write, frames * _channels * 2, clip.Rate);
        OpenAl.Queue(source, 1, buffer);
        _queued++;
    }

    private float Mean(int at)
    {
        var sum = 0f;
        for (var c = 0; c < clip.Channels; c++) sum += _read[at + c];
        return sum / clip.Channels;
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
        _thread.Join();
    }

    private void Run()
    {
        var turn = new List<SoundStream>();
        while (!_over)
        {
            lock (_all) turn.AddRange(_all);
            foreach (var stream in turn)
                if (!stream.Feed())
                    lock (_all) _all.Remove(stream);
            var idle = turn.Count == 0;
            turn.Clear();
            _wake.WaitOne(idle ? Timeout.Infinite : 60);
        }
    }
}
