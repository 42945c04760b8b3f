namespace Zq.State.Events;

/// <summary>A runner of the monster race.</summary>
public sealed class RaceMonster
{
    public int ObjectId;

    /// <summary>The template id, as the NPC name table has it.</summary>
    public int NpcId;

    public int StartX, StartY, StartZ;
    public int EndX, EndY, EndZ;
    public double Height, Radius;

    /// <summary>20 of them, one for each stretch of the track.</summary>
    public byte[] Speeds = new byte[20];
}

public readonly record struct PvpMember(string Name, int Kills, int Deaths);

/// <summary>A clan hall.</summary>
public readonly record struct AgitInfo(int Id, string Clan, string Leader, int Type);

/// <summary>Four numbers of the seed map or of a ward, as the server sends them.</summary>
public readonly record struct MapEntry(int A, int B, int C, int D);

/// <summary>Mini-games and contests, which this client only shows. Each group of fields holds what its last packet said.</summary>
public sealed class EventExtraState
{
    // Monster race
    public int RaceA, RaceB;
    public readonly List<RaceMonster> Race = [];

    // The contest between dusk and dawn. Page 1 has fields of its own, the others are kept as they came.
    public int SsqPage, SsqPeriod;
    public int SsqCycle, SsqMsgPeriod, SsqMsgUntil;

    /// <summary>The player's side and seal, and what the player has given to it.</summary>
    public int SsqMyCabal, SsqMySeal;

    public long SsqStones, SsqAdena;
    public long DuskStone, DuskFestival, DuskTotal;
    public long DawnStone, DawnFestival, DawnTotal;

    /// <summary>Each side's share in percent.</summary>
    public int DuskPct, DawnPct;

    public readonly Dictionary<int, byte[]> SsqPages = [];

    // Matches
    public int MatchMsgType;
    public string MatchMsg = "";
    public int PvpType, PvpWinner;
    public int PvpBlueKills, PvpRedKills;
    public readonly List<PvpMember> PvpBlue = [], PvpRed = [];

    // A contest for points
    public int CcState, CcMyPoints;
    public readonly List<(string Name, int Value)> CcRecord = [];

    // Two blocks of an event that only its own window understands
    public int CubeSub;
    public byte[] CubeData = [];
    public int CubeStateSub;
    public byte[] CubeState = [];

    // Announcements and rankings
    public int BrEventId, BrEventState;
    public readonly int[] BrParams = new int[5];
    public string BrText1 = "", BrText2 = "";
    public int TopEvent, TopDay, TopCount, TopBest, TopMine;
    public int BossRank, BossPoints;
    public readonly List<(int NpcId, int Points)> BossRecord = [];

    // Lands and clan halls
    public readonly List<MapEntry> SeedMap = [], Wards = [];
    public readonly List<AgitInfo> Agits = [];
    public int AgitDecoId;
    public byte[] AgitDeco = [];

    /// <summary>The last value for each pair of numbers.</summary>
    public readonly Dictionary<(int, int), int> ClientEffects = [];

    public event Action? Changed;
    public event Action? BirthdayPopup;
    public event Action? CcRetired;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseBirthday() => BirthdayPopup?.Invoke();
    internal void RaiseRetired() => CcRetired?.Invoke();
}
