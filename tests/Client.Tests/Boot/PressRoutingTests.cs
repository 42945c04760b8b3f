using System.Numerics;
using Zq.Boot;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.UI.Common;
using Zq.UI.NpcDialog;

namespace Zq.Client.Tests.Boot;

/// <summary>What lies over what in the world's interface, and who gets a press.</summary>
public sealed class PressRoutingTests : IDisposable
{
    private readonly WorldRig _rig = new();

    private HeadlessGui Gui => _rig.Game.Gui;

    public void Dispose() => _rig.Dispose();

    /// <summary>The windows follow the four base panels, bottom first.</summary>
    private static Rect Top => ZqGui.MainUiRects[^1];

    private void Open(Key key)
    {
        Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.LeftAlt });
        Gui.KeyPress(key);
        Gui.Send(new InputEvent(InputKind.KeyUp) { Key = Key.LeftAlt });
        Gui.Frame();
    }

    /// <summary>Drags the uppermost window by its title until its corner is there.</summary>
    private void MoveTop(Vector2 corner)
    {
        Gui.Press(Top.X + 60, Top.Y + 12);
        Gui.Frame();
        Gui.Drag(corner.X + 60, corner.Y + 12);
        Gui.Frame();
        Gui.Release();
        Gui.Frame(1);
    }

    [Fact]
    public void APressBelongsToTheUppermostWindowRaisesItAndNeverReachesTheWorld()
    {
        var (controls, taps) = (_rig.Find<GameControls>("操作"), 0);
        _rig.Game.Until(() => controls.Me != null, "the own character");
        controls.Moved = () => taps++;
        Open(Key.T);
        MoveTop(new Vector2(300, 60));
        var status = Top;
        Open(Key.I);
        MoveTop(new Vector2(400, 60));
        var bag = Top;

        // Where both titles lie, only the bag moves.
        MoveTop(new Vector2(420, 70));
        Assert.Equal([status, bag.Moved(20, 10)], ZqGui.MainUiRects[^2..]);

        Gui.Click(status.X + 20, status.Y + 100);
        Assert.Equal((status, 0), (Top, taps));

        Gui.Click(1200, 20);
        Assert.Equal((status, 1), (Top, taps));
    }

    [Fact]
    public void AQuestionOverAWindowGetsThePressAlone()
    {
        _rig.Receive("39 S=小梅 D");
        var button = Gui.Find("拒绝")!.Value.Rect.Center;
        Gui.Click("拒绝");
        Open(Key.T);
        MoveTop(button - new Vector2(60, 12));
        var status = Top;

        // The button lies on the window's title now: a drag from it would take the window along.
        _rig.Receive("39 S=小梅 D");
        Gui.Press(button.X, button.Y);
        Gui.Frame();
        Gui.Drag(button.X + 5, button.Y);
        Gui.Frame();
        Gui.Release();
        Gui.Frame();
        Assert.False(Gui.Shows("拒绝"));
        Assert.Equal(status, Top);
    }

    [Fact]
    public void ThePageStepsAsideForTheShopThatItOpensAndComesBackWithTheNextTalk()
    {
        var dialog = _rig.Find<NpcDialogView>("NPC 对话");
        _rig.S.Npc.Open(0, "买点什么？");
        Gui.Frame();
        var home = dialog.Area;
        _rig.S.Shop.RaiseOpened();
        Gui.Frame();
        Assert.True(dialog.Visible);
        Assert.InRange(dialog.Area.Intersect(Top).W, 0, 1);

        dialog.Close();
        _rig.S.Npc.Open(0, "还要什么？");
        Gui.Frame();
        Assert.Equal(home, dialog.Area);
    }
}
