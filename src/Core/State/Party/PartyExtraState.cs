namespace Zq.State.Party;

/// <summary>A summon of a party member.</summary>
public readonly record struct PartyPet(int ObjectId, int NpcId, int SummonType, int OwnerId, string Name, int Hp, int MaxHp, int Mp, int MaxMp, int Level);

/// <param name="Seconds">What is left of it.</param>
public readonly record struct PartyBuff(int SkillId, int Level, int Seconds);

/// <summary>What the server tells about the party besides its list of members.</summary>
public sealed class PartyExtraState
{
    /// <summary>The last answer to an invitation of the own party; not 0 = accepted, -1 = none yet.</summary>
    public int LastJoinResponse = -1;

    /// <summary>By the summon's own object id.</summary>
    public readonly Dictionary<int, PartyPet> Pets = [];

    /// <summary>By the member's object id.</summary>
    public readonly Dictionary<int, List<PartyBuff>> Buffs = [];

    /// <summary>Who asks for another loot mode, and which; the window that shows the question clears the name.</summary>
    public string? LootingAskFrom;
    public int LootingAskType;

    /// <summary>The outcome of the last vote, not 0 = accepted, -1 = none yet, and the mode it was about.</summary>
    public int LootingResult = -1;
    public int LootingType;

    public event Action? Changed;
    public event Action<int>? JoinResponded;

    /// <summary>Who asks, and for which loot mode.</summary>
    public event Action<string, int>? LootingAsked;

    internal void Raise() => Changed?.Invoke();

    internal void RaiseJoin(int code)
    {
        LastJoinResponse = code;
        JoinResponded?.Invoke(code);
    }

    internal void RaiseLooting(string who, int type)
    {
        LootingAskFrom = who;
        LootingAskType = type;
        LootingAsked?.Invoke(who, type);
    }
}
