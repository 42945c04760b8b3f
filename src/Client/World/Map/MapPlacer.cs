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
public sealed partial class MapPlacer
{
    /// <summary>One thing that stands in the world: its parts are Count ids from First on in <see cref="Ids"/>.</summary>
    public readonly record struct Instance(SceneObject Prototype, Matrix4x4 World, int First, int Count);

    // A list that is bad from end to end would fill the log.
    private const int MostFlawsNamed = 20;

    private readonly HashSet<Model> _used = [];
    private int _flaws;

    /// <summary>The things stay switched off until <see cref="StaticLod.TakeOver"/>, and then don't fade in.</summary>
    public bool Waits;

    public SceneObject? Root;
    public int Placed, Failed, Prototypes, WaitFrames;

    /// <summary>Milliseconds: the longest step, and where the time went.</summary>
    public long MaxSliceMs, TParse, TWait, TFinish, TPlace;

    public readonly List<string> Errors = [];
    public readonly List<Instance> Instances = [];
    public readonly List<SceneryId> Ids = [];

    // ---- the block ----

    /// <summary>All at once; null when the block has no scenery list.</summary>
    public static MapPlacer? Load(SourceFiles files, string block, float focusX, float focusY)
    {
        if (files.Find(ListOf(block)) == null) return null;
        var placer = new MapPlacer();
        Steps.RunToEnd(BuildSteps(files, block, placer, float.MaxValue, false, focusX, focusY));
        return placer;
    }

    private static string ListOf(string block) => $"Maps/{block}.json";

    /// <summary>
    /// Places the block's scenery, or only makes its prototypes. Each step works until the budget (milliseconds) is
    /// used up or a model is not ready yet.
    /// </summary>
    public static IEnumerator<object?> BuildSteps(
        SourceFiles files, string block, MapPlacer m, float budget, bool prototypesOnly, float focusX, float focusY)
    {
        if (files.Find(ListOf(block)) is not { } list) yield break;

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
            m.Errors.Add("读取地图清单失败：" + reading.Exception.GetBaseException().Message);
            yield break;
        }
        m.TParse = clock.ElapsedMilliseconds;

        if (!prototypesOnly) m.Root = new SceneObject("地图摆放 " + block);
        var pump = new Pump(files.Folder, reading.Result);
        pump.Run();

        long waited = 0, finished = 0, placed = 0;
        foreach (var placement in reading.Result)
        {
            var model = placement.File.Length > 0 ? Ask(files.Folder, placement.File) : null;
            if (model?.Preparation != null)
            {
                var started = Stopwatch.GetTimestamp();
                while (model.Preparation is { IsCompleted: false } running)
                {
                    pump.Run();
                    slice.End();
                    m.WaitFrames++;
                    yield return running;
                    slice.Begin();
                    model = Ask(files.Folder, placement.File);
                }
                var ready = Stopwatch.GetTimestamp();
                waited += ready - started;
                if (model.Preparation is { } preparation) Finish(model, preparation, m);
                finished += Stopwatch.GetTimestamp() - ready;
            }
            pump.Run();

            var from = Stopwatch.GetTimestamp();
            if (model != null && prototypesOnly) Idle.MarkIdle(model);
            else if (model != null && m._used.Add(model))
            {
                Idle.Use(model);
                files.Add(model.Files);
            }
            if (!prototypesOnly) m.Place(placement, model?.Prototype);
            placed += Stopwatch.GetTimestamp() - from;

            if (slice.Ms < budget) continue;
            slice.End();
            yield return null;
            slice.Begin();
        }
        slice.End();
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
        var arrival = Waits ? Scenery.LongAgo : (float)Time.Now;
        foreach (var part in StaticLod.GetProto(prototype).Parts) Root!.Scene.Scenery.Add(part, world, arrival, 0, Ids, visible: !Waits);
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
}
