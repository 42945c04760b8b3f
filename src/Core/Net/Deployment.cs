namespace Zq.Net;

/// <summary>
/// The two secrets that a client shares with the servers it is deployed for. The built-in pair is that of the
/// stand-in servers; the settings keys "loginkey" and "gamekey", in hexadecimal digits, replace it.
/// </summary>
public static class Deployment
{
    /// <summary>16 bytes: opens the login server's first packet.</summary>
    public static byte[] LoginKey { get; private set; } = Convert.FromHexString("5A712D7A682D6C6F63616C2D6B65790A");

    /// <summary>8 bytes: the second half of the game cipher's keys.</summary>
    public static byte[] GameKey { get; private set; } = Convert.FromHexString("C83E51A9076BD214");

    /// <summary>Once, at the start. A value that is no key is reported, without showing it, and left out.</summary>
    public static void Read(IReadOnlyDictionary<string, string>? settings, Action<string> log)
    {
        LoginKey = Key("loginkey", LoginKey);
        GameKey = Key("gamekey", GameKey);

        byte[] Key(string name, byte[] known)
        {
            if (settings?.GetValueOrDefault(name) is not { Length: > 0 } text) return known;
            if (text.Length == known.Length * 2 && text.All(char.IsAsciiHexDigit)) return Convert.FromHexString(text);
            log($"测试设定 {name}：要 {known.Length * 2} 位十六进制数字");
            return known;
        }
    }
}
