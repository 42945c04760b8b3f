/*
 * Runs a loopback TCP server: the constructor starts listening and the accept loop, which starts a
 * Serve task per connection without waiting for it. Serve keeps the client registered while the
 * handler runs and disposes it afterwards, whether the handler returned or threw.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Zq.Sandbox.Servers;

/// <summary>Accepts connections from this machine and gives each to <paramref name="serve"/> until it ends.</summary>
internal sealed class Listener : IDisposable
{
    private readonly TcpListener _tcp;
    private readonly ConcurrentDictionary<TcpClient, byte> _clients = new();
    private readonly Func<Stream, Task> _serve;
    private readonly Action<string> _log;

    public Listener(int port, Func<Stream, Task> serve, Action<string> log)
    {
        _serve = serve;
        _log = log;
        _tcp = new TcpListener(IPAddress.Loopback, port);
        _tcp.Start();
        _ = Accept();
    }

    /// <summary>
    /// Asked of the socket, so that port 0 yields the one the system chose.
    /// </summary>
    public int Port => ((IPEndPoint)_tcp.LocalEndpoint).Port;

    private async Task Accept()
    {
        try
        {
            while (true) _ = Serve(await _tcp.AcceptTcpClientAsync().ConfigureAwait(false));
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // stopped
        }
    }

    private async Task Serve(TcpClient client)
    {
        _clients[client] = 0;
        client.NoDelay = true;
        try
        {
            // Hands control back to the accept loop before the handler's synchronous beginning
            // runs.
            await Task.Yield();
            await _serve(client.GetStream()).ConfigureAwait(false);
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException)
        {
            // the client has gone
        }
        catch (Exception e)
        {
            _log($"连线出错：{e.Message}");
        }
        finally
        {
            _clients.TryRemove(client, out _);
            client.Dispose();
        }
    }

    public void Dispose()
    {
        _tcp.Dispose();
        // Closing a client makes its pending read fail, which ends its Serve task.
        foreach (var client in _clients.Keys) client.Dispose();
    }
}
