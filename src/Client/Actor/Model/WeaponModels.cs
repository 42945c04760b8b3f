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
    private const string IndexName = "武器模型索引.json";

    private static readonly ItemIndex<Weapon> Index = new(() => Dir, IndexName, Load);

    /// <param name="R">The file for the right hand, or for the item itself when it is held in the left.</param>
    /// <param name="L">The file for the left hand of a weapon that is a pair.</param>
    private sealed record Weapon(int Id, string R, string L, int Type, int Handness)
    {
        public bool Shield => Type == 0;
    }

    static WeaponModels() => DataCaches.Register(all: Forget, misses: ForgetMisses);

    public static string? ClientDataDir { get; set; }
    public static string Dir => Path.Combine(string.IsNullOrEmpty(ClientDataDir) ? RaceModels.ClientData ?? "" : ClientDataDir, "Weapons");

    /// <summary>Has a worker read the index.</summary>
    public static Task ReadAhead() => Index.ReadAhead();

    public static bool Has(int item) => Alias(item) != null;
    public static bool IsShield(int item) => Index.ById.GetValueOrDefault(item) is { Shield: true };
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

    private static Weapon? Alias(int item) => item == 0 ? null : Index.Alias(item);

    private static Dictionary<int, Weapon> Load()
    {
        var index = new Dictionary<int, Weapon>();
        if (IndexFile.Read(Dir, IndexName, "[武器]", "（武器还没转）") is not { } members) return index;
        foreach (var (id, entry) in IndexFile.ById(members))
            index[id] = new Weapon(id, MiniJson.S(entry, "r") ?? "", MiniJson.S(entry, "l") ?? "", MiniJson.I(entry, "type"), MiniJson.I(entry, "handness"));
        Log.Info($"[武器] 索引 {index.Count} 件");
        return index;
    }

    private static void ForgetMisses()
    {
        _keepAxis = null;
        var replaced = Packs.CloseIfOutdated();
        Parses.DropOlderThan(double.MaxValue);   // read before the pack came
        Sockets.Clear();
        foreach (var (file, prototype) in Protos)
            if (prototype.Model == null || replaced || prototype.Files.HaveChanged()) Protos.Remove(file);   // old models are still in somebody's hands
    }

    private static void Forget()
    {
        Parses.Clear();
        Packs.Close();
        ForgetMisses();
        Protos.Clear();
        Park.Clear();
    }
}
