/*
 * Plays a user's input to the immediate-mode controls and checks what they answer. Each test gives
 * a Screen a draw action, sends it pointer or key events, runs frames and reads the locals that
 * the action has written. The draw action both paints and answers input, so a result shows once a
 * frame has processed the events. Some state outlives a single draw in static members, such as the
 * item being dragged, the focused text box and window positions kept by name. Expected positions
 * are worked out for a screen 1280 wide unless a test gives a size.
 */
using Zq.Engine;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

public class ToolkitTests
{
    /// <summary>
    /// The label size is 11 times the scale, rounded: 11 × 1.6 = 17.6 gives 18, and 11 × 2.1333 =
    /// 23.47 gives 23. At the same height of 1080 a phone gets 4/3 of the desktop's scale. The last
    /// two cases hold the limits of 1 and 3. IsMobile is set after the Screen is made, so another
    /// frame has to run before the scale is read.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, false, 1.6f, 18)]
    [InlineData(2400, 1080, true, 2.1333334f, 23)]
    [InlineData(800, 600, false, 1, 11)]
    [InlineData(5000, 4000, false, 3, 33)]
    public void ScaleFollowsTheShorterSide(int w, int h, bool mobile, float scale, int labelSize)
    {
        using var s = new Screen(() => ZqGui.Label(new Rect(0, 0, 100, 20), "字"), w, h);
        Device.IsMobile = mobile;
        s.Gui.Frame();
        Assert.Equal(scale, ZqGui.S, 5);
        Assert.Equal(labelSize, s.Gui.Find("字")!.Value.FontSize);
    }

    [Fact]
    public void AClickNeedsItsOwnPressInsideAndLittleMovement()
    {
        var hits = 0;
        using var s = new Screen(() => { if (ZqGui.Hit(new Rect(100, 100, 50, 50))) hits++; });
        // A movement of 11 still counts as a click, one of 13 does not.
        s.Drag((110, 110), (121, 110));
        Assert.Equal(1, hits);
        s.Drag((110, 110), (123, 110));         // too far
        s.Drag((90, 110), (110, 110));          // pressed outside
        s.Drag((110, 110), (300, 300));         // let go outside ...
        // The release at 111 is 1 away from the press at 110 that the drag before it left behind.
        // If that press were still remembered, this would count as a click.
        s.Drag((99, 110), (111, 110));          // ... and a later press elsewhere ends there
        Assert.Equal(1, hits);
    }

    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.5f)]
    public void WhatThePlayerHasOpenedTakesHisNextPressHoweverFastOrSlowTheFramesAre(float frame)
    {
        var (open, chosen) = (false, "");
        using var s = new Screen(() =>
        {
            if (ZqGui.Button(new Rect(0, 0, 80, 20), "性别 ▼")) open = !open;
            if (open && ZqGui.Button(new Rect(0, 20, 80, 20), "女")) chosen += "女";
            if (ZqGui.Button(new Rect(0, open ? 40 : 20, 80, 20), "发型 ▼")) chosen += "发型";   // the list pushes it down
        });
        // The second press lands at y 30, where 发型 stood until the first click opened the list and
        // where 女 stands afterwards. Press and release are sent without a frame between them, so
        // the answer must come from the new layout even when one long frame handles both.
        foreach (var y in new[] { 10, 30 })
        {
            s.Gui.Move(40, y);
            s.Gui.Press(40, y);
            s.Gui.Release();
            s.Gui.Frame(frame);
        }
        Assert.Equal("女", chosen);
    }

    [Fact]
    public void AnUnsteadyHandClosesAWindowThoughItMovesIt()
    {
        var (open, r, closed) = (true, default(Rect), 0);
        var frame = new WindowFrame("窗", "窗", 400.3f, 300, Spots.At(100.7f, 100));
        using var s = new Screen(() =>
        {
            using var w = frame.Draw(ref open, ref r);
            if (w.Closed) closed++;
        }, 1600, 900);
        // Closing sets the rectangle back to default, so after open is set to true again frames
        // must run before r can be used to find the close button. The drag moves the window as
        // well, so the button's place is worked out anew in each round. A shift of 5 across and 2
        // scaled units down is still a click, and Closed must be reported once per round.
        for (var i = 1; i <= 5; i++, open = true)
        {
            s.Gui.Frame();
            s.Gui.Frame(1);
            var x = r.Right - 18 * ZqGui.S;
            s.Drag((x, r.Y + 16 * ZqGui.S), (x + 3, r.Y + 17 * ZqGui.S), (x + 5, r.Y + 18 * ZqGui.S));
            Assert.Equal(i, closed);
        }
    }

    [Fact]
    public void AFigureStopsTurningWithItsButtonOrTheWindowsFocus()
    {
        var turns = 0;
        using var s = new Screen(() => turns = EquipPanel.Draw(default, "", null, static _ => 0));
        // Draw returns 1 while ▶ is held down. Losing the focus must end that just as a release
        // does, because the release may then happen where the game does not see it.
        foreach (var end in new[] { InputKind.Release, InputKind.FocusLost })
        {
            var button = s.Gui.Find("▶")!.Value.Rect.Center;
            s.Gui.Press(button.X, button.Y);
            s.Gui.Frame();
            Assert.Equal(1, turns);
            s.Gui.Send(new InputEvent(end) { Pointer = s.Gui.Pointer });
            s.Gui.Frame();
            Assert.Equal(0, turns);
        }
    }

    [Fact]
    public void ADoubleClickAnswersAtTheSecondPress()
    {
        var answers = new List<GuiEventKind>();
        using var s = new Screen(() => { if (ZqGui.Hit(new Rect(0, 0, 50, 50), allowDouble: true)) answers.Add(Gui.Event!.RawKind); });
        s.Click(10, 10);
        s.Gui.Press(10, 10);
        s.Gui.Frame();
        // The first click answers at its release, the second already at its press: no release has
        // been sent when the list is compared.
        Assert.Equal([GuiEventKind.MouseUp, GuiEventKind.MouseDown], answers);
    }

    [Fact]
    public void ASecondTapUsesAnItemAndTheThirdSelectsAgain()
    {
        var log = "";
        var rule = new TapRule();
        using var s = new Screen(() =>
        {
            foreach (var id in (int[])[1, 2])
                if (Kit.Icon(new Rect(40 * id, 0, 34, 34), null).TappedOrDoubled(id)) log += $"{rule.Press(id)}{id} ";
            if (ZqGui.Button(new Rect(0, 300, 80, 20), "摧毁")) log += "destroyed ";
        });
        void Tap(int id, float wait)
        {
            // The frame's length stands for the time that passes before the tap, which TapRule
            // uses to tell a second tap from a new selection.
            s.Gui.Frame(wait);
            s.Click(40 * id + 10, 10);
        }
        // Using an item ends its selection, so the third tap selects again. Item 2 is tapped again
        // after 4 seconds, which is too late for a use, while 1 second is still in time.
        Tap(1, 1);
        Tap(1, 1);
        Tap(1, 1);
        Tap(2, 1);
        Tap(2, 4);
        Assert.Equal("Select1 Use1 Select1 Select2 Select2 ", log);
        log = "";
        Tap(1, 1);
        Tap(1, 0.1f);
        Tap(1, 1);
        Assert.Equal("Select1 Use1 Select1 ", log);
        log = "";
        // A click on empty ground between two taps leaves the selection alone, so the tap after it
        // uses the item. A click on another button clears it: after 摧毁 the same tap, equally soon,
        // selects and does not use.
        Tap(2, 1);
        s.Click(300, 300);                      // on no control
        Tap(2, 0.6f);
        Tap(2, 1);
        s.Gui.Click("摧毁");
        Tap(2, 0.6f);
        Assert.Equal("Select2 Use2 Select2 destroyed Select2 ", log);
    }

    /// <summary>Also one that asks its rows only when they can be chosen.</summary>
    [Theory]
    [InlineData(1 / 60f, true, 20, "2 2 4 ")]
    [InlineData(0.3f, true, 20, "2 2 4 ")]
    [InlineData(1 / 60f, false, 20, "2 2 4 ")]
    [InlineData(0.3f, false, 20, "2 2 4 ")]
    [InlineData(1 / 60f, true, 5, "2 2 2 2 ")]   // nothing to drag: a hand that slips has clicked
    public void AListThatWasDraggedTakesTheNextClick(float frame, bool always, int rows, string expected)
    {
        var (scroll, chosen) = (new ScrollArea(), "");
        using var s = new Screen(() =>
        {
            using var view = scroll.View(new Rect(0, 0, 200, 100), 20 * rows);
            // With always false, Kit.Tapped is not even called while the list counts as dragged.
            // The click after a drag must come through all the same.
            foreach (var row in view.Rows(20, rows))
                if (always ? row.Tapped : !scroll.Dragged && Kit.Tapped(row.R)) chosen += $"{row.Index} ";
        });
        // With 20 rows the list can scroll, so the slips of 5 and 40 are drags and choose nothing.
        // The other presses at y 50 hit row 2 (50 / 20), again row 2 after a scroll of 5 (55 /
        // 20), and row 4 after 45 in all (95 / 20). Five rows fill the view exactly: the slip of 5
        // is then a click, while 40 is too far for one.
        foreach (var slip in new[] { 0, 5, 0, 40, 0 })
        {
            s.Gui.Frame(1);
            s.Gui.Press(50, 50);
            s.Gui.Drag(50, 50 - slip);
            s.Gui.Release();
            s.Gui.Frame(frame);
        }
        Assert.Equal(expected, chosen);
    }

    /// <summary>
    /// The point (20, 20) lies in both rectangles, and the button is asked first, so the row does
    /// not see that click. This is why a row's own buttons must be drawn before the row asks for
    /// its hit.
    /// </summary>
    [Fact]
    public void TheFirstControlThatMatchesKeepsTheClick()
    {
        var log = "";
        using var s = new Screen(() =>
        {
            if (ZqGui.Button(new Rect(10, 10, 40, 20), "删")) log += "button ";
            if (ZqGui.Hit(new Rect(0, 0, 200, 40))) log += "row ";
        });
        s.Click(20, 20);
        s.Click(100, 20);
        Assert.Equal("button row ", log);
    }

    /// <summary>Buttons under a prompt, tooltips under a window and the wheel under a list are dead; what is beside them lives.</summary>
    [Fact]
    public void WhatAnOverlayCoversTakesNoInput()
    {
        var log = "";
        var open = true;
        var prompt = new QtyPrompt();
        // The window covers x 100 to 500 and y 100 to 400. The two buttons beneath it begin at x
        // 90, so a click at 95 reaches them and one at 150 meets the window.
        var frame = new WindowFrame("窗", "窗", 400, 300, Spots.At(100, 100));
        var rect = default(Rect);
        using var s = new Screen(() =>
        {
            if (ZqGui.Button(new Rect(90, 200, 200, 20), "底")) log += "ground ";
            using (ZqGui.Layer("HUD"))
                if (ZqGui.Button(new Rect(90, 230, 200, 20), "血")) log += "hud ";
            using (var w = frame.Draw(ref open, ref rect))
                if (w.Shown)
                {
                    if (ZqGui.Button(w.At(20, 50, 80, 20), "全部")) log += "all ";
                    if (ZqGui.TipWanted(w.At(20, 50, 80, 20))) log += "tip ";
                    prompt.Draw(w.R);
                }
            // This button lies within the window's rectangle but is drawn after it, so it is on
            // top and keeps its clicks.
            if (ZqGui.Button(new Rect(110, 360, 60, 20), "浮")) log += "above ";
        });
        s.Click(120, 370);
        Assert.Equal("above ", log);
        log = "";
        s.Click(95, 210);
        Assert.Equal("ground ", log);
        s.Click(95, 240);
        Assert.Equal("ground hud ", log);
        s.Click(150, 210);                       // the window lies over that end of the buttons
        s.Click(150, 240);
        Assert.Equal("ground hud ", log);

        s.Gui.Move(130, 160);
        s.Gui.Frame();
        s.Click(130, 160);
        Assert.Contains("tip all", log.Replace("tip tip", "tip"));

        log = "";
        long counted = 0;
        // While the prompt is open, the window's own button is covered too. 最多 raises the count
        // from 5 to the maximum of 20, and the answer closes the prompt, after which 全部 works
        // again.
        prompt.Ask("药水", 20, 5, n => counted = n);
        s.Gui.Frame();
        s.Click(130, 160);
        Assert.Equal("", log.Replace("tip ", ""));
        s.Gui.Click("最多");
        s.Gui.Click("确定");
        Assert.Equal(20, counted);
        s.Click(130, 160);
        Assert.Contains("all", log);

        s.Click(100 + 400 - 18, 100 + 22);       // close
        Assert.False(open);
        Assert.Equal(default, rect);
        // With the window closed, the place it covered must belong to the button beneath again.
        s.Click(150, 210);
        Assert.EndsWith("ground ", log);
    }

    [Fact]
    public void AWindowGoesPastTheEdgeAndComesBackByTheSameWay()
    {
        var r = new Rect(600, 100, 400, 300);
        var at = default(Rect);
        using var s = new Screen(() => at = ZqGui.Place("拖", r));
        // At least 160 of the window's width stays on the screen.
        var limit = 1280 - 160;
        s.Drag((700, 110), (900, 110), (1100, 110), (1300, 110), (1520, 110));       // 300 further than it can go
        Assert.Equal(limit, at.X);
        // The way beyond the edge is remembered. The first drag leads to 600 + 820 = 1420, which
        // is 300 past the limit of 1120; going back by 100 and then 200 uses that up without any
        // visible movement, and the last 50 move the window to 1070.
        s.Drag((1130, 110), (1030, 110));
        Assert.Equal(limit, at.X);
        s.Drag((1130, 110), (930, 110));
        Assert.Equal(limit, at.X);
        s.Drag((1130, 110), (1080, 110));
        Assert.Equal(limit - 50, at.X);
        Assert.Equal(100, at.Y);
        WindowDrag.Reset("拖");
        s.Gui.Frame();
        Assert.Equal(r, at);
    }

    [Fact]
    public void GripAndStretchKeepThePanelWithinReach()
    {
        var panel = new Rect(300, 200, 100, 80);
        Rect moved = default, wide = default;
        var clicks = 0;
        using var s = new Screen(() =>
        {
            moved = ZqGui.Grip("格", panel);
            wide = ZqGui.Stretch("宽", new Rect(500, 300, 100, 50));
            ZqGui.StretchArrow("宽", wide);
            if (ZqGui.Button(new Rect(560, 300, 60, 50), "下")) clicks++;
        });
        // The grip lies to the left of the panel, which starts at x 300. However far it is pulled,
        // the panel stops at 12, which leaves room for the grip on the screen.
        s.Drag((292, 210), (-2000, 210));
        Assert.Equal(12, moved.X);
        // The right edge follows the pointer: 42 to the right makes a width of 142. The width is
        // held between the 100 it was given and 250, so the next grab is at 500 + 250 = 750.
        s.Drag((598, 310), (640, 310));
        Assert.Equal(142, wide.W);
        s.Drag((640, 310), (1500, 310));
        Assert.Equal(250, wide.W);
        s.Drag((750, 310), (200, 310));
        Assert.Equal(100, wide.W);
        // Press and release both lie within the button 下 and are 1 apart, which would be a click
        // if the edge had not taken the press first.
        s.Drag((599, 310), (600, 310));
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void ItemsAreDraggedDroppedAndThrownAway()
    {
        var log = "";
        using var s = new Screen(() =>
        {
            var cell = new Rect(0, 0, 34, 34);
            ZqGui.DragSource(cell, new ZqGui.DragItem { Kind = ZqGui.DragItem.FromBag, Id = 7 });
            ZqGui.DragSource(new Rect(50, 0, 34, 34), new ZqGui.DragItem { Kind = ZqGui.DragItem.TipOnly });
            if (ZqGui.Hit(ZqGui.Scr(cell))) log += "click ";
            if (ZqGui.DropHere(new Rect(200, 0, 34, 34))) log += $"drop{ZqGui.Dragging!.Id} ";
        });
        ZqGui.OnDiscard = item => log += $"thrown{item.Id} ";
        // A movement of 3 is still a click. Beyond that the item is lifted: let go over the target
        // it is dropped, let go elsewhere it goes to OnDiscard. The TipOnly source cannot be
        // lifted, so the last drag leaves no entry although it ends on the target.
        s.Drag((10, 10), (13, 10));
        s.Drag((10, 10), (60, 10), (210, 10));
        s.Drag((10, 10), (60, 10), (400, 400));
        s.Drag((60, 10), (210, 10));
        Assert.Equal("click drop7 thrown7 ", log);
        Assert.Null(ZqGui.Dragging);
    }

    [Fact]
    public void OnAPhoneAShortHoldScrollsAndALongOneLifts()
    {
        var lifted = false;
        using var s = new Screen(() =>
        {
            ZqGui.DragSource(new Rect(0, 0, 100, 100), new ZqGui.DragItem { Kind = ZqGui.DragItem.FromBag });
            lifted |= ZqGui.Dragging != null;
        });
        Device.IsMobile = true;
        // The finger moves at once, so this is a scroll and nothing may be lifted in any frame;
        // that is why the draw action gathers lifted with |=.
        s.Drag((50, 50), (50, 70), (50, 90));
        Assert.False(lifted);
        s.Gui.Press(50, 50);
        s.Gui.Frame();
        // The finger rests for 0.2 seconds before it moves, which is enough for a lift.
        s.Gui.Frame(0.2f);
        s.Gui.Drag(50, 70);
        s.Gui.Frame();
        Assert.True(lifted);
        // Ends the drag, since ZqGui.Dragging is static and would otherwise still hold the item.
        s.Gui.Release();
        s.Gui.Frame();
    }

    [Fact]
    public void TooltipsStayOnTheScreen()
    {
        using var s = new Screen(() =>
        {
            ZqGui.TipSource(new Rect(1250, 5, 34, 34), "靠边", "第一行", "<已装备>", "");
            ZqGui.TipSource(new Rect(600, 400, 34, 34), "中间");
        });
        s.Gui.Move(1260, 20);
        s.Gui.Frame();
        var title = s.Gui.Find("靠边")!.Value;
        // The tooltip is 190 wide with a margin of 6 and is pushed left until it ends at the
        // screen's edge. There is no room above a source at y 5, so it goes 2 below it.
        Assert.Equal(1280 - 190 + 6, title.Rect.X);
        Assert.Equal(5 + 34 + 2 + 6, title.Rect.Y);
        // Text in angle brackets must appear as it is and not be swallowed as markup.
        Assert.True(s.Gui.Shows("<已装备>"));
        s.Gui.Move(610, 410);
        s.Gui.Frame();
        // Here there is room, so the tooltip, 27 high, stands 2 above its source.
        Assert.Equal(400 - 27 - 2 + 6, s.Gui.Find("中间")!.Value.Rect.Y);
        s.Gui.Move(0, 600);
        s.Gui.Frame();
        Assert.False(s.Gui.Shows("中间"));
    }

    [Fact]
    public void CellsWriteLargeCountsShort()
    {
        long count = 0;
        // The enchantment depends on the count so that one draw action serves both checks: a count
        // of 1 gives 1 % 2 * 3 = 3, and the cell then shows +3 but no count.
        using var s = new Screen(() => ZqGui.ItemCell(new Rect(0, 0, 34, 34), null, count, enchant: (int)(count % 2 * 3)));
        foreach (var (n, text) in new[] { (99_999L, "99999"), (100_000L, "100K"), (1_234_567L, "1234K") })
        {
            count = n;
            s.Gui.Frame();
            Assert.True(s.Gui.Shows(text));
        }
        count = 1;
        s.Gui.Frame();
        Assert.False(s.Gui.Shows("1"));
        Assert.True(s.Gui.Shows("+3"));
    }

    [Fact]
    public void ThePromptKeepsCountsWithinBounds()
    {
        var prompt = new QtyPrompt();
        (long Count, long Price) got = default;
        using var s = new Screen(() => prompt.Draw(new Rect(300, 100, 400, 400)));
        void Press(params string[] buttons)
        {
            // Ask does not draw anything itself, so a frame must run before the prompt's buttons
            // can be found.
            s.Gui.Frame();
            foreach (var b in buttons) s.Gui.Click(b);
        }

        // The count does not go below 1, even when the maximum is 0.
        prompt.Ask("无", max: 0, initial: 0, n => got = (n, 0));
        Press("确定");
        Assert.Equal(1, got.Count);

        // 95 + 10 is held at 100. Typing then replaces the whole number, and the letter is
        // refused, which leaves 3; 3 - 10 is held at 1, and +1 makes 2.
        prompt.Ask("箭", 100, 95, n => got = (n, 0));
        Press("+10");
        s.Gui.Type("3a");
        Press("-10", "+1", "确定");
        Assert.Equal(2, got.Count);

        prompt.AskWithPrice("箭", 100, 1, 50, 40, (n, p) => got = (n, p), () => got = (-1, -1));
        s.Gui.Frame();
        // 999 is held at the maximum of 100, and Tab leads to the price, so the sum is 100 × 12 =
        // 1,200.
        s.Gui.Type("999");
        s.Gui.KeyPress(Key.Tab);
        s.Gui.Type("12");
        s.Gui.Frame();
        Assert.True(s.Gui.Shows("参考价 40　合计 1,200"));
        Press("确定");
        Assert.Equal((100, 12), got);

        prompt.Ask("箭", 100, 95, n => got = (n, 0));
        s.Gui.Frame();
        s.Gui.Type("50");
        s.Gui.KeyPress(Key.Return);
        s.Gui.Frame();
        Assert.Equal(50, got.Count);

        prompt.AskPrice("箭", 7, p => got = (0, p), () => got = (-1, -1));
        Press("拿回");
        Assert.Equal((-1, -1), got);
        // Confirming an empty price calls nothing and leaves the prompt open, so got keeps its old
        // value. A typed 0, however, is a price and is accepted.
        prompt.AskPrice("箭", 7, p => got = (0, p));
        s.Gui.Frame();
        s.Gui.KeyPress(Key.Backspace);
        Press("确定");
        Assert.Equal((-1, -1), got);     // an empty price is none
        s.Gui.Frame(1);
        s.Gui.Type("0");
        Press("确定");
        Assert.Equal((0, 0), got);
        Assert.False(prompt.Busy);
    }

    /// <summary>Nothing is sold at the reference price because its price was typed into the count. The keys come with a slow frame, too.</summary>
    [Theory]
    [InlineData(1, "5000\n\n5000\n", 1, 5000)]
    [InlineData(1, "\n\n", 1, 30)]
    [InlineData(1, "\n5000\n", 1, 5000)]
    [InlineData(1, "1\n5000\n", 1, 5000)]
    [InlineData(1, "\t5000\t1\n\n", 1, 5000)]
    [InlineData(20, "50\n\n50\n", 20, 50)]
    [InlineData(20, "500\t\n500\n", 20, 500)]
    [InlineData(20, "500\t\n!", 20, 30)]
    [InlineData(1, "\t5000\n", 1, 5000)]
    [InlineData(1, "1\t5000\n", 1, 5000)]
    [InlineData(20, "7\n50\n", 7, 50)]
    [InlineData(20, "\n\n", 20, 30)]
    [InlineData(20, "7\t50\n", 7, 50)]
    [InlineData(20, "\t50\t7\n\n", 7, 50)]
    [InlineData(20, "7\x1b\n50\n", 7, 50)]     // the caret is in neither box
    [InlineData(1, "5000!5000\n", 1, 5000)]     // ! is a click on 确定
    [InlineData(20, "999\t50!", 20, 50)]
    [InlineData(20, "7!", 7, 30)]
    [InlineData(20, "999!", 20, 30)]
    [InlineData(20, "\t50\t999\n\n", 20, 50)]
    [InlineData(1, "\t5000\t7!", 1, 5000)]
    [InlineData(1, "5000\t!5000\n", 1, 5000)]
    [InlineData(20, "!", 20, 1, false)]
    [InlineData(20, "\n\n70\n", 20, 70, false)]
    [InlineData(1, "\n1\n", 1, 1, false)]
    [InlineData(20, "\nv\n", 20, 500, false)]   // v pastes 500
    public void ReturnLeadsThroughThePrice(int most, string keys, long count, long price, bool known = true)
    {
        // Return leads from the count to the price, and a second Return accepts a known price
        // unchanged, so "\n\n" sells at 30. If the typed count was above the maximum, it was
        // probably meant as a price, so a bare Return on the untouched price does not confirm:
        // "50\n\n50\n" with at most 20 waits for the second 50. With a single item even 确定 waits,
        // as in "5000!5000\n". Without a known price, Return needs one to be typed or pasted,
        // while a click on 确定 takes 1.
        var prompt = new QtyPrompt();
        foreach (var (enter, slow) in new[] { (Key.Return, false), (Key.PadEnter, true) })
        {
            (long, long) got = default;
            using var s = new Screen(() => prompt.Draw(new Rect(300, 100, 400, 400)));
            s.Gui.Clipboard = "500";
            prompt.AskWithPrice("药水", most, most, known ? 30 : null, 30, (n, p) => got = (n, p));
            s.Gui.Frame();
            foreach (var key in keys)
            {
                // Checked before each key, so a sale that comes too early fails here even if its
                // numbers happen to be right.
                Assert.Equal(default, got);
                if (key switch { '\n' => enter, '\t' => Key.Tab, '\x1b' => Key.Escape, _ => Key.None } is not Key.None and var special) s.Gui.KeyPress(special);
                else if (key == '!') s.Gui.Click("确定");
                else if (key == 'v') s.Gui.KeyPress(Key.V, Modifiers.Control);
                else s.Gui.Type($"{key}");
                // In the second round the loop runs no frame after a key, so several keys can fall
                // into one frame and must still be handled in order.
                if (!slow) s.Gui.Frame();
            }
            s.Gui.Frame();
            Assert.Equal((count, price), got);
        }
    }

    [Fact]
    public void TextBoxesReplaceWhatWasThereAndKeepTheRules()
    {
        string name = "abc", count = "100", note = "";
        using var s = new Screen(() =>
        {
            name = TextBox.Draw(new Rect(0, 0, 100, 20), "信.名", name, 4);
            count = TextBox.Draw(new Rect(0, 30, 100, 20), "信.数", count, 12, numeric: true);
            note = TextBox.DrawArea(new Rect(0, 60, 100, 60), "信.文", note, 5);
        });
        s.Click(50, 40);
        // The click selects what is there, so the first digit replaces 100; the x is refused in a
        // numeric box.
        s.Gui.Type("5x6");
        s.Gui.Frame();
        Assert.Equal("56", count);
        s.Gui.KeyPress(Key.Return);
        s.Gui.Frame();
        Assert.False(TextEdit.Focused);

        s.Click(50, 10);
        s.Gui.KeyPress(Key.Backspace);
        s.Gui.Type("甲乙丙😀");              // the pair would be cut in half
        s.Gui.Frame();
        Assert.Equal("甲乙丙", name);
        // Release goes by the beginning of the name. 信箱. does not begin 信.名, so that box stays
        // active, whereas 信. further down releases the note.
        TextBox.Release("信箱.");
        Assert.True(TextBox.IsActive("信.名"));
        s.Gui.KeyPress(Key.Escape);
        s.Gui.Frame();
        Assert.False(TextEdit.Focused);

        s.Click(50, 90);
        s.Gui.Type("一");
        // In an area Return adds a line and keeps the focus, unlike in the single-line boxes
        // above.
        s.Gui.KeyPress(Key.Return);
        s.Gui.Type("二");
        s.Gui.Frame();
        Assert.Equal("一\n二", note);
        TextBox.Release("信.");
        Assert.False(TextEdit.Focused);
    }

    [Fact]
    public void AWarmFrameMakesNoGarbage()
    {
        var open = true;
        var rect = default(Rect);
        var frame = new WindowFrame("静", "静", 400, 400, Spots.Middle);
        var items = Enumerable.Range(1, 40).ToList();
        int row = 0, top = 0;
        var list = new ScrollArea();
        using var s = new Screen(() =>
        {
            using var w = frame.Draw(ref open, ref rect);
            foreach (var (id, cell) in Kit.Grid(w.Content, items, ref row)) Kit.Icon(cell, null, id * 1000L, id % 7);
            foreach (var line in Kit.Rows(w.Content.Below(120), 18, items.Count, ref top)) ZqGui.Label(line.R, $"第 {line.Index} 行：{line.Index * 1234567L:N0}");
            using var view = list.View(w.Content.Below(200), 900);
            foreach (var line in view.Rows(18, 50)) ZqGui.Label(line.R, $"{line.Index}", ZqGui.TextGold);
            ZqGui.Gauge(w.At(10, 380, 100, 12), "HP", 50, 100, $"{50}/{100}");
            ZqGui.Tab(w.At(200, 380, 100, 20), "页", true);
        });
        // The first frames may fill caches and grow buffers, so they are not measured. After them,
        // 20 frames together may make no more than 100 each, for the window, grids, lists, gauge
        // and labels with their formatted numbers.
        for (var i = 0; i < 5; i++) s.Gui.Frame();
        Assert.InRange(Garbage.Of(() => s.Gui.Frame(), times: 20), 0, 20 * 100);
    }

    [Fact]
    public void ADragWhoseEndWasNeverSeenDoesNotGoOnWithTheNextPress()
    {
        Rect r = new(100, 100, 200, 200), at = default;
        using var s = new Screen(() => at = WindowDrag.Place("半途", r, 30));
        s.Gui.Press(110, 110);
        s.Gui.Send(new Engine.Devices.InputEvent(Engine.Devices.InputKind.FocusLost));
        // This press is outside the window. If the drag begun at (110, 110) were still going on,
        // the window would follow the pointer although it was never grabbed again.
        s.Drag((600, 600), (700, 650));
        Assert.Equal(r, at);
    }
}
