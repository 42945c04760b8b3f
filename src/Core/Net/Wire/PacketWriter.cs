/*
 * Appends little-endian fields to a growing buffer. Each field method reserves its room through
 * Grow, fills the returned span and returns the writer, so chained calls set the order on the
 * wire. ToArray copies out only the bytes written.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Zq.Net.Wire;

/// <summary>Builds one packet body, field by field, in the letters of <see cref="PacketReader"/>.</summary>
public sealed class PacketWriter
{
    private byte[] _m = new byte[32];
    private int _length;

    public PacketWriter C(int value)
    {
        Grow(1)[0] = (byte)value;
        return this;
    }

    public PacketWriter H(int value)
    {
        // Keeps the low 16 bits: 40000 and -25536 give the same bytes.
        BinaryPrimitives.WriteInt16LittleEndian(Grow(2), (short)value);
        return this;
    }

    public PacketWriter D(int value)
    {
        BinaryPrimitives.WriteInt32LittleEndian(Grow(4), value);
        return this;
    }

    public PacketWriter Q(long value)
    {
        BinaryPrimitives.WriteInt64LittleEndian(Grow(8), value);
        return this;
    }

    public PacketWriter F(double value)
    {
        BinaryPrimitives.WriteDoubleLittleEndian(Grow(8), value);
        return this;
    }

    public PacketWriter B(byte[] bytes)
    {
        bytes.CopyTo(Grow(bytes.Length));
        return this;
    }

    public PacketWriter Zero(int count)
    {
        Grow(count).Clear();
        return this;
    }

    public PacketWriter S(string? text)
    {
        // Null counts as length 0, leaving only the two-byte terminator; "ab" takes 4 + 2 bytes.
        MemoryMarshal.AsBytes(text.AsSpan()).CopyTo(Grow((text?.Length ?? 0) * 2));
        return Zero(2);
    }

    /// <summary>One call of <paramref name="write"/> for each row, for packets that carry a list.</summary>
    public PacketWriter Each<T>(IEnumerable<T> rows, Action<PacketWriter, T> write)
    {
        foreach (var row in rows) write(this, row);
        return this;
    }

    public byte[] ToArray() => _m[.._length];

    /// <summary>
    /// Fill the span before the next call, which may replace the array beneath it.
    /// </summary>
    private Span<byte> Grow(int count)
    {
        // Doubles, or more if needed: 30 bytes used of 32 and 100 wanted gives 130, not 64.
        if (_length + count > _m.Length) Array.Resize(ref _m, Math.Max(_m.Length * 2, _length + count));
        _length += count;
        return _m.AsSpan(_length - count, count);
    }
}
