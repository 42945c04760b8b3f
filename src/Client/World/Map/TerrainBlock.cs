using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>
/// The ground of one world block: a grid of heights, drawn in pieces of 64 x 64 squares with up to twenty textures
/// mixed by control maps, together with the block's water. Columns run along server x, rows along server y.
/// </summary>
public sealed class TerrainBlock
{
    public const string ShaderName = "Zq/TerrainSplat";

    private const int Piece = 64, HeightZero = 32768;

    // The control maps were painted with this shift.
    private const float TexelShift = 0.125f;

    private readonly List<string> _texKeys = [];
    private readonly List<Mesh> _meshes = [];
    private bool _disposed;

    public string Name = "";

    /// <summary>Server position of the grid's middle vertex, and the spacing of the grid and of its heights.</summary>
    public float LocX, LocY, LocZ, ScaleX = 128, ScaleY = 128, ScaleZ = 76;

    /// <summary>Vertices a side.</summary>
    public int Size = 256;

    public ushort[] Heights = [];
    public SceneObject? Root;
    public Material? Mat;

    /// <summary>Layers 11 to 20, drawn over the first ten; null when there are no more than those.</summary>
    public Material? Over;

    public Color? FogColor;

    public static string BlockOf(float x, float y) => WorldStreamer.Name(WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));

    // ---- loading ----

    /// <summary>All of it at once; null when the block has no terrain.</summary>
    public static TerrainBlock? Load(SourceFiles files, string name)
    {
        TerrainBlock? loaded = null;
        Steps.RunToEnd(LoadSteps(files, name, t => loaded = t, float.NaN, float.NaN, static _ => { }));
        return loaded;
    }

    /// <summary>
    /// Loads in small steps, nearest to the focus first (NaN: the middle). Both callbacks get null when there is no
    /// terrain. Without <paramref name="firstVisible"/> the ground stays hidden. Raises an error on bad data; whatever
    /// was made by then is freed, also when the steps are abandoned.
    /// </summary>
    public static IEnumerator<object?> LoadSteps(
        SourceFiles files, string name, Action<TerrainBlock?>? done, float focusX, float focusY, Action<TerrainBlock?>? firstVisible)
    {
        var heights = files.Find($"Terrain/{name}/height.r16");
        if (files.Find($"Terrain/{name}/terrain.json") is not { } file)
        {
            firstVisible?.Invoke(null);
            done?.Invoke(null);
            yield break;
        }

        var block = new TerrainBlock { Name = name };
        var complete = false;
        try
        {
            var reading = Task.Run(() => block.Read(file, heights, focusX, focusY));
            yield return reading;
            var (description, pieces) = reading.GetAwaiter().GetResult();

            var pictures = new TerrainPictures(files, name, description, block._texKeys);
            using (var materials = pictures.Build(block))
                while (materials.MoveNext()) yield return materials.Current;

            block.Root = new SceneObject("地形 " + name) { Active = false };
            foreach (var piece in pieces)
            {
                yield return piece;
                block.Show(piece.GetAwaiter().GetResult());
                if (block.Root.Active || firstVisible == null) continue;
                block.Root.Active = true;
                firstVisible(block);
            }

            yield return null;
            foreach (var water in MiniJson.A(description, "water") ?? [])
                if (water is Dictionary<string, object?> area) WaterSurface.Build(block.Root, area, files);
            complete = true;
            done?.Invoke(block);
        }
        finally
        {
            if (!complete) block.Dispose();
        }
    }

    /// <summary>On a worker: the description, the heights, and the pieces, of which each has its own task.</summary>
    private (Dictionary<string, object?> Description, List<Task<(Mesh Mesh, Vector3 At)>> Pieces) Read(
        string file, string? heights, float focusX, float focusY)
    {
        var description = MiniJson.Parse(File.ReadAllText(file)) as Dictionary<string, object?> ?? throw new InvalidDataException("terrain.json 不是物件");
        var location = Required(description, "location", 3);
        var scale = Required(description, "scale", 3);
        (LocX, LocY, LocZ) = (Number(location, 0), Number(location, 1), Number(location, 2));
        (ScaleX, ScaleY, ScaleZ) = (Number(scale, 0), Number(scale, 1), Number(scale, 2));
        Size = (int)Number(Required(description, "size", 1), 0);
        FogColor = ReadFog(description);
        if (Size < 2 || ScaleX <= 0 || ScaleY <= 0) throw new InvalidDataException($"地形大小不对：{Size}，格距 {ScaleX}、{ScaleY}");

        var bytes = File.ReadAllBytes(heights ?? throw new InvalidDataException("缺 height.r16"));
        if (bytes.Length / 2 < (long)Size * Size) throw new InvalidDataException($"height.r16 太短：{bytes.Length} 字节，{Size} × {Size} 点");
        Heights = MemoryMarshal.Cast<byte, ushort>(bytes).ToArray();

        var focus = new Vector2(GridFocus(focusX, LocX, ScaleX, Size), GridFocus(focusY, LocY, ScaleY, Size));
        return (description, [.. PieceOrder(Size, focus).Select(p => Task.Run(() => Build(p.Row, p.Column)))]);
    }

    private static List<object?> Required(object description, string key, int count) =>
        MiniJson.A(description, key) is { } list && list.Count >= count ? list : throw new InvalidDataException($"terrain.json 缺 {key}");

    private static float Number(List<object?> list, int i) => ModelMaterials.F(list, i, 0);

    private static float GridFocus(float at, float location, float spacing, int size) =>
        float.IsNaN(at) ? size * 0.5f : (at - location) / spacing + size * 0.5f;

    /// <summary>First row and column of every piece, nearest to the focus (column, row in grid units) first.</summary>
    internal static List<(int Row, int Column)> PieceOrder(int size, Vector2 focus)
    {
        var pieces = new List<(int Row, int Column)>();
        for (var r = 0; r < size - 1; r += Piece)
            for (var c = 0; c < size - 1; c += Piece) pieces.Add((r, c));
        var half = new Vector2(Piece / 2);
        return [.. pieces.OrderBy(p => Vector2.DistanceSquared(new Vector2(p.Column, p.Row) + half, focus))];
    }

    /// <summary>
    /// On a worker. The vertices are counted from the piece's first one, since far from the origin a float has no room for
    /// fractions of a unit; but their heights are the server's, by which the shader paints cliffs.
    /// </summary>
    private (Mesh Mesh, Vector3 At) Build(int r0, int c0)
    {
        int w = Math.Min(Piece, Size - 1 - c0), h = Math.Min(Piece, Size - 1 - r0), stride = w + 1;
        var corner = Vert(r0, c0) with { Y = WorldCoords.ToScene(0, 0, 0).Y };
        var (v, n, u) = (new Vector3[stride * (h + 1)], new Vector3[stride * (h + 1)], new Vector2[stride * (h + 1)]);
        for (int j = 0, i = 0; j <= h; j++)
            for (var l = 0; l <= w; l++, i++)
            {
                v[i] = Vert(r0 + j, c0 + l) - corner;
                n[i] = GridNormal(r0 + j, c0 + l);
                u[i] = UV(r0 + j, c0 + l);
            }

        var t = new int[w * h * 6];
        for (int j = 0, i = 0; j < h; j++)
            for (var l = 0; l < w; l++)
            {
                var a = j * stride + l;
                (t[i++], t[i++], t[i++]) = (a, a + 1, a + stride);
                (t[i++], t[i++], t[i++]) = (a + 1, a + stride + 1, a + stride);
            }
        return (new Mesh($"{Name}#{r0}_{c0}", v, n, u, t), corner);
    }

    private void Show((Mesh Mesh, Vector3 At) piece)
    {
        var mesh = piece.Mesh;
        _meshes.Add(mesh);
        var renderer = new SceneObject(mesh.Name, Root) { LocalPosition = piece.At }.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Materials = Over != null ? [Mat, Over] : [Mat];
    }

    public static Color? ReadFog(object? description) =>
        MiniJson.A(MiniJson.O(description, "fog"), "color") is { Count: >= 3 } c
            ? new Color(Number(c, 0) / 255, Number(c, 1) / 255, Number(c, 2) / 255)
            : null;

    public void Dispose()
    {
        foreach (var mesh in _meshes) mesh.Dispose();
        _meshes.Clear();
        Mat?.Dispose();
        Over?.Dispose();
        Root?.Destroy();
        (Mat, Over, Root) = (null, null, null);
        foreach (var key in _texKeys) SharedTex.Release(key);
        _texKeys.Clear();
        _disposed = true;   // the heights stay: workers of an abandoned load still read them
    }

    // ---- the grid ----

    public float XAt(int c) => LocX + ScaleX * (c - Size / 2);
    public float YAt(int r) => LocY + ScaleY * (r - Size / 2);
    public float ZAt(int r, int c) => LocZ + ScaleZ * (Heights[r * Size + c] - HeightZero) / 256;
    public Vector3 Vert(int r, int c) => WorldCoords.ToScene(XAt(c), YAt(r), ZAt(r, c));
    public Vector2 UV(int r, int c) => new((c + TexelShift) / Size, 1 - (r + TexelShift) / Size);
    public Vector3 GridPos(int r, int c) => Vert(Math.Clamp(r, 0, Size - 1), Math.Clamp(c, 0, Size - 1));

    public Vector3 GridNormal(int r, int c)
    {
        var n = Vector3.Cross(GridPos(r, c + 1) - GridPos(r, c - 1), GridPos(r + 1, c) - GridPos(r - 1, c));
        var length = n.Length();
        if (length <= 0.00001f) return Vector3.Zero;
        return n.Y < 0 ? -n / length : n / length;
    }

    /// <summary>Server z of the ground, or null outside the grid.</summary>
    public float? HeightAt(float x, float y)
    {
        var (gx, gy) = GridAt(x, y);
        if (_disposed || Heights.Length == 0 || !(gx >= 0 && gy >= 0 && gx <= Size - 1 && gy <= Size - 1)) return null;
        int c = Math.Min((int)gx, Size - 2), r = Math.Min((int)gy, Size - 2);
        return Within(ZAt(r, c), ZAt(r, c + 1), ZAt(r + 1, c), ZAt(r + 1, c + 1), gx - c, gy - r);
    }

    /// <summary>Column and row as fractions.</summary>
    internal (float X, float Y) GridAt(float x, float y) => ((x - LocX) / ScaleX + Size / 2, (y - LocY) / ScaleY + Size / 2);

    /// <summary>Height within a square of the grid: on the two triangles that are drawn.</summary>
    internal static float Within(float z00, float z01, float z10, float z11, float fx, float fy) => fx + fy <= 1
        ? z00 + fx * (z01 - z00) + fy * (z10 - z00)
        : z11 + (1 - fx) * (z10 - z11) + (1 - fy) * (z01 - z11);
}
