/*
 * Checks the byte layer below the packets: PacketWriter and PacketReader for fields and lists,
 * Framing for the length prefix around a body. Values make a round trip through writer and reader,
 * while hand-made bytes show where reading has to stop. Errors are compared by their whole
 * message, so a changed wording fails here too.
 */
using Zq.Net.Wire;

namespace Zq.Core.Tests.Net;

public class WireTests
{
    [Fact]
    public void FieldsComeBackAsTheyWereWritten()
    {
        // C keeps only the low byte, so 0x1FF comes back as 0xFF; a null text comes back as an
        // empty one.
        var r = new PacketReader(new PacketWriter().C(0x1FF).H(-1).D(int.MinValue).Q(long.MaxValue).F(0.25).S("龙A").S(null).B([1, 2]).Zero(3).ToArray());
        Assert.Equal(0xFF, r.ReadC());
        Assert.Equal(-1, r.ReadH());
        Assert.Equal(int.MinValue, r.ReadD());
        Assert.Equal(long.MaxValue, r.ReadQ());
        Assert.Equal(0.25, r.ReadF());
        Assert.Equal("龙A", r.ReadS());
        Assert.Equal("", r.ReadS());
        Assert.Equal([1, 2], r.ReadB(2));
        r.Skip(3);
        Assert.Equal(0, r.Remaining);
    }

    [Theory]
    [InlineData(5, "封包读过头：位置 1 要 5 字节，总长 4")]
    [InlineData(-1, "封包读过头：位置 1 要 -1 字节，总长 4")]
    [InlineData(int.MaxValue, "封包读过头：位置 1 要 2147483647 字节，总长 4")]
    public void ACountFromTheServerCannotLeaveThePacket(int count, string message)
    {
        // From position 1 of 4 bytes only 3 remain. The largest int would overflow if it were
        // added to the position, and a failed read must leave the position where it was.
        var r = new PacketReader(new byte[4], 1);
        Assert.Equal(message, Assert.Throws<FormatException>(() => r.Skip(count)).Message);
        Assert.Equal(message, Assert.Throws<FormatException>(() => r.ReadB(count)).Message);
        Assert.Equal(1, r.Position);
    }

    [Fact]
    public void ATextWithoutEndIsAFormatError()
    {
        var r = new PacketReader([0x41, 0, 0x42]);
        // The first character takes bytes 0 and 1; the next needs 2 bytes at position 2, where one
        // is left.
        Assert.Equal("封包读过头：位置 2 要 2 字节，总长 3", Assert.Throws<FormatException>(() => r.ReadS()).Message);
    }

    [Fact]
    public void ListsEndByTheBytesThatRemain()
    {
        var read = new List<int>();
        // 11 bytes hold two records of 4, so the huge count stops after two.
        new PacketReader(new byte[11]).ReadList(read, int.MaxValue, 4, r => r.ReadD());
        Assert.Equal(2, read.Count);
        // A record size of 0 sets no such limit: two numbers are added, the third finds 3 of its 4
        // bytes, and the list keeps 2 + 2 = 4.
        Assert.Throws<FormatException>(() => new PacketReader(new byte[11]).ReadList(read, int.MaxValue, 0, r => r.ReadD()));
        Assert.Equal(4, read.Count);
    }

    [Fact]
    public async Task FramesCarryTheirLength()
    {
        var stream = new MemoryStream();
        // The prefix counts its own 2 bytes, so the largest body is 65535 - 2 = 65533.
        await Framing.WriteAsync(stream, new byte[Framing.MaxBody], default);
        Assert.Equal([0xFF, 0xFF], stream.ToArray()[..2]);
        stream.Position = 0;
        Assert.Equal(Framing.MaxBody, (await Framing.ReadAsync(stream, default)).Length);
        Assert.Equal("封包太大：65536", (await Assert.ThrowsAsync<IOException>(() => Framing.WriteAsync(stream, new byte[65534], default))).Message);
    }

    [Theory]
    [InlineData("0100", "封包长度不对：1")]
    [InlineData("05", "连线被对方关掉了")]
    [InlineData("050001", "连线被对方关掉了")]
    public async Task ABrokenFrameSaysWhy(string hex, string message)
    {
        // 0100 is a length of 1, less than the prefix itself; 050001 announces 3 body bytes and
        // brings one.
        var error = await Assert.ThrowsAnyAsync<IOException>(() => Framing.ReadAsync(new MemoryStream(Convert.FromHexString(hex)), default));
        Assert.Equal(message, error.Message);
    }
}
