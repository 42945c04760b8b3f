/*
 * Shows character models side by side and leads them through one shared list of clips while the
 * camera circles. Start picks the model files, builds a rig from each, spaces them out and sets up
 * camera and light. From then on Update turns the camera and calls NextStep whenever the time of
 * the current clip is over. OnGui writes the title, the load result and a name above each body. A
 * null _cam means that no files were found, and both Update and OnGui check it.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>
/// Stands the bodies of the races in a row and has them all play the same clips, with the camera circling round. The
/// settings <c>model</c> (a key, or all) and <c>detail</c> (原版, 加细, 对比) choose them.
/// </summary>
public sealed class ActorPilotScreen : Component, IStart, IUpdate, IGuiPass
{
    private const float Spacing = 60, DegreesPerSecond = 12;

    private static readonly Vector3 Center = new(0, 24, 0), AboveHead = new(0, 52, 0);

    /// <summary>
    /// NextStep loops each entry but the last, which plays once so that the fallen body stays down.
    /// An entry added at the end would take over that role.
    /// </summary>
    private static readonly (string Label, float Seconds, string[] Prefixes)[] Cycle =
    [
        ("待机", 5, ["Wait_1HS", "Wait"]),
        ("走", 5, ["Walk_1HS", "Walk"]),
        ("跑", 5, ["Run_1HS", "Run"]),
        ("攻击一", 3, ["Atk01_1HS", "Atk01"]),
        ("攻击二", 3, ["Atk02_1HS", "Atk02"]),
        ("攻击三", 3, ["Atk03_1HS", "Atk03", "Atk01_1HS", "Atk01"]),
        ("倒下", 5, ["Death_", "Death"]),
    ];

    /// <summary>By the key without its first letter, which is the sex.</summary>
    private static readonly Dictionary<string, string> RaceName = new()
    {
        ["Fighter"] = "人类战士",
        ["Magic"] = "人类法师",
        ["Elf"] = "精灵",
        ["DarkElf"] = "黑暗精灵",
        ["Orc"] = "兽人战士",
        ["Shaman"] = "兽人法师",
        ["Dwarf"] = "矮人",
        ["Tirhan"] = RaceModels.RaceName(5),
    };

    private readonly List<(CharacterRig Rig, string Key, string Label)> _rigs = [];
    private string _msg = "载入中…", _title = "人物动作试点　";
    /// <summary>
    /// One before the first entry, so the first NextStep lands on 0. As _next starts at 0, that
    /// happens in the first Update with a rig.
    /// </summary>
    private int _idx = -1;
    private double _next;
    private Camera? _cam;
    private float _angle, _radius = 85;
    private GuiStyle? _style, _small;

    public static void AutoStart() => new SceneObject("人物动作试点").Add<ActorPilotScreen>();

    public void Start()
    {
        var folder = Path.Combine(TestSettings.ClientData, "Animations");
        var settings = TestSettings.Read() ?? [];
        var files = FilesIn(folder, settings.GetValueOrDefault("model", "all"), settings.GetValueOrDefault("detail", "原版"));
        // Leaving here keeps _cam null: nothing moves, and only the title and this message are
        // drawn.
        if (files.Count == 0)
        {
            _msg = $"找不到模型：{folder}\\*{RaceModels.OrigSuffix}";
            return;
        }

        var plain = new Material(ModelMaterials.ShaderName);
        foreach (var (key, fine) in files) Build(folder, key, fine, plain);
        // Centres the row on x = 0, which needs the final count and so waits for all builds. Two
        // rigs stand at −30 and 30, three at −60, 0 and 60.
        for (var i = 0; i < _rigs.Count; i++) _rigs[i].Rig.Object.Position = new Vector3((i - (_rigs.Count - 1) / 2f) * Spacing, 0, 0);
        // The camera backs away as the row grows: two rigs keep the minimum of 85, three need 105.
        _radius = MathF.Max(85, 35 * _rigs.Count);

        _cam = Viewpoint.Camera();
        (_cam.Near, _cam.Far) = (1, 5000);
        RenderQuality.Apply(_cam);
        if (Scene.Atmosphere.Sun == null) Viewpoint.Sun(40, 30);
        Scene.Atmosphere.Ambient = new Color(0.75f, 0.75f, 0.8f);   // the sun is in their backs

        var parts = _rigs.SelectMany(r => r.Rig.Parts.Values).ToList();
        var (textured, clips) = (parts.Count(part => part.Material?.MainTexture != null), _rigs.Sum(r => r.Rig.ClipNames.Count));
        _msg = $"已载入 {_rigs.Count} 个人物：{parts.Count} 个部件（{textured} 个有贴图）、动作共 {clips} 个";
        Log.Info("[动作试点] " + _msg);
    }

    /// <summary>
    /// Chooses the versions of each matching key. 加细 takes the refined file and falls back to the
    /// original where there is none; 对比 takes both where both exist; any other value takes the
    /// original alone.
    /// </summary>
    private static List<(string Key, bool Fine)> FilesIn(string folder, string model, string detail)
    {
        var files = new List<(string Key, bool Fine)>();
        foreach (var key in RaceModels.KeysIn(folder).Where(key => model == "all" || model.Equals(key, StringComparison.OrdinalIgnoreCase)))
        {
            var fine = detail is "加细" or "对比" && File.Exists(PathOf(folder, key, true));
            if (fine) files.Add((key, true));
            if (!fine || detail == "对比") files.Add((key, false));
        }
        // Sorted by path in ordinal order, so the row does not depend on the order in which the
        // keys were found or on the system's language.
        return [.. files.OrderBy(file => PathOf(folder, file.Key, file.Fine), StringComparer.Ordinal)];
    }

    private static string PathOf(string folder, string key, bool fine) => Path.Combine(folder, key + (fine ? RaceModels.FineSuffix : RaceModels.OrigSuffix));

    private void Build(string folder, string key, bool fine, Material plain)
    {
        var path = PathOf(folder, key, fine);
        try
        {
            // A refined model need not carry clips; then it moves by its original's, as in the game.
            var file = RigFile.Read(path);
            var clips = fine && file.Glb.Animations.Length == 0 ? new CharacterRig.ClipLibrary(RigFile.Read(PathOf(folder, key, false))) : null;
            _rigs.Add((CharacterRig.Build(file, key, plain, clips), fine ? key + "|加细" : key, DisplayName(key) + (fine ? "（加细）" : "")));
        }
        catch (Exception e)
        {
            // A model that can't be read or built is logged and left out of _rigs, so the others
            // still load and close up the row.
            Log.Error($"[动作试点] {path}：{e.Message}");
        }
    }

    /// <summary>
    /// Splits the key into sex and race: MElf becomes 精灵男 and FElf 精灵女. A key with another first
    /// letter or an unlisted race is shown as it is.
    /// </summary>
    private static string DisplayName(string key) =>
        key is ['M' or 'F', .. var race] && RaceName.TryGetValue(race, out var name) ? name + (key[0] == 'M' ? "男" : "女") : key;

    public static string? Find(CharacterRig rig, string[] prefixes) => rig.FindClip(prefixes, StringComparison.Ordinal);

    public void Update()
    {
        if (_cam == null || _rigs.Count == 0) return;
        if (Time.Now >= _next) NextStep();
        // At 12 degrees a second a full circle takes 30 seconds.
        _angle += DegreesPerSecond * Time.Delta;
        _cam.LookAt(Center + Rotations.Forward(8, _angle) * _radius, Center);
    }

    private void NextStep()
    {
        _idx = (_idx + 1) % Cycle.Length;
        var (label, seconds, prefixes) = Cycle[_idx];
        foreach (var (rig, key, _) in _rigs)
        {
            // All rigs start the step together from the clip's beginning. One without a matching
            // clip gets no new order, only a warning in the log.
            if (Find(rig, prefixes) is { } clip) rig.Play(clip, loop: _idx < Cycle.Length - 1, restart: true);
            else Log.Warning($"[动作试点] {key} 没有「{label}」动作");
        }
        (_next, _title) = (Time.Now + seconds, "人物动作试点　" + label);
        Log.Info("[动作试点] 播放 " + label);
    }

    public void OnGui()
    {
        int width = Gui.ScreenWidth, height = Gui.ScreenHeight;
        // Both styles are made once, at the first pass, from the screen height at that time: 1080
        // gives sizes 38 and 21.
        _style ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(16, height / 28) };
        _small ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(12, height / 50), Align = Align.UpperCenter };
        Gui.Label(new Rect(20, 20, width - 40, 60), _title, _style);
        Gui.Label(new Rect(20, 20 + 1.6f * _style.FontSize, width - 40, 60), _msg, _style);
        if (_cam == null) return;
        foreach (var (rig, _, label) in _rigs)
        {
            var at = _cam.WorldToScreen(rig.Object.Position + AboveHead);
            // A point with Z of 0 or less is not in front of the camera and gets no label. Screen
            // Y counts from the bottom and the GUI's from the top, hence the subtraction; 80 is
            // half the label's width.
            if (at.Z > 0) Gui.Label(new Rect(at.X - 80, height - at.Y - 12, 160, 24), label, _small);
        }
    }
}
