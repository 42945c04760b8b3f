/*
 * Checks that the shop, store, trade, warehouse, manor, mall, recipe and refining windows send the
 * right ids, counts and prices, and nothing when they should not. A test fills a state object,
 * passes its window to Show, and then works it with Tap, Upper, Lower, Press and Type. The
 * window's callbacks write into _sent, which Sent compares as a whole and empties. Many tests
 * raise a state's Serial after changing its list, which tells the window that choices made on the
 * old list no longer hold.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Mall;
using Zq.State.Manor;
using Zq.State.Premium;
using Zq.State.Recipe;
using Zq.State.Refine;
using Zq.State.Trade;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

/// <summary>The windows that spend the player's money, without skin and layout table: events in, callbacks out.</summary>
public sealed class CommerceWindowTests : IDisposable
{
    private readonly Screen _screen = new();
    private readonly List<string> _sent = [];
    private readonly InventoryState _bag = new();
    /// <summary>
    /// Read anew at each tap, so clicks follow the window if its rectangle changes; it is empty
    /// until Show sets it.
    /// </summary>
    private Func<Rect> _window = () => default;

    public void Dispose()
    {
        TextBox.Release();
        _screen.Dispose();
    }

    /// <summary>
    /// The object id is the item id plus 100, which is how the expected strings tell them apart:
    /// 101 is the object of item 1.
    /// </summary>
    private static InventoryItem Item(int id, long count = 1) => new() { ObjectId = 100 + id, ItemId = id, Count = count };

    /// <summary>One that the player has.</summary>
    private InventoryItem Own(int id, long count = 1)
    {
        _bag.Version++;
        // The key is the object id, so owning the same item again replaces the earlier entry
        // instead of adding to it.
        return _bag.Items[100 + id] = Item(id, count);
    }

    /// <summary>
    /// Replaces whatever was drawn before, so a test can go on to a second window. The frames in
    /// Wait come before any tap, because the rectangle is asked from a window that has been drawn.
    /// </summary>
    private void Show(Action draw, Func<Rect> window)
    {
        (_screen.Draw, _window) = (draw, window);
        Wait();
    }

    private void Wait(float seconds = 0.6f)
    {
        // The long frame keeps two taps on one cell from counting as a double click; the next one
        // draws the result.
        _screen.Gui.Frame(seconds);
        _screen.Gui.Frame();
    }

    private void Tap(float x, float y)
    {
        _screen.Click(_window().X + x, _window().Y + y);
        Wait();
    }

    /// <summary>
    /// Cells are 37 pixels apart, so column 2 is tapped at x = 102. The upper row holds what is on
    /// offer and the lower one what has been chosen.
    /// </summary>
    private void Upper(int column) => Tap(28 + 37 * column, 76);
    private void Lower(int column) => Tap(28 + 37 * column, 218);

    private void Press(params ReadOnlySpan<string> texts)
    {
        foreach (var text in texts)
        {
            _screen.Gui.Click(text);
            Wait();
        }
    }

    private void Type(string text)
    {
        _screen.Gui.Type(text);
        Wait();
    }

    private void Shows(string text) => Assert.True(_screen.Gui.Shows(text), text);

    /// <summary>
    /// One call makes one entry, with its lines joined by spaces. A callback run with an empty list
    /// would still leave an entry and fail a bare Sent().
    /// </summary>
    private void Record<T>(IEnumerable<T> lines) => _sent.Add(string.Join(' ', lines));

    /// <summary>
    /// Without arguments this states that nothing was sent. Emptying the list lets the next check
    /// begin from zero.
    /// </summary>
    private void Sent(params string[] expected)
    {
        Assert.Equal(expected, _sent);
        _sent.Clear();
    }

    private NpcShopWnd Shop(NpcShopState shop, int tab)
    {
        var wnd = new NpcShopWnd { Open = true, Tab = tab, OnBuy = Record, OnSell = Record, OnRefund = Record };
        Show(() => wnd.Draw(shop, _bag), () => wnd.ScreenRect);
        return wnd;
    }

    [Fact]
    public void TheShopBuysWhatCanBePaidInTheOrderOfItsList()
    {
        var shop = new NpcShopState();
        Own(InventoryState.AdenaId, 1000);
        // A count of 0 means no limit on the stock, while of item 2 there are three, which is what
        // "最多" picks.
        shop.Buy.AddRange(new() { Item = Item(1, 0), Price = 100 }, new() { Item = Item(2, 3), Price = 10 },
            new() { Item = Item(3, 0), Price = long.MaxValue });
        Shop(shop, NpcShopWnd.BuyTab);
        Press("确定");
        Shows("先点上面的物品");

        Upper(1);
        Press("最多", "确定");
        Upper(2);
        Type("2");          // would wrap to -2
        Press("确定", "确定");
        Shows("金币不够");
        Lower(1);
        Upper(0);
        Type("19");
        // The first press puts 19 into the cart, "-10" makes it 9, and the last one buys: 900 + 30
        // fits into the 1000. Item 1 goes out first although it was chosen last.
        Press("确定", "-10", "确定");
        Sent("(1, 9) (2, 3)");
        Press("确定");
        Sent();
    }

    [Fact]
    public void TheShopSellsAndBuysBack()
    {
        var shop = new NpcShopState();
        Own(InventoryState.AdenaId, 70);
        shop.Sell.AddRange(new() { Item = Own(1, 50), Price = 1 }, new() { Item = Own(2, 8), Price = 1 });
        // The price is for the whole lot: 20 pieces at 60 give a subtotal of 60, which the 70 in
        // the purse cover. What is sent is the Index, 4.
        shop.Refund.Add(new() { Item = Item(3, 20), Price = 60, Index = 4 });
        Shop(shop, NpcShopWnd.SellTab);
        Upper(0);
        Press("确定");
        Upper(1);
        Press("最多", "确定", "确定");     // "全部" lies under "最多"
        Sent("(101, 1, 1) (102, 2, 8)");

        Press("回购");
        Upper(0);
        // There is one thing in the cart, so this tap hits an empty cell and must change nothing.
        Lower(1);
        _screen.Gui.Move(_window().X + 28, _window().Y + 218);
        Wait();
        Shows("小计 60");
        Press("确定");
        Sent("4");
    }

    [Fact]
    public void ANewListEmptiesCartAndPromptAndSpoilsThePressOnTheOldOne()
    {
        var shop = new NpcShopState();
        shop.Sell.AddRange(new() { Item = Own(1) }, new() { Item = Own(2, 5) });
        Shop(shop, NpcShopWnd.SellTab);
        Upper(0);
        // The single piece of item 1 has gone into the cart and item 2 has moved up into its cell,
        // so the same tap now opens the prompt for an amount.
        Upper(0);
        Shows("最多");
        shop.Serial++;
        Wait();

        _screen.Gui.Press(_window().X + 28, _window().Y + 76);
        _screen.Gui.Frame();
        // The list changes between press and release. The release must not choose what now lies in
        // that cell.
        shop.Serial++;
        _screen.Gui.Release();
        Wait();
        Press("确定");
        Sent();
        Shows("先点上面的物品");
    }

    [Fact]
    public void AnExchangeNeedsEveryIngredientAndItsAmountEndsWithItsList()
    {
        var shop = new NpcShopState { MsListId = 7 };
        var entry = new MultiSellEntry { EntryId = 1, Stackable = true };
        entry.Products.Add(new(9, 0, 1, 0));
        entry.Ingredients.AddRange(Enumerable.Range(1, 5).Append(-300).Select(id => new MultiSellPart(id, 0, 3, 0)));
        shop.Ms.Add(entry);
        var wnd = new MultiSellWnd { Open = true, OnChoose = (list, id, times) => _sent.Add($"{list} {id} {times}") };
        wnd.Have = id => id == 5 ? 35 : id > 0 ? 99 : 0;      // below 0 only the server knows
        Show(() => wnd.Draw(shop), () => wnd.ScreenRect);
        // The amount starts at 1 and becomes 12, which needs 36 of item 5 where 35 are there. With
        // 11 it needs 33 and goes through. The ingredient -300 counts as 0 in the bag but does not
        // stop the exchange.
        Press("+10", "+1", "交换");
        Shows("材料不够");
        Press("-1", "交换");

        (shop.MsListId, shop.Ms[0]) = (8, new MultiSellEntry { EntryId = 2 });     // the first page of another list
        // The 11 must not carry over, and "+10" does nothing for an entry that is not stackable,
        // so 1 is sent.
        Press("+10", "交换");
        Sent("7 1 11", "8 2 1");
    }

    [Fact]
    public void APrivateStoreTakesOnlyWhatThePlayerHasAndNothingOfAnOldList()
    {
        var store = new PrivateStoreState { StoreId = 1 };
        store.Lines.AddRange(new() { Item = Item(1), Want = 5 }, new() { Item = Item(2), Want = 50, Price = 7, MyObjectId = 33 });
        var wnd = new PrivateStoreWnd { Open = true, HaveCount = id => id == 33 ? 20 : 0, OnBuy = Record, OnSell = Record };
        Show(() => wnd.Draw(store, _bag), () => wnd.ScreenRect);
        // The player has none of this item, so the tap chooses nothing. Of the next one the store
        // wants 50 and the player has 20; the tap on the cart takes one back, which leaves 19.
        Upper(0);
        Upper(1);
        Press("最多", "确定");
        Lower(0);
        Press("出售");
        Sent("(33, 2, 19, 7)");

        wnd.Open = true;
        store.Serial++;
        Wait();
        Upper(1);
        (store.Selling, store.Package) = (true, true);
        Own(InventoryState.AdenaId, 30);
        store.Lines.Clear();
        store.Lines.AddRange(new() { Item = Item(3, 2), Price = 10 }, new() { Item = Item(4), Price = 10 });
        store.Serial++;
        // The prompt was opened on the old list, so confirming it must not bring anything into the
        // cart of the new one.
        Press("确定", "购买");
        Shows("先点上面的物品");
        // A package is sold as a whole: a tap on one line takes both, in their full counts. They
        // cost 2*10 + 10 = 30, exactly what is in the purse.
        Upper(1);
        Press("购买");
        Sent("(103, 2, 10) (104, 1, 10)");
    }

    [Fact]
    public void TheOwnStoreEditsACopyAndNeverBuysBeyondThePurse()
    {
        var store = new MyStoreState { Package = true };
        Own(InventoryState.AdenaId, 100);
        store.Have.AddRange(new() { Item = Item(1) }, new() { Item = Item(2), RefPrice = 999_999_999_999_999 });
        store.Listed.Add(new() { Item = Item(1), Count = 2, Price = 5 });
        var wnd = new MyStoreWnd { Open = true, OnStart = (_, package, _, lines) => Record(lines.Select(l => (package, l.Item.ItemId, l.Count, l.Price))) };
        Show(() => wnd.Draw(store, _bag), () => wnd.ScreenRect);
        Upper(0);
        Type("9224");       // would wrap below 0
        Press("确定", "开始");
        Shows("金币不够付收购的钱");

        Lower(1);
        Press("拿回");
        Lower(0);
        // The listed 2 become 12, and 12*5 = 60 is within the purse of 100. The package flag goes
        // out as False for a store that buys, although the state has it set.
        Press("+10", "确定", "开始");
        Sent("(False, 1, 12, 5)");
        // The player's changes stay in the window; the state keeps its count of 2.
        Assert.Equal(2, store.Listed[0].Count);
    }

    [Fact]
    public void ATradeOffersAtMostWhatIsLeftAndConfirmsOnce()
    {
        var trade = new TradeState { Partner = 5 };
        trade.Mine.Add(Own(1, 8));
        trade.MyOffer.Add(Item(1, 3));
        var wnd = new TradeWnd { OnAdd = (id, count) => _sent.Add($"{id} {count}"), OnConfirm = ok => _sent.Add($"{ok}") };
        Show(() => wnd.Draw(trade, _bag), () => wnd.ScreenRect);
        Tap(28, 58);
        Tap(60, 197);
        // Of the 8 owned, 3 are already offered, so 999 is cut to 5.
        Type("999");
        Press("放入", "确定");
        trade.MyOk = true;
        Wait();
        // After the player's confirmation this button sends nothing more, whereas closing the
        // window sends False.
        Press("已确定");
        Tap(234, 22);       // the close button
        Sent("101 5", "True", "False");
    }

    [Fact]
    public void WarehouseAndFreightSendWhatIsPicked()
    {
        var house = new WarehouseState { Kind = 9, Deposit = true };
        house.Items.AddRange(Own(1, 50), Own(2));
        var wnd = new WarehouseWnd { Open = true, OnSend = (_, lines) => Record(lines) };
        Show(() => wnd.Draw(house, _bag), () => wnd.ScreenRect);
        Shows("仓库（存放）");
        Upper(1);
        Upper(0);
        // "全部" sets 50 and "-10" brings it to 40. The lines go out in the order of the list, not
        // of the taps.
        Press("全部", "-10", "确定");
        Sent("(101, 40) (102, 1)");

        var freight = new FreightState { Open = true, To = 4 };
        freight.Sendable.AddRange(Own(1, 50), Own(2, 7));
        var post = new FreightWnd { OnSend = (to, ids, counts) => Record(ids.Zip(counts)) };
        Show(() => post.Draw(freight, _bag), () => post.ScreenRect);
        Upper(0);
        // The new list drops the first pick, so item 2 alone is sent, with its full count of 7,
        // and two presses send it once.
        freight.Serial++;
        Upper(1);
        Press("寄出", "寄出");
        Sent("(102, 7)");
    }

    [Fact]
    public void TheManorBuysTheSeedThatWasChosenAndPlansEveryRow()
    {
        var manor = new ManorState { Mode = 1 };
        manor.SeedShop.AddRange((Item(1), 5), (Item(2), 6));
        var wnd = new ManorWnd { OnBuySeeds = (seed, count) => _sent.Add($"{seed} {count}") };
        Show(() => wnd.Draw(manor, _bag), () => wnd.ScreenRect);
        Press("物品 1", "买");
        manor.SeedShop.RemoveAt(0);
        manor.Serial++;
        // The chosen seed has left the list. The one that moved into its row must not be bought
        // instead.
        Press("买");
        Sent("1 1");

        manor.Lines.AddRange(Enumerable.Range(0, 40).Select(i => $"行{i}"));
        manor.Mode = 5;
        Wait();
        // However long the list, the scroll button must end above the close button, or a press
        // could hit the wrong one.
        Assert.True(_screen.Gui.Find("▼")!.Value.Rect.Bottom <= _screen.Gui.Find("关闭")!.Value.Rect.Y);

        var plan = new ManorSettingState { Mode = 2 };
        plan.Rows.AddRange(Enumerable.Range(1, 9).Select(id => default(ManorSetRow) with { Id = id, CurAmount = id, CurPrice = 3 }));
        var lord = new ManorSettingWnd { OnSend = (amounts, prices, rewards) => _sent.Add($"{amounts.Sum()} {prices.Sum()} {string.Concat(rewards)}") };
        Show(() => lord.Draw(plan), () => lord.ScreenRect);
        // Copying the current period gives amounts 1 + ... + 9 = 45 and prices 9*3 = 27, also for
        // rows scrolled out of sight. The reward is switched on the last row, and clearing sets
        // amounts and prices to 0 but leaves the rewards.
        Press("照本期", "▼", "奖励1", "▲", "送出", "清空", "送出");
        Sent("45 27 111111112", "0 0 111111112");
    }

    [Fact]
    public void TheMallBuysOnTheSecondPressForTheSameGoodsAndPrice()
    {
        var mall = new MallState();
        mall.List.Add(mall.Get(3));
        var wnd = new MallWnd { Open = true, OnBuy = (id, count) => _sent.Add($"{id} {count}") };
        Show(() => wnd.Draw(mall), () => wnd.ScreenRect);
        // The first press has no goods chosen and does nothing; the last one only asks for
        // confirmation. Changing the price, and later the item, takes that question back, so each
        // time "购买" has to be pressed again. The typed 250 is cut to 99.
        Press("购买", "商品 3", "购买");
        mall.Get(3).Price = 500;
        Tap(80, 388);
        Type("250");
        Press("购买");
        mall.Get(3).ItemId = 57;
        Tap(80, 388);
        Press("购买");
        Sent();
        Press("确定购买？");
        Sent("3 99");
    }

    [Fact]
    public void AChosenGiftDoesNotPassItsChoiceOn()
    {
        var gifts = new PremiumState { ListOpen = true };
        gifts.Items.AddRange(new(1, 1, 5, 10, ""), new(2, 1, 6, 3, ""));
        var wnd = new PremiumWnd { OnWithdraw = (item, count) => _sent.Add($"{item.Num} {count}") };
        Show(() => wnd.Draw(gifts), () => wnd.ScreenRect);
        Press("物品 5  ×10", "领取");
        gifts.Items.RemoveAt(0);
        gifts.Serial++;
        // The gift taken has left the list, and the press must not fall to the one that took its
        // place.
        Press("领取");
        Sent("1 10");
    }

    [Fact]
    public void TheWorkshopOffersFeesAndOrdersAtTheOneShown()
    {
        var shop = new RecipeShopState();
        shop.Book.AddRange(9001, 9002);
        shop.Offers.AddRange(new() { RecipeId = 9001, Cost = 5 }, new() { RecipeId = 9001, Cost = 8 });
        var wnd = new RecipeShopWnd { Open = true, Manage = true };
        wnd.OnStart = (_, offers) => Record(offers.Select(offer => (offer.RecipeId, offer.Cost)));
        wnd.OnMake = (id, fee) => _sent.Add($"{id} {fee}");
        Show(() => wnd.Draw(shop, _bag), () => wnd.ScreenRect);
        // With nothing offered yet, starting sends nothing.
        Press("开始");
        Upper(1);
        Type("40");
        Press("确定", "开始");

        (wnd.Open, wnd.Manage, shop.InfoRecipe) = (true, false, 9001);
        Wait();
        // Recipe 9001 is offered at 5 and at 8. The order has to carry the same fee that is shown
        // here, 8.
        Shows("制作费 8");
        Press("请他做");
        Sent("(9002, 40)", "9001 8");
    }

    [Fact]
    public void TheBookDeletesOnlyARecipeThatItShows()
    {
        var book = new RecipeState { Open = true };
        book.Book.AddRange(9001, 9002);
        var wnd = new RecipeWnd { OnPick = id => _sent.Add($"open {id}"), OnDelete = id => _sent.Add($"delete {id}") };
        Show(() => wnd.Draw(book), () => wnd.ScreenRect);
        Upper(0);
        // The first tap selects the recipe and this one, on the selected cell, opens it.
        Upper(0);
        Upper(1);
        Press("删除");
        // The first press on "删除" lapses in this time, so two new ones are needed and one deletion
        // is expected.
        Wait(3);
        Press("删除", "删除");
        Sent("open 9001", "delete 9002");

        Upper(0);
        // OnDelete just records, so 9002 is still in the book and moves into the first cell. It
        // must not be deleted in place of the selected 9001, which is gone.
        book.Book.RemoveAt(0);
        Press("删除", "删除");
        Sent();
    }

    [Fact]
    public void RefiningScrollsItsPickerAndSendsAfterItsBarForTheSameItem()
    {
        var bag = new InventoryState();
        foreach (var id in Enumerable.Range(1, 19)) bag.Items[100 + id] = Item(id);
        var refine = new RefineState { MakeOpen = true };
        var wnd = new RefineWnd { OnPutTarget = id => _sent.Add($"put {id}"), OnRefine = () => _sent.Add("refine") };
        Show(() => wnd.Draw(refine, bag), () => wnd.ScreenRect);
        // One step scrolls by a row of six, so the first cell then holds item 7, object 107.
        Press("▼");
        Tap(28, 285);
        Sent("put 107");

        (refine.TargetObj, refine.RefinerObj, refine.GemOk) = (107, 1, true);
        Tap(90, 237);
        // The target changes while the bar runs, so nothing is sent when its time is up. The
        // second run keeps its target and sends, but not before the bar is full.
        refine.TargetObj = 108;
        Wait(3);
        Tap(90, 237);
        Sent();
        Wait(3);
        Sent("refine");
    }

    [Fact]
    public void ALongOpenShopMakesNoGarbage()
    {
        var shop = new NpcShopState();
        shop.Sell.AddRange(Enumerable.Range(1, 500).Select(id => new ShopLine { Item = Own(id), Price = long.MaxValue }));
        Shop(shop, NpcShopWnd.SellTab);
        // The chosen item adds a filled cart to the frames that are measured.
        Upper(0);
        Assert.InRange(Garbage.Of(() => _screen.Gui.Frame()), 0, 144);   // a debug build makes 72 bytes a pass for a span of constants
    }
}
