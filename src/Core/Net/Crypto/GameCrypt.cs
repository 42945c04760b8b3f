using System.Buffers.Binary;

namespace Zq.Net.Crypto;

/// <summary>
/// The game connection's cipher: each byte is XORed with the previous cipher byte and a 16-byte key, in which a
/// counter grows by the length of every body. Both sides must see the same bodies in the same order.
/// </summary>
public sealed class GameCrypt
{
    private readonly byte[] _inKey = new byte[16];
    private readonly byte[] _outKey = new byte[16];

    /// <summary>Bytes 8 to 15 of both keys.</summary>
    public static byte[] Tail => Deployment.GameKey;

    public bool Enabled { get; private set; }

    public void Enable(byte[]? first8)
    {
        if (first8 is not { Length: >= 8 }) throw new ArgumentException("KeyPacket 钥匙不足 8 字节");
        foreach (var key in new[] { _inKey, _outKey })
        {
            first8.AsSpan(0, 8).CopyTo(key);
            Tail.CopyTo(key, 8);
        }
        Enabled = true;
    }

    public void Decrypt(byte[] body)
    {
        if (!Enabled) return;
        byte previous = 0;
        for (var i = 0; i < body.Length; i++)
        {
            var c = body[i];
            body[i] = (byte)(c ^ previous ^ _inKey[i & 15]);
            previous = c;
        }
        Advance(_inKey, body.Length);
    }

    public void Encrypt(byte[] body)
    {
        if (!Enabled) return;
        byte previous = 0;
        for (var i = 0; i < body.Length; i++)
            previous = body[i] = (byte)(body[i] ^ previous ^ _outKey[i & 15]);
        Advance(_outKey, body.Length);
    }

    private static void Advance(byte[] key, int length)
    {
        var counter = key.AsSpan(8, 4);
        BinaryPrimitives.WriteUInt32LittleEndian(counter, BinaryPrimitives.ReadUInt32LittleEndian(counter) + (uint)length);
    }
}
