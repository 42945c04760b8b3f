using System.Numerics;
using Zq.Actor.Effects;
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Boot;

// The world's interface, once for every GUI event. Who gets a press is the toolkit's business: every layer tells it what it covers.
public sealed partial class GameScreen
{
    /// <summary>Pixels that the interface took in the last pass.</summary>
    private readonly List<Rect> _uiRects = [];

    private readonly List<Rect> _covers = [];

    /// <summary>The layers of the running pass: a button's request may reorder the windows while they are drawn.</summary>
    private readonly List<GuiLayer> _pass = [];

    /// <summary>The lowest window that asked for a count in the last pass: the NPC's page goes under it.</summary>
    private GuiLayer? _asking;

    /// <summary>The player sees neither his character nor the interface, so neither takes his keys and presses.</summary>
    private bool Blind => CoverOn || _offline != null || ScenePlayer.Playing;

    private void WorldGui()
    {
        _uiRects.Clear();
        if (ScenePlayer.Playing) return;
        ZqGui.BeginFrame();
        ExpirePending();
        Hotkeys();
        ZqGui.DragUpdate();
        var e = Gui.Event!;
        // The second press of a double click would bury the window that the first has opened.
        if (e is { Kind: GuiEventKind.MouseDown, ClickCount: 1 }) RaisePressed(e.ScreenPointer);

        _pass.Clear();
        _pass.AddRange(_notices);
        _pass.AddRange(_baseZ);
        _pass.AddRange(_z);
        _pass.Insert(_pass.IndexOf(_asking!) is >= 0 and var under ? under : _pass.Count, _page);
        _pass.AddRange(_popups);
        _pass.AddRange(_questions);
        _asking = null;
        foreach (var layer in _pass)
        {
            DrawLayer(layer);
            if (_s == null) return;   // a button has ended the session
        }
        // The player may have put the HUD's boxes just where questions open.
        if (ZqGui.HudOnTop && QuestionShown()) ZqGui.HudOnTop = false;

        if (e.Kind == GuiEventKind.Repaint)
        {
            ZqGui.MainUiRects.Clear();
            ZqGui.MainUiRects.AddRange(_uiRects);
        }
        ZqGui.DrawTip();
        ZqGui.DragFinish();
        if (_showDebug) DebugLabel();
    }

    private bool QuestionShown()
    {
        foreach (var question in _questions)
            if (CoversOf(question).Exists(static r => r.W > 0)) return true;
        return false;
    }

    private void RaisePressed(Vector2 point)
    {
        if (ZqGui.HudOnTop && _hud != null && _hud.Rects.Cover(point)) return;
        // The page has no place in the order of the windows, and what lies under it stays where it is.
        var onPage = CoversOf(_page).Cover(point) && (_asking == null || Uppermost(_z, point) < _z.IndexOf(_asking));
        if (onPage || Raise(_z, point) || Raise(_baseZ, point)) ZqGui.HudOnTop = false;
    }

    private bool Raise(List<GuiLayer> layers, Vector2 point)
    {
        var i = Uppermost(layers, point);
        ToTop(layers, i);
        return i >= 0;
    }

    private int Uppermost(List<GuiLayer> layers, Vector2 point)
    {
        var i = layers.Count - 1;
        while (i >= 0 && !CoversOf(layers[i]).Cover(point)) i--;
        return i;
    }

    private void DrawLayer(GuiLayer layer)
    {
        using var _ = ZqGui.Layer(layer);
        // Before it draws, so that the layers which it opens itself lie on this ground and not under it.
        foreach (var covered in CoversOf(layer))
            if (covered.W > 0) ZqGui.Cover(ZqGui.Units(covered));

        var scale = ZqGui.S;
        QtyPrompt.Drawn = false;
        Gui.Guarded(layer.Key, layer.Draw);
        if (QtyPrompt.Drawn) _asking ??= layer;
        ZqGui.S = scale;
        if (_s == null) return;
        foreach (var covered in CoversOf(layer))
            if (covered.W > 0) _uiRects.Add(covered);
    }

    private List<Rect> CoversOf(GuiLayer layer)
    {
        _covers.Clear();
        layer.Covers(_covers);
        return _covers;
    }

    /// <summary>Whether a point (pixels from the top left) belongs to the interface and not to the world behind it.</summary>
    private bool OverUi(Vector2 point) => Blind || ZqGui.LayerAt(point) != null;
}
