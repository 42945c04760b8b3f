/*
 * Carries one client connection from its handshake to its leaving. Serve answers the protocol
 * version with a fresh cipher key, then checks the enter request against the keys that the login
 * server put on the account. After that it reads packets in a loop and posts each to the world, so
 * game state is touched by the world's queue and not by the connection's task.
 */
using System.Security.Cryptography;
using Zq.Net.Crypto;
using Zq.Net.Game;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>Lets players in and hands their packets to the world, one after the other.</summary>
internal sealed class GameServer : IDisposable
{
    private readonly Listener _listener;
    private readonly Accounts _accounts;
    private readonly World _world;
    private readonly Action<string> _log;

    public GameServer(int port, Accounts accounts, World world, Action<string> log)
    {
        _accounts = accounts;
        _world = world;
        _log = log;
        // Comes last, since the listener accepts from its constructor on and Serve may need the
        // other fields at once.
        _listener = new Listener(port, Serve, log);
    }

    public int Port => _listener.Port;

    public void Dispose() => _listener.Dispose();

    private async Task Serve(Stream stream)
    {
        // 0E  protocol version: D
        var r = new PacketReader(await Framing.ReadAsync(stream, default).ConfigureAwait(false));
        var welcome = r.ReadC() == 0x0E && r.ReadD() == GameClient.ProtocolRevision;
        var key = RandomNumberGenerator.GetBytes(8);
        await Framing.WriteAsync(stream, Packet.Op(0x2E).C(welcome ? 1 : 0).B(key).D(1).D(1).ToArray(), default).ConfigureAwait(false);
        if (!welcome) return;
        var crypt = new GameCrypt();
        // The version and the answer with this key travel in the clear; whatever Receive reads
        // from here on is decrypted.
        crypt.Enable(key);

        // 2B  enter request: S account, D play 2, D play 1, D login 1, D login 2
        r = await Receive().ConfigureAwait(false);
        r.Skip(1);
        var account = _accounts.Find(r.ReadS());
        int[] keys = [r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD()];
        using var player = new Player(account ?? new Account("", ""), _world, stream, crypt);
        // The client sends the keys in another order than the account keeps them: Keys 1, 2, 3, 4
        // must arrive as 4, 3, 1, 2. An unknown account is null, fails the pattern and is refused
        // as well.
        if (account is not { Keys: [var login1, var login2, var play1, var play2] } || !keys.SequenceEqual([play2, play1, login1, login2]))
        {
            _log("[游戏服] 通行证不对");
            player.Send(Packet.Op(0x0A).D(2));
            await player.Finish().ConfigureAwait(false);
            return;
        }

        _log($"[游戏服] {account.Name} 进来了");
        _world.Post(() =>
        {
            // Without a second password the list goes out at once; with one the question follows
            // it, or, in a contrary world, comes alone.
            if (account.SecondPassword == null || !_world.Contrary) player.Send(Packets.CharacterList(account));
            if (account.SecondPassword != null) AccountScene.AskPassword(player);
        });
        try
        {
            while (!player.Finished) // the world may have asked for the end
            {
                r = await Receive().ConfigureAwait(false);
                // A variable of its own for each turn: the closure may run after r already holds
                // the next packet.
                var packet = r;
                _world.Post(() => _world.Scenes.Handle(player, packet));
            }
        }
        finally
        {
            _world.Post(() => _world.Leave(player));
            _log($"[游戏服] {account.Name} 走了");
        }

        async Task<PacketReader> Receive()
        {
            var body = await Framing.ReadAsync(stream, default).ConfigureAwait(false);
            crypt.Decrypt(body);
            return new PacketReader(body);
        }
    }
}
