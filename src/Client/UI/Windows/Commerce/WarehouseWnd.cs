/*
 * Moves items between bag and warehouse through a Cart: the shelf above shows what can be moved,
 * the basket below what has been picked. The same window serves both directions, and house.Deposit
 * decides captions, limits and the flag that is sent. Draw first stores bag and direction, then
 * lets the Cart follow the state, then draws both lists; Confirm hands the basket to OnSend.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Puts items into a warehouse or takes them out: a piece a tap, more with the count buttons.</summary>
public sealed class WarehouseWnd
{
    public const string WN = "WarehouseWnd";

    private static readonly WindowFrame Frame = new("仓库", "", 252, 395, Spots.BesideMiddle(80)) { Layout = WN };
    /// <summary>
    /// Indexed by house.Kind from 1 to 4, with the first entry only filling place 0; other kinds
    /// get the general caption in Draw.
    /// </summary>
    private static readonly string[] Kinds = ["", "个人仓库", "血盟仓库", "城堡仓库", "货运"];

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>True puts them in, false takes them out.</summary>
    public Action<bool, List<(int ObjectId, long Count)>>? OnSend;

    private readonly Cart<InventoryItem> _move;
    private InventoryState _bag = new();
    private bool _deposit;
    private string _note = "";

    /// <summary>
    /// The second function gives id and limit: what is loose in the bag when depositing, the item's
    /// full count when withdrawing. It reads _bag and _deposit at the time it is called, so Draw
    /// must set both before it touches _move.
    /// </summary>
    public WarehouseWnd() => _move = new(_ => long.MaxValue, item => (item.ObjectId, _deposit ? _bag.Loose(item.ObjectId) : item.Count));

    public void Draw(WarehouseState? house, InventoryState bag)
    {
        ScreenRect = default;
        if (!Open || house == null) return;
        (_bag, _deposit) = (bag, house.Deposit);
        if (_move.Follow(house.Items, house.Serial, bag))
        {
            _note = "";
            _move.Rewind();
        }
        var kind = house.Kind is >= 1 and <= 4 ? Kinds[house.Kind] : "仓库";
        using var w = Frame.Draw(ref Open, ref ScreenRect, Texts.Of($"{kind}{(house.Deposit ? "（存放）" : "（取回）")}"));
        if (!w.Shown) return;

        Shelf(w.UpperList(house.Deposit ? "背包" : kind, x: 11));
        Basket(w.LowerList(house.Deposit ? "存放清单" : "取回清单", x: 11));
        _move.CountButtons(w.R.X + 72, w.LowerCaption().Y - 3, withAll: true);
        w.Purse(bag.Adena, _note, moneyY: 341);
        if (ZqGui.Button(w.El("OKButton", 44, 363, 85, 27), "确定")) Confirm(house.Deposit);
        if (ZqGui.Button(w.El("CancelButton", 130, 363, 85, 27), "取消")) Open = false;
    }

    private void Shelf(Rect area)
    {
        foreach (var (item, r) in _move.Shelf(area))
        {
            var left = _move.Left(item);
            var cell = item.Cell(r, left);
            // Adds the picked part back on: 70 left with 30 in the basket reads 100.
            if (cell.Asked) cell.Tip(Title(item), $"数量 {left + Moving(item):N0}");
            if (_move.Tapped(cell, item)) _move.Add(item, 1);
        }
    }

    private void Basket(Rect area)
    {
        foreach (var (item, r) in _move.Basket(area))
        {
            var cell = item.Cell(r, Moving(item), item == _move.Selected);
            if (cell.Asked) cell.Tip(Title(item), $"数量 {Moving(item):N0}");
            if (_move.Tapped(cell, item)) _move.Tap(item);
        }
    }

    private void Confirm(bool deposit)
    {
        // With an empty basket the remark appears in the purse box and the window stays open;
        // otherwise the old remark is wiped.
        _note = _move.Lines.Count == 0 ? StoreParts.NothingPicked : "";
        if (_note != "") return;
        // ConvertAll builds a new list, so the receiver never holds the Cart's own.
        OnSend?.Invoke(deposit, _move.Lines.ConvertAll(item => (item.ObjectId, Moving(item))));
        Open = false;
    }

    private long Moving(InventoryItem item) => _move[item];

    private string Title(InventoryItem item) => Texts.ItemTitle(ItemName, item.ItemId, item.Enchant);
}
