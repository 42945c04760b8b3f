using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.World.Render;

namespace Zq.Actor.Model;

/// <summary>The bodies of NPCs and monsters: one prototype for each model file, released when no clone has used it for a while.</summary>
public static class NpcModels
{
    private const int MostPerTrim = 3;
    private const float TrimEvery = 5, PrefetchKept = 60;

    // The later one wins.
    private static readonly (string Folder, string Name)[] IndexFiles = [("Npcs", "NPC模型索引.json"), ("Monsters", "怪物模型索引.json")];

    private static readonly ParseQueue<RigFile> Parses = new(atOnce: 2);
    private static readonly Park Park = new("NPC原型（不显示）");
    private static readonly IdlePool<CharacterRig> Idle = new();

    /// <summary>By path, until the next pack comes; null for a file that is missing or broken, so that it isn't tried again.</summary>
    private static readonly Dictionary<string, CharacterRig?> Cache = new(StringComparer.Ordinal);

    /// <summary>Each prototype by the stamp of its file.</summary>
    private static readonly Dictionary<string, CharacterRig> Built = new(StringComparer.Ordinal);

    private static readonly FileTable<Dictionary<int, ModelFile>> Index =
        new(() => Root, [.. IndexFiles.Select(file => $"{file.Folder}/{file.Name}")], LoadIndex);

    private static double _nextTrim;

    private sealed record ModelFile(string Folder, string Name)
    {
        public string Path { get; } = System.IO.Path.Join(Folder, Name);

        public string? Find() => ClientPaths.Find(Folder, Name);
    }

    static NpcModels() => DataCaches.Register(all: Forget, misses: Cache.Clear);

    public static string? ClientDataDir { get; set; }
    public static string? Root => string.IsNullOrEmpty(ClientDataDir) ? RaceModels.ClientData : ClientDataDir;

    /// <summary>So many unused prototypes stay, each for <see cref="IdleSeconds"/>.</summary>
    public static int IdleKeep => Device.IsMobile ? 20 : 80;

    public static float IdleSeconds => Device.IsMobile ? 30 : 90;
    public static long Evicted { get; private set; }
    public static int LiveCount => Built.Count;

    public static bool Has(int npcId) => FileOf(npcId)?.Find() != null;

    /// <summary>The prototype, to be cloned at once; null when the NPC has no sound model.</summary>
    public static CharacterRig? Get(int npcId)
    {
        using var _ = ActorLoadClock.Npcs.Time();
        if (FileOf(npcId) is not { } file) return null;
        return Cache.TryGetValue(file.Path, out var rig) ? rig : Cache[file.Path] = GetInner(npcId, file);
    }

    /// <summary>Has a worker read the index.</summary>
    public static Task ReadAhead() => Index.ReadAhead();

    /// <summary>Once the task has ended, <see cref="Get"/> neither waits for a worker nor does its work.</summary>
    public static Task Prefetch(int npcId) =>
        FileOf(npcId) is { } file && !Cache.ContainsKey(file.Path) && file.Find() is { } path && FileStamp.Of(path) is var stamp && !Built.ContainsKey(stamp)
            ? Parses.Ask(stamp, Reader(path))
            : Task.CompletedTask;

    public static Task Prefetch(IEnumerable<int> npcIds) => Task.WhenAll(npcIds.Select(Prefetch));

    private static Func<RigFile> Reader(string path) => () => RigFile.Read(path);

    private static Dictionary<int, ModelFile> LoadIndex()
    {
        var index = new Dictionary<int, ModelFile>();
        if (Root is not { } root) return index;
        foreach (var (kind, name) in IndexFiles)
        {
            var folder = Path.Combine(root, kind);
            if (IndexFile.Read(folder, name, "[NPC模型]", "（这一类还没转）", $"读 {Path.Combine(folder, name)} 失败：") is not { } members) continue;
            var count = 0;
            foreach (var (id, entry) in IndexFile.ById(members))
            {
                if (MiniJson.S(entry, "model") is not { } model) continue;
                index[id] = new ModelFile(folder, model);
                count++;
            }
            Log.Info($"[NPC模型] {name}：{count} 个 NPC");
        }
        return index;
    }

    /// <summary>To be called every frame; acts every few seconds.</summary>
    public static void Trim()
    {
        var now = Time.RealNow;
        if (now < _nextTrim) return;
        _nextTrim = now + TrimEvery;
        Parses.DropOlderThan(now - PrefetchKept);

        foreach (var rig in Built.Values)
        {
            if (rig.Uses <= 0) Idle.MarkIdle(rig);
            else Idle.Unmark(rig);
        }
        var gone = Idle.Trim(IdleKeep, IdleSeconds, MostPerTrim, Evict);
        if (gone > 0) Log.Info($"[NPC模型] 放掉没人用的原型 {gone} 种（现有 {Built.Count} 种、没人用 {Idle.Count}，累计放 {Evicted}）");
    }

    private static ModelFile? FileOf(int npcId) => Index.Value.GetValueOrDefault(npcId);

    private static CharacterRig? GetInner(int npcId, ModelFile file)
    {
        if (file.Find() is not { } path)
        {
            Log.Warning($"[NPC模型] 索引有 {npcId}，但档不在：{file.Path}");
            return null;
        }
        var stamp = FileStamp.Of(path);
        if (Built.TryGetValue(stamp, out var rig)) return rig;
        try
        {
            rig = Built[stamp] = Park.Put(CharacterRig.Build(Parses.Take(stamp, Reader(path))!, Path.GetFileNameWithoutExtension(path)));
            Log.Info($"[NPC模型] {npcId} → {Path.GetFileName(path)}（动作 {rig.ClipNames.Count} 个，缩放 {rig.ModelScale.X:0.##}）");
            return rig;
        }
        catch (Exception e)
        {
            Log.Warning($"[NPC模型] {npcId} 载入失败：{e.Message}");
            return null;
        }
    }

    private static void Evict(CharacterRig rig)
    {
        foreach (var (stamp, built) in Built)
            if (built == rig) Built.Remove(stamp);
        foreach (var (path, known) in Cache)
            if (known == rig) Cache.Remove(path);
        CharacterRig.ReleaseProto(rig);
        Evicted++;
    }

    private static void Forget()
    {
        Parses.Clear();
        foreach (var rig in Built.Values) CharacterRig.ReleaseProto(rig);
        Built.Clear();
        Cache.Clear();
        Idle.Clear();
        Park.Clear();
        _nextTrim = 0;
    }
}
