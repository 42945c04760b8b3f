/*
 * Checks conclusions that the state must draw from a single packet, when the server doesn't spell
 * out all that follows from it: that a teleport ends fishing, say, or that a duel's gauges are
 * also the target's strength. Most of it is a table of short packet sequences, each with a look at
 * the state and the expected value, which one theory runs. Three tests stand apart, two of them
 * because they move the clock by hand. All sessions begin with the Me packet, without which no id
 * would be known as the player's own.
 */
using Zq.Core.Tests.Packets;
using Zq.State;
using Zq.State.Objects;

namespace Zq.Core.Tests.State;

/// <summary>What a server says once, and perhaps says no more of. The own character has the id 1.</summary>
public class OneWordTests
{
    /// <summary>
    /// Places the player at 10, 20, 30 with a maximum of 900 and a current strength of 800. The
    /// case of the revived relies on that 800, which must come back after death.
    /// </summary>
    private const string Me = "32 D=10 D=20 D=30 D D=1 S=我 D D D D=40 Q F 6*{D} D=900 D=800 D=70 D=60 D D D D 52*{D} B112 12*{D} speeds D D D";
    /// <summary>
    /// Continues a packet that ends with the fighter's id, hence the space at the start.
    /// </summary>
    private const string Fighter = " S=甲 D D=5 D=9 D=5 D=9";
    /// <summary>
    /// Makes 7 both leader and member, with strength 50 of 90. It tells of the party only; 7 isn't
    /// in sight until Seven is played, and the cases use both orders.
    /// </summary>
    private const string Friend = "4F D=7 D D=7 S=甲 D D D=50 D=90 4*{D}";
    /// <summary>
    /// Seven brings player 7 into sight. Away teleports the player to 8, 8, 8, which decides what
    /// he can still see: things at x 900 stay, those at x 9000 go.
    /// </summary>
    private const string Seven = "31 D D D D D=7 S B188 B8 D D D speeds B12 S B16 C C B5", Away = "22 D=1 D=8 D=8 D=8 D D";
    /// <summary>
    /// An NPC with id 9, which a party list then names as a member's summon.
    /// </summary>
    private const string Nine = "0C D=9 D D 7*{D} speeds 3*{D} C C C C=0";

    /// <summary>
    /// The key is the name of the test and must be used once only, since a second entry with the
    /// same key silently replaces the first. The order of the packets is part of a case. Take the
    /// first two: a ship is under way to x 900, and a position of 900 told alone means that it has
    /// arrived, while x 5 leaves it moving. Expected is an object, so its type has to match what
    /// Look returns: ids joined into a text need "8", not 8.
    /// </summary>
    private static readonly Dictionary<string, (string[] Packets, Func<GameSession, object> Look, object Expected)> Cases = new()
    {
        ["a ship's position told alone stops it at its destination"] =
            (["60 D=50 D=1 D=2 D=3 D", "6C D=50 D=9 D D=900 D=2 D=3", "6D D=50 D=900 D=2 D=3 D"], s => s.Vehicles.Vehicles[50].Moving, false),
        ["but not under way"] =
            (["60 D=50 D=1 D=2 D=3 D", "6C D=50 D=9 D D=900 D=2 D=3", "6D D=50 D=5 D=2 D=3 D"], s => s.Vehicles.Vehicles[50].Moving, true),
        ["a broken cast ends its bar"] = (["6B D=1 D D=9000 D=9000", "49 D=1"], s => s.Prompt.Gauge.Active, false),
        ["another's broken cast doesn't"] = (["6B D=1 D D=9000 D=9000", "49 D=2"], s => s.Prompt.Gauge.Active, true),
        ["a teleport ends the fishing"] =
            (["FE:001E D=1 D 3*{D} C C", "FE:0027 D=1 D=30 D=99 C C C", Away, "FE:0028 D=1 D=29 D=90 C C C D C"],
                s => (s.RideFish.Fishing, s.RideFish.Fighting, s.RideFish.Floats.Count), (false, false, 0)),
        ["and so does death, whatever comes late"] =
            (["FE:001E D=1 D 3*{D} C C", "FE:0027 D=1 D=30 D=99 C C C", "00 D=1 7*{D}", "FE:0027 D=1 D=30 D=99 C C C", "FE:0028 D=1 D=29 D=90 C C C D C"],
                s => (s.RideFish.Fishing, s.RideFish.Fighting, s.RideFish.Floats.Count), (false, false, 0)),
        ["and a walk"] = (["FE:0027 D=1 D=30 D=99 C C C", "2F D=1 D=50 5*{D}"], s => s.RideFish.Fighting, false),
        ["but not where the fight goes on"] =
            (["FE:0027 D=1 D=30 D=99 C C C", "2F D=1 D=50 5*{D}", "FE:0028 D=1 D=29 D=90 C C C D C"], s => s.RideFish.Fighting, true),
        ["nor where the fish is caught"] =
            (["FE:001E D=1 D 3*{D} C C", "FE:0027 D=1 D=30 D=99 C C C", "FE:001F D=1 C=1", "FE:0028 D=1 D=29 D=0 C C C D C"],
                s => (s.RideFish.Fighting, s.RideFish.Result), (false, 1)),
        ["who is told to stay where he is fishes on"] =
            (["FE:001E D=1 D 3*{D} C C", "2F D=1 D=5 5*{D}", "72 D=1 D=7 D=40 3*{D} D=40 D D"], s => (s.RideFish.Fishing, s.RideFish.Floats.Count), (true, 1)),
        ["others' lines go alike"] = ([Seven, "FE:001E D=7 D 3*{D} C C", "72 D=7 D=8 D=40 3*{D} D=90 D D"], s => s.RideFish.Floats.Count, 0),
        ["the dead have no strength left"] =
            ([Seven, "18 D=7 D=2 D=9 D=50 D=10 D=90", "00 D=7 7*{D}", "00 D=1 7*{D}"], s => (s.World.All[7].CurHp, s.World.Me!.CurHp), (0, 0)),
        ["but the revived have, whatever was said of them meanwhile"] =
            ([Seven, "00 D=1 7*{D}", "01 D=1", "00 D=7 7*{D}", "18 D=7 D=2 D=9 D=50 D=10 D=90", "01 D=7"],
                s => (s.World.Me!.CurHp, s.World.All[7].CurHp), (800, 50)),
        ["all are told alike who has left the party"] = ([Friend, "51 D=1"], s => s.Party.InParty, false),
        ["and who is in it"] = (["4E D=7 D D=1 D=1 S=我 8*{D} D D D D D=0"], s => s.Party.InParty, false),
        ["and who has left the room"] = (["9D 6*{D} S", "FE:000A D=2 D=1 S=我 4*{D}"], s => s.PartyMatch.MyRoom == null, true),
        ["and how everybody in a duel of parties fares"] =
            ([Friend, "FE:0050 S=甲 D=7 8*{D}", "FE:004D D=1", "FE:0050 S=乙 D=8 8*{D}", "FE:0050 S=甲 D=7 8*{D}"],
                s => string.Join(' ', s.Duel.Enemies.Keys), "8"),
        ["of one who was in the party he knows what it told last"] =
            ([Seven, "18 D=7 D=2 D=9 D=90 D=10 D=90", Friend, "52 D=7 S=甲 D D D=20 D=90 4*{D}", "50"], s => Strength(s, 7), "20/90"),
        ["and of a member who comes into sight"] = ([Friend, Seven], s => Strength(s, 7), "50/90"),
        ["and of a member's summon"] = ([Seven, "FE:0019 D=7 D D D=8 S D=20 D=90 D D D"], s => Strength(s, 7), "20/90"),
        ["which the list of the party tells, too"] =
            ([Nine, "4E D D D=1 D=7 S 8*{D} 4*{D} D=9 D D S D=20 D=90 3*{D}"], s => Strength(s, 9), "20/90"),
        ["the gauges of a duel are the target's too"] =
            ([Seven, "FE:004D D", "FE:0050 S=甲 D=7 D D D=20 D=90 4*{D}"], s => Strength(s, 7), "20/90"),
        ["and those of the arena"] =
            ([Seven, "18 D=7 D=2 D=9 D=90 D=10 D=90", "FE:007A C=1 D=7 S D D=20 D=80 D D"], s => Strength(s, 7), "20/80"),
        ["where his attributes are shares of a hundred they stay so"] =
            ([Seven, Friend, "18 D=7 D=2 D=9 D=50 D=10 D=100", "52 D=7 S=甲 D D D=900 D=3000 4*{D}"], s => Strength(s, 7), "30/100"),
        ["another's crime is an attribute like his wounds"] =
            ([Seven, "18 D=7 D=2 D=26 D=1 D=27 D=500"], s => s.World.All[7] is PlayerObject { PvpFlag: 1, Karma: 500 }, true),
        ["a float goes out of sight with its angler"] =
            ([Seven, "FE:001E D=7 D 3*{D} C C", "08 D=7"], s => s.RideFish.Floats.Count, 0),
        ["who is on his feet has no seat"] = (["ED D=7 D=70", Seven], s => s.WorldExtra.SittingOn.Count, 0),
        ["nor has who walks off"] = ([Seven, "ED D=7 D=70", "2F D=7 D=90 5*{D}"], s => (s.WorldExtra.SittingOn.Count, s.World.All[7].Sitting), (0, false)),
        ["a teleport leaves his seat behind, and what he no longer sees"] =
            (["ED D=1 D=70", "05 D=8 D=57 D=9000 3*{D} Q", "05 D=9 D=57 D=900 3*{D} Q", "60 D=50 D=9000 3*{D}", "60 D=51 D=900 3*{D}", Away],
                s => (s.WorldExtra.SittingOn.Count, s.Ground.All.Keys.Single(), s.Vehicles.Vehicles.Keys.Single()), (0, 9, 51)),
        ["a teleport leaves the target behind"] = (["B9 D=7 H D", Away], s => s.Target.MyTargetId, 0),
        ["but not when it is the player himself"] = (["B9 D=1 H D", Away], s => s.Target.MyTargetId, 1),
        ["the vitality needs no whole status"] = (["FE:00A0 D=500"], s => s.World.My.Vitality, 500),
        ["recommendations neither"] = (["FE:00C9 D=3 D=4 D D D"], s => (s.World.My.RecLeft, s.World.My.RecHave), (3, 4)),
        ["an opponent whose gauges come late isn't there in the next duel"] = (["FE:0050 S=甲 D=7 8*{D}", "FE:004D D"], s => s.Duel.Enemies.Count, 0),
        ["who is told twice that he fights keeps his opponent"] =
            (["FE:007C C=1", "FE:007A C=1 D=7" + Fighter, "FE:007C C=1"], s => s.Olympiad.Fighters.Count, 1),
        ["the next match to watch has its own fighters"] =
            (["FE:007C C=3", "FE:007A C=1 D=7" + Fighter, "FE:007C C=3", "FE:007A C=1 D=8" + Fighter], s => string.Join(' ', s.Olympiad.Fighters.Keys), "8"),
        ["of a gate with copies the one last heard of is here"] =
            (["4D D=50 D=1 D D D=7 D D", "4D D=60 D=0 D D D=7 D D", "4D D=50 D=1 D D D=7 D D"],
                s => string.Join(' ', s.WorldExtra.Doors.Values.Where(door => door.DoorId == 7).Select(door => door.ObjectId)), "50"),
        ["a penalty that has become lighter is still a skill"] =
            (["F9 D D=2 7*{D}", "5F D=1 D=1 D=1 D=4270 C C", "F9 D D=1 7*{D}"], s => s.Skills.Skills.Count, 1),
        ["the loot vote's result ends its question"] = (["FE:00BF S=甲 D=1", "FE:00C0 D=0 D=0"], s => s.PartyExtra.LootingAskFrom == null, true),
        ["an open door is told of as a thing of the map"] =
            (["9F D=7 D=50 D=1 D D D=0 5*{D}", "9F D=7 D=50 D=1 D D D=0 5*{D}"], s => s.WorldExtra.Doors[50] is { DoorId: 7, Closed: false }, true),
        ["a throne with the number of a door isn't that door"] =
            (["4D D=50 D=1 D D D=7 D D", "9F D=7 D=60 D=1 D D D=0 5*{D}"], s => s.WorldExtra.Doors.Values.Single() is { DoorId: 7, Closed: true }, true),
        ["an auction comes up, though nobody says that it shall"] = (["FE:0068 C=0 D Q D item"], s => s.Auction.Open, true),
    };

    /// <summary>
    /// Gives current and maximum strength together, because the scale matters as well. Where a
    /// maximum of 100 was told for 7, the party's 900 of 3000 is turned into that scale: 900 × 100
    /// / 3000 = 30, so 30/100. With any other maximum the newer pair is taken as it is, for example
    /// 20/90.
    /// </summary>
    private static string Strength(GameSession s, int id) => $"{s.World.All[id].CurHp}/{s.World.All[id].MaxHp}";

    /// <summary>
    /// Hands only the keys to xUnit, so each case is listed by its sentence; the functions are
    /// fetched from the table within the test.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory, MemberData(nameof(Names))]
    public void OneWordIsEnough(string name)
    {
        var (packets, look, expected) = Cases[name];
        // Me goes first in the same call, so a case may use id 1 at once.
        var t = new TestSession().Receive([Me, .. packets]);
        Assert.Equal(expected, look(t.State));
    }

    /// <summary>
    /// In a duel of parties the gauges of a party member are passed over, as the table shows. The
    /// next duel is between two players, and 7, though still in the party, must count as the
    /// opponent. This holds only if the second FE:004D replaces the kind of the duel and doesn't
    /// keep the earlier one.
    /// </summary>
    [Fact]
    public void AfterADuelOfPartiesAFriendMayBeTheOpponent()
    {
        var t = new TestSession().Receive(Me, Friend, "FE:004D D=1", "FE:004F D=1", "FE:004D D=0", "FE:0050 S=甲 D=7 8*{D}", "FE:004E D=0");
        Assert.Equal([7], t.State.Duel.Enemies.Keys);
    }

    /// <summary>
    /// The packets give the time left only once, so the remainder has to be worked out from the
    /// clock at each reading. After 20 seconds 30 becomes 10 and 60 becomes 40, while 10 stops at 0
    /// instead of going to -10.
    /// </summary>
    [Fact]
    public void TimesLeftRunOn()
    {
        var now = DateTime.UtcNow;
        // The function reads the variable and not a copy of its value, so adding to now moves the
        // clock for the whole state.
        Clock.Use(() => now);
        var s = new TestSession().Receive(Me, "FE:0027 D=1 D=30 D=99 C C C", "FE:00C9 D D D=60 D D", "FE:00E0 D=10").State;
        now += TimeSpan.FromSeconds(20);
        Assert.Equal((10, 40, 0), (s.RideFish.TimeLeft, s.StatusExtra.RecomBonusLeft, s.StatusExtra.NevitEffectLeft));
        Clock.Use(null);
    }

    /// <summary>
    /// The question lasts 5000 milliseconds and the screen message 3000. Both would be long over
    /// after 20 seconds, but time that passes while they can't be seen must not count.
    /// </summary>
    [Fact]
    public void WhatNobodySeesDoesNotRunOut()
    {
        var now = DateTime.UtcNow;
        Clock.Use(() => now);
        var s = new TestSession().Receive(Me, "F3 D=1510 D=0 D=5000 D", "FE:0039 D D D D D D D D D=3000 D D=-1 S=到了").State;
        for (var frame = 0; frame < 20; frame++)
        {
            // Pass has to be called in each frame, since it is how the state learns that the time
            // since the last call went by unseen.
            s.Prompt.Pass(seen: false);
            now += TimeSpan.FromSeconds(1);
        }
        // The loop moves the clock after its Pass, so its last second needs one more call before
        // the state is read.
        s.Prompt.Pass(seen: false);
        // Left01 is the share of time left; 1 means that nothing of the question's 5 seconds has
        // been used.
        Assert.Equal((1f, true), (s.Prompt.Current!.Left01, s.Prompt.Screen[0].Alive));

        // Four seconds lie between the two durations. Now that they are seen, the message of 3
        // seconds ends and the question of 5 is still there.
        now += TimeSpan.FromSeconds(4);
        s.Prompt.Pass(seen: true);
        Assert.Equal((true, false), (s.Prompt.Current != null, s.Prompt.Screen[0].Alive));
        Clock.Use(null);
    }
}
