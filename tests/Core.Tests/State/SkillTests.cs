/*
 * Feeds packets written as text to a TestSession and checks the skill, learning, enchanting and
 * shortcut state they leave behind. The first token is the opcode and the rest are typed fields, a
 * bare letter being a field whose value does not matter. Time comes from a field that tests
 * advance by hand, so cooldowns and buffs are exact. Raised holds the events of the latest
 * Receive, which can cover several packets.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Objects;
using Zq.State.Skills;

namespace Zq.Core.Tests.State;

public sealed class SkillTests
{
    private DateTime _now = new(2020, 1, 1, 12, 0, 0, DateTimeKind.Utc);
    private readonly TestSession _t = new();

    /// <summary>The own character has the id 1, an NPC 3.</summary>
    public SkillTests()
    {
        // The lambda reads the field at each call, so assigning _now moves the clock for the code
        // under test.
        Clock.Use(() => _now);
        _t.State.World.Me = _t.State.World.GetOrAdd<PlayerObject>(1, out _);
        _t.State.World.GetOrAdd<NpcObject>(3, out _);
    }

    [Fact]
    public void ACastPlacesTheCasterBeforeItIsTold()
    {
        CastInfo? cast = null;
        var seq = 0;
        // Reads the move counter while the event runs: 1 proves the position was applied first,
        // and -1 marks a caster not in the world.
        _t.State.Skills.Cast += c => (cast, seq) = (c, _t.State.World.All.GetValueOrDefault(c.CasterId)?.MoveSeq ?? -1);

        // Whatever the flag's value, it stands for three numbers.
        _t.Receive("48 D=3 D=1 D=5 D=2 D=900 D=4000 D=10 D=20 D=30 H H=5 D D D D=7 D=8 D=9");
        var npc = _t.State.World.All[3];
        Assert.Equal((10, 10, 1, "Cast", 1), (npc.X, npc.DestX, npc.TargetId, npc.LastMoveKind, seq));
        Assert.Equal((5, 900, 7, 9), (cast!.SkillId, cast.HitTimeMs, cast.TargetX, cast.TargetZ));

        // This packet ends before the target position is complete, so the caster's own 10 and 30
        // are used. The unknown caster 99 is reported but not added to the world.
        _t.Receive("48 D=99 D=1 D=5 D=2 D=900 D=4000 D=10 D=20 D=30 H H=0 D D");
        Assert.Equal((10, 30, -1), (cast!.TargetX, cast.TargetZ, seq));
        Assert.DoesNotContain(99, _t.State.World.All.Keys);
        Assert.Empty(_t.State.Skills.CooldownEnds);
    }

    [Fact]
    public void CooldownsComeFromOwnCastsAndFromTheList()
    {
        var skills = _t.State.Skills;
        // Reuse arrives in milliseconds and the total is kept in whole seconds, rounded up: 1500
        // gives 2 and 1 gives 1. Zero creates no entry.
        _t.Receive("48 D=1 D D=5 D D D=1500 D D D H H=0", "48 D=1 D D=6 D D D=1 D D D H H=0", "48 D=1 D D=7 D D D=0 D D D H H=0");
        Assert.Equal((1.5, 2, 1), (skills.CooldownLeft(5), skills.CooldownTotal[5], skills.CooldownTotal[6]));
        Assert.DoesNotContain(7, skills.CooldownEnds.Keys);
        _now = _now.AddSeconds(2);
        Assert.Equal((0.0, 0.0), (skills.CooldownLeft(5), skills.CooldownLeft(99)));

        // The list gives a total of 60 with 20 left, hence 15 after five seconds. Skill 5 is not
        // in it and loses its total.
        _t.Receive("C7 D=1 D=8 D D=60 D=20");
        _now = _now.AddSeconds(5);
        Assert.Equal((15.0, 60, false), (skills.CooldownLeft(8), skills.CooldownTotal[8], skills.CooldownTotal.ContainsKey(5)));
    }

    [Fact]
    public void BuffsEndOrStay()
    {
        // Three buffs are announced but the tail is too short for a third, so two remain. A time
        // of -1 marks a buff without an end, stored with the current time.
        _t.Receive("85 H=3 D=5 H=2 D=60 D=6 H=1 D=-1 B9");
        Assert.Equal([new(5, 2, _now.AddSeconds(60), false), new(6, 1, _now, true)], _t.State.Skills.Buffs);
        _t.Receive("85 H=-1");
        Assert.Empty(_t.State.Skills.Buffs);
        Assert.Equal(["Skills.BuffsChanged"], _t.Raised);
    }

    [Fact]
    public void TheTrainersWindowOpensOnce()
    {
        // Two lists in one Receive raise a single Changed, while Serial counts both. After Close,
        // even an empty list raises Opened as well.
        _t.Receive("90 D D=1 D=5 D=2 D=9 D=300 D", "90 D=3 D*{D D D D D D}");
        Assert.Equal(["Learn.Changed"], _t.Raised);
        Assert.Equal((3, 2, 2), (_t.State.Learn.Type, _t.State.Learn.List.Count, _t.State.Learn.Serial));
        AcquireSkillRequests.Close(_t.State);
        Assert.Equal(["Learn.Changed", "Learn.Opened"], _t.Receive("90 D D=0").Raised);

        _t.Receive("91 D=5 D=2 D=300 D D=1 D D=57 Q=9000 D");
        Assert.Equal([(57, 9000L)], _t.State.Learn.InfoReq);
    }

    [Fact]
    public void AnswersForAnEarlierSkillLeaveTheEnchantWindowAlone()
    {
        var enchant = _t.State.Skills.Enchant;
        SkillEnchantRequests.Info(_t.State, 5, 10);
        _t.Receive("FE:002A D=5 D=10 D=1 D=0 D=2 D=101 D=201", "FE:005E D=1 D=5 D=10 D=700 D=80 D D=57 D D D=1", "FE:00A7 D=7");
        Assert.Equal((80, 1), (enchant.Cur!.Chance, enchant.LastResult));

        // Another level of the same skill keeps the routes and the last result; another skill, as
        // below, clears them, and late answers for skill 5 are then ignored.
        SkillEnchantRequests.Info(_t.State, 5, 101);
        Assert.Equal((101, true, 2, 1), (enchant.Level, enchant.HasInfo, enchant.Routes.Count, enchant.LastResult));

        SkillEnchantRequests.Info(_t.State, 6, 1);
        _t.Receive("FE:002A D=5 D=101 D=1 D=0 D=1 D=101", "FE:005E D=1 D=5 8*{D}");
        Assert.Equal((null, false, 0, -1), (enchant.Cur, enchant.HasInfo, enchant.Routes.Count, enchant.LastResult));
        Assert.Empty(_t.Raised);
    }

    [Fact]
    public void ListsEndWithThePacket()
    {
        SkillLaunch? launch = null;
        _t.State.SkillExtra.Launched += l => launch = l;
        // The huge count is bounded by the data: two whole targets are read and the three spare
        // bytes ignored. The reuse records differ in their first field but share the 5, so the
        // second replaces the first.
        _t.Receive("54 D=3 D=5 D=1 D=999999999 D=7 D=8 B3", "FE:005F D=2 D=11 D=12", "FE:004A D=1 D=5 D=10 D=20", "FE:004A D=2 D=5 D=30 D=40");
        Assert.Equal([7, 8], launch!.Targets);
        Assert.Equal(new SharedReuse(2, 5, 30, 40, _now), Assert.Single(_t.State.SkillExtra.GroupReuse).Value);
        Assert.Equal([11, 12], _t.State.SkillExtra.BasicActions);
        Assert.Empty(_t.Receive("FE:005F D=-1").State.SkillExtra.BasicActions);
    }

    [Fact]
    public void ShortcutsKeepTheLastRecordOfASlot()
    {
        // Slots run twelve to a page: 25 is page 3, place 2, because 25 / 12 = 2 and the remainder
        // is 1, both shown from one. Slot 25 occurs twice and the macro, coming later, wins.
        _t.Receive("45 D=4 D=2 D=25 D=1177 D=3 C D D=7 D=26 D=4 D=25 D=9 D D=1 D=0 D=900 D D=5 B12");
        Assert.Equal("第3页第2格：Macro 9, 第3页第3格：7 0, 第1页第1格：Item 900", string.Join(", ", _t.State.Shortcuts.Slots.Values));
        _t.Receive("44 D=2 D=0 D=1177 D=3 C D");
        Assert.Equal("第1页第1格：Skill 1177 Lv3", $"{_t.State.Shortcuts.Slots[0]}");
    }
}
