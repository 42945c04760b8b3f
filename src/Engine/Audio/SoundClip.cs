using NVorbis;

namespace Zq.Engine.Audio;

/// <summary>A sound: samples in memory, or an Ogg Vorbis file that is decoded while it plays.</summary>
public sealed class SoundClip : IDisposable
{
    private readonly short[] _samples = [];
    private readonly string? _file;

    /// <summary>Interleaved samples from −1 to 1.</summary>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels, int rate)
    {
        if (channels < 1 || rate < 1) throw new ArgumentException($"sound {name}: {channels} channels, {rate} samples a second");
        (Name, Channels, Rate) = (name, channels, rate);
        _samples = new short[samples.Length / channels * channels];
        for (var i = 0; i < _samples.Length; i++) _samples[i] = ToShort(samples[i]);
        Length = _samples.Length / channels / (double)rate;
    }

    private SoundClip(string name, string file, VorbisReader info)
    {
        (Name, _file, Channels, Rate, Length) = (name, file, info.Channels, info.SampleRate, info.TotalTime.TotalSeconds);
    }

    public string Name { get; }
    public int Channels { get; }
    public int Rate { get; }

    /// <summary>Seconds.</summary>
    public double Length { get; }

    public bool Exists { get; private set; } = true;
    internal bool Streamed => _file != null;

    /// <summary>Reads an Ogg Vorbis file's head on a worker; a file that is none fails the task.</summary>
    public static Task<SoundClip> OpenOggAsync(string path, string name = "") => Task.Run(() =>
    {
        using var reader = OpenOgg(path);
        if (reader.Channels > 2) throw new InvalidDataException($"{reader.Channels} channels; the decoder knows one and two");
        return new SoundClip(name, path, reader);
    });

    internal VorbisReader OpenStream() => OpenOgg(_file!);

    /// <summary>Shared, so that the file can be replaced while it plays.</summary>
    private static VorbisReader OpenOgg(string path) =>
        new(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete), closeOnDispose: true);

    /// <summary>For the device: one channel where a place in the world is wanted, since it places nothing else; at most two otherwise.</summary>
    internal short[] Mixed(bool mono) => Mix(_samples, Channels, mono ? 1 : 2);

    internal static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);

    private static short[] Mix(short[] from, int channels, int wanted)
    {
        if (channels <= wanted) return from;
        var frames = from.Length / channels;
        var mixed = new short[frames * wanted];
        for (var i = 0; i < frames; i++)
        {
            if (wanted == 2)
            {
                (mixed[i * 2], mixed[i * 2 + 1]) = (from[i * channels], from[i * channels + 1]);
                continue;
            }
            var sum = 0;
            for (var c = 0; c < channels; c++) sum += from[i * channels + c];
            mixed[i] = (short)(sum / channels);
        }
        return mixed;
    }

    public void Dispose()
    {
        if (!Exists) return;
        Exists = false;
        Disposed?.Invoke(this);
    }

    internal event Action<SoundClip>? Disposed;
}
