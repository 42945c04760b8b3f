using System.Net;
using System.Net.Sockets;
using System.Text.RegularExpressions;
using Zq.Boot;
using Zq.Core.Tests.Packets;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.Net.Wire;
using Zq.Sandbox.Content;
using Zq.Sandbox.Data;
using Zq.Sandbox.Servers;
using Zq.UI.Common;

namespace Zq.Client.Tests.Boot;

/// <summary>From the empty data folder to the world, and what the player sees when something on the way is missing.</summary>
public sealed class RoadTests : IDisposable
{
    /// <summary>
    /// Made anew for every test, so accounts and characters are gone with it; what a test needs of
    /// them it creates first.
    /// </summary>
    private readonly StandInServers _servers = StandInServers.Start();
    private readonly string _packs = Directory.CreateTempSubdirectory("zq-packs").FullName;

    public void Dispose()
    {
        // The test of the lost connection has already disposed of the servers when this runs, so
        // they must bear a second call.
        _servers.Dispose();
        // The rigs and content servers of a test are disposed when the test method ends, before
        // this, so nobody serves from the folder any more when it is deleted.
        Directory.Delete(_packs, true);
    }

    private GameRig Login(string account, string password = "secret") =>
        new($"host = 127.0.0.1\nport = {_servers.LoginPort}\naccount = {account}\npassword = {password}");

    /// <summary>
    /// Waits for 0/7 and is therefore only fit for an account that has no characters yet.
    /// </summary>
    private static void ToCharacters(GameRig rig)
    {
        rig.Press("登录");
        rig.Press("第一服务器　畅通　（上次）");
        rig.UntilShown("选择角色（0/7）");
    }

    [Fact]
    public void FromAnEmptyFolderIntoTheWorld()
    {
        var data = Path.Combine(_packs, "data");
        // The tables and the song must lie in the data folder before the packs are built, because
        // the content server only gets to see the result.
        SampleTables.Write(data);
        Directory.CreateDirectory(Path.Combine(data, "music"));
        File.WriteAllText(Path.Combine(data, "music", "song.ogg"), "la la");
        SamplePacks.Build(data, _packs);
        using var content = new ContentServer(_packs) { LoginPort = _servers.LoginPort };
        using var rig = new GameRig($"content = {content.Address}");

        // The updater has a small window of its own; the game's full size comes only with the
        // start button.
        Assert.Equal((960, 540), rig.Window);
        rig.UntilShown("更新完成，可以开始游戏");
        rig.Press("启动游戏");
        Assert.Equal((1600, 900), rig.Window);

        rig.Fill("帐号", "road", 10, 24);
        rig.Fill("密码", "secret", 10, 24);
        ToCharacters(rig);

        Create("大牛", "男");
        rig.UntilShown("选择角色（1/7）");
        Create("阿路", "男");
        rig.UntilShown("选择角色（2/7）");
        Create("小桥", "女");
        rig.UntilShown("选择角色（3/7）");

        // Two presses delete, and only the character that was shown at the first.
        rig.UntilShown("小桥　Lv1");
        rig.Press("删除角色");
        rig.UntilShown("确定删除？");
        // The arrow is a picture without a text, so it is found by its texture and pressed a
        // little inside its corner.
        rig.Gui.Click(rig.Gui.FindTexture("arrow left")!.Value.Rect.X + 4, rig.Gui.FindTexture("arrow left")!.Value.Rect.Y + 4);
        rig.UntilShown("阿路　Lv1");
        // That the button bears its first text again shows that the confirmation asked for 小桥
        // wasn't carried over to 阿路.
        rig.Press("删除角色");
        rig.Press("确定删除？");        // the second press of a double click
        Assert.False(rig.Gui.Shows("删角中 …"));
        // The second press counts only after a moment has passed; the one right after the first
        // was ignored, and this one deletes.
        rig.Skip(1);
        rig.Press("确定删除？");
        rig.UntilShown("选择角色（2/7）");
        rig.Until(() => !rig.Gui.Shows("删角中 …"), "the end of the deletion");   // the list may come first
        // The two that are left prove that 阿路 was deleted and not 小桥, for whom the first press was
        // meant.
        Assert.Equal(["大牛", "小桥"], rig.Gui.Scene.Find("游戏")!.Get<GameScreen>()!.S.Lobby.Characters.Select(c => c.Name));

        rig.UntilShown("小桥　Lv1");
        rig.Press("开始游戏");
        rig.Until(() => _servers.World.Players.Any(p => p.Selected?.Name == "小桥"), "the player in the world");
        // The question mark is given back as long as nothing is stored under her key, so the wait
        // ends with the first thing written there.
        rig.Until(() => Shell.Preferences.GetText(SlotIcon.Key("小桥"), otherwise: "?") != "?", "what she wears remembered for the list");

        // Also walks through the refusal: without occupation and sex the button only shows a
        // message, and choosing must take that message away again.
        void Create(string name, string sex)
        {
            rig.Press("创造角色");
            rig.UntilShown("请选择职业与性别。");
            rig.Press("创造角色");
            rig.UntilShown("请先选择职业与性别");
            rig.Press("－  ▼");
            rig.Press(sex);
            rig.Frame();
            Assert.False(rig.Gui.Shows("请先选择职业与性别"));
            // The blanks around the name are on purpose: the lists are later searched for the bare
            // name, so they have to be cut off on the way.
            rig.Fill("名字", $" {name} ", 60, 8);
            rig.Press("创造角色");
        }
    }

    [Fact]
    public void OnAPhoneTheLoginComesByItselfAndTheDownloadOutlivesTheSession()
    {
        var data = Path.Combine(_packs, "data");
        foreach (var folder in (string[])["system", "music"])
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(data, folder)).FullName, "a.txt"), folder);
        SamplePacks.Build(data, _packs);
        using var content = new ContentServer(_packs) { LoginPort = _servers.LoginPort };
        // This pack never arrives, so its download is still running when the player has gone into
        // the session and left it again.
        content.Spoil("音乐.zip", Mischief.Silence);
        ZqGui.IsMobile = true;
        using var rig = new GameRig($"content = {content.Address}\naccount = phone\npassword = x");

        // The start button of the updater isn't pressed here as it is on the desktop; the login
        // has to appear without it.
        ToCharacters(rig);
        rig.Press("重新登录");
        rig.UntilShown("登录");
        // Exactly one may be left after the way back: with none the download would have died with
        // the session, with more something of the session would live on.
        Assert.Equal(1, rig.Gui.Scene.Routines.Count);
    }

    /// <summary>One pack is not to be had: what he waits for is another one.</summary>
    [Fact]
    public void WhyAPackIsLateIsSaidAlsoWhenAnotherIsLost()
    {
        var data = Path.Combine(_packs, "data");
        foreach (var folder in (string[])["system", "music", "other"])
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(data, folder)).FullName, "a.txt"), folder);
        SamplePacks.Build(data, _packs);
        // Deleted only after the build, so that the pack is missing on the server although it was
        // made with the others.
        File.Delete(Path.Combine(_packs, "packs", "其他.zip"));
        using var content = new ContentServer(_packs);
        // Ninety-nine failures outlast all the tries that fall into the test, so the pack stays
        // late instead of arriving in the end.
        content.Spoil("音乐.zip", [.. Enumerable.Repeat(Mischief.Error, 99)]);
        using var rig = new GameRig($"content = {content.Address}");
        // Both troubles must stand in one and the same line: the reason for the pack that is tried
        // again, and at its end the count of 1 for the lost one.
        rig.Until(() => rig.Gui.Drawn.Any(d => Regex.IsMatch(d.Text, "继续下载）。音乐.zip：.*，稍后再试。有 1 包没下成，下次启动再下$")), "both troubles");
    }

    /// <summary>All by keyboard: the password comes first, and can be typed again at once after a refusal.</summary>
    [Fact]
    public void ARefusalLeadsBackToTheLogin()
    {
        // The first login settles the account's password as "right", which is what makes "wrong" a
        // refusal afterwards. This rig is closed before the next one logs in.
        using (var first = Login("taken", "right")) ToCharacters(first);
        using var rig = Login("taken", "");
        Submit("wrong");
        rig.UntilShown("登录被拒：登录被拒（LoginFail 02：帐号或密码错误）");
        Submit("right");
        rig.UntilShown("选择服务器");

        void Submit(string password)
        {
            // The same two tabs must lead to the password both at the start and after the refusal,
            // so the focus has to be back where it began.
            rig.Gui.KeyPress(Key.Tab);
            rig.Gui.KeyPress(Key.Tab);
            rig.Gui.Type(password);
            rig.Gui.KeyPress(Key.Return);
            rig.Frame();
        }
    }

    /// <summary>A login server that is gone or silent: the servers of last time, all closed, and the way back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WithoutALoginServerTheKnownServersAreClosed(bool silent)
    {
        // Port 0 lets the system choose a free one. A listener that is started but never accepts
        // still lets the client connect and then says nothing; a stopped one refuses the
        // connection.
        using var deaf = new TcpListener(IPAddress.Loopback, 0);
        deaf.Start();
        // Has to be read before the listener is stopped, since afterwards it gives the 0 it was
        // made with.
        var port = ((IPEndPoint)deaf.LocalEndpoint).Port;
        if (!silent) deaf.Stop();

        using var rig = new GameRig($"port = {port}\naccount = a\npassword = b");
        rig.Press("登录");
        if (silent)
        {
            rig.UntilShown("连线中 …");
            // Lets the client's wait for an answer run out without the test really waiting that
            // long.
            rig.Skip(11);
        }
        rig.Press("第一服务器　关闭");
        rig.UntilShown("第一服务器关闭中，请稍后再来");
        rig.Press("返回");
        rig.UntilShown("登录");
        // The log names the failure but must not give away the server's address.
        Assert.Contains(rig.Lines, line => line.StartsWith("[登录] 连不上：") && !line.Contains("127.0.0.1"));
    }

    [Fact]
    public void ALostConnectionShowsThePopupAndLeadsBack()
    {
        using var rig = Login("lost");
        ToCharacters(rig);
        rig.Press("创造角色");
        // Pulls the servers away in the middle of creating a character, so the page has to make
        // room for the popup as well.
        _servers.Dispose();
        rig.UntilShown("你已离线");
        Assert.False(rig.Gui.Shows("创造角色"));
        rig.Press("确定");
        rig.UntilShown("登录");
        Assert.False(rig.Gui.Shows("你已离线"));
    }

    /// <summary>The login server sends the player to a game server that isn't there, or that never speaks.</summary>
    [Theory]
    [InlineData(false, "进服失败：对方没有开")]
    [InlineData(true, "进服失败：10 秒没回应")]
    public void AGameServerThatDoesNotAnswerLeadsBackToTheLogin(bool silent, string status)
    {
        using var deaf = new TcpListener(IPAddress.Loopback, 0);
        deaf.Start();
        // This login server works, but sends the player on to the listener's port. The port is
        // taken here, before the listener may be stopped.
        using var login = new LoginServer(0, new Accounts(), ((IPEndPoint)deaf.LocalEndpoint).Port, _ => { });
        if (!silent) deaf.Stop();
        using var rig = new GameRig($"port = {login.Port}\naccount = a\npassword = b");
        rig.Press("登录");
        rig.Press("第一服务器　畅通　（上次）");
        if (silent)
        {
            // The time may only be skipped once the client has connected; before that the ten
            // seconds of its message haven't begun to run.
            rig.Until(deaf.Pending, "the connection");
            rig.Skip(11);
        }
        rig.UntilShown(status);
        rig.UntilShown("登录");
    }

    /// <summary>Holds a frame up, right before the screen's packets are handled.</summary>
    private sealed class Hitch : Component, IUpdate
    {
        /// <summary>
        /// Does nothing until a test puts its own act in, so the object can already be updated
        /// before that.
        /// </summary>
        public Action Meanwhile = () => { };
        public override int Order => FrameOrder.Screen - 1;
        public void Update() => Meanwhile();
    }

    /// <summary>All that the game server says comes while a frame is held up, or between two: its first word counts, and the player can go on.</summary>
    [Theory]
    [InlineData("进服被拒：游戏服认证失败（原因 2）", "登录", "0A D=2", "end")]
    [InlineData("进服被拒：游戏服认证失败（原因 2）", "登录", "0A D=2", "09 D=0 D=7 C")]
    [InlineData("选择角色（0/7）", "创造角色", "09 D=0 D=7 C")]
    [InlineData("你已离线", "确定", "end")]
    public void AnEntryEndsOnce(string shown, string next, params string[] words)
    {
        // Every case runs twice: first the server speaks from inside a frame, through the hitch,
        // then between two frames, called by the test itself.
        foreach (var within in (bool[])[true, false])
        {
            using var server = new TcpListener(IPAddress.Loopback, 0);
            server.Start();
            using var login = new LoginServer(0, new Accounts(), ((IPEndPoint)server.LocalEndpoint).Port, _ => { });
            using var rig = new GameRig($"port = {login.Port}\naccount = a\npassword = b");
            TcpClient? peer = null;
            if (within) new SceneObject("hitch").Add<Hitch>().Meanwhile = Talk;
            rig.Press("登录");
            rig.Press("第一服务器　畅通　（上次）");
            // Inside a frame the hitch has usually taken the connection already and peer is set;
            // between frames it is still waiting at the listener.
            rig.Until(() => peer != null || server.Pending(), "the connection");
            Talk();

            rig.UntilShown(shown);
            // Five more frames give a later word the chance to replace the first result, which it
            // must not do.
            for (var i = 0; i < 5; i++) rig.Frame();
            Assert.True(rig.Gui.Shows(shown) && rig.Gui.Shows(next) && !rig.Gui.Shows("等角色列表 …"));
            peer!.Dispose();

            void Talk()
            {
                // Called in each frame by the hitch and once more by the test, but the talk may
                // happen only once and only when somebody has connected.
                if (peer != null || !server.Pending()) return;
                peer = server.AcceptTcpClient();
                Say("2E C=1 Q D=0 D=1");
                // No frame runs while this waits, so the client's two answers have to be sent
                // without the help of one; otherwise the test would stand still here.
                Hear();
                Hear();
                foreach (var word in words)
                    if (word == "end") peer.Dispose();
                    else Say(word);
                // Gives all the words time to arrive, so that the next frame finds them together
                // and not one by one.
                Thread.Sleep(50);
            }

            void Hear() => Framing.ReadAsync(peer.GetStream(), default).Wait();
            void Say(string packet) => Framing.WriteAsync(peer.GetStream(), PacketText.Build(packet), default).Wait();
        }
    }

    /// <summary>A test screen, on an account that has a character.</summary>
    private GameRig TestScreen(string mode)
    {
        // The first rig must be closed before the second logs in to the same account. It leaves
        // one character behind; the rig that is returned belongs to the caller.
        using (var rig = Login("tester"))
        {
            ToCharacters(rig);
            rig.Press("创造角色");
            rig.Press("－  ▼");
            rig.Press("女");
            rig.Fill("名字", "测试员", 60, 8);
            rig.Press("创造角色");
            rig.UntilShown("选择角色（1/7）");
        }
        return new GameRig($"port = {_servers.LoginPort}\naccount = tester\npassword = secret", mode);
    }

    [Fact]
    public void TheWorldTestSelectsFightsAndWalks()
    {
        using var test = TestScreen("world");
        Step("进入世界：测试员");
        Command("spawn 2001");
        // Its kind also lives on the beach, up at the horizon.
        var near = test.Gui.Drawn.Where(d => d.Text == "NPC#2001" && d.Rect.Y > 150);
        // The query is lazy: Any and First each filter the drawn texts again, so the position used
        // after the pause isn't the one first found.
        test.Until(near.Any, "the monster");
        test.Skip(1);
        var name = near.First().Rect.Center;
        // Thirty pixels below the middle of the name stands the monster itself, and that is what
        // has to be pressed.
        test.Gui.Click(name.X, name.Y + 30);
        Step("选中：NPC#2001");
        test.Press("攻击");
        Step("我 打 NPC#2001：");
        Command("kill");
        Step("NPC#2001 倒下了");
        // Up to here nothing may have asked for a press on the ground; only the next step walks.
        Assert.DoesNotContain(test.Lines, line => line.Contains("点地面"));

        test.Gui.Click(300, 600);
        Step("[移动] MoveToLocation");

        // Looks through all lines so far, so a line that came before the wait began also counts.
        void Step(string line) => test.Until(() => test.Lines.Any(l => l.Contains(line)), line);
        // Goes through the world's Post instead of running on the test's own thread, and acts for
        // the first player, the only one here.
        void Command(string line) => _servers.World.Post(() => _servers.World.Scenes.Run(_servers.World.Players[0], line));
    }

    [Fact]
    public void TheLoginTestWalksThroughASession()
    {
        using var test = TestScreen("login");
        Step("【通过】进入世界：测试员");
        test.Skip(5);
        // The first digit must not be 0: an empty report also names monsters, but proves nothing
        // about the surroundings.
        test.Until(() => test.Lines.Any(l => Regex.IsMatch(l, "怪物 [1-9]")), "a report with people around");
        test.Skip(5.5f);
        Step("【通过】服务器确认选中目标：");
        test.Skip(5);
        // The count in the line matters: the first skill table comes without being asked for here,
        // the second is the step that is waited for.
        Step("收到技能表第 2 次");
        test.Skip(5);
        Step("【通过】目标已取消");
        test.Skip(12);
        // The session has to end by itself, and the skipped time before it lets the last part of
        // the run go by.
        Step("测试结束，自己断线（帐号释放）。");

        void Step(string line) => test.Until(() => test.Lines.Any(l => l.Contains(line)), line);
    }
}
