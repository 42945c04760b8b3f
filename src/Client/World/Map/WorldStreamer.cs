using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>
/// Keeps the world blocks round the camera in the scene. Twice a second it decides: what lies far behind the fog goes,
/// and when nothing is being loaded, the nearest missing block comes, or the models of the next one are made ready.
/// </summary>
public sealed partial class WorldStreamer : Component, IUpdate
{
    private const float Period = 0.5f, MemoryPeriod = 60;
    private const int TrimEach = 4;

    /// <summary>One block in the scene.</summary>
    public sealed class Block(string name, int bx, int by, SourceFiles files)
    {
        public readonly string Name = name;
        public readonly int BX = bx, BY = by;

        /// <summary>Once they have changed, the block is loaded again.</summary>
        internal readonly SourceFiles Files = files;

        /// <summary>The geodata is read by itself: for new floors the ground needn't be built anew.</summary>
        internal SourceFiles? Floors;

        public TerrainBlock? Terrain;
        public MapPlacer? Placer;
        public StaticLod? Lod;

        /// <summary>Milliseconds from its start to its end.</summary>
        public long Ms;

        /// <summary>A block stands in <see cref="Loaded"/> from its first piece of ground on, but is done later.</summary>
        public bool Done;
    }

    public string ClientData = "";
    public Camera? Cam;
    public SunLight? Sun;

    /// <summary>Beyond the end of the fog: where blocks come, and where they go.</summary>
    public float LoadMargin = 5000, UnloadMargin = 10000;

    /// <summary>Milliseconds of loading work in a frame.</summary>
    public float BudgetMs = 6;

    /// <summary>How many blocks round the camera's own are looked at on each side.</summary>
    public int Ring = 1;

    /// <summary>By name. Blocks enter and leave through <see cref="Enter"/> and <see cref="Free"/>.</summary>
    public readonly Dictionary<string, Block> Loaded = new(StringComparer.Ordinal);

    // The same by place: heights are asked for many times a frame, and a name would be a new text each time.
    private readonly Dictionary<(int X, int Y), Block> _places = [];

    public string LastLoad = "";
    public long LastLoadMs, LastSliceMs;
    public readonly List<string> Log = [];

    public event Action<Block>? OnLoaded;
    public event Action<string>? OnUnloaded;
    public event Action<string>? OnWarmed;

    private readonly HashSet<string> _warm = new(StringComparer.Ordinal);

    // Blocks without data, and those whose data could not be loaded; both are tried again when there is new data.
    private readonly Dictionary<string, SourceFiles> _missing = new(StringComparer.Ordinal), _broken = new(StringComparer.Ordinal);

    private double _next, _memLogNext;
    private (int X, int Y)? _priority;
    private bool _under;
    private int _underCnt = -1;

    public void Update()
    {
        MapPlacer.Trim(TrimEach);
        if (Time.RealNow >= _memLogNext)
        {
            _memLogNext = Time.RealNow + MemoryPeriod;
            LogMemory();
        }
        if (Cam is not { Exists: true } || Time.Now < _next) return;
        _next = Time.Now + Period;
        Decide();
    }

    private void Decide()
    {
        var (x, y) = CameraAt();
        int cx = BlockX(x), cy = BlockY(y);
        var fogEnd = DisplayTiers.Current.FogEnd;

        foreach (var block in Loaded.Values.ToArray())
            if (block.Name != LoadingName && DistTo(block.BX, block.BY, x, y) > fogEnd + UnloadMargin) Unload(block.Name);
        foreach (var block in Loaded.Values)
            if (block.Floors?.HaveChanged() == true) LoadFloors(block);
        OpenSea(cx, cy, x, y, fogEnd);
        if (Busy) return;

        // One block in a frame: it may have hundreds of files.
        foreach (var block in Loaded.Values)
        {
            if (!block.Files.WillLook) continue;
            block.Files.HaveChanged();
            _next = 0;
            return;
        }

        if (_priority is var (px, py))
        {
            _priority = null;
            if (Missing(px, py))
            {
                StartLoad(px, py);
                return;
            }
        }
        if (Nearest(cx, cy, x, y, fogEnd + LoadMargin, static _ => true) is var (lx, ly)) StartLoad(lx, ly);
        else if (Nearest(cx, cy, x, y, float.MaxValue, name => !_warm.Contains(name)) is var (wx, wy)) StartWarm(wx, wy);
    }

    /// <summary>Whether it is still to come, or to be built anew.</summary>
    public bool Missing(int bx, int by) =>
        (!_places.TryGetValue((bx, by), out var block) || block.Files.HaveChanged()) && !IsBroken(Name(bx, by)) && BlockExists(bx, by);

    private bool IsBroken(string name) => _broken.TryGetValue(name, out var files) && !files.HaveChanged();

    /// <summary>The nearest block with data that is still to come and passes the test; the first one of equals.</summary>
    private (int X, int Y)? Nearest(int cx, int cy, float x, float y, float within, Func<string, bool> test)
    {
        (int X, int Y)? nearest = null;
        for (var bx = cx - Ring; bx <= cx + Ring; bx++)
            for (var by = cy - Ring; by <= cy + Ring; by++)
            {
                var distance = DistTo(bx, by, x, y);
                if (distance >= within || !test(Name(bx, by)) || !Missing(bx, by)) continue;
                (within, nearest) = (distance, (bx, by));
            }
        return nearest;
    }

    private (float X, float Y) CameraAt()
    {
        if (Cam is not { Exists: true }) return (float.NaN, float.NaN);
        var (x, y, _) = WorldCoords.FromScene(Cam.Object.Position);
        return (x, y);
    }

    // ---- questions ----

    /// <summary>Whether there is anything of that block on the disk.</summary>
    public bool BlockExists(int bx, int by)
    {
        var name = Name(bx, by);
        if (_missing.TryGetValue(name, out var files) && !files.HaveChanged()) return false;
        files = new SourceFiles(ClientData);
        if (files.Find($"Terrain/{name}/terrain.json") != null || files.Find($"Maps/{name}.json") != null) return true;
        _missing[name] = files;
        return false;
    }

    /// <summary>Whether a block near the position is still to come; the loading cover stays until then.</summary>
    public bool NearPending(float x, float y)
    {
        int cx = BlockX(x), cy = BlockY(y);
        for (var bx = cx - Ring; bx <= cx + Ring; bx++)
            for (var by = cy - Ring; by <= cy + Ring; by++)
            {
                if (DistTo(bx, by, x, y) >= DisplayTiers.Current.FogEnd + LoadMargin || IsBroken(Name(bx, by)) || !BlockExists(bx, by)) continue;
                if (!Loaded.TryGetValue(Name(bx, by), out var block) || !block.Done) return true;
            }
        return false;
    }

    /// <summary>Server z of the ground, on the strips between two blocks too; null where nothing is loaded.</summary>
    public float? HeightAt(float x, float y) =>
        _places.GetValueOrDefault((BlockX(x), BlockY(y))) is { Terrain: { } terrain } block ? terrain.HeightAt(x, y) ?? SeamHeightAt(block, x, y) : null;

    /// <summary>The same for a scene point, as a scene height.</summary>
    public float? HeightUnder(Vector3 point)
    {
        var (x, y, _) = WorldCoords.FromScene(point);
        return HeightAt(x, y) - WorldCoords.OriginZ;
    }

    // ---- under the ground ----

    /// <summary>Hides the ground and its water while the player is below it; the scenery stays.</summary>
    public void SetUnderground(bool u)
    {
        if (u == _under && Loaded.Count == _underCnt) return;
        (_under, _underCnt) = (u, Loaded.Count);
        foreach (var block in Loaded.Values)
            if (block.Terrain?.Root is { } root) Show(root, !u);
        foreach (var seam in _seams.Values) Show(seam, !u);
    }

    private static void Show(SceneObject root, bool shown)
    {
        foreach (var renderer in root.GetInChildren<Renderer>()) renderer.Enabled = shown;
    }

    // ---- going ----

    public void Unload(string name)
    {
        if (!Loaded.TryGetValue(name, out var block)) return;
        Free(block);
        GeoData.Unload(block.BX, block.BY);
        RemoveSeams(name);
        Announce(OnUnloaded, name);
        Write("卸下 " + name);
    }

    private void Enter(Block block) => Loaded[block.Name] = _places[(block.BX, block.BY)] = block;

    /// <summary>Everything that the block has in the scene. Thousands of placements go over several frames.</summary>
    private void Free(Block block)
    {
        if (Loaded.GetValueOrDefault(block.Name) == block)
        {
            Loaded.Remove(block.Name);
            _places.Remove((block.BX, block.BY));
        }
        block.Terrain?.Dispose();
        block.Lod?.Destroy();
        if (block.Placer is { } placer) FreePlacer(placer);
        (block.Terrain, block.Lod, block.Placer) = (null, null, null);
    }

    private void FreePlacer(MapPlacer placer)
    {
        if (placer.Root != null) Scene.Routines.Start(DestroySlowly(placer), this);
        MapPlacer.Release(placer);
    }

    private IEnumerator<object?> DestroySlowly(MapPlacer placer)
    {
        try
        {
            while (!placer.Clear(BudgetMs)) yield return null;
        }
        finally
        {
            // Also when the world ends before it is through.
            placer.Clear(float.MaxValue);
            placer.Root?.Destroy();
        }
    }

    /// <summary>The end of the world: nothing of it may stay in the scene, in memory or on the graphics card.</summary>
    protected override void OnDestroyed()
    {
        _job?.Handle?.Stop();
        if (_job != null) Abandon(_job);
        _job = null;
        foreach (var block in Loaded.Values.ToArray())
        {
            Free(block);
            GeoData.Unload(block.BX, block.BY);
        }
        Scene.Routines.StopOwnedBy(this);
        foreach (var seam in _seams.Values) DestroySeam(seam);
        foreach (var (surface, _) in _openSea.Values) surface?.Destroy();
        _seams.Clear();
        _openSea.Clear();
        GeoData.Clear();
        Pictures.ForgetFetched();
        MapPlacer.ReleaseIdle();
    }

    // ---- log ----

    private void Write(string line)
    {
        Log.Add(line);
        Engine.Basics.Log.Info("[地图块] " + line);
    }

    private void LogMemory() => Write(
        $"记忆体：已配置 {Environment.WorkingSet >> 20} MB（托管堆 {GC.GetTotalMemory(false) >> 20} MB）｜地图块 {Loaded.Count}"
        + $"｜原型 {MapPlacer.LiveCount} 种（没人用 {MapPlacer.IdleCount}，累计删 {MapPlacer.Evicted}）"
        + $"｜共用贴图 {SharedTex.Count} 张（累计建 {SharedTex.Created}、删 {SharedTex.Freed}）"
        + $"｜人物贴图缓存 命中 {CharTexCache.Hits}、当场解 {CharTexCache.Misses}");
}
