/*
 * Peoples the map with a crowd, an optional player and their name plates. Start calls SpawnPeople
 * once the home block is loaded; the crowd comes first because the player and the plates are given
 * it, and the HUD last because it is set up only for a player. Each race's models are read once
 * and handed to CrowdLod for every figure of that race. TickCrowd then moves the walkers each
 * frame and passes each actor's name opacity to its plate.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.UI.Common;
using Zq.UI.Hud;
using Zq.World.Map;

namespace Zq.Boot;

// The crowd round the home point, the player, and their names.
public sealed partial class MapPilotScreen
{
    private const int UsualCrowd = 40, LargestCrowd = 200;
    /// <summary>
    /// GoldenAngle is in degrees, WalkSpeed in scene units per second along the ground.
    /// </summary>
    private const float GoldenAngle = 137.5f, WalkSpeed = 35, PlateHeight = 62;

    private static readonly Dictionary<string, string> RaceName = new()
    {
        ["MFighter"] = "人类战士男", ["FFighter"] = "人类战士女",
        ["MMagic"] = "人类法师男", ["FMagic"] = "人类法师女",
        ["MElf"] = "精灵男", ["FElf"] = "精灵女",
        ["MDarkElf"] = "黑暗精灵男", ["FDarkElf"] = "黑暗精灵女",
        ["MOrc"] = "兽人战士男", ["FOrc"] = "兽人战士女",
        ["MShaman"] = "兽人法师男", ["FShaman"] = "兽人法师女",
        ["MDwarf"] = "矮人男", ["FDwarf"] = "矮人女",
        [RaceModels.Key(5, 0, 0)] = RaceModels.RaceName(5) + "男", [RaceModels.Key(5, 1, 0)] = RaceModels.RaceName(5) + "女",
    };

    /// <summary>Walks round the crowd's centre; angles in radians.</summary>
    private sealed record Walker(LodActor Actor, float Radius, float Speed)
    {
        /// <summary>
        /// Grows with each TickCrowd, while the radius and the speed (radians per second) stay as
        /// they were made.
        /// </summary>
        public float Angle;
    }

    private readonly List<Walker> _walkers = [];
    /// <summary>
    /// Holds the crowd's plates only; the player's is left out, so TickCrowd doesn't touch its
    /// opacity.
    /// </summary>
    private readonly Dictionary<LodActor, NamePlates.Plate> _plateOf = [];
    private CrowdLod? _crowd;
    private NamePlates? _plates;

    private string AnimationsDir => Path.Combine(_world.ClientData, "Animations");

    /// <summary>Gives the size of the crowd.</summary>
    private int SpawnPeople(Dictionary<string, string> settings)
    {
        // "500" gives 200, "-5" gives 0 and so no crowd, and a missing or unreadable value gives
        // 40.
        var wanted = int.TryParse(settings.GetValueOrDefault("crowd"), out var n) ? Math.Clamp(n, 0, LargestCrowd) : UsualCrowd;
        var count = wanted > 0 ? SpawnCrowd(wanted) : 0;
        if (settings.GetValueOrDefault("player") is { Length: > 0 } key) SpawnPlayer(key);
        SetupPlates();
        if (_player != null) SetupHud();
        return count;
    }

    /// <summary>On a spiral like a sunflower's seeds; every third one walks.</summary>
    private int SpawnCrowd(int count)
    {
        if (!Directory.Exists(AnimationsDir))
        {
            _note = "找不到人物资料夹，人群不摆";
            return 0;
        }
        var templates = BuildTemplates();
        // Both early ways out leave _crowd null, which is why its users test for that.
        if (templates.Count == 0) return 0;
        _crowd = new SceneObject("人群", Object).Add<CrowdLod>();
        _crowd.Cam = _cam;
        for (var i = 0; i < count; i++)
        {
            var (key, fine, orig) = templates[i % templates.Count];
            var actor = _crowd.Add(_crowd.Object, fine, orig, $"{RaceName.GetValueOrDefault(key, key)} {i + 1}");
            // The square root spreads the figures about evenly over the area. Number 0 stands at
            // 0° and 60 units out; number 4 at 550°, which is 190°, and 32 × 2 + 60 = 124 units
            // out.
            var (angle, radius, walks) = (float.DegreesToRadians(i * GoldenAngle), 32 * MathF.Sqrt(i) + 60, i % 3 == 0);
            (actor.Object.Position, actor.Object.Rotation) = (OnCircle(angle, radius), Rotations.Turn(0, Random.Shared.NextSingle() * 360));
            actor.Play(walks ? orig.FindClip("Walk_1HS", "Walk") : orig.FindClip("Wait_1HS", "Wait"), loop: true);
            // Dividing by the radius makes the pace over the ground the same for all: 35 / 60 =
            // 0.58 radians per second for the innermost, 35 / 115.4 = 0.30 for number 3.
            if (walks) _walkers.Add(new Walker(actor, radius, WalkSpeed / MathF.Max(30, radius)) { Angle = angle });
        }
        var first = _crowd.Actors[0];
        var refined = first.Fine == null ? "没有" : $"动作 {first.Fine.ClipNames.Count} 个";
        Log.Info($"[地图试点] 人群复制检查：{first.Label} 原版动作 {first.Orig!.ClipNames.Count} 个、加细版{refined}");
        return count;
    }

    private List<(string Key, CharacterRig? Fine, CharacterRig Orig)> BuildTemplates()
    {
        // Inactive, so that the templates themselves are not shown.
        var holder = new SceneObject("人物原型（不显示）", Object) { Active = false };
        var templates = new List<(string, CharacterRig?, CharacterRig)>();
        // Ordinal order gives the same races the same places on every machine. The try is inside
        // the loop, so a broken file costs one race and not the crowd.
        foreach (var key in RaceModels.KeysIn(AnimationsDir).Order(StringComparer.Ordinal))
            try
            {
                // The original is required and lends its clips to the refined one. A missing
                // refined file gives a null Fine, but one that fails to load throws before Add and
                // drops the race.
                if (BuildRig(key + RaceModels.OrigSuffix, holder) is { } orig)
                    templates.Add((key, BuildRig(key + RaceModels.FineSuffix, holder, orig.Clips), orig));
            }
            catch (Exception e)
            {
                Log.Warning($"[地图试点] 人物 {key} 载入失败：{e.Message}");
            }
        return templates;
    }

    /// <summary>Null when there is no such file.</summary>
    private CharacterRig? BuildRig(string file, SceneObject parent, CharacterRig.ClipLibrary? clips = null)
    {
        if (ClientPaths.Find(AnimationsDir, file) is not { } path) return null;
        var rig = CharacterRig.Build(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(file), null, clips);
        rig.Object.SetParent(parent);
        return rig;
    }

    private void SpawnPlayer(string key)
    {
        // In order of preference: Array.Find takes the refined model when its file exists, else
        // the original.
        string[] models = [key + RaceModels.FineSuffix, key + RaceModels.OrigSuffix];
        if (Array.Find(models, model => ClientPaths.Find(AnimationsDir, model) != null) is not { } file)
        {
            _note = "找不到玩家模型 " + key;
            Log.Warning("[操作试点] " + _note);
            return;
        }
        var holder = new SceneObject("玩家 " + key, Object);
        // A refined model may leave the clips to its original.
        var original = file == models[0] ? BuildRig(models[1], holder) : null;
        // Only its clips are wanted, so the figure is hidden.
        original?.Object.Active = false;
        var rig = BuildRig(file, holder, original?.Clips);

        _player = holder.Add<PlayerPilot>();
        (_player.Cam, _player.World, _player.Crowd, _player.Rig) = (_cam, _world, _crowd, rig);
        _player.IsOverButtons = static point => ZqGui.LayerAt(point) != null;
        // Needs _player set. Init comes after it and after the fields, because it reads the rig
        // and the figure's direction.
        PutPlayerHome();
        _player.Init();
        _orbit = false;
        Log.Info($"[操作试点] 玩家 {key}（{file}）：左半屏拖＝跑、右半屏拖＝转视角（可抬头）、双击地面＝跑过去、双击人＝跑到面前；电脑上 WASD 也能跑");
    }

    private void PutPlayerHome()
    {
        // The usual 40 reach out to 32 × √39 + 60, about 260, so 300 lies just outside them; a
        // larger crowd can surround this point.
        var at = _crowdCenter + new Vector3(0, 0, -300);
        _player!.Object.Position = at with { Y = GroundAt(at, at.Y) };
    }

    private void SetupPlates()
    {
        _plates = new SceneObject("名字牌", Object).Add<NamePlates>();
        (_plates.Cam, _plates.MaxShown, _plates.WallMask) = (_cam, 15, 1u << StaticLod.GroundLayer);
        foreach (var actor in _crowd?.Actors ?? []) _plateOf[actor] = _plates.Add(actor.Object, actor.Label, PlateHeight);
        if (_player != null) _plates.Add(_player.Object, TestSettings.DefaultAccount, PlateHeight).Color = new Color(0.75f, 0.95f, 1);
    }

    private Vector3 OnCircle(float angle, float radius)
    {
        // Angle 0 lies towards +Z and a quarter turn towards +X.
        var at = _crowdCenter + new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * radius;
        return at with { Y = GroundAt(at, _crowdCenter.Y) };
    }

    private void TickCrowd()
    {
        foreach (var walker in _walkers)
        {
            var angle = walker.Angle += walker.Speed * Time.Delta;
            walker.Actor.Object.Position = OnCircle(angle, walker.Radius);
            // The derivative of OnCircle's direction, so the figure looks along its path: at angle
            // 0 it stands at +Z and faces +X.
            walker.Actor.Object.Rotation = Rotations.Towards(new Vector3(MathF.Cos(angle), 0, -MathF.Sin(angle)));
        }
        foreach (var (actor, plate) in _plateOf) plate.Alpha = actor.NameAlpha;
    }
}
