namespace Zq.State.Clan;

/// <summary>A clan of the alliance.</summary>
/// <param name="Total">Its members.</param>
/// <param name="Online">Those of them who are online.</param>
public readonly record struct AllyClan(string Name, string Leader, int Level, int Total, int Online);

/// <param name="SubType">-1 for the whole clan, else the sub-unit that has it.</param>
public readonly record struct ClanSkill(int SubType, int SkillId, int Level);

/// <param name="Id">As <see cref="ClanMember.PledgeType"/>.</param>
public readonly record struct SubPledgeInfo(int Id, string Name, string Leader);

/// <summary>What the server tells about clans besides the list of the own one.</summary>
public sealed class ClanExtraState
{
    /// <summary>The pictures of crests as they come, by crest id.</summary>
    public readonly Dictionary<int, byte[]> PledgeCrests = [];
    public readonly Dictionary<int, byte[]> LargeCrests = [];
    public readonly Dictionary<int, byte[]> AllyCrests = [];

    public readonly Dictionary<int, (string Name, string Ally)> ClanNames = [];

    public string AllyName = "";
    public string AllyLeaderClan = "";
    public string AllyLeader = "";

    /// <summary>Members of the whole alliance.</summary>
    public int AllyTotal, AllyOnline;
    public readonly List<AllyClan> AllyClans = [];

    public int LeaderId, ClanId, CrestId, AllyId, AllyCrestId;

    public readonly List<ClanSkill> Skills = [];
    public readonly List<SubPledgeInfo> SubPledges = [];

    /// <summary>Whose units and skills these are.</summary>
    private int _clan;

    public string LastWarEvent = "";

    public event Action? Changed;

    /// <summary>The crest's id; any of the three kinds.</summary>
    public event Action<int>? CrestArrived;

    /// <summary>One line about a clan war.</summary>
    public event Action<string>? WarEvent;

    /// <summary>The player belongs to that clan, or to none. Nothing else takes away the units and skills of another one.</summary>
    internal void Keep(int clan)
    {
        if (clan == 0 || clan == _clan) return;
        if (_clan != 0)
        {
            SubPledges.Clear();
            Skills.Clear();
        }
        _clan = clan;
    }

    internal void Raise() => Changed?.Invoke();
    internal void RaiseCrest(int id) => CrestArrived?.Invoke(id);

    internal void RaiseWar(string text)
    {
        LastWarEvent = text;
        WarEvent?.Invoke(text);
    }
}
