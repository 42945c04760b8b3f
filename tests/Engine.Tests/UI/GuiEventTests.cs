/*
 * Checks how the immediate-mode interface hands events to its layers. HeadlessGui queues moves,
 * presses and releases, and Frame carries them through all OnGui passes. A pass runs once for
 * every event, with Gui.Event telling which one, so the tests collect what the passes saw or store
 * the last answer in captured variables.
 */
using System.Numerics;
using Zq.Engine.App;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Engine.Tests.UI;

public class GuiEventTests
{
    private sealed class Layer : Component, IGuiPass
    {
        public int Depth;
        public Action<GuiEvent> Body = _ => { };
        /// <summary>
        /// Passes with a smaller depth lie further to the front.
        /// </summary>
        public int GuiDepth => Depth;
        public void OnGui() => Body(Gui.Event!);
    }

    private static Layer Add(int depth, Action<GuiEvent> body)
    {
        var layer = new SceneObject($"layer {depth}").Add<Layer>();
        (layer.Depth, layer.Body) = (depth, body);
        return layer;
    }

    [Fact]
    public void InputGoesFrontToBackAndPaintBackToFront()
    {
        using var gui = new HeadlessGui();
        var seen = new List<string>();
        foreach (var depth in new[] { 5, -1000, 0 })
            Add(depth, e =>
            {
                seen.Add($"{e.Kind} {depth}");
                // Using the event does not end the round: the layer behind is still called, but
                // sees the kind Used.
                if (e.Kind == GuiEventKind.MouseDown && depth == 0) e.Use();
            });
        gui.Press(10, 10);
        gui.Frame();
        string[] layout = ["Layout 5", "Layout 0", "Layout -1000"];
        // A round of Layout goes before the press and another before the Repaint. Layout and
        // Repaint run from the greatest depth down, the press the other way.
        Assert.Equal([.. layout, "MouseDown -1000", "MouseDown 0", "Used 5", .. layout, "Repaint 5", "Repaint 0", "Repaint -1000"], seen);
    }

    [Fact]
    public void FailedPassLeavesTheOthersACleanState()
    {
        using var gui = new HeadlessGui();
        // Depth 1 paints before depth 0, so the group, colour and matrix left behind here would
        // spoil the label if they were not put back.
        Add(1, _ =>
        {
            Gui.BeginGroup(new Rect(50, 50, 10, 10));
            Gui.Color = Color.Black;
            Gui.RotateAround(30, default);
            throw new InvalidOperationException("on purpose");
        });
        Add(0, _ => Gui.Label(new Rect(1, 2, 100, 20), "fine"));
        gui.Frame();
        var drawn = Assert.Single(gui.Drawn);
        Assert.Equal((new Rect(1, 2, 100, 20), Color.White), (drawn.Rect, drawn.Color));
        Assert.Null(Gui.Event);
    }

    [Fact]
    public void PressDragAndReleaseShareTheirPress()
    {
        var seen = new List<string>();
        using var gui = new HeadlessGui(draw: () =>
        {
            var e = Gui.Event!;
            // RawKind picks out Layout and Repaint, which come in every frame and would bury the
            // input.
            if (e.RawKind is not (GuiEventKind.Layout or GuiEventKind.Repaint)) seen.Add($"{e.Kind} {e.PressId} {e.ClickCount} {e.Delta.X}");
        });
        gui.Move(5, 5);
        gui.Press(10, 10);
        gui.Drag(20, 10);
        // Both drags become one event: from 10 to 20 and on to -50 is 10 - 70 = -60.
        gui.Drag(-50, 10);      // outside of the window, and one event with the sum
        gui.Release();
        gui.Press(-50, 10);
        // One pixel from the press before, so it counts as the second click though it has a new
        // press number. The press at -50 was too far from the first, at 10, and began again at 1.
        gui.Press(-50, 11);
        gui.Frame();
        Assert.Equal(["MouseMove 0 0 5", "MouseDown 1 1 0", "MouseDrag 1 0 -60", "MouseUp 1 1 0", "MouseDown 2 1 0", "MouseDown 3 2 0"], seen);
    }

    [Fact]
    public void PointerFollowsGroupsAndMatrixAndIsCutByTheClip()
    {
        var pointer = new Vector2();
        // Each starts with the opposite of the wanted answer, so a pass that does not run fails
        // the test.
        bool inRow = false, inHiddenRow = true, inTurned = false;
        using var gui = new HeadlessGui(draw: () =>
        {
            using var list = Gui.BeginGroup(new Rect(100, 100, 200, 50));
            // Relative to the group: (120, 105) - (100, 100) = (20, 5).
            pointer = Gui.Event!.Pointer;
            inRow = Gui.PointerIn(new Rect(0, 0, 200, 40));
            inHiddenRow = Gui.PointerIn(new Rect(0, 40, 200, 40));
            // Turned about its own middle, the bar covers x = 18 to 22 and y = 0 to 40, which
            // takes in (20, 5); lying flat it would not.
            Gui.RotateAround(90, new Vector2(20, 20));      // a bar of 40 x 4 now stands upright
            inTurned = Gui.PointerIn(new Rect(0, 18, 40, 4));
        });
        gui.Move(120, 105);
        gui.Frame();
        Assert.Equal((new Vector2(20, 5), true, false, true), (pointer, inRow, inHiddenRow, inTurned));
        // Inside the group this is y = 55: within the second row, 40 to 80, but past the group's
        // height of 50.
        gui.Move(120, 155);     // over the second row, but below the list's view
        gui.Frame();
        Assert.Equal((false, false), (inRow, inHiddenRow));
    }

    [Fact]
    public void ButtonNeedsPressAndReleaseOnItself()
    {
        var clicks = 0;
        using var gui = new HeadlessGui(draw: () => clicks += Gui.Button(new Rect(10, 10, 80, 20), "确定") ? 1 : 0);
        // The button must have been drawn once before Click can look for its caption.
        gui.Frame();
        gui.Click("确定");
        Assert.Equal(1, clicks);
        // First a press outside that is released on the button, then one on the button released
        // outside. Neither may count.
        gui.Press(200, 200);
        gui.Drag(20, 20);
        gui.Release();
        gui.Press(20, 20);
        gui.Drag(200, 200);
        gui.Release();
        gui.Frame();
        Assert.Equal(1, clicks);
    }
}
