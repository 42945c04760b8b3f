/*
 * Pairs shop, store, trade, warehouse, auction, recipe, mall and manor requests with their
 * packets. Many of them take part of the packet from the session, such as the trade partner or the
 * manor id, so their rows fill that state before the call. Some rows make several calls in one
 * lambda; a call that must stay silent then shows as a packet missing from the expected list.
 * Amounts and prices are Q fields, while ids and list counts are D fields.
 */
using Zq.State.Items;
using Zq.State.Mall;
using Zq.State.Manor;
using Zq.State.Premium;
using Zq.State.Recipe;
using Zq.State.Refine;
using Zq.State.Trade;

namespace Zq.Core.Tests.Packets;

public static partial class ClientPackets
{
    /// <summary>
    /// Used by both store rows: the selling store names the item by its ObjectId 9, the buying
    /// store by its ItemId 57. Rows passes over this field because its type is not Request[].
    /// </summary>
    private static readonly MyStoreLine Line = new() { Item = new InventoryItem { ObjectId = 9, ItemId = 57 }, Count = 2, Price = 30 };

    /// <summary>
    /// Empty lists are treated differently: ShopRequests.Buy and WarehouseRequests.Send still send
    /// a count of 0, while FreightRequests.Send and PreviewRequests.Try send nothing. Starting a
    /// store sends the title before the lines, and a null title is the two zero bytes of an empty
    /// text, written here as H=0.
    /// </summary>
    private static readonly Request[] Trade =
    [
        new(s => ShopRequests.Buy(s, 7, [(57, 2), (58, 3)]), "40 D=7 D=2 D=57 Q=2 D=58 Q=3"),
        new(s => ShopRequests.Buy(s, 7, []), "40 D=7 D=0"),
        new(s => ShopRequests.Sell(s, 7, [(9, 57, 2)]), "37 D=7 D=1 D=9 D=57 Q=2"),
        new(s => ShopRequests.Refund(s, 7, [0, 3]), "D0:0075 D=7 D=2 D=0 D=3"),
        new(s => ShopRequests.MultiSell(s, 7, 4, 50), "B0 D=7 D=4 Q=50 H=0 D=0 D=0 B16"),
        new(s => StoreRequests.Buy(s, 5, [(9, 2, 30)]), "83 D=5 D=1 D=9 Q=2 Q=30"),
        new(s => StoreRequests.Sell(s, 5, [(9, 57, 2, 30)]), "9F D=5 D=1 D=9 D=57 H=0 H=0 Q=2 Q=30"),
        new(s => MyStoreRequests.Start(s, true, true, "来看", [Line]), "97 S=来看", "31 D=1 D=1 D=9 Q=2 Q=30"),
        new(s => MyStoreRequests.Start(s, false, false, null, [Line]), "9D H=0", "9A D=1 D=57 D=0 Q=2 Q=30 D=0 D=0 D=0 D=0"),
        new(s => { MyStoreRequests.Quit(s, true); MyStoreRequests.Quit(s, false); }, "96", "9C"),
        new(s => TradeRequests.Request(s, 5), "1A D=5"),
        new(s => TradeRequests.Answer(s, true), "55 D=1"),
        new(s => { s.Deal.Partner = 5; TradeRequests.Add(s, 9, 2); }, "1B D=5 D=9 Q=2"),
        new(s => TradeRequests.Confirm(s, false), "1C D=0"),
        new(s => { WarehouseRequests.Send(s, true, [(9, 2)]); WarehouseRequests.Send(s, false, []); }, "3B D=1 D=9 Q=2", "3C D=0"),
        new(s => FreightRequests.Pick(s, 5), "A7 D=5"),
        new(s => { FreightRequests.Send(s, 5, [(9, 2)]); FreightRequests.Send(s, 5, []); }, "A8 D=5 D=1 D=9 Q=2"),
        new(s => { s.Preview.ListId = 7; PreviewRequests.Try(s, [57, 58]); PreviewRequests.Try(s, []); }, "C7 D=0 D=7 D=2 D=57 D=58"),
        new(s =>
        {
            // Both packets carry this instance, so it has to be set before the calls.
            s.Auction.Instance = 7;
            AuctionRequests.Bid(s, 900);
            // A bid of 0 sends nothing, so the next packet expected after the bid of 900 is the
            // refresh.
            AuctionRequests.Bid(s, 0);
            AuctionRequests.Refresh(s);
        }, "D0:0039 D=7 Q=900", "D0:003A D=7"),
    ];

    /// <summary>
    /// OpenBook turns its flag round: true is sent as 0 and false as 1. The recipe shop uses the id
    /// of the shop's owner and the recipe id together, and Make adds the price as a Q field.
    /// </summary>
    private static readonly Request[] Crafts =
    [
        new(s => { RecipeRequests.OpenBook(s, true); RecipeRequests.OpenBook(s, false); }, "B5 D=0", "B5 D=1"),
        new(s => RecipeRequests.Delete(s, 3), "B6 D=3"),
        new(s => RecipeShopRequests.Start(s, null, [new ShopRecipe { RecipeId = 3, Cost = 500 }]), "BA H=0", "BB D=1 D=3 Q=500"),
        new(RecipeShopRequests.Quit, "BC"),
        new(s => RecipeShopRequests.Look(s, 5, 3), "BE D=5 D=3"),
        new(s => RecipeShopRequests.Make(s, 5, 3, 500), "BF D=5 D=3 Q=500"),
        new(RecipeShopRequests.Back, "C0"),
    ];

    /// <summary>
    /// Covers requests that limit or drop what they are given. Asking MallRequests.Info twice for
    /// the same product sends one packet, and a null product sends none. The last row has no manor
    /// rows and no mode set, and stays silent.
    /// </summary>
    private static readonly Request[] Goods =
    [
        new(s =>
        {
            // Ten are asked for but the entry holds 3, so the packet says 3.
            PremiumRequests.Withdraw(s, new(4, 5, 57, 3, "甲"), 10);
            // Neither an amount of 0 nor a missing entry may send anything.
            PremiumRequests.Withdraw(s, new(4, 5, 57, 3, "甲"), 0);
            PremiumRequests.Withdraw(s, null, 1);
        }, "D0:0052 D=4 D=5 Q=3"),
        new(MallRequests.Open, "D0:0089", "D0:008A"),
        new(s => { MallRequests.Info(s, s.Mall.Get(7)); MallRequests.Info(s, s.Mall.Get(7)); MallRequests.Info(s, null); }, "D0:008B D=7"),
        new(s => MallRequests.Buy(s, 7, 2), "D0:008C D=7 D=2"),
        new(MallRequests.Recent, "D0:008D"),
        new(s => { s.Manor.ManorId = 3; ManorRequests.BuySeeds(s, [(950, 20)]); ManorRequests.BuySeeds(s, []); }, "C5 D=3 D=1 D=950 Q=20"),
        new(s => ManorRequests.SellCrops(s, [new() { Obj = 9, CropId = 960, Manor = 3 }], [20]), "D0:0002 D=1 D=9 D=960 D=3 Q=20"),
        new(s =>
        {
            s.ManorSetting.ManorId = 3;
            s.ManorSetting.Rows.Add(new() { Id = 950 });
            // The mode picks the packet: 1 sends D0:0003 with two amounts for each row, 2 sends
            // D0:0004 with one more C field.
            s.ManorSetting.Mode = 1;
            // Negative input is raised to 0, so -5 and -1 both go out as Q=0; the value of the
            // third list is not sent in this mode.
            ManorSettingRequests.Send(s, [-5], [-1], [1]);
        }, "D0:0003 D=3 D=1 D=950 Q=0 Q=0"),
        new(s =>
        {
            s.ManorSetting.Rows.Add(new() { Id = 960 });
            s.ManorSetting.Mode = 2;
            // The three lists run parallel to Rows: 960 gets 5, 6 and 2. The manor id was not set
            // in this session and goes out as 0.
            ManorSettingRequests.Send(s, [5], [6], [2]);
        }, "D0:0004 D=0 D=1 D=960 Q=5 Q=6 C=2"),
        new(s => ManorSettingRequests.Send(s, [], [], [])),
    ];
}
