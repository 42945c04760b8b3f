/*
 * Feeds Wav.Read with files built in memory, chunk by chunk, and checks the samples, the format
 * and the messages for what can't be played. File joins the chunks and may state a wrong size for
 * one; Format fills the body of a fmt chunk.
 */
using System.Buffers.Binary;
using System.Text;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

public class WavTests
{
    /// <summary>
    /// The size in the RIFF header stays zero, so the reader has to find its way without it. A
    /// given Size replaces the true length in the chunk header, and data of odd length gets a
    /// padding byte which the size doesn't count. Short files are filled up to 44 bytes.
    /// </summary>
    private static byte[] File(params (string Id, byte[] Data, uint? Size)[] chunks)
    {
        var file = new MemoryStream();
        file.Write("RIFF\0\0\0\0WAVE"u8);
        foreach (var (id, data, size) in chunks)
        {
            file.Write(Encoding.ASCII.GetBytes(id));
            file.Write(BitConverter.GetBytes(size ?? (uint)data.Length));
            file.Write(data);
            if (data.Length % 2 == 1) file.WriteByte(0);
        }
        while (file.Length < 44) file.WriteByte(0);
        return file.ToArray();
    }

    /// <summary>
    /// Bytes 8 to 13, the byte rate and the frame size, stay zero; the reader must work out the
    /// frame from channels and bits.
    /// </summary>
    private static byte[] Format(short tag, short channels, int rate, short bits)
    {
        var format = new byte[16];
        BinaryPrimitives.WriteInt16LittleEndian(format, tag);
        BinaryPrimitives.WriteInt16LittleEndian(format.AsSpan(2), channels);
        BinaryPrimitives.WriteInt32LittleEndian(format.AsSpan(4), rate);
        BinaryPrimitives.WriteInt16LittleEndian(format.AsSpan(14), bits);
        return format;
    }

    [Fact]
    public void Samples_of_both_depths()
    {
        // Eight bits are unsigned round 128: (255 - 128) / 128 = 0.9921875. The odd chunk before
        // the data has a padding byte, and without stepping over it the reader would miss the
        // data.
        var eight = Wav.Read(File(("fmt ", Format(1, 1, 11025, 8), null), ("odd ", [1, 2, 3], null), ("data", [0, 128, 255], null)));
        Assert.Equal([-1, 0, 0.9921875f], eight.Samples);
        Assert.Equal((1, 11025), (eight.Channels, eight.Rate));

        // Sixteen bits are signed, low byte first: 0x8000 is -32768 and gives -1, 0x4000 is 16384
        // and gives 0.5. The stated size doesn't fit a signed 32-bit number either.
        var sixteen = Wav.Read(File(("fmt ", Format(1, 2, 44100, 16), null), ("data", [0, 0x80, 0, 0x40, 9, 9], 4_000_000_000)));
        Assert.Equal([-1, 0.5f], sixteen.Samples);    // as many whole frames as are there, whatever the size says

        // The data comes before the format, so the format isn't used and the rate is the default
        // 22050, not 44100.
        Assert.Equal(22050, Wav.Read(File(("data", [0, 0, 0, 0], null), ("fmt ", Format(1, 2, 44100, 8), null))).Rate);
    }

    [Fact]
    public void What_cannot_be_played_says_why()
    {
        string Reason(byte[] file) => Assert.Throws<InvalidDataException>(() => Wav.Read(file)).Message;

        Assert.Equal("不是 WAV", Reason(new byte[100]));
        Assert.Equal("不是 PCM（格式 3）", Reason(File(("fmt ", Format(3, 1, 44100, 32), null), ("data", new byte[8], null))));
        Assert.Contains("24", Reason(File(("fmt ", Format(1, 1, 44100, 24), null), ("data", new byte[9], null))));
        // The stated size would be -16 as a signed number; the walk over the chunks must neither
        // go backwards nor past the end.
        Assert.Equal("没有声音资料", Reason(File(("junk", new byte[40], 0xFFFFFFF0))));
    }
}
