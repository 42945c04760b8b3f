/*
 * Feeds clan, war, siege, olympiad, cursed weapon and GM packets to a session and compares the
 * state they leave behind. Most tests send several packets through one TestSession and look at the
 * state in between, so their order matters: later packets build on what earlier ones set. Raised
 * and Sent hold only what the last packet caused, while the state itself accumulates. Several
 * packets claim more entries than they carry, to show where reading stops.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Clan;
using Zq.State.Objects;
using Zq.State.Siege;
using Zq.State.WorldInfo;

namespace Zq.Core.Tests.State;

public class ClanTests
{
    private readonly TestSession _t = new();

    /// <summary>
    /// Builds a 5A packet for one unit of clan 5. The member count is taken from the names given,
    /// so the list is always whole.
    /// </summary>
    private static string List(int unit, string name, params string[] members) =>
        $"5A D=0 D=5 D={unit} S={name} S=盟主 7*{{D=3}} D D D S D D=1 D D={members.Length} {string.Join(' ', members.Select(m => $"S={m} D=9 D D D D=0 D"))}";

    [Fact]
    public void MembersAreMergedUnitByUnit()
    {
        var clan = _t.State.Clan;
        // The third packet replaces unit 0 only: 甲 disappears, 丙 of unit 100 stays, and the new
        // members of unit 0 follow him in the packet's order.
        _t.Receive(List(0, "听潮", "甲", "乙"), List(100, "近卫", "丙"), List(0, "听潮", "丁", "乙", "戊"));
        Assert.Equal([("丙", 100), ("丁", 0), ("乙", 0), ("戊", 0)], clan.Members.Select(m => (m.Name, m.PledgeType)));
        Assert.Equal(("听潮", 5, 3, true), (clan.Name, clan.ClanId, clan.Level, clan.AtWar));

        // 丙 stays in unit 100 although his packet ends in 200, the unknown 己 is appended with 200,
        // 5C puts 丁 at -1 and 5D strikes out 乙.
        _t.Receive("5B S=丙 D=10 D D D D=0 D=200", "5B S=己 D=1 D D D D=77 D=200", "5C S=丁 D=10 D D D D=0 D=-1", "5D S=乙");
        Assert.Equal([("丙", 100), ("丁", -1), ("戊", 0), ("己", 200)], clan.Members.Select(m => (m.Name, m.PledgeType)));
        // The clan held is 5, so news about clan 6 must raise nothing.
        Assert.Empty(_t.Receive($"8E D=6 7*{{D}} D D D S D D").Raised);
        _t.Receive("88");
        Assert.Equal((false, "", 0, 3), (clan.InClan, clan.Name, clan.Members.Count, clan.Rank));
    }

    [Fact]
    public void AnotherClanDoesNotInheritUnitsAndSkills()
    {
        var extra = _t.State.ClanExtra;
        _t.Receive("FE:0040 D D=100 S=近卫 S=丙", "2D D=5", "FE:003A D=1 D=1 D=370 D=1 D=100 D=370 D=2", "FE:003B D=370 D=3");
        // A skill that belongs to no unit has -1 as its unit. FE:003B raised it from level 1 to 3
        // and left the skill of the same id in unit 100 at 2.
        Assert.Equal([new ClanSkill(100, 370, 2), new(-1, 370, 3)], extra.Skills);
        // Leaving and then reading the same clan id again keeps units and skills; only a different
        // id, as in the next step, drops them.
        _t.Receive("88", "2D D=5");
        Assert.Equal((1, 2), (extra.SubPledges.Count, extra.Skills.Count));
        _t.Receive("88", "8E D=6 7*{D} D D D S D D", "2D D=6");
        Assert.Equal((0, 0), (extra.SubPledges.Count, extra.Skills.Count));
        // Receive clears Sent before each packet, so this request was caused by the last 2D alone.
        Assert.Equal(["4D"], _t.Sent);
    }

    [Fact]
    public void AnInvitationNamesTheClan()
    {
        string? From(string fields) => _t.Receive($"2C D {fields}").State.Clan.InviteFrom;
        // The clan's name is preferred; an empty one falls back to the person who invites, and
        // further fields behind it do no harm.
        Assert.Equal("听潮", From("S=小友 S=听潮"));
        Assert.Equal("小友", From("S=小友 S="));
        Assert.Equal("听潮", From("S=小友 S=听潮 H=50 C"));
        ClanRequests.Answer(_t.State, false);
        Assert.Null(_t.State.Clan.InviteFrom);
    }

    [Fact]
    public void WarsAreAnnounced()
    {
        var lines = new List<string>();
        _t.State.ClanExtra.WarEvent += lines.Add;
        // 63 names the acting side first, whereas for 65 and 67 the second name opens the
        // sentence.
        _t.Receive("63 S=甲 S=乙", "65 S=甲 S=乙", "67 S=甲 S=乙");
        Assert.Equal(["甲 向 乙 宣战", "乙 与 甲 停战", "乙 向 甲 投降"], lines);
    }

    [Fact]
    public void ACrestThatClaimsMoreThanItHasIsEmpty()
    {
        // The first crest claims 4 bytes and has them. The second claims 900 with 4 present, and
        // gets an empty entry rather than a partial picture.
        _t.Receive("6A D=5 D=4 B4", "FE:001B D=1 D=5 D=900 B4");
        Assert.Equal((4, 0), (_t.State.ClanExtra.PledgeCrests[5].Length, _t.State.ClanExtra.LargeCrests[5].Length));
    }

    [Fact]
    public void ASiegeAsksForItsClans()
    {
        var siege = _t.State.Siege;
        _t.Receive("C9 D=3 D=1 D=5 S=听潮 S=盟主 D=0 S= D=1000 D=0 D=5 D=2000 D=3000");
        Assert.Equal([2000, 3000], siege.TimeChoices);
        // One siege packet triggers two requests, each with the castle's id 3 as four bytes,
        // lowest first.
        Assert.Equal(["AB03000000", "AC03000000"], _t.Sent);
        // A defender has one field more than an attacker before the alliance: it is 2 here, and 0
        // stands in for it among the attackers.
        _t.Receive("CB 4*{D} D=1 D D=9 S=守 S=丁 D=8 D D=2 D=7 S=同盟 S D", "CA 4*{D} D=1 D D=9 S=攻 S=丁 D=8 D D=7 S=同盟 S D");
        Assert.Equal([new SiegeClan(9, "守", "丁", 8, 2, 7, "同盟")], siege.Defenders);
        Assert.Equal([new SiegeClan(9, "攻", "丁", 8, 0, 7, "同盟")], siege.Attackers);

        // FE:00A3 is compared with the player's own object id, so Me must exist first. The packet
        // for object 2 changes nothing, the one for object 1 does.
        _t.State.World.Me = _t.State.World.GetOrAdd<PlayerObject>(1, out _);
        _t.Receive("FE:0090 D=83 S S S D D D D D D D D=2 D=81 D=3 D D D D=82 D=0", "FE:00A3 D=2 D D=82 D D");
        // Each territory carries its own count: the three fields after 81 must be passed over to
        // find 82.
        Assert.Equal([(81, 3), (82, 0)], siege.Territories);
        Assert.False(siege.DominionWar);
        _t.Receive("FE:00A3 D=1 D D=82 D D");
        Assert.Equal((true, 82), (siege.DominionWar, siege.MyTerritory));
    }

    [Fact]
    public void ARenewedMatchListOpensNothing()
    {
        const string Matches = "FE:00D4 D=0 D=1 D D=0 D=1 D=2 S=甲 S=乙", Result = "FE:00D4 D=1 D=0 S=甲 D=1 D=0 D=2 D=0";
        // The first list opens the window and the same list again only refreshes it, but a result
        // opens it even when repeated.
        Assert.Contains("Olympiad.Opened", _t.Receive(Matches).Raised);
        Assert.Equal(["Olympiad.Changed"], _t.Receive(Matches).Raised);
        Assert.Contains("Olympiad.Opened", _t.Receive(Result, Result).Raised);

        // The buff count is 4, yet only two are whole; the third breaks off after its id and is
        // dropped.
        _t.Receive("FE:007C C=3", "FE:007B D=7 D=4 D=4 H=-1 D=60 D=5 H=2 D=70 D=6", "FE:002D");
        Assert.Equal([(4, -1, 60), (5, 2, 70)], _t.State.Olympiad.Fighters[7].Buffs);
        // Mode 0 removes the fighters but keeps the match list and the note that the match has
        // ended.
        _t.Receive("FE:007C C=0");
        Assert.Equal((0, false, true, 1),
            (_t.State.Olympiad.Fighters.Count, _t.State.Olympiad.ListOpen, _t.State.Olympiad.MatchEnded, _t.State.Olympiad.Matches.Count));
    }

    [Fact]
    public void CursedWeaponsKeepTheirPlaces()
    {
        // The second packet carries ids only: 7 keeps its place, 8 remains though it is not named,
        // and 3 is added without a place.
        _t.Receive("FE:0047 D=2 D=7 D=1 D=10 D=20 D=30 D=8 D=2 D=0 D=0 D=0", "FE:0046 D=2 D=3 D=7");
        Assert.Equal([new CursedInfo(7, 10, 20, 30, true), new(8, 0, 0, 0, false), new(3, 0, 0, 0, false)], _t.State.WorldInfo.Cursed);
    }

    [Fact]
    public void GmPagesEndWithThePacket()
    {
        var view = _t.State.GmView;
        // Each list claims more than it holds or gives -1 as its count, and entries cut off at the
        // end are dropped. The 254 must come out as an unsigned byte.
        _t.Receive("9A S=甲 D=80 H H=3 item item D", "9B S=乙 Q=900 H=-1 item D item B3", "F0 6*{C=254} D D=3 D=7 D D=8 D", "99 S=丙 H=2 D=1 D=3 D=2");
        Assert.Equal((2, 1, 254), (view.ItemList.Count, view.WhList.Count, view.HennaStats[5]));
        Assert.Equal([7, 8], view.Hennas);
        Assert.Equal([(1, 3)], view.Quests);
        Assert.Equal(("甲", "乙", "丙"), (view.ItemOwner, view.WhOwner, view.QuestOwner));
    }
}
