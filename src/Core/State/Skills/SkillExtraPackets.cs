using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class SkillExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("49", Canceled, unasked: true);
        s.Bind("54", Launched, unasked: true);
        s.Bind("FA", ShortBuff);
        s.Bind("FE:004A", GroupReuse);
        s.Bind("FE:005F", BasicActions);
    }

    /// <summary>49  a cast was broken off: D caster</summary>
    public static void Canceled(PacketReader r, GameSession s)
    {
        var caster = r.ReadD();
        if (caster == s.World.Me?.ObjectId) s.Prompt.Gauge.MaxMs = 0;
        s.SkillExtra.RaiseCanceled(caster);
    }

    /// <summary>54  a cast goes off: D caster, D skill, D level, D count, then D target</summary>
    public static void Launched(PacketReader r, GameSession s)
    {
        var (caster, skill, level) = (r.ReadD(), r.ReadD(), r.ReadD());
        var targets = new List<int>();
        r.ReadList(targets, r.ReadD(), 4, static r => r.ReadD());
        s.SkillExtra.RaiseLaunched(new SkillLaunch(caster, skill, level, [.. targets]));
    }

    /// <summary>FA  the short buff: D skill, D level, D seconds</summary>
    public static void ShortBuff(PacketReader r, GameSession s)
    {
        s.SkillExtra.ShortBuffSkill = r.ReadD();
        s.SkillExtra.ShortBuffLevel = r.ReadD();
        s.SkillExtra.ShortBuffSeconds = r.ReadD();
        s.SkillExtra.ShortBuffAt = Clock.UtcNow;
        s.SkillExtra.Raise();
    }

    /// <summary>FE:004A  an item group has to wait: D item id, D group, D ms left, D whole ms</summary>
    public static void GroupReuse(PacketReader r, GameSession s)
    {
        var reuse = new SharedReuse(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), Clock.UtcNow);
        Limits.Remember(s.SkillExtra.GroupReuse, reuse.Group, reuse);
        s.SkillExtra.Raise();
    }

    /// <summary>FE:005F  the actions that the player may use: D count, then D action</summary>
    public static void BasicActions(PacketReader r, GameSession s)
    {
        var count = r.ReadD();
        s.SkillExtra.BasicActions.Clear();
        r.ReadList(s.SkillExtra.BasicActions, count, 4, static r => r.ReadD());
        s.SkillExtra.Raise();
    }
}
