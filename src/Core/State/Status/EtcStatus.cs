namespace Zq.State.Status;

/// <summary>What weighs on the player or helps, shown as small icons.</summary>
public sealed class EtcStatus
{
    /// <summary>What a penalty is called among the skills.</summary>
    public const int WeightSkill = 4270, WeaponSkill = 6209, ArmorSkill = 6213, DeathSkill = 5076;

    public int Charges;

    // Levels, 0 for none:
    public int Weight;
    public int WeaponPenalty;
    public int ArmorPenalty;
    public int DeathPenalty;

    /// <summary>Absorbed souls.</summary>
    public int Souls;

    /// <summary>Other players' messages are refused.</summary>
    public bool ChatBlock;

    /// <summary>The player stands in a danger area.</summary>
    public bool Danger;

    /// <summary>The charm of courage is active.</summary>
    public bool Charm;

    public event Action? Changed;

    internal void Raise() => Changed?.Invoke();
}
