using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.UI.Hud;

/// <summary>
/// The names over heads and things: of one size at every distance, on whole pixels, hidden by walls and lifted off each
/// other. Disabled, it shows nothing and nothing can be picked by its name.
/// </summary>
public sealed class NamePlates : QuadRenderer, IAfterUpdate
{
    private const int MostLifts = 3, FramesPerWallTest = 6, GroundSamples = 8;

    /// <summary>Units by which a far one comes towards the camera: a house hides it, the awning or the tree beside it doesn't.</summary>
    private const float FarPull = 200;

    private const sbyte ShadowOrder = 0, TextOrder = 1, SelectedShadowOrder = 2, SelectedTextOrder = 3;
    private static readonly Color SelectedColor = new(1, 0.9f, 0.3f);

    public sealed class Plate(SceneObject target, Text3D mesh)
    {
        public readonly SceneObject Target = target;

        /// <summary>Shown as it is; the last line is the name.</summary>
        public string Text = "";

        /// <summary>Of its foot above the target.</summary>
        public float Height = 62;

        public float Alpha = 1, Scale = 1;
        public Color Color = Color.White;

        /// <summary>Of the first line of several; with <see cref="TopToLast"/> of all but the last.</summary>
        public Color? TopColor;

        public bool TopToLast;

        /// <summary>A signboard stands behind the lines above the name.</summary>
        public bool Box;

        /// <summary>Pixels from the top left; null when the last pass did not place it.</summary>
        public Rect? ScreenRect { get; internal set; }

        public bool Drawn => ScreenRect != null;

        internal readonly Text3D Main = mesh;

        /// <summary>Where it is drawn: the origin at its lower centre, a step to a pixel.</summary>
        internal Sheet Sheet;

        internal Vector3 Anchor;
        internal float Key;
        internal bool WasShown, BehindWall;

        /// <summary>Half a name looks broken: one that the wall test vouches for is drawn over everything.</summary>
        internal bool InFront;

        internal int NextWallTest;

        internal int TopLines => TopColor == null ? 0 : TopToLast ? Main.Lines - 1 : Math.Min(1, Main.Lines - 1);
    }

    public Camera? Cam;

    /// <summary>The layers that hide a name; 0 for none.</summary>
    public uint WallMask;

    /// <summary>Walls are on those layers only up to this distance; farther names are hidden by the picture's depth.</summary>
    public float WallReach = 1000;

    /// <summary>Height of the terrain under a point: hills hide names too.</summary>
    public Func<Vector3, float?>? Ground;

    public int MaxShown = 500;

    /// <summary>Of a line, on a screen of 1080 pixels.</summary>
    public float PixelHeight = 23;

    /// <summary>The target's: larger, yellow, and never hidden or lifted.</summary>
    public Plate? Selected;

    public Plate? Own;

    public readonly List<Plate> Plates = [];

    private readonly Font3D _font = new(bold: true);

    /// <summary>For the target's and the own one, so that no crowd's letters leave them without any.</summary>
    private readonly Font3D _reservedFont = new(bold: true);

    private readonly List<Plate> _order = [], _placed = [];
    private readonly TakenPlaces _taken = new();
    private Material _inFront = null!, _reserved = null!;
    private Lens _lens;
    private int _wallTests;

    public int Shown => _placed.Count;

    public override int Order => FrameOrder.Plates;

    /// <summary>Those of the last pass, the most important first.</summary>
    internal List<Plate> Placed => _placed;

    /// <summary>1 up to the first distance, going smoothly to 0 at the second.</summary>
    public static float FadeOut(float distance, float from, float to)
    {
        var t = to > from ? Math.Clamp((distance - from) / (to - from), 0, 1) : 0;
        return 1 - t * t * (3 - 2 * t);
    }

    internal static Material OverEverything(Material material)
    {
        material.SetFloat("_Hidable", 0);
        return material;
    }

    public Plate Add(SceneObject target, string text, float height)
    {
        var plate = new Plate(target, new Text3D(_font)) { Text = text, Height = height };
        Plates.Add(plate);
        return plate;
    }

    public void Remove(Plate plate)
    {
        Plates.Remove(plate);
        _placed.Remove(plate);
        plate.ScreenRect = null;
        if (Selected == plate) Selected = null;
        if (Own == plate) Own = null;
    }

    protected override void OnCreated()
    {
        var shader = Shader.Find("Zq/NamePlate");
        if (shader == null) Log.Error("[名字牌] 找不到着色器 Zq/NamePlate");
        Material = new Material(shader ?? Shader.FindOrStandIn("Engine/Sprite"), "名字牌");
        _inFront = OverEverything(Material.Copy());
        _reserved = _inFront.Copy();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Hide();
    }

    protected override void OnDestroyed()
    {
        _font.Dispose();
        _reservedFont.Dispose();
    }

    private void Hide()
    {
        foreach (var plate in _placed) plate.ScreenRect = null;
        _placed.Clear();
    }

    public void AfterUpdate()
    {
        if (Cam == null) return;
        Hide();
        _lens = new Lens(Cam);
        _taken.Clear(_lens.Size, _lens.Scale * PixelHeight);
        PutInOrder();
        foreach (var plate in _order)
        {
            if (Shown >= MaxShown) plate.WasShown = false;
            else Place(plate);
        }
    }

    /// <summary>Near ones first; who was shown counts as nearer, so that two neighbours don't keep changing places.</summary>
    private void PutInOrder()
    {
        _order.Clear();
        foreach (var plate in Plates)
        {
            if (plate.Alpha <= 0.01f || !plate.Target.Exists || !plate.Target.ActiveInHierarchy)
            {
                plate.WasShown = false;
                continue;
            }
            plate.Anchor = plate.Target.Position + plate.Height * Vector3.UnitY;
            plate.Key = plate == Selected ? -1 : Vector3.Distance(_lens.Eye, plate.Anchor) * (plate.WasShown ? 0.7f : 1);
            _order.Add(plate);
        }
        _order.Sort(static (a, b) => a.Key.CompareTo(b.Key));
    }

    private void Place(Plate plate)
    {
        var (foot, depth) = _lens.Project(plate.Anchor);
        var selected = plate == Selected;
        var line = Math.Max(1, (int)MathF.Round(_lens.Scale * PixelHeight * plate.Scale * (selected ? 1.2f : 1)));
        plate.Main.Set(plate.Text, line);
        var box = new Rect(foot.X - plate.Main.Width / 2, foot.Y - line * plate.Main.Lines, plate.Main.Width, line * plate.Main.Lines);
        if (!(depth > Cam!.Near) || box.Right < 0 || box.X > _lens.Size.X || box.Bottom < 0 || box.Y > _lens.Size.Y)
        {
            plate.WasShown = false;
            return;
        }
        plate.InFront = selected || depth < WallReach;
        if (!selected && BehindWall(plate, plate.InFront ? default : _lens.Across(box.W / 2, depth))) return;

        for (var lifts = 0; !selected && lifts < MostLifts && _taken.Covers(box); lifts++) box = box.Moved(0, -1.05f * line);
        _taken.Add(box);
        _placed.Add(plate);
        (plate.ScreenRect, plate.WasShown) = (box, true);

        plate.Sheet = _lens.SheetAt(new Vector2(foot.X, box.Bottom), plate.InFront ? MathF.Max(depth, 1.01f * Cam.Near) : depth - FarPull);
    }

    /// <summary>Each plate is tested every few frames, and the plates take turns.</summary>
    /// <param name="toEnd">From the anchor to its right end, for a plate that a wall before either end would cut.</param>
    private bool BehindWall(Plate plate, Vector3 toEnd)
    {
        if (WallMask == 0) return false;
        if (Time.Frame < plate.NextWallTest) return plate.BehindWall;
        var inTurn = Time.Frame == plate.NextWallTest;
        plate.NextWallTest = Time.Frame + (inTurn ? FramesPerWallTest : 1 + (_wallTests = (_wallTests + 1) % FramesPerWallTest));
        var at = plate.Anchor;
        return plate.BehindWall = Walled(at) || BehindHill(at) || toEnd != default && (Walled(at - toEnd) || Walled(at + toEnd));
    }

    private bool Walled(Vector3 point) => Scene.Colliders.Linecast(_lens.Eye, point, WallMask);

    private bool BehindHill(Vector3 point)
    {
        if (Ground == null || Buried(_lens.Eye) || Buried(point)) return false;   // in a cave the terrain is no obstacle
        for (var i = 1; i < GroundSamples; i++)
            if (Buried(Vector3.Lerp(_lens.Eye, point, (float)i / GroundSamples))) return true;
        return false;

        bool Buried(Vector3 p) => p.Y < Ground(p);
    }

    protected override void Fill(Quads quads)
    {
        foreach (var plate in _placed)
        {
            var selected = plate == Selected;
            var color = (selected ? SelectedColor : plate.Color).WithAlpha(plate.Alpha);
            var top = (plate.TopColor ?? color).WithAlpha(plate.Alpha);
            var reserved = plate.InFront && (selected || plate == Own);
            plate.Main.Font = reserved ? _reservedFont : _font;
            var material = reserved ? _reserved : plate.InFront ? _inFront : Material!;
            quads.Shadow(material, plate.Sheet, plate.Main, new Color(0, 0, 0, 0.8f * plate.Alpha), selected ? SelectedShadowOrder : ShadowOrder);
            quads.Text(material, plate.Sheet, plate.Main, color, selected ? SelectedTextOrder : TextOrder, plate.TopLines, top);
        }
    }

    /// <summary>The camera of one pass, between the world and pixels from the top left.</summary>
    private readonly struct Lens(Camera camera)
    {
        public readonly Vector3 Eye = camera.Object.Position;
        public readonly Vector2 Size = camera.TargetSize;

        /// <summary>The size of a pixel at distance 1.</summary>
        public readonly float Pixel = 2 * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2)) / camera.TargetSize.Y;

        private readonly Vector3 _right = camera.Object.Right, _down = -camera.Object.Up, _forward = camera.Object.Forward;

        public float Scale => MathF.Min(Size.X, Size.Y) / 1080;

        public (Vector2 At, float Depth) Project(Vector3 place)
        {
            var way = place - Eye;
            var depth = Vector3.Dot(way, _forward);
            return (Size / 2 + new Vector2(Vector3.Dot(way, _right), Vector3.Dot(way, _down)) / (depth * Pixel), depth);
        }

        /// <summary>The way of so many pixels to the right, at that depth.</summary>
        public Vector3 Across(float pixels, float depth) => _right * (pixels * depth * Pixel);

        /// <summary>A sheet whose steps fall on the screen's pixels, from the nearest corner of one.</summary>
        public Sheet SheetAt(Vector2 at, float depth)
        {
            var step = depth * Pixel;
            var off = (Vector2.Round(at) - Size / 2) * step;
            return new Sheet(Eye + (_forward * depth + _right * off.X + _down * off.Y), _right * step, _down * step);
        }
    }
}
