using Zq.State.Items;

namespace Zq.State.Gm;

/// <param name="OnlineId">0 while offline.</param>
public readonly record struct GmClanMember(string Name, int Level, int ClassId, int Sex, int Race, int OnlineId, bool HasSponsor);

public readonly record struct GmSkill(bool Passive, int Level, int SkillId, bool Disabled, bool Enchantable);

/// <summary>
/// What a game master sees of another character: the last page of each kind. Pages may be about different characters; the
/// owner texts tell about whom.
/// </summary>
public sealed class GmViewState
{
    /// <summary>The game master is hidden.</summary>
    public bool Hidden;

    public string CharName = "";
    public int CharObjectId, CharLevel, CharClass, CharRace;
    public int CharX, CharY, CharZ;
    public long CharExp;

    /// <summary>The rest of the character's page, not taken apart.</summary>
    public byte[] CharRaw = [];

    public string PledgeOwner = "";
    public string PledgeName = "";
    public string PledgeLeader = "";
    public string PledgeAlly = "";
    public int PledgeId, PledgeLevel, PledgeCastle, PledgeHall, PledgeFort, PledgeRank, PledgeRep, PledgeAllyId;
    public readonly List<GmClanMember> PledgeMembers = [];

    public string SkillOwner = "";
    public readonly List<GmSkill> Skills = [];

    public string QuestOwner = "";
    public readonly List<(int Id, int Progress)> Quests = [];

    public string ItemOwner = "";
    public int ItemLimit;
    public readonly List<InventoryItem> ItemList = [];

    public string WhOwner = "";
    public long WhAdena;
    public readonly List<InventoryItem> WhList = [];

    /// <summary>What the dyes add to INT, STR, CON, MEN, DEX and WIT.</summary>
    public readonly int[] HennaStats = new int[6];
    public readonly List<int> Hennas = [];

    public event Action? Changed;

    /// <summary>The title of the page that has come.</summary>
    public event Action<string>? WindowOpened;

    internal void Raise() => Changed?.Invoke();

    internal void Open(string title)
    {
        Changed?.Invoke();
        WindowOpened?.Invoke(title);
    }
}
