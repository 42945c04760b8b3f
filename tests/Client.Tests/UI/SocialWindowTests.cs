/*
 * Puts each window on a Screen with state objects made by hand, operates it by caption or
 * position, and compares what its callbacks report. Show makes a window the one that is drawn and
 * runs a frame; Press, Tap and Type then act on it and let further frames pass, because a window
 * reacts only while it is drawn. Changes to the state between two frames stand for what would
 * arrive from the server. Where a callback returns a text, the window shows it, and the test looks
 * for it on the screen.
 */
using Zq.Data.Common;
using Zq.Net.Game;
using Zq.State;
using Zq.State.Bookmarks;
using Zq.State.Events;
using Zq.State.Friends;
using Zq.State.Items;
using Zq.State.Mail;
using Zq.State.Party;
using Zq.State.PartyMatch;
using Zq.State.Pets;
using Zq.State.Skills;
using Zq.State.Social;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

/// <summary>Mail, friends, parties, pet, bookmarks and map without skin and layout table: events in, callbacks out.</summary>
public sealed class SocialWindowTests : IDisposable
{
    private readonly Screen _screen = new();
    private readonly InventoryState _bag = new();
    private readonly List<string> _sent = [];

    public void Dispose()
    {
        // The focus of the text boxes and the folder of the map are static and would otherwise
        // reach into the next test.
        TextBox.Release();
        MapWnd.Dir = null;
        _screen.Dispose();
    }

    private void Show(Action draw)
    {
        _screen.Draw = draw;
        _screen.Gui.Frame();
    }

    private void Press(params ReadOnlySpan<string> captions)
    {
        foreach (var caption in captions)
        {
            // Clicks that follow each other too fast count as a double click, which buttons that
            // ask twice ignore. The pause makes each press count by itself.
            _screen.Gui.Frame(0.6f);
            _screen.Gui.Click(caption);
        }
        _screen.Gui.Frame();
    }

    /// <summary>Measured from the corner of the window's content.</summary>
    private void Tap(Engine.Rect window, float x, float y)
    {
        // The content starts 8 to the right of the window's corner and 36 below it. With a default
        // rectangle this fits a panel that is drawn at (8, 36) without a window.
        _screen.Click(window.X + 8 + x, window.Y + 36 + y);
        _screen.Gui.Frame(0.6f);
    }

    private void Type(string box, string text)
    {
        TextBox.Focus(box);
        _screen.Gui.Frame();
        _screen.Gui.Type(text);
        _screen.Gui.Frame();
    }

    /// <summary>
    /// Puts the item into the shared bag and also returns it. Object and kind have the same number,
    /// so the expected texts can name either.
    /// </summary>
    private InventoryItem Item(int id, long count = 1) => _bag.Items[id] = new() { ObjectId = id, ItemId = id, Count = count };

    /// <summary>
    /// The stack holds 20: a typed 0 is raised to 1, and 999 is cut to 20.
    /// </summary>
    [Theory]
    [InlineData("0", 1)]
    [InlineData("7", 7)]
    [InlineData("999", 20)]
    public void AReplyCarriesEachItemOnceAndNoMoreThanItsStack(string typed, long count)
    {
        var mail = new MailState { Open = new MailBody { Id = 5, Other = "阿青", Subject = "货" } };
        mail.Attachable.AddRange([Item(1, 20), Item(2)]);
        var wnd = new MailWnd { Open = true, OnBack = () => mail.Open = null };
        wnd.OnSend = (to, subject, _, items, _, _) => $"{to} {subject} {string.Join("", items)}";
        Show(() => wnd.Draw(mail, _bag));

        Press("回信");
        Tap(wnd.ScreenRect, 16, 208);
        Tap(wnd.ScreenRect, 16, 60);
        Type("邮件.数量", typed);
        Press("放入");
        Tap(wnd.ScreenRect, 51, 208);
        // The same spot in the list now holds item 2, since item 1 is already attached and no
        // longer offered. A single piece goes in without asking for a count.
        Tap(wnd.ScreenRect, 16, 60);
        Press("放入", "寄出");
        Assert.True(_screen.Gui.Shows($"阿青 Re: 货 (1, {count})(2, 1)"));
    }

    [Fact]
    public void ALetterWithoutAttachmentsAsksNoPayment()
    {
        var mail = new MailState { Attachable = { Item(1) } };
        var wnd = new MailWnd { OnSend = (_, _, _, items, payment, _) => $"{items.Count} {payment}" };
        wnd.Show(2);
        Show(() => wnd.Draw(mail, _bag));
        Tap(wnd.ScreenRect, 16, 208);
        Tap(wnd.ScreenRect, 16, 60);
        Press("放入", "☐付款要求");
        // A tap on the filled place takes the item out again. The demand for payment was ticked
        // while there was an attachment and must not go out without one.
        Tap(wnd.ScreenRect, 16, 208);
        Press("寄出");
        Assert.True(_screen.Gui.Shows("0 False"));
    }

    [Fact]
    public void ALetterIsKeptForSoLongOrUntilAMoment()
    {
        var now = new DateTime(2027, 1, 10, 0, 0, 0, DateTimeKind.Utc);
        Clock.Use(() => now);
        var mail = new MailState();
        // A small number is a span in seconds, a large one a moment in Unix time; 1,799,539,200 is
        // the very moment set as now. A is thus 15 days, B 3 days, and C, a minute past, shows no
        // remaining time.
        foreach (var (subject, seconds) in new[] { ("A", 15 * 86400), ("B", 1_799_539_200 + 3 * 86400), ("C", 1_799_539_200 - 60) })
            mail.Inbox.Add(new MailHeader { Subject = subject, ExpireSec = seconds });
        var wnd = new MailWnd { Open = true };
        Show(() => wnd.Draw(mail, _bag));
        Assert.Equal(["剩15天", "剩3天"], _screen.Gui.Drawn.Where(d => d.Text.StartsWith('剩')).Select(d => d.Text));
    }

    [Fact]
    public void ALetterIsDeletedOnlyByTwoPressesInARow()
    {
        var mail = new MailState { Open = new MailBody { Id = 5, BySystem = true, Items = { Item(1) } } };
        var wnd = new MailWnd { Open = true, OnDelete = (sent, id) => _sent.Add($"{sent} {id}") };
        Show(() => wnd.Draw(mail, _bag));
        Assert.False(_screen.Gui.Shows("退回"));
        // Going back in between disarms the button, so the second press on 删除 only arms it anew
        // and nothing is sent.
        Press("删除", "返回", "删除");
        Assert.Empty(_sent);
        Press("确定删除");
        Assert.Equal(["False 5"], _sent);
    }

    [Fact]
    public void ARefilledListLeavesNobodyElseSelected()
    {
        var marks = new BookmarkState { List = { new() { Id = 1, Name = "家" }, new() { Id = 2, Name = "湖" } } };
        var bookmarks = new BookmarkWnd { Open = true, OnDelete = id => _sent.Add($"delete {id}") };
        Show(() => bookmarks.Draw(marks));
        Press("家", "删除");
        // The other bookmark moves up into the place of the selected one. If the window remembered
        // the place and not the entry, the next presses would delete 湖.
        marks.List.RemoveAt(0);
        Press("删除", "删除");

        var match = new PartyMatchState { MyRoom = new RoomInfo(), Members = { new(1, "我", 0, 1, 1), new(2, "甲", 0, 1, 0), new(3, "乙", 0, 1, 0) } };
        var room = new PartyMatchWnd { Open = true, MyName = () => "我", OnOust = id => _sent.Add($"oust {id}") };
        Show(() => room.Draw(match));
        Press("甲  Lv1 ");
        match.Members.RemoveAt(1);
        // Neither the member who moved up nor the player himself may be put out, so both presses
        // send nothing.
        Press("踢出", "［房主］我  Lv1 ", "踢出");
        Assert.Empty(_sent);
        Press("乙  Lv1 ", "踢出");
        Assert.Equal(["oust 3"], _sent);
    }

    /// <summary>
    /// A blank title becomes the player's name with 的队伍, and others are trimmed. One member is
    /// raised to 2, levels are held between 1 and 85, and an upper level below the lower one is
    /// lifted to it: 40 and 20 become 40 and 40.
    /// </summary>
    [Theory]
    [InlineData(" ", "1", "40", "20", "0 2 40 40 我 的队伍")]
    [InlineData(" 打蟹 ", "5", "0", "99", "0 5 1 85 打蟹")]
    public void ARoomsSettingsAreBroughtIntoRange(string title, string members, string lowest, string highest, string saved)
    {
        var wnd = new PartyMatchWnd { Open = true, MyName = () => "我", OnSave = (id, most, from, to, name) => _sent.Add($"{id} {most} {from} {to} {name}") };
        var match = new PartyMatchState();
        Show(() => wnd.Draw(match));
        Press("开房间");
        foreach (var (box, text) in new[] { ("标题", title), ("人数", members), ("最低", lowest), ("最高", highest) }) Type("寻找队友." + box, text);
        Press("确定");
        Assert.Equal([saved], _sent);
    }

    [Fact]
    public void TheFormOfARoomGoesWithIt()
    {
        var match = new PartyMatchState { MyRoom = new RoomInfo { Id = 5 }, Members = { new(1, "我", 0, 1, 1) } };
        var wnd = new PartyMatchWnd { Open = true, MyName = () => "我" };
        Show(() => wnd.Draw(match));
        Press("设定");
        // The room disappears while its form is open, and the form must go too, or it could still
        // be confirmed.
        match.MyRoom = null;
        _screen.Gui.Frame();
        Assert.False(_screen.Gui.Shows("确定"));
    }

    [Fact]
    public void BlankTextsAreNotSentAndNamesAreTrimmed()
    {
        var friends = new FriendState { List = { new() { Name = "阿青" } } };
        var wnd = new FriendWnd { Open = true, OnInvite = _sent.Add, OnSend = (to, text) => _sent.Add($"{to}:{text}") };
        Show(() => wnd.Draw(friends));
        // The box is still empty here, so this press on 送出 must leave no trace in the list.
        Press("加入", "送出");
        Type("好友.输入", " 小鹿 ");
        Press("送出", "阿青", "私讯");
        Type("好友.输入", " 在吗");
        Press("送出");

        var petition = new PetitionWnd { Open = true, OnSend = (text, type) => _sent.Add($"{type}:{text}") };
        Show(petition.Draw);
        Press("送出", "错误回报");
        Type("诉求.内容", " 卡住了 ");
        Press("送出");
        // The name loses its blanks, the message to a friend keeps its leading one, and the
        // petition is trimmed.
        Assert.Equal(["小鹿", "阿青: 在吗", "3:卡住了"], _sent);
    }

    [Fact]
    public void ABoardPageOpensOnce()
    {
        var board = new BoardWnd();
        board.Show("a", [], 1);
        board.Close();
        // Closed by the player, the page stays closed when the same content arrives again with the
        // same number.
        board.Show("a", [], 1);
        Assert.False(board.Open);
    }

    [Fact]
    public void ThePetIsNeverOfferedMoneyWornOrQuestItems()
    {
        var bag = new InventoryState();
        // Money, a worn item, a quest item and an ordinary one: only the last may be offered. The
        // test fills a bag of its own, because Item writes into the shared one.
        InventoryItem[] mine = [Item(57, 9), new() { ObjectId = 1, Equipped = true }, new() { ObjectId = 2, Type2 = 3 }, Item(60, 4)];
        foreach (var item in mine) bag.Items[item.ObjectId] = item;
        var carried = new PetInventoryState { Items = { [8] = Item(8, 3) } };
        var panel = new PetInvPanel { OnGive = (id, count) => _sent.Add($"give {id} {count}"), OnTake = (id, count) => _sent.Add($"take {id} {count}") };
        Show(() => panel.Draw(new(8, 36, 246, 136), carried, bag));
        Tap(default, 20, 20);
        // The second press on 拿回 finds nothing selected any more, so the item is taken once.
        Press("拿回", "拿回", "给宠物…");
        // Goes over four neighbouring places, so that a forbidden item would be caught wherever it
        // stood. Just the first place holds something.
        for (var i = 0; i < 4; i++) Tap(default, 20 + 37 * i, 30);
        Assert.Equal(["take 8 3", "give 60 4"], _sent);

        // One of its kind moves up while the button is down.
        (bag.Items[61], bag.Version) = (new() { ObjectId = 61, ItemId = 60, Count = 900 }, 1);
        _screen.Gui.Look();
        // The same spot as the first place above: 8 + 20 and 36 + 30. The press begins on item 60,
        // but 61 lies there on release, and 900 of it must not be given away by mistake.
        _screen.Gui.Press(28, 66);
        _screen.Gui.Frame();
        bag.Version += bag.Items.Remove(60) ? 1 : 0;
        _screen.Gui.Frame();
        _screen.Gui.Release();
        _screen.Gui.Frame();
        Assert.Equal(2, _sent.Count);
    }

    [Fact]
    public void AFinishedDuelLeavesTheScreenByItself()
    {
        var duel = new DuelState { Phase = 3, PhaseAt = Clock.UtcNow };
        var wnd = new DuelWnd();
        Show(() => wnd.Draw(duel));
        Assert.True(_screen.Gui.Shows("决斗结束"));
        // Moves the end of the duel three seconds back instead of waiting. The drawing itself then
        // sets the phase to 0.
        duel.PhaseAt -= TimeSpan.FromSeconds(3);
        _screen.Gui.Frame();
        Assert.Equal(0, duel.Phase);
    }

    [Fact]
    public void TheClockOfAFightWithAFishEndsWithIt()
    {
        var fish = new RideFishState { Fighting = true };
        var wnd = new FishWnd();
        Show(() => wnd.Draw(fish));
        Assert.True(_screen.Gui.Shows("⏱ 0 秒"));
        (fish.Fighting, fish.Result, fish.ResultAt) = (false, 1, Clock.UtcNow);
        _screen.Gui.Frame();
        Assert.Equal((true, false), (_screen.Gui.Shows("钓到了！"), _screen.Gui.Shows("⏱ 0 秒")));
    }

    [Fact]
    public void AClosedRaceComesBackWhenItIsToldAgain()
    {
        const string Race = "怪物赛跑";
        var s = new GameSession(new GameClient());
        var extra = new ExtraUi();
        extra.Bind(s);
        // The first news opens the window. The second brings nothing new and must not reopen what
        // the player closed; the third fills the list afresh and may.
        foreach (var told in new[] { true, false, true })
        {
            if (told) s.EventExtra.Race.Clear();
            if (told) s.EventExtra.Race.Add(new RaceMonster { ObjectId = 7 });
            s.EventExtra.Raise();
            Assert.Equal(told, extra.IsOpen(Race));
            extra.Close(Race);
        }
    }

    /// <summary>
    /// Below 6000 from a town its bare name is used, from 6000 on 附近 is added. The last sample
    /// takes the extremes of int, where differences and squares would overflow in 32 bits and pick
    /// a wrong town.
    /// </summary>
    [Theory]
    [InlineData(-84108 + 5999, 244604, "说话之岛村庄")]
    [InlineData(-84108 + 6000, 244604, "说话之岛村庄附近")]
    [InlineData(-150001, 120001, "格勒西亚大陆")]
    [InlineData(-150000, 120001, "古鲁丁村庄附近")]
    [InlineData(int.MaxValue, int.MinValue, "矮人村庄附近")]
    public void ThePlaceIsCalledAfterTheNearestTown(int x, int y, string place) => Assert.Equal(place, MapWnd.Place(new(x, y, 0, "")));

    [Fact]
    public void OfNamesOnOneSpotOfTheMapOnlyTheFirstIsWritten()
    {
        MapWnd.Pt[] party = [new(0, 0, 0, "队友")], npcs = [new(100, 0, 0, "近的"), new(0, 1000, 0, "远的"), new(0, 1100, 0, "挤的")];
        Show(new MapWnd { Open = true, Party = () => party, Npcs = () => npcs }.Draw);
        Press("＋", "＋");
        // Names are given out in order, the party before the others. 近的 lies too close to 队友 and
        // 挤的 too close to 远的, so both lose their names.
        Assert.Equal(["队友", "远的"], party.Concat(npcs).Select(mark => mark.Name).Where(name => _screen.Gui.Find(name) != null));
    }

    [Fact]
    public void MarksMoveWithTheMapAndAPictureThatComesLateIsShownUntilItIsForgotten()
    {
        MapWnd.Dir = Directory.CreateTempSubdirectory("zq-map").FullName;
        // The mark is 10,000 to the east, which is 50 pixels at 200 to the pixel.
        MapWnd.Pt[] party = [new(1000 + 200 * 50, 2000, 0, "甲")];
        var map = new MapWnd { Open = true, Me = () => new MapWnd.Pt(1000, 2000, 0, "我"), Party = () => party };
        float MarkX() => _screen.Gui.Find("甲")!.Value.Rect.Center.X;
        Show(map.Draw);
        const float middle = 8 + 6 + 163;
        Assert.Equal(middle + 50, MarkX(), 0.5);
        _screen.Drag((100, 200), (80, 200), (70, 200));
        // The drag goes 30 to the left in all, and the mark goes along: 50 - 30 = 20.
        Assert.Equal(middle + 20, MarkX(), 0.5);
        Press("我的位置", "＋");
        // Back at the player's place, one step of zoom doubles the distance from 50 to 100.
        Assert.Equal(middle + 100, MarkX(), 0.5);

        File.WriteAllBytes(Path.Join(MapWnd.Dir, "WorldMap.jpg"), Sandbox.Skin.LoginPicture.Jpeg(32, 18));
        DataCaches.PackInstalled();
        // The picture may take several frames to load, so frames are drawn until it shows, for at
        // most 20 seconds.
        Assert.True(SpinWait.SpinUntil(PictureShown, 20_000));

        map.ForgetPictures();
        // With the file moved away, a picture that still showed could only come from what the map
        // had kept.
        File.Move(Path.Join(MapWnd.Dir, "WorldMap.jpg"), Path.Join(MapWnd.Dir, "gone"));
        Assert.False(PictureShown());
        Directory.Delete(MapWnd.Dir, true);

        bool PictureShown()
        {
            _screen.Gui.Frame();
            return _screen.Gui.FindTexture("WorldMap") != null;
        }
    }

    [Fact]
    public void LongListsMakeNoGarbageAndMayVanish()
    {
        var (mail, friends, party, match, marks) = (new MailState(), new FriendState(), new PartyState(), new PartyMatchState(), new BookmarkState());
        var (pet, skills) = (new PetState { Pet = new PetInfo { Type = 1 } }, new SkillState());
        for (var i = 0; i < 240; i++)
        {
            mail.Inbox.Add(new MailHeader { Id = i, Subject = $"信 {i}", Unread = true, ExpireSec = i * 999 });
            // Only the last friend is online. He is found on the screen further down, which means
            // that those online are listed first.
            friends.List.Add(new Friend { Name = $"友 {i}", Level = i, Online = i == 239 });
            match.Rooms.Add(new RoomInfo { Id = i });
            marks.List.Add(new Bookmark { Id = i, Tag = "签" });
            if (i < 8) party.Members.Add(new PartyMember());
            if (i < 24) skills.Buffs.Add(new(i, 1, Clock.UtcNow, Forever: false));
        }
        var (post, list, panel, rooms) = (new MailWnd { Open = true }, new FriendWnd { Open = true }, new PartyWnd(), new PartyMatchWnd { Open = true });
        var (places, own) = (new BookmarkWnd { Open = true }, new PetWnd { Open = true });
        var map = new MapWnd { Open = true, Guide = true, Me = () => new MapWnd.Pt(0, 0, 0, "") };
        Show(() =>
        {
            post.Draw(mail, _bag);
            list.Draw(friends);
            panel.Draw(party, pet, skills);
            rooms.Draw(match);
            places.Draw(marks);
            own.Draw(pet);
            map.Draw();
        });
        // A few frames go by before the measurement, so that what is built once doesn't count as
        // garbage of each frame.
        for (var i = 0; i < 5; i++) _screen.Gui.Frame();
        Assert.True(_screen.Gui.Shows("友 239  Lv239 "));
        Assert.InRange(Garbage.Of(() => _screen.Gui.Frame(), times: 100), 0, 1000);

        // The lists are emptied while the windows are open and have drawn 240 rows. The next frame
        // must cope with rows that are gone and show the texts for empty lists.
        mail.Inbox.Clear();
        friends.List.Clear();
        match.Rooms.Clear();
        _screen.Gui.Frame();
        Assert.All(["没有信", "好友 0 人（在线 0）", "目前没有房间"], text => Assert.True(_screen.Gui.Shows(text)));
    }
}
