/*
 * Signs accounts in and sends them on to the game server. Serve opens with a packet holding the
 * scrambled RSA modulus and the session key, then answers requests under that key: credentials,
 * server list, choice of a server. A successful login puts new keys on the account, and the game
 * server later compares the same account's keys with those the client brings. The RSA pair is
 * shared by all connections, while session key, cipher and signed-in account belong to one.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;
using Zq.Net.Crypto;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

internal sealed class LoginServer : IDisposable
{
    /// <summary>Id, online, player against player, players, most players. Every one that is online leads to the same world.</summary>
    private static readonly (int Id, bool Online, bool Pvp, int Players, int Most)[] Servers =
    [
        (1, true, false, 312, 2000),
        (2, true, true, 1480, 2000),
        (3, true, false, 1993, 2000),
        (4, false, false, 0, 2000),
    ];

    /// <summary>Shared by all connections: making one takes longer than the whole exchange.</summary>
    private static readonly Lazy<RSAParameters> Rsa = new(() =>
    {
        // 1024 bits make a modulus of 128 bytes, the length that Scramble's offsets and the
        // credential block rely on.
        using var rsa = RSA.Create(1024);
        return rsa.ExportParameters(true);
    });

    private readonly Listener _listener;
    private readonly Accounts _accounts;
    private readonly int _gamePort;
    private readonly Action<string> _log;

    public LoginServer(int port, Accounts accounts, int gamePort, Action<string> log)
    {
        _accounts = accounts;
        _gamePort = gamePort;
        _log = log;
        // Last, because connections may reach Serve before this constructor returns.
        _listener = new Listener(port, Serve, log);
    }

    public int Port => _listener.Port;

    public void Dispose() => _listener.Dispose();

    private async Task Serve(Stream stream)
    {
        var sessionKey = RandomNumberGenerator.GetBytes(16);
        var crypt = new LoginCrypt(sessionKey);
        const int sessionId = 0x5A510001;

        Task Send(PacketWriter packet) => Framing.WriteAsync(stream, crypt.Encrypt(packet.ToArray()), default);

        var init = Packet.Op(0x00).D(sessionId).D(0xC621).B(Scramble(Rsa.Value.Modulus!)).Zero(16).B(sessionKey).C(0);
        // Bypasses Send: the client learns the session key only from this packet, so it is sealed
        // with the fixed key instead.
        await Framing.WriteAsync(stream, SealFirst(init.ToArray()), default).ConfigureAwait(false);

        Account? account = null;
        while (true)
        {
            var r = new PacketReader(crypt.Decrypt(await Framing.ReadAsync(stream, default).ConfigureAwait(false)));
            var opcode = r.ReadC();
            // Until a login has set the account, any request but credentials ends the connection;
            // the cases below rely on that where they write account!.
            if (opcode != 0x00 && account is null) return;
            switch (opcode)
            {
                case 0x00: // credentials: B 128 sealed block, D session id
                    var (name, password) = OpenCredentials(r.ReadB(128));
                    // 0 means accepted. A wrong session id gives reason 20 without asking the
                    // accounts.
                    var reason = r.ReadD() == sessionId ? _accounts.Login(name, password, out account) : 20;
                    _log($"[登录服] {name}：{(reason == 0 ? "通过" : $"拒绝 {reason}")}");
                    if (reason != 0)
                    {
                        await Send(Packet.Op(0x01).C(reason)).ConfigureAwait(false);
                        return;
                    }
                    account!.NewKeys();
                    var licence = name != Accounts.Unlicensed;
                    // Without a licence the login keys become 0 and the client gets the server
                    // list straight away, in place of the packet that would carry them.
                    if (!licence) account.Keys[0] = account.Keys[1] = 0;
                    await Send(licence ? Packet.Op(0x03).D(account.Keys[0]).D(account.Keys[1]) : ServerList(account)).ConfigureAwait(false);
                    break;
                case 0x05: // server list
                    await Send(ServerList(account!)).ConfigureAwait(false);
                    break;
                case 0x02: // pick: D login keys, C server id
                    r.Skip(8);
                    var id = r.ReadC();
                    // Both an unknown id and a server that is offline, such as 4, are refused with
                    // 16.
                    if (!Servers.Any(s => s.Id == id && s.Online))
                    {
                        await Send(Packet.Op(0x06).C(16)).ConfigureAwait(false);
                        return;
                    }
                    account!.LastServer = id;
                    // The play keys, which the client must show to the game server together with
                    // the login keys.
                    await Send(Packet.Op(0x07).D(account.Keys[2]).D(account.Keys[3])).ConfigureAwait(false);
                    break;
                default:
                    return;
            }
        }
    }

    /// <summary>
    /// The bytes 127, 0, 0, 1 are the loopback address, the one the listener binds to, and each row
    /// carries the same game port.
    /// </summary>
    private PacketWriter ServerList(Account account) => Packet.Op(0x04).C(Servers.Length).C(account.LastServer)
        .Each(Servers, (w, s) => w.C(s.Id).C(127).C(0).C(0).C(1).D(_gamePort).C(0).C(s.Pvp ? 1 : 0)
            .H(s.Players).H(s.Most).C(s.Online ? 1 : 0).D(1).C(0));

    private static (string Name, string Password) OpenCredentials(byte[] sealedBlock)
    {
        var key = Rsa.Value;
        var plain = BigInteger.ModPow(Number(sealedBlock), Number(key.D!), Number(key.Modulus!)).ToByteArray(isUnsigned: true, isBigEndian: true);
        var block = new byte[128];
        // The number drops leading zero bytes, so it is set flush right: 127 bytes start at index
        // 1. Otherwise name and password would be read from shifted places.
        plain.CopyTo(block, 128 - plain.Length);
        return (Text(94, 14), Text(108, 16));

        string Text(int at, int length) => Encoding.ASCII.GetString(block, at, length).TrimEnd('\0');
        static BigInteger Number(byte[] bytes) => new(bytes, isUnsigned: true, isBigEndian: true);
    }

    /// <summary>The client undoes these four steps from the last to the first.</summary>
    private static byte[] Scramble(byte[] modulus)
    {
        // A copy, as the modulus belongs to the shared key. The order of the steps matters: the
        // second XORs in bytes that the first has just swapped, and the fourth uses the first half
        // as steps two and three left it.
        var b = modulus.ToArray();
        for (var i = 0; i < 4; i++) (b[i], b[77 + i]) = (b[77 + i], b[i]);
        for (var i = 0; i < 64; i++) b[i] ^= b[64 + i];
        for (var i = 0; i < 4; i++) b[13 + i] ^= b[52 + i];
        for (var i = 0; i < 64; i++) b[64 + i] ^= b[i];
        return b;
    }

    /// <summary>The first packet: a rolling XOR whose last key stands behind the fields, then the fixed key.</summary>
    private static byte[] SealFirst(byte[] payload)
    {
        // Rounds up to whole cipher blocks with 8 to 15 bytes to spare: 170 become 184, so the
        // rolling key at 176 never overwrites a field.
        var body = new byte[payload.Length + 15 & ~7];
        payload.CopyTo(body, 0);
        var key = (uint)RandomNumberGenerator.GetInt32(int.MaxValue);
        for (var i = 4; i <= body.Length - 12; i += 4)
        {
            var word = body.AsSpan(i, 4);
            var plain = BinaryPrimitives.ReadUInt32LittleEndian(word);
            // The key grows by the plain word before the XOR. A reader therefore starts from the
            // stored last key and works backwards, subtracting each word it recovers. The first
            // four bytes stay out of this.
            key += plain;
            BinaryPrimitives.WriteUInt32LittleEndian(word, plain ^ key);
        }
        BinaryPrimitives.WriteUInt32LittleEndian(body.AsSpan(body.Length - 8), key);
        var cipher = new Blowfish(LoginCrypt.StaticKey);
        for (var i = 0; i < body.Length; i += 8) cipher.EncryptBlock(body.AsSpan(i));
        return body;
    }
}
