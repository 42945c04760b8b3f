/*
 * Checks GlbFile against one small model built in memory: the reading of accessors by component
 * type, the flattened animation channels, the remaining JSON members and the errors for damaged
 * files. Glb packs the JSON text and the Bin bytes into the container, and each test parses a
 * fresh copy. The accessors in Model are addressed by their position in the list, and their views
 * point into Bin by byte offset, so a change to either moves the expected numbers.
 */
using System.Buffers.Binary;
using System.Text;
using Zq.Data.Common;

namespace Zq.Core.Tests.Data;

public class GlbFileTests
{
    /// <summary>
    /// Bytes 0 to 5 are the shorts 0, 1 and 65535, with two bytes of padding behind them. Bytes 8
    /// to 15 are the floats 1.5 and -2, and bytes 16 to 19 hold 0x80000000, which is 2147483648
    /// only when read unsigned.
    /// </summary>
    private static readonly byte[] Bin =
        [0, 0, 1, 0, 0xFF, 0xFF, 0, 0, .. BitConverter.GetBytes(1.5f), .. BitConverter.GetBytes(-2f), 0, 0, 0, 0x80];

    /// <summary>
    /// Members stand in varying order, counts are also written as 1.0 and 1e0, and a string holds
    /// brackets and an escaped quote, which a reader that only counts brackets would stumble over.
    /// Several accessors lack a view, count or type, to show the defaults.
    /// </summary>
    private const string Model = """
        { "asset":{"version":"2.0"}, "nodes":[{"name":"根"}],
          "bufferViews":[{"buffer":0,"byteLength":6},{"byteOffset":8,"byteLength":8,"byteStride":99},{"byteOffset":16,"byteLength":4}],
          "accessors":[
            {"bufferView":0,"componentType":5123,"count":3,"type":"SCALAR","min":[0,{"x":"]}\""}],"normalized":false},
            {"type":"VEC2","count":1.0,"componentType":5126,"bufferView":1e0},
            {"componentType":5126,"count":1},
            {"bufferView":0,"componentType":5124,"count":1},
            {"bufferView":0,"componentType":5124},
            {"bufferView":2,"componentType":5125,"count":1},
            {"bufferView":1,"byteOffset":4,"componentType":5121,"count":2,"type":"VEC4"},
            {"bufferView":1,"componentType":5126,"count":2000000000,"type":"MAT4"}],
          "animations":[
            {"name":"Wait","samplers":[{"input":1,"output":2},{"output":4,"interpolation":"LINEAR","input":3}],
             "channels":[{"sampler":1,"target":{"node":7,"path":"rotation"}},{"target":{"path":"translation","node":8}}]},
            {"channels":[{"target":{"node":2,"path":"scale"}},{"sampler":0,"target":{"node":9}}],"samplers":[{"input":5,"output":6}]}] }
        """;

    /// <summary>
    /// The 28 extra bytes are a 12-byte header and two chunk headers of 8 bytes each. Only the
    /// magic and the two chunk lengths are filled in; the version, total length and chunk types
    /// stay zero, and the chunks are not padded, so these tests also need a reader that accepts
    /// that.
    /// </summary>
    private static byte[] Glb(string json, byte[] bin)
    {
        var text = Encoding.UTF8.GetBytes(json);
        var file = new byte[28 + text.Length + bin.Length];
        BinaryPrimitives.WriteUInt32LittleEndian(file, 0x46546C67);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(12), text.Length);
        text.CopyTo(file, 20);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(20 + text.Length), bin.Length);
        bin.CopyTo(file, 28 + text.Length);
        return file;
    }

    [Fact]
    public void AccessorsReadByTheirType()
    {
        var glb = new GlbFile(Glb(Model, Bin));

        Assert.Equal([0, 1, 65535], glb.ReadFloats(0, out var components));
        Assert.Equal(1, components);
        Assert.Equal([0, 1, 65535], glb.ReadInts(0, out _));
        Assert.Equal([1.5f, -2], glb.ReadFloats(1, out components));
        Assert.Equal(2, components);
        Assert.Equal([1.5f, -2], glb.Floats(1, out _));
        // Floats become whole numbers by dropping the fraction, so 1.5 gives 1.
        Assert.Equal([1, -2], glb.ReadInts(1, out _));
        Assert.Equal([2147483648f], glb.ReadFloats(5, out _));
        // The view starts at 8 and the accessor adds 4, so the bytes 12 to 19 are read: those of
        // -2f, then 0, 0, 0, 0x80. The view's stride of 99 plays no part.
        Assert.Equal([0, 0, 0, 0xC0, 0, 0, 0, 0x80], glb.Floats(6, out components));
        Assert.Equal(4, components);
        Assert.Equal([0, 0, 1, 0, 0xFF, 0xFF], glb.ReadBufferView(0));
        // Component type 5124 raises for accessor 3, but here the count is missing and taken as
        // zero, so nothing is read and nothing raised.
        Assert.Empty(glb.ReadFloats(4, out _));
    }

    [Fact]
    public void BadAccessorsRaise()
    {
        var glb = new GlbFile(Glb(Model, Bin));

        // Accessor 2 names no buffer view.
        Assert.Throws<IndexOutOfRangeException>(() => glb.ReadFloats(2, out _));
        Assert.Contains("5124", Assert.Throws<InvalidDataException>(() => glb.ReadFloats(3, out _)).Message);
        // Two billion elements of 16 floats are more than an int can count, and far more than the
        // 8 bytes of the view.
        Assert.Throws<ArgumentOutOfRangeException>(() => glb.ReadFloats(7, out _));
    }

    [Fact]
    public void AnimationsAndOtherMembers()
    {
        var glb = new GlbFile(Glb(Model, Bin));

        var (name, node, input, output, rotation) = glb.Animations[0];
        Assert.Equal("Wait", name);
        // The arrays run by channel, not by sampler. Channel 0 names sampler 1 and so gets input 3
        // and output 4; channel 1 names none and gets sampler 0, with 1 and 2.
        Assert.Equal([7, 8], node);
        Assert.Equal([3, 1], input);
        Assert.Equal([4, 2], output);
        Assert.Equal([true, false], rotation);
        (name, node, input, output, rotation) = glb.Animations[1];
        Assert.Null(name);
        Assert.Equal([2, 9], node);
        Assert.Equal((5, 6, false), (input[1], output[1], rotation[1]));
        // The channel that drives scale is marked unused, while the one without a path is not.
        Assert.Equal([true, false], glb.Animations[1].Unused);

        Assert.Equal("根", MiniJson.S(glb.List("nodes")[0], "name"));
        // The member is an object, not a list, which gives an empty list and no error.
        Assert.Empty(glb.List("asset"));
        // Accessors, buffer views and animations have their own readers and do not appear among
        // the general members.
        Assert.Equal(["asset", "nodes"], glb.Json.Keys.Order());
    }

    [Fact]
    public void BrokenFilesRaise()
    {
        var good = Glb(Model, Bin);
        var wrongMagic = good.ToArray();
        wrongMagic[0]++;
        var negative = good.ToArray();
        // Byte 15 is the top byte of the JSON length, so setting its high bit makes the length
        // negative.
        negative[15] = 0x80;

        // Nineteen bytes are one short of the header and the first chunk header together.
        Assert.Equal("不是 glb 档", Assert.Throws<InvalidDataException>(() => new GlbFile(good[..19])).Message);
        Assert.Equal("不是 glb 档", Assert.Throws<InvalidDataException>(() => new GlbFile(wrongMagic)).Message);
        Assert.ThrowsAny<ArgumentException>(() => new GlbFile(negative));
        Assert.ThrowsAny<ArgumentException>(() => new GlbFile(good[..^1]));
        // The cut falls inside the JSON, and the chunk length matches the shortened text, so it is
        // the JSON reader that runs out, not the container check.
        Assert.Throws<IndexOutOfRangeException>(() => new GlbFile(Glb(Model[..400], Bin)));
        Assert.Empty(new GlbFile(Glb("{ }", [])).Accessors);
    }
}
