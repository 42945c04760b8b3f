using System.Net.Sockets;

namespace Zq.Net.Wire;

/// <summary>Words a failed connection for the player: the system's own messages are English and name addresses.</summary>
public static class NetFailure
{
    public static string Text(Exception failure) => Known(failure) ?? failure.Message;

    /// <summary>Null unless it is one of the usual troubles of a network.</summary>
    public static string? Known(Exception failure)
    {
        for (var e = failure; e != null; e = e.InnerException)
            if (e is SocketException socket) return Text(socket.SocketErrorCode);
        return null;
    }

    private static string? Text(SocketError code) => code switch
    {
        SocketError.ConnectionRefused => "对方没有开",
        SocketError.ConnectionReset or SocketError.ConnectionAborted or SocketError.Shutdown or SocketError.OperationAborted => "连线被对方关掉了",
        SocketError.TimedOut or SocketError.NetworkReset => "连线超时",
        SocketError.HostNotFound or SocketError.NoData or SocketError.TryAgain => "找不到这个主机",
        SocketError.NetworkUnreachable or SocketError.HostUnreachable or SocketError.NetworkDown => "网络不通",
        _ => null,
    };
}
