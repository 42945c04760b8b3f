/*
 * Puts single characters through walking, fighting, crafting, learning, pets and travel, and
 * checks the town's geometry without any session. Admin commands set up a situation, client
 * requests act in it, and PumpUntil waits for the session state to follow. Command joins a command
 * to its wait, while Settle sends a chat line and waits for its echo when there is no state to
 * wait for. Each played test enters with its own character, and most end by searching the shared
 * log for errors.
 */
using System.Numerics;
using Zq.Sandbox.Servers;
using Zq.Sandbox.World;
using Zq.State;
using Zq.State.Attribute;
using Zq.State.Bookmarks;
using Zq.State.Chat;
using Zq.State.Combat;
using Zq.State.Henna;
using Zq.State.Items;
using Zq.State.Lobby;
using Zq.State.Movement;
using Zq.State.Objects;
using Zq.State.Pets;
using Zq.State.Prompts;
using Zq.State.Screen;
using Zq.State.Shortcuts;
using Zq.State.Skills;
using Zq.State.Target;
using Zq.State.Vehicles;

namespace Zq.Core.Tests.State;

/// <summary>What a character does by itself: walking, fighting, growing, travelling.</summary>
public sealed partial class SandboxRoadTests
{
    /// <summary>
    /// The condition should be false before the command is sent, or the wait proves nothing about
    /// it.
    /// </summary>
    private static void Command(GameSession s, string line, Func<bool> done)
    {
        ChatRequests.Admin(s, line);
        PumpUntil(done, s);
    }

    /// <summary>Until everything that was sent before has been answered.</summary>
    private static void Settle(GameSession s)
    {
        // A fresh text each time, so that the echo of an earlier call can't be taken for this one.
        // It works as long as answers come in the order of the requests.
        var echo = Guid.NewGuid().ToString();
        ChatRequests.Say(s, echo, 0);
        PumpUntil(() => s.Chat.Lines.Exists(line => line.Text == echo), s);
    }

    private void AssertNothingWentWrong() => Assert.DoesNotContain(_log, line => line.Contains("出错") || line.Contains("还没接的"));

    [Fact]
    public async Task EveryCommandIsInTheHelpAndBearsAnyArgument()
    {
        var s = await Enter("curious", "阿问");
        // The session's own messages go into the same queue as the rest, so the final check sees
        // them too.
        s.Log = _log.Enqueue;
        var listed = Help.Topics.SelectMany(topic => topic.Commands).Select(command => command.Name).ToArray();
        // Commands beginning with an underscore, and help itself, need no entry. Both sides are
        // sorted, so order doesn't matter, but a command that is missing or listed twice fails.
        Assert.Equal(_servers.World.Scenes.Commands.Where(name => name[0] != '_' && name != "help").Order(), listed.Order());

        // The text is appended to the name as it stands, hence the leading blanks: "go", "go -7 x"
        // and "go 3 99999". That covers no argument, a negative number with a word, and a large
        // number.
        foreach (var argument in new[] { "", " -7 x", " 3 99999" })
        {
            // Kick ends the session, so it is left out of the rounds and tried last by itself.
            foreach (var name in listed.Except(["kick"])) ChatRequests.Admin(s, name + argument);
            Settle(s);
        }
        var closed = false;
        s.ServerClosed += () => closed = true;
        Command(s, "kick", () => closed);
        AssertNothingWentWrong();
    }

    /// <summary>
    /// Coordinates are offsets from the middle of the town. A row with false must stop short of its
    /// goal, one with true must reach it exactly.
    /// </summary>
    [Theory]
    [InlineData(0, 0, -500, 250, false)] // a house
    [InlineData(950, 450, 1400, 650, false)] // the town wall
    [InlineData(50, 700, 130, 1450, true)] // the four gates
    [InlineData(0, -500, 110, -1350, true)]
    [InlineData(600, 0, 1400, -40, true)]
    [InlineData(-750, 85, -1400, 140, true)]
    public void WallsStopAWalkerAndGatesDoNot(int fromX, int fromY, int toX, int toY, bool passes)
    {
        var stop = Ways.Reach(Town.At(fromX, fromY), Town.At(toX, toY));
        Assert.True(passes == (stop == Town.At(toX, toY)), $"he stops at {stop - Town.At(0, 0)}");
        // A way from a point to itself tests the point alone: a walker who was stopped must not be
        // stuck inside the wall.
        Assert.True(Ways.IsClear(stop, stop), "he must be able to walk on from there");
    }

    [Fact]
    public void OneSlidesAlongAWallUnlessOneFacesIt()
    {
        // Walks towards the wall until it stops him, so the slide starts from the very point where
        // a walker would stand.
        var atTheWall = Ways.Reach(Town.At(505, 0), Town.At(505, 235));
        // Straight at the wall, nothing of the step runs along it, so there is no slide.
        Assert.Null(Ways.Slide(atTheWall, atTheWall + new Vector2(0, 250)));
        // Slantwise, the step of (180, 180) must still bring more than 50 along the wall. A null
        // result makes the comparison false and fails as well.
        Assert.True(Ways.Slide(atTheWall, atTheWall + new Vector2(180, 180))?.X > atTheWall.X + 50);
    }

    [Fact]
    public void PlacesAreFreeAndTheFerryStaysAfloat()
    {
        Assert.All(WalkScene.PlaceNames.Select(WalkScene.PlaceOf), at => Assert.True(Ways.IsDry(at) && Ways.IsClear(at, at)));
        var people = Town.Villagers.Select(v => (v.X, v.Y)).Concat(Town.Players.Select(p => (p.X, p.Y)));
        Assert.All(people, at => Assert.True(Ways.IsClear(Town.At(at.X, at.Y), Town.At(at.X, at.Y)), $"{at} is inside something"));
        // Pairs each point of the round with the next, and the last with the first: A, B, C gives
        // AB, BC and CA.
        var legs = VoyageScene.Round.Zip(VoyageScene.Round.Skip(1).Append(VoyageScene.Round[0]));
        // Ten samples a leg, from 0.0 to 0.9. The end of a leg is left out because it is the start
        // of the next.
        Assert.All(legs.SelectMany(leg => Enumerable.Range(0, 10).Select(i => Vector2.Lerp(leg.First, leg.Second, i / 10f))),
            at => Assert.Equal(Geography.SeaLevel - 32, Ways.HeightAt(at.X, at.Y)));
    }

    [Fact]
    public async Task OneWalksRoundCornersToEveryVillagerButNotThroughTheWall()
    {
        var s = await Enter("walker", "阿步");
        // Takes villagers whose two distances together stay under 720: (400, 300) makes 700 and
        // counts, (400, 400) makes 800 and doesn't.
        foreach (var (id, x, y, _) in Town.Villagers.Where(v => Math.Abs(v.X) + Math.Abs(v.Y) < 720))
        {
            // Each walk starts from the same square. The villagers must have appeared again before
            // one can be looked up.
            ChatRequests.Admin(s, "go 广场");
            Settle(s);
            PumpUntil(() => s.World.CountNpcs() > 30, s);
            Settle(s);
            var npc = s.World.All.Values.OfType<NpcObject>().First(n => n.NpcId == id);
            TargetRequests.Select(s, npc.ObjectId, false);
            TargetRequests.Select(s, npc.ObjectId, false);
            // Declared inside the loop, so handlers left over from earlier villagers write to
            // their own variable and can't spoil this round.
            var refused = false;
            s.Chat.SystemMessage += message => refused |= message.Id == (int)Message.CannotSee;
            // Ends on a refusal too, so that a villager out of reach fails at once, with his id
            // and place, instead of by a timeout.
            PumpUntil(() => refused || s.Npc.NpcObjectId == npc.ObjectId, s);
            Assert.False(refused, $"{id} at {x}, {y}");
        }

        var me = s.World.Me!;
        Command(s, "go 0 0", () => me.X == Town.X);
        MoveRequests.MoveTo(s, Town.X + 130, Town.Y + 1450, Town.Z); // past the tavern's corner
        // The full distance as destination means that a way round the corner was found.
        PumpUntil(() => me.DestY == Town.Y + 1450, s);
        Command(s, "go 950 450", () => me.X == Town.X + 950);
        MoveRequests.MoveTo(s, Town.X + 1300, Town.Y + 600, Town.Z);
        PumpUntil(() => me.Moving, s);
        // The goal lies 350 further east, but the wall must cut the way to 80 at most. Moving was
        // awaited first, as the old destination would otherwise be read.
        Assert.InRange(me.DestX - Town.X, 950, 1030);
    }

    [Fact]
    public async Task BuffsEndCooldownsHoldAndTheDeadGetUpWhereTheyLie()
    {
        var s = await Enter("mortal", "阿生");
        var me = s.World.Me!;
        // The speed before the skill is the measure for its effect; refused starts at 0.
        var (speed, refused) = (me.RunSpeed, 0);
        s.Combat.ActionFailed += () => refused++;
        SkillRequests.Use(s, 4, false, false);
        PumpUntil(() => me.RunSpeed > speed, s);
        // The same skill at once again must be turned down because it is still cooling, which
        // shows as exactly one failed action.
        SkillRequests.Use(s, 4, false, false);
        PumpUntil(() => refused == 1, s);

        Command(s, "hurt 50", () => me.CurHp < me.MaxHp);
        // The skill's buff is still there, so the new one makes two. When one runs out, the count
        // falls back to 1, and by then health must have recovered above 60 percent.
        Command(s, "buffs 1", () => s.Skills.Buffs.Count == 2);
        PumpUntil(() => s.Skills.Buffs.Count == 1 && me.CurHp > me.MaxHp * 0.6, s);

        Command(s, "go 900 2400", () => me.Y == Town.Y + 2400);
        PumpUntil(() => me.IsDead, s); // the wolves come by themselves
        Assert.Contains(s.World.All.Values, o => o is NpcObject { NpcId: 2020, Running: true });
        CombatRequests.RestartPoint(s, 5);
        PumpUntil(() => !me.IsDead, s);
        // Gives a late change of place time to arrive, since the next line claims that he got up
        // where he fell.
        Settle(s);
        Assert.Equal(Town.Y + 2400, me.Y);

        Command(s, "go 广场", () => me.Y == Town.Y);
        ChatRequests.Admin(s, "die");
        // Death and question are awaited together, so that the yes below reaches somebody who is
        // dead and is what revives him.
        Command(s, "ask", () => s.Prompt.Confirms.Count == 1 && me.IsDead);
        PromptRequests.Answer(s, s.Prompt.Confirms[0], true);
        PumpUntil(() => !me.IsDead, s);
        AssertNothingWentWrong();
    }

    [Fact]
    public async Task ShotsAreSpentAStepBreaksACastAndTheStanceEnds()
    {
        var s = await Enter("fighter", "阿武");
        var (me, shots, cancelled) = (s.World.Me!, 0, false);
        // Counts a blow once, by its first hit, so the sum can be compared with the shots missing
        // from the bag.
        s.Combat.Attacked += blow => shots += blow.Hits[0].Soulshot ? 1 : 0;
        s.SkillExtra.Canceled += _ => cancelled = true;
        // A gauge with a length shows that the cast is under way. Only then can the step of 20
        // break it off.
        Command(s, "cast 1011", () => s.Prompt.Gauge.MaxMs > 0);
        MoveRequests.MoveTo(s, me.X + 20, me.Y, me.Z);
        PumpUntil(() => cancelled, s);

        ExAutoSoulShot.Request(s, 1835, true);
        Command(s, "spawn 2011", () => s.World.All.Values.Any(IsPrey));
        var prey = s.World.All.Values.First(IsPrey);
        CombatRequests.Attack(s, prey.ObjectId, false);
        // Waits for the fighting stance to end as well, not just for the kill.
        PumpUntil(() => prey.IsDead && !me.InCombat, s);
        Assert.True(shots > 0 && s.World.My.Exp > 0);
        // The character starts with 500 shots, and each charged blow must have used one: 12 such
        // blows would leave 488.
        Assert.Equal(500 - shots, Count(s, 1835));
        AssertNothingWentWrong();

        // The bound on X keeps out others of the same kind that stand further east.
        static bool IsPrey(WorldObject o) => o is NpcObject { NpcId: 2011 } && o.X < Town.X + 300;
    }

    [Fact]
    public async Task GearIsEnchantedImbuedDroppedAndCrystallized()
    {
        var s = await Enter("smith", "阿炼");
        Command(s, "weapon 111 2", () => s.World.Me!.WeaponEnchant == 2);
        // The object id is kept for the whole test: the weapon must bear the same id in the bag,
        // on the ground and after being picked up.
        var id = s.Inventory.FindByItemId(111)!.ObjectId;

        Command(s, "enchant", () => s.EnchantItem.Open);
        EnchantItemRequests.PutTarget(s, id);
        PumpUntil(() => s.EnchantItem.TargetObj == id, s);
        // The support item goes in after the target and before the enchanting; each is confirmed
        // first.
        EnchantItemRequests.PutSupport(s, s.Inventory.FindByItemId(1305)!.ObjectId);
        PumpUntil(() => s.EnchantItem.SupportObj != 0, s);
        EnchantItemRequests.Enchant(s);
        // Here 0 is success: the weapon came in at +2 and is found at +3 below.
        PumpUntil(() => s.EnchantItem.LastResult == 0, s);
        Command(s, "element 1", () => s.Attribute is { EnchantOpen: true, Element: 1 });
        AttributeRequests.Enchant(s, id);
        PumpUntil(() => s.Attribute.LastAdded > 0 && s.World.My.AttackElement == 1, s);

        ItemOpsRequests.Drop(s, id, 1);
        PumpUntil(() => s.Ground.All.ContainsKey(id) && !s.Inventory.Items.ContainsKey(id) && s.World.Me!.WeaponEnchant == 0, s);
        // One touch is enough to pick up a thing from the ground.
        TargetRequests.Select(s, id, false);
        PumpUntil(() => s.Inventory.Items.ContainsKey(id), s);
        // Enchantment and element must survive the drop and the picking up.
        Assert.Equal((3, 1), (s.Inventory.Items[id].Enchant, s.Inventory.Items[id].AttackElement));

        Command(s, "unelement", () => s.Attribute.Removable.Count == 1);
        AttributeRequests.Remove(s, id, 1);
        // A negative attack element means that the weapon has none.
        PumpUntil(() => s.Attribute.LastRemovedElement == 1 && s.Inventory.Items[id].AttackElement < 0, s);
        ItemOpsRequests.Crystallize(s, id, 1);
        PumpUntil(() => Count(s, 740) > 0 && !s.Inventory.Items.ContainsKey(id), s);

        // Exactly two worn items must be in places 13 and 14, whichever of the two pieces is in
        // which.
        Command(s, "wear 1202 521", () => s.Inventory.Items.Values.Count(item => item is { Equipped: true, Location: 13 or 14 }) == 2);
        AssertNothingWentWrong();
    }

    [Fact]
    public async Task ACharacterLearnsIsDyedAndEndsAQuest()
    {
        var s = await Enter("pupil", "阿学");
        Command(s, "learn", () => s.Learn.Open);
        AcquireSkillRequests.Info(s, 3, 2);
        AcquireSkillRequests.Learn(s, 3, 2);
        // The list is asked for after learning so that the new level shows. The shortcut in slot 1
        // has to follow to level 2 as well.
        SkillRequests.RequestList(s);
        PumpUntil(() => s.Learn.InfoSp > 0 && s.Skills.Find(3)!.Level == 2 && s.Shortcuts.Slots[1].Level == 2, s);

        var strength = s.World.My.Str;
        Command(s, "dye", () => s.Henna.List.Count > 1);
        HennaRequests.Info(s, 1);
        // Index 1 of the preview is strength. The preview is checked first and the character's
        // real value only after confirming.
        PumpUntil(() => s.Henna.Detail?.After[1] == strength + 1, s);
        HennaRequests.Confirm(s, 1);
        PumpUntil(() => s.Henna.Worn.Count == 1 && s.World.My.Str == strength + 1, s);
        Command(s, "undye", () => s.Henna.RemoveMode);
        HennaRequests.Info(s, 1);
        // The preview of a removal must lead back to the strength noted before the dye.
        PumpUntil(() => s.Henna.Detail is { Remove: true } detail && detail.After[1] == strength, s);
        HennaRequests.Confirm(s, 1);
        PumpUntil(() => s.Henna.Worn.Count == 0, s);

        // The first use of the command begins the quest; the second, after three kills, ends it.
        Command(s, "quest 19", () => s.Quests.Active.Count == 1 && s.Events.Radar.Count == 1);
        for (var slain = 1; slain <= 3; slain++)
        {
            Command(s, "spawn 2010", () => s.World.All.Values.Any(IsSpawned));
            TargetRequests.Select(s, s.World.All.Values.First(IsSpawned).ObjectId, false);
            // The quest's log must rise by exactly one a kill, so kills that are not counted, or
            // counted twice, leave the wait hanging.
            Command(s, "kill", () => s.QuestExtra.NpcLogs[19][0].Count == slain);
        }
        // The end of the quest brings one item 101, takes away all of 1603 and lifts the character
        // above level 1.
        Command(s, "quest 19", () => s.Quests.Active.Count == 0 && Count(s, 101) == 1 && Count(s, 1603) == 0 && s.World.Me!.Level > 1);

        ChatRequests.Admin(s, "enchant-skill");
        SkillRequests.RequestList(s);
        PumpUntil(() => s.Skills.Find(3)!.Level == 15, s);
        SkillEnchantRequests.Info(s, 3, 15);
        SkillEnchantRequests.Detail(s, 0, 3, 101);
        // Two routes are on offer, starting at 101 and 201. The chance must be known before the
        // attempt.
        PumpUntil(() => s.Skills.Enchant is { Routes: [101, 201], Cur.Chance: > 0 }, s);
        SkillEnchantRequests.Enchant(s, 3, 101);
        SkillRequests.RequestList(s);
        PumpUntil(() => s.Skills.Enchant.LastResult >= 0, s);
        Settle(s);
        // The attempt may fail, and both outcomes are accepted: result 1 must show level 101,
        // anything else must leave the skill at 15.
        Assert.Equal(s.Skills.Enchant.LastResult == 1 ? 101 : 15, s.Skills.Find(3)!.Level);
        AssertNothingWentWrong();

        // The dead are left out, because the body of the last one may still lie there when the
        // next is wanted.
        static bool IsSpawned(WorldObject o) => o is NpcObject { NpcId: 2010, IsDead: false } && Math.Abs(o.Y - Town.Y) < 300;
    }

    [Fact]
    public async Task APetCarriesFightsAndFollowsToABookmark()
    {
        var s = await Enter("keeper", "阿牧");
        Command(s, "pet", () => s.Pet.Pet is { Type: 1, Owner: "阿牧", Level: 15, Soulshots: 1 } && s.PetInv.Items.Count == 2);
        var pet = s.Pet.Pet!.ObjectId;
        // Five of 20 go over, leaving 15, and the pet's two items become three. Taking them back
        // must restore both counts.
        PetInventoryRequests.Give(s, s.Inventory.FindByItemId(1301)!.ObjectId, 5);
        PumpUntil(() => s.PetInv.Items.Count == 3 && Count(s, 1301) == 15, s);
        // Looked up afresh in the pet's inventory, since the pet's object id for the potions
        // needn't be the one from the bag.
        PetInventoryRequests.Take(s, s.PetInv.Items.Values.First(item => item.ItemId == 1301).ObjectId, 5);
        PumpUntil(() => s.PetInv.Items.Count == 2 && Count(s, 1301) == 20, s);

        var bitten = false;
        s.Combat.Attacked += blow => bitten |= blow.AttackerId == pet;
        // The cast serves to give the character a target, which the order to the pet below then
        // relies on.
        Command(s, "cast 1177", () => s.Target.MyTargetId != 0);
        ActionRequests.Use(s, 200, false, false);
        PumpUntil(() => bitten, s);

        Command(s, "bookmarks", () => s.Bookmarks.List.Count == 5);
        var lake = s.Bookmarks.List[^1];
        BookmarkRequests.Teleport(s, lake.Id);
        // Arriving isn't enough: the pet must be in sight at the lake too.
        PumpUntil(() => s.World.Me!.X == lake.X && s.World.All.ContainsKey(pet), s);
        // The summoned creature, type 2, takes the pet's place, so the pet must vanish from the
        // world.
        Command(s, "summon", () => s.Pet.Pet is { Type: 2 } && !s.World.All.ContainsKey(pet));
        ActionRequests.Use(s, 223, false, false);
        PumpUntil(() => s.Pet.Pet is null, s);
        AssertNothingWentWrong();
    }

    [Fact]
    public async Task ShipsDoorsAndTheThroneAnswer()
    {
        var s = await Enter("traveller", "阿游");
        var me = s.World.Me!;
        PumpUntil(() => s.WorldExtra.Statics.Count == 1, s);
        TargetRequests.Select(s, s.WorldExtra.Statics.Keys.Single(), false);
        // Somebody who sits nowhere yields the default value instead of an error, so the wait can
        // start before he sits.
        PumpUntil(() => s.WorldExtra.SittingOn.GetValueOrDefault(me.ObjectId) == Town.Throne.StaticId, s);
        MoveRequests.MoveTo(s, Town.X, Town.Y, Town.Z);
        // The order to walk must make him stand up first.
        PumpUntil(() => !me.Sitting && me.Moving, s);

        Command(s, "door", () => s.WorldExtra.Doors.Values.Count(door => door is { Closed: false, DoorId: Doors.LeftId or Doors.RightId }) == 2);
        Command(s, "ferry", () => s.Vehicles.Passengers.Count == 1 && me.X < Town.X - 5000);
        // The trip began more than 5000 west of the town and ends within 3800 of it, with no
        // passenger left, so the ferry has really carried him.
        PumpUntil(() => s.Vehicles.Passengers.Count == 0 && me.X > Town.X - 3800, s);
        Command(s, "airship", () => s.Vehicles.Teleports.Count > 1 && s.Vehicles.Vehicles.Values.Any(ship => ship.Captain == me.ObjectId));
        // The second player enters when the airship is already manned and has to learn who is
        // aboard without having seen him board.
        var late = await Enter("late", "阿晚");
        PumpUntil(() => late.Vehicles.Passengers.ContainsKey(me.ObjectId), late);
        VehicleRequests.AirTeleport(s, 1);
        PumpUntil(() => s.Vehicles.Passengers.Count == 0 && me.X == (int)WalkScene.PlaceOf("南门外").X, s);

        var home = me.X;
        // The place is noted beforehand: observing must move the character away, and returning
        // must bring him back to the same X.
        Command(s, "observe", () => s.Screen.Observing && me.X != home);
        ScreenRequests.ObserverReturn(s);
        PumpUntil(() => !s.Screen.Observing && me.X == home, s);
        // Whole division drops the minutes: 22:30 is minute 1350, and 1350 / 60 gives 22.
        Command(s, "time 22:30", () => s.Events.Night && s.Map.GameMinute / 60 == 22);
        AssertNothingWentWrong();
    }

    [Fact]
    public async Task TheSecondPasswordAndTheTitleAreKept()
    {
        var s = await Enter("careful", "阿慎");
        Command(s, "password", () => s.LobbyExtra.Pwd2Window == 0);
        LobbyExtraRequests.Pwd2Set(s, 0, "135790", null);
        // A wrong password on purpose. Window 1 with one failure counted shows that the first one
        // was kept and is now asked for.
        LobbyExtraRequests.Pwd2Verify(s, "1");
        PumpUntil(() => s.LobbyExtra is { Pwd2Window: 1, Pwd2Wrong: 1 }, s);
        Command(s, "title", () => s.ItemExtra.NicknameColorItem != 0);
        // The title goes with the item that opened the window, so that item must be known first.
        ItemExtraRequests.ChangeNicknameColor(s, 2, "守灯人", s.ItemExtra.NicknameColorItem);
        PumpUntil(() => s.World.Me!.Title == "守灯人", s);
    }

    [Fact]
    public async Task ACrowdIsTheSameEveryTimeAndKeepsBusy()
    {
        const int Size = 1200;
        var s = await Enter("crowd", "阿众");
        var (appeared, blows, casts) = (new List<(string, int, int, int)>(), 0, 0);
        Settle(s);
        // The highest id before the crowd arrives. Whoever comes later has a higher one, which
        // tells the crowd from the townsfolk.
        var townsfolk = s.World.All.Keys.Max();
        s.World.Appeared += o => { if (o.ObjectId > townsfolk) appeared.Add((o.Name, (o as NpcObject)?.NpcId ?? 0, o.X, o.Y)); };
        s.Combat.Attacked += _ => blows++;
        s.Skills.Cast += _ => casts++;

        // Waits for a round number of blows, since the crowd never reports being finished. About
        // one cast falls to two blows, so 100 blows go with 49 or 50 casts.
        Command(s, $"crowd {Size}", () => blows == 100);
        Assert.InRange(casts, 49, 50);
        var players = s.World.All.Values.OfType<PlayerObject>().Where(o => o.ObjectId > townsfolk).ToArray();
        // A third of the 1200 are players, 400 with as many different names, spread over six
        // races.
        Assert.Equal((Size / 3, 6), (players.DistinctBy(o => o.Name).Count(), players.DistinctBy(o => o.Race).Count()));
        // One in thirty carries an enchanted weapon: 1200 / 30 = 40.
        Assert.Equal(Size / 30, players.Count(o => o.WeaponEnchant > 0));

        var first = appeared.ToHashSet();
        // Emptied before the second crowd, so that the count below starts from zero.
        appeared.Clear();
        Command(s, $"crowd {Size}", () => appeared.Count == Size);
        // The tuples compare by value, so everybody in the second crowd must match somebody in the
        // first in name, kind and place. Object ids are left out, as they differ.
        Assert.Subset(first, appeared.ToHashSet());
        // A crowd of 0 sends everybody away; fewer than 200 objects can only be the town's own.
        Command(s, "crowd 0", () => s.World.All.Count < 200);
        AssertNothingWentWrong();
    }
}
