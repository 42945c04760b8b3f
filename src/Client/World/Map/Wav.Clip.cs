using Zq.Engine.Audio;

namespace Zq.World.Map;

public static partial class Wav
{
    /// <summary>A clip ready to play, or null for a file without a single sample. Raises an invalid-data error like <see cref="Read"/>.</summary>
    public static SoundClip? Load(ReadOnlySpan<byte> file, string name)
    {
        var sound = Read(file);
        return sound.Samples.Length == 0 ? null : new SoundClip(name, sound.Samples, sound.Channels, sound.Rate);
    }
}
