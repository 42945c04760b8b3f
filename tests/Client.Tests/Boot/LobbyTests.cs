/*
 * Checks the character screens at two levels. The first tests drive LobbyView, CreateLobby and
 * PreviewFacing directly, with a small data folder built on the spot and their Tick called by
 * hand. The later ones run the whole game through WorldRig: they press buttons by caption, feed
 * server packets as text through Receive, and read what the screen shows or which bytes were sent.
 * Input and packets take effect over frames, so a step that depends on an earlier one first waits
 * with UntilShown, Until, Frame or Skip.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Boot;
using Zq.Client.Tests.Actors;
using Zq.Client.Tests.World;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.State.Lobby;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.Boot;

/// <summary>The scenes and models behind the character screens.</summary>
public sealed class LobbyTests
{
    /// <summary>
    /// Six things are listed and one is left out by the distance limit of 100, so Total is 5. Three
    /// of those cannot be loaded at first: bad.glb holds three stray bytes, late.glb has not been
    /// written, and ../a.glb climbs out of the folder. That leaves two placed.
    /// </summary>
    [Fact]
    public void Scenery_keeps_what_is_near_and_takes_late_models()
    {
        using var w = new SmallWorld();
        w.Box("a.glb", 5);
        w.Box("Maps/_BSP/hall.glb", 5);
        w.Write("bad.glb", [1, 2, 3]);
        (string File, int X)[] things = [("a.glb", 99), ("a.glb", 100), ("Maps/_BSP/hall.glb", 900), ("bad.glb", 0), ("late.glb", 0), ("../a.glb", 0)];
        w.Write("Maps/l.json", $$"""{"objects": [{{string.Join(',', things.Select(t => $$"""{"file": "{{t.File}}", "zq": [{{t.X}}, 0, 0]}"""))}}]}""");
        Assert.Null(LobbyView.Open(w.Data, "none.json"));

        var view = LobbyView.Open(w.Data, "l.json", 0, 0, 100)!;
        while (!view.Ready) view.Tick();
        Assert.Equal((5, 2, 3), (view.Total, view.Placed, view.Failed));

        w.Box("late.glb", 5);
        // The view tries its failures again only after this notice, so the file has to be on disk
        // first. late.glb then moves from failed to placed: (2, 3) becomes (3, 2).
        DataCaches.PackInstalled();
        for (var i = 0; i < 10; i++) view.Tick();
        Assert.Equal((3, 2), (view.Placed, view.Failed));
    }

    [Fact]
    public void The_camera_follows_the_choice_among_the_people_on_show()
    {
        using var rig = new ActorRig();
        // Two people of race 4 stand 100 ahead of the camera, 30 to either side. Only the second
        // has a "med" view, which is the one the camera must reach further down.
        rig.Write("Maps/l.json", """
            {"races": [{"race": 4, "view": {"zq": [0, 0, 30], "rotator": [0, 0, 0]}, "chars": [
                {"type": 0, "sex": 0, "zq": [100, -30, 0]},
                {"type": 0, "sex": 1, "zq": [100, 30, 0], "med": {"zq": [70, 30, 40], "rotator": [0, 0, 0]}}]}]}
            """);
        var (lobby, camera) = (CreateLobby.Open(rig.Data, "l.json")!, rig.Crowd.Cam!);
        lobby.SetRace(4);
        while (!lobby.Ready) lobby.Tick(camera);
        Assert.Equal((0, 0, 30), WorldCoords.FromScene(camera.Object.Position));
        var middle = camera.TargetSize / 2;
        // HitShow returns the index in "chars", or -1 where nobody stands: 180 pixels left of the
        // middle is person 0, the middle is the gap, 180 to the right is person 1.
        Assert.Equal([0, -1, 1], new[] { -180, 0, 180 }.Select(x => lobby.HitShow(camera, middle + new Vector2(x, 0))));

        // Nobody has type 1, so the choice falls on the person who shares the sex asked for, index
        // 1.
        lobby.Select(1, 1);   // no mystics here
        Assert.Equal((1, 2), (lobby.Selected, lobby.Zoom));
        lobby.ZoomOut();
        lobby.Select(0, 1);
        Assert.Equal(1, lobby.Zoom);
        // The camera travels by engine time, so five seconds are put on the clock and the single
        // Tick below carries it all the way to the "med" view at (70, 30, 40).
        Engine.Basics.Time.Advance(5);
        lobby.Tick(camera);
        Assert.Equal((70, 30, 40), WorldCoords.FromScene(camera.Object.Position));

        // The chosen person has a holder even while the body model is missing. Once the model is
        // written and the pack announced, one Tick hangs exactly one rig in it.
        Assert.Empty(lobby.SelectedHolder!.GetInChildren<CharacterRig>());
        rig.Body("FDwarf", "Wait");
        DataCaches.PackInstalled();
        lobby.Tick(camera);
        Assert.Single(lobby.SelectedHolder!.GetInChildren<CharacterRig>());

        // Closing has to clear what the lobby put into the shared scene, the show figures as well
        // as the fog, or the next screen would inherit them.
        lobby.Close();
        Assert.Null(Scene.Current.Find("建角展示角色"));
        Assert.False(Scene.Current.Atmosphere.Fog);
    }

    /// <summary>
    /// The correction is the opposite of the angle at which the pose stands: a line of bones turned
    /// by 25 degrees needs -25 to be square again.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(25, -25)]
    [InlineData(-25, 25)]
    public void A_pose_that_stands_aside_is_squared(float aside, float correction)
    {
        var across = Rotations.Forward(0, aside);
        // A root, one bone at height 50, and four at height 40 on a line through the middle, at
        // -8, -3, 3 and 8. Only the direction of that line changes with the angle.
        List<Vector3> bones = [default, new(0, 50, 0), .. new[] { -8, -3, 3, 8 }.Select(d => across * d + new Vector3(0, 40, 0))];
        Assert.Equal(correction, PreviewFacing.Correction(bones)!.Value, 0.01f);
        // Without the first bone five remain, which is not enough to judge by: the answer is null,
        // not zero.
        Assert.Null(PreviewFacing.Correction(bones[1..]));
    }

    [Fact]
    public void The_preview_comes_with_a_late_pack_faces_the_player_and_stays_out_of_the_world()
    {
        // WorldRig hands its data folder to the callback while it is being built. The path is kept
        // because the model is to be written there later, with the game already running.
        var data = "";
        using var world = new WorldRig(folder => data = folder);
        var (game, scene) = (world.Game, world.Game.Gui.Scene);
        world.Screen.TearDown();
        game.Press("登录");
        game.Press("第一服务器　畅通　（上次）");
        // Waiting for the third failure proves that loading was really tried and given up several
        // times before the pack arrives.
        game.UntilShown("（MFighter 模型载入失败，第 3 次）");

        Directory.CreateDirectory(Path.Combine(data, "Animations"));
        File.WriteAllBytes(Path.Combine(data, "Animations", "MFighter-绑骨.glb"), ActorRig.Model(["body_u"], "Wait"));
        DataCaches.PackInstalled();
        game.Until(() => scene.Find("预览台")!.GetInChildren<CharacterRig>().Count > 0, "the preview");
        var body = Assert.Single(scene.Find("预览台")!.GetInChildren<CharacterRig>()).Object;
        // Right has length one, so a Z of 1 leaves nothing for X and Y and fixes which way the
        // figure faces.
        Assert.Equal(1, body.Right.Z, 0.01f);

        // A drag over the figure turns it, but not one on the question that lies there.
        world.S.LobbyExtra.Pwd2Window = 1;
        // The question must be drawn once before it can take presses away from the figure;
        // likewise it needs a frame to go.
        game.Frame();
        Assert.False(Turned());
        world.S.LobbyExtra.Pwd2Window = -1;
        game.Frame();
        Assert.True(Turned());

        // Drags 80 pixels to the right across the figure, with a frame after press, drag and
        // release so that each is handled by itself, and compares the figure's right-hand
        // direction before and after. A distance of 0.1 between the two unit vectors is a turn of
        // nearly six degrees.
        bool Turned()
        {
            var before = body.Right;
            game.Gui.Press(700, 300);
            game.Frame();
            game.Gui.Drag(780, 300);
            game.Frame();
            game.Gui.Release();
            game.Frame();
            return Vector3.Distance(before, body.Right) > 0.1f;
        }

        // Entering the world must take the preview along: neither its figure nor its camera may be
        // left in the scene once the cover is up.
        game.Press("开始游戏");
        game.Until(() => world.Screen.CoverOn, "the cover");
        Assert.False(body.Exists);
        Assert.Null(scene.Find("预览镜头（装备栏）"));
    }

    [Fact]
    public void OnASlowServerNoSecondCharacterComesOrGoes()
    {
        // Declared before the world so that it is disposed after it; the server is still waiting
        // on this event until Set is called at the end.
        using var over = new ManualResetEventSlim();
        using var world = new WorldRig(enter: false);
        var (game, sent) = (world.Game, new List<string>());
        world.ToCharacters();
        world.Servers.World.Post(over.Wait);   // from now on the test alone speaks for it
        world.S.Net.Sending = body => sent.Add(Convert.ToHexString(body));
        // Three people, so slot 0 is 大牛. The slot number is what the delete request carries: 0D
        // and four zero bytes.
        world.Receive(List("大牛", "阿路", "小桥"));

        Press("删除角色", "确定删除？");
        world.Receive(List("大牛", "阿路", "小桥"));   // asked for earlier
        // While the deletion is unanswered, pressing delete twice more and then start sends
        // nothing. The whole round adds only the 13, and the list that came in between has not
        // ended the wait.
        Press("删除角色", "创造角色", "上一页", "删除角色", "开始游戏");
        Assert.Equal(["0D00000000", "13"], sent);
        Assert.True(game.Gui.Shows("删角中 …"));

        world.Receive("1D", "1D");
        Press("删除角色");
        game.Until(() => sent[^1] == "D03600", "the request for the new list");   // nobody need send it unasked
        world.Receive(List("阿路", "小桥"));
        Assert.False(game.Gui.Shows("删角中 …"));
        game.UntilShown("阿路　Lv1");
        game.Gui.KeyPress(Key.Right);
        // The question now concerns 小桥, the second in the list. The same list arriving again must
        // neither close it nor move the choice back to the first.
        Press("删除角色");
        world.Receive(List("阿路", "小桥"));   // or both: asked and unasked
        Assert.True(game.Gui.Shows("小桥　Lv1") && game.Gui.Shows("确定删除？"));
        Press("创造角色");
        world.Receive(List("阿路", "小桥"));
        Press("上一页");
        game.Gui.KeyPress(Key.Left);
        // Back on the first person, so the request names slot 0 again, which is now 阿路.
        Press("删除角色", "确定删除？");
        Assert.Equal("0D00000000", sent[^1]);
        world.Receive("1E D=1");

        Press("创造角色", "－  ▼", "男");
        game.Fill("名字", "阿石", 60, 8);
        Press("创造角色");
        game.Fill("名字", "阿山", 60, 8);
        Press("创造角色");
        // The second name was sent off before the first had an answer, so only one 0C may have
        // gone out. After the refusal, packet 10, the next press counts.
        Assert.Single(sent, request => request.StartsWith("0C"));
        world.Receive("10 D=2");
        Press("创造角色");
        Assert.Equal(2, sent.Count(request => request.StartsWith("0C")));

        Press("上一页", "删除角色", "确定删除？");
        var later = DateTime.UtcNow.AddSeconds(31);
        // The clock reads the captured variable, so changing later further down moves the time on
        // without another call. 31 seconds without an answer are enough for the deletion to be
        // given up.
        Clock.Use(() => later);
        game.Frame();
        Assert.True(game.Gui.Shows("删角失败（伺服器没有回应）"));
        Assert.Equal("D03600", sent[^1]);   // he may be gone all the same
        world.Receive("1D", List("小桥"));
        // One request followed the first deletion and one the time-out. A list has arrived since,
        // so another second must not bring a third.
        later = later.AddSeconds(1);
        game.Frame();
        Assert.Equal(2, sent.Count(request => request == "D03600"));   // this one has come by itself
        // The clock is shared by the whole process and has to be given back, and the server must
        // be let go before the world is disposed.
        Clock.Use(null);
        over.Set();

        void Press(params string[] texts)
        {
            foreach (var text in texts)
            {
                game.Skip(0.7f);   // too slow for a double click
                game.Press(text);
            }
        }

        // Builds the list packet in the text form that Receive understands: the number of names,
        // then one record per name with ids counting from 5. Doubled braces yield single ones, so
        // 7*{D} reaches the rig as its notation for a repeated field.
        static string List(params string[] names) => $"09 D={names.Length} D=7 C " + string.Concat(
            names.Select((name, i) => $"S={name} D={i + 5} S B12 7*{{D}} F F D Q F D B40 26*{{D}} D D D F F D=0 D D=0 C B44 "));
    }

    [Fact]
    public void The_second_password_may_be_asked_for_before_the_list_and_takes_its_time()
    {
        using var world = new WorldRig(enter: false);
        var game = world.Game;
        world.ToCharacters();
        // Sets the password in a first session; the second login below is then asked for it.
        LobbyExtraRequests.Pwd2Set(world.S, 0, "1357", null);
        game.Press("取消");
        game.Skip(1);
        game.Press("重新登录");

        world.Servers.World.Contrary = true;
        game.Press("登录");
        game.Press("第一服务器　畅通　（上次）");
        game.UntilShown("请输入二次密码");
        // Eleven seconds pass with the question open. They must not count as a list that failed to
        // come, or the player would be thrown out while typing.
        game.Skip(11);
        game.Gui.Type("1357");
        game.Press("确定");
        game.UntilShown("选择角色（1/7）");
    }

    [Fact]
    public void A_list_that_takes_its_time_is_waited_for_unless_the_player_goes_back()
    {
        using var world = new WorldRig(enter: false, pace: 0);
        var game = world.Game;
        world.Servers.World.LateMs = 15_000;
        // The impatient round comes first: its late list arrives when the player is already back
        // at the login, which must stay on show. The patient round then starts in the same game,
        // where anything left over from the first would do harm.
        foreach (var patient in (bool[])[false, true])
        {
            game.Press("登录");
            game.Press("第一服务器　畅通　（上次）");
            game.UntilShown("等角色列表 …");
            Assert.False(game.Gui.Shows("重新登录"));
            // The way back is not offered at once, only after the wait has become long.
            game.Skip(11);
            if (patient) Assert.True(game.Gui.Shows("重新登录"));
            else game.Press("重新登录");
            // The server is moved by hand here; these steps carry it past its delay of 15,000 ms.
            for (var i = 0; i < 150; i++) world.Servers.World.TakeStep();
            game.UntilShown(patient ? "创造角色" : "登录");
        }
    }

    /// <summary>
    /// The two people stand close to the middle, so one of them is behind the question's cancel
    /// button. The first click there closes only the question, and the form still asks for a
    /// choice. The second, on the same point, reaches the person and the prompt goes, which proves
    /// that somebody stood there all along.
    /// </summary>
    [Fact]
    public void A_question_over_the_form_keeps_its_presses_from_the_people_behind_it()
    {
        using var world = new WorldRig(
            folder => File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "Maps")).FullName, "Lobby02-建角.json"), """
            {"races": [{"race": 0, "view": {"zq": [0, 0, 30], "rotator": [0, 0, 0]}, "chars": [
                {"type": 0, "sex": 1, "zq": [100, -11, 0]}, {"type": 0, "sex": 1, "zq": [100, 11, 0]}]}]}
            """), enter: false);
        var (game, gui) = (world.Game, world.Game.Gui);
        world.ToCharacters();
        game.Press("创造角色");
        game.UntilShown("请选择职业与性别。");
        game.Until(() => gui.Scene.Find("建角展示角色")?.Children.Count == 2 && !gui.Drawn.Any(drawn => drawn.Text.StartsWith("载入中")), "the people");
        game.Skip(1);

        world.S.LobbyExtra.Pwd2Window = 1;
        game.Frame();
        // The point is kept because the button can no longer be found when it is clicked the
        // second time.
        var no = gui.Find("取消")!.Value.Rect.Center;
        gui.Click(no.X, no.Y);
        game.Frame();
        Assert.True(!gui.Shows("取消") && gui.Shows("请选择职业与性别。"));

        game.Skip(1);
        gui.Click(no.X, no.Y);
        game.Frame();
        Assert.False(gui.Shows("请选择职业与性别。"));
    }
}
