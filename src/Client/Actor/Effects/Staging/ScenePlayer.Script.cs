/*
 * Reads the table of scenes from one JSON file and works out a scene's length, its place and the
 * time of its moves. LoadAll fills the static table once, and Find picks a scene from it by
 * number. The small readers answer a missing field with a neutral value, so code that runs items
 * needn't test for each one. Forget, registered with DataCaches, empties the scene table and the
 * slide and sound caches, or just the misses they remember.
 */
using System.Globalization;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Effects;

// The file of all scenes, and what is worked out from a scene's items before it begins.
public sealed partial class ScenePlayer
{
    private const string ScriptFile = "Scenes/场景.json";

    /// <summary>No scene lasts longer, whatever its times say.</summary>
    private const float LongestSceneMs = 30 * 60_000;

    /// <summary>
    /// The first is the least time that an item counts for in EndOf, the second a floor for an
    /// actor's last move.
    /// </summary>
    private const float ItemMs = 300, ShortestMoveSeconds = 0.5f;

    /// <summary>
    /// Null means not read yet, and empty means that reading failed; LoadAll and Forget rely on the
    /// difference.
    /// </summary>
    private static Dictionary<string, object?>? _all;

    /// <summary>How long each timed move may take, by its command.</summary>
    private readonly Dictionary<object, float> _moveSec = new(ReferenceEqualityComparer.Instance);

    static ScenePlayer() => DataCaches.Register(all: () => Forget(all: true), misses: () => Forget(all: false));

    public static void LoadAll(string clientData)
    {
        if (_all != null) return;
        try
        {
            if (ClientPaths.Find(clientData, ScriptFile) is { } file) _all = MiniJson.Parse(File.ReadAllText(file)) as Dictionary<string, object?>;
            Log.Info(_all != null ? $"[过场] 载入 {_all.Count} 段" : "[过场] 没有 " + Path.Join(clientData, ScriptFile));
        }
        catch (Exception e)
        {
            Log.Warning("[过场] 读档失败：" + e.Message);
        }
        // An empty table stands for the failure, so later calls don't try the file again until
        // Forget sets the field back to null.
        _all ??= [];
    }

    public static float F(object? o, string key) => FxLibrary.F(Member(o, key), 0);
    public static int I(object? o, string key) => MiniJson.I(o, key);
    public static bool B(object? o, string key) => Member(o, key) is true;
    public static string S(object? o, string key) => MiniJson.S(o, key) ?? "";

    private static object? Member(object? o, string key) => (o as Dictionary<string, object?>)?.GetValueOrDefault(key);

    private static Vector3? Triple(object? o, string key) => MiniJson.A(o, key) is { Count: >= 3 } list ? FxLibrary.V3(list, default) : null;

    /// <summary>In server coordinates; x and y both 0 stand for no place.</summary>
    private static Vector3? PlaceOf(object? command) => Triple(command, "Location") is { } at && (at.X != 0 || at.Y != 0) ? at : null;

    /// <summary>
    /// The places stay nullable, so that a scene without any gives null and not the origin.
    /// </summary>
    private static Vector3? FirstLocation(List<object?> items) => items.SelectMany(CommandsOf).Select(PlaceOf).FirstOrDefault(at => at != null);

    private static IEnumerable<Dictionary<string, object?>> CommandsOf(object? item) => MiniJson.A(item, "npc")?.OfType<Dictionary<string, object?>>() ?? [];

    /// <summary>The number 0 stands for no scene.</summary>
    private static Dictionary<string, object?>? Find(int id) => id == 0 ? null : MiniJson.O(_all, id.ToString(CultureInfo.InvariantCulture));

    /// <summary>Sounds, slides and moves don't make a scene longer.</summary>
    private static float EndOf(List<object?> items)
    {
        // The latest end counts and not the last item's, as a long early shot may outlast what
        // follows. An item at 1000 with a shot of 500 + 2000 and a fade of 300 + 1000 + 300 ends
        // at 3500; one with neither ends at 1300.
        var end = 0f;
        foreach (var item in items)
        {
            var (shot, screen) = (MiniJson.O(item, "cam"), MiniJson.O(item, "scr"));
            var shotMs = F(shot, "Time") + F(shot, "Duration");
            var screenMs = F(screen, "FadeOutDuration") + F(screen, "BlackOutDuration") + F(screen, "FadeInDuration");
            end = MathF.Max(end, F(item, "t") + MathF.Max(ItemMs, MathF.Max(shotMs, screenMs)));
        }
        return MathF.Min(end, LongestSceneMs);
    }

    /// <summary>A timed move lasts until its actor's next one, his last until the end.</summary>
    private void PlanMoves()
    {
        _moveSec.Clear();
        var last = new Dictionary<int, (object Command, float At)>();
        foreach (var item in _items)
        {
            foreach (var command in CommandsOf(item).Where(command => KindOf(command) == Command.TimedMove))
            {
                var (actor, at) = (I(command, "Index"), F(item, "t"));
                // If an actor has moves at 1000 and 4000 in a scene that ends at 6000, the first
                // gets 3 seconds here and the second gets 2 after the loop.
                if (last.TryGetValue(actor, out var earlier)) _moveSec[earlier.Command] = (at - earlier.At) / 1000;
                last[actor] = (command, at);
            }
        }
        // A last move that starts at or near the end still gets half a second, never zero or less.
        foreach (var (command, at) in last.Values) _moveSec[command] = MathF.Max(ShortestMoveSeconds, (_endMs - at) / 1000);
    }

    private static void Forget(bool all)
    {
        // An empty table is itself a remembered miss, so it goes in both cases; a filled one goes
        // only when everything does.
        if (all || _all is { Count: 0 }) _all = null;
        Forget(_slideTex, all);
        Forget(_sfxClips, all);
    }

    private static void Forget<T>(Dictionary<string, T?> cache, bool all) where T : class, IDisposable
    {
        foreach (var (name, kept) in cache)
        {
            if (kept != null && !all) continue;
            kept?.Dispose();
            // Dictionary allows Remove during its own enumeration in current .NET, so no copy of
            // the keys is needed.
            cache.Remove(name);
        }
    }
}
