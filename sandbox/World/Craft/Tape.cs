using System.Buffers.Binary;

namespace Zq.Sandbox.World.Craft;

/// <summary>One channel of sound with the few tools that winds, waters and strings are made of.</summary>
public sealed class Tape(int rate, float[] samples)
{
    public readonly int Rate = rate;
    public readonly float[] Samples = samples;

    public Tape(int rate, float seconds) : this(rate, new float[(int)(rate * seconds)]) { }

    /// <summary>White noise through a band of the given centre and width in Hz; the level may change over time.</summary>
    public Tape Hiss(int seed, float centre, float width, Func<float, float> level, Func<float, float>? bend = null)
    {
        float low = 0, band = 0, damp = Math.Clamp(width / centre, 0.05f, 2);
        for (int i = 0; i < Samples.Length; i++)
        {
            float t = (float)i / Rate, f = 2 * MathF.Sin(MathF.PI * MathF.Min(centre * (bend?.Invoke(t) ?? 1), Rate / 7f) / Rate);
            float high = Noise.Hash(i, seed, 701) * 2 - 1 - low - damp * band;
            band += f * high;
            low += f * band;
            Samples[i] += band * level(t);
        }
        return this;
    }

    /// <summary>A tone whose pitch and level follow functions of the time since its start.</summary>
    public Tape Tone(float at, float length, Func<float, float> pitch, Func<float, float> level)
    {
        float phase = 0;
        int start = (int)(at * Rate), n = (int)(length * Rate);
        for (int i = 0; i < n; i++)
        {
            float t = (float)i / Rate;
            phase += pitch(t) / Rate;
            Samples[(start + i) % Samples.Length] += MathF.Sin(phase * MathF.Tau) * level(t);
        }
        return this;
    }

    /// <summary>Blends the end into the beginning and cuts it off, so that the rest runs round without a click.</summary>
    public Tape Loop(float overlap = 1)
    {
        int n = (int)(overlap * Rate), length = Samples.Length - n;
        var loop = Samples[..length];
        for (int i = 0; i < n; i++)
        {
            float k = (float)i / n;
            loop[i] = Samples[i] * MathF.Sqrt(k) + Samples[length + i] * MathF.Sqrt(1 - k);
        }
        return new Tape(Rate, loop);
    }

    /// <summary>PCM WAV, 16 bits, one channel, with the loudest moment at the given level.</summary>
    public byte[] ToWav(float peak = 0.8f)
    {
        float gain = peak / MathF.Max(1e-6f, Samples.Max(MathF.Abs));
        var file = new byte[44 + Samples.Length * 2];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(4), file.Length - 8);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), 1);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), Rate);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(28), Rate * 2);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(32), 2);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), 16);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), Samples.Length * 2);
        for (int i = 0; i < Samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(44 + i * 2), (short)(Math.Clamp(Samples[i] * gain, -1, 1) * 32767));
        return file;
    }
}
