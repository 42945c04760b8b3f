using System.Diagnostics;
using Zq.Data.Common;
using Zq.Engine.Scenes;

namespace Zq.World.Map;

// Loading: one job at a time, a few milliseconds of it in each frame.
public sealed partial class WorldStreamer
{
    private sealed class Job(string name, bool warm, SourceFiles files)
    {
        public readonly string Name = name;

        /// <summary>Only makes the models ready, without placing anything.</summary>
        public readonly bool Warm = warm;

        /// <summary>Null during its first step.</summary>
        public Routine? Handle;

        public readonly SourceFiles Files = files;
        public Block? Block;
        public MapPlacer? Placer;

        public Slice Slice;
    }

    private Job? _job;

    public bool Busy => _job != null;
    public string JobText => _job == null ? "空闲" : (_job.Warm ? "预热 " : "载入 ") + _job.Name;
    private string? LoadingName => _job is { Warm: false } job ? job.Name : null;

    private Job NewJob(int bx, int by, bool warm) => new(Name(bx, by), warm, new SourceFiles(ClientData));
    private void StartLoad(int bx, int by, float focusX = float.NaN, float focusY = float.NaN) =>
        StartJob(NewJob(bx, by, false), job => LoadSteps(job, bx, by, focusX, focusY));

    private void StartWarm(int bx, int by) => StartJob(NewJob(bx, by, true), WarmSteps);

    private void StartJob(Job job, Func<Job, IEnumerator<object?>> steps)
    {
        _job = job;
        var handle = Scene.Routines.Start(Guarded(job, steps(job)), this);
        job.Handle = handle;
    }

    /// <summary>Runs a job so that an error in it ends the job alone, and the streamer goes on with other blocks.</summary>
    private IEnumerator<object?> Guarded(Job job, IEnumerator<object?> steps)
    {
        using var _ = steps;
        while (Exists)
        {
            bool more;
            try
            {
                more = steps.MoveNext();
            }
            catch (Exception e)
            {
                Engine.Basics.Log.Warning($"[地图块] {job.Name} {(job.Warm ? "预热" : "载入")}失败，这个世界里不再试：{(e is InvalidDataException ? e.Message : e)}");
                _broken[job.Name] = job.Files;
                Abandon(job);
                more = false;
            }
            if (!more) break;
            yield return steps.Current;
        }
        if (_job == job) _job = null;
        if (!job.Warm) _next = 0;
    }

    /// <summary>Frees what an unfinished job has made so far.</summary>
    private void Abandon(Job job)
    {
        if (job.Block is not { } block) return;
        block.Placer ??= job.Placer;
        Free(block);
        job.Block = null;
        // What could not be built is still walked on, by its floors alone.
        if (!Loaded.ContainsKey(job.Name) && !_broken.ContainsKey(job.Name)) GeoData.Unload(block.BX, block.BY);
    }

    private IEnumerator<object?> LoadSteps(Job job, int bx, int by, float focusX, float focusY)
    {
        var clock = Stopwatch.StartNew();
        var block = job.Block = new Block(job.Name, bx, by, job.Files);
        // What stands there stays until the new block is complete, which is hidden till then.
        var old = Loaded.GetValueOrDefault(job.Name);
        var hidden = old is { Terrain: not null } or { Placer: not null };
        GeoData.Preload(bx, by);
        if (float.IsNaN(focusX) || float.IsNaN(focusY)) (focusX, focusY) = CameraAt();

        using (var terrain = TerrainBlock.LoadSteps(job.Files, job.Name, t => block.Terrain = t, focusX, focusY, hidden ? null : FirstVisible))
        {
            job.Slice.Begin();
            while (terrain.MoveNext())
            {
                if (!Steps.Waits(terrain) && job.Slice.Ms < BudgetMs) continue;
                do
                {
                    job.Slice.End();
                    yield return null;
                    job.Slice.Begin();
                }
                while (Steps.Waits(terrain));
            }
            job.Slice.End();
        }
        if (!hidden) Enter(block);
        var terrainMs = clock.ElapsedMilliseconds;
        var firstFrame = Engine.Basics.Time.Frame;

        var placer = job.Placer = new MapPlacer { Waits = hidden };
        var (x, y) = CameraAt();
        using (var placing = MapPlacer.BuildSteps(job.Files, job.Name, placer, BudgetMs, false, x, y))
            while (placing.MoveNext()) yield return null;
        job.Slice.Note(placer.MaxSliceMs);

        if (placer.Root != null)
        {
            block.Placer = placer;
            using (var detail = StaticLod.AttachSteps(placer, Cam, BudgetMs, lod => block.Lod = lod))
                while (detail.MoveNext()) yield return null;
            job.Slice.Note(block.Lod?.MaxSliceMs ?? 0);
        }
        WarnOf(job.Name, placer);

        block.Ms = clock.ElapsedMilliseconds;
        LastSliceMs = (long)job.Slice.Longest;
        if (old != null) Replace(old, block);
        Complete(block);
        Write($"载入 {job.Name}（分帧）：{Summary(block, placer)}，共 {block.Ms} 毫秒，最长一帧 {LastSliceMs} 毫秒"
            + $"｜地形 {terrainMs}、读清单 {placer.TParse}、等后台 {placer.TWait}（{placer.WaitFrames} 帧）、建原型 {placer.TFinish}、摆放 {placer.TPlace}"
            + $"、远近登记 {block.Lod?.SetupMs ?? 0}｜摆放阶段 {Engine.Basics.Time.Frame - firstFrame} 帧");
        job.Block = null;
        Announce(OnLoaded, block);

        void FirstVisible(TerrainBlock? t)
        {
            block.Terrain = t;
            Enter(block);
        }
    }

    private IEnumerator<object?> WarmSteps(Job job)
    {
        var clock = Stopwatch.StartNew();
        var placer = new MapPlacer();
        var (x, y) = CameraAt();
        using (var placing = MapPlacer.BuildSteps(job.Files, job.Name, placer, BudgetMs, true, x, y))
            while (placing.MoveNext()) yield return null;
        _warm.Add(job.Name);
        Write($"预热 {job.Name}：新原型 {placer.Prototypes} 种，共 {clock.ElapsedMilliseconds} 毫秒（分帧，最长一帧 {placer.MaxSliceMs} 毫秒）");
        Announce(OnWarmed, job.Name);
    }

    /// <summary>Loads a block within the call; for developer screens and tests.</summary>
    public Block LoadNow(int bx, int by, float focusX, float focusY)
    {
        var name = Name(bx, by);
        if (Loaded.TryGetValue(name, out var loaded)) return loaded;

        var clock = Stopwatch.StartNew();
        var files = new SourceFiles(ClientData);
        var block = new Block(name, bx, by, files) { Terrain = TerrainBlock.Load(files, name) };
        var placer = MapPlacer.Load(files, name, focusX, focusY);
        if (placer?.Root != null)
        {
            block.Placer = placer;
            block.Lod = StaticLod.Attach(placer, Cam);
        }
        if (placer != null) WarnOf(name, placer);
        block.Ms = clock.ElapsedMilliseconds;
        _warm.Add(name);
        Complete(block);
        Write($"载入 {name}（一次做完）：{Summary(block, placer)}，{block.Ms} 毫秒");
        Announce(OnLoaded, block);
        return block;
    }

    private void Complete(Block block)
    {
        block.Done = true;
        LoadFloors(block);
        Enter(block);
        BuildSeams(block);
        _underCnt = -1;   // pieces of ground that came since the last look are shown
        (LastLoad, LastLoadMs) = (block.Name, block.Ms);
    }

    private static void LoadFloors(Block block)
    {
        var replaced = block.Floors != null;
        (block.Floors = new SourceFiles(GeoData.Dir)).Find(GeoData.FileOf(block.BX, block.BY));
        GeoData.Preload(block.BX, block.BY, replaced);
    }

    private void Replace(Block old, Block block)
    {
        Free(old);
        block.Terrain?.Root?.Active = true;
        if (block.Placer is { Waits: true }) block.Lod?.TakeOver(Cam);
        RemoveSeams(old.Name);
        Announce(OnUnloaded, old.Name);
    }

    /// <summary>A listener's error is its own: the block stays.</summary>
    private static void Announce<T>(Action<T>? listeners, T what)
    {
        try
        {
            listeners?.Invoke(what);
        }
        catch (Exception e)
        {
            Engine.Basics.Log.Failure("[地图块] listener", e);
        }
    }

    private static string Summary(Block block, MapPlacer? placer) =>
        $"地形{(block.Terrain != null ? "有" : "没有")}、摆放 {placer?.Placed ?? 0} 个（新原型 {placer?.Prototypes ?? 0} 种、失败 {placer?.Failed ?? 0}）";

    private static void WarnOf(string name, MapPlacer placer)
    {
        foreach (var error in placer.Errors) Engine.Basics.Log.Warning($"[地图块 {name}] {error}");
    }

    // ---- what can't wait ----

    /// <summary>Puts a block first, after a teleport: a job for another one stops and gives back what it has.</summary>
    public void Prioritize(int bx, int by)
    {
        _priority = (bx, by);
        _next = 0;
        if (_job is not { Handle: { } handle } job || !job.Warm && job.Name == Name(bx, by)) return;
        handle.Stop();
        _job = null;
        Abandon(job);
        Write($"传送：停下{(job.Warm ? "预热" : "载入")} {job.Name}，先载 {Name(bx, by)}");
    }

    /// <summary>
    /// Loads a block ahead of everything else, for the world entry, which runs this once a frame:
    /// <paramref name="terrainReady"/> when there is ground to stand on, <paramref name="done"/> at the end; both get null
    /// when another block has become more urgent, or this one can't be loaded.
    /// </summary>
    public IEnumerator<object?> LoadAsync(int bx, int by, float focusX, float focusY, Action<Block?>? terrainReady, Action<Block?>? done)
    {
        var name = Name(bx, by);
        var told = false;
        if (LoadingName != name && Loaded.GetValueOrDefault(name) is not { Done: true })
        {
            Prioritize(bx, by);
            _priority = null;
            if (!IsBroken(name)) StartLoad(bx, by, focusX, focusY);
        }
        while (LoadingName == name)
        {
            if (!told && Loaded.TryGetValue(name, out var begun)) Tell(begun);
            yield return null;
        }

        var result = Loaded.GetValueOrDefault(name);
        if (!told) Tell(result);
        done?.Invoke(result);

        void Tell(Block? b)
        {
            told = true;
            terrainReady?.Invoke(b);
        }
    }
}
