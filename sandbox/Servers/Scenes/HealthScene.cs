/*
 * Moves the gauges and buffs of creatures over time and on command. Two timers drive it:
 * Regenerate fills the gauges, and WearOff drops buffs whose end has passed. Restore and Bless are
 * the entry points for other code, and BlessAll goes through Bless as well. Gauge changes are
 * broadcast as a status, while buff changes send the owner his list and show the character anew.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>What comes back with time and what wears off: the gauges and the buffs.</summary>
public static class HealthScene
{
    private const int Healer = 1006;

    public static void Register(SceneTable on)
    {
        on.Every(2000, Regenerate);
        on.Every(1000, WearOff);
        on.Entering(p => SendBuffs(p.World, p.Me));
        on.Command("heal", Heal);
        on.Command("hurt", Weaken);
        on.Command("buffs", BlessAll);
        on.Offer(Healer, "帮我治一治", "heal");
        on.Offer(Healer, "给我祝祷", "buffs");
    }

    /// <summary>Three times as fast for whoever sits; monsters only when they are left alone.</summary>
    private static void Regenerate(World world)
    {
        foreach (var who in world.Creatures.Values)
        {
            // The dead stay at their values until something raises them, and a creature with an
            // enemy does not heal during the fight.
            if (who.Dead || who is NpcCreature { Enemy: not null }) continue;
            // The old values are kept to find out below whether anything changed; full gauges
            // cause no broadcast.
            var (before, percent) = ((who.Hp, who.Mp, (who as Character)?.Cp), who.Sitting ? 9 : 3);
            // Integer division would give 0 for small gauges, so at least 1 is added: 3 percent of
            // 250 gives 7, of 20 gives 1. The result stops at the maximum.
            int Up(int value, int most) => Math.Min(most, value + Math.Max(1, most * percent / 100));
            (who.Hp, who.Mp) = (Up(who.Hp, who.MaxHp), Up(who.Mp, who.MaxMp));
            if (who is Character c) c.Cp = Up(c.Cp, c.MaxCp);
            if ((who.Hp, who.Mp, (who as Character)?.Cp) != before) world.Broadcast(who, Packets.Status(who));
        }
    }

    public static void Restore(World world, Creature who, int hp = 0, int mp = 0)
    {
        if (who.Dead) return;
        // Only what fits is gained: a potion of 50 at 90 of 100 gives 10, and the message names
        // 10. A gain of 0 gets no message, though the status still goes out.
        var (gainedHp, gainedMp) = (Math.Min(hp, who.MaxHp - who.Hp), Math.Min(mp, who.MaxMp - who.Mp));
        who.Hp += gainedHp;
        who.Mp += gainedMp;
        world.Broadcast(who, Packets.Status(who));
        if (gainedHp > 0) (who as Character)?.Player?.Tell(Message.HpBack, gainedHp);
        if (gainedMp > 0) (who as Character)?.Player?.Tell(Message.MpBack, gainedMp);
    }

    public static void Bless(World world, Character who, int skill, int level = 1, int seconds = SkillRules.BuffSeconds)
    {
        // A skill is held once, whatever its level: blessing again replaces the old entry and
        // restarts its time instead of adding a second one.
        who.Buffs.RemoveAll(buff => buff.Id == skill);
        who.Buffs.Add((skill, level, world.Now.AddSeconds(seconds)));
        who.Player?.Tell(Message.BuffBegins, Skills.Get(skill));
        SendBuffs(world, who);
        world.Show(who);
    }

    private static void WearOff(World world)
    {
        foreach (var who in world.Creatures.Values.OfType<Character>().Where(c => c.Buffs.Exists(buff => buff.End <= world.Now)))
        {
            // The messages need the ids of the ended buffs, so they go out before the removal.
            foreach (var buff in who.Buffs.Where(buff => buff.End <= world.Now)) who.Player?.Tell(Message.BuffEnds, Skills.Get(buff.Id));
            who.Buffs.RemoveAll(buff => buff.End <= world.Now);
            SendBuffs(world, who);
            world.Show(who);
        }
    }

    /// <summary>85  H count, then D skill, H level, D seconds left</summary>
    private static void SendBuffs(World world, Character who) =>
        who.Player?.Send(Packet.Op(0x85).H(who.Buffs.Count)
            .Each(who.Buffs, (w, buff) => w.D(buff.Id).H(buff.Level).D(Math.Max(0, (int)(buff.End - world.Now).TotalSeconds))));

    private static void Heal(Player p, string text)
    {
        // Getting up comes first, so that the gauges are filled on a living character.
        DeathScene.GetUp(p);
        p.Me.Rest();
        p.World.Broadcast(p.Me, Packets.Status(p.Me));
    }

    private static void Weaken(Player p, string text)
    {
        // Without a number the gauges drop to 30 percent; other values are held between 1 and 100.
        // The share is of the maximum, so this can also raise a gauge that was lower.
        var (me, percent) = (p.Me, Math.Clamp(text.Number() ?? 30, 1, 100));
        if (me.Dead) return;
        (me.Hp, me.Mp, me.Cp) = (me.MaxHp * percent / 100, me.MaxMp * percent / 100, me.MaxCp * percent / 100);
        p.World.Broadcast(me, Packets.Status(me));
    }

    /// <summary>So many blessings, songs and dances; the first ends after 15 seconds, each other a minute after the one before.</summary>
    private static void BlessAll(Player p, string text)
    {
        var blessings = Skills.All.Where(skill => skill is { Use: SkillUse.Strengthen, MagicKind: not 0 }).Take(text.Number() ?? 8);
        // The place counts from 0, giving 15, 75 and 135 seconds for the first three, so they wear
        // off one by one.
        foreach (var (place, skill) in blessings.Index()) Bless(p.World, p.Me, skill.Id, seconds: 15 + place * 60);
    }
}
