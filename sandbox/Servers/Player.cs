using System.Threading.Channels;
using Zq.Net.Crypto;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>One connection and, once a character has been selected, who plays.</summary>
public sealed class Player : IDisposable
{
    private readonly Channel<(DateTime Due, byte[] Body)> _outbox = Channel.CreateBounded<(DateTime, byte[])>(100_000);
    private readonly Stream _stream;
    private readonly GameCrypt _crypt;
    private readonly Task _sending;

    internal Player(Account account, World world, Stream stream, GameCrypt crypt)
    {
        Account = account;
        World = world;
        _stream = stream;
        _crypt = crypt;
        _sending = SendLoop();
    }

    public Account Account { get; }
    public World World { get; }

    /// <summary>None before a character has been selected.</summary>
    public Character? Selected { get; set; }

    /// <summary>Only for scenes of the world, where a character is certain.</summary>
    public Character Me => Selected ?? throw new InvalidOperationException("还没有选角色");

    /// <summary>The creatures that the client knows: those near enough.</summary>
    public HashSet<int> Seen { get; } = [];

    /// <summary>What follows an answer of the player, by the key of the packet that brings it.</summary>
    public Dictionary<string, Action<bool>> Questions { get; } = [];

    /// <summary>A page is open that belongs to whom he stands before: it goes when he does.</summary>
    public bool Talking { get; set; }

    public bool Finished { get; private set; }

    /// <summary>Queues a packet; a client that does not read is dropped when the queue is full.</summary>
    public void Send(PacketWriter packet) => Send(packet.ToArray());

    /// <summary>For what is told together with something else: a contrary world tells it after that.</summary>
    public void SendBeside(PacketWriter packet)
    {
        if (World.Contrary) World.Post(() => Send(packet));
        else Send(packet);
    }

    public void Send(byte[] body)
    {
        World.Overheard?.Invoke(body);
        if (!_outbox.Writer.TryWrite((World.Now.AddMilliseconds(World.LateMs), body))) _stream.Dispose();
    }

    /// <summary>A line in the player's chat window that nobody said.</summary>
    public void Tell(string text) => Send(Packets.Say(0, 0, "系统", text));

    /// <summary>Ends the connection when everything queued has been sent.</summary>
    public async Task Finish()
    {
        Finished = true;
        _outbox.Writer.TryComplete();
        await _sending.ConfigureAwait(false);
        _stream.Dispose();
    }

    public void Dispose()
    {
        Finished = true;
        _outbox.Writer.TryComplete();
    }

    private async Task SendLoop()
    {
        try
        {
            await foreach (var (due, body) in _outbox.Reader.ReadAllAsync().ConfigureAwait(false))
            {
                while (due > World.Now && !World.Ended) await Task.Delay(5).ConfigureAwait(false);
                var copy = body.ToArray(); // a broadcast shares one body
                _crypt.Encrypt(copy);
                await Framing.WriteAsync(_stream, copy, default).ConfigureAwait(false);
            }
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException)
        {
            _outbox.Writer.TryComplete();
        }
    }
}
