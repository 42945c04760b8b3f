namespace Zq.Net.Wire;

/// <summary>
/// One frame on the stream of either server: a 16-bit little-endian length that counts itself, then the body.
/// </summary>
public static class Framing
{
    public const int MaxBody = 65533;

    public static async Task<byte[]> ReadAsync(Stream stream, CancellationToken token)
    {
        var head = await ReadExactly(stream, 2, token).ConfigureAwait(false);
        var length = head[0] | head[1] << 8;
        if (length < 2) throw new IOException($"封包长度不对：{length}");
        return await ReadExactly(stream, length - 2, token).ConfigureAwait(false);
    }

    /// <summary>Header and body leave in one write, so that no half frame waits for an acknowledgement.</summary>
    public static async Task WriteAsync(Stream stream, byte[] body, CancellationToken token)
    {
        var length = body.Length + 2;
        if (body.Length > MaxBody) throw new IOException($"封包太大：{length}");
        var frame = new byte[length];
        frame[0] = (byte)length;
        frame[1] = (byte)(length >> 8);
        body.CopyTo(frame, 2);
        await stream.WriteAsync(frame, token).ConfigureAwait(false);
        await stream.FlushAsync(token).ConfigureAwait(false);
    }

    public static async Task<byte[]> ReadExactly(Stream stream, int count, CancellationToken token)
    {
        var bytes = new byte[count];
        for (var got = 0; got < count;)
        {
            var read = await stream.ReadAsync(bytes.AsMemory(got), token).ConfigureAwait(false);
            if (read <= 0) throw new EndOfStreamException("连线被对方关掉了");
            got += read;
        }
        return bytes;
    }
}
