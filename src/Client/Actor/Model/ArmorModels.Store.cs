/*
 * Finds, builds and caches the models and textures that dress a character, from an item index and
 * the zip packs of a race. Prefetch has two queues read them ahead; Proto and Tex take the parsed
 * result, finish it and keep it in Protos or Texs under a key of pack edition, race and name. A
 * missing piece is kept as null, so it is not looked for again until ForgetMisses or ForgetAll.
 * What was built starts as idle in a shared pool, is held with Use and given back with Unuse, and
 * Trim, called from the frame loop, evicts from that pool.
 */
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.World.Render;

namespace Zq.Actor.Model;

// Where the pieces come from: the index, the packs of each race, and the cache of what was read from them.
public static partial class ArmorModels
{
    private const int MostPerTrim = 4;
    /// <summary>
    /// Seconds: the pause between two trims, and how long a piece read ahead may wait to be taken.
    /// </summary>
    private const float TrimEvery = 5, PrefetchKept = 90;
    private const string IndexName = "装备模型索引.json";

    /// <summary>Equipment, costumes, hair; the first that has an entry wins.</summary>
    private static readonly string[] PackSuffixes = [".zip", "-时装.zip", "-发型.zip"];

    private static readonly Dictionary<string, ZipPacks> Zips = new(StringComparer.Ordinal);
    private static readonly ParseQueue<RigFile> ReadyMesh = new(atOnce: 1);
    private static readonly ParseQueue<Texture> ReadyTex = new(atOnce: 2);
    private static readonly Park Park = new("装备原型（不显示）");
    /// <summary>
    /// Holds the keys of models and textures together, so the two kinds must never share a key;
    /// their first letter keeps them apart.
    /// </summary>
    private static readonly IdlePool<string> Idle = new();

    // Null for what is missing or broken.
    private static readonly Dictionary<string, CharacterRig?> Protos = new(StringComparer.Ordinal);
    private static readonly Dictionary<string, Texture?> Texs = new(StringComparer.Ordinal);

    private static readonly ItemIndex<Item> Index = new(() => Dir, IndexName, Load);
    private static double _nextTrim;

    /// <summary>Names in a race's packs; either may be empty.</summary>
    private readonly record struct Piece(string Mesh, string Texture)
    {
        /// <summary>
        /// A list with only a mesh name gives an empty texture, but names[at] must exist, hence the
        /// filter on Count in PiecesFor.
        /// </summary>
        public static Piece At(List<object?> names, int at) => new(names[at] as string ?? "", names.ElementAtOrDefault(at + 1) as string ?? "");
    }

    private sealed record Item(int Id, object? Json)
    {
        /// <summary>
        /// Without a part code this is -1, which HiddenByPartCode does not list, so only the suffix
        /// of the mesh name can then hide a body part.
        /// </summary>
        public int PartCode => MiniJson.I(Json, "part", -1);

        /// <summary>
        /// Null, not empty, when the item has no list for that race; Wear and Covers tell the two
        /// apart. Only the first two names of an inner list are used.
        /// </summary>
        public IEnumerable<Piece>? PiecesFor(string race) =>
            MiniJson.A(Json, race)?.OfType<List<object?>>().Where(names => names.Count > 0).Select(names => Piece.At(names, 0));
    }

    static ArmorModels()
    {
        // Rigs dressed while switched off wait for this event to get their grafts.
        CharacterRig.OnFirstShow += OnFirstShow;
        DataCaches.Register(all: ForgetAll, misses: ForgetMisses);
    }

    public static string Dir => Path.Combine(RaceModels.ClientData ?? "", "Armor");

    /// <summary>So many unused models and textures stay, each for <see cref="IdleSeconds"/>.</summary>
    public static int IdleKeep => Device.IsMobile ? 30 : 150;

    public static float IdleSeconds => Device.IsMobile ? 30 : 120;
    /// <summary>
    /// Counts what Trim has evicted; ForgetAll neither adds to it nor resets it.
    /// </summary>
    public static long Evicted { get; private set; }

    /// <summary>Models and textures that somebody wears.</summary>
    public static int UsedCount => Idle.UsedCount;

    /// <summary>Has workers read the indexes.</summary>
    public static Task ReadAhead() => Task.WhenAll(Index.ReadAhead(), LookIndex.ReadAhead());

    /// <summary>Builds the models and textures of a dress list now.</summary>
    public static void Preload(string race, IEnumerable<int> items)
    {
        foreach (var (mesh, texture) in PiecesOf(race, items))
        {
            Proto(race, mesh);
            Tex(race, texture);
        }
    }

    /// <summary>Has workers read the models and textures of a dress list; what is there or asked for costs nothing.</summary>
    public static Task Prefetch(string race, IEnumerable<int> items, bool urgent = false) => Prefetch(race, PiecesOf(race, items), urgent);

    public static Task PrefetchLook(string race, int style, int color, int face, bool urgent = false) =>
        Prefetch(race, PiecesOf(race, style, color, face), urgent);

    /// <summary>To be called every frame; acts every few seconds.</summary>
    public static void Trim()
    {
        var now = Time.RealNow;
        if (now < _nextTrim) return;
        _nextTrim = now + TrimEvery;
        ReadyMesh.DropOlderThan(now - PrefetchKept);
        ReadyTex.DropOlderThan(now - PrefetchKept);
        Evicted += Idle.Trim(IdleKeep, IdleSeconds, MostPerTrim, Evict);
    }

    /// <summary>The prototype of a piece; null when it is missing or broken.</summary>
    internal static CharacterRig? Proto(string race, string mesh)
    {
        var key = ModelKey(race, mesh);
        // A null entry counts as found, so a missing or broken model is read and logged once, not
        // at every dressing.
        if (Protos.TryGetValue(key, out var prototype)) return prototype;
        var name = $"{race}/{mesh}";
        try
        {
            if (ReadyMesh.Take(key, MeshReader(race, mesh)) is { } file) prototype = Park.Put(CharacterRig.Build(file, name));
            else Trace($"模型 {name}：zip 里没有 meshes/{mesh}.glb");
        }
        catch (Exception e)
        {
            Log.Warning($"[装备] {name} 载入失败：{e.Message}");
            Trace($"模型 {name} 载入失败：{e}");
        }
        // A new prototype has no wearer yet; whoever grafts it must hold its key, or a later Trim
        // may evict it. A null has nothing to free and stays out of the pool.
        if (prototype != null) MarkIdle(key);
        return Protos[key] = prototype;
    }

    internal static Texture? Tex(string race, string name)
    {
        if (name.Length == 0) return null;
        var key = TextureKey(race, name);
        if (Texs.TryGetValue(key, out var texture)) return texture;
        // Only unreadable or malformed data is remembered as a miss. Any other exception reaches
        // the caller before Texs is written, so the next call tries again.
        try
        {
            texture = Pictures.Upload(ReadyTex.Take(key, TextureReader(race, name)));
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            Log.Warning($"[装备] {race}/{name} 载入失败：{e.Message}");
        }
        if (texture != null) MarkIdle(key);
        return Texs[key] = texture;
    }

    // What a pack has replaced is another thing; the old one goes when nobody wears it any more.
    private static string ModelKey(string race, string mesh) => $"m{PacksOf(race).Edition}:{race}/{mesh}";
    /// <summary>
    /// When the edition goes from 2 to 3, "t2:race/name" becomes "t3:race/name": the next lookup
    /// misses and loads the new picture, while wearers keep the old entry.
    /// </summary>
    private static string TextureKey(string race, string name) => $"t{PacksOf(race).Edition}:{race}/{name}";

    /// <summary>Somebody has looked for that texture in vain.</summary>
    private static bool Lacks(string race, string name) =>
        Texs.TryGetValue(TextureKey(race, name), out var texture) ? texture == null : ReadyTex.Missed(TextureKey(race, name));

    /// <summary>
    /// Held.Hold calls this once for each key it lists, and Held.Release calls Unuse once for each
    /// of them; the two must stay paired.
    /// </summary>
    private static void Use(string key) => Idle.Use(key);
    private static void Unuse(string key) => Idle.Unuse(key);
    private static void MarkIdle(string key) => Idle.MarkIdle(key);

    private static Dictionary<int, Item> Load()
    {
        var index = new Dictionary<int, Item>();
        if (IndexFile.Read(Dir, IndexName, "[装备]", "（装备还没转）") is not { } members) return index;
        foreach (var (id, entry) in IndexFile.ById(members))
            if (entry is Dictionary<string, object?>) index[id] = new Item(id, entry);
        Log.Info($"[装备] 索引 {members.Count} 件");
        return index;
    }

    /// <summary>
    /// The entry found may carry another id than the one asked for, as Wear logs; null when there
    /// is none.
    /// </summary>
    private static Item? Alias(int id) => Index.Alias(id);

    /// <summary>
    /// Slot value 0 means empty. Items without an entry, or without models for this race, add
    /// nothing. The query is lazy and looks the items up anew whenever it is enumerated.
    /// </summary>
    private static IEnumerable<Piece> PiecesOf(string race, IEnumerable<int> items) =>
        items.Where(id => id != 0).SelectMany(id => Alias(id)?.PiecesFor(race) ?? []);

    private static Task Prefetch(string race, IEnumerable<Piece> pieces, bool urgent)
    {
        var reading = new List<Task>();
        foreach (var piece in pieces)
        {
            // Empty names are skipped, and so are keys already in the cache, known misses
            // included. If nothing is left to ask for, the returned task is already complete.
            var (model, texture) = (ModelKey(race, piece.Mesh), TextureKey(race, piece.Texture));
            if (piece.Mesh.Length > 0 && !Protos.ContainsKey(model)) reading.Add(ReadyMesh.Ask(model, MeshReader(race, piece.Mesh), urgent));
            if (piece.Texture.Length > 0 && !Texs.ContainsKey(texture)) reading.Add(ReadyTex.Ask(texture, TextureReader(race, piece.Texture), urgent));
        }
        return Task.WhenAll(reading);
    }

    private static Func<RigFile?> MeshReader(string race, string mesh)
    {
        // Looked up here and not inside the returned function, so that a worker running it never
        // touches Zips, a plain dictionary without a lock.
        var packs = PacksOf(race);
        return () => packs.Read($"meshes/{mesh}.glb") is { } bytes ? new RigFile(new GlbFile(bytes)) : null;
    }

    private static Func<Texture?> TextureReader(string race, string name)
    {
        var packs = PacksOf(race);
        return () => packs.Read($"tex/{name}.png") is { } png ? CharTexCache.Load("装备/" + race, name, png, anisotropy: 1, solid: true) : null;
    }

    private static ZipPacks PacksOf(string race)
    {
        if (Zips.TryGetValue(race, out var packs)) return packs;
        // The folder is fixed when the packs are first asked for, but the file query is lazy and
        // searches again at each enumeration. Packs that are not found drop out, and TryAdd keeps
        // the first entry of a name, so the order of PackSuffixes decides.
        var folder = Dir;
        var files = PackSuffixes.Select(suffix => ClientPaths.Find(folder, race + suffix)).OfType<string>();
        return Zips[race] = new ZipPacks(() => files, (entries, entry) => entries.TryAdd(entry.FullName, entry), ZipPacks.Warn("[装备]"));
    }

    /// <summary>
    /// The key must be unworn: grafts borrow the prototype's meshes, and ReleaseProto disposes of
    /// them. A key lives in one of the two dictionaries, so the other removal does nothing.
    /// </summary>
    private static void Evict(string key)
    {
        if (Protos.Remove(key, out var prototype)) CharacterRig.ReleaseProto(prototype);
        if (Texs.Remove(key, out var texture)) texture?.Dispose();
    }

    /// <summary>
    /// Lets pieces be found that were added to the packs since; what did load stays cached.
    /// Removing entries inside foreach is allowed for Dictionary.
    /// </summary>
    private static void ForgetMisses()
    {
        foreach (var packs in Zips.Values) packs.CloseIfOutdated();
        foreach (var (key, prototype) in Protos)
            if (prototype == null) Protos.Remove(key);
        foreach (var (key, texture) in Texs)
            if (texture == null) Texs.Remove(key);
    }

    private static void ForgetAll()
    {
        ReadyMesh.Clear();
        ReadyTex.Clear();
        foreach (var packs in Zips.Values) packs.Close();
        // The keys are copied first because Evict removes from both dictionaries.
        foreach (var key in Protos.Keys.Concat(Texs.Keys).ToArray()) Evict(key);
        Zips.Clear();
        Idle.Clear();
        WornBy.Clear();
        Looks.Clear();
        Park.Clear();
        // Lets the next Trim act without waiting out the rest of its interval.
        _nextTrim = 0;
    }
}
