using Zq.Net.Wire;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>Blows, skills, death and the way back.</summary>
public static class FightScene
{
    private const int Reach = 40;
    private static readonly TimeSpan BlowTime = TimeSpan.FromMilliseconds(1400);

    public static void Register(SceneTable on)
    {
        on.Packet("01", (p, r) => { if (p.World.Creatures.TryGetValue(r.ReadD(), out var target)) Attack(p, target); });
        on.Packet("39", (p, r) => { var skill = r.ReadD(); if (!p.World.Scenes.Cast(p, skill)) Cast(p, skill); });
        on.Packet("7D", (p, r) => GetUp(p));
    }

    public static void Attack(Player p, Creature target)
    {
        if (p.Me.Dead || target.Dead || target == p.Me || target is not NpcCreature { IsMonster: true })
        {
            p.Send(Packet.Op(0x1F));
            return;
        }
        p.Me.Sitting = false;
        Engage(p.World, p.Me, target);
    }

    private static void Engage(World world, Creature who, Creature enemy)
    {
        if (who.Enemy == enemy) return;
        if (who.Enemy is null) world.Broadcast(who, Packet.Op(0x25).D(who.ObjectId));
        who.Enemy = enemy;
        who.TargetId = enemy.ObjectId;
        who.Running = true;
    }

    private static void Disengage(World world, Creature who)
    {
        who.Enemy = null;
        world.Broadcast(who, Packet.Op(0x26).D(who.ObjectId));
    }

    /// <summary>Everybody who fights goes up to the enemy or strikes when it is time.</summary>
    public static void Advance(World world)
    {
        foreach (var who in world.Creatures.Values.ToArray())
        {
            if (who.Enemy is not { } enemy || who.Dead || who.NextBlow > world.Now) continue;
            who.NextBlow = world.Now + BlowTime;
            if (enemy.Dead || !world.Creatures.ContainsKey(enemy.ObjectId) || who.DistanceTo(enemy) > 2000) Disengage(world, who);
            else world.Approach(who, enemy, Reach, () => Strike(world, who, enemy));
        }
    }

    /// <summary>33  D attacker, first hit (D target, D damage, C flags), D x 3 attacker, H further hits, D x 3 target</summary>
    private static void Strike(World world, Creature who, Creature enemy)
    {
        var luck = world.Random.Next(10);
        var damage = luck == 0 ? 0 : (Power(who) + world.Random.Next(6)) * (luck == 9 ? 2 : 1);
        world.Broadcast(who, Packet.Op(0x33).D(who.ObjectId).D(enemy.ObjectId).D(damage).C(luck switch { 0 => 0x80, 9 => 0x20, _ => 0 })
            .D((int)who.X).D((int)who.Y).D(who.Z).H(0).D((int)enemy.X).D((int)enemy.Y).D(enemy.Z));
        world.After(500, () => Hurt(world, who, enemy, damage));
    }

    private static int Power(Creature who) => who is Character c ? 8 + c.Level * 2 + (c.Worn(5)?.Kind.Power ?? 0) / 2 : 3 + who.Level;

    private static void Hurt(World world, Creature by, Creature who, int damage)
    {
        if (who.Dead) return;
        who.Hp = Math.Max(0, who.Hp - damage);
        world.Broadcast(who, Packets.Status(who));
        if (who.Hp == 0) Fall(world, by, who);
        else if (who is NpcCreature { Enemy: null }) Engage(world, who, by);
    }

    /// <summary>00  D who, D x 7 flags: village, hideout, castle, siege camp, sweepable, on the spot, fortress</summary>
    private static void Fall(World world, Creature by, Creature who)
    {
        (who.Dead, who.Moving, who.Enemy, who.OnArrival) = (true, false, null, null);
        var own = who is Character ? 1 : 0;
        world.Broadcast(who, Packet.Op(0x00).D(who.ObjectId).D(own).D(0).D(0).D(0).D(0).D(own).D(0));
        if (by.Enemy == who) Disengage(world, by);
        if (who is not NpcCreature npc) return;

        if (by is Character { Player: { } player } hero) Reward(player, hero, npc);
        world.After(5000, () => world.Remove(npc));
        world.After(15000, () => world.Revive(npc));
    }

    private static void Reward(Player player, Character hero, NpcCreature npc)
    {
        hero.Exp += npc.Level * 40;
        hero.Sp += npc.Level * 3;
        hero.Grow();
        player.Send(Packets.UserInfo(hero));
        BagScene.Drop(player.World, npc, Catalog.Money, npc.Level * 12);
        if (player.World.Random.Next(2) == 0) BagScene.Drop(player.World, npc, 1502, 1);
    }

    /// <summary>7D  D where to</summary>
    private static void GetUp(Player p)
    {
        var me = p.Me;
        if (!me.Dead) return;
        me.Dead = false;
        me.Hp = me.MaxHp;
        p.World.Broadcast(p.Me, Packet.Op(0x01).D(me.ObjectId));
        p.World.Broadcast(p.Me, Packets.Status(me));
        WalkScene.Teleport(p.World, me, Town.X, Town.Y);
    }

    private static void Cast(Player p, int id)
    {
        var me = p.Me;
        var skill = Catalog.Skill(id);
        var target = skill?.Use == SkillUse.Strike ? p.World.Creatures.GetValueOrDefault(me.TargetId) : me;
        if (skill is null or { Use: SkillUse.Passive } || !me.Skills.Contains(id) || me.Dead || me.Mp < skill.Mp || target is null or { Dead: true } || (skill.Use == SkillUse.Strike && target is not NpcCreature { IsMonster: true }))
        {
            p.Send(Packet.Op(0x1F));
            return;
        }
        p.World.Approach(me, target, Math.Max(Reach, skill.Range), () => Begin(p, skill, target));
    }

    /// <summary>48  D caster, D target, D skill, D level, D hit ms, D reuse ms, D x 3 caster, H 0, H 0, D x 3 target</summary>
    private static void Begin(Player p, SkillKind skill, Creature target)
    {
        var me = p.Me;
        me.Mp -= skill.Mp;
        p.World.Broadcast(p.Me, Packet.Op(0x48).D(me.ObjectId).D(target.ObjectId).D(skill.Id).D(1).D(skill.HitMs).D(skill.ReuseMs)
            .D((int)me.X).D((int)me.Y).D(me.Z).H(0).H(0).D((int)target.X).D((int)target.Y).D(target.Z));
        p.Send(Packet.Op(0x6B).D(me.ObjectId).D(0).D(skill.HitMs).D(skill.HitMs));
        p.Send(Packets.Status(me));
        p.World.After(skill.HitMs, () => Land(p, me, skill, target));
    }

    private static void Land(Player p, Character me, SkillKind skill, Creature target)
    {
        if (p.Selected != me || me.Dead) return;
        p.World.Broadcast(p.Me, Packet.Op(0x54).D(me.ObjectId).D(skill.Id).D(1).D(1).D(target.ObjectId));
        switch (skill.Use)
        {
            case SkillUse.Strike:
                Hurt(p.World, me, target, skill.Power + me.Level * 2);
                break;
            case SkillUse.Heal:
                target.Hp = Math.Min(target.MaxHp, target.Hp + skill.Power);
                p.World.Broadcast(p.Me, Packets.Status(target));
                break;
            case SkillUse.Buff:
                var now = p.World.Now;
                me.Buffs.RemoveAll(b => b.Id == skill.Id || b.End < now);
                me.Buffs.Add((skill.Id, 1, now.AddSeconds(skill.Power)));
                p.Send(Packet.Op(0x85).H(me.Buffs.Count).Each(me.Buffs, (w, b) => w.D(b.Id).H(b.Level).D((int)(b.End - now).TotalSeconds)));
                break;
        }
    }
}
