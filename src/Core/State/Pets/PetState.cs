namespace Zq.State.Pets;

/// <summary>The player's own pet or summon; what others see of it is its object in the world.</summary>
public sealed class PetInfo
{
    /// <summary>1 is a pet, with food and a bag; others are summons.</summary>
    public int Type;

    public int ObjectId;

    /// <summary>The template id, as the NPC name table has it.</summary>
    public int NpcId;

    public int Level;
    public int Hp, MaxHp, Mp, MaxMp;
    public int Fed, MaxFed;
    public int Sp;

    /// <summary>Empty while the player has given none.</summary>
    public string Name = "";

    public string Owner = "";

    /// <summary>Experience, and where this level and the next begin.</summary>
    public long Exp, ExpThis, ExpNext;

    public int Weight, MaxLoad;
    public int PAtk, PDef, MAtk, MDef, Accuracy, Evasion, Critical, Speed, AtkSpd, CastSpd;

    /// <summary>How many shots it uses at a time.</summary>
    public int Soulshots, Spiritshots;

    public bool Dead;

    /// <summary>The completed share of the current level, 0 to 1.</summary>
    public double ExpPct => ExpThis < ExpNext ? Math.Clamp((double)(Exp - ExpThis) / (ExpNext - ExpThis), 0, 1) : 0;
}

public sealed class PetState
{
    /// <summary>None while the player has none.</summary>
    public PetInfo? Pet;

    public event Action? Changed;

    /// <summary>The server wants the pet's window opened.</summary>
    public event Action? ShowWindow;

    internal void RaiseChanged() => Changed?.Invoke();
    internal void RaiseShow() => ShowWindow?.Invoke();
}
