using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class SkillList
{
    /// <summary>5F  the player's skills: D count, then D passive, D level, D id, C disabled, C enchanted</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.Skills.Skills.Clear();
        r.ReadList(s.Skills.Skills, r.ReadD(), 0, static r => new SkillEntry
        {
            Passive = r.ReadD() != 0,
            Level = r.ReadD(),
            Id = r.ReadD(),
            Disabled = r.ReadC() != 0,
            Enchanted = r.ReadC() != 0,
        });
        s.Skills.RaiseChanged();
        // No request brings the trainer's list anew: what has been learned leaves it.
        if (s.Learn.List.RemoveAll(row => s.Skills.Find(row.Id)?.Level >= row.Level) > 0) s.Learn.Raise();
    }
}

public static class MagicSkillUse
{
    /// <summary>
    /// 48  a cast begins: D caster, D target, D skill, D level, D cast ms, D reuse ms, D x, D y, D z, H -, H flag and with it
    /// D x 3 -, then D x, D y, D z of the target where the server sends them
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var cast = new CastInfo
        {
            CasterId = r.ReadD(),
            TargetId = r.ReadD(),
            SkillId = r.ReadD(),
            Level = r.ReadD(),
            HitTimeMs = r.ReadD(),
            ReuseMs = r.ReadD(),
            CasterX = r.ReadD(),
            CasterY = r.ReadD(),
            CasterZ = r.ReadD(),
        };
        r.Skip(2);
        if (r.ReadH() != 0) r.Skip(12);
        (cast.TargetX, cast.TargetY, cast.TargetZ) = r.Remaining >= 12
            ? (r.ReadD(), r.ReadD(), r.ReadD())
            : (cast.CasterX, cast.CasterY, cast.CasterZ);

        if (s.World.All.TryGetValue(cast.CasterId, out var o))
        {
            if (cast.TargetId != cast.CasterId) o.TargetId = cast.TargetId;   // a shot or a potion leaves him his target
            o.Place(cast.CasterX, cast.CasterY, cast.CasterZ, "Cast");
        }
        MySkillReuse.FromCast(s, cast);
        s.Skills.RaiseCast(cast);
    }
}

public static class MySkillReuse
{
    /// <summary>The server lists the cooldowns only now and then: between two lists the player's own casts start them.</summary>
    public static void FromCast(GameSession s, CastInfo cast)
    {
        if (cast.CasterId != s.World.Me?.ObjectId || cast.ReuseMs <= 0) return;
        Limits.Remember(s.Skills.CooldownEnds, cast.SkillId, Clock.UtcNow.AddMilliseconds(cast.ReuseMs));
        Limits.Remember(s.Skills.CooldownTotal, cast.SkillId, (int)Math.Ceiling(cast.ReuseMs / 1000.0));
        s.Skills.RaiseCooldownsChanged();
    }
}

public static class AbnormalStatusUpdate
{
    /// <summary>85  the player's buffs: H count, then D skill, H level, D seconds left (below 0: no limit)</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var count = Math.Min(r.ReadH(), r.Remaining / 10);
        Limits.Check(count, Limits.Buffs, "状态");
        var now = Clock.UtcNow;
        s.Skills.Buffs.Clear();
        for (; count > 0; count--)
        {
            var (id, level, seconds) = (r.ReadD(), r.ReadH(), r.ReadD());
            s.Skills.Buffs.Add(new SkillState.Buff(id, level, now.AddSeconds(Math.Max(0, seconds)), seconds < 0));
        }
        s.Skills.RaiseBuffsChanged();
    }
}

public static class SkillCoolTime
{
    /// <summary>C7  all cooldowns: D count, then D skill, D -, D whole seconds, D seconds left</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var now = Clock.UtcNow;
        s.Skills.CooldownEnds.Clear();
        s.Skills.CooldownTotal.Clear();
        for (var count = r.ReadD(); count > 0; count--)
        {
            var (id, _, total, left) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
            s.Skills.CooldownEnds[id] = now.AddSeconds(left);
            s.Skills.CooldownTotal[id] = total;
        }
        s.Skills.RaiseCooldownsChanged();
    }
}
