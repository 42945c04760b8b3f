using System.Buffers.Binary;

namespace Zq.Net.Crypto;

/// <summary>
/// The login connection's cipher. The server's first packet is under a fixed key and a rolling XOR; it brings the
/// session key, under which every later packet travels, either way, with an XOR checksum in its last word.
/// </summary>
public sealed class LoginCrypt
{
    private Blowfish _cipher;
    private bool _first;

    public static byte[] StaticKey => Deployment.LoginKey;

    public LoginCrypt()
    {
        _cipher = new Blowfish(StaticKey);
        _first = true;
    }

    /// <summary>The server's side: it chose the session key and only receives packets under it.</summary>
    public LoginCrypt(byte[] sessionKey) => _cipher = new Blowfish(sessionKey);

    public void SetSessionKey(byte[] key) => _cipher = new Blowfish(key);

    public byte[] Decrypt(byte[] body)
    {
        if (body.Length == 0 || body.Length % 8 != 0) throw new FormatException("登录包长度不是 8 的倍数");
        var plain = body.ToArray();
        for (var i = 0; i < plain.Length; i += 8) _cipher.DecryptBlock(plain.AsSpan(i));
        if (_first)
        {
            _first = false;
            DecXorPass(plain);
        }
        else if (!VerifyChecksum(plain)) throw new FormatException("登录包校验和不对");
        return plain;
    }

    public byte[] Encrypt(byte[] payload)
    {
        var body = new byte[payload.Length + 11 & ~7];
        payload.CopyTo(body, 0);
        AppendChecksum(body);
        for (var i = 0; i < body.Length; i += 8) _cipher.EncryptBlock(body.AsSpan(i));
        return body;
    }

    /// <summary>From the back: the key stands in the last word but one, and loses each word that it uncovers.</summary>
    private static void DecXorPass(byte[] body)
    {
        var key = Word(body, body.Length - 8);
        for (var i = body.Length - 12; i >= 4; i -= 4)
        {
            var word = Word(body, i) ^ key;
            Put(body, i, word);
            key -= word;
        }
    }

    /// <summary>All words but the last.</summary>
    private static uint Checksum(byte[] body)
    {
        var sum = 0u;
        for (var i = 0; i < body.Length - 4; i += 4) sum ^= Word(body, i);
        return sum;
    }

    private static bool VerifyChecksum(byte[] body) => Checksum(body) == Word(body, body.Length - 4);
    private static void AppendChecksum(byte[] body) => Put(body, body.Length - 4, Checksum(body));

    private static uint Word(byte[] body, int at) => BinaryPrimitives.ReadUInt32LittleEndian(body.AsSpan(at));
    private static void Put(byte[] body, int at, uint word) => BinaryPrimitives.WriteUInt32LittleEndian(body.AsSpan(at), word);
}
