/*
 * Checks the rules that GameScreen and SlotIcon apply before anything is drawn, by calling their
 * static methods with plain values. Some of them read Shell.Preferences, which is static, so the
 * constructor puts an empty set in its place for each case. No test needs a window or a server.
 */
using Zq.Boot;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.State;
using Zq.State.Items;
using Zq.State.Lobby;
using Zq.State.Objects;

namespace Zq.Client.Tests.Boot;

/// <summary>What the front end decides without a screen.</summary>
public sealed class FrontEndRulesTests : IDisposable
{
    /// <summary>
    /// GetTempFileName creates the file and so reserves its name; the preferences lie beside it
    /// with .json added. Deleting that one does no harm if it was never written.
    /// </summary>
    private readonly string _file = Path.GetTempFileName();

    public FrontEndRulesTests() => Shell.Preferences = new Preferences(_file + ".json");

    public void Dispose()
    {
        File.Delete(_file);
        File.Delete(_file + ".json");
    }

    /// <summary>
    /// The sizes agree with nine tenths of the display at 16:9, and 1600 × 900 at most: 768 × 0.9
    /// is 691, which makes 1228 wide, and 1280 × 0.9 is 1152, which makes 648 high.
    /// </summary>
    [Theory]
    [InlineData(2560, 1440, 1600, 900)]
    [InlineData(1366, 768, 1228, 691)]
    [InlineData(1280, 1024, 1152, 648)]
    public void TheGameWindowIsTheLargestWideOneThatFits(int displayW, int displayH, int w, int h) =>
        Assert.Equal((w, h), GameScreen.GameWindow(displayW, displayH));

    /// <summary>
    /// 600 of 1000 is the first busy value. A server that names no maximum is not full, and one
    /// that is offline is closed whatever its numbers say.
    /// </summary>
    [Theory]
    [InlineData(950, 1000, true, "满")]
    [InlineData(600, 1000, true, "繁忙")]
    [InlineData(599, 1000, true, "畅通")]
    [InlineData(9, 0, true, "畅通")]
    [InlineData(0, 1000, false, "关闭")]
    public void TheLoadOfAServerIsAWord(int players, int most, bool online, string word) =>
        Assert.Equal(word, GameScreen.LoadWord(new ServerEntry { CurrentPlayers = players, MaxPlayers = most, Online = online }));

    [Fact]
    public void ServersAreNumberedInWords() =>
        Assert.Equal(["第零服务器", "第十服务器", "第11服务器", "第-1服务器"], new[] { 0, 10, 11, -1 }.Select(GameScreen.ServerName));

    [Fact]
    public void AddressesNeverReachTheScreen() =>
        Assert.Equal("服务器 和 服务器：拒绝", GameScreen.NoIp("10.0.0.5:2106 和 [192.168.1.1]:7777：拒绝"));

    /// <summary>
    /// An empty text means server 1. Otherwise the x is dropped, the second 3 counts once, and the
    /// result is sorted.
    /// </summary>
    [Theory]
    [InlineData("", new[] { 1 })]
    [InlineData("3,1,x,3, 2", new[] { 1, 2, 3 })]
    public void KnownServersAreReadLeniently(string text, int[] ids)
    {
        Shell.Preferences.Set("登录.服务器", text);
        Assert.Equal(ids, GameScreen.KnownServers());
    }

    [Fact]
    public void TheServerDecidesWhichRacesMayBeCreated()
    {
        // An empty list of templates allows all six races; otherwise the unknown 9 and the second
        // 1 fall away.
        Assert.Equal([0, 1, 2, 3, 4, 5], GameScreen.AllowedRaces([]));
        Assert.Equal([0, 1], GameScreen.AllowedRaces([.. new[] { 1, 0, 9, 1 }.Select(race => new CharTemplate { Race = race })]));
    }

    [Fact]
    public void TheListShowsTheItemsThatAreReallyWorn()
    {
        DataCaches.ForgetAll();
        var s = new GameSession(new GameClient());
        s.World.Me = new PlayerObject { Name = "甲" };
        // Slot 5 holds object 77, which is item 200 but looks like 100. Remember keeps that as
        // "5:100:200;", and Real gives 200 back only while the list still shows 100; a 101 means
        // other clothes and stays.
        s.World.My.PaperdollObjectId[5] = 77;
        s.World.Me.PaperdollDisplay[5] = 100;
        s.Inventory.Items[77] = new InventoryItem { ObjectId = 77, ItemId = 200 };
        SlotIcon.Remember(s);

        var list = new int[26];
        list[5] = 100;
        Assert.Equal(200, SlotIcon.Real("甲", list)[5]);
        list[5] = 101;
        Assert.Equal(101, SlotIcon.Real("甲", list)[5]);
        Assert.Equal("5:100:200;", Shell.Preferences.GetText(SlotIcon.Key("甲")));
    }
}
