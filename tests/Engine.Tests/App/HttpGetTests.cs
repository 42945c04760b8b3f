/*
 * Runs downloads against a small HTTP server on the loopback address, which each test instance
 * starts in its constructor and stops in Dispose. Serve accepts connections and hands each to
 * Answer, which picks its behaviour from the path in the request. The tests start an HttpGet, let
 * Finish wait for it, then compare its outcome and the temporary file with the known bytes in
 * Whole.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Zq.Engine.App;

namespace Zq.Engine.Tests.App;

public sealed class HttpGetTests : IDisposable
{
    /// <summary>
    /// The values step by 7 modulo 256, so neighbouring bytes differ and a resume that is off by a
    /// few bytes shows up in the comparison.
    /// </summary>
    private static readonly byte[] Whole = Enumerable.Range(0, 200_000).Select(i => (byte)(i * 7)).ToArray();
    /// <summary>
    /// Port 0 lets the system choose a free port; Address can read the real one once the listener
    /// has started.
    /// </summary>
    private readonly TcpListener _server = new(IPAddress.Loopback, 0);
    private readonly string _file = Path.Combine(Path.GetTempPath(), $"zq-{Guid.NewGuid():N}");

    public HttpGetTests()
    {
        _server.Start();
        _ = Serve();
    }

    private string Address => $"http://127.0.0.1:{((IPEndPoint)_server.LocalEndpoint).Port}/";

    /// <summary>/whole honours ranges, /stubborn ignores them, /cut ends half-way, /silent says nothing more, /missing is an error page.</summary>
    private async Task Serve()
    {
        while (true)
        {
            TcpClient client;
            try { client = await _server.AcceptTcpClientAsync(); }
            catch (Exception e) when (e is SocketException or ObjectDisposedException) { return; }
            // Not awaited, so a connection that is being kept silent does not hold up the next
            // one.
            _ = Answer(client);
        }
    }

    private static async Task Answer(TcpClient client)
    {
        using var _ = client;
        var stream = client.GetStream();
        var request = new StringBuilder();
        while (!request.ToString().Contains("\r\n\r\n")) request.Append((char)stream.ReadByte());
        var text = request.ToString();
        // Reads the start of a range such as "bytes=1000-"; without a range, or for /stubborn, the
        // body begins at 0.
        var from = text.Contains("Range: bytes=") && !text.Contains("/stubborn") ? int.Parse(text.Split("bytes=")[1].Split('-')[0]) : 0;
        var (code, body) = text.Contains("/missing")
            ? ("404 Not Found", "error page"u8.ToArray())
            : (from > 0 ? "206 Partial Content" : "200 OK", Whole[from..]);
        // The length announced is that of the full body even when half is sent, which is how the
        // client can tell that a download was cut.
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {code}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"));
        var cut = text.Contains("/cut") || text.Contains("/silent");
        await stream.WriteAsync(cut ? body.AsMemory(0, body.Length / 2) : body);
        // Keeps the connection open, since leaving the method would dispose the client and turn
        // the silence into a cut.
        if (text.Contains("/silent")) await Task.Delay(60_000);
    }

    private static HttpGet Finish(HttpGet request)
    {
        Assert.True(SpinWait.SpinUntil(() => request.Done, 30_000));
        return request;
    }

    [Fact]
    public void A_cut_download_is_resumed_to_the_same_bytes()
    {
        Assert.False(Finish(HttpGet.ToFile(Address + "cut", _file)).Succeeded);
        var have = new FileInfo(_file).Length;
        Assert.InRange(have, 1, Whole.Length - 1);
        // Asks for the part from the current file length on; the 206 shows that the server sent
        // the rest and did not start over.
        var rest = Finish(HttpGet.ToFile(Address + "whole", _file, have));
        Assert.True(rest.Succeeded);
        Assert.Equal(206, rest.Code);
        Assert.Equal(Whole, File.ReadAllBytes(_file));
    }

    [Fact]
    public void Only_wanted_bodies_reach_the_file()
    {
        File.WriteAllBytes(_file, Whole[..1000]);
        var ignored = Finish(HttpGet.ToFile(Address + "stubborn", _file, 1000));
        Assert.Equal((true, 200), (ignored.Succeeded, ignored.Code));
        var missing = Finish(HttpGet.ToFile(Address + "missing", _file, 1000));
        Assert.Equal((false, 404), (missing.Succeeded, missing.Code));
        Assert.False(Finish(HttpGet.ToFile(Address + "whole", _file, 900)).Succeeded);   // another program has written meanwhile
        // The file keeps its length through all three requests: neither the full answer with code
        // 200 nor the error page adds to it, and a start of 900 is refused because the file holds
        // 1000 bytes.
        Assert.Equal(1000, new FileInfo(_file).Length);
    }

    [Fact]
    public void Silence_and_closed_ports_end_with_a_reason()
    {
        var silent = Finish(HttpGet.ToFile(Address + "silent", _file, silence: 0.3));
        Assert.False(silent.Succeeded);
        Assert.NotEmpty(silent.Error);
        Assert.NotEmpty(Finish(HttpGet.ToMemory("http://127.0.0.1:1/")).Error);
        Assert.NotEmpty(Finish(HttpGet.ToMemory("no address")).Error);
    }

    public void Dispose()
    {
        // Stopping the listener makes the pending accept throw, and that ends the loop in Serve.
        _server.Stop();
        File.Delete(_file);
    }
}
