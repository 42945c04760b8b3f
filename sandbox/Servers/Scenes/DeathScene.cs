/*
 * Carries a creature through its fall and what follows. Fall marks it dead and shows it; for an
 * npc without an owner it then credits the player behind the blow and sets the timers that take
 * the body away and bring it back. The credit leads to Reward, registered here for slayings, which
 * pays through Gain and BagScene. A dead player stays down until packet 7D calls GetUp.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Who falls, what is gained by it, and the ways back.</summary>
public static class DeathScene
{
    private const int LiesMs = 5000, ReturnsMs = 15_000;
    private const int Fireworks = 2306, Victory = 3;
    private const int VitalityPerKill = 60;

    /// <summary>By the client's number: village, hideout, castle, fortress, siege camp. Any other is the spot itself.</summary>
    private static readonly string[] WaysBack = ["广场", "鹿隐村", "山口", "灯塔", "南门外"];

    private static readonly int[] Loot = [1301, 1502, 1501, 730];

    public static void Register(SceneTable on)
    {
        // A number outside the list, negative ones too, gives null, and GetUp then raises him
        // where he lies.
        on.Packet("7D", (p, r) => GetUp(p, WaysBack.ElementAtOrDefault(r.ReadD())));
        on.Command("die", (p, text) => Fall(p.World, p.Me, by: null));
        on.Command("kill", Kill);
        on.Command("level", SetLevel);
        on.Slaying(Reward);
        on.Entering(p => { if (p.Me.Dead) p.Send(Death(p.Me, everyWay: false)); });
    }

    /// <summary>Whoever falls by nobody's hand is offered every way back.</summary>
    public static void Fall(World world, Creature who, Creature? by)
    {
        // Without this, a second blow on a body would pay the reward and set the timers again.
        if (who.Dead) return;
        if (who is Character character) CastScene.Cancel(world, character);
        world.Halt(who, told: true);
        world.Sit(who, false);
        (who.Dead, who.Hp, who.Enemy, who.StanceEnds) = (true, 0, null, null);
        world.Broadcast(who, Packets.Status(who));
        world.Broadcast(who, Death(who, everyWay: by is null));
        (who as Character)?.Player?.Tell(Message.Fallen);
        // Players and npcs with an owner stop here: no reward, and no timer to remove them.
        if (who is not NpcCreature { Owner: null } npc) return;

        // The kill of an owned npc counts for its owner; with no player behind the blow, nobody is
        // paid.
        if ((by as Character ?? (by as NpcCreature)?.Owner)?.Player is { } slayer) world.Scenes.Slain(slayer, npc);
        world.After(LiesMs, () => world.Remove(npc));
        // Both waits run from the fall, so the npc is gone for 10 seconds in between.
        if (!npc.Extra) world.After(ReturnsMs, () => world.Revive(npc));
    }

    /// <summary>00  D who, D x 7 flags: village, hideout, castle, siege camp, sweepable, on the spot, fortress</summary>
    private static PacketWriter Death(Creature who, bool everyWay)
    {
        // A player slain by somebody gets 1 0 0 0 0 1 0, one who falls by nobody's hand 1 1 1 1 0
        // 1 1, and an npc only zeros.
        var (usual, rare) = (who is Character ? 1 : 0, who is Character && everyWay ? 1 : 0);
        return Packet.Op(0x00).D(who.ObjectId).D(usual).D(rare).D(rare).D(rare).D(0).D(usual).D(rare);
    }

    /// <summary>01  D who; without a place he gets up where he lies</summary>
    public static void GetUp(Player p, string? place = null)
    {
        var me = p.Me;
        if (!me.Dead) return;
        me.Dead = false;
        me.Rest();
        p.World.Broadcast(me, Packet.Op(0x01).D(me.ObjectId));
        p.World.Broadcast(me, Packets.Status(me));
        if (place is null) p.Tell(Message.Raised);
        else WalkScene.GoTo(p, place);
    }

    private static void Kill(Player p, string text)
    {
        if (p.World.Creatures.GetValueOrDefault(p.Me.TargetId) is NpcCreature { IsMonster: true } prey) Fall(p.World, prey, p.Me);
        else p.Tell(Message.WrongTarget);
    }

    private static void SetLevel(Player p, string text)
    {
        p.Me.BeAt(Math.Clamp(text.Number() ?? p.Me.Level + 1, 1, Character.HighestLevel));
        p.Me.Sp += p.Me.Level * 500;
        p.World.Show(p.Me);
        Celebrate(p);
    }

    private static void Reward(Player p, NpcCreature prey)
    {
        SupplyScene.SetVitality(p, p.Me.Vitality - VitalityPerKill);
        // At level 20 a monster gives 1000 exp and a boss 12000; either gives 200 sp and 240 to
        // 249 money.
        Gain(p, prey.Level * (prey.Row.Kind == NpcKind.Boss ? 600 : 50), prey.Level * 10);
        BagScene.Drop(p.World, prey, new Item(Catalog.Item(Catalog.Money), prey.Level * 12 + p.World.Random.Next(10)), prey.At);
        if (p.World.Random.Next(2) == 0) BagScene.Drop(p.World, prey, new Item(Catalog.Item(Loot[p.World.Random.Next(Loot.Length)])), prey.At);
    }

    public static void Gain(Player p, int exp, int sp)
    {
        var (me, before) = (p.Me, p.Me.Level);
        me.Exp += exp;
        me.Sp += sp;
        me.Grow();
        p.Tell(Message.Experience, exp, sp);
        // A dead player can still gain a level, but his rest waits for GetUp.
        if (me.Level > before && !me.Dead) me.Rest();
        p.World.Show(me);
        if (me.Level > before) Celebrate(p);
    }

    private static void Celebrate(Player p)
    {
        p.Tell(Message.NewLevel, p.Me.Level);
        p.Proclaim($"升到了 {p.Me.Level} 级！", size: 3);
        CastScene.Flash(p.World, p.Me, Fireworks);
        if (!p.Me.Moving) p.World.Broadcast(p.Me, Packet.Op(0x27).D(p.Me.ObjectId).D(Victory));
    }
}
