using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class ExEnchantSkillList
{
    /// <summary>FE:0029  all skills that can be enchanted, for a window that this client does not have: D -, D count, then D, D</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        r.Skip(4);
        r.ReadList(r.ReadD(), 0, static r => r.Skip(8));
    }
}

public static class ExEnchantSkillInfo
{
    /// <summary>FE:002A  a skill's routes: D skill, D level, D can be enchanted, D is enchanted, D count, then D route</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var enchant = s.Skills.Enchant;
        var (id, level, can, enchanted, count) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        if (id != enchant.SkillId) enchant.Cur = null;
        (enchant.SkillId, enchant.Level, enchant.CanEnchant, enchant.Enchanted) = (id, level, can != 0, enchanted != 0);
        enchant.Routes.Clear();
        r.ReadList(enchant.Routes, count, 0, static r => r.ReadD());
        enchant.HasInfo = true;
        enchant.RaiseChanged();
    }
}

public static class ExEnchantSkillInfoDetail
{
    /// <summary>
    /// FE:005E  what a route costs: D type, D skill, D level, D sp, D chance, D -, D money item, D money, D book item,
    /// D book needed. An answer for a skill that has left the window is too late.
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (type, id, level, sp, chance, _) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        var (adenaId, adena, bookId, bookNeeded) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD() != 0);
        if (id != s.Skills.Enchant.SkillId) return;
        s.Skills.Enchant.Cur = new SkillEnchantState.Detail
        {
            Type = type,
            SkillId = id,
            Level = level,
            Sp = sp,
            Chance = chance,
            AdenaId = adenaId,
            Adena = adena,
            BookId = bookId,
            BookNeeded = bookNeeded,
        };
        s.Skills.Enchant.RaiseChanged();
    }
}

public static class ExEnchantSkillResult
{
    /// <summary>FE:00A7  a skill has been enchanted or not: D success</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.Skills.Enchant.LastResult = r.ReadD() != 0 ? 1 : 0;
        s.Skills.Enchant.ResultTime = Clock.UtcNow;
        s.Skills.Enchant.RaiseChanged();
    }
}
