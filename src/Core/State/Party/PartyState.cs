using Zq.Net.Wire;

namespace Zq.State.Party;

public sealed class PartyMember
{
    public int ObjectId;
    public string Name = "";
    public int Cp, MaxCp, Hp, MaxHp, Mp, MaxMp;
    public int Level;
    public int ClassId;
    public int Race;

    /// <summary>0 = no summon, and nothing in the fields below.</summary>
    public int PetObjectId;

    public int PetNpcId;
    public string PetName = "";
    public int PetHp, PetMaxHp, PetMp, PetMaxMp;
    public int PetLevel;
}

/// <summary>
/// The player's party. Loot modes, everywhere: 0 whoever picks it up, 1 at random, 2 at random with what is picked up,
/// 3 in turn, 4 in turn with what is picked up.
/// </summary>
public sealed class PartyState
{
    public int LeaderId;

    /// <summary>The loot mode.</summary>
    public int Distribution;

    /// <summary>The others, in the order received; never the own character.</summary>
    public readonly List<PartyMember> Members = [];

    /// <summary>Who waits for an answer to an invitation.</summary>
    public string? InviteFrom;

    public event Action? Changed;

    /// <summary>The name of who invites.</summary>
    public event Action<string>? Invited;

    public bool InParty => Members.Count > 0;

    public PartyMember? Find(int objectId) => Members.Find(m => m.ObjectId == objectId);

    /// <summary>D cp, D max cp, D hp, D max hp, D mp, D max mp, D level, D class</summary>
    internal static void ReadStats(PacketReader r, PartyMember m)
    {
        (m.Cp, m.MaxCp, m.Hp, m.MaxHp, m.Mp, m.MaxMp) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (m.Level, m.ClassId) = (r.ReadD(), r.ReadD());
    }

    internal void RaiseChanged() => Changed?.Invoke();

    internal void RaiseInvited(string who)
    {
        InviteFrom = who;
        Invited?.Invoke(who);
    }
}
