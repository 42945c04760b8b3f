using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State.Objects;

namespace Zq.Actor.Model;

/// <summary>
/// The sixteen bodies of players, each as an original model with all clips and a refined one on the same skeleton.
/// Prototypes are built once and stay.
/// </summary>
public static class RaceModels
{
    public const string OrigSuffix = "-绑骨.glb", FineSuffix = "-加细.glb";

    /// <summary>Stands in for every body that is missing.</summary>
    public const string DefaultKey = "MFighter";

    /// <summary>Of the files that are parsed before anybody needs them. A parsed file stays in memory whole, with its packed pictures.</summary>
    private const long MostBytesAhead = 48 << 20;

    private static readonly int[] HumanMystic = [10, 11, 12, 13, 14, 15, 16, 17, 94, 95, 96, 97, 98];
    private static readonly int[] OrcMystic = [49, 50, 51, 52, 115, 116];
    public static readonly string[] RaceNames = ["人类", "精灵", "黑暗精灵", "兽人", "矮人", "闇天使"];

    // Parsed in case that they are needed, by stamp: a pack may replace the file. Then made ready, pictures and all, by name.
    private static readonly ParseQueue<GlbFile> Parses = new(atOnce: 1);
    private static readonly ParseQueue<RigFile> Rigs = new(atOnce: 2);

    private static readonly Park Park = new("种族原型（不显示）");
    private static readonly Dictionary<string, (CharacterRig? Fine, CharacterRig? Orig)> Cache = new(StringComparer.Ordinal);

    /// <summary>Each prototype by the stamp of its files. Unlike <see cref="Cache"/>, this outlasts the coming of a pack.</summary>
    private static readonly Dictionary<string, CharacterRig> Built = new(StringComparer.Ordinal);

    static RaceModels() => DataCaches.Register(all: Forget, misses: Cache.Clear);

    public static string? AnimationsDir { get; set; }

    /// <summary>The folder above <see cref="AnimationsDir"/>, where the other libraries have theirs.</summary>
    public static string? ClientData => string.IsNullOrEmpty(AnimationsDir) ? null : Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(AnimationsDir));

    /// <param name="classId">The base class, never the present one.</param>
    public static string Key(int race, int sex, int classId)
    {
        var (male, female) = race switch
        {
            0 when HumanMystic.Contains(classId) => ("MMagic", "FMagic"),
            0 => ("MFighter", "FFighter"),
            1 => ("MElf", "FElf"),
            2 => ("MDarkElf", "FDarkElf"),
            3 when OrcMystic.Contains(classId) => ("MShaman", "FShaman"),
            3 => ("MOrc", "FOrc"),
            4 => ("MDwarf", "FDwarf"),
            5 => ("MTirhan", "FTirhan"),
            _ => (DefaultKey, DefaultKey),
        };
        return sex == 1 ? female : male;
    }

    public static string Key(PlayerObject p) => Key(p.Race, p.Sex, p.BaseClass);

    public static string RaceName(int race) => RaceNames.ElementAtOrDefault(race) ?? "?";

    /// <summary>The keys of all original models in the folder.</summary>
    public static IEnumerable<string> KeysIn(string? folder) => Directory.Exists(folder)
        ? Directory.GetFiles(folder, "*" + OrigSuffix).Select(path => Path.GetFileName(path)[..^OrigSuffix.Length])
        : [];

    /// <summary>Once the task has ended, <see cref="Get"/> neither waits for a worker nor does its work.</summary>
    public static Task Prefetch(string key, bool urgent = false)
    {
        if (key.Length == 0 || Cache.ContainsKey(key)) return Task.CompletedTask;
        if (PrefetchFile(key, OrigSuffix, urgent) is not { } orig) return key == DefaultKey ? Task.CompletedTask : Prefetch(DefaultKey, urgent);
        return Task.WhenAll(orig, PrefetchFile(key, FineSuffix, urgent) ?? Task.CompletedTask);
    }

    /// <summary>Only parses: the pictures of a race are decoded when somebody of it is to be shown.</summary>
    public static void PrefetchAll(string? first = null)
    {
        if (!Directory.Exists(AnimationsDir)) return;
        var keys = KeysIn(AnimationsDir).Prepend(first ?? "").Where(key => key.Length > 0).Distinct().ToList();
        var bytes = 0L;
        foreach (var (key, suffix) in keys.SelectMany(key => new[] { (key, OrigSuffix), (key, FineSuffix) }))
        {
            if (FileOf(key, suffix) is not var (path, stamp) || Built.ContainsKey(stamp)) continue;
            if ((bytes += new FileInfo(path).Length) > MostBytesAhead) break;
            Parses.Ask(FileStamp.Of(path), () => new GlbFile(File.ReadAllBytes(path)));
        }
        Log.Info($"[种族模型] 后台先读全部种族 {keys.Count} 族");
    }

    /// <summary>Prototypes, to be cloned; either may be missing.</summary>
    public static (CharacterRig? Fine, CharacterRig? Orig) Get(string key)
    {
        using var _ = ActorLoadClock.Races.Time();
        return Cache.TryGetValue(key, out var pair) ? pair : Cache[key] = GetInner(key);
    }

    /// <summary>A dressed and armed clone that stands waiting; the caller destroys it. Null when there is no body at all.</summary>
    /// <param name="poseR">The item that decides the stance in place of <paramref name="rItem"/>, unless it is negative.</param>
    public static CharacterRig? Preview(string key, SceneObject parent, int rItem, int lItem, int[]? armor = null, int poseR = -1, int poseL = -1)
    {
        var (fine, orig) = Get(key);
        if ((orig ?? fine) is not { } source) return null;
        var rig = CharacterRig.Clone(source, parent);
        rig.FaceParentForward();
        rig.Object.Active = true;
        if (armor != null) ArmorModels.Apply(rig, key, armor);
        WeaponModels.Attach(rig, rItem, lItem);
        var stance = WeaponModels.Stance(poseR < 0 ? rItem : poseR, poseL < 0 ? lItem : poseL);
        rig.Play(rig.FindStanceClip("Wait_" + stance, "Wait_1HS", "Wait"), loop: true);
        return rig;
    }

    /// <summary>Null when there is no such file.</summary>
    private static Task? PrefetchFile(string key, string suffix, bool urgent) =>
        FileOf(key, suffix) is not var (path, stamp) ? null : Built.ContainsKey(stamp) ? Task.CompletedTask : Rigs.Ask(stamp, Reader(path), urgent);

    /// <summary>The refined model takes the original's clips, so that its stamp is another one with either file.</summary>
    private static (string Path, string Stamp)? FileOf(string key, string suffix) => ClientPaths.Find(AnimationsDir, key + suffix) is { } path
        ? (path, FileStamp.Of(ClientPaths.Find(AnimationsDir, key + OrigSuffix), path))
        : null;

    private static Func<RigFile> Reader(string path) =>
        Parses.TakeIfRead(FileStamp.Of(path)) is { } parsed ? () => new RigFile(parsed) : () => RigFile.Read(path);

    private static (CharacterRig? Fine, CharacterRig? Orig) GetInner(string key)
    {
        CharacterRig? fine = null, orig = null;
        try
        {
            orig = Prototype(key, OrigSuffix, null);
            if (orig != null) fine = Prototype(key, FineSuffix, orig.Clips);
        }
        catch (Exception e)
        {
            Log.Warning($"[种族模型] {key} 载入失败：{e.Message}");
        }
        if (orig == null && key != DefaultKey)
        {
            Log.Warning($"[种族模型] 找不到 {Path.Combine(AnimationsDir ?? "", key + OrigSuffix)}，先用男战士");
            return Get(DefaultKey);
        }
        Log.Info($"[种族模型] {key}：原版{(orig != null ? "有" : "没有")}、加细{(fine != null ? "有" : "没有")}");
        return (fine, orig);
    }

    private static CharacterRig? Prototype(string key, string suffix, CharacterRig.ClipLibrary? clips)
    {
        if (FileOf(key, suffix) is not var (path, stamp)) return null;
        if (Built.TryGetValue(stamp, out var rig)) return rig;
        return Built[stamp] = Park.Put(CharacterRig.Build(Rigs.Take(stamp, Reader(path))!, key, null, clips));
    }

    private static void Forget()
    {
        Parses.Clear();
        Rigs.Clear();
        foreach (var rig in Built.Values) CharacterRig.ReleaseProto(rig);
        Built.Clear();
        Cache.Clear();
        Park.Clear();
    }
}
