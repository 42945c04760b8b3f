using System.Collections.Concurrent;

namespace Zq.State.Siege;

/// <summary>A clan that attacks or defends a castle.</summary>
/// <param name="Kind">Of a defender: 1 owns the castle, 2 waits for approval, 3 is approved. 0 for an attacker.</param>
public readonly record struct SiegeClan(int ClanId, string Name, string Leader, int Crest, int Kind, int AllyId, string Ally);

/// <param name="Owner">A clan; empty for none.</param>
/// <param name="SiegeTime">Seconds since 1970.</param>
public readonly record struct CastleRow(int Id, string Owner, int Tax, int SiegeTime);

/// <param name="Owner">A clan; empty for none.</param>
/// <param name="OwnedSec">How long the owner has held it.</param>
public readonly record struct FortRow(int Id, string Owner, bool InSiege, int OwnedSec);

/// <summary>
/// Sieges of castles and fortresses, and the war of the territories. Times are seconds since 1970. A view's window clears its
/// flag when the player closes it.
/// </summary>
public sealed class SiegeState : WindowState
{
    /// <summary>Castles 1 to 9 and fortresses 101 to 121. A territory has the id of its castle plus 80.</summary>
    public static readonly IReadOnlyDictionary<int, string> Names = new Dictionary<int, string>
    {
        [1] = "古鲁丁城", [2] = "狄恩城", [3] = "奇岩城", [4] = "欧瑞城", [5] = "亚丁城",
        [6] = "因纳得立城", [7] = "高达特城", [8] = "路温城", [9] = "修加特城",

        [101] = "东滩要塞", [102] = "黑礁要塞", [103] = "芦花要塞", [104] = "风车要塞", [105] = "青麦要塞",
        [106] = "桥头要塞", [107] = "松涛要塞", [108] = "狼烟要塞", [109] = "苔石要塞", [110] = "断崖要塞",
        [111] = "山口要塞", [112] = "飞鹰要塞", [113] = "寒潭要塞", [114] = "月影要塞", [115] = "枫林要塞",
        [116] = "火尾要塞", [117] = "灰烬要塞", [118] = "白沙要塞", [119] = "断铃要塞", [120] = "花海要塞",
        [121] = "万灯要塞",
    };

    /// <summary>Windows ask in every frame, so a made-up name is made once.</summary>
    private static readonly ConcurrentDictionary<(string Kind, int Id), string> Unnamed = new();

    public static string Castle(int id) => Name("城 ", id);
    public static string Fort(int id) => Name("要塞 ", id);

    private static string Name(string kind, int id) => Names.GetValueOrDefault(id) ?? Unnamed.GetOrAdd((kind, id), MakeName);

    private static string MakeName((string Kind, int Id) key)
    {
        if (Unnamed.Count >= Limits.Facts) Unnamed.Clear();
        return key.Kind + key.Id;
    }

    /// <summary>The siege of one castle.</summary>
    public bool InfoOpen;
    public int CastleId;
    public int OwnerClanId;
    public int AllyId;
    public int Now;

    /// <summary>0 or less = not chosen yet.</summary>
    public int SiegeTime;

    /// <summary>The player leads the owning clan: chooses the time and approves defenders.</summary>
    public bool IamOwnerLeader;

    public string OwnerClan = "";
    public string OwnerLeader = "";
    public string OwnerAlly = "";
    public readonly List<int> TimeChoices = [];
    public readonly List<SiegeClan> Attackers = [];
    public readonly List<SiegeClan> Defenders = [];

    public readonly List<CastleRow> Castles = [];
    public bool CastlesOpen;
    public readonly List<FortRow> Forts = [];
    public bool FortsOpen;

    /// <summary>The fortress last asked about and the state of each of its barracks.</summary>
    public int FortId;
    public bool FortInSiege;
    public readonly List<int> Barracks = [];

    /// <summary>The war for one territory.</summary>
    public bool DominionOpen;
    public int TerritoryId;

    /// <summary>How many clans and mercenaries have registered.</summary>
    public int ClanReq, MercReq;

    public int WarTime;
    public int DomNow;

    /// <summary>The own clan, and the own character as a mercenary, has registered.</summary>
    public bool MyClanReg, MyMercReg;

    public string DomOwner = "";
    public string DomLeader = "";
    public string DomAlly = "";

    /// <summary>How many wards each territory holds.</summary>
    public readonly List<(int Id, int Wards)> Territories = [];

    /// <summary>The own character fights in a war of the territories, for this one.</summary>
    public bool DominionWar;
    public int MyTerritory;
}
