/*
 * Holds an image as raw bytes and encodes it as PNG. Callers paint through Set or straight into
 * Pixels; ToPng then checks whether alpha is needed, Pack filters and compresses the rows, and
 * Chunk frames each part with its length and a checksum from Crc. Encoding only reads Pixels, so a
 * picture can be painted further and encoded again.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;

namespace Zq.Sandbox.World.Craft;

/// <summary>RGBA picture with straight alpha, row 0 on top, written as PNG.</summary>
public sealed class Picture(int width, int height)
{
    public readonly int Width = width, Height = height;
    public readonly byte[] Pixels = new byte[width * height * 4];

    /// <summary>
    /// Only the array's own bounds are checked: an x equal to Width lands on the first pixel of the
    /// next row.
    /// </summary>
    public void Set(int x, int y, Vector3 colour, float alpha = 1)
    {
        int i = (y * Width + x) * 4;
        Pixels[i] = Byte(colour.X);
        Pixels[i + 1] = Byte(colour.Y);
        Pixels[i + 2] = Byte(colour.Z);
        Pixels[i + 3] = Byte(alpha);
    }

    /// <summary>
    /// The added half turns the cast's truncation into rounding, so 0.5 becomes 128; values outside
    /// 0..1 stop at 0 or 255 instead of wrapping.
    /// </summary>
    public static byte Byte(float v) => (byte)Math.Clamp(v * 255 + 0.5f, 0, 255);

    /// <summary>PNG bytes; the alpha channel is left out when the whole picture is solid.</summary>
    public byte[] ToPng(CompressionLevel level = CompressionLevel.Fastest)
    {
        bool solid = true;
        for (int i = 3; i < Pixels.Length && solid; i += 4) solid = Pixels[i] == 255;
        // Alpha is the last byte of a pixel, so copying just the first three drops it.
        int depth = solid ? 3 : 4;

        using var png = new MemoryStream();
        png.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, Width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), Height);
        header[8] = 8;
        // Colour type 2 is RGB and 6 is RGBA; it must agree with the depth given to Pack.
        header[9] = (byte)(solid ? 2 : 6);
        Chunk(png, "IHDR", header);
        Chunk(png, "IDAT", Pack(depth, level));
        Chunk(png, "IEND", []);
        return png.ToArray();
    }

    /// <summary>Rows with the Paeth filter, which suits soft painted surfaces, then zlib.</summary>
    private byte[] Pack(int depth, CompressionLevel level)
    {
        int stride = Width * depth;
        var rows = new byte[(stride + 1) * Height];
        var above = new byte[stride];
        var row = new byte[stride];
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++)
                Pixels.AsSpan((y * Width + x) * 4, depth).CopyTo(row.AsSpan(x * depth));
            var packed = rows.AsSpan(y * (stride + 1), stride + 1);
            packed[0] = 4;
            for (int i = 0; i < stride; i++)
            {
                // Both rows hold unfiltered bytes, and neighbours outside the picture count as 0.
                // With a = 100, b = 110, c = 105 the estimate p is 105, so c is subtracted. Ties
                // must go to a, then b, as decoders do the same.
                int a = i < depth ? 0 : row[i - depth], b = above[i], c = i < depth ? 0 : above[i - depth];
                int p = a + b - c, pa = Math.Abs(p - a), pb = Math.Abs(p - b), pc = Math.Abs(p - c);
                packed[i + 1] = (byte)(row[i] - (pa <= pb && pa <= pc ? a : pb <= pc ? b : c));
            }
            (row, above) = (above, row);
        }
        using var packedStream = new MemoryStream();
        // Disposing the zlib stream writes its last bytes, so this must happen before ToArray.
        using (var zlib = new ZLibStream(packedStream, level)) zlib.Write(rows);
        return packedStream.ToArray();
    }

    /// <summary>
    /// The length counts the data alone, while the checksum covers the type as well.
    /// </summary>
    private static void Chunk(Stream png, string type, byte[] data)
    {
        var body = new byte[4 + data.Length];
        for (int i = 0; i < 4; i++) body[i] = (byte)type[i];
        data.CopyTo(body, 4);
        Span<byte> word = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(word, data.Length);
        png.Write(word);
        png.Write(body);
        BinaryPrimitives.WriteUInt32BigEndian(word, Crc(body));
        png.Write(word);
    }

    private static readonly uint[] _crc = [.. Enumerable.Range(0, 256).Select(n =>
    {
        uint c = (uint)n;
        for (int k = 0; k < 8; k++) c = (c & 1) != 0 ? 0xEDB88320 ^ (c >> 1) : c >> 1;
        return c;
    })];

    private static uint Crc(byte[] data)
    {
        uint c = 0xFFFFFFFF;
        foreach (byte b in data) c = _crc[(c ^ b) & 255] ^ (c >> 8);
        return ~c;
    }
}
