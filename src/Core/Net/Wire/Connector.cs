using System.Net.Sockets;

namespace Zq.Net.Wire;

/// <summary>Opens and closes the TCP connection of either server.</summary>
internal static class Connector
{
    /// <summary>How long a server may take for one step of its handshake.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>
    /// Seconds until a line that has died without a word is given up. The system sends again after pauses that double, so
    /// half of it is the longest stall that every connection survives.
    /// </summary>
    private const int Deadline = 70;

    public static Task<NetworkStream> ConnectAsync(TcpClient tcp, string host, int port, TimeSpan patience, CancellationToken token) =>
        InTime(async limited =>
        {
            await tcp.ConnectAsync(host, port, limited).ConfigureAwait(false);
            Watch(tcp.Client);
            return tcp.GetStream();
        }, patience, token);

    private static void Watch(Socket line)
    {
        try
        {
            // While nothing is said, by probes.
            line.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, Deadline - 50);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 10);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, 5);
            // While something sent hasn't arrived: TCP_MAXRT, TCP_RXT_CONNDROPTIME, TCP_USER_TIMEOUT.
            var (option, value) = OperatingSystem.IsWindows() ? (5, Deadline) : OperatingSystem.IsMacOS() ? (0x80, Deadline) : (18, Deadline * 1000);
            line.SetRawSocketOption((int)SocketOptionLevel.Tcp, option, BitConverter.GetBytes(value));
        }
        catch (SocketException) { /* a system without them takes longer to notice */ }
    }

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
