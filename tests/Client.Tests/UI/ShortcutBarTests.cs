/*
 * Drives the shortcut bar with taps, long presses and drags and compares the lines that its
 * callbacks write into one list, so that their order is checked too. The callbacks only record and
 * leave the slots unchanged, so cell 0 keeps its skill through a whole test. Cell works out where
 * a cell lies from the bar's current rectangle, and Tap and Hold build on it.
 */
using Zq.Engine.Devices;
using Zq.State.Shortcuts;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

/// <summary>Without skin and layout table, so with the bar's plain elements.</summary>
public sealed class ShortcutBarTests : IDisposable
{
    private readonly TempPreferences _store = new();
    private readonly ShortcutState _state = new();
    private readonly List<string> _out = [];
    private readonly ShortcutBar _bar;
    private readonly Screen _screen;

    public ShortcutBarTests()
    {
        _state.Slots[0] = new Shortcut { Type = ShortcutType.Skill, Id = 3 };
        // Slot 108 is what the first cell shows once the bar is turned back from its first page,
        // which proves the wrap.
        _state.Slots[108] = new Shortcut { Slot = 108, Type = ShortcutType.Action, Id = 9 };
        _bar = new ShortcutBar(_store.Open())
        {
            OnUse = shortcut => _out.Add($"use {shortcut.Id}"),
            OnPlace = slot => _out.Add($"place {slot}"),
            OnDrop = (slot, item) => _out.Add($"{item.FromSlot} to {slot}"),
            OnNote = _out.Add,
        };
        _screen = new Screen(() => _bar.Draw(_state));
        ZqGui.OnDiscard = item => _out.Add($"{item.FromSlot} away");
    }

    public void Dispose()
    {
        _screen.Dispose();
        _store.Dispose();
    }

    [Fact]
    public void Cells_are_used_filled_and_dragged_but_a_long_press_uses_nothing()
    {
        Hold(0);
        Tap(0);
        Tap(1);
        _screen.Drag(Cell(0), Cell(2));
        _screen.Drag(Cell(0), (50, 50));
        _bar.Pending = "坐下";
        Tap(0);
        // The long press and the tap on the empty cell 1 leave no line. With something pending, a
        // tap places it and doesn't use the cell.
        Assert.Equal(["use 3", "0 to 2", "0 away", "place 0"], _out);
    }

    /// <summary>A click whose hand slips over the cell's edge, and a right click on the way.</summary>
    [Fact]
    public void Only_what_is_dragged_off_the_bar_is_thrown_away()
    {
        var (x, y) = Cell(0);
        // Lets go halfway between cells 0 and 1, which is still on the bar, so nothing is thrown
        // away.
        _screen.Drag((x + 10, y), ((x + Cell(1).X) / 2, y));
        _screen.Gui.Press(x, y);
        _screen.Gui.Frame();
        _screen.Gui.Drag(50, 50);
        _screen.Gui.Frame();
        _screen.Gui.Click(50, 50, button: 1);
        Assert.Empty(_out);
        _screen.Gui.Release();
        _screen.Gui.Frame();
        Assert.Equal(["0 away"], _out);
    }

    [Fact]
    public void A_locked_bar_changes_nothing_and_stays_locked()
    {
        _screen.Gui.Click("开");
        _screen.Drag(Cell(0), Cell(2));
        Hold(0);
        Tap(0);
        _bar.Pending = "坐下";
        Tap(1);
        // The drag is refused with a note, while using a cell still works. The pending item is not
        // placed either.
        Assert.Equal(["快捷栏：锁住", "快捷栏锁住了，要换格子先按锁打开", "use 3"], _out);
        // A second bar on the same preferences must read the lock back.
        Assert.True(new ShortcutBar(_store.Open()).Locked);
    }

    [Fact]
    public void Pages_wrap_and_the_first_tap_after_a_move_counts()
    {
        _bar.Rows = 1;
        _screen.Gui.Frame();
        var before = _bar.ScreenRect;
        // The pointer goes from 20 below the top edge to 80 above it, so the bar must follow by
        // 100.
        _screen.Drag((before.X + 5, before.Y + 20), (before.X + 5, before.Y - 80));
        Assert.Equal(before.Y - 100, _bar.ScreenRect.Y, 0.1f);

        _screen.Gui.Click("＋");
        Assert.Equal(2, _bar.Rows);
        _bar.Rows = 1;
        _screen.Gui.Frame();
        _screen.Gui.Click("▲");
        Tap(0);
        Assert.Equal(["use 9"], _out);
    }

    [Fact]
    public void On_a_phone_it_is_a_widened_column_whose_cells_are_hit_where_they_show()
    {
        Device.IsMobile = true;
        _screen.Gui.Frame();
        var r = _bar.ScreenRect;
        // On a phone the bar stands upright, so its height is the length of a row and gives the
        // scale.
        var unit = r.H / ShortcutBar.RowW;
        Assert.Equal(0.98f * 675, r.H, 0.1f);
        Assert.Equal(2 * ShortcutBar.RowH * unit * 4 / 3, r.W, 0.1f);

        _screen.Click(r.Center.X + 9 * unit, r.Y + 52 * unit);
        Assert.Equal(["use 3"], _out);
    }

    /// <summary>The middle of a cell of the first row.</summary>
    private (float X, float Y) Cell(int index)
    {
        // The bar may be scaled, so positions are counted in units of its row width. The first
        // centre is at 52 and the cells are 36 apart: cell 2 is at 124.
        var unit = _bar.ScreenRect.W / ShortcutBar.RowW;
        return (_bar.ScreenRect.X + (52 + 36 * index) * unit, _bar.ScreenRect.Bottom - 23 * unit);
    }

    private void Tap(int index) => _screen.Click(Cell(index).X, Cell(index).Y);

    private void Hold(int index)
    {
        _screen.Gui.Press(Cell(index).X, Cell(index).Y);
        _screen.Gui.Frame();
        _screen.Gui.Frame(0.6f);
        _screen.Gui.Release();
        _screen.Gui.Frame();
    }
}
