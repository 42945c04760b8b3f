namespace Zq.Sandbox.Servers;

/// <summary>
/// A login server and a game server for one small world, on this machine only. They speak the protocol of the real
/// ones and begin anew with every start. <code>using var servers = StandInServers.Start();</code>
/// </summary>
public sealed class StandInServers : IDisposable
{
    public const string Host = "127.0.0.1";

    private readonly LoginServer _login;
    private readonly GameServer _game;

    private StandInServers(int loginPort, int gamePort, Action<string> log, int pace)
    {
        var accounts = new Accounts();
        World = new World(log, pace);
        _game = new GameServer(gamePort, accounts, World, log);
        _login = new LoginServer(loginPort, accounts, _game.Port, log);
    }

    public int LoginPort => _login.Port;
    public int GamePort => _game.Port;
    public World World { get; }

    /// <summary>Port 0 takes a free one. Tests need not wait for the world: at a pace of 10 a minute there is six seconds here.</summary>
    public static StandInServers Start(int loginPort = 0, int gamePort = 0, Action<string>? log = null, int pace = 1) =>
        new(loginPort, gamePort, log ?? (_ => { }), pace);

    public void Dispose()
    {
        _login.Dispose();
        _game.Dispose();
        World.Dispose();
    }
}
