/*
 * Draws the map screen's debug text and button row, and turns presses into changes of the fields
 * that the camera, crowd and frame-rate code read. OnGui runs through the text, the HUD and then
 * one of two button sets, chosen by whether a player exists. Buttons get their place from R, which
 * also reports it to ZqGui as covered. Describe only reads state; the button methods change it.
 */
using System.Text;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

// What the screen tells and what it can be told: a block of text at the top, buttons at the bottom.
public sealed partial class MapPilotScreen
{
    /// <summary>
    /// R divides the screen width by these, so each must be one more than the highest index its
    /// button set passes: 4 with a player, 8 without.
    /// </summary>
    private const int ButtonsWithPlayer = 5, ButtonsWithout = 9;

    private readonly StringBuilder _text = new();
    private bool _debugText = true;
    private GuiStyle? _style;

    public void OnGui()
    {
        // _world is declared with null!, so the compiler gives no warning here; until BuildWorld
        // has set it, Describe would fail.
        if (_world == null) return;
        _style ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(14, Gui.ScreenHeight / 40), WordWrap = true };
        // Describe goes through the loaded blocks and builds a long string, so it runs for the
        // repaint alone; the buttons below must see the other events too.
        if (_debugText && Gui.Event?.Kind == GuiEventKind.Repaint) Tell("地图试点　" + _msg + "\n" + Describe(), _style);
        ZqGui.BeginFrame();
        _hud?.Draw();
        // Disposed when the method ends, so the layer is still open while the buttons are drawn.
        using var _ = ZqGui.Layer(this);
        if (_player != null) PlayerButtons();
        else CameraButtons();
    }

    /// <summary>At the top, or under the HUD's own box.</summary>
    private void Tell(string text, GuiStyle style)
    {
        var rect = new Rect(20, 15 + (_hud?.MeRect.Bottom ?? 0), Gui.ScreenWidth - 40, Gui.ScreenHeight / 3f);
        var height = MathF.Min(rect.H, style.CalcHeight(text, rect.W));
        Gui.Fill(new Rect(rect.X - 10, rect.Y - 7, rect.W + 20, height + 14), new Color(0, 0, 0, 0.4f));   // white on clouds can't be read
        Gui.Label(rect, text, style);
    }

    private string Describe()
    {
        var tier = DisplayTiers.Current;
        _text.Clear().Append($"画质「{tier.Name}」 雾 {tier.FogStart:0}～{tier.FogEnd:0}　FPS {_fps:0}");

        int shown = 0, hidden = 0;
        foreach (var block in _world.Loaded.Values)
        {
            shown += block.Lod?.On3D ?? 0;
            hidden += block.Lod?.Hidden ?? 0;
        }
        _text.Append($"\n房子／树：真模型 {shown}、没画 {hidden}");
        var (cx, cy, _) = WorldCoords.FromScene(_cam.Object.Position);
        _text.Append($"\n镜头在 {TerrainBlock.BlockOf(cx, cy)}；已载入 {string.Join('、', _world.Loaded.Keys)}；最近载入 {_world.LastLoad}"
            + $"（共 {_world.LastLoadMs} 毫秒、最长一帧 {_world.LastSliceMs} 毫秒）");

        if (_crowd != null)
            _text.Append($"\n人群：加细 {Cnt("加细")}、原版 {Cnt("原版")}、剪影 {Cnt("剪影")}、只名字 {Cnt("只名字")}、不显示 {Cnt("不显示")}");
        var (x, y, z) = WorldCoords.FromScene(ListenAt());
        _text.Append($"\n背景音乐：{_music.Now}（音乐区 {_music.Zones} 个、缺 {_music.Missing.Count} 首）　玩家位置 x {x}、y {y}、z {z}");
        _text.Append($"\n环境音：声音点 {_amb.Emitters}、正在响 {_amb.Playing}、已读 {_amb.ClipsLoaded} 种、缺 {_amb.Missing.Count} 种");
        // Yaw adds up without limit as the player looks about, hence the remainder; Pitch is
        // already clamped.
        if (_player != null) _text.Append($"\n玩家：{_player.Status}　视角 左右 {_player.Yaw % 360:0}°、上下 {_player.Pitch:0}°（负的＝抬头）");
        if (_run) _text.Append($"\n跑向人群：离人群 {_runD:0}");
        if (_cross) _text.Append($"\n跑过边界：离中心 {_crossD:0}");
        if (_note.Length > 0) _text.Append('\n').Append(_note);
        if (_plates != null) _text.Append($"\n名字牌：画了 {_plates.Shown} 个（会被房子挡）");
        return _text.ToString();
    }

    private int Cnt(string tier) => _crowd!.Counts.GetValueOrDefault(tier);

    /// <summary>The place of a button in the row.</summary>
    private Rect R(int i)
    {
        var n = _player != null ? ButtonsWithPlayer : ButtonsWithout;
        // The row must fit: at 800 wide with nine buttons, the wished 96 gives way to 788 / 9 - 8
        // = 79 (whole numbers), and the row ends at 795. At 1920 the wished 182.9 is below the
        // limit of 204 and stands.
        var width = MathF.Min(MathF.Max(96, Gui.ScreenWidth / 10.5f), (Gui.ScreenWidth - 12) / n - 8);
        var height = MathF.Max(46, Gui.ScreenHeight / 15f);
        var rect = new Rect(12 + i * (width + 8), Gui.ScreenHeight - height - 20, width, height);
        ZqGui.Cover(ZqGui.Units(rect));
        return rect;
    }

    private void PlayerButtons()
    {
        if (Gui.Button(R(0), "回中心")) PutPlayerHome();
        CommonButtons(1);
        if (Gui.Button(R(4), _debugText ? "调试字：开" : "调试字：关")) _debugText = !_debugText;
    }

    private void CameraButtons()
    {
        if (Gui.Button(R(0), _orbit ? "停止绕圈" : "开始绕圈")) _orbit = !_orbit;
        if (Gui.Button(R(1), "回中心")) (_run, _focus, _pitch, _dist) = (false, _crowdCenter, HomePitch, HomeDistance);
        CommonButtons(2);
        if (Gui.Button(R(5), _run ? "停止跑" : "跑向人群"))
        {
            (_run, _cross, _pause, _orbit) = (!_run, false, false, false);
            RestartRun();
        }
        if (Gui.Button(R(6), "换方向"))
        {
            _yaw += 45;
            _crossD = 0;
            if (_run) RestartRun();
        }
        // R(7) is asked for only during a run, so the empty place is not covered at other times.
        if ((_run || _cross) && Gui.Button(R(7), _pause ? "继续跑" : "暂停")) _pause = !_pause;
        if (Gui.Button(R(8), _cross ? "停止跑过边界" : "跑过边界")) (_cross, _crossD, _pause, _orbit, _run) = (!_cross, 0, false, false, false);
    }

    /// <summary>
    /// Starts 5% beyond the fog's end, so a FogEnd of 2000 gives 2100.
    /// </summary>
    private void RestartRun() => (_runWait, _runD) = (0, DisplayTiers.Current.FogEnd * 1.05f);

    /// <summary>
    /// Takes three places from first on: 1 to 3 with a player, 2 to 4 without.
    /// </summary>
    private void CommonButtons(int first)
    {
        var shadows = _sun.Shadows != SunShadows.Off;
        if (Gui.Button(R(first), shadows ? "关影子" : "开影子")) _sun.Shadows = shadows ? SunShadows.Off : SunShadows.Soft;
        if (Gui.Button(R(first + 1), "画质：" + DisplayTiers.Current.Name))
        {
            DisplayTiers.Cycle();
            // The note may still tell of an automatic step down, which a choice by hand makes
            // stale.
            _note = "";
        }
        if (Gui.Button(R(first + 2), _auto ? "自动降档：开" : "自动降档：关")) _auto = !_auto;
    }
}
