/*
 * Draws flat water rectangles and answers how high water stands at a server position. Build turns
 * a parsed description into a scene object: Show makes mesh and material, then the rectangle joins
 * the static Areas list, which SurfaceZ searches and SetUnderground walks. Update picks the
 * picture from the clock, and OnDestroyed takes the rectangle out of the list and gives back its
 * pictures. Areas and _under are shared by all surfaces, so one built underground starts hidden.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>
/// A flat rectangle of water with a flip-book of pictures. All rectangles together tell how high the water stands at
/// a point, and vanish while the player is underground.
/// </summary>
public sealed class WaterSurface : Component, IUpdate
{
    private const float DefaultDensity = 0.5f, DefaultRate = 9;

    /// <summary>
    /// Bounds in server coordinates with X0 &lt;= X1 and Y0 &lt;= Y1, which Build ensures by
    /// sorting the corners; Holds would otherwise reject points inside. The edges count as inside.
    /// </summary>
    private readonly record struct Area(float X0, float Y0, float X1, float Y1, float Z, WaterSurface Owner)
    {
        public bool Holds(float x, float y) => x >= X0 && x <= X1 && y >= Y0 && y <= Y1;
    }

    private static readonly List<Area> Areas = [];
    private static bool _under;

    /// <summary>
    /// Keys that Acquire notes for the pictures in _frames; OnDestroyed releases them.
    /// </summary>
    private readonly List<string> _frameKeys = [];
    private readonly List<Texture> _frames = [];
    private float _rate = DefaultRate;
    private Material? _mat;
    private Mesh? _mesh;
    private MeshRenderer _renderer = null!;
    /// <summary>
    /// The picture now on the material; -1 matches no index, so the first Update with pictures sets
    /// one, even number 0.
    /// </summary>
    private int _shown = -1;

    /// <summary>Builds the described area under the parent. One without "rect" or "z" is logged and left out.</summary>
    public static WaterSurface? Build(SceneObject parent, Dictionary<string, object?> description, SourceFiles files)
    {
        var rect = MiniJson.A(description, "rect");
        if (rect is not { Count: >= 4 } || !MiniJson.Has(description, "z"))
        {
            Log.Warning($"[地形] {parent.Name} 的水面 {MiniJson.S(description, "brush")} 缺 rect 或 z，不画");
            return null;
        }
        float x0 = ModelMaterials.F(rect, 0, 0), y0 = ModelMaterials.F(rect, 1, 0), x1 = ModelMaterials.F(rect, 2, 0), y1 = ModelMaterials.F(rect, 3, 0);
        var z = (float)MiniJson.D(description, "z");

        var surface = new SceneObject("海面 " + MiniJson.S(description, "brush"), parent).Add<WaterSurface>();
        surface.Show(x0, y0, x1, y1, z, Density(description), MiniJson.A(description, "baseColor"));
        // Comes after Show, because SetUnderground uses the _renderer of the listed owners.
        Areas.Add(new Area(MathF.Min(x0, x1), MathF.Min(y0, y1), MathF.Max(x0, x1), MathF.Max(y0, y1), z, surface));

        if (MiniJson.D(description, "frameRate") is > 0 and var rate) surface._rate = (float)rate;
        foreach (var file in FrameFiles(description, files))
            if (Pictures.Acquire(file, surface._frameKeys, true, Wrap.Repeat, 8) is { } frame) surface._frames.Add(frame);
        return surface;
    }

    private void Show(float x0, float y0, float x1, float y1, float z, float density, List<object?>? color)
    {
        // Taken from server coordinates, not from the rectangle's corner, so the pattern runs on
        // across neighbouring rectangles of equal density. At 0.5, one repeat covers 512 units.
        Vector2 Uv(float x, float y) => new(x * density / 256, y * density / 256);
        Object.Position = WorldCoords.ToScene(x0, y0, z);
        // Corners are relative to (x0, y0): server x runs along scene z, and server y along scene
        // x.
        _mesh = new Mesh(Object.Name, [default, new(0, 0, x1 - x0), new(y1 - y0, 0, 0), new(y1 - y0, 0, x1 - x0)],
            null, [Uv(x0, y0), Uv(x1, y0), Uv(x0, y1), Uv(x1, y1)], [0, 1, 2, 1, 3, 2]);
        _mat = new Material("Zq/Water", Object.Name);
        if (color is { Count: >= 4 })
            _mat.SetVector("_BaseColor",
                new Vector4(ModelMaterials.F(color, 0, 0), ModelMaterials.F(color, 1, 0), ModelMaterials.F(color, 2, 0), ModelMaterials.F(color, 3, 0)));
        _renderer = Object.Add<MeshRenderer>();
        _renderer.Mesh = _mesh;
        _renderer.Material = _mat;
        _renderer.Enabled = !_under;
    }

    /// <summary>Repeats of the texture in 256 units.</summary>
    internal static float Density(object? description)
    {
        // The sign is dropped: -0.25 gives 0.25, one repeat in 1024 units. A missing or near-zero
        // value gives the default.
        var density = MathF.Abs(ModelMaterials.F(MiniJson.A(description, "texU"), 0, 0));
        return density > 0.0001f ? density : DefaultDensity;
    }

    // ---- pictures ----

    /// <summary>All picture files of a block's water.</summary>
    internal static IEnumerable<string> FramesOf(object? terrain, SourceFiles files) =>
        (MiniJson.A(terrain, "water") ?? []).SelectMany(water => FrameFiles(water, files)).Distinct();

    internal static Task Fetch(string file) => Pictures.Fetch(file, true, Wrap.Repeat, 8);

    /// <summary>
    /// Keeps the listed order, which is the order of play; names without a file drop out.
    /// </summary>
    private static IEnumerable<string> FrameFiles(object? water, SourceFiles files) =>
        (MiniJson.A(water, "frames") ?? []).Select(name => files.Find($"Terrain/_water/{name}")).OfType<string>();

    public void Update()
    {
        if (_frames.Count == 0 || _mat == null) return;
        var i = FrameAt(Time.Now, _rate, _frames.Count);
        if (i == _shown) return;
        _shown = i;
        _mat.MainTexture = _frames[i];
    }

    /// <summary>
    /// Needs frames above 0, which Update checks first. At 4 seconds and rate 9 with 30 pictures,
    /// 36 % 30 shows number 6.
    /// </summary>
    internal static int FrameAt(double time, float rate, int frames) => (int)((long)(time * rate) % frames);

    // ---- the water of the world ----

    /// <summary>Server z of the highest water over a server position, or null on dry land and underground.</summary>
    public static float? SurfaceZ(float x, float y)
    {
        if (_under) return null;
        float? highest = null;
        // A comparison with null is false, so the negation lets the first match in; later ones
        // must be higher. Areas of destroyed or inactive owners don't count.
        foreach (var area in Areas)
            if (area.Owner is { Exists: true, Object.ActiveInHierarchy: true } && area.Holds(x, y) && !(area.Z <= highest)) highest = area.Z;
        return highest;
    }

    public static void SetUnderground(bool u)
    {
        if (u == _under) return;
        _under = u;
        foreach (var area in Areas)
            if (area.Owner.Exists) area.Owner._renderer.Enabled = !u;
    }

    protected override void OnDestroyed()
    {
        Areas.RemoveAll(a => a.Owner == this || !a.Owner.Exists);
        _mesh?.Dispose();
        _mat?.Dispose();
        foreach (var key in _frameKeys) SharedTex.Release(key);
        _frameKeys.Clear();
        _frames.Clear();
    }
}
