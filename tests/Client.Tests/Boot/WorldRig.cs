using Zq.Boot;
using Zq.Core.Tests.Packets;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.Sandbox.Servers;
using Zq.State;
using Zq.State.Chat;

namespace Zq.Client.Tests.Boot;

/// <summary>
/// The game without a window, with a new character in the stand-in world. Its client data are the name tables and what
/// the test adds. Whatever throws on the way fails the test at its end.
/// </summary>
internal sealed class WorldRig : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("zq-data").FullName;
    private readonly ManualResetEventSlim _over = new();

    /// <param name="enter">False leaves it at the login.</param>
    /// <param name="data">A finished folder of client data, in place of the rig's own.</param>
    /// <param name="pace">0: the server's world moves only in <see cref="Step"/>.</param>
    public WorldRig(Action<string>? moreData = null, bool enter = true, string? data = null, int pace = 1, GraphicsDevice? device = null)
    {
        Servers = StandInServers.Start(pace: pace);
        SampleTables.Write(_data);
        moreData?.Invoke(_data);
        Game = new GameRig($"clientdata = {data ?? _data}\nport = {Servers.LoginPort}\naccount = tester\npassword = secret", device: device);
        Screen = Game.Gui.Scene.Find("游戏")!.Get<GameScreen>()!;
        if (enter) Enter();
    }

    public StandInServers Servers { get; }
    public GameRig Game { get; }
    public GameScreen Screen { get; }
    public GameSession S => Screen.S;

    /// <summary>From the login to the lifted cover.</summary>
    public void Enter()
    {
        ToCharacters();
        Game.Press("开始游戏");
        Game.Until(() => Screen.CoverOn, "the cover");
        Game.Until(() => !Screen.CoverOn, "the lifted cover");
        Game.Until(KnowsAllInSight, "all who are in sight");   // without models to load the cover may be the quicker
    }

    private bool KnowsAllInSight()
    {
        var knows = false;
        OnServer(() => knows = Servers.World.Players.All(player => player.Seen.All(S.World.All.ContainsKey)));
        return knows;
    }

    /// <summary>From the login to a list with a character in it.</summary>
    public void ToCharacters()
    {
        Game.Press("登录");
        Game.Press("第一服务器　畅通　（上次）");
        Game.UntilShown("创造角色");
        if (S.Lobby.Characters.Count == 0)
        {
            Game.Press("创造角色");
            Game.Press("－  ▼");
            Game.Press("男");
            Game.Fill("名字", "阿石", 60, 8);
            Game.Press("创造角色");
            Game.UntilShown("选择角色（1/7）");
        }
    }

    /// <summary>A line for the server, such as one of the stand-in's commands.</summary>
    public void Say(string line) => ChatRequests.Send(S, line);

    /// <summary>A frame with these packets in it, written as in <see cref="PacketText"/>.</summary>
    public void Receive(params string[] layouts)
    {
        foreach (var layout in layouts) S.Net.Receive(PacketText.Build(layout));
        Game.Frame();
    }

    /// <summary>One step of a server at pace 0, and a frame as long, which knows all that the server has said by then.</summary>
    public void Step()
    {
        Servers.World.TakeStep();
        if (Screen.S is { Net.Connected: true }) Hear();
        Game.Skip(Sandbox.Servers.World.StepMs / 1000f);
    }

    private void Hear()
    {
        const int mark = 0x7FFF;
        var told = false;
        S.Net.RegisterEx(mark, _ => told = true);
        OnServer(() =>
        {
            if (Servers.World.Players is [var player, ..]) player.Send(Packet.ServerEx(mark));
            else told = true;
        });
        while (!told && Screen.S is { Net.Connected: true } s)
            if (s.Net.Pump(1000) == 0) Thread.Sleep(1);
    }

    /// <summary>Runs it on the server's thread, after all that waits there.</summary>
    public void OnServer(Action action)
    {
        using var done = new SemaphoreSlim(0);
        Servers.World.Post(action);
        Servers.World.Post(() => done.Release());
        done.Wait();
    }

    /// <summary>Takes in all that the server has sent, and holds its thread: from now on the test alone speaks for it.</summary>
    public void SilenceServer()
    {
        const string last = "到此为止";
        Servers.World.Post(() =>
        {
            Servers.World.Players[0].Tell(last);
            _over.Wait();
        });
        Game.UntilShown("系统：" + last);
    }

    public void Disconnect() => OnServer(() =>
    {
        foreach (var player in Servers.World.Players) player.Dispose();
    });

    public T Find<T>(string name) where T : Component => Game.Gui.Scene.Find(name)!.Get<T>()!;

    public void Dispose()
    {
        _over.Set();
        Game.Dispose();
        Servers.Dispose();
        TempFolder.Delete(_data);
        Assert.DoesNotContain(Game.Lines, line => line.Contains("Exception") || line.Contains("处理封包"));
    }
}
