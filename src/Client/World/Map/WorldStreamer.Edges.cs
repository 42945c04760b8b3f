/*
 * Fills the gaps that the blocks leave. BuildSeams lays strips and corner squares between
 * neighbours of equal size, RemoveSeams takes them away by block name, and SeamHeightAt works out
 * the ground height over the same gaps. OpenSea lays and removes water where no block exists;
 * LaySea copies the sea of a neighbour, which SeaOf has a worker read. The dictionaries decide
 * what counts as already there, so an entry must leave them together with its object.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;

namespace Zq.World.Map;

// What lies between and beside the blocks. A block's grid ends one step before its neighbour's first vertex: strips
// close the gap. And where there is no data next to the sea, the sea goes on.
public sealed partial class WorldStreamer
{
    // Two blocks whose seas differ by less than this from it have the same sea.
    private const float SeaLevel = -3780, SeaTolerance = 300;

    private static readonly (int X, int Y)[] Neighbours = [(-1, -1), (-1, 0), (-1, 1), (0, -1), (0, 1), (1, -1), (1, 0), (1, 1)];

    /// <summary>
    /// Keys hold the kind and then the block names between bars, as in X|20_18|21_18|, so that
    /// RemoveSeams can find a name.
    /// </summary>
    private readonly Dictionary<string, SceneObject> _seams = new(StringComparer.Ordinal);

    // Without a surface where no neighbour has a sea.
    private readonly Dictionary<string, (SceneObject? Surface, SourceFiles Files)> _openSea = new(StringComparer.Ordinal);
    private readonly Dictionary<string, (Task<Dictionary<string, object?>?> Sea, SourceFiles Files)> _seaTpl = new(StringComparer.Ordinal);

    /// <summary>A point of a strip: on the near block's edge, or on the far block's.</summary>
    private delegate (Vector3 Position, Vector2 Uv) Pick(int i, bool far);

    private TerrainBlock? TerrainOf(int bx, int by) => _places.GetValueOrDefault((bx, by))?.Terrain;

    /// <summary>All seams of a block, whichever of two neighbours came last.</summary>
    private void BuildSeams(Block b)
    {
        // TrySeams looks only towards +x and +y, so the seams at this block's lower edges come
        // from the calls for its neighbours. Seams already there are skipped.
        for (var i = -1; i <= 1; i++)
            for (var j = -1; j <= 1; j++) TrySeams(b.BX + i, b.BY + j);
    }

    private void TrySeams(int bx, int by)
    {
        if (TerrainOf(bx, by) is not { Mat: { } mat } a) return;
        int n = a.Size - 1;
        TerrainBlock? Beside(int dx, int dy) => TerrainOf(bx + dx, by + dy) is { } t && t.Size == a.Size ? t : null;
        var (e, s, se) = (Beside(1, 0), Beside(0, 1), Beside(1, 1));

        // Column n of this block meets column 0 of the next. The far side takes this block's UV at
        // n + 1, so the texture runs on across the strip.
        if (e != null) Seam($"X|{a.Name}|{e.Name}|", mat, n, (i, far) => (far ? e.Vert(i, 0) : a.Vert(i, n), a.UV(i, far ? n + 1 : n)), true);
        if (s != null) Seam($"Y|{a.Name}|{s.Name}|", mat, n, (i, far) => (far ? s.Vert(0, i) : a.Vert(n, i), a.UV(far ? n + 1 : n, i)), false);

        if (e == null || s == null || se == null) return;
        var key = $"C|{a.Name}|{e.Name}|{s.Name}|{se.Name}|";
        if (_seams.ContainsKey(key)) return;
        _seams[key] = MakeMesh("接缝 " + key, mat, [a.Vert(n, n), e.Vert(n, 0), s.Vert(0, n), se.Vert(0, 0)],
            [a.UV(n, n), a.UV(n, n + 1), a.UV(n + 1, n), a.UV(n + 1, n + 1)], [0, 1, 2, 1, 3, 2]);
    }

    private void Seam(string key, Material material, int n, Pick pick, bool alongR)
    {
        if (_seams.ContainsKey(key)) return;
        var (v, u) = (new Vector3[2 * (n + 1)], new Vector2[2 * (n + 1)]);
        for (var i = 0; i <= n; i++)
        {
            (v[2 * i], u[2 * i]) = pick(i, false);
            (v[2 * i + 1], u[2 * i + 1]) = pick(i, true);
        }
        var t = new int[6 * n];
        for (int i = 0, k = 0; i < n; i++)
        {
            // The two kinds of strip run along different axes, so the corner order is swapped to
            // make both face the same way. For i = 0 the first triangle is 0, 1, 2 or 0, 2, 1.
            int a = 2 * i, b = a + 1, c = a + 2, d = a + 3;
            (t[k++], t[k++], t[k++]) = alongR ? (a, b, c) : (a, c, b);
            (t[k++], t[k++], t[k++]) = alongR ? (b, d, c) : (c, d, b);
        }
        _seams[key] = MakeMesh("接缝 " + key, material, v, u, t);
    }

    /// <summary>
    /// Changes the vertices passed in: they become relative to the first one, taken at the scene
    /// height of server z 0.
    /// </summary>
    private SceneObject MakeMesh(string name, Material material, Vector3[] vertices, Vector2[] uv, int[] triangles)
    {
        var first = vertices[0] with { Y = WorldCoords.ToScene(0, 0, 0).Y };   // as the blocks' own pieces
        for (var i = 0; i < vertices.Length; i++) vertices[i] -= first;
        var seam = new SceneObject(name, Object) { Position = first };
        var renderer = seam.Add<MeshRenderer>();
        renderer.Mesh = new Mesh(name, vertices, null, uv, triangles);
        renderer.Material = material;
        renderer.Enabled = !_under;
        return seam;
    }

    private static void DestroySeam(SceneObject? seam)
    {
        if (seam == null) return;
        // The mesh was made for this seam alone; the material is borrowed from a block and stays.
        seam.Get<MeshRenderer>()?.Mesh?.Dispose();
        seam.Destroy();
    }

    private void RemoveSeams(string name)
    {
        foreach (var (key, seam) in _seams.ToArray())
        {
            // The bars keep 1_18 from matching 21_18. Replace calls this before Complete builds
            // the seams again, since an existing key would be skipped.
            if (!key.Contains($"|{name}|", StringComparison.Ordinal)) continue;
            DestroySeam(seam);
            _seams.Remove(key);
        }
    }

    /// <summary>The ground beyond the block's last vertices: a square between its own and its neighbours' edges.</summary>
    private float? SeamHeightAt(Block block, float x, float y)
    {
        var a = block.Terrain!;
        var (gx, gy) = a.GridAt(x, y);
        // Written as a negation so that NaN fails too. The gap lies from Size - 1 up to Size.
        if (!(gx >= 0 && gy >= 0 && gx < a.Size && gy < a.Size)) return null;
        int c = (int)gx, r = (int)gy;
        return Corner(r, c) is { } z00 && Corner(r, c + 1) is { } z01 && Corner(r + 1, c) is { } z10 && Corner(r + 1, c + 1) is { } z11
            ? TerrainBlock.Within(z00, z01, z10, z11, gx - c, gy - r)
            : null;

        float? Corner(int row, int column)
        {
            // With a Size of 4, row 4 is row 0 of the block at +y. One missing corner makes the
            // whole height null.
            int dx = column == a.Size ? 1 : 0, dy = row == a.Size ? 1 : 0;
            return TerrainOf(block.BX + dx, block.BY + dy) is { } t && t.Size == a.Size ? t.ZAt(dy == 1 ? 0 : row, dx == 1 ? 0 : column) : null;
        }
    }

    // ---- open sea ----

    private void OpenSea(int cx, int cy, float x, float y, float fogEnd)
    {
        foreach (var (name, sea) in _openSea)
        {
            TryParse(name, out var bx, out var by);
            // Where a pack has brought land, the sea stays until that stands.
            var stays = !BlockExists(bx, by) || _places.GetValueOrDefault((bx, by)) is not { Done: true };
            if (stays && DistTo(bx, by, x, y) <= UnloadMargin + fogEnd) continue;
            sea.Surface?.Destroy();
            _openSea.Remove(name);
        }

        // A place noted without a surface counts as known, so it isn't tried again until one of
        // its files changes.
        for (var bx = cx - Ring; bx <= cx + Ring; bx++)
            for (var by = cy - Ring; by <= cy + Ring; by++)
                if ((!_openSea.TryGetValue(Name(bx, by), out var sea) || sea.Files.HaveChanged()) && !BlockExists(bx, by)
                    && DistTo(bx, by, x, y) < LoadMargin + fogEnd) LaySea(bx, by);
    }

    private void LaySea(int bx, int by)
    {
        var beside = Array.ConvertAll(Neighbours, to => SeaOf(bx + to.X, by + to.Y));
        if (!Array.TrueForAll(beside, block => block.Sea.IsCompleted)) return;   // the next decision finds them read

        var (name, files) = (Name(bx, by), new SourceFiles(ClientData));
        // A change in any of the eight neighbours' files makes OpenSea lay this place anew.
        foreach (var block in beside) files.Add(block.Files);
        SceneObject? surface = null;
        // The first sea in the order of Neighbours wins. Find gives an empty tuple when there is
        // none, hence the null check on Sea.
        if (Array.Find(beside, block => block.Sea.Result != null).Sea?.Result is { } neighbour)
        {
            double x0 = LeftOf(bx), y0 = BottomOf(by);
            // A copy, because the neighbour's own description stays cached in _seaTpl; height,
            // pictures and colour carry over.
            var sea = new Dictionary<string, object?>(neighbour)
            {
                ["rect"] = new List<object?> { x0, y0, x0 + BlockSize, y0 + BlockSize },
                ["brush"] = "外海 " + name,
            };
            surface = new SceneObject("外海 " + name, Object);
            WaterSurface.Build(surface, sea, files);
            Engine.Basics.Log.Info($"[地图] {name} 原版没有这块，照隔壁的海面铺一片外海");
        }
        _openSea.GetValueOrDefault(name).Surface?.Destroy();
        _openSea[name] = (surface, files);
    }

    /// <summary>The description of a block's sea, or null; a worker reads it once.</summary>
    private (Task<Dictionary<string, object?>?> Sea, SourceFiles Files) SeaOf(int bx, int by)
    {
        var name = Name(bx, by);
        if (_seaTpl.TryGetValue(name, out var known) && !known.Files.HaveChanged()) return known;
        var files = new SourceFiles(ClientData);
        var file = files.Find($"Terrain/{name}/terrain.json");
        return _seaTpl[name] = (Task.Run(() => ReadSea(name, file)), files);
    }

    /// <summary>
    /// Gives null for a missing or unreadable file too. Errors end here, so LaySea can read the
    /// task's result without an exception.
    /// </summary>
    private static Dictionary<string, object?>? ReadSea(string name, string? file)
    {
        try
        {
            if (file == null) return null;
            return (MiniJson.A(MiniJson.Parse(File.ReadAllText(file)), "water") ?? []).OfType<Dictionary<string, object?>>().FirstOrDefault(IsSea);
        }
        catch (Exception e)
        {
            Engine.Basics.Log.Warning($"[地图] 读 {name} 海面失败：{e.Message}");
            return null;
        }
    }

    /// <summary>
    /// Holds for z strictly between -4080 and -3480; a missing z, or one that isn't a double,
    /// fails.
    /// </summary>
    internal static bool IsSea(Dictionary<string, object?> water) => water.GetValueOrDefault("z") is double z && Math.Abs(z - SeaLevel) < SeaTolerance;
}
