/*
 * Turns the bytes of a WAV file into float samples. Read walks the chunks, remembers the latest
 * format chunk and stops at the first data chunk, whose bytes Decode scales; a format chunk
 * therefore counts only if it stands before the data. Nothing is kept between calls.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Zq.World.Map;

/// <summary>The one reader of WAV files: PCM of 8 or 16 bits, any number of channels.</summary>
public static partial class Wav
{
    private const int ChunkHeader = 8, Pcm = 1;

    /// <summary>Interleaved samples from -1 to 1.</summary>
    public readonly record struct Sound(float[] Samples, int Channels, int Rate);

    /// <summary>Raises an invalid-data error with the reason when the bytes can't be played.</summary>
    public static Sound Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < 44 || !file.StartsWith("RIFF"u8)) throw new InvalidDataException("不是 WAV");

        int format = Pcm, channels = 1, rate = 22050, bits = 16;
        // A long, because a chunk size can reach 4294967295 and would overflow an int; as it is,
        // the loop just ends.
        for (long at = 12; at + ChunkHeader <= file.Length;)
        {
            var id = file.Slice((int)at, 4);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(file[((int)at + 4)..]);
            var body = file[((int)at + ChunkHeader)..];
            if (id.SequenceEqual("data"u8))
            {
                if (format != Pcm) throw new InvalidDataException($"不是 PCM（格式 {format}）");
                if (bits is not (8 or 16) || channels < 1 || rate < 1) throw new InvalidDataException($"不支援的 PCM（{bits} 位、{channels} 声道、{rate} Hz）");
                // A size beyond the end of the file is cut to the bytes that are there.
                return new Sound(Decode(body[..(int)Math.Min(size, body.Length)], channels, bits), channels, rate);
            }
            if (id.SequenceEqual("fmt "u8) && body.Length >= 16)
            {
                format = BinaryPrimitives.ReadInt16LittleEndian(body);
                channels = BinaryPrimitives.ReadInt16LittleEndian(body[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                bits = BinaryPrimitives.ReadInt16LittleEndian(body[14..]);
            }
            // Chunks are padded to an even length: a size of 5 moves on by 8 + 5 + 1 = 14.
            at += ChunkHeader + size + (size & 1);
        }
        throw new InvalidDataException("没有声音资料");
    }

    private static float[] Decode(ReadOnlySpan<byte> data, int channels, int bits)
    {
        // Whole frames only: 7 bytes of 16-bit stereo give 7 / 4 = 1 frame, so 2 samples.
        var frames = data.Length / (channels * (bits / 8));
        var samples = new float[frames * channels];
        if (bits == 16)
        {
            var words = MemoryMarshal.Cast<byte, short>(data);
            for (var i = 0; i < samples.Length; i++) samples[i] = words[i] / 32768f;
        }
        else
        {
            // 8-bit samples are unsigned with silence at 128: 0 becomes -1, and 255 becomes about
            // 0.992.
            for (var i = 0; i < samples.Length; i++) samples[i] = (data[i] - 128) / 128f;
        }
        return samples;
    }
}
