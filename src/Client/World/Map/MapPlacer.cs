using System.Diagnostics;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>
/// The static scenery of one world block, placed nearest to the viewer first. The things themselves are instances in
/// the scene's <see cref="Scenery"/>; <see cref="Root"/> only carries the component that switches them by distance.
/// </summary>
public sealed class MapPlacer
{
    /// <summary>One thing that stands in the world: its parts are Count ids from First on in <see cref="Ids"/>.</summary>
    public readonly record struct Instance(SceneObject Prototype, Matrix4x4 World, int First, int Count);

    // A list that is bad from end to end would fill the log.
    private const int MostFlawsNamed = 20;

    private readonly HashSet<string> _used = new(StringComparer.Ordinal);
    private int _flaws;

    public SceneObject? Root;
    public int Placed, Failed, Prototypes, WaitFrames;

    /// <summary>Milliseconds: the longest step, and where the time went.</summary>
    public long MaxSliceMs, TParse, TWait, TFinish, TPlace;

    public readonly List<string> Errors = [];
    public readonly List<Instance> Instances = [];
    public readonly List<SceneryId> Ids = [];

    /// <summary>Files that were not on the disk; their pack may be on its way.</summary>
    public readonly List<string> Absent = [];

    // ---- the block ----

    /// <summary>All at once; null when the block has no scenery list.</summary>
    public static MapPlacer? Load(string clientData, string block, float focusX, float focusY)
    {
        if (ListOf(clientData, block) == null) return null;
        var placer = new MapPlacer();
        Steps.RunToEnd(BuildSteps(clientData, block, placer, float.MaxValue, false, focusX, focusY));
        return placer;
    }

    private static string? ListOf(string clientData, string block) => ClientPaths.Find(clientData, $"Maps/{block}.json");

    /// <summary>
    /// Places the block's scenery, or only makes its prototypes. Each step works until the budget (milliseconds) is
    /// used up or a model is not ready yet.
    /// </summary>
    public static IEnumerator<object?> BuildSteps(
        string clientData, string block, MapPlacer m, float budget, bool prototypesOnly, float focusX, float focusY)
    {
        if (ListOf(clientData, block) is not { } list)
        {
            m.Absent.Add($"Maps/{block}.json");
            yield break;
        }

        ForgetFailures();
        var slice = new Slice();
        var clock = Stopwatch.StartNew();
        slice.Begin();
        var reading = Task.Run(() => Placement.ReadOrdered(list, block, focusX, focusY));
        while (!reading.IsCompleted)
        {
            yield return reading;
            slice.Begin();
        }
        if (reading.IsFaulted)
        {
            m.Errors.Add("读取地图清单失败：" + Innermost(reading.Exception));
            yield break;
        }
        m.TParse = clock.ElapsedMilliseconds;

        if (!prototypesOnly) m.Root = new SceneObject("地图摆放 " + block);
        var pump = new Pump(clientData, reading.Result);
        pump.Run();

        long waited = 0, finished = 0, placed = 0;
        foreach (var placement in reading.Result)
        {
            var file = placement.File;
            if (file.Length > 0 && !Protos.ContainsKey(file))
            {
                var started = Stopwatch.GetTimestamp();
                var task = Preparation(clientData, file);
                while (!task.IsCompleted)
                {
                    pump.Run();
                    slice.End();
                    m.WaitFrames++;
                    yield return task;
                    slice.Begin();
                }
                var ready = Stopwatch.GetTimestamp();
                waited += ready - started;
                Pending.Remove(file);
                if (!Protos.ContainsKey(file)) FinishProto(file, task, m);
                finished += Stopwatch.GetTimestamp() - ready;
            }
            pump.Run();

            var from = Stopwatch.GetTimestamp();
            var prototype = file.Length > 0 ? Protos.GetValueOrDefault(file) : null;
            if (file.Length > 0)
            {
                if (prototypesOnly) MarkIdle(file);
                else Use(m, file);
            }
            if (!prototypesOnly) m.Place(placement, prototype);
            placed += Stopwatch.GetTimestamp() - from;

            if (slice.Ms < budget) continue;
            slice.End();
            yield return null;
            slice.Begin();
        }
        slice.End();
        m.Absent.AddRange(m._used.Where(NotFound.Contains));
        m.MaxSliceMs = (long)slice.Longest;
        (m.TWait, m.TFinish, m.TPlace) = (Ms(waited), Ms(finished), Ms(placed));
    }

    private static long Ms(long ticks) => ticks * 1000 / Stopwatch.Frequency;

    private void Place(in Placement placement, SceneObject? prototype)
    {
        if (placement.Flaw != null || prototype == null)
        {
            Failed++;
            if (placement.Flaw != null && _flaws++ < MostFlawsNamed) Errors.Add($"摆放 {placement.File}：{placement.Flaw}");
            return;
        }
        var at = WorldCoords.ToScene(placement.Zq.X, placement.Zq.Y, placement.Zq.Z);
        var world = SceneObject.Compose(at, placement.Rotation, placement.Scale);
        var first = Ids.Count;
        foreach (var part in StaticLod.GetProto(prototype).Parts) Root!.Scene.Scenery.Add(part, world, (float)Time.Now, 0, Ids);
        Instances.Add(new Instance(prototype, world, first, Ids.Count - first));
        Placed++;
    }

    /// <summary>Takes the things out of the scene, as many as fit into the budget; true when none is left.</summary>
    public bool Clear(float budget)
    {
        var slice = new Slice();
        slice.Begin();
        var scenery = (Root?.Scene ?? Scene.Current).Scenery;
        while (Ids.Count > 0)
        {
            scenery.Remove(Ids[^1]);
            Ids.RemoveAt(Ids.Count - 1);
            if (Ids.Count % 64 == 0 && slice.Ms >= budget) return Ids.Count == 0;
        }
        return true;
    }

    // ---- prototypes, shared by all blocks ----

    /// <summary>How many models are prepared ahead of the one that is being placed.</summary>
    public static int Ahead { get; set; } = 2;

    /// <summary>No prototype goes before it has been idle for this many seconds.</summary>
    private const float MinIdle = 5;

    public static int IdleKeep { get; set; } = 300;
    public static float IdleSeconds { get; set; } = 120;
    public static long Evicted { get; private set; }
    public static int LiveCount => Protos.Count;
    public static int IdleCount => Idle.Count;

    // A failed file stays here without a prototype, so that it is not tried again at every placement.
    private static readonly Dictionary<string, SceneObject?> Protos = new(StringComparer.Ordinal);
    private static readonly HashSet<string> NotFound = new(StringComparer.Ordinal);
    private static readonly Dictionary<string, Task<PreparedModel>> Pending = new(StringComparer.Ordinal);
    private static readonly IdlePool Idle = new();
    private static SceneObject? _protoRoot;
    private static DataCaches.News _news;

    static MapPlacer() => DataCaches.Register(all: ForgetPrototypes);

    /// <summary>Starts preparations in the order of placement, never more than <see cref="Ahead"/> at once.</summary>
    private sealed class Pump(string clientData, Placement[] placements)
    {
        private readonly HashSet<string> _seen = new(StringComparer.Ordinal);
        private int _next;

        public void Run()
        {
            if (_next == placements.Length) return;
            var running = 0;
            foreach (var task in Pending.Values)
                if (!task.IsCompleted) running++;
            for (; running < Ahead && _next < placements.Length; _next++)
            {
                var file = placements[_next].File;
                if (file.Length == 0 || !_seen.Add(file) || Protos.ContainsKey(file) || Pending.ContainsKey(file)) continue;
                Preparation(clientData, file);
                running++;
            }
        }
    }

    private static Task<PreparedModel> Preparation(string clientData, string file)
    {
        if (!Pending.TryGetValue(file, out var task)) Pending[file] = task = ModelPrep.PrepareAsync(clientData, file);
        return task;
    }

    internal static void FinishProto(string file, Task<PreparedModel> task, MapPlacer m)
    {
        SceneObject? prototype = null;
        if (task.IsFaulted) m.Errors.Add($"{file}：{Innermost(task.Exception)}");
        else if (task.Result.Error is { } error)
        {
            m.Errors.Add(error);
            if (task.Result.NotFound) NotFound.Add(file);
        }
        else
        {
            try
            {
                if (_protoRoot is not { Exists: true }) _protoRoot = new SceneObject("地图原型（共用，不显示）") { Active = false };
                prototype = ModelPrep.Finish(task.Result, _protoRoot);
                if (file.Contains("/_BSP/", StringComparison.Ordinal)) PushBack(prototype);
                m.Prototypes++;
            }
            catch (Exception e)
            {
                m.Errors.Add($"{file}：{e.Message}");
            }
        }
        Protos[file] = prototype;
    }

    /// <summary>Draws the model's surfaces a little farther away, so that they don't flicker against the terrain.</summary>
    public static void PushBack(SceneObject prototype)
    {
        foreach (var renderer in prototype.GetInChildren<Renderer>())
            foreach (var material in renderer.Materials)
            {
                if (material == null || !material.Has("_ZOffF")) continue;
                material.SetFloat("_ZOffF", 1);
                material.SetFloat("_ZOffU", 1);
            }
    }

    internal static void Use(MapPlacer m, string file)
    {
        if (m._used.Add(file)) Idle.Use(file);
    }

    internal static void MarkIdle(string file) => Idle.MarkIdle(file);

    /// <summary>Gives back the prototypes that the block used.</summary>
    public static void Release(MapPlacer? m)
    {
        if (m == null) return;
        foreach (var file in m._used) Idle.Unuse(file);
        m._used.Clear();
        m.Instances.Clear();
    }

    /// <summary>
    /// Frees prototypes that nobody has used for long, and the longest idle ones of too many. Returns how many went.
    /// </summary>
    public static int Trim(int maxPerCall) => Idle.Trim(IdleKeep, IdleSeconds, maxPerCall, Evict, Spared);

    private static bool Spared(string file, double idleSeconds) => idleSeconds < MinIdle || Pending.TryGetValue(file, out var task) && !task.IsCompleted;

    /// <summary>Frees every prototype that no block uses, at once; for the end of a world.</summary>
    public static void ReleaseIdle()
    {
        foreach (var file in Idle.Keys.ToArray()) Evict(file);
        foreach (var (file, task) in Pending.ToArray())
        {
            if (Idle.InUse(file)) continue;
            Pending.Remove(file);
            task.ContinueWith(static t => t.Result.Drop(), TaskContinuationOptions.OnlyOnRanToCompletion);
        }
        if (Protos.Count > 0) return;
        _protoRoot?.Destroy();
        _protoRoot = null;
    }

    private static void ForgetPrototypes()
    {
        Idle.Clear();
        foreach (var file in Protos.Keys.ToArray()) Evict(file);
        ReleaseIdle();
    }

    private static void Evict(string file)
    {
        Idle.Unmark(file);
        NotFound.Remove(file);
        if (Protos.Remove(file, out var prototype) && prototype != null)
        {
            StaticLod.Forget(prototype);
            ModelPrep.Release(prototype);
        }
        Evicted++;
    }

    // Packs may still be coming in while the player walks about: what was missing is looked for again then.
    private static void ForgetFailures()
    {
        if (!_news.Arrived()) return;
        NotFound.Clear();
        foreach (var (file, prototype) in Protos.ToArray())
            if (prototype == null) Protos.Remove(file);
    }

    private static string Innermost(Exception? e) => e?.GetBaseException().Message ?? "";
}
