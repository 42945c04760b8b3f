/*
 * Drives a headless game client with made-up keys, presses and packets, and checks which window,
 * panel, page, question or HUD box lies on top and who gets a press. Two measures are used: the
 * covers of ZqGui, which give the rectangles of the keyed windows from bottom to top, and the list
 * of drawn texts, where a later index means painted over. A test brings the world into a state
 * through the rig, lets frames run so that covers and drawings are up to date, and then presses
 * and compares. Rectangles are compared by value, so one kept in a local shows later whether a
 * window moved, grew or lost its place on top.
 */
using System.Numerics;
using Zq.Boot;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.UI.Common;
using Zq.UI.Hud;
using Zq.UI.NpcDialog;

namespace Zq.Client.Tests.Boot;

/// <summary>What lies over what in the world's interface, and who gets a press.</summary>
public sealed class PressRoutingTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for every test and theory row, so each starts in a world of its
    /// own, with no windows left over from another.
    /// </summary>
    private readonly WorldRig _rig = new();

    private HeadlessGui Gui => _rig.Game.Gui;

    public void Dispose() => _rig.Dispose();

    /// <summary>What the windows cover, bottom first; panels and HUD have no key of their own.</summary>
    private static List<Rect> Windows => [.. ZqGui.Covers.Where(covered => covered is { Layer: string, Pixels.W: > 0 }).Select(covered => covered.Pixels)];

    /// <summary>
    /// Worked out anew at each read, so a test that wants to compare later has to keep the value in
    /// a local. With no window open the index throws.
    /// </summary>
    private static Rect Top => Windows[^1];

    /// <summary>
    /// The frame at the end is what makes the new window part of the covers; without it a following
    /// Top would still give the window below.
    /// </summary>
    private void Open(Key key)
    {
        Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.LeftAlt });
        Gui.KeyPress(key);
        Gui.Send(new InputEvent(InputKind.KeyUp) { Key = Key.LeftAlt });
        Gui.Frame();
    }

    /// <summary>Drags the uppermost window by its title until its corner is there.</summary>
    private void MoveTop(Vector2 corner)
    {
        // The grip lies 60 right and 12 down from the corner, and the same offset is added to the
        // goal, so the corner itself lands on it. A window at (200, 100) sent to (300, 60) is
        // pressed at (260, 112) and dragged to (360, 72).
        Gui.Press(Top.X + 60, Top.Y + 12);
        Gui.Frame();
        Gui.Drag(corner.X + 60, corner.Y + 12);
        Gui.Frame();
        Gui.Release();
        Gui.Frame(1);
    }

    [Fact]
    public void APressBelongsToTheUppermostWindowRaisesItAndNeverReachesTheWorld()
    {
        var (controls, taps) = (_rig.Find<GameControls>("操作"), 0);
        _rig.Game.Until(() => controls.Me != null, "the own character");
        // Counts the presses that get through to the world. It is set only once the own character
        // is there, because the world can't answer a press before.
        controls.Moved = () => taps++;
        Open(Key.T);
        MoveTop(new Vector2(300, 60));
        var status = Top;
        Open(Key.I);
        MoveTop(new Vector2(400, 60));
        var bag = Top;

        // Where both titles lie, only the bag moves.
        MoveTop(new Vector2(420, 70));
        // The grip at (460, 72) lies on both titles: the status window starts at (300, 60), the
        // bag at (400, 60). The bag goes to (420, 70), hence the shift of (20, 10), while the
        // status window stays where it was, still second from the top.
        Assert.Equal([status, bag.Moved(20, 10)], Windows[^2..]);

        // At (320, 160) there is only the status window, since the bag begins at x = 420. The
        // press raises it, and the world counts nothing.
        Gui.Click(status.X + 20, status.Y + 100);
        Assert.Equal((status, 0), (Top, taps));

        // A y of 20 is above both windows, whose corners lie at 60 and 70, so this press belongs
        // to the world and leaves the order alone.
        Gui.Click(1200, 20);
        Assert.Equal((status, 1), (Top, taps));
    }

    [Fact]
    public void AQuestionOverAWindowGetsThePressAlone()
    {
        _rig.Receive("39 S=小梅 D");
        // The first question only tells where its button will be. It is refused again, so that the
        // window can be moved under that spot before the second one comes.
        var button = Gui.Find("拒绝")!.Value.Rect.Center;
        Gui.Click("拒绝");
        Open(Key.T);
        // MoveTop grips a window at (60, 12) from its corner, so with this corner the title's grip
        // comes to lie exactly under the middle of the button.
        MoveTop(button - new Vector2(60, 12));
        var status = Top;

        // The button lies on the window's title now: a drag from it would take the window along.
        _rig.Receive("39 S=小梅 D");
        Gui.Look();
        Gui.Press(button.X, button.Y);
        Gui.Frame();
        // Five pixels are enough to shift the window if it had got the press as well. The question
        // must close all the same, so the button has to put up with the small movement.
        Gui.Drag(button.X + 5, button.Y);
        Gui.Frame();
        Gui.Release();
        Gui.Frame();
        Assert.False(Gui.Shows("拒绝"));
        Assert.Equal(status, Top);
    }

    [Fact]
    public void ThePageStepsAsideForTheShopThatItOpensAndComesBackWithTheNextTalk()
    {
        var dialog = _rig.Find<NpcDialogView>("NPC 对话");
        _rig.S.Npc.Open(0, "买点什么？");
        Gui.Frame();
        var home = dialog.Area;
        _rig.S.Shop.RaiseOpened();
        Gui.Frame();
        Assert.True(dialog.Visible);
        // One pixel of common width is allowed, so edges that merely touch after rounding still
        // pass. The index needs two keyed windows to be open by now.
        Assert.InRange(dialog.Area.Intersect(Windows[^2]).W, 0, 1);

        // Stepping aside must not become the page's new home: a talk after closing has to open at
        // the place kept from before the shop.
        dialog.Close();
        _rig.S.Npc.Open(0, "还要什么？");
        Gui.Frame();
        Assert.Equal(home, dialog.Area);
    }

    [Fact]
    public void ThePageAndThePanelsLieInTheOrderInWhichTheyWereAskedForOrPressed()
    {
        const string Page = "买点什么？", Panel = "计算器", Hud = "MP";
        var dialog = _rig.Find<NpcDialogView>("NPC 对话");
        // The rows build on each other: each acts on the order that the rows before it have left,
        // so they can't be swapped or run alone. The acts are lambdas, and the page's area is
        // therefore read when its row is due, not when the table is made.
        foreach (var (ask, above, below) in new (Action, string, string)[]
        {
            (() => _rig.Receive("E2 D"), Panel, Page),
            (() => _rig.S.Npc.Open(0, Page), Page, Panel),
            (() => _rig.Receive($"FE:0027 D={_rig.S.World.Me!.ObjectId} D=30 D C C C"), "提竿", Page),
            (() => Gui.Click("礼"), "有可领取的道具。\n请到次元商人那里领取。", Page),
            (() => Gui.Click(Panel), Panel, Page),
            (() => Gui.Click(dialog.Area.X + 20, dialog.Area.Bottom - 20), Page, Panel),
            (() => Gui.Click(Hud), Hud, Page),
            (() => { }, Page, Panel),
            (() => _rig.S.Npc.Open(0, Page), Page, Hud),
            (() => _rig.Receive("E2 D"), Panel, Page),
        })
        {
            // The row with the empty act checks what the press on the HUD left behind: the HUD
            // came over the page, but the page still lies over the panel. The row after it asks
            // for the same page again, which must raise it without a press.
            ask();
            Gui.Frame(1);
            Assert.True(PaintedAt(above) > PaintedAt(below), $"{above} lies under {below}");
        }
    }

    [Fact]
    public void APageThatArrivesWhileAPanelIsPressedWaitsForTheRelease()
    {
        _rig.Receive("E2 D");
        Gui.Frame(1);
        Gui.Click("7");
        Gui.Frame(1);
        // After one click "7" is drawn twice, as the key and as the number on the display. The
        // last one drawn is the key, which is why a second press makes 77.
        var seven = Gui.Drawn.Last(drawn => drawn.Text == "7").Rect.Center;
        Gui.Press(seven.X, seven.Y);
        Gui.Frame();
        _rig.S.Npc.Open(0, "买点什么？");
        Gui.Frame();
        Gui.Release();
        Gui.Frame();
        // The lower bound of 0 demands that 77 is painted at all, which proves that the release
        // still counted for the key although the page arrived in between. The upper bound puts the
        // page on top afterwards.
        Assert.InRange(PaintedAt("77"), 0, PaintedAt("买点什么？"));
    }

    [Fact]
    public void APageThatComesUpAgainTakesNoPressMeantForThePanelThatLayOverIt()
    {
        // Twelve links in a row fill the page, so that one of them lies under the calculator's
        // key. Without that the test would prove nothing.
        var (page, bought) = (string.Concat(Enumerable.Repeat("<a action='bypass buy'>买</a>", 12)), false);
        _rig.S.Npc.Open(0, page);
        _rig.Receive("E2 D");
        Gui.Look();
        var key = Gui.Find("5")!.Value.Rect.Center;
        // Once set, the flag stays set, whatever else is sent afterwards.
        _rig.S.Net.Sending = body => bought |= body[0] == 0x23;
        _rig.S.Npc.Open(0, page);
        Gui.Frame();
        // The page was asked for again only one frame ago and now lies over the key. A press this
        // soon was still aimed at the panel, so no link may act on it.
        Gui.Press(key.X, key.Y);
        Gui.Frame();
        Gui.Release();
        Gui.Frame();
        Assert.False(bought);
        Gui.Frame(1);
        // The same spot pressed later does buy, which shows that a link really lay there and that
        // only the moment made the difference.
        Gui.Click(key.X, key.Y);
        Assert.True(bought);
    }

    /// <summary>One state has both windows; the first stays open.</summary>
    [Theory]
    [InlineData("要塞一览", "FE:0015 D=0", "攻城资讯", "C9 D D D S S D S D D D=0")]
    [InlineData("领地战", "FE:0090 D S S S 7*{D} D=0", "城堡一览", "FE:0014 D=0")]
    [InlineData("取消精炼", "FE:0052", "精炼", "FE:0051")]
    [InlineData("属性去除", "FE:0074 D=0", "属性强化", "FE:0062 8*{D}")]
    [InlineData("奥林匹亚比赛", "FE:00D4 D=0 D=0 D", "英雄名单", "FE:0079 D=0")]
    public void TheWindowThatHasJustOpenedLiesOnTop(string left, string leaves, string opened, string opens)
    {
        foreach (var (window, packet) in new[] { (left, leaves), (opened, opens) })
        {
            _rig.Receive(packet);
            // Filters like Windows but compares the key. The second round is the real case: the
            // first window is still open and the new one has to come last in the covers.
            Assert.Equal(window, ZqGui.Covers.Last(covered => covered is { Layer: string, Pixels.W: > 0 }).Layer);
        }
    }

    /// <summary>
    /// Takes the last match, so a text drawn several times counts where it lies highest, and gives
    /// -1 when it isn't drawn. The match is exact: "7" doesn't find "77". Checks with a range from
    /// 0 therefore also demand that the lower text is there.
    /// </summary>
    private int PaintedAt(string text) => Gui.Drawn.ToList().FindLastIndex(drawn => drawn.Text == text);

    /// <summary>What an act sends to the server, and how far the camera has turned and moved by then.</summary>
    private (int Sent, float Yaw, float Distance) After(Action act)
    {
        // The camera's values are taken before the act and subtracted after it, so three zeros
        // mean that neither a packet nor a turn nor a zoom came of it. The hook is removed at the
        // end, and later packets no longer count.
        var (controls, sent) = (_rig.Find<GameControls>("操作"), 0);
        _rig.S.Net.Sending = _ => sent++;
        var (yaw, distance) = (controls.Yaw, controls.CamDist);
        act();
        _rig.S.Net.Sending = null;
        return (sent, controls.Yaw - yaw, controls.CamDist - distance);
    }

    private void DragBy(Vector2 from, float x, float y)
    {
        Gui.Press(from.X, from.Y);
        Gui.Frame();
        // Goes in ten steps with a frame after each, like a hand would, instead of one jump. With
        // x = 100 the pointer stands at 10, 20 and so on, and the tenth step lands exactly on the
        // goal.
        for (var i = 1; i <= 10; i++)
        {
            Gui.Drag(from.X + x * i / 10, from.Y + y * i / 10);
            Gui.Frame();
        }
        Gui.Release();
        Gui.Frame();
    }

    [Fact]
    public void ACountBoxThatHangsOutOfItsWindowIsPressedLikeIt()
    {
        Open(Key.I);
        MoveTop(new Vector2(500, 300));
        _rig.Say("//shop");
        _rig.Game.Until(() => _rig.S.Shop.Sell.Count > 0, "both lists");
        Gui.Frame();
        MoveTop(new Vector2(450, 60));
        // A press on a row of the shop's list opens the count box, whose button is looked for
        // below.
        Gui.Click(Top.X + 30, Top.Y + 88);
        Gui.Frame(1);
        MoveTop(new Vector2(450, 850));      // only the title is left, and the box stands over the bag
        var shop = Top;

        var most = Gui.Find("最多")!.Value.Rect.Center;
        Gui.Move(most.X, most.Y);
        // Wheel and click both happen on the part of the box outside its window. If that part
        // weren't counted as the window's own, the wheel would reach the camera or the click the
        // bag below.
        Assert.Equal((0, 0, 0), After(() =>
        {
            Gui.Wheel(1);
            Gui.Frame();
            Gui.Frame();
            Gui.Click("最多");
        }));
        // 9999 shows that the button did its work, and the unchanged Top that the bag under the
        // box was not raised by the press.
        Assert.Equal((true, shop), (Gui.Shows("9999"), Top));
    }

    [Fact]
    public void AListThatHangsOutOfTheBoardIsPressedLikeIt()
    {
        Open(Key.I);
        MoveTop(new Vector2(300, 600));
        // Sixty lines are more than the board can show, so the box with the choices lies at its
        // very end and only comes into view after the scrolling below.
        _rig.Receive($"7B C=1 8*{{S}} S={string.Concat(Enumerable.Repeat("行<br1>", 60))}<combobox\tvar=c\tlist=\"甲;乙\">");
        Gui.Frame(1);
        var board = Top;
        Gui.Move(board.Center.X, board.Center.Y);
        for (var i = 0; i < 40; i++) Gui.Wheel(1);
        Gui.Frame(1);
        Gui.Click("▼");
        Gui.Frame(1);
        // Makes sure that the case is given: the entry must really hang below the board's edge, or
        // the click would prove nothing.
        Assert.True(Gui.Find("乙")!.Value.Rect.Y > board.Bottom);
        Gui.Click("乙");
        Gui.Frame(1);
        // The list has closed when 甲 is gone; 乙 stays as the chosen text in the box.
        Assert.Equal((false, true, board), (Gui.Shows("甲"), Gui.Shows("乙"), Top));
    }

    [Fact]
    public void TheOuterEdgeOfAHudHandleMovesOnlyThePanel()
    {
        var hud = _rig.Find<HudView>("战斗画面");
        var before = hud.MeRect;
        // Three pixels outside the right edge still take hold of the panel and widen it by the way
        // of the drag; two pixels outside the left edge, further down, move it. The world must
        // notice neither.
        Assert.Equal((0, 0, 0), After(() => DragBy(new Vector2(before.Right + 3, before.Center.Y), 100, 0)));
        Assert.Equal(before.W + 100, hud.MeRect.W, 1f);
        Assert.Equal((0, 0, 0), After(() => DragBy(new Vector2(before.X - 2, before.Center.Y), 0, 100)));
        Assert.Equal(before.Y + 100, hud.MeRect.Y, 1f);
    }

    [Fact]
    public void TheWorldCanBePressedInTheCornerBesideASidePane()
    {
        var (controls, taps) = (_rig.Find<GameControls>("操作"), 0);
        _rig.Game.Until(() => controls.Me != null, "the own character");
        controls.Moved = () => taps++;
        Gui.Click("地图");
        Gui.Frame(1);
        MoveTop(new Vector2(100, 200));
        var map = Top;
        Gui.Click("世界信息");
        Gui.Frame(1);
        // The pane beside the map doesn't reach up to the map's upper edge: 10 pixels down the
        // press goes to the world, 60 pixels down the pane takes it and the count stays at 1.
        Gui.Click(map.Right + 100, map.Y + 10);
        Assert.Equal(1, taps);
        Gui.Frame(1);
        Gui.Click(map.Right + 100, map.Y + 60);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void APressedHudBoxComesForwardWhateverIsSelectedAndAPanelOverItStaysInReach()
    {
        var hud = _rig.Find<HudView>("战斗画面");
        Open(Key.I);
        MoveTop(new Vector2(600, 60));
        // Selects something in the bag, which the button 摧毁 confirms; the HUD must come forward in
        // spite of it.
        Gui.Click(Top.X + 370, Top.Y + 100);
        Gui.Frame(1);
        Assert.True(Gui.Shows("摧毁"));
        Open(Key.T);
        // The window covers only the last 40 pixels of the HUD box, so the press at (40, 30) can't
        // meet anything but the HUD.
        MoveTop(new Vector2(hud.MeRect.Right - 40, 10));
        Gui.Click(40, 30);
        Gui.Frame(1);
        Assert.True(PaintedAt("HP") > PaintedAt("状态"));

        _rig.Say("//calculator");
        _rig.Game.UntilShown("计算器");
        MoveTop(new Vector2(hud.MeRect.Right - 40, 10));
        Gui.Click(hud.MeRect.X + 40, 30);
        Gui.Frame(1);
        // Right of the HUD's edge only the part that sticks out can be pressed, and that has to be
        // enough to bring the calculator back over the HUD.
        Gui.Click(hud.MeRect.Right + 40, 20);
        Gui.Frame(1);
        Assert.True(PaintedAt("计算器") > PaintedAt("HP"));
    }

    [Fact]
    public void TheHubComesForwardWhenItIsCalledAgain()
    {
        Gui.Click("系统");
        _rig.Game.Press("更多功能");
        _rig.Game.Press("任务道具");
        _rig.Game.Frame();
        // The opposite order must hold first, otherwise the check at the end could pass without
        // the hub having moved.
        Assert.True(PaintedAt("磨坊主的信 ×1") > PaintedAt("怪物赛跑"));
        Gui.Frame(1);
        Gui.Click("系统");
        Gui.Frame(1);
        var entry = Gui.Drawn.First(drawn => drawn.Text == "更多功能").Rect.Center;   // the last one is the hub's title
        Gui.Click(entry.X, entry.Y);
        Gui.Frame(1);
        Assert.True(PaintedAt("怪物赛跑") > PaintedAt("磨坊主的信 ×1"));
    }

    [Fact]
    public void QuestionsLieOverThePageAndThePanelsAndGetTheirPress()
    {
        var links = 0;
        _rig.Find<NpcDialogView>("NPC 对话").OnAction = (_, _) => links++;
        _rig.S.Npc.Open(0, string.Concat(Enumerable.Repeat("<a action=x>连结</a>", 20)));
        _rig.Say("//calculator");
        _rig.Game.UntilShown("计算器");
        foreach (var question in new[] { "39 S D", "70 D", "2C D S S", "FE:001A S", "F3 D D=0" })
        {
            _rig.Receive(question);
            var no = Gui.Shows("拒绝") ? "拒绝" : "取消";
            // The question must lie over the higher of the two, whichever that is at the moment.
            Assert.True(PaintedAt(no) > Math.Max(PaintedAt("连结"), PaintedAt("计算器")), question);
            Gui.Frame(1);
            Gui.Click(no);
            Gui.Frame();
            // The question's packet stands on both sides only so that a failure names it. The 0
            // says that no link of the page took the press.
            Assert.Equal((question, false, 0), (question, Gui.Shows(no), links));
        }
    }

    [Fact]
    public void QuestionsLieOverTheGiftNoticeTheRestartBoxAndTheHud()
    {
        _rig.Say("//die");
        _rig.Game.UntilShown("回到村庄");
        _rig.Receive("FE:0085");
        // The gift has no key, so it is found by its height: pixels divided by the scale, rounded,
        // must give 32. At a scale of 1.5 that is 48 pixels. Single throws if nothing or more than
        // one thing is that high.
        var gift = ZqGui.Covers.Single(covered => (int)(covered.Pixels.H / ZqGui.S + 0.5f) == 32).Pixels.Center;
        Gui.Click(gift.X, gift.Y);
        foreach (var question in new[] { "39 S D", "70 D", "2C D S S", "FE:001A S" })
        {
            Gui.Frame(1);
            // Brings the HUD forward before each question, so that the question has to beat a box
            // that was pressed just now.
            Gui.Click(60, 30);
            _rig.Receive(question);
            Gui.Frame();
            Assert.All(["确定", "回到村庄", "HP"], under => Assert.InRange(PaintedAt(under), 0, PaintedAt("拒绝")));
            Gui.Click("拒绝");
        }
    }

    [Fact]
    public void StatusLinesLieUnderThePage()
    {
        _rig.S.StatusExtra.PcPoints = 7;
        _rig.S.Npc.Open(0, "页");
        Gui.Frame();
        Assert.InRange(PaintedAt("PC 点数 7"), 0, PaintedAt("页"));
    }

    [Fact]
    public void AShopUnderThePageShowsItsTooltipAndItsCountPromptOverIt()
    {
        _rig.Say("//shop");
        _rig.Game.Until(() => _rig.S.Shop.Sell.Count > 0, "both lists");
        Gui.Frame();
        var shop = Top;
        _rig.S.Npc.Open(0, "页");
        Gui.Move(shop.X + 30, shop.Y + 88);
        Gui.Frame(1);
        // The price in the tooltip isn't known here, so the line is found by its beginning and
        // then looked up by its whole text.
        Assert.True(PaintedAt(Gui.Drawn.Last(drawn => drawn.Text.StartsWith("单价")).Text) > PaintedAt("页"));

        Gui.Click(shop.X + 30, shop.Y + 88);
        Gui.Frame(1);
        Assert.True(PaintedAt("最多") > PaintedAt("页"));
        Gui.Click("取消");
        Gui.Frame();
        // Only the prompt came over the page. Once it is cancelled the shop's list must lie under
        // the page as before.
        Assert.True(!Gui.Shows("最多") && PaintedAt("页") > PaintedAt("购买清单"));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(960, 540)]
    public void TheOpponentsOfAFullPartyCanAllBeSeen(int width, int height)
    {
        Gui.Window.SetSize(width, height);
        // Eight members, 901 to 908, join the own character, and nine opponents, 801 to 809,
        // follow: the most names that have to find room.
        _rig.Receive([.. Enumerable.Range(901, 8).Select(id => $"4F D D D={id} S 8*{{D}}"), "FE:004E D"]);
        _rig.Receive([.. Enumerable.Range(801, 9).Select(id => $"FE:0050 S=对手{id} D={id} 8*{{D}}")]);
        // What is drawn is only the name, so its rectangle is stretched to a height of 40 at the
        // current scale to stand for the whole plate.
        var plates = Gui.Drawn.Where(drawn => drawn.Text.StartsWith("对手")).Select(drawn => drawn.Rect with { H = 40 * ZqGui.S }).ToList();
        Assert.Equal(9, plates.Count);
        // Width and height of the overlap must both be above 0 to count, so a plate may touch a
        // window's edge.
        Assert.All(plates, plate => Assert.True(plate.Bottom <= height && !ZqGui.Covers.Any(covered => covered.Pixels.Intersect(plate) is { W: > 0, H: > 0 })));
    }

    [Fact]
    public void WindowsOpenWholeOnTheSmallestScreen()
    {
        Gui.Window.SetSize(960, 540);
        foreach (var icon in new[] { "状态", "道具", "动作", "技能", "任务", "血盟", "地图", "商城", "系统" })
        {
            Gui.Frame(1);
            Gui.Click(icon);
        }
        _rig.Receive("14 D H=0", "DD D D D D D");
        // Checks all that are open at the end together, those from the icons and those from the
        // two packets.
        Assert.All(Windows, r => Assert.True(r is { X: >= 0, Y: >= 0, Right: <= 960, Bottom: <= 540 }, $"{r}"));
    }

    [Fact]
    public void ReturnClosesTheOfflinePopupOverAPanel()
    {
        _rig.Say("//calculator");
        _rig.Game.UntilShown("计算器");
        _rig.Disconnect();
        _rig.Game.UntilShown("你已离线");
        Gui.Frame(1);
        Gui.KeyPress(Key.Return);
        Gui.Frame();
        Assert.False(Gui.Shows("你已离线"));
    }
}
