/*
 * Plays a customer's dealings with the sandbox town end to end, from the merchant's shop to stores
 * kept by players. A step sends a request, or a chat command beginning with "//", and PumpUntil
 * then runs the named sessions until their state shows the answer. Later steps take object ids,
 * list ids and prices from that state and count on the goods left by earlier ones, so steps can't
 * be reordered freely. Money and item counts are the main proof that a deal went through, and the
 * tests of shops and trade end by searching the shared log for errors.
 */
using Zq.State;
using Zq.State.Chat;
using Zq.State.Items;
using Zq.State.Mall;
using Zq.State.Manor;
using Zq.State.Npc;
using Zq.State.Premium;
using Zq.State.Recipe;
using Zq.State.Refine;
using Zq.State.Shortcuts;
using Zq.State.Target;
using Zq.State.Trade;

namespace Zq.Core.Tests.State;

/// <summary>Money and goods, moved by the client's own requests.</summary>
public sealed partial class SandboxRoadTests
{
    /// <summary>Asks and waits until the window of the answer has opened or changed once more.</summary>
    private static void Ask(GameSession s, Func<int> serial, Action request)
    {
        // Read before the request goes out. Taken afterwards, a serial that had already moved
        // would become the baseline, and the wait would look for a change that never comes.
        var before = serial();
        request();
        PumpUntil(() => serial() > before, s);
    }

    /// <summary>
    /// Adds up all stacks and single objects of one item id, and gives 0 when none is carried, so
    /// it can also be used to wait for goods to disappear.
    /// </summary>
    private static long Count(GameSession s, int item) => s.Inventory.Items.Values.Where(i => i.ItemId == item).Sum(i => i.Count);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task MoneyAndGoodsChangeHandsInTheTown(bool contrary)
    {
        // The flag is only ever switched on here: with false, a world that is already contrary
        // stays so.
        _servers.World.Contrary |= contrary;
        var s = await Enter("rich", "阿富");
        // A terse world is excused from showing its nine manors; waiting for them there could hang
        // the test.
        PumpUntil(() => s.Inventory.Loaded && s.Premium.HasGift && (_servers.World.Terse || s.Manor.Manors.Count == 9), s);
        ChatRequests.Send(s, "//give 57 5000000");

        // The merchant is met like everybody else: the second touch opens his page, a link of it his list.
        var merchant = s.World.All.Values.OfType<Zq.State.Objects.NpcObject>().First(n => n.NpcId == 1002);
        TargetRequests.Select(s, merchant.ObjectId, false);
        TargetRequests.Select(s, merchant.ObjectId, false);
        PumpUntil(() => s.Npc.Html.Contains("shop 1002"), s);
        // The link reopens a list whose contents may look the same as before, so the serial, not
        // the contents, tells that an answer came.
        Ask(s, () => s.Shop.Serial, () => NpcRequests.Click(s, "bypass -h shop 1002"));
        PumpUntil(() => s.Shop.Sell.Count > 0, s);
        // Price and purse are noted before buying, because the check below is a difference: ten
        // pieces must cost exactly 10 * Price.
        var (line, money) = (s.Shop.Buy.First(l => l.Item.ItemId == 700), s.Inventory.Adena);
        ShopRequests.Buy(s, s.Shop.ListId, [(700, 10)]);
        PumpUntil(() => Count(s, 700) == 10 && s.Inventory.Adena == money - 10 * line.Price, s);
        ShopRequests.Sell(s, s.Shop.ListId, [(s.Inventory.FindByItemId(700)!.ObjectId, 700, 4)]);
        NpcRequests.Click(s, "bypass -h shop 1002");
        // Four of the ten were sold. The page is clicked again to be sent a list with the refund
        // in it, which must hold that one entry of 4.
        PumpUntil(() => s.Shop.Refund is [{ Item.Count: 4 }], s);
        // A refund is named by its index in the refund list, not by an object id. It brings the 6
        // pieces left back to 10.
        ShopRequests.Refund(s, s.Shop.ListId, [s.Shop.Refund[0].Index]);
        NpcRequests.Click(s, "bypass -h shop 1002");
        PumpUntil(() => Count(s, 700) == 10 && s.Shop.Refund.Count == 0, s);

        // The smith makes an ingot from the ore, then the player another one.
        ChatRequests.Send(s, "//give 705 2");
        ChatRequests.Send(s, "//exchange 1010");
        PumpUntil(() => s.Shop.MsSerial == 1 && Count(s, 705) == 2, s);
        // The entry is looked up by its product, so the order of the exchange list doesn't matter.
        ShopRequests.MultiSell(s, 1010, s.Shop.Ms.First(e => e.Products[0].ItemId == 701).EntryId, 1);
        PumpUntil(() => Count(s, 701) == 1, s);
        RecipeRequests.OpenBook(s, dwarven: false);
        PumpUntil(() => s.Recipe.Book.Contains(1), s);
        RecipeRequests.Info(s, 1);
        // Mana above zero serves as the sign that the recipe's details have arrived; Make names no
        // recipe itself and so has to follow them.
        PumpUntil(() => s.Recipe.CurMp > 0, s);
        RecipeRequests.Make(s);
        // This is the second ingot, and the ten pieces of 700 from the shop must be used up by
        // now. The warehouse step needs both ingots.
        PumpUntil(() => s.Recipe.LastResult == 1 && Count(s, 701) == 2 && Count(s, 700) == 0, s);

        // What goes into the warehouse comes back.
        ChatRequests.Send(s, "//deposit");
        PumpUntil(() => s.Warehouse is { Deposit: true, Items.Count: > 0 }, s);
        WarehouseRequests.Send(s, true, [(s.Inventory.FindByItemId(701)!.ObjectId, 2)]);
        ChatRequests.Send(s, "//withdraw");
        // Both sides are checked at once: the two ingots lie in the warehouse and none is left in
        // the bag.
        PumpUntil(() => s.Warehouse is { Deposit: false, Items: [{ ItemId: 701, Count: 2 }] } && Count(s, 701) == 0, s);
        // The object id comes from the warehouse list, since the bag no longer holds the ingots.
        // One of the two is fetched, so the count ends at 1.
        WarehouseRequests.Send(s, false, [(s.Warehouse.Items[0].ObjectId, 1)]);
        PumpUntil(() => Count(s, 701) == 1, s);

        // A weapon is refined and made plain again.
        ChatRequests.Send(s, "//refine");
        PumpUntil(() => s.Refine.MakeOpen, s);
        // The weapon goes in first, then the refiner, then the order to refine; each placing is
        // confirmed before the next request is sent.
        RefineRequests.PutTarget(s, s.Inventory.FindByItemId(1002)!.ObjectId);
        PumpUntil(() => s.Refine.TargetItemId == 1002, s);
        RefineRequests.PutRefiner(s, s.Inventory.FindByItemId(1401)!.ObjectId);
        PumpUntil(() => s.Refine.GemOk, s);
        RefineRequests.Refine(s);
        // Success has to show in three places: the result, a nonzero augmentation on the weapon,
        // and the refiner being spent.
        PumpUntil(() => s.Refine.LastResult == 1 && s.Inventory.FindByItemId(1002)!.Augmentation != 0 && Count(s, 1401) == 0, s);
        ChatRequests.Send(s, "//unrefine");
        PumpUntil(() => s.Refine.CancelOpen, s);
        RefineRequests.PutCancelItem(s, s.Inventory.FindByItemId(1002)!.ObjectId);
        PumpUntil(() => s.Refine.CancelObj != 0, s);
        RefineRequests.CancelRefine(s);
        PumpUntil(() => s.Refine.CancelResult == 1 && s.Inventory.FindByItemId(1002)!.Augmentation == 0, s);

        // Presents, the mall, an auction, seeds and crops.
        ChatRequests.Send(s, "//gifts");
        PumpUntil(() => s.Premium.Items.Count == 3, s);
        // Asks for 99, though the wait below ends at 30 pieces of item 600 and one present fewer.
        // The request may exceed what there is.
        PremiumRequests.Withdraw(s, s.Premium.Items[1], 99);
        ChatRequests.Send(s, "//gifts");
        PumpUntil(() => s.Premium.Items.Count == 2 && Count(s, 600) == 30, s);
        MallRequests.Open(s);
        PumpUntil(() => s.Mall is { Points: 3000, List.Count: > 50 }, s);
        // Distinct keeps the order of first appearance, so this checks that the categories 1 to 8
        // all occur and also that they first turn up in ascending order.
        Assert.Equal(Enumerable.Range(1, 8), s.Mall.List.Select(p => p.Category).Distinct());
        var cheapest = s.Mall.List.MinBy(p => p.Price)!;
        MallRequests.Buy(s, cheapest.Id, 1);
        PumpUntil(() => s.Mall.LastResult == "购买成功" && s.Mall.Points == 3000 - cheapest.Price, s);
        ChatRequests.Send(s, "//auction");
        PumpUntil(() => s.Auction is { Open: true, NextItem: not null }, s);
        // The wait for 5500 implies an opening bid of 5000. The refresh after it asks for the
        // auction's new state.
        AuctionRequests.Bid(s, s.Auction.Bid + 500);
        AuctionRequests.Refresh(s);
        PumpUntil(() => s.Auction.Bid == 5500, s);
        ChatRequests.Send(s, "//manor-seeds");
        PumpUntil(() => s.Manor.Mode == 1, s);
        ManorRequests.BuySeeds(s, [(950, 7)]);
        ChatRequests.Send(s, "//give 961 5");
        PumpUntil(() => Count(s, 950) == 7 && Count(s, 961) == 5, s);
        ChatRequests.Send(s, "//manor-crops");
        // Mode 1 was the seed window and 2 is the crop window. The pattern wants exactly one line
        // for sale, with a manor already assigned.
        PumpUntil(() => s.Manor is { Mode: 2, Sell: [{ Manor: > 0 }] }, s);
        ManorRequests.SellCrops(s, s.Manor.Sell, [5]);
        // The crops must be gone from the bag in either world; only a terse one is excused from
        // emptying the sales list.
        PumpUntil(() => Count(s, 961) == 0 && (_servers.World.Terse || s.Manor.Sell.Count == 0), s);

        // The waits look at state alone, so the log is searched for lines that contain "出错"
        // (error) or start with "还没接的" (not hooked up yet).
        Assert.DoesNotContain(_log, l => l.Contains("出错") || l.StartsWith("还没接的"));
    }

    [Fact]
    public async Task TwoPlayersTradeAndOneKeepsAStore()
    {
        var (a, b) = (await Enter("seller", "卖家"), await Enter("buyer", "买家"));
        var (seller, buyer) = (a.World.Me!.ObjectId, b.World.Me!.ObjectId);
        // Both sessions are handed to the pump, since either may have to receive something. Each
        // player must see the other before a trade can be asked for by object id.
        PumpUntil(() => a.Inventory.Loaded && b.Inventory.Loaded && a.World.All.ContainsKey(buyer) && b.World.All.ContainsKey(seller), a, b);
        var (moneyA, moneyB) = (a.Inventory.Adena, b.Inventory.Adena);

        TradeRequests.Request(a, buyer);
        PumpUntil(() => b.Deal.AskFrom == seller, a, b);
        TradeRequests.Answer(b, true);
        PumpUntil(() => a.Deal.Partner == buyer && b.Deal.Partner == seller, a, b);
        TradeRequests.Add(a, a.Inventory.FindByItemId(1002)!.ObjectId, 1);
        TradeRequests.Add(b, b.Inventory.FindByItemId(InventoryState.AdenaId)!.ObjectId, 500);
        // Each side must see the other's offer before anybody confirms.
        PumpUntil(() => a.Deal.TheirOffer.Count == 1 && b.Deal.TheirOffer.Count == 1, a, b);
        TradeRequests.Confirm(a, true);
        PumpUntil(() => b.Deal.TheirOk, a, b);
        TradeRequests.Confirm(b, true);
        // The buyer ends with two weapons, his own and the seller's. The purses must differ from
        // the noted sums by the 500 offered, in opposite directions.
        PumpUntil(() => a.Deal.Partner == 0 && Count(a, 1002) == 0 && Count(b, 1002) == 2
            && a.Inventory.Adena == moneyA + 500 && b.Inventory.Adena == moneyB - 500, a, b);

        // The seller opens a store; the buyer comes up to it.
        ActionRequests.Use(a, 30, false, false);
        PumpUntil(() => a.MyStore.Serial == 1, a, b);
        var potions = a.MyStore.Have.First(l => l.Item.ItemId == 1301);
        MyStoreRequests.Start(a, true, false, "红药", [new MyStoreLine { Item = potions.Item, Count = 20, Price = 50 }]);
        PumpUntil(() => b.World.All[seller] is Zq.State.Objects.PlayerObject { StoreType: 1, StoreMsg: "红药" }, a, b);
        TargetRequests.Select(b, seller, false);
        TargetRequests.Select(b, seller, false);
        PumpUntil(() => b.Store.StoreId == seller, a, b);
        StoreRequests.Buy(b, seller, [(b.Store.Lines[0].Item.ObjectId, 20, 50)]);
        // The potions are 20 of his own and 20 bought. The seller has 500 from the trade and 20 *
        // 50 = 1000 from the store, hence 1500, and the sold-out store closes by itself.
        PumpUntil(() => Count(b, 1301) == 40 && a.Inventory.Adena == moneyA + 1500 && a.World.Me!.StoreType == 0, a, b);

        Assert.DoesNotContain(_log, l => l.Contains("出错") || l.StartsWith("还没接的"));
    }

    [Fact]
    public async Task TheKeepersOfTheTownDealWithEverybody()
    {
        var s = await Enter("guest", "过客");
        ChatRequests.Send(s, "//give 57 5000000");
        ChatRequests.Send(s, "//give 700 20");
        ChatRequests.Send(s, "//give 705 1");
        PumpUntil(() => Count(s, 705) == 1, s);
        // Puts the guest on the keeper's spot, touches the keeper twice and waits for his store or
        // workshop. Single throws unless exactly one object bears the name.
        void Visit(string name)
        {
            var keeper = s.World.All.Values.Single(o => o.Name == name);
            // The position is written straight into the server's world, and through Post rather
            // than from the test itself, so no walk is needed.
            _servers.World.Post(() =>
                (_servers.World.Creatures[s.World.Me!.ObjectId].X, _servers.World.Creatures[s.World.Me!.ObjectId].Y) = (keeper.X, keeper.Y));
            TargetRequests.Select(s, keeper.ObjectId, false);
            TargetRequests.Select(s, keeper.ObjectId, false);
            PumpUntil(() => s.Store.StoreId == keeper.ObjectId || s.RecipeShop.MakerId == keeper.ObjectId, s);
        }

        Visit("石榴");
        var wanted = s.Store.Lines.First(l => l.Item.ItemId == 700);
        // A line of a buying store names the guest's own matching object in MyObjectId. Selling 15
        // of the 20 leaves 5.
        StoreRequests.Sell(s, s.Store.StoreId, [(wanted.MyObjectId, 700, 15, wanted.Price)]);
        PumpUntil(() => Count(s, 700) == 5, s);

        Visit("老铁头");
        RecipeShopRequests.Look(s, s.RecipeShop.MakerId, 1);
        PumpUntil(() => s.RecipeShop.InfoRecipe == 1, s);
        // The price sent along is the one the maker offers.
        RecipeShopRequests.Make(s, s.RecipeShop.MakerId, 1, s.RecipeShop.Offers.First(o => o.RecipeId == 1).Cost);
        PumpUntil(() => s.RecipeShop.LastResult == 1 && Count(s, 701) == 1, s);

        Visit("阿舟");
        Assert.True(s.Store is { Package: true, Selling: true });
        // Copied into an array before buying, because the wait still needs the object ids once the
        // store's lines have changed.
        var all = s.Store.Lines.Select(l => (l.Item.ObjectId, l.Item.Count, l.Price)).ToArray();
        // A package store is asked for its first line alone and then for everything. The wait is
        // met when all listed objects are in the bag and the keeper's store has closed.
        StoreRequests.Buy(s, s.Store.StoreId, all[..1]);
        StoreRequests.Buy(s, s.Store.StoreId, all);
        PumpUntil(() => all.All(line => s.Inventory.Items.ContainsKey(line.ObjectId))
            && s.World.All[s.Store.StoreId] is Zq.State.Objects.PlayerObject { StoreType: 0 }, s);
    }
}
