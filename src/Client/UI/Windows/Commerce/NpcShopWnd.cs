/*
 * Draws a merchant's window with three tabs over one cart, and turns the filled cart into an order
 * to buy, sell or buy back. On each frame Draw first brings the cart into step with the shop's
 * state and the current tab, then draws tabs, shelf, basket and totals, and last the quantity
 * prompt. Tab chooses the list behind the cart, its price and stock rules, and the callback that
 * Confirm uses. While the prompt is busy, taps on tabs and cells are ignored and the window's own
 * buttons are not drawn.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A merchant's shop: buying, selling and buying back, each on its tab. The cart goes out as a whole.</summary>
public sealed class NpcShopWnd
{
    public const string WN = "ShopWnd";
    public const int BuyTab = 0, SellTab = 1, RefundTab = 2;

    /// <summary>How many can be asked for at once of what never runs out.</summary>
    private const long Unlimited = 9999;

    /// <summary>No bag has room for more.</summary>
    private const long MostGear = 300;

    private static readonly WindowFrame Frame = new("商店", "商店", 263, 410, Spots.BesideMiddle(70)) { Layout = WN };

    /// <summary>
    /// Indexed by Tab, so the rows must stay in the order of BuyTab, SellTab and RefundTab. The
    /// last two values name layout elements; the refund tab shares those of the sell tab.
    /// </summary>
    private static readonly (string Caption, string Price, string Cart, string TopList, string BottomList)[] Tabs =
    [
        ("购买", "单价 ", "购买清单", "BuyTopList", "BuyBottomList"),
        ("出售", "卖价 ", "出售清单", "SellTopList", "SellBottomList"),
        ("回购", "回购价 ", "回购清单", "SellTopList", "SellBottomList"),
    ];

    public bool Open;
    public Rect ScreenRect;
    public int Tab;
    public Func<int, string> ItemName = _ => "";

    /// <summary>Such an item stays in the cart on a second tap.</summary>
    public Func<int, bool> Stackable = _ => false;

    public Action<List<(int ItemId, long Count)>>? OnBuy;
    public Action<List<(int ObjectId, int ItemId, long Count)>>? OnSell;
    /// <summary>
    /// Gets the Index of each chosen line, not an item or object id.
    /// </summary>
    public Action<List<int>>? OnRefund;

    private readonly Cart<ShopLine> _cart;
    private readonly QtyPrompt _qty = new();
    private InventoryState _bag = new();
    /// <summary>
    /// Serial and tab of the last frame, for Follow to compare. As -1 is no tab, the first frame
    /// with a shop rewinds the cart.
    /// </summary>
    private int _serial = -1, _cartTab = -1;
    private string _note = "";

    /// <summary>
    /// These rules read Tab when they are called, not now, so one cart serves all three tabs.
    /// </summary>
    public NpcShopWnd() => _cart = new(Stock, Takes, stays: _ => Tab == BuyTab, Cost);

    public void Draw(NpcShopState? shop, InventoryState bag)
    {
        // Emptied before the early return, so that a window which isn't drawn leaves no old
        // rectangle behind.
        ScreenRect = default;
        if (!Open || shop == null) return;
        // Has to be set before Follow, because Takes counts what can be sold from this bag.
        _bag = bag;
        Follow(shop);
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (w.Closed)
        {
            // The 取消 button below needs no such step: it is only there while no prompt is busy.
            _qty.Cancel();
            return;
        }

        TabRow(w.El("TransactionSelectTab", 9, 31, 189, 23));
        Shelf(w);
        Basket(w);
        Information(w, bag.Adena);
        if (!_qty.Busy)
        {
            // No second order while an earlier deal is still waiting; 取消 stays usable.
            using (ZqGui.Off(shop.Dealing.Waits()))
                if (ZqGui.Button(w.At(88, w.R.H - 35, 85, 27), "确定")) Confirm(bag.Adena);
            if (ZqGui.Button(w.At(175, w.R.H - 35, 85, 27), "取消")) Open = false;
        }
        _qty.Draw(w.R);
    }

    private void Follow(NpcShopState shop)
    {
        // Both comparisons need the old values, so they come before the assignment. A new serial
        // wipes the note, a mere change of tab doesn't.
        if (_serial != shop.Serial) _note = "";
        if (_cartTab != Tab) _cart.Rewind();
        (_serial, _cartTab) = (shop.Serial, Tab);
        // When the cart reports a change the prompt is dropped, since its callback holds a line
        // from before.
        if (_cart.Follow(Tab switch { BuyTab => shop.Buy, SellTab => shop.Sell, _ => shop.Refund }, shop.Serial, _bag)) _qty.Cancel();
    }

    private void TabRow(Rect row)
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            var r = row.At(63 * i, 0, 62, row.H);
            ZqGui.Nine(r, i == Tab ? "GroupBox.GroupBox_DF" : "GroupBox.GroupBox_DF_2nd", 3);
            ZqGui.LabelCenter(r, Tabs[i].Caption, i == Tab ? ZqGui.TextGold : ZqGui.TextGray);
            if (!_qty.Busy && Kit.Tapped(r)) Tab = i;
        }
    }

    private void Shelf(WindowScope w)
    {
        Kit.Group(w.El("TopListBg", 7, 58, 247, 119));
        foreach (var (line, r) in _cart.Shelf(w.El(Tabs[Tab].TopList, 11, 64, 238, 108)))
        {
            // When selling, the cell counts down as pieces go into the cart; on the other tabs it
            // shows the merchant's own count.
            var cell = line.Item.Cell(r, Tab == SellTab ? _cart.Left(line) : line.Item.Count);
            if (cell.Asked) cell.Tip(Title(line), $"{Tabs[Tab].Price}{line.Price:N0}");
            if (!_qty.Busy && cell.Tapped) Pick(line);
        }
    }

    /// <summary>
    /// Buying back takes the whole stack without asking. When selling, a line with one or none left
    /// skips the prompt and hands 1 to the cart. Otherwise the prompt asks, up to what is left; a
    /// bought line with a count of 0 or less is endless and asks up to 9999.
    /// </summary>
    private void Pick(ShopLine line)
    {
        var available = Tab == BuyTab && line.Item.Count <= 0 ? Unlimited : _cart.Left(line);
        if (Tab == RefundTab) _cart.Set(line, line.Item.Count);
        else if (Tab == SellTab && available <= 1) _cart.Add(line, 1);
        else if (available > 0) _qty.Ask(Title(line), available, 1, count => _cart.Add(line, count));
    }

    private void Basket(WindowScope w)
    {
        var caption = w.El("BottomText", 13, 184, 60, 12);
        ZqGui.Label(caption, Tabs[Tab].Cart);
        // The buttons change the selected line, so there are none without a selection, nor when
        // buying back, where stacks go whole. Only endless goods get the ceiling of 9999 here.
        if (Tab != RefundTab && !_qty.Busy && _cart.Selected is { Item.Count: var stock })
            _cart.CountButtons(w.R.X + 70, caption.Y - 3, withAll: Tab == SellTab, Tab == BuyTab && stock < 1 ? Unlimited : long.MaxValue);

        Kit.Group(w.El("BottomListBg", 7, 201, 247, 118));
        foreach (var (line, r) in _cart.Basket(w.El(Tabs[Tab].BottomList, 12, 206, 238, 108)))
        {
            var selected = line == _cart.Selected;
            var cell = line.Item.Cell(r, InCart(line), selected);
            if (cell.Asked) cell.Tip(Title(line), $"数量 {InCart(line):N0}", $"小计 {Cost(line, InCart(line)):N0}");
            if (_qty.Busy || !_cart.Tapped(cell, line)) continue;
            // The first tap on a line is passed on to the cart. On a line already selected it is
            // held back if the item is stackable, except when buying back.
            if (!selected || Tab == RefundTab || !Stackable(line.Item.ItemId)) _cart.Tap(line);
        }
    }

    private void Information(WindowScope w, long money)
    {
        var box = w.El("bottominformationBg", 7, 324, 247, 45);
        Kit.Group(box);
        Amount(w.El("PriceConstText", 13, 331, 36, 12), w.R.X + 139, "价格", _cart.Total, TooDear(money));
        Amount(w.El("AdenaConstText", 13, 350, 36, 13), w.R.X + 139, "金币", money, false);
        Kit.Note(new Rect(w.R.X + 50, box.Y + 6, 85, 32), _note);

        static void Amount(Rect label, float x, string caption, long amount, bool tooMuch)
        {
            ZqGui.Label(label, caption);
            Kit.Money(new Rect(x, label.Y - 2, 110, 16), amount, tooMuch);
        }
    }

    private void Confirm(long money)
    {
        // An empty cart is reported before a lack of money. With either note nothing is sent and
        // the cart stays as it is.
        _note = _cart.Lines.Count == 0 ? StoreParts.NothingPicked : TooDear(money) ? "金币不够" : "";
        if (_note != "") return;
        if (Tab == BuyTab) OnBuy?.Invoke([.. _cart.Lines.SelectMany(Order)]);
        else if (Tab == SellTab) OnSell?.Invoke(_cart.Lines.ConvertAll(line => (line.Item.ObjectId, line.Item.ItemId, InCart(line))));
        else OnRefund?.Invoke(_cart.Lines.ConvertAll(line => line.Index));
        // Clearing is harmless to the order just sent: each callback got a new list, filled before
        // this line. A lazy sequence in its place would read the counts only after they were gone.
        _cart.Clear();
    }

    /// <summary>Gear doesn't stack: each piece has a line of its own. A senseless number goes as it is, for the server to refuse.</summary>
    private IEnumerable<(int ItemId, long Count)> Order(ShopLine line) => line.Item is { IsGear: true, BodyPart: not 0 } && InCart(line) <= MostGear
        ? Enumerable.Repeat((line.Item.ItemId, 1L), (int)InCart(line))
        : [(line.Item.ItemId, InCart(line))];

    /// <summary>
    /// Selling costs nothing, and a purse that holds exactly the total is enough.
    /// </summary>
    private bool TooDear(long money) => Tab != SellTab && money < _cart.Total;

    /// <summary>
    /// A merchant's count of 0 or less means no limit, so 0 gives long.MaxValue and 5 gives 5. When
    /// selling, the limit comes from the bag, by way of Takes.
    /// </summary>
    private long Stock(ShopLine line) => Tab == SellTab || line.Item.Count <= 0 ? long.MaxValue : line.Item.Count;

    /// <summary>
    /// What a line draws on: when selling, the player's own object and how many of it are loose in
    /// the bag; otherwise nothing of his, hence key 0 without limit.
    /// </summary>
    private (int, long) Takes(ShopLine line) => Tab == SellTab ? (line.Item.ObjectId, _bag.Loose(line.Item.ObjectId)) : (0, long.MaxValue);

    /// <summary>The price of buying back is that of the whole stack.</summary>
    private long Cost(ShopLine line, long count) => Tab == RefundTab ? line.Price : Amounts.Product(line.Price, count);

    private long InCart(ShopLine line) => _cart[line];

    private string Title(ShopLine line) => Texts.ItemTitle(ItemName, line.Item.ItemId, line.Item.Enchant);
}
