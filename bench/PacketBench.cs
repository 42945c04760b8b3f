/*
 * Measures the client's packet handling in two ways. Run first feeds prepared packets of a made-up
 * town to a session by hand, in batches of a frame's size, and reports the time and memory of
 * decoding them. Flood then sends packets over a loopback connection as fast as they go and
 * reports the rate and the memory kept. Decode is used for warming up as well, where its result is
 * dropped.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.Net.Wire;
using Zq.Sandbox.Servers;
using Zq.State;

namespace Zq.Bench;

/// <summary>A minute in a crowded town, decoded without a connection; then a flood from a server on this machine.</summary>
internal static class PacketBench
{
    private const int PerFrame = 200;

    public static void Run(string[] args)
    {
        var town = new CrowdedTown(300);
        var appear = town.Appear();
        var busy = town.Minute(comings: true);
        var calm = town.Minute(comings: false);

        var session = new GameSession(new GameClient());
        for (var round = 0; round < 30; round++) // let the compiler finish
        {
            Decode(session, appear);
            Decode(session, busy);
        }
        Report("whole minute", Decode(session, busy), busy.Count);
        // Sends the appearance of each creature again, unmeasured, before the minute without
        // comings is decoded.
        Decode(session, appear);
        Report("movement and status only", Decode(session, calm), calm.Count);
        Flood(500_000).GetAwaiter().GetResult();
    }

    private static (List<double> Milliseconds, long Bytes) Decode(GameSession session, List<byte[]> packets)
    {
        // Room for a last, shorter batch is included: 450 packets make 200, 200 and 50. The list
        // must not grow later, since Add below runs before the allocation counter is read again.
        var times = new List<double>(packets.Count / PerFrame + 1);
        var bytes = 0L;
        for (var at = 0; at < packets.Count; at += PerFrame)
        {
            // Queueing happens before both counters are read, so the figures cover Pump alone.
            for (var i = at; i < Math.Min(at + PerFrame, packets.Count); i++) session.Net.Receive(packets[i]);
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            session.Net.Pump(PerFrame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            bytes += GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        return (times, bytes);
    }

    private static void Report(string name, (List<double> Milliseconds, long Bytes) run, int packets)
    {
        // The town's minute holds about 9600 packets (300 creatures for 60 seconds at 1/3 + 1/5
        // each), so some 48 batches are sorted here. An empty run would have no median to read.
        var sorted = run.Milliseconds.Order().ToList();
        Console.WriteLine($"{name}: {packets} packets, {PerFrame} take {sorted[sorted.Count / 2]:0.000} ms "
            + $"(95 %: {sorted[sorted.Count * 95 / 100]:0.000}), {(double)run.Bytes / packets:0.0} bytes a packet");
    }

    private static async Task Flood(int count)
    {
        // Port 0 lets the system choose a free one, which the client reads from the listener
        // below.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var serving = Task.Run(async () =>
        {
            using var peer = await listener.AcceptTcpClientAsync();
            var stream = peer.GetStream();
            // The server waits for two messages of the client, with its own answer between them,
            // before the flood begins; the order must match what ConnectAsync expects.
            await Framing.ReadAsync(stream, default);
            await Framing.WriteAsync(stream, Packet.Op(0x2E).C(1).Zero(8).D(1).D(1).ToArray(), default);
            await Framing.ReadAsync(stream, default);
            var move = Packet.Op(0x2F).Zero(28).ToArray();
            // The length in front of a packet counts its own two bytes. A hundred packets go into
            // one buffer, so 500,000 take 5000 writes, and count should be a multiple of 100.
            var frames = new PacketWriter().Each(Enumerable.Range(0, 100), (w, _) => w.H(move.Length + 2).B(move)).ToArray();
            for (var i = 0; i < count / 100; i++) await stream.WriteAsync(frames);
        });

        using var client = new GameClient();
        var handled = 0;
        for (var op = 0; op < 256; op++) client.Register(op, _ => handled++); // the cipher makes other opcodes of it
        var before = GC.GetTotalMemory(true);
        await client.ConnectAsync(new LoginTicket { Server = new ServerEntry { Ip = "127.0.0.1", Port = ((IPEndPoint)listener.LocalEndpoint).Port } }, default);
        var start = Stopwatch.GetTimestamp();
        var taken = 0;
        while (taken < count && client.Connected) taken += client.Pump(PerFrame);
        while (client.Pump(PerFrame) is > 0 and var more) taken += more;
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        // Awaited after the time is taken, so an error on the server's side comes to light here.
        await serving;
        Console.WriteLine($"flood: {taken} packets at {taken / seconds:0} a second, memory grew by {(GC.GetTotalMemory(true) - before) / 1024} KB");
    }
}
