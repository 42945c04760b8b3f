using System.Collections.Concurrent;
using System.Net.Sockets;
using Zq.Net.Crypto;
using Zq.Net.Login;
using Zq.Net.Wire;

namespace Zq.Net.Game;

public delegate void PacketHandler(PacketReader reader);

/// <summary>
/// The connection to one game server. A worker receives and deciphers; <see cref="Pump"/>, called once a frame on the
/// main thread, runs the handlers; <see cref="Send"/> may be called from any thread.
/// </summary>
public sealed class GameClient : IDisposable
{
    public const int ProtocolRevision = 268;

    /// <summary>The worker stops reading while this much waits for the pump; the server then has to wait too.</summary>
    private const long InboxLimit = 64 << 20;

    /// <summary>What a waiting packet takes beside its body: the array's head and its place in the queue.</summary>
    private const int PacketCost = 64;

    /// <summary>With so many sends waiting the server has stopped reading.</summary>
    private const int MostWaitingSends = 10_000;

    private readonly GameCrypt _crypt = new();
    private readonly Lock _sendLock = new();
    private readonly ConcurrentQueue<byte[]> _inbox = new();
    private readonly PacketHandler?[] _handlers = new PacketHandler?[256];
    private readonly Dictionary<int, PacketHandler> _exHandlers = [];
    private readonly HashSet<int> _unknownSeen = [];
    private readonly PacketReader _reader = new([]);
    private TcpClient? _tcp;
    private volatile Stream? _stream;
    private CancellationTokenSource? _cts;
    private Task _receiving = Task.CompletedTask;
    private Task _lastSend = Task.CompletedTask;
    private volatile string? _closeReason;
    private long _inboxBytes;
    private int _waitingSends;

    /// <summary>Progress and trouble, one line each; called from worker threads too.</summary>
    public Action<string> Log = _ => { };

    /// <summary>Anything but a short packet is our own fault: whoever listens can note where it happened.</summary>
    public event Action<Exception>? HandlerFailed;

    /// <summary>Raised once, by <see cref="Pump"/>, when the connection has ended and every packet has been handled.</summary>
    public event Action<string>? Disconnected;

    internal TimeSpan Patience = Connector.Patience;

    /// <summary>Sees every plain body that is sent, connected or not, before the cipher.</summary>
    internal Action<byte[]>? Sending;

    public bool Connected => _tcp is not null && _closeReason is null;
    public bool Encrypted => _crypt.Enabled;
    public int ServerId { get; set; }

    public void Register(int opcode, PacketHandler handler) => _handlers[opcode] = handler;

    public void RegisterEx(int subOpcode, PacketHandler handler) => _exHandlers[subOpcode] = handler;

    /// <summary>What the last handler left unread of its packet.</summary>
    internal int Unread => _reader.Remaining;

    /// <summary>The keys with a handler, as the log writes them.</summary>
    internal IEnumerable<string> BoundKeys =>
        Enumerable.Range(0, 256).Where(op => _handlers[op] is not null).Select(op => KeyText(op))
            .Concat(_exHandlers.Keys.Order().Select(sub => KeyText(0xFE0000 + sub)));

    /// <summary>Runs the entry handshake and starts receiving. After a failure the owner disposes the client.</summary>
    public async Task ConnectAsync(LoginTicket ticket, CancellationToken token)
    {
        _tcp = new TcpClient { NoDelay = true };
        var stream = await Connector.ConnectAsync(_tcp, ticket.Server.Ip, ticket.Server.Port, Patience, token).ConfigureAwait(false);
        _stream = stream;

        await Framing.WriteAsync(stream, Packet.Op(0x0E).D(ProtocolRevision).ToArray(), token).ConfigureAwait(false);
        ReadKeyPacket(new PacketReader(await Connector.InTime(limited => Framing.ReadAsync(stream, limited), Patience, token).ConfigureAwait(false)));

        await SendAsync(Packet.Op(0x2B).S(ticket.Account)
            .D(ticket.PlayOk2).D(ticket.PlayOk1).D(ticket.LoginOk1).D(ticket.LoginOk2).D(1).ToArray()).ConfigureAwait(false);
        _cts = new CancellationTokenSource();
        _receiving = Task.Run(() => ReceiveLoop(stream, _cts.Token), CancellationToken.None);
    }

    /// <summary>2E  key packet: C result, B 8 key bytes, D cipher on, D server id</summary>
    private void ReadKeyPacket(PacketReader r)
    {
        if (r.Remaining == 0 || r.ReadC() != 0x2E) throw new InvalidOperationException("游戏服第一个包不是 KeyPacket");
        if (r.ReadC() != 1) throw new InvalidOperationException($"游戏服不接受协议版本 {ProtocolRevision}");
        var key = r.ReadB(8);
        var cipherOn = r.ReadD() != 0;
        ServerId = r.ReadD();
        if (cipherOn) _crypt.Enable(key);
        Log($"KeyPacket：服务器 #{ServerId}，封包加密{(cipherOn ? "开" : "关")}");
    }

    private async Task ReceiveLoop(Stream stream, CancellationToken token)
    {
        try
        {
            while (!token.IsCancellationRequested)
            {
                var body = await Framing.ReadAsync(stream, token).ConfigureAwait(false);
                _crypt.Decrypt(body);
                Receive(body);
                while (Interlocked.Read(ref _inboxBytes) > InboxLimit && _closeReason is null)
                    await Task.Delay(10, token).ConfigureAwait(false);
            }
        }
        catch (OperationCanceledException)
        {
            Close("自己断线");
        }
        catch (Exception e)
        {
            Close(NetFailure.Text(e));
        }
    }

    /// <summary>Queues a plain body as if the server had sent it.</summary>
    internal void Receive(byte[] body)
    {
        Interlocked.Add(ref _inboxBytes, body.Length + PacketCost);
        _inbox.Enqueue(body);
    }

    /// <summary>Handles at most <paramref name="max"/> queued packets and returns how many it took.</summary>
    public int Pump(int max)
    {
        var taken = 0;
        while (taken < max && _inbox.TryDequeue(out var body))
        {
            taken++;
            Interlocked.Add(ref _inboxBytes, -(body.Length + PacketCost));
            Dispatch(body);
        }
        if (_closeReason is { } reason && _receiving.IsCompleted && _inbox.IsEmpty)
            Interlocked.Exchange(ref Disconnected, null)?.Invoke(reason);
        return taken;
    }

    private void Dispatch(byte[] body)
    {
        if (body.Length == 0) return;
        _reader.Reset(body);
        int key = _reader.ReadC();
        PacketHandler? handler;
        if (key != 0xFE) handler = _handlers[key];
        else
        {
            if (_reader.Remaining < 2) return;
            var sub = _reader.ReadH() & 0xFFFF;
            key = 0xFE0000 + sub;
            _exHandlers.TryGetValue(sub, out handler);
        }

        if (handler is null)
        {
            if (_unknownSeen.Add(key)) Log((key < 0xFE0000 ? "还没接的封包 " : "还没接的扩充封包 ") + KeyText(key));
            return;
        }
        try
        {
            handler(_reader);
        }
        catch (Exception e)
        {
            Log($"处理封包 {KeyText(key)} 出错：{e.Message}");
            if (e is not FormatException) HandlerFailed?.Invoke(e);
        }
    }

    private static string KeyText(int key) => key < 0xFE0000 ? $"{key:X2}" : $"FE:{key & 0xFFFF:X4}";

    /// <summary>Sends without waiting. A failure closes the connection; the caller learns nothing of it.</summary>
    public void Send(byte[] body) => _ = SendAsync(body);

    /// <summary>Each send is chained to the one before, so packets leave in the order of the calls.</summary>
    public Task SendAsync(byte[] body)
    {
        Sending?.Invoke(body);
        if (_stream is not { } stream || _closeReason is not null) return Task.CompletedTask;
        if (Interlocked.Increment(ref _waitingSends) > MostWaitingSends)
        {
            Close("对方一直不收资料");
            return Task.CompletedTask;
        }
        lock (_sendLock) return _lastSend = SendAfter(_lastSend, stream, body);
    }

    private async Task SendAfter(Task previous, Stream stream, byte[] body)
    {
        await previous.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        try
        {
            var copy = body.ToArray();
            _crypt.Encrypt(copy);
            await Framing.WriteAsync(stream, copy, CancellationToken.None).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            Close(NetFailure.Text(e));
        }
        Interlocked.Decrement(ref _waitingSends);
    }

    /// <summary>Ends the connection; the first reason given is the one that is reported.</summary>
    public void Close(string reason)
    {
        if (Interlocked.CompareExchange(ref _closeReason, reason, null) is not null) return;
        Log($"游戏服断线：{reason}");
        Connector.Close(_stream, _tcp);
    }

    public void Dispose()
    {
        _cts?.Cancel();
        Close("自己断线");
    }
}
