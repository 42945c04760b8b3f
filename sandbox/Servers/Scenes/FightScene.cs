/*
 * Drives fights by the Enemy, NextBlow and StanceEnds kept on each creature. Attack, Prowl and
 * Hurt start a fight through Engage, which sets Enemy. Advance then runs at every world step,
 * brings the fighter into range and lets Strike work out the blow. Strike shows the blow at once
 * but leaves its effect to Land, a moment later, which passes it to Hurt. Hurt takes off the
 * damage and either hands over to DeathScene or makes an idle creature fight back.
 */
using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Who goes for whom, and their blows.</summary>
public static class FightScene
{
    public const int ArmsLength = 40;

    private const int BowShot = 500, Scent = 250, Leash = 1200;
    private const int BlowMs = 1400, LandsMs = 500, ChaseMs = 500, StanceMs = 5000;
    private const int WithShot = 0x10, Critical = 0x20, Blocked = 0x40, Missed = 0x80;
    private const int ShieldSlot = 7;

    /// <summary>With this defence a blow does its whole damage, with twice as much half of it.</summary>
    private const int PlainDefence = 70;

    public static void Register(SceneTable on)
    {
        // An unknown object id becomes null, which Attack refuses like any other bad target.
        on.Packet("01", (p, r) => Attack(p, p.World.Creatures.GetValueOrDefault(r.ReadD())));
        on.Every(World.StepMs, Advance);
        on.Every(1000, Prowl);
    }

    public static void Attack(Player p, Creature? target)
    {
        if (target is not NpcCreature { IsMonster: true, Dead: false }) p.Refuse(Message.CannotAttack);
        else if (p.Me.Enemy != target && WalkScene.SetOut(p)) Engage(p.World, p.Me, target);
    }

    /// <summary>
    /// For a player, setting Enemy is all that happens here, and Advance does the rest. An NPC also
    /// starts to run, and the change is broadcast.
    /// </summary>
    public static void Engage(World world, Creature who, Creature enemy)
    {
        who.Enemy = enemy;
        if (who is not NpcCreature npc) return;
        world.Run(npc, true);
        world.Broadcast(npc, Packet.Op(0x23).D(npc.ObjectId).D(enemy.ObjectId).At(npc).D(0));
        if (npc.Row.Kind == NpcKind.Boss) world.Broadcast(npc, Messages.Speech(npc, line: 106, enemy.Name));
    }

    /// <summary>25  takes up the stance, or keeps it a while longer</summary>
    private static void Brace(World world, Creature who)
    {
        // The packet goes out only when the stance begins; later blows just move its end. As 5000
        // ms is longer than the usual 1400 ms between blows, it lasts through a steady fight.
        if (who.StanceEnds is null) world.Broadcast(who, Packet.Op(0x25).D(who.ObjectId));
        who.StanceEnds = world.Now.AddMilliseconds(StanceMs);
    }

    /// <summary>Everybody who fights goes up to the enemy or strikes when it is time. 26  leaves the stance</summary>
    private static void Advance(World world)
    {
        foreach (var who in world.Creatures.Values)
        {
            // A creature without a stance has null here, and a comparison with null is false.
            if (who.StanceEnds <= world.Now)
            {
                who.StanceEnds = null;
                world.Broadcast(who, Packet.Op(0x26).D(who.ObjectId));
            }
            // A character who is casting keeps the enemy and goes on fighting once the cast is
            // over.
            if (who.Enemy is not { } enemy || who.NextBlow > world.Now || who is Character { Casting: not null }) continue;
            // Limits the chase to one new approach every 500 ms. Strike replaces this with the
            // longer wait for the next blow.
            who.NextBlow = world.Now.AddMilliseconds(ChaseMs);
            if (enemy.Dead || !world.Holds(enemy) || who.DistanceTo(enemy) > 2 * Leash || HasStrayed(who)) LeaveOff(world, who);
            else world.Approach(who, enemy, RangeOf(who), () => Strike(world, who, enemy));
        }
    }

    /// <summary>
    /// Bows and crossbows reach 500 whatever the sizes. Otherwise the bulk of both is added: a
    /// person against a monster of radius 35 reaches 40 + 0 + (45 - 20) = 65. The bulk is that of
    /// who.Enemy, so Enemy must already be set.
    /// </summary>
    private static int RangeOf(Creature who) =>
        who is Character { Weapon.Kind.Row.Kind: ItemKind.Bow or ItemKind.Crossbow } ? BowShot : ArmsLength + Bulk(who) + Bulk(who.Enemy);

    /// <summary>How much farther than a person it reaches out from its middle.</summary>
    private static int Bulk(Creature? who) => who is NpcCreature npc ? Math.Max(0, (int)(npc.Stature.Radius * 1.3f) - 20) : 0;

    private static bool HasStrayed(Creature who) =>
        who is NpcCreature { IsMonster: true } npc && Vector2.Distance(npc.At, new(npc.HomeX, npc.HomeY)) > npc.Stray + Leash;

    /// <summary>A monster walks back as far as it can.</summary>
    private static void LeaveOff(World world, Creature who)
    {
        // A player only loses the enemy; the way home below is for monsters.
        who.Enemy = null;
        if (who is not NpcCreature { IsMonster: true } npc) return;
        var home = Ways.Reach(npc.At, new(npc.HomeX, npc.HomeY));
        world.Run(npc, false);
        world.Walk(npc, home.X, home.Y);
    }

    /// <summary>Fierce monsters go for a player who comes near, unless he is far above them or stands where travellers arrive.</summary>
    private static void Prowl(World world)
    {
        foreach (var me in world.Players.Select(p => p.Me).Where(me => me is { Dead: false, Aboard: null } && !WalkScene.IsSheltered(me.At)))
        {
            // A monster of level 5 goes for players up to level 14. Strayed ones are left out, as
            // Advance would make them give up again at once. The search runs afresh for each
            // player, so a monster engaged a moment ago no longer counts as free.
            var hunter = world.Creatures.Values.FirstOrDefault(c =>
                c is NpcCreature { Fierce: true, Dead: false, Enemy: null } && c.Level + 10 > me.Level && c.DistanceTo(me) < Scent && !HasStrayed(c));
            if (hunter is not null) Engage(world, hunter, me);
        }
    }

    private static void Strike(World world, Creature who, Creature enemy)
    {
        // The enemy may have changed, died or moved during the approach. The extra 100 forgives a
        // little movement, and after a return here Advance tries again at the chase pace.
        if (who.Enemy != enemy || enemy.Dead || who.DistanceTo(enemy) > RangeOf(who) + 100) return; // it has run on
        var pace = (who as Character)?.AttackSpeed ?? 1;
        // Attack speed shortens both the wait and the moment of landing: at 1.25 they are 1120 and
        // 400 ms.
        who.NextBlow = world.Now.AddMilliseconds(BlowMs / pace);
        who.FaceTo(enemy.X, enemy.Y);
        Brace(world, who);

        // A single roll of ten decides, so a blow is never both missed and critical. A 1 without a
        // shield on the enemy is an ordinary blow.
        var flags = world.Random.Next(10) switch
        {
            0 => Missed,
            1 when enemy is Character guarded && guarded.Worn(ShieldSlot) is not null => Blocked,
            9 => Critical,
            _ => 0,
        };
        // Comes after the roll and does not look at it, so a shot is spent on a missed or blocked
        // blow too.
        if (who is Character { Player: { } player } && ShotScene.Spend(player, ItemKind.SoulShot)) flags |= WithShot;
        var damage = (flags & (Missed | Blocked)) != 0 ? 0 : PowerOf(who) + world.Random.Next(4);
        // Rounds up, so a blow that does anything still does at least 1: 10 against a defence of
        // 140 gives (700 + 139) / 140 = 5. No damage stays 0.
        if (enemy is Character armoured) damage = (damage * PlainDefence + armoured.Defence - 1) / armoured.Defence;
        if ((flags & Critical) != 0) damage *= 2;
        // Doubles on top of a critical, which makes four times the damage.
        if ((flags & WithShot) != 0) damage *= 2;

        world.Broadcast(who, Packets.Blow(who, enemy, damage, flags));
        // The damage is settled already and goes along unchanged, so what lands matches what the
        // Blow packet showed.
        world.After((int)(LandsMs / pace), () => Land(world, who, enemy, damage, flags));
    }

    /// <summary>
    /// A character with power 20 gives 14 and a monster of level 5 gives 8, before the 0 to 3 that
    /// Strike adds.
    /// </summary>
    private static int PowerOf(Creature who) => who is Character c ? 4 + c.Power / 2 : 3 + who.Level;

    private static void Land(World world, Creature who, Creature enemy, int damage, int flags)
    {
        var (striker, struck) = ((who as Character)?.Player, (enemy as Character)?.Player);
        if ((flags & Critical) != 0) striker?.Tell(Message.Critical);
        if ((flags & Blocked) != 0) struck?.Tell(Message.Blocked);
        if ((flags & Missed) != 0)
        {
            striker?.Tell(Message.Missed);
            struck?.Tell(Message.Dodged, who);
        }
        // Called for misses and blocks as well, because even those provoke a monster.
        Hurt(world, who, enemy, damage);
    }

    /// <summary>Also with no damage a monster turns on whoever did it.</summary>
    public static void Hurt(World world, Creature by, Creature who, int damage)
    {
        // The target may have died or left the world between the blow and its landing.
        if (who.Dead || !world.Holds(who)) return;
        if (damage > 0)
        {
            (by as Character)?.Player?.Tell(Message.Dealt, who, damage);
            (by as NpcCreature)?.Owner?.Player?.Tell(Message.DealtBy, by, who, damage);
            (who as Character)?.Player?.Tell(Message.Taken, by, damage);
        }
        // For characters Cp takes up to a third of the damage: of 30 it takes 10, but only 4 if no
        // more is left, and then Hp loses 26.
        var shielded = who is Character c ? Math.Min(c.Cp, damage / 3) : 0;
        if (who is Character hurt) hurt.Cp -= shielded;
        who.Hp = Math.Max(0, who.Hp - damage + shielded);
        world.Broadcast(who, Packets.Status(who));
        if (who.Hp == 0)
        {
            DeathScene.Fall(world, who, by);
            // Stops here so that the dead neither stand up nor strike back.
            return;
        }
        if (who is Character { StoreType: 0 }) world.Sit(who, false);
        // A character with nothing targeted gets the attacker as target, but Enemy is not set, so
        // players do not strike back by themselves.
        if (who is Character { TargetId: 0, Player: { } player }) TalkScene.Target(player, by);
        // One that already has an enemy keeps it, whoever else hits it.
        if (who is NpcCreature { Enemy: null, Tame: false }) Engage(world, who, by);
    }
}
