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
    private static Dictionary<string, object?>? _defs;
    private static bool _fileMissed;

    static FxLibrary() => DataCaches.Register(all: ForgetAll, misses: ForgetMisses);

    public static string? ClientDataDir { get; set; }
    public static string Dir => Path.Combine(ClientDataDir ?? "", "Effects");

    /// <summary>By item: the name of its effect.</summary>
    public static Dictionary<int, string> Weapons { get; } = [];

    /// <summary>By item: the effect's offset on the weapon in the file's axes, then a factor for its size.</summary>
    public static Dictionary<int, float[]> WeaponParams { get; } = [];

    public static void Preload()
    {
        if (_defs == null) Load();
    }

    public static bool Has(string? name)
    {
        Preload();
        return name != null && _defs!.ContainsKey(name);
    }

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

    public static string? WeaponFx(int itemId)
    {
        Preload();
        return Weapons.TryGetValue(itemId, out var name) && Has(name) ? name : null;
    }

    public static void Load()
    {
        _defs = [];
        if (FindDefinitions("特效.json") is not { } path)
        {
            Log.Info("[特效] 没有 " + Path.Combine(Dir, "特效.json") + "（特效还没转）");
            return;
        }
        try
        {
            _defs = MiniJson.O(MiniJson.Parse(File.ReadAllText(path)), "effects") ?? _defs;
            Log.Info($"[特效] 效果 {_defs.Count} 个");
        }
        catch (Exception e)
        {
            Log.Warning("[特效] 读 特效.json 失败：" + e.Message);
        }
        LoadWeapons();
    }

    private static void LoadWeapons()
    {
        if (FindDefinitions("武器特效.json") is not { } path) return;
        try
        {
            var root = MiniJson.Parse(File.ReadAllText(path));
            foreach (var (name, definition) in MiniJson.O(root, "effects") ?? []) _defs!.TryAdd(name, definition);
            foreach (var (key, weapon) in MiniJson.O(root, "weapons") ?? [])
            {
                if (!int.TryParse(key, CultureInfo.InvariantCulture, out var id)) continue;
                if (MiniJson.S(weapon, "fx") is { Length: > 0 } fx) Weapons[id] = fx;
                if (MiniJson.A(weapon, "p") is { Count: >= 4 } numbers) WeaponParams[id] = [.. numbers.Select(n => F(n, 0))];
            }
            Log.Info($"[特效] 武器特效：{Weapons.Count} 把武器");
        }
        catch (Exception e)
        {
            Log.Warning("[特效] 读 武器特效.json 失败：" + e.Message);
        }
    }

    private static string? FindDefinitions(string file)
    {
        var path = ClientPaths.Find(Dir, file);
        _fileMissed |= path == null;
        return path;
    }

    private static List<object?>? EmittersOf(string? effect)
    {
        Preload();
        return effect == null ? null : _defs!.GetValueOrDefault(effect) as List<object?>;
    }

    /// <summary>Prototypes are built anew with what has come. What they had claimed stays claimed: copies may still show it.</summary>
    private static void ForgetMisses()
    {
        if (_fileMissed) (_defs, _fileMissed) = (null, false);
        var incomplete = ForgetMissingFiles();
        foreach (var (name, proto) in _protos)
            if (proto == null || incomplete) Drop(name);
    }

    private static void ForgetAll()
    {
        (_defs, _fileMissed) = (null, false);
        Weapons.Clear();
        WeaponParams.Clear();
        ForgetPrototypes();
        ForgetFiles();
    }
}
