/*
 * Runs a GameClient against a small scripted server on the loopback address. Connect plays the
 * server on a background task: it checks the opening packet, sends the key packet and hands the
 * stream to the test's script, whose return closes the connection. On the client side, packets and
 * the end of the connection are queued and reach handlers only when the test calls Pump. Waiting
 * is bounded by Soon, so a hang becomes a failure.
 */
using System.Net;
using System.Net.Sockets;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.Net.Wire;

namespace Zq.Core.Tests.Net;

public sealed class GameClientTests : IDisposable
{
    private CancellationToken Soon { get; } = new CancellationTokenSource(TimeSpan.FromSeconds(60)).Token;

    /// <summary>
    /// Port 0 lets the system choose a free one, which the tests read back from LocalEndpoint.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Lines may come from the client's background work, so the list is locked for writing.
    /// </summary>
    private readonly List<string> _log = [];
    private readonly GameClient _client;

    public GameClientTests()
    {
        _listener.Start();
        _client = new GameClient { Log = line => { lock (_log) _log.Add(line); } };
    }

    public void Dispose()
    {
        _client.Dispose();
        _listener.Dispose();
    }

    /// <summary>Connects to a server whose whole script is <paramref name="play"/>.</summary>
    private async Task Connect(PacketWriter keyPacket, Func<Stream, Task> play)
    {
        // The task is not awaited. An assertion that fails in here closes the peer, and the test
        // sees that as a lost connection or a timeout.
        _ = Task.Run(async () =>
        {
            using var peer = await _listener.AcceptTcpClientAsync();
            var stream = peer.GetStream();
            // After the opcode comes the protocol version with its low byte first: 12 + 256 = 268,
            // the number named in the refusal below.
            Assert.Equal([0x0E, 12, 1, 0, 0], await Framing.ReadAsync(stream, Soon));
            await Framing.WriteAsync(stream, keyPacket.ToArray(), Soon);
            await play(stream);
        });
        var server = new ServerEntry { Ip = "127.0.0.1", Port = ((IPEndPoint)_listener.LocalEndpoint).Port };
        await _client.ConnectAsync(new LoginTicket { Account = "a", LoginOk1 = 1, LoginOk2 = 2, PlayOk1 = 3, PlayOk2 = 4, Server = server }, Soon);
    }

    /// <summary>
    /// The 1 behind the opcode means accepted, and the eight bytes after it are the key. With
    /// cipher 0 the later packets travel in plain form, so the scripts can read them directly.
    /// </summary>
    private static PacketWriter Welcome(int cipher = 0) => Packet.Op(0x2E).C(1).Zero(8).D(cipher).D(7);

    /// <summary>
    /// Looks every 5 ms until there is a result; null means not yet. Once Soon runs out, the delay
    /// throws and ends the loop.
    /// </summary>
    private async Task<T> Eventually<T>(Func<T?> look) where T : class
    {
        while (true)
        {
            if (look() is { } found) return found;
            await Task.Delay(5, Soon);
        }
    }

    [Fact]
    public async Task PacketsBeforeTheEndAreHandledFirstAndTheEndIsReportedOnce()
    {
        var (handled, reasons) = (0, new List<string>());
        _client.Register(0x01, _ => handled++);
        _client.Disconnected += reasons.Add;
        await Connect(Welcome(), async stream =>
        {
            // The ticket's numbers go out as PlayOk2, PlayOk1, LoginOk1, LoginOk2, which is not
            // the order of their names.
            Assert.Equal(Packet.Op(0x2B).S("a").D(4).D(3).D(1).D(2).D(1).ToArray(), await Framing.ReadAsync(stream, Soon));
            for (var i = 0; i < 300; i++) await Framing.WriteAsync(stream, [0x01], Soon);
        });
        // Connected turns false without any Pump, and by then the 300 packets are waiting in the
        // queue.
        await Eventually(() => _client.Connected ? null : _client);
        // Pump takes 200 at most, so the reason must still wait behind the remaining 100.
        Assert.Equal((200, 200, 0), (_client.Pump(200), handled, reasons.Count));
        await Eventually(() => { _client.Pump(200); return reasons.Count > 0 ? reasons : null; });
        // One more round, to catch a second report of the same end.
        _client.Pump(200);
        Assert.Equal((300, "连线被对方关掉了"), (handled, Assert.Single(reasons)));
    }

    [Fact]
    public async Task SendsArriveInTheOrderOfTheCalls()
    {
        var order = new TaskCompletionSource<List<int>>();
        await Connect(Welcome(), async stream =>
        {
            var got = new List<int>();
            // Takes the entry packet off the stream, so that only the numbered ones are counted.
            await Framing.ReadAsync(stream, Soon);
            while (got.Count < 500) got.Add(new PacketReader(await Framing.ReadAsync(stream, Soon), 1).ReadD());
            order.SetResult(got);
        });
        for (var i = 0; i < 500; i++) _client.Send(Packet.Op(0x05).D(i).ToArray());
        Assert.Equal(Enumerable.Range(0, 500), await order.Task.WaitAsync(Soon));
    }

    [Fact]
    public async Task TheFirstReasonOfAnEndStays()
    {
        var reasons = new List<string>();
        _client.Disconnected += reasons.Add;
        await Connect(Welcome(), stream => Task.Delay(Timeout.Infinite, Soon));
        // The two bytes of length make this 65536, one more than a 16-bit length can express. The
        // send ends the connection, and the Dispose after it must not replace that reason.
        await _client.SendAsync(new byte[65534]);
        _client.Dispose();
        await Eventually(() => { _client.Pump(1); return reasons.Count > 0 ? reasons : null; });
        Assert.Equal("封包太大：65536", Assert.Single(reasons));
    }

    /// <summary>
    /// In turn: a wrong opcode, a version refused by a zero byte, and a packet of 4 bytes that
    /// breaks off inside the key.
    /// </summary>
    [Theory]
    [InlineData("2F", "游戏服第一个包不是 KeyPacket")]
    [InlineData("2E00", "游戏服不接受协议版本 268")]
    [InlineData("2E010102", "封包读过头：位置 2 要 8 字节，总长 4")]
    public async Task ABadKeyPacketEndsTheEntry(string hex, string message)
    {
        var error = await Assert.ThrowsAnyAsync<Exception>(() => Connect(new PacketWriter().B(Convert.FromHexString(hex)), _ => Task.CompletedTask));
        Assert.Equal(message, error.Message);
    }

    [Fact]
    public async Task ASilentServerIsGivenUp()
    {
        _client.Patience = TimeSpan.FromSeconds(1);
        var server = new ServerEntry { Ip = "127.0.0.1", Port = ((IPEndPoint)_listener.LocalEndpoint).Port };
        // Nobody accepts the connection, but the listener's backlog completes it, so it is the
        // missing answer that runs into Patience.
        var error = await Assert.ThrowsAsync<IOException>(() => _client.ConnectAsync(new LoginTicket { Server = server }, Soon));
        Assert.Equal("1 秒没回应", error.Message);
    }

    [Fact]
    public void ThePumpSurvivesWhatItCannotRead()
    {
        _client.Register(0x0B, r => r.ReadD());
        _client.Register(0x0C, _ => throw new InvalidOperationException("坏了"));
        _client.Send([0x01]); // never connected: nothing happens
        foreach (var body in new byte[][] { [], [0xFE], [0xFE, 1], [0x99], [0x99, 1], [0xFE, 0x23, 1], [0xFE, 0x23, 1], [0x0B, 1], [0x0B], [0x0C] })
            _client.Receive(body);
        // The count covers all ten bodies, also the empty one and those whose handler throws.
        Assert.Equal(10, _client.Pump(200));
        // An unknown opcode is logged once however often it comes, a failing handler each time.
        // The extended number has its low byte first, so 23 01 reads 0123, and bodies too short to
        // hold one leave no line.
        Assert.Equal(["还没接的封包 99", "还没接的扩充封包 FE:0123", "处理封包 0B 出错：封包读过头：位置 1 要 4 字节，总长 2", "处理封包 0B 出错：封包读过头：位置 1 要 4 字节，总长 1", "处理封包 0C 出错：坏了"], _log);
    }

    [Fact]
    public async Task AServerThatNeverReadsLosesTheConnection()
    {
        await Connect(Welcome(), _ => Task.Delay(Timeout.Infinite, Soon));
        var body = new byte[60_000];
        // That is 1.2 GB, far beyond what the socket buffers hold. Send does not wait, so the
        // client has to give up the connection rather than let the backlog grow.
        for (var i = 0; i < 20_000; i++) _client.Send(body);
        Assert.False(_client.Connected);
        lock (_log) Assert.Contains("游戏服断线：对方一直不收资料", _log);
    }
}
