/*
 * Takes a skill from the request to its effect. Use checks a request and walks the player into
 * range, Pay takes the MP and starts the cooldown, Begin shows the cast and sets a timer, and
 * GoOff picks the targets and applies the effect. The character's Casting field holds the running
 * Cast, and the timer acts only if that same object is still there, which is how Cancel stops it.
 * Demonstrate and BreakOff enter at Begin, so they cost no MP and set no cooldown. Mime and Flash
 * send only the look and leave Casting alone.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>One use of a skill, from its beginning until it goes off.</summary>
public sealed class Cast(Skill skill, int level, Creature target)
{
    public Skill Skill => skill;
    public int Level => level;
    public Creature Target => target;

    /// <summary>Takes the place of what the skill does otherwise.</summary>
    public Action? Instead { get; init; }
}

/// <summary>Skills are cast, go off or are broken off, and then have to rest.</summary>
public static class CastScene
{
    /// <summary>
    /// Splash is the radius around the target for wide skills, Scarecrow the id given to Npcs.Get,
    /// and Leap the id of the skill that moves its caster before it hits.
    /// </summary>
    private const int Splash = 200, Scarecrow = 2012, Leap = 23;

    /// <summary>The client's clock and the world's steps differ by this much.</summary>
    private const int SlackMs = 200;

    public static void Register(SceneTable on)
    {
        on.Packet("39", (p, r) => Use(p, r.ReadD()));
        on.Command("cast", (p, text) => Demonstrate(p, p.Me, text));
        on.Command("cast-other", (p, text) => Demonstrate(p, p.World.Creatures.GetValueOrDefault(p.Me.TargetId) ?? p.Companion(), text));
        on.Command("cancel", BreakOff);
        on.Command("cooldowns", Exhaust);
        on.Entering(SendCooldowns);
    }

    /// <summary>
    /// The checks run from cheapest to most binding: SetOut comes last, so a refused request never
    /// reaches it. Another scene may claim the skill first through Scenes.Cast, and then none of
    /// the rules here apply.
    /// </summary>
    private static void Use(Player p, int id)
    {
        var me = p.Me;
        if (p.World.Scenes.Cast(p, id)) return;
        if (!me.Skills.TryGetValue(id, out var level) || Skills.Get(id) is not { Passive: false } skill || me.Casting is not null)
        {
            p.Send(Packet.Op(0x1F));
            return;
        }
        // A skill without an entry yields the default date, far in the past, so the wait is
        // negative and passes. With 1300 ms left the player is refused and told 2 seconds; with
        // 150 ms left the cast is let through, being within SlackMs.
        var wait = (me.Cooldowns.GetValueOrDefault(id) - p.World.Now).TotalMilliseconds;
        if (wait > SlackMs) p.Refuse(Message.ReadyIn, skill, (int)Math.Ceiling(wait / 1000));
        else if (me.Mp < skill.MpAt(level)) p.Refuse(Message.NoMp);
        else if (TargetOf(p, skill) is not { } target) p.Refuse(Message.WrongTarget);
        else if (WalkScene.SetOut(p))
            p.World.Approach(me, target, Math.Max(FightScene.ArmsLength, skill.Range), () => Pay(p, new Cast(skill, level, target)));
    }

    /// <summary>What harms needs a living monster; what helps goes to the player who is the target, else to the caster.</summary>
    private static Creature? TargetOf(Player p, Skill skill)
    {
        // An id that matches no creature gives null: a harmful skill then has no target, while a
        // helpful one falls back to the caster. A helpful skill with range 0 also lands on the
        // caster, whoever is selected.
        var target = p.World.Creatures.GetValueOrDefault(p.Me.TargetId);
        if (skill.Rule().Hostile) return target is NpcCreature { IsMonster: true, Dead: false } ? target : null;
        return target is Character { Dead: false } && skill.Range > 0 ? target : p.Me;
    }

    /// <summary>
    /// Called once Approach has brought the player into range, so a walk that never arrives costs
    /// nothing. MP is not checked again here, hence the floor at 0. The cooldown counts from the
    /// start of the cast, and Cancel gives back neither it nor the MP.
    /// </summary>
    private static void Pay(Player p, Cast cast)
    {
        var (me, rule) = (p.Me, cast.Skill.Rule());
        me.Mp = Math.Max(0, me.Mp - cast.Skill.MpAt(cast.Level));
        me.Cooldowns[cast.Skill.Id] = p.World.Now.AddMilliseconds(rule.ReuseMs);
        p.Send(Packets.Status(me));
        Begin(p, cast, rule.ReuseMs);
    }

    /// <summary>6B  the bar: D who, D colour, D ms to run, D ms in all</summary>
    public static void Begin(Player p, Cast cast, int reuseMs = 0)
    {
        var (world, me, rule) = (p.World, p.Me, cast.Skill.Rule());
        world.Halt(me, told: rule.HitMs > 0);
        if (cast.Target != me) me.FaceTo(cast.Target.X, cast.Target.Y);
        // Only a Strike spends a shot, since the && stops before Spend for other effects. It is
        // spent at the beginning and the result is carried to GoOff, so a cast that is broken off
        // does not return it.
        var boosted = rule.Effect == SkillEffect.Strike && ShotScene.Spend(p, cast.Skill.MagicKind == 1 ? ItemKind.SpiritShot : ItemKind.SoulShot);
        me.Casting = cast;
        world.Broadcast(me, Packets.CastBegins(me, cast.Target, cast.Skill.Id, cast.Level, rule.HitMs, reuseMs));
        if (rule.HitMs > 0) p.Send(Packet.Op(0x6B).D(me.ObjectId).D(0).D(rule.HitMs).D(rule.HitMs));
        p.Tell(Message.Used, cast.Skill);
        // Cast has no equality of its own, so this compares objects. If the cast was cancelled, or
        // the same skill was begun anew, the old timer finds a different value and does nothing.
        world.After(rule.HitMs, () => { if (me.Casting == cast) GoOff(p, cast, boosted); });
    }

    private static void GoOff(Player p, Cast cast, bool boosted)
    {
        var (world, me, skill) = (p.World, p.Me, cast.Skill);
        // Cleared before any effect runs; done afterwards, it would wipe out a cast that the
        // effect itself had started.
        me.Casting = null;
        // Distance is measured from where the target stands now, not where it stood when the cast
        // began. The result is an array, so the loop below is not disturbed if a hit changes the
        // world's creatures.
        Creature[] targets = SkillRules.Wide.Contains(skill.Id)
            ? [.. world.Creatures.Values.Where(c => c is NpcCreature { IsMonster: true, Dead: false } && c.DistanceTo(cast.Target) < Splash)]
            : [cast.Target];
        world.Broadcast(me, Packets.CastGoesOff(me, skill.Id, cast.Level, targets));
        // The first taker wins: the cast's own Instead, then a scene that claims the skill, and
        // only then the effect from the skill's rule.
        if (cast.Instead is { } instead) instead();
        else if (!world.Scenes.Affect(p, skill.Id))
            foreach (var target in targets) Affect(p, cast, target, boosted);
    }

    /// <summary>
    /// Runs once for each target. An effect without a case here, or a Buff on something that is no
    /// Character, changes nothing.
    /// </summary>
    private static void Affect(Player p, Cast cast, Creature target, bool boosted)
    {
        var (world, me, skill) = (p.World, p.Me, cast.Skill);
        switch (skill.Rule().Effect)
        {
            case SkillEffect.Strike:
                if (skill.Id == Leap) Jump(world, me, target);
                // Twice the caster's level is added before doubling: power 100 at level 20 gives
                // 140, or 280 with a shot.
                FightScene.Hurt(world, me, target, (skill.PowerAt(cast.Level) + me.Level * 2) * (boosted ? 2 : 1));
                // The caster goes on fighting only after a skill of MagicKind 0, and only against
                // the chosen target, not others caught in the splash. It must have survived the
                // hit and not be tame, which leaves the scarecrow out.
                if (skill.MagicKind == 0 && target == cast.Target && target is NpcCreature { Dead: false, Tame: false }) FightScene.Engage(world, me, target);
                break;
            case SkillEffect.Weaken:
                FightScene.Hurt(world, me, target, 0);
                break;
            case SkillEffect.Heal:
                HealthScene.Restore(world, target, hp: 2 * skill.PowerAt(cast.Level));
                break;
            case SkillEffect.Buff when target is Character blessed:
                HealthScene.Bless(world, blessed, skill.Id, cast.Level);
                break;
        }
    }

    /// <summary>D4  D who, D x 3 of the end, D x 3 of the start, D type</summary>
    private static void Jump(World world, Creature who, Creature target)
    {
        // The start has to be read before PlaceAt, because the packet carries both ends and
        // At(who) then writes the new place.
        var (x, y, z) = ((int)who.X, (int)who.Y, who.Z);
        who.PlaceAt(Ways.Reach(target.At, target.Ahead(-FightScene.ArmsLength)));
        world.Broadcast(who, Packet.Op(0xD4).D(who.ObjectId).At(who).D(x).D(y).D(z).D(0));
    }

    /// <summary>49  D caster; a bar of no length takes the running one away</summary>
    public static void Cancel(World world, Character who)
    {
        // Clearing Casting is what breaks the cast off: the timer from Begin still fires but no
        // longer finds its own Cast.
        if (who.Casting is null) return;
        who.Casting = null;
        world.Broadcast(who, Packet.Op(0x49).D(who.ObjectId));
        if (!world.Terse) who.Player?.Send(Packet.Op(0x6B).D(who.ObjectId).D(0).D(0).D(0));
    }

    /// <summary>Only the look of a skill that takes no time: a potion, a shot.</summary>
    public static void Flash(World world, Creature who, int skill) => world.Broadcast(who, Packets.CastBegins(who, who, skill, 1, 0));

    /// <summary>Only the look of a cast.</summary>
    public static void Mime(World world, Creature who, Creature target, Skill skill)
    {
        // Casting is not set, so Cancel cannot stop a mime and no effect follows. Dropping
        // OnArrival as well as Moving discards whatever was to happen at the end of the walk.
        var hitMs = skill.Rule().HitMs;
        (who.Moving, who.OnArrival) = (false, null);
        if (target != who) who.FaceTo(target.X, target.Y);
        world.Broadcast(who, Packets.CastBegins(who, target, skill.Id, 1, hitMs));
        world.After(hitMs, () => world.Broadcast(who, Packets.CastGoesOff(who, skill.Id, 1, target)));
    }

    /// <summary>Any skill of the tables, known or not, at no cost. What harms is cast at a scarecrow unless a monster is the target.</summary>
    private static void Demonstrate(Player p, Creature caster, string text)
    {
        var usable = Skills.All.Where(skill => !skill.Passive);
        if (text.Pick(usable, skill => skill.Id, skill => skill.Name) is not { } skill)
        {
            // The links repeat the command that was used, so the choice from the list is performed
            // by the same caster.
            var command = caster == p.Me ? "cast" : "cast-other";
            TalkScene.Page(p, 0, "看哪一招？", [.. usable.Select(skill => ($"{skill.Id} {skill.Name}", $"{command} {skill.Id}"))], "施放技能");
        }
        else if (caster != p.Me) Mime(p.World, caster, skill.Rule().Hostile ? p.Me : caster, skill);
        else if (WalkScene.SetOut(p))
        {
            // TargetOf gives null only for a harmful skill without a living monster selected, so a
            // scarecrow is set up in just that case.
            var cast = new Cast(skill, 1, TargetOf(p, skill) ?? SetUpScarecrow(p, skill));
            p.World.Approach(p.Me, cast.Target, Math.Max(FightScene.ArmsLength, skill.Range), () => Begin(p, cast));
        }
    }

    private static Creature SetUpScarecrow(Player p, Skill skill)
    {
        // The distance follows the skill's range but ends at 160, so a range of 900 still puts it
        // 160 away. Math.Clamp throws if ArmsLength is ever raised above 160.
        var scarecrow = CrowdScene.Spawn(p, Npcs.Get(Scarecrow), p.Me.Ahead(Math.Clamp(skill.Range, FightScene.ArmsLength, 160)));
        scarecrow.Tame = true;
        scarecrow.Hp = scarecrow.MaxHp = 5000;
        TalkScene.Target(p, scarecrow);
        return scarecrow;
    }

    private static void BreakOff(Player p, string text)
    {
        var me = p.Me;
        if (!WalkScene.SetOut(p)) return;
        Begin(p, new Cast(Skills.Get(1011), 1, me));
        // Cancel does nothing when no cast is running, so the break shows only while skill 1011
        // takes longer than 1500 ms to go off.
        p.World.After(1500, () => Cancel(p.World, me));
    }

    private static void Exhaust(Player p, string text)
    {
        // Overwrites the cooldown of each active skill the player knows, with 30 seconds if the
        // text holds no number. A 0 ends them at once, and the list sent is then empty.
        foreach (var skill in p.Me.Skills.Keys.Select(Skills.Get).Where(skill => !skill.Passive))
            p.Me.Cooldowns[skill.Id] = p.World.Now.AddSeconds(text.Number() ?? 30);
        SendCooldowns(p);
    }

    /// <summary>C7  D count, then D skill, D level, D whole seconds, D seconds left</summary>
    private static void SendCooldowns(Player p)
    {
        var resting = p.Me.Cooldowns.Where(cooldown => cooldown.Value > p.World.Now).ToArray();
        p.Send(Packet.Op(0xC7).D(resting.Length).Each(resting, (w, cooldown) =>
        {
            var left = (int)Math.Ceiling((cooldown.Value - p.World.Now).TotalSeconds);
            // The total must not be less than what is left, which Exhaust or rounding could cause.
            // With a reuse of 2500 ms and 2.2 seconds to go, left is 3 and 2500 / 1000 is 2, so 3
            // is sent for both.
            w.D(cooldown.Key).D(1).D(Math.Max(left, Skills.Get(cooldown.Key).Rule().ReuseMs / 1000)).D(left);
        }));
    }
}
