/*
 * Holds the collections of the session to their limits, so that a server that goes on sending new
 * ids can't make them grow without end. Each row of a table gives a packet, the collection it
 * fills, its limit, and whether a full collection refuses the new entry or gives up older ones.
 * One test runs all rows through the same steps. Two more check what giving up must spare: things
 * near the player or in sight, and the newest entries.
 */
using System.Collections;
using Zq.Core.Tests.Packets;
using Zq.State;

namespace Zq.Core.Tests.State;

public class LimitsTests
{
    /// <summary>
    /// The # is replaced by the object id and the $, which stands for both name and title, by a
    /// text of the test's choice. Each use has to replace what it needs.
    /// </summary>
    private const string Player = "31 D D D D D=# S=$ D D D 21*{D} B92 5*{D} speeds D D D S=$ B16 7*{C}";

    /// <summary>"#" is another number in every packet. What isn't refused with a log line makes older entries go.</summary>
    private static readonly (string Packet, Func<GameSession, IEnumerable> Of, int Most, bool Refused)[] Rows =
    [
        (Player, s => s.World.All, Limits.Creatures, true),
        ("05 D=# D D D D D Q", s => s.Ground.All, Limits.GroundItems, false),
        ("60 D=# D D D D", s => s.Vehicles.Vehicles, Limits.Vehicles, false),
        ("6E D=# D D D D", s => s.Vehicles.Passengers, Limits.Facts, false),
        ("F1 D=0 D D=# D D", s => s.Events.Radar, Limits.RadarMarks, false),
        ("F3 D=1 D=0", s => s.Prompt.Confirms, Limits.Questions, true),
        ("FE:0039 D D D=# D D D D D D=600000 D D=-1 S", s => s.Prompt.Screen, Limits.ScreenMessages, false),
        ("FE:0046 D=1 D=#", s => s.WorldInfo.Cursed, Limits.CursedWeapons, true),
        ("4F D D D=# S 8*{D}", s => s.Party.Members, Limits.Fighters, true),
        ("4E D D D=# #*{D S 12*{D} D=0}", s => s.Party.Members, Limits.Fighters, true),
        ("F4 D D=# D=0", s => s.PartyExtra.Buffs, Limits.Entries, false),
        ("FE:0018 D=# D D D S 5*{D}", s => s.PartyExtra.Pets, Limits.Entries, false),
        ("FE:000A D=0 D=# S D D D D", s => s.PartyMatch.Members, Limits.Entries, true),
        ("FE:005B S D=# D D=1", s => s.Channel.Parties, Limits.Entries, true),
        ("FE:0050 S D=# 8*{D}", s => s.Duel.Enemies, Limits.Fighters, true),
        ("FE:007B D=# D=0", s => s.Olympiad.Fighters, Limits.Fighters, false),
        ("5C S=# 6*{D}", s => s.Clan.Members, Limits.People, true),
        ("6A D=# D=4 B4", s => s.ClanExtra.PledgeCrests, Limits.Crests, false),
        ("89 D=# S S", s => s.ClanExtra.ClanNames, Limits.Facts, false),
        ("FE:003B D=# D", s => s.ClanExtra.Skills, Limits.Entries, true),
        ("FE:0040 D D=# S S", s => s.ClanExtra.SubPledges, Limits.Parts, true),
        ("76 D=1 D S=# D D", s => s.Friends.List, Limits.People, true),
        ("FE:00D2 S=# D=1", s => s.Contacts.Names, Limits.People, true),
        ("21 H=1 H=1 D=# B64", s => s.Inventory.Items, Limits.Items, true),
        ("1B H=1 H D=# B48", s => s.Deal.TheirOffer, Limits.Entries, true),
        ("FE:000C D=# D=1", s => s.Inventory.AutoShots, Limits.Entries, true),
        ("FE:006C D=# B58", s => s.ItemExtra.Links, Limits.Facts, false),
        ("44 D=0 D=#", s => s.Shortcuts.Slots, Limits.Entries, true),
        ("E8 D C C C D=# S S S C C=0", s => s.Macros.List, Limits.Macros, true),
        ("85 H=# #*{D H D}", s => s.Skills.Buffs, Limits.Buffs, true),
        ("FE:004A D D=# D D", s => s.SkillExtra.GroupReuse, Limits.Facts, false),
        ("A7 D=#", s => s.QuestExtra.TutorialMarks, Limits.TutorialMarks, true),
        ("A8 D=#", s => s.QuestExtra.TutorialEvents, Limits.Entries, true),
        ("FE:00C5 D=# C=0", s => s.QuestExtra.NpcLogs, Limits.Quests, false),
        ("FE:00C2 D=# D D", s => s.EventExtra.ClientEffects, Limits.Facts, false),
        ("8C D=# 6*{D}", s => s.RideFish.Mounts, Limits.Facts, false),
        ("FE:001E D=# D D D D C C", s => s.RideFish.Floats, Limits.Floats, false),
        ("FE:0027 D=# D D C C C", s => s.RideFish.Hooked, Limits.Facts, false),
        ("4C D=# D", s => s.WorldExtra.Doors, Limits.Facts, false),
        ("9F D D=# B36", s => s.WorldExtra.Statics, Limits.Facts, false),
        ("92 D=# D S B68", s => s.WorldExtra.ServerObjects, Limits.Facts, false),
        ("CE D=1 D=# B16", s => s.WorldExtra.Relations, Limits.Facts, false),
        ("ED D=# D", s => s.WorldExtra.SittingOn, Limits.Facts, false),
        ("FE:0003 D=# B24", s => s.WorldExtra.Fences, Limits.Facts, false),
        ("CF D=# C", s => s.WorldExtra.EventTriggers, Limits.Facts, false),
        ("FE:00BE D=# D", s => s.WorldExtra.NpcStates, Limits.Facts, false),
        ("FE:00DA D=# D", s => s.WorldExtra.EventEffects, Limits.Facts, false),
        ("FE:00D9 D=# C", s => s.WorldExtra.Premium, Limits.Facts, false),
    ];

    /// <summary>
    /// Every row has a session of its own, so no other row's entries or log lines count. Assert.All
    /// goes through all rows and reports each one that fails, not just the first.
    /// </summary>
    [Fact]
    public void AServerCannotGrowListsForEver() => Assert.All(Rows, row =>
    {
        var t = new TestSession();
        // Counts by enumerating, as the collections are lists, dictionaries and others that have
        // only IEnumerable in common.
        int Count() => row.Of(t.State).Cast<object>().Count();
        for (var i = 1; i <= row.Most; i++) t.Receive(row.Packet.Replace("#", $"{i}"));
        // Exactly the limit must still fit without a log line; this catches a limit that takes
        // hold one entry too early.
        Assert.Equal((row.Most, 0), (Count(), t.Log.Count));

        t.Receive(row.Packet.Replace("#", $"{row.Most + 1}"));
        // A refusing collection stays exactly full. One that gives up older entries may drop
        // several at once, so anything from 1 to the limit is accepted.
        Assert.InRange(Count(), row.Refused ? row.Most : 1, row.Most);
        // The line must hold both the packet's first word, such as FE:0046, and 太多. For rows that
        // give up older entries the same search must find nothing.
        Assert.Equal(row.Refused, t.Log.Exists(line => line.Contains(row.Packet.Split(' ')[0]) && line.Contains("太多")));
    });

    /// <summary>
    /// Ship 1 is the oldest but lies at x 50, while the other 999 are at x 90000. It has to outlast
    /// them, so age alone may not decide what goes.
    /// </summary>
    [Fact]
    public void WhatALongSessionLeavesBehindMakesRoomForWhatIsNew()
    {
        var t = new TestSession().Receive("60 D=1 D=50 D D D");
        // The player must be in the world before the flood, as the distance to a ship is measured
        // from him.
        t.State.World.Me = new();
        for (var id = 2; id <= 1000; id++) t.Receive($"60 D={id} D=90000 D D D", $"F1 D=0 D D={id} D D");
        Assert.True(t.State.Vehicles.Vehicles.ContainsKey(1) && t.State.Vehicles.Vehicles.ContainsKey(1000));
        // The radar marks have no such favourite: the last one added must be at the end of the
        // list.
        Assert.Equal(1000, t.State.Events.Radar[^1].X);
    }

    /// <summary>
    /// Player 7 is in the world and the ids from 100 on are not. With him there are Limits.Facts +
    /// 1 mounts and passengers, one too many, and although his entries are the oldest they must
    /// stay.
    /// </summary>
    [Fact]
    public void WhatIsInSightOutlastsAFloodAndLongNamesLeaveTheRestInPlace()
    {
        var t = new TestSession().Receive(Player.Replace("#", "7").Replace("$", new string('长', 5000)), "8C D=7 6*{D}", "6E D=7 D D D D");
        // The doubled braces are for the interpolated string; the packet text itself has {D}.
        for (var id = 100; id < 100 + Limits.Facts; id++) t.Receive($"8C D={id} 6*{{D}}", $"6E D={id} D D D D");
        t.Receive($"09 D=1 D C S={new string('长', 5000)} D S B12 D D D D D D D F F D Q F D B40 26*{{D}} D D D F F D D D C B44");
        var player = (Zq.State.Objects.PlayerObject)t.State.World.All[7];
        // StoreType is read after both long texts. That it is right shows that a text is read to
        // its end even though only LabelCharacters of it are kept; stopping early would shift all
        // later fields.
        Assert.Equal((Limits.LabelCharacters, Limits.LabelCharacters, 1), (player.Name.Length, player.Title.Length, player.StoreType));
        Assert.Equal(Limits.LabelCharacters, Assert.Single(t.State.Lobby.Characters).Name.Length);
        Assert.True(t.State.RideFish.Mounts.ContainsKey(7) && t.State.Vehicles.Passengers.ContainsKey(7));
    }
}
