namespace Zq.State.Clan;

public sealed class ClanMember
{
    public string Name = "";
    public int Level;
    public int ClassId;
    public int Race;
    public int Sex;

    /// <summary>The object id while online, 0 while offline.</summary>
    public int OnlineId;

    /// <summary>
    /// The sub-unit: 0 the clan itself, -1 the academy, 100 and 200 the guards, 1001, 1002, 2001 and 2002 the knights.
    /// </summary>
    public int PledgeType;

    public bool Online => OnlineId != 0;
}

/// <summary>The player's clan. Members are known by their names; privileges are sets of bits, 1 to 23 in use.</summary>
public sealed class ClanState
{
    /// <summary>0 = in no clan.</summary>
    public int ClanId;

    public int CrestId;
    public int Level;
    public int CastleId, HideoutId, FortId;
    public int Rank;
    public int Reputation;
    public int AllyId;
    public string Name = "";
    public string Leader = "";
    public string AllyName = "";
    public bool AtWar;
    public readonly List<ClanMember> Members = [];

    /// <summary>The clan that waits for an answer to its invitation.</summary>
    public string? InviteFrom;

    /// <summary>The member last asked about; the fields hold the answer once <see cref="HasInfo"/> is set.</summary>
    public string InfoName = "";
    public string InfoTitle = "";
    public string InfoUnit = "";
    public string InfoSponsor = "";
    public int InfoGrade;
    public int InfoPledgeType;
    public bool HasInfo;

    /// <summary>The same for a member's privileges.</summary>
    public string PowerName = "";
    public int PowerGrade;
    public int PowerMask;
    public bool HasPower;

    /// <summary>Clan names: first those that this clan has declared war on, then those that have declared war on it.</summary>
    public readonly List<string>[] Wars = [[], []];

    public readonly List<(int Grade, int Members)> Grades = [];

    /// <summary>The grade whose privileges are being edited, and those as the window has them once <see cref="HasEditMask"/> is set.</summary>
    public int EditRank;
    public int EditMask;
    public bool HasEditMask;

    /// <summary>For a grade's privileges. Until the last answer is there, they may be another's.</summary>
    public readonly Deed Asking = new();

    /// <summary>Counts the changes.</summary>
    public int Serial;

    public event Action? Changed;

    public bool InClan => ClanId != 0;

    public ClanMember? Find(string name) => Members.Find(m => m.Name == name);

    /// <summary>The player has left; what is not emptied means nothing without a clan.</summary>
    internal void Clear()
    {
        ClanId = Level = 0;
        Name = Leader = AllyName = "";
        Members.Clear();
    }

    internal void RaiseChanged()
    {
        Serial++;
        Changed?.Invoke();
    }
}
