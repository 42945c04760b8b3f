/*
 * Checks the player of scripted films, which moves actors and the camera by a clock in
 * milliseconds and takes over the interface, the music and the display tier meanwhile. The first
 * class drives a bare ScenePlayer on an ActorRig: its callbacks write into fields, and Frame and
 * Run advance the clock. The second class sends films through the running game and its server, to
 * check input, reports and a lost connection. A film must give back what it took, however it ends.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Client.Tests.Actors;
using Zq.Client.Tests.Boot;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Client.Tests.Effects;

public sealed class CutSceneTests : IDisposable
{
    /// <summary>Scene 1 ends at 5000 ms. Actor 7 goes 300 east in three seconds, then 100 south in the last one.</summary>
    private const string Script = """
        {"0": {}, "2": {"items": [7, {"t": 1e99, "npc": [null, {"NpcItemType": 2}], "cam": [], "scr": {"ScreenType": 4, "SlideTexName": "../x"}}]},
         "1": {"items": [
          {"npc": [{"Index": 7, "NpcID": 1, "Location": [100, 0, 0], "ColH": 20, "ColR": 35}],
           "cam": {"TargetIndex": 7, "Yaw": 90, "dist": 10, "CameraFov": 30, "Duration": 1000, "RelPitch": -90},
           "music": {"UseMusic": true, "MusicName": "absent", "StopMapMusic": true}},
          {"t": 1000, "npc": [{"NpcItemType": 6, "Index": 7, "Location": [400, 0, 0]}]},
          {"t": 4000, "npc": [{"NpcItemType": 6, "Index": 7, "Location": [400, 100, 0]}], "scr": {"BlackOutDuration": 1000}}]}}
        """;

    private readonly ActorRig _rig = new();
    private readonly ScenePlayer _player = new SceneObject("player").Add<ScenePlayer>();
    private readonly List<int> _reported = [];
    private bool _hidden, _muted;

    public CutSceneTests()
    {
        _rig.Write("Scenes/场景.json", Script);
        _rig.Npcs(ActorRig.Model(["body"], "Wait", "Run"));
        (_player.ClientData, _player.SendEndPacket) = (_rig.Data, _reported.Add);
        (_player.HideUi, _player.MuteMapMusic) = (on => _hidden = on, on => _muted = on);
        _player.Init(_rig.S);
    }

    public void Dispose() => _rig.Dispose();

    /// <summary>
    /// The number in the name is the actor's Index in the script. Null once the film has removed
    /// him.
    /// </summary>
    private static SceneObject? Actor => Scene.Current.Find("player")?.Find("过场演员7");
    private SceneObject Eye => _rig.Crowd.Cam!.Object;

    private static void Near(Vector3 expected, Vector3 actual, float within = 3) => Assert.True(Vector3.Distance(expected, actual) < within, $"{actual}");

    [Fact]
    public void ActorsAndCameraKeepTheirTimes()
    {
        _player.Play(1, fromServer: true);
        _rig.Frame(0.001f);
        // The script's x is the world's z and its y the world's x, so the actor stands at z 100.
        // The script asks for a distance of 10, but the camera is held 50 away, at the body's
        // height of 20.
        Near(new(50, 20, 100), Eye.Position);   // no nearer than the body allows
        Near(-Vector3.UnitX, Eye.Forward, 0.01f);

        _rig.Run(2.5f);
        // The walk from 100 to 400 lasts from 1000 to 4000 ms; at 2500 ms half of it is done,
        // which gives 250. The camera has by then turned to look straight down, 50 above the
        // height of 20.
        Near(new(0, 0, 250), Actor!.Position);
        Near(new(0, 70, 250), Eye.Position);
        Assert.Equal("Run", Actor.GetInChildren<CharacterRig>()[0].Current);
        _rig.Run(2);
        Near(new(50, 0, 400), Actor.Position);

        _rig.Frame(2);   // a hitch counts a quarter of a second
        _rig.Run(0.4f);
        // Had the hitch counted its full two seconds, the clock would stand beyond 6500 ms and the
        // film would be over.
        Assert.True(ScenePlayer.Playing);
        _rig.Run(0.1f);
        Assert.False(ScenePlayer.Playing);
    }

    /// <summary>
    /// The number is the one report expected, null for none. When a film is replaced, the report
    /// names the newer scene and not scene 1, even if the newer one is missing, empty or unusable.
    /// </summary>
    [Theory]
    [InlineData("runs out", 1)]
    [InlineData("skipped", 1)]
    [InlineData("replaced by an unknown one", 9)]
    [InlineData("replaced by number 0", 0)]
    [InlineData("replaced by nonsense", 2)]
    [InlineData("destroyed", null)]
    public void EveryEndGivesAllBack(string end, int? report)
    {
        var (position, tier) = (Eye.Position, DisplayTiers.Index);
        _player.Play(1, fromServer: true);
        _rig.Run(0.5f);
        Assert.True(_hidden && _muted && DisplayTiers.Index == DisplayTiers.All.Length - 1);

        if (end == "skipped") _player.Stop(sendEnd: true);
        if (end == "destroyed") _player.Destroy();
        if (end.StartsWith("replaced")) _player.Play(report!.Value, fromServer: true);
        _rig.Run(6);
        // Past the end of scene 1 in every case, so this further Stop must not add a second
        // report.
        _player.Stop(sendEnd: true);

        Assert.False(ScenePlayer.Playing || _hidden || _muted);
        Assert.Equal((position, 60f, tier, null), (Eye.Position, _rig.Crowd.Cam!.FieldOfView, DisplayTiers.Index, Actor));
        Assert.Equal(report is { } id ? [id] : [], _reported);
    }

    [Fact]
    public void TheClockWaitsForTheMapButNotForEver()
    {
        (float, float)? asked = null;
        (_player.MapReady, _player.LoadMap) = ((_, _) => false, (x, y) => asked = (x, y));
        _player.Play(1, fromServer: false);
        _rig.Run(14);
        // After 14 seconds the clock has not moved. The place asked for is the x and y of the
        // first actor, and the camera waits 300 above him.
        Assert.Equal(((100f, 0f), 0f), (asked!.Value, _player.Ms));
        Near(new(0, 300, 100), Eye.Position);
        // The map never gets ready, yet after 21 seconds in all the film is over. It was not
        // started by the server, so nothing is reported.
        _rig.Run(7);
        Assert.False(ScenePlayer.Playing);
        Assert.Empty(_reported);
    }
}

public sealed class CutSceneRoadTests
{
    [Fact]
    public void AFilmKeepsThePlayerStillUntilItIsSkippedOrTheConnectionGoes()
    {
        using var rig = new WorldRig(WriteFilm);
        var (game, me) = (rig.Game, rig.S.World.Me!);
        var reports = 0;
        // Counts the server's answer to the report that film 1 has ended.
        rig.S.Chat.Said += line => reports += line.Text == "第 1 段过场放完了。" ? 1 : 0;
        rig.Say("//movie");
        game.UntilShown("从前");
        Assert.Equal(-1, rig.S.Screen.Movie);

        var before = (me.X, me.Y, me.LastMoveKind);
        game.Gui.Click(640, 500);
        game.Gui.KeyPress(Key.W);
        game.Frame();
        rig.Say("//time 3");   // its answer comes after whatever the two presses asked
        game.Until(() => rig.S.Map.GameMinute / 60 == 3, "the answer");
        Assert.Equal(before, (me.X, me.Y, me.LastMoveKind));

        game.Press("跳过");
        game.Until(() => !ScenePlayer.Playing, "the end");
        rig.Say("//movie");
        game.UntilShown("从前");
        // The second film was asked for after the skip, so by the time it shows, the answer to the
        // first report has arrived. One means that the skip was reported once.
        Assert.Equal(1, reports);
        rig.Servers.Dispose();
        game.UntilShown("你已离线");
        Assert.False(ScenePlayer.Playing);
    }

    [Fact]
    public void AFilmThatComesWithTheEntryIsPlayedOnceThereIsAWorld()
    {
        using var rig = new WorldRig(WriteFilm, enter: false);
        rig.ToCharacters();
        rig.Game.Press("开始游戏");
        rig.Game.Until(() => rig.S.World.Me != null, "the entry");
        // The film is sent while there is no player for it yet, so the request has to be kept
        // until the world stands.
        Assert.Null(rig.Game.Gui.Scene.Find("过场动画"));
        rig.Receive("FE:0099 D=1");

        rig.Game.UntilShown("从前");
        rig.Game.Press("跳过");
        rig.Game.Until(() => !ScenePlayer.Playing && !rig.Screen.CoverOn, "the world");
    }

    /// <summary>
    /// The film's 900000 ms are fifteen minutes, so within a test it ends by a skip or a lost
    /// connection and not by itself.
    /// </summary>
    private static void WriteFilm(string data) => File.WriteAllText(Path.Join(Directory.CreateDirectory(Path.Join(data, "Scenes")).FullName, "场景.json"),
        """{"1": {"items": [{"scr": {"MsgText": "从前", "BlackOutDuration": 900000}}]}}""");
}
