/*
 * Checks which of two overlapping layers gets a press, and how a skill slot fires and cools down.
 * The constructor builds a GUI whose draw callback puts the HUD before or after a window,
 * depending on ZqGui.HudOnTop. Window, player panel and slots write into one list, so its order
 * shows who got which input.
 */
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.UI.Common;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Hud;

/// <summary>The HUD, and a window that lies over its upper left corner.</summary>
public sealed class HudViewTests : IDisposable
{
    private static readonly Rect Window = new(0, 0, 100, 50);

    private readonly HeadlessGui _gui;
    private readonly HudView _hud;
    private readonly List<string> _done = [];

    public HudViewTests()
    {
        // The callback uses _hud, which is set after the GUI has been made, so no frame may run
        // before the constructor ends.
        _gui = new HeadlessGui(1280, 675, () =>
        {
            ZqGui.BeginFrame();
            if (!ZqGui.HudOnTop) _hud!.Draw();
            using (ZqGui.Layer("window", ZqGui.Units(Window)))
                if (ZqGui.Hit(Window)) _done.Add("window");
            if (ZqGui.HudOnTop) _hud!.Draw();
        });
        _hud = new SceneObject("hud").Add<HudView>();
        (_hud.OnSelfClick, _hud.OnSlot) = (() => _done.Add("self"), slot => _done.Add($"slot {slot}"));
    }

    /// <summary>
    /// Both flags are static and would carry over into the next test.
    /// </summary>
    public void Dispose()
    {
        (ZqGui.HudOnTop, ZqGui.IsMobile) = (false, false);
        _gui.Dispose();
    }

    [Theory]
    [InlineData(false, 179)]
    [InlineData(true, 358)]
    public void WhicheverLiesAboveGetsThePress(bool mobile, float width)
    {
        ZqGui.IsMobile = mobile;
        _gui.Frame();
        // (70, 30) lies in the window of 100 × 50 and (150, 70) beside it, which gives "window"
        // and then "self". With the HUD on top the first point gives "self" too.
        _gui.Click(70, 30);
        _gui.Click(150, 70);
        ZqGui.HudOnTop = true;
        _gui.Frame();
        _gui.Click(70, 30);
        Assert.Equal(["window", "self", "self"], _done);
        Assert.Equal(width, _hud.MeRect.W);
    }

    [Fact]
    public void NamedSlotsFireByKeyAndClickAndCoolDown()
    {
        (_hud.SlotName[6], _hud.SlotCooldown[6]) = ("强力的一击", 2);
        _gui.KeyPress(Key.D1);
        _gui.Frame();
        // Right Shift goes down and stays down, and the digit pressed with it adds no entry. The
        // two in the list come from the plain digit and the click.
        _gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.RightShift });
        _gui.KeyPress(Key.D1);
        _gui.Frame();
        // The slot is found by the first four of the name's five characters.
        _gui.Click("强力的一");
        Assert.Equal(["slot 6", "slot 6"], _done);

        _hud.StartCooldown(6);
        // 2 seconds less 0.3 leave the 1.7 on show. Slot 0 was not started and stays ready.
        _gui.Frame(0.3f);
        Assert.Equal((true, false, true), (_gui.Shows("1.7"), _hud.Ready(6), _hud.Ready(0)));
    }
}
