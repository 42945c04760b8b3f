/*
 * Checks how packets change the creatures around the player: entering, moving, riding, status,
 * targets, attacks and the pet with its bag. Most tests begin with InWorld, which puts the three
 * known creatures in place, and then compare state with the events in Raised. Raised, Log and Sent
 * cover the latest Receive alone, so the setup does not show up in them. Many packets are cut
 * short or carry impossible counts on purpose, to pin down what is kept when reading stops early.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Objects;
using Zq.State.Target;

namespace Zq.Core.Tests.State;

/// <summary>The own character has the id 1, another player 2, an NPC 3.</summary>
public class WorldTests
{
    /// <summary>
    /// Field order is what gives these values their meaning: 40 is read as the level, 900 as the
    /// highest and 800 as the current health. The text stops before the title, so tests can append
    /// later fields.
    /// </summary>
    private const string Body = "S=我 D D D D=40 Q F 6*{D} D=900 D=800 D=70 D=60 D D D D 52*{D} B112 12*{D} speeds D D D";
    private const string UserInfo = "32 D=10 D=20 D=30 D D=1 " + Body;
    private const string CharInfo = "31 D D D D D=2 S D D D 21*{D} B92 5*{D} speeds D D D S B16 7*{C}";

    /// <summary>
    /// The NPC arrives as 1000020 and is stored as NpcId 20. The last byte tells whether it is
    /// dead.
    /// </summary>
    private static string NpcInfo(int id, int dead = 0, string speeds = "speeds") =>
        $"0C D={id} D=1000020 D D=10 D=20 D=30 D D D D {speeds} D D D C C C C={dead}";

    private static TestSession InWorld() => new TestSession().Receive(UserInfo, CharInfo, NpcInfo(3));

    [Fact]
    public void OwnCharacterEntersOnceAndNeverAppears()
    {
        var t = new TestSession().Receive(UserInfo);
        Assert.Equal(["World.EnteredWorld", "World.Changed"], t.Raised);
        Assert.Equal("进入世界：我 Lv40 @(10,20,30) 血 800/900", Assert.Single(t.Log));

        // A second packet about the own character raises Changed alone. Version has become 2, one
        // step for each packet.
        t.Receive(UserInfo + " D S=称号 D=5");
        Assert.Equal(["World.Changed"], t.Raised);
        Assert.Equal(("称号", 5, 2), (t.State.World.Me!.Title, t.State.World.My.ClanId, t.State.World.My.Version));

        // The shorter packet ends before the title, so the title already known must survive.
        t.Receive(UserInfo);
        Assert.Equal("称号", t.State.World.My.Title);
    }

    [Fact]
    public void AListLongerThanThePacketNeverMovesBackwards()
    {
        // The count of -1 asks for more than the packet holds. Reading fails, the failure is
        // logged and no event is raised.
        var t = InWorld().Receive(CharInfo + " H=-1 B63");
        Assert.Contains("封包读过头", Assert.Single(t.Log));
        Assert.Empty(t.Raised);

        // Fields ahead of the bad count are kept. The limit of 80 is in none of the fields, so it
        // shows that the reader did not step back over earlier data.
        t.Receive(UserInfo + " D S 5*{D} C C=3 C D=9 D=8 H=-20 B200");
        Assert.Equal((8, 80, 3), (t.State.World.My.PvpKills, t.State.World.My.InventoryLimit, t.State.World.Me!.StoreType));
    }

    [Theory]
    [InlineData("1.25", 126, 158)]
    [InlineData("1.25", 122, 152)]
    [InlineData("0", 126, 126)]
    [InlineData("-1", 126, 126)]
    public void SpeedIsTheRoundedProduct(string factor, int run, int expected)
    {
        // Halves round to the even number: 126 * 1.25 = 157.5 gives 158, while 122 * 1.25 = 152.5
        // gives 152. A factor of zero or less counts as 1, for the attack speed as well as for
        // running.
        var t = new TestSession().Receive(NpcInfo(3, speeds: $"D={run} D B24 F={factor} F=0 F F"));
        Assert.Equal((expected, 1f), (t.State.World.All[3].RunSpeed, t.State.World.All[3].AtkMul));
    }

    [Fact]
    public void AnIdMayChangeItsKind()
    {
        // Id 2 was a player. The NPC takes its place as a new object, told by Appeared alone, and
        // was already dead when first seen.
        var t = InWorld().Receive(NpcInfo(2, dead: 1));
        Assert.Equal(["World.Appeared"], t.Raised);
        Assert.True(Assert.IsType<NpcObject>(t.State.World.All[2]).SpawnedDead);

        // NPC 3 was alive when it appeared, so the same flag now means it has died: IsDead is set
        // but SpawnedDead is not.
        t.Receive(NpcInfo(3, dead: 1));
        Assert.Equal(["World.Changed"], t.Raised);
        var npc = (NpcObject)t.State.World.All[3];
        Assert.Equal((true, false, 20), (npc.IsDead, npc.SpawnedDead, npc.NpcId));
    }

    /// <summary>Every packet that places a creature counts; the others leave the movement as it is.</summary>
    [Theory]
    [InlineData("2F D=3 D=4 D=5 D=6 D=1 D=2 D=3", "1,2,3 > 4,5,6 moving MoveToLocation +1")]
    [InlineData("72 D=3 D=2 D=50 D=1 D=2 D=3 D=4 D=5 D=6", "1,2,3 > 4,5,6 moving MoveToPawn +1")]
    [InlineData("47 D=3 D=1 D=2 D=3 D=9", "1,2,3 > 1,2,3 StopMove +1")]
    [InlineData("79 D=3 D=1 D=2 D=3 D=9", "1,2,3 > 70,80,90 moving ValidateLocation +1")]
    [InlineData("22 D=3 D=1 D=2 D=3 D D=9", "1,2,3 > 1,2,3 TeleportToLocation +1")]
    [InlineData("D4 D=3 D=1 D=2 D=3 D=7 D=8 D=9 D", "1,2,3 > 1,2,3 FlyToLocation +1")]
    [InlineData("33 D=3 D=1 D C D=1 D=2 D=3 H=0 D D D", "1,2,3 > 1,2,3 Attack +1")]
    [InlineData("6F D=3 D D=1 D=2 D=3", "1,2,3 > 1,2,3 GetOffVehicle +1")]
    [InlineData("23 D=3 D=1 D=1 D=2 D=3 D", "1,2,3 > 70,80,90 moving MoveToLocation +0")]
    [InlineData("29 D=3 D=1 D=1 D=2 D=3", "1,2,3 > 70,80,90 moving MoveToLocation +0")]
    [InlineData("00 D=3 7*{D}", "10,20,30 > 70,80,90 MoveToLocation +0")]
    public void MovementContract(string packet, string expected)
    {
        // The NPC is first sent walking from 10,20,30 to 70,80,90, so the outcome shows which
        // parts of that walk a packet replaced.
        var t = InWorld().Receive("2F D=3 D=70 D=80 D=90 D=10 D=20 D=30");
        var o = t.State.World.All[3];
        // Counting from here leaves out the setup. +1 means the packet was taken as a movement; +0
        // with 1,2,3 means the position was corrected while the walk and its kind stayed.
        var seq = o.MoveSeq;
        t.Receive(packet);
        Assert.Equal(expected, $"{o.X},{o.Y},{o.Z} > {o.DestX},{o.DestY},{o.DestZ} {(o.Moving ? "moving " : "")}{o.LastMoveKind} +{o.MoveSeq - seq}");
    }

    [Fact]
    public void OwnTeleportLeavesEverythingBehind()
    {
        // Aboard a boat: its later positions must not draw the character back.
        var t = InWorld().Receive("60 D=50 D=100 D=100 D=0 D", "7F D=1 D=50 D=1 D=2 D=3 D", "22 D=1 D=500 D=600 D=700 D D=9");
        Assert.Equal(["Vehicles.Changed", "World.Disappeared", "World.Disappeared", "World.Changed"], t.Raised);
        Assert.Equal([1], t.State.World.All.Keys);
        Assert.Equal(["3A"], t.Sent);
        Assert.Equal(["瞬移到 (500,600,700)"], t.Log);

        t.Receive("60 D=50 D=200 D=200 D=0 D");
        Assert.Equal(500, t.State.World.Me!.X);
    }

    [Fact]
    public void RidersFollowTheirVehicle()
    {
        // 1,2,3 is the rider's place relative to the vehicle. Boarding alone does not count as a
        // movement, so the kind is still empty.
        var t = InWorld().Receive("60 D=50 D=100 D=200 D=0 D", "6E D=2 D=50 D=1 D=2 D=3");
        var rider = t.State.World.All[2];
        Assert.Equal("", rider.LastMoveKind);

        t.Receive("6D D=50 D=300 D=400 D=0 D");
        // The vehicle's new position plus the seat: 300 + 1, 400 + 2 and 0 + 3.
        Assert.Equal((301, 402, 3, "Vehicle"), (rider.X, rider.Y, rider.Z, rider.LastMoveKind));
        Assert.Equal(["Vehicles.Changed", "World.Changed"], t.Raised);

        // Getting off ends the tie, so the vehicle's next move leaves the rider at 7,8,9.
        t.Receive("6F D=2 D D=7 D=8 D=9", "6D D=50 D=0 D=0 D=0 D");
        Assert.Equal((7, 8, 9), (rider.X, rider.Y, rider.Z));

        t.Receive("FE:0060 D=50 8*{D} B24 D D", "08 D=50");
        Assert.Equal(["Vehicles.Changed"], t.Raised);
        Assert.Empty(t.State.Vehicles.Vehicles);
    }

    [Fact]
    public void StatusReachesTheCreatureAndTheOwnStatistics()
    {
        var t = InWorld();
        var version = t.State.World.My.Version;
        // Three pairs of field and value follow the count: 9 is current health, 13 is Sp and 2 is
        // Exp. The -1 keeps its sign when widened to 64 bits. Version rises by one for each pair,
        // though Changed is raised once.
        t.Receive("18 D=1 D=3 D=9 D=55 D=13 D=66 D=2 D=-1");
        Assert.Equal((55, 66, -1L, version + 3), (t.State.World.Me!.CurHp, t.State.World.My.Sp, t.State.World.My.Exp, t.State.World.My.Version));
        Assert.Equal(["World.Changed"], t.Raised);

        // Values for another creature reach that creature only; the player's own Sp stays 66.
        t.Receive("18 D=3 D=2 D=1 D=5 D=10 D=77");
        Assert.Equal((77, 66), (t.State.World.All[3].MaxHp, t.State.World.My.Sp));

        // A status for an id not in the world is dropped without an event.
        t.Receive("18 D=99 D=1 D=9 D=1");
        Assert.Empty(t.Raised);
        Assert.Equal(0, t.State.Net.Unread);
    }

    [Fact]
    public void StandingUpLeavesTheSeat()
    {
        var t = InWorld().Receive("ED D=2 D=70", "29 D=2 D=0 D D D");
        Assert.True(t.State.World.All[2].Sitting);
        Assert.Equal(70, t.State.WorldExtra.SittingOn[2]);
        // Action 2 is feigning death. It ends the sitting as well, so the seat has to be released.
        t.Receive("29 D=2 D=2 D D D");
        Assert.Equal((false, true), (t.State.World.All[2].Sitting, t.State.World.All[2].FakeDeath));
        Assert.Empty(t.State.WorldExtra.SittingOn);
    }

    [Fact]
    public void RelationsUpdateThePlayersThatChanged()
    {
        // Nine records are announced, but two whole ones fit. Player 8 is not in the world, yet
        // its relation is kept.
        var t = InWorld().Receive("CE D=9 D=2 D=4 D=1 D=30 D=1 D=8 D D D D B12");
        Assert.Equal(["World.Changed", "WorldExtra.Changed"], t.Raised);
        Assert.Equal((30, 1), (((PlayerObject)t.State.World.All[2]).Karma, t.State.WorldExtra.Relations[2].PvpFlag));
        Assert.Equal([2, 8], t.State.WorldExtra.Relations.Keys);
        // The same values again: the relation is reported, but player 2 has not changed, so
        // World.Changed is not raised.
        t.Receive("CE D=1 D=2 D=4 D=1 D=30 D=1");
        Assert.Equal(["WorldExtra.Changed"], t.Raised);
    }

    [Fact]
    public void OnlyTheOwnTargetIsThePlayersTarget()
    {
        // The second packet says that player 2 dropped a target, which leaves the own target and
        // its colour alone.
        var t = InWorld().Receive("B9 D=3 H=-2 D", "24 D=2 D D D D");
        Assert.Equal((3, -2), (t.State.Target.MyTargetId, t.State.Target.Color));
        t.Receive("24 D=1 D D D D");
        Assert.Equal(["Target.Changed", "World.Changed"], t.Raised);
        // With no target left to clear, Target.Changed is not raised again.
        t.Receive("24 D=1 D D D D");
        Assert.Equal(["World.Changed"], t.Raised);
    }

    /// <summary>3 was the target when the player asked for 2.</summary>
    [Theory]
    [InlineData("", 1.9, 2)]
    [InlineData("", 2.1, 3)]
    [InlineData("62 D=1 D=0; 1F", 1.9, 2)]   // in a fight there is always a message or a refusal of something else
    [InlineData("B9 D=3 H D", 1.9, 2)]   // the answer to an earlier request
    [InlineData("B9 D=2 H D; B9 D=3 H D", 0, 3)]   // the server has chosen another one since
    public void WhoeverWasAskedForIsMeantUntilTheServerHasAnswered(string answer, double later, int meant)
    {
        var now = DateTime.UtcNow;
        Clock.Use(() => now);
        var t = InWorld().Receive("B9 D=3 H D");
        // The request leaves MyTargetId at 3 and turns AimId to 2 at once. Without an answer this
        // holds for two seconds: at 1.9 it is still 2, at 2.1 it is back to 3.
        TargetRequests.Select(t.State, 2, shift: false);
        // An empty answer splits into no packets, so that case tests the passing of time alone.
        t.Receive(answer.Split(";", StringSplitOptions.RemoveEmptyEntries));
        now += TimeSpan.FromSeconds(later);
        Assert.Equal((3, meant), (t.State.Target.MyTargetId, t.State.Target.AimId));
        Clock.Use(null);
    }

    [Fact]
    public void AnAttackCarriesAllItsHits()
    {
        var t = InWorld();
        Zq.State.Combat.AttackInfo? attack = null;
        t.State.Combat.Attacked += a => attack = a;
        // The first hit stands in the head of the packet, and the two counted by H=2 follow the
        // attacker's position. The flags are bits: 160 = 128 + 32 sets two of the four. The
        // attacker, 99, is unknown, yet the attack is still reported.
        t.Receive("33 D=99 D=1 D=10 C=160 D D D H=2 D=2 D=20 C=0 D=3 D=30 C=80 D=4 D=5 D=6");
        Assert.Equal([10, 20, 30], attack!.Hits.Select(h => h.Damage));
        Assert.Equal((true, true, false, false), (attack.Hits[0].Critical, attack.Hits[0].Miss, attack.Hits[0].Shield, attack.Hits[0].Soulshot));
        Assert.Equal((4, 5, 6), (attack.TargetX, attack.TargetY, attack.TargetZ));
    }

    [Fact]
    public void PetIsACreatureAndItsOwnersRecord()
    {
        // Owner fields come after the name, so the helper takes the name as a packet fragment and
        // can also build one without characters.
        static string Pet(int id, string name) =>
            $"B2 D=1 D={id} D=1000012 5*{{D}} B12 speeds D D D C C C C=0 C D {name} D S D D D "
            + $"D=3 D=4 D=50 D=60 D=7 D=8 D D=20 Q=150 Q=100 Q=200 12*{{D}} B10 D D";

        var t = InWorld().Receive(Pet(5, "S=小狼"));
        Assert.Equal(["World.Appeared", "Pet.Changed"], t.Raised);
        var pet = t.State.Pet.Pet!;
        // Experience is the share of the current level: (150 - 100) / (200 - 100) = 0.5.
        Assert.Equal(("小狼", 50, 60, 12, 0.5), (t.State.World.All[5].Name, t.State.World.All[5].CurHp, pet.MaxHp, pet.NpcId, pet.ExpPct));

        // The update for id 6 is ignored, as the pet is 5. Health goes to both the record and the
        // creature, and 300 lies beyond the level's end, so the share stops at 1.
        t.Receive("B6 D D=6", "B6 D D=5 D D D S D D D=33 D D D D Q=300 Q=100 Q=200");
        Assert.Equal(["Pet.Changed"], t.Raised);
        Assert.Equal((33, 33, 1.0), (pet.Hp, t.State.World.All[5].CurHp, pet.ExpPct));

        // An empty name does not erase the one already known.
        t.Receive(Pet(5, "H=0"));
        Assert.Equal("小狼", t.State.World.All[5].Name);

        // Pet 6 takes over before 5 is removed, so removing 5 must clear the creature but not the
        // new record.
        t.Receive(Pet(6, "S"), "B7 D D=5");
        Assert.NotSame(pet, t.State.Pet.Pet);
        Assert.Equal(6, t.State.Pet.Pet!.ObjectId);
        Assert.DoesNotContain(5, t.State.World.All.Keys);
        Assert.Null(t.Receive("D1 D=90 D=50", "B7 D D=6").State.Pet.Pet);
        Assert.Equal(0, t.State.StatusExtra.SummonMaxTime);
    }

    /// <summary>Nobody need tell a bag again that is as it was, or that is empty.</summary>
    [Theory]
    [InlineData("B2 D=1 D=5; B3 H=1 item; B2 D=2 D=6; B7 D D=6; B2 D=1 D=5", 1)]   // a summon beside it comes and goes
    [InlineData("B2 D=1 D=5; B3 H=1 item; B7 D D=5; B2 D=1 D=5", 1)]               // he has ridden it
    [InlineData("B2 D=2 D=6; B3 H=1 item; B7 D D=6; B2 D=1 D=5", 1)]               // told before its pet
    [InlineData("B2 D=1 D=5; B3 H=0; 08 D=5; B3 H=1 item; B2 D=1 D=7", 1)]
    [InlineData("B2 D=1 D=5; B3 H=1 item; B7 D D=5; B2 D=1 D=7", 0)]
    [InlineData("B2 D=1 D=5; B2 D=2 D=6; B3 H=1 item; B7 D D=5; B2 D=1 D=7", 0)]
    [InlineData("B2 D=1 D=5; B3 H=1 item; B2 D=1 D=7; 08 D=5", 0)]
    public void APetKeepsItsBagAndAnotherBeginsWithItsOwn(string packets, int carried)
    {
        // Completes each B2, which the cases shorten to its kind and id, 1 for a pet and 2 for a
        // summon.
        const string rest = " D D 3*{D} D B12 speeds D D D C C C C C D S D S 3*{D} 8*{D} 3*{Q} 12*{D} B10 D D";
        var t = InWorld().Receive([.. packets.Split("; ").Select(packet => packet.StartsWith("B2") ? packet + rest : packet)]);
        // What counts is whose bag was told last. Pet 5 coming back finds its item, and pet 7
        // keeps a bag that arrived after 5 had gone, but it does not inherit what was told for 5.
        Assert.Equal(carried, t.State.PetInv.Items.Count);
    }

    [Fact]
    public void PetBagFollowsItsChanges()
    {
        // In the update, change 3 removes object 1 and change 1 adds object 3, leaving 2 and 3.
        // Serial rises once per packet, not once per item.
        var t = InWorld().Receive("B3 H=2 D=1 D=57 B60 D=2 D=58 B60", "B4 H=2 H=3 D=1 D=57 B60 H=1 D=3 D=59 B60");
        Assert.Equal([2, 3], t.State.PetInv.Items.Keys.Order());
        Assert.Equal(2, t.State.PetInv.Serial);
    }
}
