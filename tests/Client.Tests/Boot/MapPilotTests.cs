/*
 * Starts the map mode from a settings file in a folder made for the test, and plays it through a
 * HeadlessGui. A test first writes the terrain or models it needs, then calls Start, which writes
 * the settings and draws the first frame, and only then sends keys, clicks or touches. Results are
 * read from the scene and from the text on the screen. The settings are static, so Dispose sets
 * them back to the root that was in use before.
 */
using System.Numerics;
using Zq.Boot;
using Zq.Client.Tests.Actors;
using Zq.Client.Tests.World;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.Client.Tests.Boot;

/// <summary>The map walk as it is started by the settings file, without a window.</summary>
public sealed class MapPilotTests : IDisposable
{
    private readonly SmallWorld _w = new();
    /// <summary>
    /// Read while the test object is built, before Start points the settings at the test's own
    /// folder.
    /// </summary>
    private readonly string _root = TestSettings.Root;
    private readonly HeadlessGui _gui = new();

    public void Dispose()
    {
        _gui.Dispose();
        _w.Dispose();
        TestSettings.Forget(_root);
    }

    /// <summary>
    /// Forget comes first, so that the file written next is the one that is read. The given lines
    /// are appended last and override the ones above them: "mode = static" replaces "mode = map".
    /// </summary>
    private void Start(string settings)
    {
        TestSettings.Forget(_w.Data);
        _w.Write("测试设定.txt", $"clientdata = {_w.Data}\nmode = map\ncenter = 16384, 16384\n{settings}");
        _w.Write("Animations/MFighter-绑骨.glb", ActorRig.Model(["body_u"], "Wait", "Walk", "Run", "Atk01"));
        Assert.True(Screens.Start(TestSettings.Mode));
        _gui.Frame();
    }

    /// <summary>
    /// Finds a part of a drawn text, for messages that stand inside a longer line. Drawn items may
    /// have no text, hence the null check.
    /// </summary>
    private bool Tells(string part) => _gui.Drawn.Any(d => d.Text?.Contains(part) == true);

    [Fact]
    public void The_figure_runs_over_the_ground()
    {
        // The ground climbs by 100 with every column to the east, so the height tells whether the
        // figure really follows the terrain.
        _w.Terrain(20, 18, (_, column) => 100 * column);
        Start("player = MFighter\nquality = 高\ncrowd = 0");
        var player = _gui.Scene.Find("玩家 MFighter")!;
        var start = WorldCoords.FromScene(player.Position);
        // The figure starts 300 west of the centre given in the settings.
        Assert.Equal((16084, 16384), (start.X, start.Y));
        Assert.Equal("高", DisplayTiers.Current.Name);

        _gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W });
        for (var i = 0; i < 10; i++) _gui.Frame(0.1f);
        _gui.Send(new InputEvent(InputKind.KeyUp) { Key = Key.W });
        _gui.Frame();
        var (x, y, z) = WorldCoords.FromScene(player.Position);
        Assert.Equal((start.X + 130, start.Y), (x, y));            // a second's run, the way it looks
        // One column is SmallWorld.Step wide and 100 high, so the height at x is x * 100 / Step.
        Assert.Equal(x * 100f / SmallWorld.Step, z, 1f);

        // A double tap on the ground ahead sends it there; a slow press does nothing.
        _gui.Press(650, 500);
        _gui.Frame();
        // Held for a third of a second, the press is no tap. The click after it is therefore the
        // first of a pair, and only the one after that sends the figure off.
        _gui.Frame(0.33f);
        _gui.Release();
        _gui.Frame();
        _gui.Click(640, 500);
        Assert.False(Tells("跑过去"));
        _gui.Click(640, 500);
        Assert.True(Tells("跑过去"));
        // At most 200 frames of 0.05 s, ten seconds, so that a figure which never arrives fails
        // the test instead of hanging it.
        for (var i = 0; i < 200 && !Tells("到了"); i++) _gui.Frame(0.05f);
        Assert.True(Tells("到了"));
        Assert.NotEqual(x, WorldCoords.FromScene(player.Position).X);

        _gui.Click("回中心");
        Assert.Equal(start, WorldCoords.FromScene(player.Position));
    }

    [Fact]
    public void Two_thumbs_that_come_down_together_steer_and_turn()
    {
        _w.Terrain(20, 18, (_, _) => 0);
        Start("player = MFighter\ncrowd = 0");
        var player = _gui.Scene.Find("玩家 MFighter")!.Get<PlayerPilot>()!;
        var (place, yaw) = (player.Object.Position, player.Yaw);
        // Both fingers land before the same frame. The left one then moves 100 pixels up and
        // steers: a tenth of a second at 130 a second is 13. The right one moves 40 pixels
        // sideways and turns the view by 10 degrees, a quarter of a degree per pixel.
        _gui.Touch(InputKind.TouchDown, 300, 400);
        _gui.Touch(InputKind.TouchDown, 800, 400, finger: 1);
        _gui.Frame();
        _gui.Touch(InputKind.TouchMove, 300, 300);
        _gui.Touch(InputKind.TouchMove, 840, 400, finger: 1);
        _gui.Frame(0.1f);
        Assert.Equal(13, Vector3.Distance(place, player.Object.Position), 0.1f);
        Assert.Equal(yaw + 10, player.Yaw);
    }

    [Fact]
    public void One_of_the_crowd_is_picked_run_to_and_struck()
    {
        _w.Terrain(20, 18, (_, _) => 0);
        Start("player = MFighter\ncrowd = 2");
        var player = _gui.Scene.Find("玩家 MFighter")!.Get<PlayerPilot>()!;
        var other = player.Crowd!.Actors[1];
        // 150 aside and 400 ahead is a distance of about 427, the number the refusal names below.
        other.Object.Position = player.Object.Position + new Vector3(-150, 0, 400);
        _gui.Frame();
        var seen = player.Cam!.WorldToScreen(other.Object.Position + new Vector3(0, 30, 0));
        // WorldToScreen counts from the bottom, clicks from the top of the 720 pixels, so Y is
        // turned over here. OnDoubleTap takes the point as the camera gives it.
        _gui.Click(seen.X, 720 - seen.Y);
        _gui.KeyPress(Key.D1);
        _gui.Frame();
        Assert.True(Tells("「普通攻击」：目标太远（427）"));

        player.OnDoubleTap(new Vector2(seen.X, seen.Y));
        for (var i = 0; i < 200 && !Tells("到了：人类战士男 2"); i++) _gui.Frame(0.05f);
        _gui.KeyPress(Key.D1);
        _gui.Frame();
        Assert.Equal(("Atk01", 960), (player.Rig!.Current, _gui.Scene.Find("战斗画面")!.Get<Zq.UI.Hud.HudView>()!.TargetHp));
        // 1.2 seconds, long enough for the blow to end and the figure to stand again.
        for (var i = 0; i < 12; i++) _gui.Frame(0.1f);
        Assert.Equal("Wait", player.Rig.Current);
    }

    /// <summary>Each caption in its column; the shadows are the sun's own.</summary>
    [Theory]
    [InlineData("player = MFighter", "回中心 开影子 画质：中 自动降档：开 调试字：开")]
    [InlineData("", "停止绕圈 回中心 开影子 画质：中 自动降档：开 跑向人群 换方向 - 跑过边界")]
    public void The_buttons_stand_in_their_places_and_switch_the_shadows(string settings, string captions)
    {
        _w.Terrain(20, 18, (_, _) => 0);
        Start("quality = 中\n" + settings);
        var columns = captions.Split(' ');
        // The index in the list is the expected column and "-" an empty place. Columns are 1280 /
        // 10.5 + 8, about 130 pixels, apart after a margin of 12: a centre at 203 gives 191 / 130
        // = 1.47, cut to column 1.
        for (var i = 0; i < columns.Length; i++)
            if (columns[i] != "-") Assert.Equal(i, (int)((_gui.Find(columns[i])!.Value.Visible.Center.X - 12) / (1280 / 10.5f + 8)));
        // Only the case with a player lists five captions, and only there does the button for the
        // debug text exist.
        Assert.Equal(columns.Length == 5, _gui.Shows("调试字：开"));

        var sun = _gui.Scene.Atmosphere.Sun!;
        Assert.Equal(SunShadows.Off, sun.Shadows);
        _gui.Click("开影子");
        _gui.Frame(1);
        Assert.Equal((SunShadows.Soft, 0.45f), (sun.Shadows, sun.ShadowStrength));
        _gui.Click("关影子");
        Assert.Equal(SunShadows.Off, sun.Shadows);
    }

    [Fact]
    public void Without_a_map_it_says_so()
    {
        // There is no terrain for this map. The message names both places that were searched, and
        // the buttons must go on working.
        Start("map = 3_4");
        Assert.True(Tells("找不到地图 3_4（ClientData/Terrain/3_4、ClientData/Maps/3_4.json）"));
        _gui.Click("跑过边界");
        _gui.Frame();
        Assert.True(_gui.Shows("停止跑过边界"));
    }

    [Fact]
    public void The_model_field_leaves_out_what_is_no_model()
    {
        // Nine good models and a broken one in the Town folder make ten files, nine loaded. The
        // one directly under StaticMeshes is not counted at all.
        for (var i = 0; i < 9; i++) _w.Box($"StaticMeshes/Town/{i}.glb", 50);
        _w.Write("StaticMeshes/Town/bad.glb", [1, 2, 3]);
        _w.Box("StaticMeshes/loose.glb", 50);
        Start("mode = static");
        Assert.True(Tells("已载入 9 个静态模型（10 个档）"));
        Assert.Equal(new Vector3(0, 0, 110), _gui.Scene.Find("8")!.Position);   // the first of the second row
    }
}
