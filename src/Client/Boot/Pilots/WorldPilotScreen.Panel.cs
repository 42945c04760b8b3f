/*
 * Draws the test screen's text and its target buttons over the world. OnGui makes the styles once,
 * draws names and lines only in the repaint event, and offers the buttons in every event while
 * something is targeted. A click on a button also sets the fields that HandleInput reads, which
 * keeps the same click from reaching the world.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.State.Combat;
using Zq.State.Target;
using Zq.UI.Common;

namespace Zq.Boot;

// Names over the heads, a few lines of text, and two buttons for the target.
public sealed partial class WorldPilotScreen
{
    private GuiStyle? _style, _small, _small2;

    public void OnGui()
    {
        // Sizes are taken from the screen height at the first call and then kept: 640 gives 20
        // here, 320 the minimum of 16.
        _style ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(16, Gui.ScreenHeight / 32) };
        _small ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(13, Gui.ScreenHeight / 42), Align = Align.MiddleCenter };
        _small2 ??= new GuiStyle(Skin.Label) { FontSize = Math.Max(11, Gui.ScreenHeight / 55), WordWrap = true };
        if (Gui.Event!.Kind == GuiEventKind.Repaint)
        {
            DrawNames(_small);
            DrawLines(1.5f * _style.FontSize);
        }
        ZqGui.BeginFrame();
        using var _ = ZqGui.Layer(this);
        if (_s is { Target.MyTargetId: not 0 and var target }) TargetButtons(target);
    }

    private void DrawNames(GuiStyle style)
    {
        if (_director == null) return;
        foreach (var (id, view) in _director.Views)
        {
            var head = _cam.WorldToScreen(view.HeadPosition);
            // A head behind the camera would otherwise get a label too.
            if (head.Z <= 0) continue;
            style.TextColor = id == _s!.Target.MyTargetId ? Yellow : Color.White;
            Gui.Label(new Rect(head.X - 120, Gui.ScreenHeight - head.Y - 20, 240, 30), Describe(id) + (view.Obj.IsDead ? "（倒下）" : ""), style);
        }
    }

    private void DrawLines(float line)
    {
        float w = Gui.ScreenWidth, h = Gui.ScreenHeight;
        if (_s?.World.Me is { } me)
            Gui.Label(new Rect(10, 10, w, line), $"{me.Name} Lv{me.Level}　血 {me.CurHp}/{me.MaxHp}　魔 {me.CurMp}/{me.MaxMp}", _style);
        if (Target is { } t)
            Gui.Label(new Rect(10, 10 + line, w, line), "目标：" + Describe(t.ObjectId) + (t.MaxHp > 0 ? $"　血 {t.CurHp}/{t.MaxHp}" : ""), _style);
        if (_moveLine.Length > 0) Gui.Label(new Rect(10, 10 + 2 * line, w - 20, 2 * line), "查错 " + _moveLine, _small2);
        // The newest line stands lowest: with 3 entries, a line of 30 and a height of 720 the tops
        // are 620, 650 and 680.
        for (var i = 0; i < _log.Count; i++) Gui.Label(new Rect(10, h - line * (_log.Count - i) - 10, 0.7f * w, line), _log[i], _style);
    }

    private void TargetButtons(int target)
    {
        if (Button(2, "攻击"))
        {
            Log.Info("[世界试点] 按攻击：" + Describe(target));
            CombatRequests.Attack(_s!, target, false);
        }
        if (Button(1, "取消目标")) TargetRequests.Cancel(_s!);
    }

    /// <param name="row">Counted from 1 at the bottom.</param>
    private bool Button(int row, string caption)
    {
        float w = 0.14f * Gui.ScreenWidth, h = 0.1f * Gui.ScreenHeight;
        // At a height of 720 a button is 72 high, so row 1 starts at 638 and row 2 at 556.
        var rect = new Rect(Gui.ScreenWidth - w - 10, Gui.ScreenHeight - row * (h + 10), w, h);
        ZqGui.Cover(ZqGui.Units(rect));
        // After a click HandleInput drops the pointer until a release or a new press, and taps
        // nothing in this frame or the next.
        if (!Gui.Button(rect, caption)) return false;
        (_guiClickFrame, _pressOnUi) = (Time.Frame, true);
        return true;
    }
}
