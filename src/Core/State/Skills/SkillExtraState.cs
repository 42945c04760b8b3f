namespace Zq.State.Skills;

/// <summary>Items of one group cannot be used until their shared reuse time is over.</summary>
/// <param name="ItemId">The item that was used.</param>
public readonly record struct SharedReuse(int ItemId, int Group, int RemainMs, int TotalMs, DateTime At);

/// <summary>A cast has been finished and goes off.</summary>
/// <param name="Targets">Object ids.</param>
public sealed record SkillLaunch(int ObjectId, int SkillId, int Level, int[] Targets);

public sealed class SkillExtraState
{
    /// <summary>The short buff, shown apart from the others; it ends that many seconds after <see cref="ShortBuffAt"/>.</summary>
    public int ShortBuffSkill, ShortBuffLevel, ShortBuffSeconds;

    public DateTime ShortBuffAt;

    /// <summary>By group. Entries stay when they have run out.</summary>
    public readonly Dictionary<int, SharedReuse> GroupReuse = [];

    /// <summary>The action ids that the player may use.</summary>
    public readonly List<int> BasicActions = [];

    /// <summary>The caster's object id.</summary>
    public event Action<int>? Canceled;

    public event Action<SkillLaunch>? Launched;
    public event Action? Changed;

    internal void RaiseCanceled(int id) => Canceled?.Invoke(id);
    internal void RaiseLaunched(SkillLaunch launch) => Launched?.Invoke(launch);
    internal void Raise() => Changed?.Invoke();
}
