using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Zq.Net.Wire;

/// <summary>
/// A cursor over one plain packet body. Field letters, everywhere in this code: C unsigned 8 bits, H signed 16,
/// D signed 32, Q signed 64, F double, B raw bytes, S UTF-16LE text ended by a zero; little-endian, unaligned. In the
/// layouts that stand over decoders and requests "-" is a field without use here, and "then" begins the record of a list.
/// The pump uses one reader for all packets: a decoder must not keep it.
/// </summary>
public sealed class PacketReader
{
    private byte[] _b;
    private int _p;

    public PacketReader(byte[] body, int start = 0)
    {
        _b = body;
        _p = start;
    }

    public int Position => _p;
    public int Remaining => _b.Length - _p;
    public byte[] Raw => _b;

    internal void Reset(byte[] body)
    {
        _b = body;
        _p = 0;
    }

    /// <summary>Counts come from the server: a negative one is refused like one that is too large.</summary>
    public void Need(int count)
    {
        if (count < 0 || count > _b.Length - _p)
            throw new FormatException($"封包读过头：位置 {_p} 要 {count} 字节，总长 {_b.Length}");
    }

    public byte ReadC() => Take(1)[0];
    public short ReadH() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));
    public int ReadD() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
    public long ReadQ() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));
    public double ReadF() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));
    public byte[] ReadB(int count) => Take(count).ToArray();
    public void Skip(int count) => Take(count);

    public string ReadS()
    {
        var rest = _b.AsSpan(_p);
        var length = MemoryMarshal.Cast<byte, char>(rest).IndexOf('\0') * 2;
        if (length < 0)
        {
            _p += rest.Length & ~1;
            Need(2);
        }
        _p += length + 2;
        return length == 0 ? "" : Encoding.Unicode.GetString(rest[..length]);
    }

    /// <summary>
    /// Reads up to <paramref name="count"/> records, one call of <paramref name="read"/> each, and stops before one
    /// for which fewer than <paramref name="minBytes"/> remain (0 = no such guard: a short list is a format error).
    /// </summary>
    public void ReadList(int count, int minBytes, Action<PacketReader> read)
    {
        for (var i = 0; i < count && Remaining >= minBytes; i++) read(this);
    }

    /// <summary>The same, each record appended as soon as it is read, so that a cut packet leaves the whole ones.</summary>
    public void ReadList<T>(List<T> into, int count, int minBytes, Func<PacketReader, T> read)
    {
        for (var i = 0; i < count && Remaining >= minBytes; i++) into.Add(read(this));
    }

    /// <summary>The same for a list that the packet replaces. Its count has been read by then, so a packet cut before it leaves the old list.</summary>
    public void Refill<T>(List<T> list, int count, int minBytes, Func<PacketReader, T> read)
    {
        list.Clear();
        ReadList(list, count, minBytes, read);
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        Need(count);
        var bytes = _b.AsSpan(_p, count);
        _p += count;
        return bytes;
    }
}
