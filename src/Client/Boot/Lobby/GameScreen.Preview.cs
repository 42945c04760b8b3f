using System.Collections;
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.State.Lobby;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

// The character of the list as a model: it stands on the stage, and a camera of its own takes its picture for the panel.
public sealed partial class GameScreen
{
    /// <summary>Turns a model that looks along its holder's x axis towards the cameras.</summary>
    private const float PreviewBaseYaw = 270;

    private const int PreviewTries = 3, RightHand = 7, LeftHand = 8;

    /// <summary>Degrees a second while a turn button is held.</summary>
    private const float TurnSpeed = 120;

    /// <summary>Seconds until a new model has settled in its pose.</summary>
    private const float SettleSeconds = 0.4f;

    /// <summary>Panel units from its top: where the feet stand, and where the turn buttons begin.</summary>
    private const float PanelFeet = 267, PanelDragEnd = 287;

    private CharacterRig? _preview;

    /// <summary>The body that is shown or was tried; null has it built anew.</summary>
    private string? _previewKey;
    private int _previewTries;
    private string _previewNote = "";

    private int _pvR, _pvL, _pvPoseR = -1, _pvPoseL = -1;
    private int[] _pvArmor = [];

    /// <summary>Degrees: what the player has turned, and what squares the shoulders.</summary>
    private float _pvYaw, _pvFix;
    private double _pvFixAt = -1;
    private bool _pvFixDone;

    /// <summary>The press that turns the figure.</summary>
    private int _turnPress = -1;

    /// <summary>Heights of its soles and its crown.</summary>
    private float _pvLo, _pvHi = 50;

    private Camera? _pvCam;
    private RenderTexture? _pvRT;

    private static int[] ArmorOf(CharSlot c) => ArmorModels.DressList(c.Paperdoll, ArmorModels.UserInfoBody);

    private static string KeyOf(CharSlot c) => RaceModels.Key(c.Race, c.Sex, c.BaseClass);

    /// <summary>A routine: builds what the characters of the list need, so that stepping through them doesn't halt.</summary>
    private IEnumerator PreloadChars()
    {
        yield return null;
        foreach (var c in S.Lobby.Characters.ToArray())
        {
            yield return RaceModels.Prefetch(KeyOf(c));
            RaceModels.Get(KeyOf(c));
            yield return null;
            WeaponModels.Preload(c.Paperdoll[RightHand]);
            WeaponModels.Preload(c.Paperdoll[LeftHand]);
            yield return null;
            ArmorModels.Preload(KeyOf(c), ArmorOf(c));
            yield return null;
        }
    }

    private void ShowCharacter(CharSlot c, int[] armor)
    {
        var (key, right, left) = (KeyOf(c), c.Paperdoll[RightHand], c.Paperdoll[LeftHand]);
        ShowPreview(key, right, left, armor, right, left);
        ArmorModels.SetLook(_preview, key, c.HairStyle, c.HairColor, c.Face);
        EnchantGlow.Set(_preview, right, c.WeaponEnchant, hero: false);
        WeaponFlow.Set(_preview, right);
    }

    /// <summary>Costs nothing while it shows just this.</summary>
    private void ShowPreview(string key, int rItem, int lItem, int[] armor, int poseR, int poseL)
    {
        if ((rItem, lItem, poseR, poseL) != (_pvR, _pvL, _pvPoseR, _pvPoseL) || !armor.AsSpan().SequenceEqual(_pvArmor))
            (_pvR, _pvL, _pvPoseR, _pvPoseL, _pvArmor, _previewKey) = (rItem, lItem, poseR, poseL, armor, null);
        SetupStage();
        if (key != _previewKey) (_previewKey, _previewTries) = (key, 0);
        else if (_preview != null || _previewTries >= PreviewTries) return;

        DropPreview();
        if (!RaceModels.Prefetch(key).IsCompleted) return;
        _previewTries++;
        if ((_preview = BuildPreview(key)) == null) return;
        (_pvFix, _pvFixDone, _pvFixAt, _previewNote) = (0, false, Time.Now, "");
        TurnPreview();
        FramePreview(_preview, key);
    }

    private CharacterRig? BuildPreview(string key)
    {
        var holder = new SceneObject("预览人物", _stage);
        try
        {
            if (RaceModels.Preview(key, holder, _pvR, _pvL, _pvArmor, _pvPoseR, _pvPoseL) is { } rig)
            {
                // Along x. Shoulders that lay along x themselves would be squared to the front or to the back, by chance.
                rig.Object.LocalRotation = Quaternion.Identity;
                return rig;
            }
        }
        catch (Exception e)
        {
            Log.Warning($"[选角预览] {key} 出错：{e.Message}");
        }
        _previewNote = $"（{key} 模型载入失败，第 {_previewTries} 次）";
        Log.Warning("[选角预览] " + _previewNote);
        holder.Destroy();
        return null;
    }

    private void DropPreview()
    {
        _preview?.Object.Parent?.Destroy();
        _preview = null;
    }

    /// <summary>Measures the body, and aims the main camera at it.</summary>
    private void FramePreview(CharacterRig rig, string key)
    {
        var ground = rig.Object.Parent!.Position.Y;
        var heights = rig.Bones.Values.Where(bone => bone.Exists).Select(bone => bone.Position.Y).DefaultIfEmpty().ToList();
        var (lowest, highest) = (heights.Min(), heights.Max());
        var height = 50f;
        (_pvLo, _pvHi) = (0, height);
        if (highest > lowest)
        {
            _pvLo = MathF.Min(lowest, ground);
            _pvHi = highest + (highest - _pvLo) * 0.07f;
            height = MathF.Max(20, (highest - _pvLo) * 1.12f);
        }
        var middle = ground + height / 2;
        var distance = height / 2 / MathF.Tan(float.DegreesToRadians(_cam.FieldOfView / 2)) * 1.35f;
        LookAtStage(new Vector3(0, middle + 0.08f * height, distance), new Vector3(0, middle, 0));
        Log.Info($"[选角预览] {key}：身高 {height:0}、镜头距离 {distance:0}");
    }

    private void FixPreviewFacing()
    {
        if (_preview?.Object.Parent is not { } holder || _pvFixDone || _pvFixAt < 0 || Time.Now - _pvFixAt < SettleSeconds) return;
        _pvFixDone = true;
        var body = _preview.Bones.Where(bone => bone.Value.Exists && !Holds(bone.Key));
        if (PreviewFacing.Correction([.. body.Select(bone => holder.ToLocal(bone.Value.Position))]) is not { } fix) return;
        _pvFix = fix;
        TurnPreview();
        Log.Info($"[选角预览] {_previewKey} 面向修正 {_pvFix:0}°");

        static bool Holds(string bone) => bone.Contains("Weapon") || bone.Contains("Shield") || bone.Contains("Bow");
    }

    private void TurnPreview() => _preview?.Object.Parent?.Rotation = Rotations.Turn(0, _pvFix + PreviewBaseYaw + _pvYaw);

    /// <param name="turn">−1 or +1 while a turn button of the panel is held.</param>
    private void TurnByHand(Vector2 panel, int turn)
    {
        var area = EquipPanel.ModelArea;
        var grip = new Rect(panel.X + area.X, panel.Y + area.Y, area.W, PanelDragEnd - area.Y);
        var e = Gui.Event!;
        if (ZqGui.DragPress(grip)) _turnPress = e.PressId;
        if (e.Kind == GuiEventKind.Repaint) _pvYaw += turn * TurnSpeed * Time.Delta;
        else if (e.Kind == GuiEventKind.MouseDrag && e.PressId == _turnPress)
        {
            _pvYaw -= 0.5f * e.Delta.X;
            e.Use();
        }
        TurnPreview();
    }

    private Texture? PanelModel(float scale)
    {
        if (_preview == null) return null;
        var area = EquipPanel.ModelArea;
        var (w, h) = (Math.Max(64, (int)MathF.Round(area.W * scale)), Math.Max(64, (int)MathF.Round(area.H * scale)));
        _pvCam ??= MakePanelCamera();
        if (_pvRT == null || (_pvRT.Width, _pvRT.Height) != (w, h))
        {
            _pvRT?.Dispose();
            _pvCam.Target = _pvRT = new RenderTexture(w, h, samples: 4, "预览");
        }
        var seen = (_pvHi - _pvLo) * area.H / EquipPanel.BodyH;
        (_pvCam.Enabled, _pvCam.OrthographicSize, _pvCam.Aspect) = (true, seen / 2, w / (float)h);
        _pvCam.Object.Position = new Vector3(0, seen * ((PanelFeet - area.Y) / area.H - 0.5f) + _pvLo, 500);
        return _pvRT.Texture;
    }

    private static Camera MakePanelCamera()
    {
        var camera = new SceneObject("预览镜头（装备栏）") { Rotation = Rotations.Turn(0, 180) }.Add<Camera>();
        (camera.Orthographic, camera.Near, camera.Far, camera.Depth) = (true, 1, 2000, -5);
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.Clear);
        camera.Object.Add<AuraBloom>();
        return camera;
    }

    private void DropPanelCamera()
    {
        _pvCam?.Object.Destroy();
        _pvRT?.Dispose();
        (_pvCam, _pvRT) = (null, null);
    }
}
