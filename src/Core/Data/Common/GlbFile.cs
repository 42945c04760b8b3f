using System.Buffers;
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Zq.Data.Common;

/// <summary>
/// A glTF-binary model. Accessors, buffer views and animations come in the thousands and are scanned in place by
/// <see cref="GlbScanner"/>; the rest of the JSON is in <see cref="Json"/>. Never changes once built, so any thread may read it.
/// </summary>
public sealed class GlbFile
{
    private const uint Magic = 0x46546C67; // "glTF"

    public record struct Accessor(int BufferView, int ByteOffset, int Count, int ComponentType, int Components);
    public record struct BufferView(int ByteOffset, int ByteLength);

    /// <summary>One entry a channel: the node, accessors of the key times and the values, rotation or not.</summary>
    public sealed record Animation(string? Name, int[] Node, int[] In, int[] Out, bool[] Rot)
    {
        /// <summary>The channel neither turns nor moves its node: no clip plays it.</summary>
        public bool[] Unused { get; } = new bool[Node.Length];
    }

    /// <summary>All top-level members but "accessors", "bufferViews" and "animations".</summary>
    public readonly Dictionary<string, object?> Json = [];
    public readonly Accessor[] Accessors = [];
    public readonly BufferView[] BufferViews = [];
    public readonly Animation[] Animations = [];

    private readonly ReadOnlyMemory<byte> _bin;

    /// <summary>Keeps <paramref name="bytes"/> instead of copying the data out of it: leave the array alone afterwards.</summary>
    public GlbFile(byte[] bytes)
    {
        if (bytes.Length < 20 || BinaryPrimitives.ReadUInt32LittleEndian(bytes) != Magic) throw new InvalidDataException("不是 glb 档");

        var jsonLength = Int32(bytes, 12);
        var json = bytes.AsSpan(20, jsonLength);
        var text = ArrayPool<char>.Shared.Rent(jsonLength);
        try
        {
            var length = Encoding.UTF8.GetChars(json, text);
            GlbScanner.ParseTop(text.AsSpan(0, length), Json, out Accessors, out BufferViews, out Animations);
        }
        finally
        {
            ArrayPool<char>.Shared.Return(text);
        }

        _bin = bytes.AsMemory(28 + jsonLength, Int32(bytes, 20 + jsonLength));
    }

    /// <summary>The top-level list under the key, or a new empty one.</summary>
    public List<object?> List(string key) => MiniJson.A(Json, key) ?? [];

    /// <summary>A copy of the view's bytes.</summary>
    public byte[] ReadBufferView(int index) => ViewBytes(index).ToArray();

    /// <summary>The view's bytes where they lie.</summary>
    public ReadOnlySpan<byte> ViewBytes(int index)
    {
        var view = BufferViews[index];
        return _bin.Span.Slice(Math.Max(0, view.ByteOffset), view.ByteLength);
    }

    /// <summary>The values as a new array; integers by value, not normalised.</summary>
    public float[] ReadFloats(int accessor, out int components)
    {
        var data = Data(accessor, out var type, out components, out var count);
        var floats = GC.AllocateUninitializedArray<float>(count);
        switch (type)
        {
            case 5121: for (var k = 0; k < floats.Length; k++) floats[k] = data[k]; break;
            case 5123: Widen(MemoryMarshal.Cast<byte, ushort>(data), floats); break;
            case 5125: Widen(MemoryMarshal.Cast<byte, uint>(data), floats); break;
            default: MemoryMarshal.Cast<byte, float>(data).CopyTo(floats); break;
        }
        return floats;
    }

    /// <summary>The values where they lie, when they are stored as floats; else a converted copy.</summary>
    public ReadOnlySpan<float> Floats(int accessor, out int components)
    {
        var data = Data(accessor, out var type, out components, out _);
        return type == 5126 ? MemoryMarshal.Cast<byte, float>(data) : ReadFloats(accessor, out components);
    }

    /// <summary>The values as a new array of integers: vertex indices and joint numbers.</summary>
    public int[] ReadInts(int accessor, out int components)
    {
        var data = Data(accessor, out var type, out components, out var count);
        var ints = GC.AllocateUninitializedArray<int>(count);
        switch (type)
        {
            case 5121: for (var k = 0; k < ints.Length; k++) ints[k] = data[k]; break;
            case 5123:
                var shorts = MemoryMarshal.Cast<byte, ushort>(data);
                for (var k = 0; k < ints.Length; k++) ints[k] = shorts[k];
                break;
            case 5125: MemoryMarshal.Cast<byte, int>(data).CopyTo(ints); break;
            default:
                var floats = MemoryMarshal.Cast<byte, float>(data);
                for (var k = 0; k < ints.Length; k++) ints[k] = (int)floats[k];
                break;
        }
        return ints;
    }

    private static void Widen(ReadOnlySpan<ushort> from, Span<float> to)
    {
        for (var k = 0; k < to.Length; k++) to[k] = from[k];
    }

    private static void Widen(ReadOnlySpan<uint> from, Span<float> to)
    {
        for (var k = 0; k < to.Length; k++) to[k] = from[k];
    }

    // Values are tightly packed; a view's stride is not applied. The length is checked before anybody allocates for it.
    private ReadOnlySpan<byte> Data(int accessor, out int type, out int components, out int count)
    {
        var a = Accessors[accessor];
        var view = BufferViews[a.BufferView];
        (type, components, count) = (a.ComponentType, a.Components, 0);
        if (a.Count == 0) return [];

        var size = type switch
        {
            5121 => 1,
            5123 => 2,
            5125 or 5126 => 4,
            _ => throw new InvalidDataException("不支援的数值类型 " + type)
        };
        var start = (long)Math.Max(0, view.ByteOffset) + Math.Max(0, a.ByteOffset);
        var length = (long)a.Count * components * size;
        if (length < 0 || start + length > _bin.Length)
            throw new ArgumentOutOfRangeException(nameof(accessor), accessor, "accessor reaches past the file's data");

        count = (int)(length / size);
        return _bin.Span.Slice((int)start, (int)length);
    }

    private static int Int32(byte[] bytes, int at) => BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(at));
}
