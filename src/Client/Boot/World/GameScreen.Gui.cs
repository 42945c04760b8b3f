using System.Numerics;
using Zq.Actor.Effects;
using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Boot;

// The world's interface, once for every GUI event. Who gets a press is the toolkit's business: every layer tells it what it covers.
public sealed partial class GameScreen
{
    /// <summary>The layers of the running pass: a button's request may reorder the windows while they are drawn.</summary>
    private readonly List<GuiLayer> _pass = [];

    /// <summary>The lowest window that asked for a count in the last pass: the NPC's page goes under it.</summary>
    private GuiLayer? _asking;

    /// <summary>The page or the panels, just asked for. They wait for the release of a press, which is meant for what lies there.</summary>
    private GuiLayer? _called;

    /// <summary>The player sees neither his character nor the interface, so neither takes his keys and presses.</summary>
    private bool Blind => CoverOn || _offline != null || ScenePlayer.Playing;

    private void WorldGui()
    {
        ZqGui.BeginFrame();
        if (ScenePlayer.Playing) return;
        ExpirePending();
        Hotkeys();
        ZqGui.DragUpdate();
        // The second press of a double click would bury the window that the first has opened.
        if (Gui.Event is { Kind: GuiEventKind.MouseDown, ClickCount: 1 } press) RaisePressed(press.ScreenPointer);

        if (_called != null && !Input.Pressing)
        {
            if (_called != _overZ[^1]) _called.Calls++;
            ToTop(_overZ, _called);
            _called = null;
        }
        _pass.Clear();
        if (!ZqGui.HudOnTop) _pass.Add(_gauges);
        _pass.AddRange(_notices);
        _pass.AddRange(_baseZ);
        _pass.AddRange(_z);
        var asking = _pass.IndexOf(_asking!);
        foreach (var layer in _overZ)
        {
            _pass.Insert(layer == _page && asking >= 0 ? asking : _pass.Count, layer);
            if (layer == _page && ZqGui.HudOnTop) _pass.Add(_gauges);
        }
        _pass.AddRange(_questions);
        _asking = null;
        foreach (var layer in _pass)
        {
            DrawLayer(layer);
            if (_s == null) return;   // a button has ended the session
        }
        ZqGui.DrawTip();
        ZqGui.DragFinish();
        if (_showDebug) DebugLabel();
    }

    /// <summary>Panels and questions float over the windows, and leave it to the press to raise what lies under them.</summary>
    private void RaisePressed(Vector2 point)
    {
        var layers = ZqGui.LayersAt(point).OfType<GuiLayer>();
        if (layers.FirstOrDefault() is { } top) ToTop(_overZ, top);
        var pressed = layers.FirstOrDefault(layer => layer != _panels && !_questions.Contains(layer));
        if (pressed == null) return;
        ZqGui.HudOnTop = pressed == _gauges;
        ToTop(_z, pressed);
        ToTop(_baseZ, pressed);
        if (ZqGui.LayerAt(point) is GuiLayer { Key: "战斗画面" or "快捷栏" or "队伍" }) TextBox.Release();   // as a press on the world does
    }

    private void DrawLayer(GuiLayer layer)
    {
        using var _ = ZqGui.Layer(layer);
        using var about = ZqGui.About(layer.Calls);
        var scale = ZqGui.S;
        QtyPrompt.Drawn = false;
        Gui.Guarded(layer.Key, layer.Draw);
        if (QtyPrompt.Drawn) _asking ??= layer;
        ZqGui.S = scale;
    }

    /// <summary>Whether a point (pixels from the top left) belongs to the interface and not to the world behind it.</summary>
    private bool OverUi(Vector2 point) => Blind || ZqGui.LayerAt(point) != null;
}
