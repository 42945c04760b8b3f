using System.Net.Sockets;

namespace Zq.Net.Wire;

/// <summary>Opens and closes the TCP connection of either server.</summary>
internal static class Connector
{
    /// <summary>How long a server may take for one step of its handshake.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    public static Task<NetworkStream> ConnectAsync(TcpClient tcp, string host, int port, TimeSpan patience, CancellationToken token) =>
        InTime(async limited =>
        {
            await tcp.ConnectAsync(host, port, limited).ConfigureAwait(false);
            return tcp.GetStream();
        }, patience, token);

    /// <summary>An address that swallows packets, or a server that says nothing, would hold the screen for ever.</summary>
    public static async Task<T> InTime<T>(Func<CancellationToken, Task<T>> step, TimeSpan patience, CancellationToken token)
    {
        using var timer = CancellationTokenSource.CreateLinkedTokenSource(token);
        timer.CancelAfter(patience);
        try
        {
            return await step(timer.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            throw new IOException($"{patience.TotalSeconds:0} 秒没回应");
        }
    }

    public static void Close(Stream? stream, TcpClient? tcp)
    {
        try { stream?.Dispose(); } catch (Exception) { /* already gone */ }
        try { tcp?.Dispose(); } catch (Exception) { /* already gone */ }
    }
}
