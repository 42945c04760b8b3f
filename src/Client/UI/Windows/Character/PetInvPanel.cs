/*
 * Shows one of two item grids, switched by _giving: what the pet carries, with buttons to use or
 * take back the selected item, or the player's own things, where a tap gives one away. Nothing is
 * moved between the bags here; the callbacks pass on object ids and counts, and the grids follow
 * the states handed to Draw. The pet's items are copied into a sorted list that is rebuilt only
 * when its key changes.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Pets;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The pet window's bag tab: what the pet carries, or the player's things to give to it.</summary>
public sealed class PetInvPanel
{
    public Func<int, string> ItemName = _ => "";
    public Action<int>? OnUse;
    public Action<int, long>? OnTake, OnGive;

    /// <summary>
    /// Leaves out worn items, adena and quest items, so none of them can be tapped and given away.
    /// </summary>
    private readonly BagList _mine = new(
        (item, _) => !item.Equipped && item.ItemId != InventoryState.AdenaId && item.Type2 != InventoryItem.QuestItem, BagList.WornFirst);
    private readonly List<InventoryItem> _carried = [];
    /// <summary>
    /// The bag, serial and count from which _carried was last filled.
    /// </summary>
    private (PetInventoryState? Bag, int Serial, int Count) _carriedOf;
    private int _sel, _row, _myRow;
    private bool _giving;

    public string Title(InventoryItem item)
    {
        var title = Texts.ItemTitle(ItemName, item.ItemId, item.Enchant);
        // A single item carries no number; from two on the count is added, as in "×1,200" for 1200
        // in a culture that groups with commas.
        return item.Count >= 2 ? Texts.Of($"{title} ×{item.Count:N0}") : title;
    }

    public void Draw(Rect area, PetInventoryState? pet, InventoryState? bag)
    {
        if (pet == null) return;
        ZqGui.Panel(area);
        if (_giving) DrawMine(area, bag);
        else DrawCarried(area, pet);

        if (!ZqGui.Button(area.At(area.W - 76, area.H - 26, 74, 24), _giving ? "收起" : "给宠物…")) return;
        _giving = !_giving;
        // The player's list starts at the top each time the view is switched, while the pet's
        // keeps its row.
        _myRow = 0;
    }

    private void DrawCarried(Rect area, PetInventoryState pet)
    {
        foreach (var (item, r) in Grid(area.At(2, 2, area.W - 4, area.H - 30), Carried(pet), ref _row))
        {
            var cell = item.Cell(r, item.Count, item.ObjectId == _sel);
            if (cell.Asked) cell.Tip(Title(item), item.Equipped ? "<宠物穿着>" : "");
            if (cell.Tapped) _sel = item.ObjectId;
        }
        if (pet.Items.Count == 0) ZqGui.Label(area.At(6, 6, area.W - 12, 14), "宠物背包是空的", ZqGui.TextGray);

        // Looked up by id each frame: once the item has left the bag this is null, and both
        // buttons do nothing.
        var selected = pet.Items.GetValueOrDefault(_sel);
        if (ZqGui.Button(area.At(2, area.H - 26, 60, 24), "使用") && selected != null) OnUse?.Invoke(_sel);
        if (ZqGui.Button(area.At(64, area.H - 26, 60, 24), "拿回") && selected != null)
        {
            // Takes the whole stack, then drops the selection without waiting for the bag to
            // change.
            OnTake?.Invoke(_sel, selected.Count);
            _sel = 0;
        }
    }

    private void DrawMine(Rect area, InventoryState? bag)
    {
        ZqGui.Label(area.At(4, 1, area.W - 4, 12), "点一下＝整叠给宠物", ZqGui.TextGray);
        if (bag == null) return;
        // In an area 138 high, 96 is left here, and Grid makes (96 + 2) / 36 = 2 rows of it;
        // DrawCarried has 108 left and gets 3.
        foreach (var (item, r) in Grid(area.At(2, 14, area.W - 4, area.H - 42), _mine.Of(bag), ref _myRow))
        {
            var cell = item.Cell(r, item.Count);
            if (cell.Asked) cell.Tip(Title(item));
            // One tap is enough: the whole stack is offered, with no selection or confirmation
            // before it.
            if (cell.Tapped) OnGive?.Invoke(item.ObjectId, item.Count);
        }
    }

    /// <summary>Three rows, but two under the hint for giving: a third would lie under the button, whose press would give an item away.</summary>
    private static ItemGrid<InventoryItem> Grid(Rect area, List<InventoryItem> items, ref int row) =>
        Kit.Grid(area, items, ref row, rows: Math.Max(1, (int)((area.H + 2) / 36)));

    /// <summary>
    /// Returns the same list object each time, refilled and sorted in place, so a caller must not
    /// keep or change it.
    /// </summary>
    private List<InventoryItem> Carried(PetInventoryState pet)
    {
        var now = (pet, pet.Serial, pet.Items.Count);
        if (now == _carriedOf) return _carried;
        _carriedOf = now;
        _carried.Clear();
        _carried.AddRange(pet.Items.Values);
        _carried.Sort(BagList.WornFirst);
        return _carried;
    }
}
