namespace Zq.State.Social;

/// <summary>An opponent in a duel.</summary>
public sealed class DuelFighter
{
    public int ObjectId;
    public string Name = "";
    public int ClassId;
    public int Level;
    public int Hp, MaxHp, Mp, MaxMp, Cp, MaxCp;
}

public sealed class DuelState
{
    /// <summary>0 no duel, 1 ready, 2 started, 3 ended; the panel goes back to 0 after a while.</summary>
    public int Phase;

    /// <summary>Between parties.</summary>
    public bool PartyDuel;

    /// <summary>When the server last set <see cref="Phase"/>.</summary>
    public DateTime PhaseAt;

    /// <summary>By object id; never the own character.</summary>
    public readonly Dictionary<int, DuelFighter> Enemies = [];

    public int Serial;
    public event Action? Changed;

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }
}
