/*
 * Runs the whole game without a window through WorldRig and watches the cover that hides the world
 * during an entry or a teleport. Tests act as the server by feeding packets with Receive, which
 * also runs one frame, then let time pass with Skip or Until and read the cover, the log lines and
 * the notices. The cover goes when the ground is ready or ten seconds after it first went up.
 * Errors logged on the way fail a test when the rig is disposed.
 */
using System.Text.RegularExpressions;
using Zq.Boot;
using Zq.Client.Tests.World;
using Zq.Core.Tests.Packets;
using Zq.Engine.Devices;
using Zq.Sandbox.Data;
using Zq.Sandbox.World;
using Zq.UI.NpcDialog;
using Zq.World.Map;

namespace Zq.Client.Tests.Boot;

/// <summary>The way into the world and the cover over it. Without a map only the block of the entry ever gets ready.</summary>
public sealed class WorldEntryTests
{
    /// <summary>
    /// Far enough from the start that a teleport there raises the cover, while one of a single unit
    /// does not.
    /// </summary>
    private const int Far = 100_000;

    private static string TeleportTo(WorldRig rig, int x, int y) => $"22 D={rig.S.World.Me!.ObjectId} D={x} D={y} D D D";

    private static void Teleport(WorldRig rig, int x, int y) => rig.Receive(TeleportTo(rig, x, y));

    /// <summary>
    /// The cover together with the two loading settings that change with it: 6 ms and 2 in play, 40
    /// ms and 16 while it is up. MapPlacer.Ahead is static, so it outlives a rig's world unless it
    /// is set back.
    /// </summary>
    private static (bool Up, float Budget, int Ahead) Cover(WorldRig rig) => (rig.Screen.CoverOn, rig.Find<WorldStreamer>("地图块").BudgetMs, MapPlacer.Ahead);

    [Fact]
    public void TheCoverStaysTenSecondsFromItsFirstRaiseUnlessHeComesToReadyGround()
    {
        using var rig = new WorldRig();
        var (x, y) = (rig.S.World.Me!.X, rig.S.World.Me.Y);
        Assert.NotNull(rig.Find<GameControls>("操作").Me);   // the entry's cover has waited for him
        Teleport(rig, x + 1, y);
        Assert.Equal((false, 6, 2), Cover(rig));

        rig.Receive(TeleportTo(rig, Far, 0), TeleportTo(rig, x, y));   // in one frame, so that his ground stays loaded
        Assert.Equal((true, true), (rig.Screen.CoverOn, rig.Game.Gui.Scene.MainCamera?.Enabled));   // the first picture is drawn unseen
        rig.Game.Gui.Frame();
        Assert.False(rig.Screen.CoverOn);

        Teleport(rig, Far, 0);
        // Six seconds here and four after the second teleport make ten since the first raise. The
        // cover then falls although the second raise is only four seconds old, so a new teleport
        // under it does not restart the limit.
        rig.Game.Skip(6);
        Teleport(rig, 0, Far);
        Assert.Equal((true, 40, 16), Cover(rig));
        rig.Game.Skip(4);
        Assert.Equal((false, 6, 2), Cover(rig));
        Assert.Contains(rig.Game.Lines, line => line.Contains("传送 20_21") && line.Contains("到 10 秒上限"));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(3, false)]
    [InlineData(3, true)]
    public void WhoIsSentElsewhereRightAfterTheEntryWaitsOnlyForTheGroundThere(int frames, bool onlyAScene)
    {
        using var files = new SmallWorld();
        var (x, y) = (SampleWorld.StartX, SampleWorld.StartY);
        var (bx, by) = (WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));
        SampleTables.Write(files.Data);
        files.Box("StaticMeshes/Box.glb", 20);
        files.Terrain(bx, by, (_, _) => 0);
        // With a budget of 0 these 200 things take about 200 frames, so the start block is still
        // unfinished after 0 or 3 frames, when the new place is asked for.
        files.Things(bx, by, [.. Enumerable.Range(0, 200).Select(i => SmallWorld.Thing("StaticMeshes/Box.glb", x + i, y))]);
        files.Terrain(WorldStreamer.BlockX(Far), WorldStreamer.BlockY(0), (_, _) => 0, """,'fog':{'color':[10,20,30]}""".Replace('\'', '"'));
        using var rig = new WorldRig(enter: false, data: files.Data);
        rig.ToCharacters();
        rig.Game.Press("开始游戏");
        rig.Game.Until(() => rig.Screen.CoverOn, "the cover");
        rig.Find<WorldStreamer>("地图块").BudgetMs = 0;   // a single thing a frame
        for (var i = 0; i < frames; i++) rig.Game.Frame();

        // Prioritize changes what is loaded first but leaves him where he is, so here the start
        // block is still the one that must be finished. After a teleport the start block must be
        // dropped instead.
        if (onlyAScene) rig.Find<WorldStreamer>("地图块").Prioritize(WorldStreamer.BlockX(Far), WorldStreamer.BlockY(0));
        else Teleport(rig, Far, 0);
        rig.Game.Until(() => !rig.Screen.CoverOn, "the lifted cover");
        Assert.Equal([onlyAScene ? TerrainBlock.BlockOf(x, y) : TerrainBlock.BlockOf(Far, 0)], rig.Find<WorldStreamer>("地图块").Loaded.Keys);
        // && binds before ||: the ten second limit is forbidden in every case, the log line of the
        // loaded start block only after a teleport.
        Assert.DoesNotContain(rig.Game.Lines, line => !onlyAScene && line.Contains($"载入 {bx}_{by}（") || line.Contains("到 10 秒上限"));
        Assert.DoesNotContain(rig.Screen.LastNotices, line => line.Contains("虚空"));
    }

    /// <summary>The server's greeting, a clan's notice or the first lesson; but not a lesson that it has closed again.</summary>
    [Theory]
    [InlineData(true, "19 D=0 S=欢迎回来")]
    [InlineData(false, "A6 S=欢迎回来", "A9")]
    public void APageThatComesWithTheOwnInfoIsShownInTheWorld(bool shown, params string[] pages)
    {
        using var rig = new WorldRig(enter: false);
        rig.ToCharacters();
        // All pages arrive in the same frame as the 32 that leads into the world, before there is
        // a world to show them in.
        rig.Receive(["32 5*{D} S B1000", .. pages]);
        Assert.True(rig.Game.Gui.Shows("载入地图 …"));
        rig.Game.Until(() => rig.Screen.CoverOn, "the cover");
        rig.Game.Until(() => !rig.Screen.CoverOn, "the lifted cover");
        rig.Game.Frame();
        Assert.Equal(shown, rig.Game.Gui.Shows("欢迎回来"));
    }

    [Fact]
    public void WhoEntersDeadIsOfferedAWayBackThoughHisDeathIsToldFirst()
    {
        using var rig = new WorldRig(enter: false);
        rig.ToCharacters();
        var me = rig.S.Lobby.Characters[0].ObjectId;
        // The 32 goes last, so the death is already known when the world is built. Doubled braces
        // come out single, as in 6*{D}.
        rig.Receive($"0B S D={me} S B40", $"00 D={me} D=1 6*{{D}}", $"32 4*{{D}} D={me} S B1000");
        rig.Game.Until(() => rig.Screen.CoverOn, "the cover");
        rig.Game.Until(() => !rig.Screen.CoverOn, "the lifted cover");
        rig.Game.UntilShown("回到村庄");
    }

    /// <summary>The bag for all that is paid, the skills for macros, the quests for the map.</summary>
    [Fact]
    public void WhatOtherWindowsLookIntoIsAskedForAtTheEntry()
    {
        using var rig = new WorldRig(enter: false);
        rig.ToCharacters();
        var sent = new HashSet<string>();
        // Hooked between the character list and the 32, so that what the entry sends is caught.
        // Bodies are compared whole: "14" matches a packet of just that one byte. Further packets
        // are allowed.
        rig.S.Net.Sending = body => sent.Add(Convert.ToHexString(body));
        rig.Receive("32 5*{D} S B1000");
        rig.Game.Until(() => rig.Screen.CoverOn, "the cover");
        Assert.Superset(new HashSet<string> { "14", "50", "62" }, sent);
    }

    [Fact]
    public void ASecondTeleportToOnePointCountsOnceHeHasWalkedAway()
    {
        using var rig = new WorldRig();
        var (me, dialog) = (rig.S.World.Me!, rig.Find<NpcDialogView>("NPC 对话"));
        Teleport(rig, Far, 0);
        rig.Game.Skip(10);
        rig.S.Npc.Open(0, "你好");
        // Reports a change of a character who still stands on the point of the teleport. That must
        // neither raise the cover again nor close the dialog.
        rig.S.World.RaiseChanged(me);
        Assert.Equal((false, true), (rig.Screen.CoverOn, dialog.Visible));

        // Puts him 50 units off the point. The same target then counts as a new teleport, which
        // raises the cover and closes the dialog.
        rig.Receive($"47 D={me.ObjectId} D={Far + 50} D D D");
        Teleport(rig, Far, 0);
        Assert.Equal((true, false), (rig.Screen.CoverOn, dialog.Visible));
    }

    [Fact]
    public void UnderTheCoverNoKeyAndNoPressIsTaken()
    {
        using var rig = new WorldRig();
        var (gui, controls, moves) = (rig.Game.Gui, rig.Find<GameControls>("操作"), 0);
        rig.Game.Until(() => controls.Me != null, "the own character");
        controls.Moved = () => moves++;
        Teleport(rig, Far, 0);
        // No key-up follows. Nothing else is pressed after the two clicks, and once the ten
        // seconds are over exactly one move is reported.
        gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W });
        gui.KeyPress(Key.D1);
        gui.Click(900, 200);
        gui.Click(900, 200);
        Assert.Equal(0, moves);
        // The shortcut key without a target would bring this notice, so its absence shows that the
        // key was not taken.
        Assert.DoesNotContain("先选一个目标", rig.Screen.LastNotices);

        rig.Game.Skip(10);
        Assert.Equal(1, moves);
    }

    [Fact]
    public void AfterAConnectionLostUnderTheCoverTheNextEntryIsAsGoodAsTheFirst()
    {
        using var rig = new WorldRig();
        var first = rig.S;
        Teleport(rig, Far, 0);
        rig.Disconnect();
        rig.Game.Press("确定");
        // Leaving must remove the map from the scene and set the static Ahead back to 2, or the
        // next entry would start with the values of the cover.
        Assert.Null(rig.Game.Gui.Scene.Find("地图块"));
        Assert.Equal((false, 2), (rig.Screen.CoverOn, MapPlacer.Ahead));

        // Lets the ten seconds of the old cover run out at the login, where they must no longer
        // have any effect.
        rig.Game.Skip(10);
        rig.Enter();
        Assert.NotSame(first, rig.S);
        Assert.Equal("阿石", rig.S.World.Me!.Name);
        Assert.DoesNotContain(rig.Game.Lines, line => line.Contains("到 10 秒上限"));
    }

    /// <summary>Every packet there is, with one number as all its ids, counts and coordinates; null for the own character's id.</summary>
    [Theory]
    [InlineData("before the world", 1)]
    [InlineData("under the cover", 1)]
    [InlineData("in the world", null)]
    [InlineData("in the world", 0)]
    [InlineData("in the world", -1)]
    [InlineData("in the world", int.MaxValue)]
    [InlineData("in the world", int.MinValue)]
    public void NoPacketAtNoMomentBreaksAFrameOrLeavesTheCoverUp(string moment, int? number)
    {
        var early = moment == "before the world";
        using var rig = new WorldRig(enter: !early);
        if (early) rig.ToCharacters();
        else rig.Game.Until(() => rig.Find<GameControls>("操作").Dir!.Ready, "everybody");
        if (moment == "under the cover") Teleport(rig, Far, 0);

        // These end the session, or lead into the world.
        string[] leftOut = early ? ["20", "84", "71", "09", "0B", "32"] : ["20", "84", "71"];
        var value = number ?? rig.S.World.Me!.ObjectId;
        foreach (var row in ServerPackets.Rows.Where(row => !leftOut.Contains(row[..2])))
        {
            // Gives a number to each D that stands alone between spaces or braces, in the part
            // before the arrow. For 0, "{D S}" becomes "{D=0 S}"; a D that already has a value is
            // followed by = and stays as it is.
            var layout = Regex.Replace(row.Split("->")[0], @"(?<=[ {])D(?=[ }])", $"D={value}");
            // Twice in one frame, so that the second copy meets the state which the first has
            // left.
            rig.Receive(layout, layout);
        }
        if (early)
        {
            rig.Receive("32 5*{D} S B1000");
            rig.Game.Until(() => rig.Screen.CoverOn, "the world");
        }
        // Ten seconds are the longest that a cover may stay, whichever packet raised it last
        // before this.
        rig.Game.Skip(10);
        Assert.False(rig.Screen.CoverOn);
        // Must happen before the rig is disposed, since its Dispose fails the test on lines about
        // exceptions or packet handling.
        rig.Game.Lines.RemoveAll(line => line.Contains("封包读过头"));   // a count that promises too much is the pump's to report
    }
}
