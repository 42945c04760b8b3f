/*
 * Sends packets for quests, radar marks, the server's camera, contests and drawn texts and shapes,
 * then reads the matching part of the session's state. Several lists claim more entries than they
 * carry, so that only whole ones may be kept. Others repeat a key or place, which must replace the
 * earlier entry and not add a second. Raised shows the events of the last packet only.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Quests;

namespace Zq.Core.Tests.State;

/// <summary>Quests, world events, contests and what the server does with the screen.</summary>
public class EventTests
{
    private readonly TestSession _t = new();

    [Fact]
    public void QuestListsEndWithThePacket()
    {
        var quests = _t.State.QuestExtra;
        _t.Receive("86 H=3 D=1 D=2 D=3 D=4");
        // Three quests are claimed and two are whole; the third is not made up. A packet without
        // any fields leaves the list as it was.
        Assert.Equal([new(1, 2), new(3, 4)], _t.State.Quests.Active);
        Assert.Equal(2, _t.Receive("86").State.Quests.Active.Count);

        // An entry takes 4 + 1 + 4 = 9 bytes, so the 8 left over are no second one. The id comes
        // less 1000000: 1000020 becomes 20.
        _t.Receive("FE:00C5 D=1 C=200 D=1000020 C D=3 B8", "FE:00C5 D=2 C=0");
        Assert.Equal([new QuestNpcLog(20, 3)], quests.NpcLogs[1]);
        // Zero entries still leave a list for quest 2, an empty one.
        Assert.Empty(quests.NpcLogs[2]);
        Assert.Single(_t.Receive("FE:00C6 H=2 item B32").State.QuestExtra.QuestItems);
    }

    [Fact]
    public void ATutorialMarkWaitsOnceForItsClick()
    {
        _t.Receive("A7 D=5", "A7 D=5");
        // The repeated mark raises the event again but is not stored twice.
        Assert.Equal(["QuestExtra.Changed"], _t.Raised);
        Assert.Equal([5], _t.State.QuestExtra.TutorialMarks);
        QuestExtraRequests.TutorialMarkClicked(_t.State, 5);
        Assert.Empty(_t.State.QuestExtra.TutorialMarks);
    }

    [Fact]
    public void RadarHoldsOneMarkForAPlace()
    {
        var radar = _t.State.Events.Radar;
        // The third packet marks the place (1, 2) again: the old mark goes and the new one is
        // added at the end. Kind 1 removes by place, kind 2 removes them all.
        _t.Receive("F1 D=0 D D=1 D=2 D=7", "F1 D=0 D D=3 D=4 D=7", "F1 D=0 D D=1 D=2 D=8");
        Assert.Equal([(3, 4, 7), (1, 2, 8)], radar);
        Assert.Equal([(1, 2, 8)], _t.Receive("F1 D=1 D D=3 D=4 D").State.Events.Radar);
        Assert.Empty(_t.Receive("F1 D=2 D D D D").State.Events.Radar);
    }

    [Fact]
    public void TheServersCameraHasThreeOptionalFields()
    {
        var events = _t.State.Events;
        _t.Receive("D6 D=9 D=100 D=1 D=2 D=3000 D=4000 D=5 D=6 D=7");
        Assert.Equal((9, 4000, 7, true), (events.CamTarget, events.CamDuration, events.CamWide, events.SpecialCam));
        // A tuple is evaluated from left to right, so the short packet is in before CamWide is
        // read. Missing fields become 0 and do not keep the 7.
        Assert.Equal((0, 0), (_t.Receive("D6 6*{D}").State.Events.CamTurn, events.CamWide));
        Assert.False(_t.Receive("D7").State.Events.SpecialCam);
    }

    [Fact]
    public void ContestsKeepWhatTheirLastPacketSaid()
    {
        var extra = _t.State.EventExtra;
        _t.Receive("E3 D D D=8 D=5 D=1000123 6*{D} F F D B20 D D B79", "FE:007F D=5 D=9", "FE:00C2 D=1 D=2 D=3", "FE:00C2 D=1 D=2 D=4");
        // Eight racers are claimed, but only the first is whole; its id comes less 1000000.
        Assert.Equal(123, Assert.Single(extra.Race).NpcId);
        Assert.Equal((5, 9), (extra.PvpRedKills, extra.PvpBlueKills));
        Assert.Equal(4, Assert.Single(extra.ClientEffects).Value);

        _t.Receive("FB C=1 C=2 D D D C=2 C=3 Q=10 Q=11 Q=12 Q=13 Q=14 C=60 Q=15 Q=16 Q=17 C=40", "FB C=3 C=2 C=8 C=9");
        // These values come from page 1 and must outlast the packet for page 3 that followed.
        Assert.Equal((2, 3, 11L, 14L, 60, 17L, 40),
            (extra.SsqMyCabal, extra.SsqMySeal, extra.SsqAdena, extra.DuskTotal, extra.DuskPct, extra.DawnTotal, extra.DawnPct));
        Assert.Equal([8, 9], extra.SsqPages[3]);
    }

    [Fact]
    public void PlacedTextsComeAndGoById()
    {
        var screen = _t.State.Screen;
        _t.Receive("B0 C=3 C=1 C=1 D D D S=旧", "B0 C=3 C=1 C=246 D=10 D=20 D=255 S=新");
        // The same id replaces the text. The byte 246 is read with a sign, 246 - 256 = -10.
        Assert.Equal(new(3, true, -10, 10, 20, 255, "新"), Assert.Single(screen.Texts).Value);
        _t.Receive("B0 C=3 C=0 C D D D S", "B0 C=3 C=0 C D D D S");
        Assert.Empty(screen.Texts);
        // Removing a text that is already gone still raises the event.
        Assert.Equal(["Screen.Changed"], _t.Raised);
    }

    [Fact]
    public void DrawnThingsEndWithThePacket()
    {
        var screen = _t.State.Screen;
        _t.Receive("FE:0067 H D H=-1 D=1 D=2 D=3 D=4 D=5 D=6 B11", "FE:008C D=9 D=-5 D=50 D=1 D=2", "A3 D=7");
        // A point takes 12 bytes, so the 11 at the end are not a third one.
        Assert.Equal([(1, 2, 3), (4, 5, 6)], screen.Trace);
        Assert.Equal((1, -5, 50, 0), (screen.Territory.Count, screen.TerritoryMinZ, screen.TerritoryMaxZ, screen.MiniMapPeriod));
        _t.Receive("FE:0011 S=线 5*{D} D=2 C=2 S=甲 D D D D D=1 D=2 D=3 D=4 D=5 D=6 C=1 S=乙 D D D D D=7 D D");
        // Kind 2 is a line with two ends, kind 1 a point with one, whose second end stays 0.
        Assert.Equal([(6, 1), (0, 7)], screen.Primitives.Select(p => (p.Z2, p.X)));
        // The log holds 200 lines: the 201st pushes out the one from channel 0, so channel 1 comes
        // first.
        for (var i = 0; i < 201; i++) _t.Receive($"DB D S D D={i} S S");
        Assert.Equal((200, 1), (screen.Snoop.Count, screen.Snoop[0].Channel));
    }
}
