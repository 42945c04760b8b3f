namespace Zq.State.Skills;

/// <summary>One learned skill.</summary>
public sealed class SkillEntry
{
    public int Id;
    public int Level;
    public bool Passive;

    /// <summary>Known, but not usable now.</summary>
    public bool Disabled;

    public bool Enchanted;

    public override string ToString() =>
        $"技能{Id} Lv{Level}{(Passive ? "（被动）" : "")}{(Disabled ? "（不能用）" : "")}";
}

/// <summary>One cast of any creature; never changed after it has been read.</summary>
public sealed class CastInfo
{
    public int CasterId;
    public int TargetId;
    public int SkillId;
    public int Level;
    public int HitTimeMs;
    public int ReuseMs;
    public int CasterX, CasterY, CasterZ;

    /// <summary>The caster's position when the packet carries none.</summary>
    public int TargetX, TargetY, TargetZ;
}

/// <summary>The player's skills, buffs and cooldowns, and everybody's casts.</summary>
public sealed class SkillState
{
    /// <summary>One buff or debuff on the player.</summary>
    public readonly record struct Buff(int Id, int Level, DateTime End, bool Forever);

    public readonly List<SkillEntry> Skills = [];
    public readonly SkillEnchantState Enchant = new();

    /// <summary>By skill id. Entries stay when they have run out.</summary>
    public readonly Dictionary<int, DateTime> CooldownEnds = [];

    /// <summary>The full length of each cooldown in seconds, as the server sent it: 0 is possible.</summary>
    public readonly Dictionary<int, int> CooldownTotal = [];

    public readonly List<Buff> Buffs = [];

    /// <summary>Raised when the caster stands at the cast position and an own cooldown is noted.</summary>
    public event Action<CastInfo>? Cast;

    public event Action? Changed;
    public event Action? CooldownsChanged;
    public event Action? BuffsChanged;

    public SkillEntry? Find(int id)
    {
        foreach (var skill in Skills)
            if (skill.Id == id) return skill;
        return null;
    }

    /// <summary>Seconds until the skill can be used again, never below 0.</summary>
    public double CooldownLeft(int id) =>
        CooldownEnds.TryGetValue(id, out var end) ? Math.Max(0, (end - Clock.UtcNow).TotalSeconds) : 0;

    internal void RaiseCast(CastInfo cast) => Cast?.Invoke(cast);
    internal void RaiseChanged() => Changed?.Invoke();
    internal void RaiseCooldownsChanged() => CooldownsChanged?.Invoke();
    internal void RaiseBuffsChanged() => BuffsChanged?.Invoke();
}
