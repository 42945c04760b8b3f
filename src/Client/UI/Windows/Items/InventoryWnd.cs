/*
 * Draws the player's worn items on a picture beside a two-tab bag grid with money and weight. Draw
 * does all the work per call: two BagLists split the inventory into worn and carried items,
 * PaperDoll and Grid lay them out as cells, and both pass their cells to Handle. Handle shows the
 * tooltip and lets the shared _taps rule turn a tap into OnSelect or OnUse. The selection lives in
 * _taps as an object id, so the picture, the grid and the title line under the grid mark the same
 * item. The window changes no item itself; the two callbacks carry the player's choice out.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.State.Items;
using Zq.State.Objects;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>What the player wears, and beside it the bag with money and weight. A tap selects an item, a second one uses it.</summary>
public sealed class InventoryWnd
{
    private const int Columns = 6, VisibleRows = 8, RowH = 36;
    /// <summary>
    /// The hands are slot numbers as in EquipPanel.Slots and are compared with an item's Location;
    /// BothHands is a bit to test in BodyPart, not a slot.
    /// </summary>
    private const int RightHand = 5, LeftHand = 7, BothHands = 0x4000;

    private static readonly WindowFrame Frame = new("道具清单", "道具清单", 469, 417, Spots.Right(12, 70))
    {
        Layout = "InventoryWnd", OwnSize = true, Anchored = true, Dark = false,
    };

    public bool Open;
    public Rect ScreenRect;
    public Action<InventoryItem>? OnSelect, OnUse;
    public Func<int, string> ItemName = _ => "", ItemDesc = _ => "", ItemGrade = Names.ItemGrade;

    private readonly BagList _worn = new((item, _) => item.Equipped);
    /// <summary>
    /// Tab 1 takes quest items and tab 0 the other unworn ones, so these numbers must follow the
    /// order of the captions given to Kit.TabPressed.
    /// </summary>
    private readonly BagList _carried = new((item, tab) => !item.Equipped && tab == (item.Type2 == InventoryItem.QuestItem ? 1 : 0), MoneyFirst);
    private readonly ScrollArea _scroll = new();
    private TapRule _taps = new();
    private int _tab;

    /// <summary>A dialog has opened that takes what is used here: a tap from before it can't have meant that.</summary>
    public void ForgetTap() => _taps.Forget();

    public void Draw(InventoryState? inv, MyStats? my)
    {
        // Cleared before the early return, so that a closed window doesn't keep the rectangle of
        // its last drawing.
        ScreenRect = default;
        if (!Open || inv == null) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        var c = w.Content;
        PaperDoll(c.At(0, 0, EquipPanel.SkinW, EquipPanel.SkinH), _worn.Of(inv));
        // The tabs share one scroll area; without the reset, an offset from a long tab would carry
        // over to a shorter one.
        if (Kit.TabPressed(c.At(217, 0, 72, 22), 2, ref _tab, "一般", "任务")) _scroll.Offset = 0;
        ZqGui.Value(c.At(367, 0, 72, 22), $"({inv.PlacesTaken}/{my?.InventoryLimit ?? 80})", ZqGui.TextGray);
        Grid(c.At(217, 26, 222, VisibleRows * RowH), c.At(442, 26, 8, VisibleRows * RowH), _carried.Of(inv, _tab));

        // Looked up by object id in the current inventory, so the title goes as soon as the item
        // has left it.
        if (inv.Items.TryGetValue(_taps.Selected, out var selected)) Kit.Note(c.At(217, 318, 234, 16), Title(selected));
        ZqGui.Tex(c.At(217, 336, 18, 16), "Icon.Icon_DF_Common_Adena");
        ZqGui.Panel(c.At(245, 336, 206, 16));
        Kit.Money(c.At(245, 336, 202, 16), inv.Adena);
        var load = my?.LoadShare ?? 0;
        ZqGui.Tex(c.At(217, 355, 18, 14), "Icon.Icon_DF_Common_Weight");
        ZqGui.Gauge(c.At(245, 356, 206, 12), "Exp", load, 1, Texts.Percent(load));
    }

    private void PaperDoll(Rect r, List<InventoryItem> worn)
    {
        var skin = new Rect(0, 0, r.W, r.H);
        ZqGui.TexPart(r, EquipPanel.Background, skin);
        ZqGui.TexPart(r, EquipPanel.Overlay, skin);
        var plain = UiTex.Get(EquipPanel.Overlay) == null;
        foreach (var slot in EquipPanel.Slots)
        {
            var place = r.At(slot.X, slot.Y, slot.W, slot.H);
            if (plain) ZqGui.Inset(place);
            if (WornIn(slot.Slot, worn) is { } item) Handle(item.Cell(place, 1, item.ObjectId == _taps.Selected), item);
        }
    }

    private static InventoryItem? WornIn(int slot, List<InventoryItem> worn)
    {
        foreach (var item in worn)
            if (item.Location == slot) return item;
        // An empty left hand shows the right hand's weapon if that fills both. The inner call asks
        // for slot 5, which isn't LeftHand, so it can't recurse again. The same object then stands
        // in two cells, and both select and use it.
        return slot == LeftHand && WornIn(RightHand, worn) is { } weapon && (weapon.BodyPart & BothHands) != 0 ? weapon : null;
    }

    private void Grid(Rect area, Rect track, List<InventoryItem> items)
    {
        // Rounds up to whole rows but never below the eight visible: 48 items give 53 / 6 = 8
        // rows, 49 give 54 / 6 = 9, and an empty bag still gets 8 rows of empty slots.
        var rows = Math.Max(VisibleRows, (items.Count + Columns - 1) / Columns);
        if (rows == VisibleRows) ZqGui.Fill(track, new Color(0, 0, 0, 0.4f));
        using var view = _scroll.View(area, rows * RowH, track);
        foreach (var row in view.Rows(RowH, rows))
            for (var column = 0; column < Columns; column++)
            {
                var slot = row.At(column * 37, 0, 37, RowH);
                Kit.Slot(slot);
                var index = row.Index * Columns + column;
                if (index >= items.Count) continue;

                var item = items[index];
                var cell = item.Cell(slot.At(1, 1, 34, 34), item.Count, item.ObjectId == _taps.Selected);
                if (cell.Pressed) cell.Drag(ZqGui.DragItem.FromBag, item.ObjectId);
                Handle(cell, item);
            }
    }

    /// <summary>Tooltip and taps of a cell.</summary>
    private void Handle(Cell cell, InventoryItem item)
    {
        if (cell.AskedOr(_taps.Fresh(item.ObjectId))) Tip(cell, item);
        var e = Gui.Event!;
        if (e.Kind is GuiEventKind.MouseDown or GuiEventKind.MouseUp && ZqGui.Over(ZqGui.Scr(cell.R))) Log.Debug($"[道具清单] {e.Kind} 次数 {e.ClickCount}");
        if (!cell.TappedOrDoubled(item.ObjectId)) return;

        Log.Debug($"[道具清单] 点 {item.ItemId}（双击 {e.ClickCount}、距上次 {_taps.Age:0.00}、选中 {item.ObjectId == _taps.Selected}）");
        // Press both records the tap and decides what it means, so it must run once per tap, after
        // the check above has let the tap through.
        if (_taps.Press(item.ObjectId) == Tap.Use) OnUse?.Invoke(item);
        else OnSelect?.Invoke(item);
    }

    private void Tip(Cell cell, InventoryItem item) => cell.Tip(
        Title(item),
        ItemGrade(item.ItemId) is { Length: > 0 } grade ? Texts.Of($"等级 {grade} 级") : "",
        item.Count > 1 ? Texts.Of($"数量 {item.Count:N0}") : "",
        item.Equipped ? "<已装备>" : "",
        ItemDesc(item.ItemId));

    private string Title(InventoryItem item) => Texts.ItemTitle(ItemName, item.ItemId, item.Enchant);

    /// <summary>
    /// False sorts before true, so the "is not Adena" flag puts money first; the object id at the
    /// end keeps items with the same location in a steady order.
    /// </summary>
    private static int MoneyFirst(InventoryItem a, InventoryItem b) =>
        (a.ItemId != InventoryState.AdenaId, a.Location, a.ObjectId).CompareTo((b.ItemId != InventoryState.AdenaId, b.Location, b.ObjectId));
}
