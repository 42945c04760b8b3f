using System.Net.Sockets;
using System.Numerics;
using System.Security.Cryptography;
using Zq.Net.Crypto;
using Zq.Net.Wire;

namespace Zq.Net.Login;

/// <summary>
/// One exchange with the login server: <see cref="AuthenticateAsync"/> brings the list of game servers,
/// <see cref="SelectServerAsync"/> the ticket for one of them. After a failure the owner disposes it and makes a new one.
/// </summary>
public sealed class LoginClient : IDisposable
{
    private readonly LoginCrypt _crypt = new();
    private TcpClient? _tcp;
    private NetworkStream? _stream;
    private int _sessionId;
    private int _loginOk1;
    private int _loginOk2;
    private string _account = "";

    /// <summary>Progress, one line each; called from worker threads.</summary>
    public Action<string> Log = _ => { };

    /// <summary>The server that this account used last; 0 until the list has come.</summary>
    public int LastServer { get; set; }

    public List<ServerEntry> Servers { get; } = [];

    public async Task<List<ServerEntry>> AuthenticateAsync(string host, int port, string account, string password, CancellationToken token)
    {
        _account = account.ToLowerInvariant();
        _tcp = new TcpClient { NoDelay = true };
        _stream = await Connector.ConnectAsync(_tcp, host, port, Connector.Patience, token).ConfigureAwait(false);

        var modulus = ReadInit(await ReceiveAsync(token).ConfigureAwait(false));
        await SendAsync(Packet.Op(0x00).B(SealCredentials(_account, password, modulus)).D(_sessionId).Zero(16), token).ConfigureAwait(false);

        var reply = await ReceiveAsync(token).ConfigureAwait(false);
        var answer = reply.ReadC();
        if (answer == 0x03)
        {
            (_loginOk1, _loginOk2) = (reply.ReadD(), reply.ReadD());
            Log("帐号密码通过");
            await SendAsync(Packet.Op(0x05).D(_loginOk1).D(_loginOk2).C(4), token).ConfigureAwait(false);
            reply = await ExpectAsync(0x04, "服务器列表", token).ConfigureAwait(false);
        }
        else if (answer != 0x04) throw Refusal(answer, reply, "登录");
        ReadServers(reply);   // a server that gives no login keys has sent it at once
        return Servers;
    }

    public async Task<LoginTicket> SelectServerAsync(int serverId, CancellationToken token)
    {
        var server = Servers.Find(s => s.Id == serverId) ?? throw new LoginException($"列表里没有服务器 #{serverId}");
        await SendAsync(Packet.Op(0x02).D(_loginOk1).D(_loginOk2).C(serverId), token).ConfigureAwait(false);
        var reply = await ExpectAsync(0x07, "选服务器", token).ConfigureAwait(false);
        var ticket = new LoginTicket
        {
            Account = _account,
            LoginOk1 = _loginOk1,
            LoginOk2 = _loginOk2,
            PlayOk1 = reply.ReadD(),
            PlayOk2 = reply.ReadD(),
            Server = server,
        };
        Log("拿到进服通行证");
        Dispose();
        return ticket;
    }

    /// <summary>May be called while an exchange is waiting: it then fails.</summary>
    public void Dispose()
    {
        Connector.Close(_stream, _tcp);
        _stream = null;
        _tcp = null;
    }

    /// <summary>00  first packet: D session id, D revision, B 128 scrambled modulus, B 16 -, B 16 session key</summary>
    private byte[] ReadInit(PacketReader r)
    {
        if (r.ReadC() != 0x00) throw new LoginException("第一个包不是 Init");
        _sessionId = r.ReadD();
        var revision = r.ReadD();
        var modulus = Unscramble(r.ReadB(128));
        r.Skip(16);
        _crypt.SetSessionKey(r.ReadB(16));
        Log($"Init 收到：session={_sessionId:X8} revision={revision:X}");
        return modulus;
    }

    /// <summary>
    /// 04  server list: C count, C last server, per server C id, C x 4 address, D port, C -, C pvp, H players, H most
    /// players, C online, D type, C -
    /// </summary>
    private void ReadServers(PacketReader r)
    {
        int count = r.ReadC();
        LastServer = r.ReadC();
        Servers.Clear();
        r.ReadList(Servers, count, 0, static r =>
        {
            var server = new ServerEntry { Id = r.ReadC(), Ip = $"{r.ReadC()}.{r.ReadC()}.{r.ReadC()}.{r.ReadC()}", Port = r.ReadD() };
            r.Skip(1);
            server.Pvp = r.ReadC() != 0;
            server.CurrentPlayers = r.ReadH() & 0xFFFF;
            server.MaxPlayers = r.ReadH() & 0xFFFF;
            server.Online = r.ReadC() != 0;
            server.ServerType = r.ReadD();
            r.Skip(1);
            return server;
        });
        Log($"服务器列表：{count} 台，上次 #{LastServer}");
    }

    private async Task<PacketReader> ReceiveAsync(CancellationToken token) =>
        new(_crypt.Decrypt(await Connector.InTime(limited => Framing.ReadAsync(Stream, limited), Connector.Patience, token).ConfigureAwait(false)));

    private async Task<PacketReader> ExpectAsync(int opcode, string step, CancellationToken token)
    {
        var r = await ReceiveAsync(token).ConfigureAwait(false);
        var got = r.ReadC();
        return got == opcode ? r : throw Refusal(got, r, step);
    }

    private Task SendAsync(PacketWriter payload, CancellationToken token) =>
        Framing.WriteAsync(Stream, _crypt.Encrypt(payload.ToArray()), token);

    /// <summary>The owner may dispose the client between two steps of an exchange that it has given up.</summary>
    private NetworkStream Stream => _stream ?? throw new EndOfStreamException("连线被对方关掉了");

    private static LoginException Refusal(int opcode, PacketReader r, string step)
    {
        switch (opcode)
        {
            case 0x06:
                int play = r.ReadC();
                return new LoginException($"{step}被拒（PlayFail {play:X2}）", play);
            case 0x02:
                var kicked = r.ReadD();
                return new LoginException($"{step}被拒（帐号被踢 {kicked}）", kicked);
            case 0x01:
                int login = r.ReadC();
                return new LoginException($"{step}被拒（LoginFail {login:X2}：{LoginReasons.Text(login)}）", login);
            default:
                return new LoginException($"{step}收到意外的封包 0x{opcode:X2}");
        }
    }

    /// <summary>The account at 94 and the password at 108 of an otherwise empty block, under the server's RSA key.</summary>
    private static byte[] SealCredentials(string account, string password, byte[] modulus)
    {
        var block = new byte[128];
        try
        {
            WriteAscii(block.AsSpan(94, 14), account);
            WriteAscii(block.AsSpan(108, 16), password);
            return RsaRaw(block, modulus);
        }
        finally
        {
            CryptographicOperations.ZeroMemory(block);
        }
    }

    private static void WriteAscii(Span<byte> field, string? text)
    {
        if (string.IsNullOrEmpty(text) || text.Length > field.Length) throw new LoginException("帐号或密码长度不对");
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] is < '!' or > '~') throw new LoginException("帐号密码只能用英文、数字和符号");
            field[i] = (byte)text[i];
        }
    }

    /// <summary>The server shuffles the modulus; this is its way back.</summary>
    private static byte[] Unscramble(byte[] b)
    {
        for (var i = 0; i < 64; i++) b[64 + i] ^= b[i];
        for (var i = 0; i < 4; i++) b[13 + i] ^= b[52 + i];
        for (var i = 0; i < 64; i++) b[i] ^= b[64 + i];
        for (var i = 0; i < 4; i++) (b[i], b[77 + i]) = (b[77 + i], b[i]);
        return b;
    }

    /// <summary>RSA without padding, as the login server expects it: always 128 bytes.</summary>
    private static byte[] RsaRaw(byte[] block, byte[] modulus)
    {
        var cipher = BigInteger.ModPow(Number(block), 65537, Number(modulus)).ToByteArray(isUnsigned: true, isBigEndian: true);
        var result = new byte[128];
        cipher.CopyTo(result, 128 - cipher.Length);
        return result;
    }

    private static BigInteger Number(byte[] bytes) => new(bytes, isUnsigned: true, isBigEndian: true);
}
