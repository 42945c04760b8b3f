namespace Zq.Net;

/// <summary>
/// The two secrets that a client shares with the servers it is deployed for. The settings keys "loginkey" and
/// "gamekey" replace them before the first connection; the built-in pair is that of the stand-in servers.
/// </summary>
public static class Deployment
{
    private static byte[] _loginKey = Convert.FromHexString("5A712D7A682D6C6F63616C2D6B65790A");
    private static byte[] _gameKey = Convert.FromHexString("C83E51A9076BD214");

    /// <summary>16 bytes: opens the login server's first packet.</summary>
    public static byte[] LoginKey { get => _loginKey; set => _loginKey = Checked(value, 16, "loginkey"); }

    /// <summary>8 bytes: the second half of the game cipher's keys.</summary>
    public static byte[] GameKey { get => _gameKey; set => _gameKey = Checked(value, 8, "gamekey"); }

    private static byte[] Checked(byte[] key, int length, string name) =>
        key.Length == length ? key : throw new ArgumentException($"{name} 要 {length} 字节，收到 {key.Length} 字节");
}
