using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Model;

/// <summary>
/// Weapons and shields: their models in a rig's hands, and how they are held. An item id of 0 is an empty hand. This file
/// has the index and what it says.
/// </summary>
public static partial class WeaponModels
{
    private const int Crossbow = 8;

    private static Dictionary<int, Weapon>? _index;
    private static Dictionary<string, int>? _byName;

    /// <param name="R">The file for the right hand, or for the item itself when it is held in the left.</param>
    /// <param name="L">The file for the left hand of a weapon that is a pair.</param>
    private sealed record Weapon(int Id, string R, string L, int Type, int Handness)
    {
        public bool Shield => Type == 0;
    }

    static WeaponModels() => DataCaches.Register(all: Forget, misses: ForgetMisses);

    public static string? ClientDataDir { get; set; }
    public static string Dir => Path.Combine(string.IsNullOrEmpty(ClientDataDir) ? RaceModels.ClientData ?? "" : ClientDataDir, "Weapons");

    private static Dictionary<int, Weapon> Index => _index ??= Load();

    public static bool Has(int item) => Alias(item) != null;
    public static bool IsShield(int item) => Index.GetValueOrDefault(item) is { Shield: true };
    public static bool TwoHanded(int item) => Alias(item) is { Handness: not (0 or 1 or 9) };

    /// <summary>The weapon's column in the table of skill animations.</summary>
    public static int AnimIndex(int right) => Alias(right) is { Handness: >= 0 and <= 10 and var index } ? index : 0;

    /// <summary>The word in the names of the clips that go with these items.</summary>
    public static string Stance(int right, int left) => Alias(right) is not { } weapon ? "Hand" : weapon.Handness switch
    {
        2 => "2HS",
        3 or 6 or 10 => "Dual",
        4 => "Pole",
        5 => "Bow",
        7 => "Hand",
        Crossbow => "BowGun",
        _ when left == 0 || Alias(left) == weapon || Alias(left) is { Shield: false } => "1HS",
        _ => "Shield",
    };

    private static Weapon? Alias(int item) => item == 0 ? null : IndexFile.Alias(Index, ref _byName, item);

    private static Dictionary<int, Weapon> Load()
    {
        var index = new Dictionary<int, Weapon>();
        if (IndexFile.Read(Dir, "武器模型索引.json", "[武器]", "（武器还没转）") is not { } members) return index;
        foreach (var (id, entry) in IndexFile.ById(members))
            index[id] = new Weapon(id, MiniJson.S(entry, "r") ?? "", MiniJson.S(entry, "l") ?? "", MiniJson.I(entry, "type"), MiniJson.I(entry, "handness"));
        Log.Info($"[武器] 索引 {index.Count} 件");
        return index;
    }

    private static void ForgetMisses()
    {
        (_index, _byName, _keepAxis) = (null, null, null);
        Packs.Close();
        Sockets.Clear();
        foreach (var (file, prototype) in Protos)
            if (prototype == null) Protos.Remove(file);
    }

    private static void Forget()
    {
        Parses.Clear();
        ForgetMisses();
        Protos.Clear();
        Park.Clear();
    }
}
