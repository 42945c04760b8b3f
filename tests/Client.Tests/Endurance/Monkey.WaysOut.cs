/*
 * Checks that a player can still get on after a spell of senseless play, and takes him out of the
 * world and back in. CheckWaysOut and Restart first wait in WaitForSight until covers and
 * cut-scenes are over, then tell as a fault whatever would hold him. Dismiss, Tidy and Tap close
 * what is open. EnterAgain is the way back, which Do takes when InWorld fails.
 */
using Zq.Actor.Effects;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Client.Tests.Endurance;

// Whatever has happened, a player who comes to his senses gets out of it.
internal sealed partial class Monkey
{
    private const int LongestSceneSteps = 1500, PressesToLeave = 300;

    /// <summary>
    /// Dismiss looks for these texts, while Aim leaves them out when it wants text, so that windows
    /// stay open longer.
    /// </summary>
    private static readonly string[] Refusals = ["×", "取消", "回到村庄", "谢谢", "拒绝", "关闭", "结束", "退出观战", "略过", "知道了"];

    private void CheckWaysOut()
    {
        Gui.Window.SetSize(1280, 720);
        // Ends a composition that Type may have left open.
        Gui.Compose("");
        Step(2);
        if (!WaitForSight()) return;
        if (_rig.S.Screen.Observing && !Gui.Shows("结束") && !Gui.Shows("退出观战")) Fault("nothing ends the observer's view");
        if (ZqGui.Dragging != null) Fault("something still hangs on the pointer");
        if (!float.IsFinite(Gui.Scene.MainCamera!.Object.Position.Length())) Fault("the camera is nowhere");

        for (var i = 0; i < 3 && TextEdit.Focused; i++)
        {
            Gui.KeyPress(Key.Escape);
            Step();
        }
        if (InWorld && TextEdit.Focused) Fault($"the box {TextEdit.Focus} keeps the keys");
    }

    /// <summary>
    /// False means either that the world was lost, which is no fault, or that the wait ran out,
    /// which has then been told here.
    /// </summary>
    private bool WaitForSight()
    {
        for (var i = 0; i < LongestSceneSteps && InWorld; i++, Step())
            if (!_rig.Screen.CoverOn && !ScenePlayer.Playing) return true;
        if (InWorld) Fault(ScenePlayer.Playing ? "the cut-scene doesn't end" : "the cover stays");
        return false;
    }

    /// <summary>Through the system menu, answering what lies over it.</summary>
    private void Restart()
    {
        ZqGui.ForgetPlaces();   // as he would drag back what he has dragged away
        // Success is leaving the world: WaitForSight then gives false and ends the loop without a
        // fault.
        for (var i = 0; i < PressesToLeave && WaitForSight(); i++)
        {
            if (Gui.Find("重新开始") is { } restart) Tap(restart);
            if (InWorld) Dismiss();
            if (InWorld) _rig.Screen.MenuPick("SystemMenu");
            Gui.Look();
        }
        if (InWorld) Fault("no way to restart: " + string.Join(" | ", Gui.Drawn.Select(d => d.Text).Distinct().TakeLast(30)));
    }

    private void Tidy()
    {
        for (var i = 0; i < 15 && InWorld; i++) Dismiss();
    }

    private void Dismiss()
    {
        var ways = Gui.Drawn.Where(d => Refusals.Contains(d.Text) || d.Texture.EndsWith("btn_close")).ToList();
        if (ways.Count > 0) Tap(RatherOnTop(ways));
    }

    private void Tap(Drawn what)
    {
        Down(what.Visible.Center);
        Step();
        Up();
        Step();
    }

    /// <summary>Now and then the entry itself is disturbed.</summary>
    private void EnterAgain()
    {
        Gui.Window.SetSize(1280, 720);
        Step(2);
        // If S is still there, InWorld failed because of the offline notice, which has to be
        // confirmed first.
        if (_rig.Screen.S != null) _rig.Game.Press("确定");
        _rig.OnServer(() => _account.SecondPassword = null);
        _rig.ToCharacters();
        _rig.Game.Press("开始游戏");
        _rig.Game.Until(() => _rig.S.World.Me != null, "the character");
        Entries++;
        Note("entry");
        // Either of these may throw him out again before his first deed, which is why Do asks
        // InWorld a second time.
        if (_random.Next(3) == 0) SendBadPackets();
        if (_random.Next(10) == 0) Cut();
        Step(3);
    }
}
