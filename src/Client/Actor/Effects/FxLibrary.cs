using System.Globalization;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Effects;

/// <summary>
/// The particle effects of the client data. Each is built once into a hidden prototype and shown as a copy that ends by itself:
/// <code>FxLibrary.Spawn("NAttackDemageEffect", place, rotation);</code>
/// This file holds their definitions: lists of emitters, as the JSON reader gave them.
/// </summary>
public static partial class FxLibrary
{
    private const string EffectsFile = "特效.json", WeaponsFile = "武器特效.json";

    private static readonly FileTable<Definitions> Table = new(() => Dir, [EffectsFile, WeaponsFile], Load);

    private sealed record Definitions(Dictionary<string, object?> Effects, Dictionary<int, string> Weapons, Dictionary<int, float[]> WeaponParams);

    static FxLibrary() => DataCaches.Register(all: ForgetAll, misses: ForgetMisses);

    public static string? ClientDataDir { get; set; }
    public static string Dir => Path.Combine(ClientDataDir ?? "", "Effects");

    /// <summary>By item: the name of its effect.</summary>
    public static Dictionary<int, string> Weapons => Table.Value.Weapons;

    /// <summary>By item: the effect's offset on the weapon in the file's axes, then a factor for its size.</summary>
    public static Dictionary<int, float[]> WeaponParams => Table.Value.WeaponParams;

    /// <summary>Has a worker read the definitions.</summary>
    public static Task ReadAhead() => Table.ReadAhead();

    public static bool Has(string? name) => name != null && Table.Value.Effects.ContainsKey(name);

    public static Dictionary<string, object?>? DefAt(string? effect, int index) =>
        EmittersOf(effect) is { } emitters && (uint)index < emitters.Count ? emitters[index] as Dictionary<string, object?> : null;

    /// <summary>An effect's emitters by name; the first of a name wins.</summary>
    public static Dictionary<string, Dictionary<string, object?>> Defs(string? effect)
    {
        var byName = new Dictionary<string, Dictionary<string, object?>>();
        foreach (var entry in EmittersOf(effect) ?? [])
            if (entry is Dictionary<string, object?> emitter) byName.TryAdd(MiniJson.S(emitter, "name") ?? "", emitter);
        return byName;
    }

    /// <summary>By emitter name: the cycles a second by which its texture scrolls.</summary>
    public static Dictionary<string, Vector2> PanOf(string? effect)
    {
        var pans = new Dictionary<string, Vector2>();
        foreach (var emitter in EmittersOf(effect) ?? [])
            if (MiniJson.A(emitter, "pan") is { Count: >= 2 } pan) pans.TryAdd(MiniJson.S(emitter, "name") ?? "", new Vector2(F(pan, 0, 0), F(pan, 1, 0)));
        return pans;
    }

    public static string? WeaponFx(int itemId) => Weapons.TryGetValue(itemId, out var name) && Has(name) ? name : null;

    private static Definitions Load()
    {
        var defs = new Definitions([], [], []);
        if (ClientPaths.Find(Dir, EffectsFile) is not { } path)
        {
            Log.Info("[特效] 没有 " + Path.Combine(Dir, EffectsFile) + "（特效还没转）");
            return defs;
        }
        try
        {
            defs = defs with { Effects = MiniJson.O(MiniJson.Parse(File.ReadAllText(path)), "effects") ?? [] };
            Log.Info($"[特效] 效果 {defs.Effects.Count} 个");
        }
        catch (Exception e)
        {
            Log.Warning("[特效] 读 特效.json 失败：" + e.Message);
        }
        LoadWeapons(defs);
        return defs;
    }

    private static void LoadWeapons(Definitions defs)
    {
        if (ClientPaths.Find(Dir, WeaponsFile) is not { } path) return;
        try
        {
            var root = MiniJson.Parse(File.ReadAllText(path));
            foreach (var (name, definition) in MiniJson.O(root, "effects") ?? []) defs.Effects.TryAdd(name, definition);
            foreach (var (key, weapon) in MiniJson.O(root, "weapons") ?? [])
            {
                if (!int.TryParse(key, CultureInfo.InvariantCulture, out var id)) continue;
                if (MiniJson.S(weapon, "fx") is { Length: > 0 } fx) defs.Weapons[id] = fx;
                if (MiniJson.A(weapon, "p") is { Count: >= 4 } numbers) defs.WeaponParams[id] = [.. numbers.Select(n => F(n, 0))];
            }
            Log.Info($"[特效] 武器特效：{defs.Weapons.Count} 把武器");
        }
        catch (Exception e)
        {
            Log.Warning("[特效] 读 武器特效.json 失败：" + e.Message);
        }
    }

    private static List<object?>? EmittersOf(string? effect) => effect == null ? null : Table.Value.Effects.GetValueOrDefault(effect) as List<object?>;

    /// <summary>Prototypes are built anew with what has come. What they had claimed stays claimed: copies may still show it.</summary>
    private static void ForgetMisses()
    {
        var outdated = ForgetMissingFiles() || !Table.IsRead || _builtFrom != Table.Value;
        foreach (var (name, proto) in _protos)
            if (proto == null || outdated) Drop(name);
    }

    private static void ForgetAll()
    {
        ForgetPrototypes();
        ForgetFiles();
    }
}
