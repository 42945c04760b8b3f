/*
 * Shows another player's store to its customer and sends his choice as one order. _selling is
 * meant from the store's side: when it is set the player buys, otherwise he sells from his own
 * bag. The cart's rules, the captions and the callback all depend on it, so Draw calls Follow
 * before it draws the shelf, the basket and the totals. Confirm sends the order and closes the
 * window at once, without waiting for an answer.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Another player's store, which either sells or buys. One that sells a package gives everything or nothing.</summary>
public sealed class PrivateStoreWnd
{
    public const string WN = "PrivateShopWnd";

    private static readonly WindowFrame Frame = new("摊位", "", 263, 395, Spots.BesideMiddle(80)) { Layout = WN };
    private static readonly Color Dimmed = new(0, 0, 0, 0.62f);

    public bool Open;
    public Rect ScreenRect;
    public string StoreName = "";

    /// <summary>It sells for the mall's currency: only the server knows whether he has enough.</summary>
    public bool ForCoins;
    public Func<int, string> ItemName = _ => "";
    /// <summary>
    /// Is asked with the object id of the player's own item, a line's MyObjectId.
    /// </summary>
    public Func<int, long> HaveCount = _ => 0;
    public Action<List<(int ObjectId, long Count, long Price)>>? OnBuy;
    public Action<List<(int ObjectId, int ItemId, long Count, long Price)>>? OnSell;

    private readonly Cart<StoreLine> _pick;
    private readonly QtyPrompt _qty = new();
    /// <summary>
    /// Taken from the store's state on every drawn frame. _package is only set together with
    /// _selling, so a buying store never counts as a package.
    /// </summary>
    private bool _selling, _package;
    private string _note = "";

    /// <summary>
    /// The rules read _selling when they are called, so one cart serves both kinds of store. A line
    /// is limited by the stock of a selling store, or by what a buying store wants.
    /// </summary>
    public PrivateStoreWnd() => _pick = new(line => _selling ? line.Item.Count : line.Want, Takes, Locked, (line, count) => Amounts.Product(line.Price, count));

    private void Close()
    {
        Open = false;
        _qty.Cancel();
    }

    public void Draw(PrivateStoreState? store, InventoryState bag)
    {
        ScreenRect = default;
        if (!Open || store is not { StoreId: not 0 }) return;
        Follow(store, bag);
        var title = Texts.Of($"{(_selling ? "个人商店（出售）" : "个人商店（收购）")}{(StoreName != "" ? " - " : "")}{StoreName}");
        // The frame gets a constant instead of Open, so its closing is handled by Close, which
        // drops the prompt as well.
        using var w = Frame.Draw(true, ref ScreenRect, title);
        if (w.Closed)
        {
            Close();
            return;
        }

        Shelf(w.UpperList(_package ? "摊位物品（整批出售）" : _selling ? "摊位物品" : "收购物品"));
        Basket(w.LowerList(_selling ? "购买清单" : "出售清单"));
        var money = bag.Adena;
        // The purse shown is Adena, so the total is held against it only if the player buys and
        // pays in Adena.
        var tooDear = _selling && !ForCoins && money < _pick.Total;
        w.Purse(money, _note, moneyY: 340);
        ZqGui.Label(w.El("PriceConstText", 108, 322, 36, 12), "价格");
        Kit.Money(w.El("PriceText", 151, 322, 93, 17), _pick.Total, tooDear);
        if (!_qty.Busy)
        {
            if (ZqGui.Button(w.El("UpButton", 148, 176, 15, 15), "▲")) _pick.Clear();
            if (ZqGui.Button(w.El("StopButton", 4, 363, 83, 27), "取消")) Close();
            if (ZqGui.Button(w.El("OKButton", 171, 363, 83, 27), _selling ? "购买" : "出售")) Confirm(tooDear);
        }
        _qty.Draw(w.R);
    }

    private void Follow(PrivateStoreState store, InventoryState bag)
    {
        (_selling, _package) = (store.Selling, store is { Selling: true, Package: true });
        // The flags above are set first because the cart's rules read _selling. Without a change
        // in the cart, the note and the scroll position stay.
        if (!_pick.Follow(store.Lines, store.Serial, bag)) return;
        _note = "";
        _pick.Rewind();
    }

    private void Shelf(Rect area)
    {
        foreach (var (line, r) in _pick.Shelf(area))
        {
            // For a buying store the cell shows what it still lacks: of 10 wanted with 4 picked,
            // 6.
            var cell = line.Item.Cell(r, _selling ? Left(line) : line.Want - Picked(line));
            var locked = Locked(line);
            // A locked line is dimmed and takes no taps, but its tip still opens and says why.
            if (locked) ZqGui.Fill(r, Dimmed);
            if (cell.Asked) cell.Tip(Title(line), $"单价 {line.Price:N0}", Supply(line));
            if (!locked && !_qty.Busy && cell.Tapped) Pick(line);
        }
    }

    private string Supply(StoreLine line) => _selling
        ? Texts.Of($"剩 {Left(line):N0}")
        : Texts.Of($"还要 {line.Want:N0}　我有 {HaveCount(line.MyObjectId):N0}{(Locked(line) ? "（没有，卖不了）" : "")}");

    /// <summary>
    /// In a package one tap on any line takes all lines in full. Otherwise a line with fewer than
    /// two left hands 1 to the cart without asking, and the rest open the prompt, up to what is
    /// left.
    /// </summary>
    private void Pick(StoreLine line)
    {
        if (_package) _pick.SetAll(each => each.Item.Count);
        else if (Left(line) < 2) _pick.Add(line, 1);
        else _qty.Ask(Title(line), Left(line), 1, count => _pick.Add(line, count));
    }

    private void Basket(Rect area)
    {
        foreach (var (line, r) in _pick.Basket(area))
        {
            var cell = line.Item.Cell(r, Picked(line));
            if (cell.Asked) cell.Tip(Title(line), $"单价 {line.Price:N0}", $"数量 {Picked(line):N0}");
            if (_qty.Busy || !_pick.Tapped(cell, line)) continue;
            // A package goes back as a whole, as it was taken; otherwise each tap puts back one
            // piece.
            if (_package) _pick.Clear();
            else _pick.Add(line, -1);
        }
    }

    private void Confirm(bool tooDear)
    {
        // With a note nothing is sent and the window stays open, so the player can mend his
        // choice.
        _note = _pick.Lines.Count == 0 ? StoreParts.NothingPicked : tooDear ? "钱不够" : "";
        if (_note != "") return;
        // A purchase names the store's object. A sale names the player's own object together with
        // the item id. Both send the price the player saw on the line.
        if (_selling) OnBuy?.Invoke(_pick.Lines.ConvertAll(line => (line.Item.ObjectId, Picked(line), line.Price)));
        else OnSell?.Invoke(_pick.Lines.ConvertAll(line => (line.MyObjectId, line.Item.ItemId, Picked(line), line.Price)));
        Close();
    }

    private long Picked(StoreLine line) => _pick[line];

    private long Left(StoreLine line) => _pick.Left(line);

    /// <summary>
    /// What a line draws on: a seller's own stack and how many he has of it; for a buyer nothing of
    /// his, hence key 0 without limit.
    /// </summary>
    private (int, long) Takes(StoreLine line) => _selling ? (0, long.MaxValue) : (line.MyObjectId, HaveCount(line.MyObjectId));

    /// <summary>The store asks for what the player doesn't have.</summary>
    private bool Locked(StoreLine line) => !_selling && HaveCount(line.MyObjectId) <= 0;

    private string Title(StoreLine line) => Texts.ItemTitle(ItemName, line.Item.ItemId, line.Item.Enchant);
}
