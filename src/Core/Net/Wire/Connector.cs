using System.Net.Sockets;

namespace Zq.Net.Wire;

/// <summary>Opens and closes the TCP connection of either server.</summary>
internal static class Connector
{
    /// <summary>Gives up after <paramref name="limit"/>: an address that swallows packets would hold the screen for minutes.</summary>
    public static async Task<NetworkStream> ConnectAsync(TcpClient tcp, string host, int port, TimeSpan limit, CancellationToken token)
    {
        using var timer = CancellationTokenSource.CreateLinkedTokenSource(token);
        timer.CancelAfter(limit);
        try
        {
            await tcp.ConnectAsync(host, port, timer.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            throw new IOException("连线超时");
        }
        return tcp.GetStream();
    }

    public static void Close(Stream? stream, TcpClient? tcp)
    {
        try { stream?.Dispose(); } catch (Exception) { /* already gone */ }
        try { tcp?.Dispose(); } catch (Exception) { /* already gone */ }
    }
}
