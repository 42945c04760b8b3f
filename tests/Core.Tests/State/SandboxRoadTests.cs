/*
 * Drives real client sessions over the network against servers started in the same process. Enter
 * takes an account through the password, character creation and selection until the surroundings
 * are loaded; each test using it then sends requests and calls PumpUntil until the session state
 * shows the answer. Packets change that state while a session is being pumped, so every session a
 * condition looks at has to be passed in. The log and the client list are shared by the helpers
 * and emptied of purpose by Dispose, which closes clients and servers.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.Sandbox.Servers;
using Zq.State;
using Zq.State.Chat;
using Zq.State.Combat;
using Zq.State.Items;
using Zq.State.Lobby;
using Zq.State.Macros;
using Zq.State.Movement;
using Zq.State.Npc;
using Zq.State.Objects;
using Zq.State.Shortcuts;
using Zq.State.Skills;
using Zq.State.Target;

namespace Zq.Core.Tests.State;

/// <summary>A whole session against the stand-in servers: from the password to a fight and out again.</summary>
public sealed partial class SandboxRoadTests : IDisposable
{
    private readonly StandInServers _servers;
    private readonly ConcurrentQueue<string> _log = []; // clients and servers write while it is read
    /// <summary>
    /// Login adds a client before it connects, so Dispose also reaches one whose connection attempt
    /// threw.
    /// </summary>
    private readonly List<GameClient> _clients = [];

    /// <summary>
    /// Field initialisers have run by now, so the queue exists when the servers begin to write to
    /// it.
    /// </summary>
    public SandboxRoadTests() => _servers = StandInServers.Start(log: _log.Enqueue, pace: 10);

    public void Dispose()
    {
        _clients.ForEach(c => c.Dispose());
        _servers.Dispose();
    }

    /// <summary>
    /// Authenticates on the login port, picks server 1 and uses the resulting ticket for the game
    /// connection. The session is wrapped around the client before that connection opens.
    /// </summary>
    private async Task<GameSession> Login(string account)
    {
        using var login = new LoginClient();
        await login.AuthenticateAsync(StandInServers.Host, _servers.LoginPort, account, "secret", default);
        var ticket = await login.SelectServerAsync(1, default);
        var client = new GameClient { Log = _log.Enqueue };
        _clients.Add(client);
        var session = new GameSession(client);
        await client.ConnectAsync(ticket, default);
        return session;
    }

    /// <summary>
    /// Checks the condition, then handles at most one packet per session and round, sleeping
    /// briefly when none had any. Sum visits every session, so a busy one cannot starve another.
    /// </summary>
    private static void PumpUntil(Func<bool> done, params GameSession[] sessions)
    {
        var clock = Stopwatch.StartNew();
        while (!done())
        {
            Assert.True(clock.Elapsed < TimeSpan.FromSeconds(60), "the server did not answer");
            // One packet at a time: what the next one ends has been seen, however fast the world goes.
            if (sessions.Sum(s => s.Net.Pump(1)) == 0) Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Expects an account without characters: the new one is selected by index 0.
    /// </summary>
    private async Task<GameSession> Enter(string account, string name)
    {
        var s = await Login(account);
        var lists = 0;
        // Subscribing after Login loses nothing, because lists are handled in the pump. Comparing
        // with exactly 1 and then 2 works as one packet at a time cannot skip a count.
        s.Lobby.ListChanged += () => lists++;
        PumpUntil(() => lists == 1, s);
        CreateRequests.Create(s, name, 0, 0, 0, 1, 2, 0);
        CreateRequests.RequestList(s);
        PumpUntil(() => lists == 2, s);
        LobbyRequests.SelectCharacter(s, 0);
        // Waiting for the neighbours too lets tests pick an NPC with First straight after Enter.
        PumpUntil(() => s.World.Me is not null && s.World.CountNpcs() > 20 && s.World.CountPlayers() >= Town.Players.Length, s);
        return s;
    }

    [Fact]
    public async Task FromThePasswordToTheWorldAndBack()
    {
        var s = await Enter("road", "阿旅");
        var me = s.World.Me!;
        Assert.Equal(("阿旅", 1, 2, Town.X), (me.Name, me.HairStyle, me.HairColor, me.X));

        MoveRequests.MoveTo(s, me.X + 40, me.Y, me.Z);
        PumpUntil(() => me.Moving && me.DestX == Town.X + 40, s);

        // While the friend enters, only the friend's session is pumped; what the server sends to s
        // waits until the next call that names both.
        var friend = await Enter("friend", "小友");
        PumpUntil(() => s.World.All.ContainsKey(friend.World.Me!.ObjectId), s, friend);

        LobbyExtraRequests.Restart(s);
        PumpUntil(() => s.LobbyExtra.RestartOk && !friend.World.All.ContainsKey(me.ObjectId), s, friend);
        LobbyExtraRequests.Logout(s);
        PumpUntil(() => s.LobbyExtra.LoggedOut, s);
        Assert.DoesNotContain(_log, line => line.StartsWith("还没接的"));
    }

    [Fact]
    public async Task AGuideShowsTheWay()
    {
        var s = await Enter("guest", "阿常");
        var me = s.World.Me!;
        PumpUntil(() => s.Inventory.Loaded && s.Map.HasTime, s);
        var sword = s.Inventory.FindByItemId(1002)!;
        ItemRequests.Use(s, sword.ObjectId);
        PumpUntil(() => me.PaperdollDisplay[7] == 1002 && s.Inventory.Items[sword.ObjectId].Equipped, s);

        var guide = s.World.All.Values.OfType<NpcObject>().First(n => n.NpcId == 1022);
        TargetRequests.Select(s, guide.ObjectId, false);
        PumpUntil(() => s.Target.MyTargetId == guide.ObjectId, s);
        // The first selection makes the guide the target and the second opens the dialogue, so the
        // target must be confirmed in between.
        TargetRequests.Select(s, guide.ObjectId, false);
        PumpUntil(() => s.Npc.NpcObjectId == guide.ObjectId && s.Npc.Html.Contains("bypass -h go"), s);
        NpcRequests.Click(s, "bypass -h go 湖边");
        // Arrival means three things: the new position, the guide left behind, and NPCs of the new
        // place already received.
        PumpUntil(() => me.X == Town.X + 23100 && !s.World.All.ContainsKey(guide.ObjectId) && s.World.CountNpcs() > 0, s);
        Assert.DoesNotContain(_log, line => line.Contains("出错"));
    }

    [Fact]
    public async Task AMonsterIsFoughtUntilItFalls()
    {
        var s = await Enter("hero", "勇者");
        var prey = s.World.All.Values.OfType<NpcObject>().First(n => n.NpcId == Town.Prey[0].Npc);
        var (attacks, died) = (0, 0);
        // Both handlers are attached before the attack is requested, so the first blow is counted.
        s.Combat.Attacked += a => attacks += a.AttackerId == s.World.Me!.ObjectId ? 1 : 0;
        s.Combat.Died += d => died = d.ObjectId;
        // The server's own creatures are changed through its world queue. A prey at X 1000 would
        // put the hero at 1020, and level 40 decides the fight.
        _servers.World.Post(() =>
        {
            var hero = (Character)_servers.World.Creatures[s.World.Me!.ObjectId];
            var there = _servers.World.Creatures[prey.ObjectId];
            (hero.X, hero.Y, hero.Level) = (there.X + 20, there.Y, 40);
        });
        TargetRequests.Select(s, prey.ObjectId, false);
        PumpUntil(() => s.Target.MyTargetId == prey.ObjectId, s);
        CombatRequests.Attack(s, prey.ObjectId, false);
        // Only the latest death is remembered, which suffices because the condition is checked
        // after every round of one packet.
        PumpUntil(() => died == prey.ObjectId, s);
        Assert.True(attacks > 0 && prey.IsDead);
    }

    [Fact]
    public async Task WhatThePlayerOwnsLearnsAndSays()
    {
        var s = await Enter("owner", "阿财");
        PumpUntil(() => s.Inventory.Loaded && s.Skills.Skills.Count > 0 && s.Shortcuts.Slots.Count > 0, s);
        var (money, skill) = (s.Inventory.FindByItemId(InventoryState.AdenaId)!, s.Skills.Find(4)!);
        var before = money.Count;

        ChatRequests.Send(s, "有人吗");
        ShortcutRequests.Register(s, ShortcutType.Skill, 14, skill.Id, skill.Level);
        var macro = new Macro { Name = "快跑" };
        // The lookup returns the known skill id for whatever name it is given, so the macro does
        // not depend on a skill name table.
        macro.Cmds.AddRange(MacroText.ParseAll("/useskill 疾走\n/delay 2", _ => skill.Id));
        Assert.Null(MacroRequests.Save(s, macro));
        NpcRequests.Click(s, "bypass -h quest 1");
        ItemOpsRequests.Drop(s, money.ObjectId, 10);
        // The answers are awaited together, so their order does not matter. The money must be
        // exactly 10 below the amount noted before the drop.
        PumpUntil(() => s.Chat.Lines.Exists(l => l is { Name: "阿财", Text: "有人吗" }) && s.Shortcuts.Slots.ContainsKey(14)
            && s.Quests.Active.Count == 1 && s.Ground.All.Values.Any(i => i.DropperId == s.World.Me!.ObjectId) && s.Inventory.Adena == before - 10, s);
        Assert.Equal([(MacroType.Skill, 4), (MacroType.Delay, 2)], s.Macros.List.Single(m => m.Name == "快跑").Cmds.Select(c => (c.Type, c.D1)));

        SkillRequests.Use(s, skill.Id, false, false);
        PumpUntil(() => s.Skills.Buffs.Count == 1, s);
        Assert.True(s.Skills.CooldownLeft(skill.Id) > 20 && s.Prompt.Gauge.MaxMs == 1000);
        Assert.DoesNotContain(_log, line => line.Contains("出错"));
    }

    [Fact]
    public async Task AForgedTicketIsRefused()
    {
        // Skips the login server: the ticket carries just an account and an address. The refusal
        // therefore comes as a packet that sets the reason, not as an exception from ConnectAsync.
        var client = new GameClient();
        _clients.Add(client);
        var s = new GameSession(client);
        await client.ConnectAsync(new LoginTicket
        {
            Account = "road", Server = new ServerEntry { Ip = StandInServers.Host, Port = _servers.GamePort },
        }, default);
        PumpUntil(() => s.LobbyExtra.LoginFailReason == 2, s);
    }
}
