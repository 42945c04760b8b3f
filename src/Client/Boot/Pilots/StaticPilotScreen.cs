/*
 * Lays out the scenery models found in the client data in a grid and circles a camera round it,
 * with a name over each model. Start builds the models, which also finds the widest, then spaces
 * the grid by that and sets the camera by the grid's size, so this order matters. _cam stays null
 * when the folder is missing, and Update and OnGui take that as nothing to show but the message.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>Shows every scenery model of the client data on one field, eight in a row, with the camera circling round.</summary>
public sealed class StaticPilotScreen : Component, IStart, IUpdate, IGuiPass
{
    private const int Columns = 8;
    private const float WidestCell = 4000, Gap = 1.1f, DegreesPerSecond = 8;

    /// <summary>
    /// Radius is half the diagonal of the model's box; OnGui lifts the name by it.
    /// </summary>
    private readonly List<(SceneObject Model, string Name, float Radius)> _items = [];
    private string _msg = "载入中…";
    private Camera? _cam;
    private float _angle, _radius = 1000;
    private Vector3 _center;
    private GuiStyle? _style, _small;

    public static void AutoStart() => new SceneObject("静态模型试点").Add<StaticPilotScreen>();

    public void Start()
    {
        var folder = Path.Combine(TestSettings.ClientData, "StaticMeshes");
        if (!Directory.Exists(folder))
        {
            _msg = "找不到资料夹：" + folder;
            return;
        }

        // Looks exactly one folder down; the ordinal sort keeps the grid's order the same from run
        // to run.
        var files = Directory.EnumerateDirectories(folder).SelectMany(d => Directory.EnumerateFiles(d, "*.glb")).Order(StringComparer.Ordinal).ToArray();
        var cell = 1f;
        foreach (var file in files) Build(file, ref cell);
        // Needs the widest model, so it waits for all of them: a cell of 600 gives steps of 660,
        // one of 9000 is cut to 4000 and gives 4400.
        Arrange(MathF.Min(cell, WidestCell) * Gap);

        _cam = Viewpoint.Camera();
        (_cam.Far, _cam.Near) = (6 * _radius, 5);
        var air = Scene.Atmosphere;
        if (air.Sun == null) Viewpoint.Sun(45, 30);
        air.Ambient = new Color(0.5f, 0.5f, 0.55f);
        _msg = $"已载入 {_items.Count} 个静态模型（{files.Length} 个档）";
        Log.Info("[静态模型试点] " + _msg);
    }

    private void Build(string file, ref float cell)
    {
        try
        {
            var model = StaticModel.Build(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file));
            var half = Bounds(model).Extents;
            // One such size would spoil the cell width for the whole grid. The model is destroyed
            // as it never gets into _items, and the throw ends in the catch below, which logs it
            // and lets the next file go on.
            if (!float.IsFinite(half.Length()))
            {
                model.Destroy();
                throw new InvalidDataException("有顶点不是有限的数");
            }
            _items.Add((model, model.Name, half.Length()));
            cell = MathF.Max(cell, 2 * MathF.Max(half.X, half.Z));
        }
        catch (Exception e)
        {
            Log.Error($"[静态模型试点] {file}：{e.Message}");
        }
    }

    private void Arrange(float step)
    {
        for (var i = 0; i < _items.Count; i++) _items[i].Model.Position = new Vector3(step * (i % Columns), 0, step * (i / Columns));
        // Rounds up: 17 models give 16 / 8 + 1 = 3 rows. None gives -1 / 8 + 1 = 1, since
        // whole-number division drops towards zero.
        var rows = (_items.Count - 1) / Columns + 1;
        _center = new Vector3(step * Math.Min(_items.Count, Columns) / 2, 0, step * rows / 2);
        _radius = MathF.Max(800, step * Math.Max(4, rows));
    }

    /// <summary>The box round all that is drawn of an object; a unit box when nothing is.</summary>
    public static Bounds Bounds(SceneObject o)
    {
        Bounds? box = null;
        // The first renderer's box starts the union, so no empty box at the origin gets in.
        foreach (var renderer in o.GetInChildren<Renderer>()) box = box?.Join(renderer.Bounds) ?? renderer.Bounds;
        return box ?? new Bounds(o.Position, new Vector3(0.5f));
    }

    public void Update()
    {
        if (_cam == null) return;
        _angle += DegreesPerSecond * Time.Delta;
        // Looks down at 30° and takes 45 seconds for a full turn.
        _cam.LookAt(_center - Rotations.Forward(30, _angle) * _radius, _center);
    }

    public void OnGui()
    {
        int width = Gui.ScreenWidth, height = Gui.ScreenHeight;
        _style ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(16, height / 30) };
        _small ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(11, height / 60), Align = Align.UpperCenter };
        Gui.Label(new Rect(20, 20, width - 40, 60), "静态模型试点　" + _msg, _style);
        if (_cam == null) return;
        foreach (var (model, name, radius) in _items)
        {
            var at = _cam.WorldToScreen(model.Position + new Vector3(0, radius, 0));
            // Models behind the camera are left out. Screen points count from the bottom and
            // labels from the top, hence the height minus Y.
            if (at.Z > 0) Gui.Label(new Rect(at.X - 120, height - at.Y - 12, 240, 24), name, _small);
        }
    }
}
