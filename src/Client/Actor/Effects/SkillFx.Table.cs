/*
 * Holds the table of effects by skill and stage, read from two JSON files in FxLibrary.Dir. Load
 * makes an Entry for each skill, and LoadMap reads which skill borrows from which. Find resolves
 * the borrowing and then looks up the entry, and FlyTimeOf goes through it too. A missing or
 * unreadable file is logged and not thrown, so its skills merely show nothing. Entries are handed
 * out by reference and shared by all casts, so they must not be changed after loading.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using Zq.Data.Common;
using EngineLog = Zq.Engine.Basics.Log;

namespace Zq.Actor.Effects;

// Which effects a skill shows at which stage of a cast, and which skills borrow those of another.
public sealed partial class SkillFx
{
    private const string StagesFile = "技能特效.json", MapFile = "技能特效对照.json";

    /// <summary>
    /// One factory loads both files, so entries and map are replaced together.
    /// </summary>
    private static readonly FileTable<Tables> Table = new(() => FxLibrary.Dir, [StagesFile, MapFile],
        () => new Tables(Load(Path.Combine(FxLibrary.Dir, StagesFile)), LoadMap(Path.Combine(FxLibrary.Dir, MapFile))));

    private sealed record Tables(Dictionary<int, Entry> Entries, Dictionary<string, object?> Map)
    {
        /// <summary>
        /// Each item counts, so an effect in two stages of one skill counts twice. The order is
        /// worked out once per load.
        /// </summary>
        public string[] Commonest { get; } = [.. Entries.Values
            .SelectMany(e => new[] { e.Cast, e.Channel, e.Preshot, e.Shot, e.Union, e.Hit }.SelectMany(stage => stage))
            .CountBy(item => item.Fx).OrderByDescending(used => used.Value).Select(used => used.Key)];
    }

    /// <summary>One effect of one stage.</summary>
    public sealed class Item
    {
        // Values of On; any other is the middle of the body.
        public const int Projectile = 0, RightHand = 2, LeftHand = 3, Above = 7, Middle = 9;

        public string Fx = "";

        /// <summary>Wins over <see cref="On"/> when the body has it.</summary>
        public string? Bone;
        public int On = Middle;

        /// <summary>On the target instead of the caster.</summary>
        public bool Tgt;

        /// <summary><see cref="Off"/> is in radii and heights of the body's collision cylinder.</summary>
        public bool Cyl = true;

        /// <summary>Neither turned with the body nor following it.</summary>
        public bool Abs;

        /// <summary>
        /// Fly is not read from the file; ReadEntry derives it once the whole entry is known.
        /// </summary>
        public bool Multi, Fly;

        /// <summary>Forward, right, up.</summary>
        public Vector3 Off;

        /// <summary>
        /// Delay is in seconds from the start of the item's stage.
        /// </summary>
        public float Scale = 1, Delay;

        /// <summary>Degrees.</summary>
        public Vector3? Rot;
    }

    public sealed class Entry
    {
        /// <summary>
        /// Cast and Channel run from the start of the cast, the others from the release, with Hit
        /// waiting for Flight as well.
        /// </summary>
        public readonly List<Item> Cast = [], Channel = [], Preshot = [], Shot = [], Union = [], Hit = [];
        /// <summary>
        /// The file's value, kept even when no shot flies; to time the hit, use Flight.
        /// </summary>
        public float FlyTime;

        /// <summary>Seconds from the release to the hit: none where nothing flies.</summary>
        public float Flight => Shot.Exists(item => item.Fly) ? FlyTime : 0;
    }

    /// <summary>The names of all effects, those of the most skills first.</summary>
    internal static string[] Commonest => Table.Value.Commonest;

    /// <summary>Has a worker read both files.</summary>
    public static Task ReadAhead() => Table.ReadAhead();

    /// <param name="effectSkill">Whose entry it is: the skill's own unless it borrows.</param>
    public bool Find(int skill, int level, [NotNullWhen(true)] out Entry? entry, out int effectSkill)
    {
        // The map holds either a lender's number or a table of lenders by level. If skill 120 has
        // {"3": 45}, level 3 shows the entry of 45, and level 2 keeps 120.
        var (entries, map) = Table.Value;
        var lender = map.GetValueOrDefault(skill.ToString(CultureInfo.InvariantCulture));
        if (lender is Dictionary<string, object?> levels) lender = levels.GetValueOrDefault(level.ToString(CultureInfo.InvariantCulture));
        // A lender without an entry is ignored and the skill's own number is used. Only one step
        // is taken: a lender's own borrowing is not followed.
        effectSkill = lender is double id && (int)id > 0 && entries.ContainsKey((int)id) ? (int)id : skill;
        return entries.TryGetValue(effectSkill, out entry);
    }

    /// <summary>
    /// Zero both for a skill without an entry and for one whose shots do not fly.
    /// </summary>
    public float FlyTimeOf(int skill, int level) => Find(skill, level, out var entry, out _) ? entry.Flight : 0;

    private static Dictionary<int, Entry> Load(string path)
    {
        var table = new Dictionary<int, Entry>();
        if (!Present(path)) return table;
        try
        {
            if (MiniJson.O(MiniJson.Parse(File.ReadAllText(path)), "skills") is not { } skills) return table;
            // Keys that are not whole numbers and values that are not objects are skipped, and the
            // rest still load.
            foreach (var (key, value) in skills)
                if (int.TryParse(key, CultureInfo.InvariantCulture, out var id) && value is Dictionary<string, object?> skill) table[id] = ReadEntry(skill);
            EngineLog.Info($"[技能特效] 第 2 版 技能 {table.Count} 个");
        }
        catch (Exception e)
        {
            EngineLog.Warning("[技能特效] 读不起来：" + e.Message);
        }
        // After an exception this still returns the skills read before it.
        return table;
    }

    /// <summary>
    /// Keys stay text, which is why Find turns skill and level into invariant strings. Unlike Load,
    /// a failure here gives an empty map.
    /// </summary>
    private static Dictionary<string, object?> LoadMap(string path)
    {
        if (!Present(path)) return [];
        try
        {
            var map = MiniJson.O(MiniJson.Parse(File.ReadAllText(path)), "map") ?? [];
            EngineLog.Info($"[技能特效] 借光效对照 {map.Count} 个");
            return map;
        }
        catch (Exception e)
        {
            EngineLog.Warning("[技能特效] 对照读不起来：" + e.Message);
            return [];
        }
    }

    private static bool Present(string path)
    {
        if (File.Exists(path)) return true;
        EngineLog.Info("[技能特效] 没有 " + path);
        return false;
    }

    private static Entry ReadEntry(Dictionary<string, object?> skill)
    {
        var entry = new Entry { FlyTime = Num(skill.GetValueOrDefault("fly")) };
        Read(skill, "cast", entry.Cast);
        Read(skill, "channel", entry.Channel);
        Read(skill, "preshot", entry.Preshot);
        Read(skill, "shot", entry.Shot);
        Read(skill, "union", entry.Union);
        Read(skill, "hit", entry.Hit);
        // This needs both the shots and FlyTime, so it comes last. A shot flies only from the
        // caster, with On at Projectile and a time above 0; with a time of 0 it is put on the body
        // like any other effect.
        foreach (var item in entry.Shot) item.Fly = !item.Tgt && item.On == Item.Projectile && entry.FlyTime > 0;
        return entry;
    }

    /// <summary>
    /// A stage that the skill lacks leaves its list empty, so callers need no null checks.
    /// </summary>
    private static void Read(Dictionary<string, object?> skill, string key, List<Item> into)
    {
        foreach (var value in MiniJson.A(skill, key) ?? [])
        {
            // An item without an effect name has nothing to spawn and is dropped.
            if (value is not Dictionary<string, object?> item || MiniJson.S(item, "fx") is not { Length: > 0 } fx) continue;
            // Bad numbers are mended here: a scale of 0 or less becomes 1, a negative delay
            // becomes 0, and a rotation with fewer than three numbers counts as none.
            into.Add(new Item
            {
                Fx = fx,
                Bone = MiniJson.S(item, "bone"),
                On = MiniJson.I(item, "on", Item.Middle),
                Tgt = FxLibrary.B(item, "tgt", false),
                Cyl = FxLibrary.B(item, "cyl", true),
                Abs = FxLibrary.B(item, "abs", false),
                Multi = FxLibrary.B(item, "multi", false),
                Scale = Num(item.GetValueOrDefault("scale")) is > 0 and var scale ? scale : 1,
                Delay = MathF.Max(0, Num(item.GetValueOrDefault("delay"))),
                Off = FxLibrary.V3(MiniJson.A(item, "off"), Vector3.Zero),
                Rot = MiniJson.A(item, "rot") is { Count: >= 3 } rot ? FxLibrary.V3(rot, Vector3.Zero) : null,
            });
        }
    }

    private static float Num(object? value) => FxLibrary.F(value, 0);
}
