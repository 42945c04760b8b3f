/*
 * Runs the game and its servers together and gives the benchmark control over their time. The
 * constructor writes settings that point at the started servers, builds stage and screen, and
 * returns only when the player is in the village with a party and four windows have been picked.
 * From then on Draw makes a frame, Frame also presents it, and Until repeats frames until a
 * condition holds. The frame loop calls back through IFrameStages, where cameras get the real
 * window's size and the interface the layout's.
 */
using System.Diagnostics;
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Boot;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.Sandbox.Play;
using Zq.Sandbox.Servers;
using Zq.State;
using Zq.State.Chat;
using Zq.State.Lobby;
using Zq.State.Party;
using Zq.World.Map;

using GameStage = Zq.Engine.App.Stage;
using StandInWorld = Zq.Sandbox.Servers.World;

namespace Zq.Bench;

/// <summary>
/// The whole game on the market square, connected to the stand-in servers. Each frame is a sixtieth of a second to both
/// sides, however long it takes. In a window below 1280 × 720 names and interface are laid out for that size.
/// </summary>
internal sealed class TownGame : IFrameStages, IDisposable
{
    /// <summary>
    /// Integer division, so StepMs has to be at least 17: 16 would give 960 / 1000 = 0, and Draw
    /// takes a remainder by this number.
    /// </summary>
    private const int FramesPerSecond = 60, FramesPerServerStep = FramesPerSecond * StandInWorld.StepMs / 1000;
    private const int PatienceSeconds = 120;

    private readonly string _home = Directory.CreateTempSubdirectory("zq-town").FullName;
    /// <summary>
    /// Field initialisers run before the constructor's body, so the login port is known when the
    /// settings are written.
    /// </summary>
    private readonly StandInServers _servers = StandInServers.Start(pace: 0);
    private readonly List<InputEvent> _ignored = [];
    private readonly HeadlessWindow _layout;
    private readonly FrameLoop _loop;
    private readonly GameScreen _screen;
    private double _now;

    public TownGame(int width, int height, string tier)
    {
        var data = Environment.GetEnvironmentVariable("TOWN_DATA") ?? SampleData.Unpacked(Path.Combine(AppContext.BaseDirectory, "ClientData"));
        TestSettings.Forget(_home);
        File.WriteAllLines(TestSettings.FilePath,
            [$"clientdata = {data}", $"port = {_servers.LoginPort}", $"quality = {tier}", "account = bench", "password = bench"]);
        Log.Least = LogLevel.Warning;
        // The delegate reads _now at each call, so this clock moves only when Draw adds to it.
        Time.Source = () => _now;

        Stage = new GameStage("town", width, height, vsync: false);
        // A window of 640 × 360 gets a layout of 1280 × 720, while the painter is told the 640 ×
        // 360 pixels that are really there.
        Shell.Window = _layout = new HeadlessWindow(Math.Max(width, 1280), Math.Max(height, 720));
        ((GuiPainter)GuiHost.Current.Painter).Pixels = (width, height);
        _loop = new FrameLoop(_layout, Stage.Scene, this);
        _screen = new SceneObject("游戏").Add<GameScreen>();
        Enter();
        OpenWindows();
    }

    public GameStage Stage { get; }

    private GameSession S => _screen.S;
    private IFrameStages Stages => Stage;

    /// <summary>All of a frame but showing it.</summary>
    public void Draw()
    {
        // The server step runs inside Draw, so its cost counts in the frames that TownScene
        // measures.
        if (Time.Frame % FramesPerServerStep == 0) _servers.World.TakeStep();
        _now += 1.0 / FramesPerSecond;
        _ignored.Clear();
        // The real window's events are fetched and dropped, so keys pressed there don't disturb
        // the run; PressOn puts its own into _layout, the window given to the loop.
        Stage.Window.Poll(_ignored);
        _loop.Step(1f / FramesPerSecond);
    }

    /// <summary>Calls a crowd round the player; gives what tells whether everybody has his model, and his card for the distance.</summary>
    public Func<bool> Call(int size, int radius)
    {
        var director = Stage.Scene.Find("角色们")!.Get<ActorDirector>()!;
        // Counted before the request goes out, so that early arrivals aren't taken for views that
        // were there already.
        var expected = director.Views.Count + size;
        ChatRequests.Send(S, $"//crowd {size} {radius}");
        var (cards, lastChange) = (0, 0);
        return () =>
        {
            if (director.Views.Count < expected || cards != CrowdCards.Shots) (cards, lastChange) = (CrowdCards.Shots, Time.Frame);
            // True once neither a missing view nor a new card shot has been seen for more than 15
            // frames. The delegate notices changes only when called, so ask it every frame, as
            // Until does.
            return Time.Frame - lastChange > FramesPerSecond / 4;
        };
    }

    /// <summary>Frames no faster than in play, since workers and servers need their time.</summary>
    public void Until(string what, Func<bool> reached, Action? frame = null)
    {
        for (var begin = Stopwatch.GetTimestamp(); !reached();)
        {
            // Patience is real time, not game time, and is checked between frames; a frame that
            // hangs isn't interrupted.
            if (Stopwatch.GetElapsedTime(begin).TotalSeconds > PatienceSeconds) throw new TimeoutException($"{what} never came");
            var start = Stopwatch.GetTimestamp();
            (frame ?? Frame)();
            // A frame has 16 whole milliseconds: one of 5.8 ms counts as 5 and is followed by a
            // sleep of 11, one of 16 or more by none.
            var early = 1000 / FramesPerSecond - (int)Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (early > 0) Thread.Sleep(early);
        }
    }

    public void Frame()
    {
        Draw();
        Stage.Window.Present();
    }

    /// <summary>
    /// Each wait makes the next step possible: templates before creating, a character before
    /// entering, the cover before the streamer and director are looked up. The last one lasts until
    /// the cover is gone and both have finished.
    /// </summary>
    private void Enter()
    {
        Until("the form for a new character", () => S?.LobbyExtra.Templates.Count > 0, PressOn);
        CreateRequests.Create(S, "阿石", 0, 0, 0, 0, 0, 0);
        Until("the character", () => S.Lobby.Characters.Count > 0);
        Until("the cover", () => _screen.CoverOn, PressOn);
        var streamer = Stage.Scene.Find("地图块")!.Get<WorldStreamer>()!;
        var director = Stage.Scene.Find("角色们")!.Get<ActorDirector>()!;
        Until("the village", () => !_screen.CoverOn && !streamer.Busy && director.Ready);

        void PressOn()
        {
            // Return goes down and up in every tenth frame only, which leaves the screens frames
            // in between to react.
            if (Time.Frame % 10 == 0)
                _layout.Events.AddRange(new InputEvent(InputKind.KeyDown) { Key = Key.Return }, new InputEvent(InputKind.KeyUp) { Key = Key.Return });
            Frame();
        }
    }

    private void OpenWindows()
    {
        ChatRequests.Send(S, "//party");
        // The invitation has to arrive before it can be answered, and the members before the
        // windows are opened.
        Until("the invitation", () => !string.IsNullOrEmpty(S.Party.InviteFrom));
        PartyRequests.Answer(S, 1);
        Until("the party", () => S.Party.Members.Count > 0);
        foreach (var window in new[] { "Map", "Character", "Inventory", "Skill" }) _screen.MenuPick(window);
    }

    void IFrameStages.GuiInput(in InputEvent e) => Stages.GuiInput(e);
    void IFrameStages.SampleAnimation() => Stages.SampleAnimation();
    void IFrameStages.AfterPositions() => Stages.AfterPositions();
    void IFrameStages.GuiPasses() => GuiHost.Current.Run(_layout.Width, _layout.Height);

    void IFrameStages.DrawCameras()
    {
        // WindowSize is static. It holds the real size only while the cameras draw and then
        // returns to the layout size, which the rest of the frame works with.
        Camera.WindowSize = new Vector2(Stage.Window.Width, Stage.Window.Height);
        Stages.DrawCameras();
        Camera.WindowSize = new Vector2(_layout.Width, _layout.Height);
    }

    public void Dispose()
    {
        Stage.Dispose();
        _servers.Dispose();
        // Waits for pending writes of the preferences before the home folder is deleted.
        Shell.Preferences.Flush().Wait();
        Directory.Delete(_home, true);
    }
}
