using NVorbis;

namespace Zq.Engine.Audio;

/// <summary>
/// Reads a streamed clip from some second on, round and round if it loops. It never seeks: at some places of valid files
/// the reader's seek throws or doesn't return. What lies before the start is decoded and dropped.
/// </summary>
internal sealed class OggDecoder(SoundClip clip, double start, bool loop) : IDisposable
{
    private VorbisReader? _reader;
    private long _toDrop = start > 0.05 && start < clip.Length ? (long)(start * clip.Rate) * clip.Channels : 0;
    private bool _gaveSome;

    public bool Ended { get; private set; }

    /// <summary>One portion of work. Gives the number of samples to be heard, which is 0 on the way to the start and at each end.</summary>
    public int Read(float[] into)
    {
        _reader ??= clip.OpenStream();
        var count = _reader.ReadSamples(into, 0, _toDrop > 0 ? (int)Math.Min(_toDrop, into.Length) : into.Length);
        if (count == 0)
        {
            Ended = !loop || !_gaveSome;     // a broken file that gives nothing must not turn round for ever
            (_toDrop, _gaveSome) = (0, false);
            Dispose();
            return 0;
        }
        _gaveSome = true;
        if (_toDrop == 0) return count;
        _toDrop -= count;
        return 0;
    }

    public void Dispose()
    {
        _reader?.Dispose();
        _reader = null;
    }
}
