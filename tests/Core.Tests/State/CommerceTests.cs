/*
 * Covers what the client keeps of shops, exchange lists, the mall, private stores, trades,
 * recipes, refining and the manor. Packets go in through TestSession and requests are made through
 * the static request classes, so a test can follow a whole exchange: ask, wait, answer, ask again.
 * Where waiting depends on time, Clock.Use puts in a clock that the test moves by hand, and
 * Clock.Use(null) gives back the real one. Sent and Raised show only what happened since the last
 * packet began.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Mall;
using Zq.State.Objects;
using Zq.State.Recipe;
using Zq.State.Refine;
using Zq.State.Trade;

namespace Zq.Core.Tests.State;

public class CommerceTests
{
    private readonly TestSession _t = new();

    /// <summary>
    /// Fills in only object id, item id and count; the other fields stay empty. One item takes 68
    /// bytes, which matters to tests that cut a packet short.
    /// </summary>
    private static string Item(int objectId, int itemId, long count) => $"D={objectId} D={itemId} D Q={count} H H H D H H D D D H H 6*{{H}} B6";

    /// <summary>An exchange of one product for another thing.</summary>
    private static string Entry(int id, int product, long count, int ingredient, long price) =>
        $"D={id} C=1 B26 H=1 H=1 D={product} D H Q={count} H=0 B24 D={ingredient} H Q={price} H=0 B24";

    [Fact]
    public void AMerchantKeepsTheListsThatHeDoesNotSend()
    {
        var shop = _t.State.Shop;
        // The first packet, marked 0, brings the buying list; the second, marked 1, brings the
        // selling and refund lists and leaves Buy alone.
        _t.Receive($"FE:00B7 D=0 Q=900 D=7 H=1 {Item(0, 57, 0)} Q=5", $"FE:00B7 D=1 H=1 {Item(3, 58, 4)} Q=2 H=1 {Item(4, 59, 1)} D=6 Q=8");
        Assert.Equal((900, 7, 57, 5), (shop.Money, shop.ListId, shop.Buy.Single().Item.ItemId, shop.Buy[0].Price));
        Assert.Equal((58, 2, 59, 6, 8),
            (shop.Sell.Single().Item.ItemId, shop.Sell[0].Price, shop.Refund.Single().Item.ItemId, shop.Refund[0].Index, shop.Refund[0].Price));

        // A count of -1 gives an empty list rather than an error. Sell is emptied along with Buy,
        // the refund stays, and Serial has risen once for each of the three packets.
        _t.Receive("FE:00B7 D=0 Q=900 D=8 H=-1");
        Assert.Equal((0, 0, 1, 3), (shop.Buy.Count, shop.Sell.Count, shop.Refund.Count, shop.Serial));
    }

    /// <summary>A message may be the whole refusal, or come before the result.</summary>
    [Theory]
    [InlineData("10 D", 4.9, true)]
    [InlineData("62 D=1 D=0", 1.9, true)]
    [InlineData("62 D=1 D=0", 2.1, false)]
    [InlineData("1F", 0, false)]
    public void AMerchantIsAskedAgainOnceHeHasAnswered(string answer, double later, bool waits)
    {
        var now = DateTime.UtcNow;
        // The clock reads the local variable at each call, so adding to it below moves time on for
        // the session.
        Clock.Use(() => now);
        ShopRequests.Buy(_t.State, 7, [(57, 1)]);
        _t.Receive(answer);
        now += TimeSpan.FromSeconds(later);
        // Message 10 does not shorten the wait, which still runs at 4.9 seconds. After 62 it ends
        // between 1.9 and 2.1 seconds, and 1F ends it at once.
        Assert.Equal(waits, _t.State.Shop.Dealing.Waits());
        Clock.Use(null);
    }

    [Fact]
    public void AnExchangeListIsWholeWithItsLastPage()
    {
        var shop = _t.State.Shop;
        // The third field is 0 until the last page, and until then no event may show a half-filled
        // list.
        Assert.Empty(_t.Receive($"D0 D=7 D=1 D=0 D D=1 {Entry(1, 57, 2, 58, 3)}").Raised);
        _t.Receive($"D0 D=7 D=2 D=1 D D=1 {Entry(2, 60, 1, 58, 3)}");
        Assert.Equal([1, 2], shop.Ms.Select(e => e.EntryId));
        Assert.Equal((57, 2, 58, 3),
            (shop.Ms[0].Products[0].ItemId, shop.Ms[0].Products[0].Count, shop.Ms[0].Ingredients[0].ItemId, shop.Ms[0].Ingredients[0].Count));

        // A page 2 whose first page never came is still taken, and its new list id drops the
        // entries of list 7.
        _t.Receive($"D0 D=8 D=2 D=1 D D=1 {Entry(3, 57, 1, 58, 1)}");
        Assert.Equal((8, 3, 2), (shop.MsListId, shop.Ms.Single().EntryId, shop.MsSerial));
        _t.Receive($"D0 D=8 D=1 D=1 D D=2 {Entry(4, 57, 1, 58, 1)}"); // announces one more than there is
        // The faulty page is refused as a whole: entry 3 of the previous list stays and the serial
        // does not move.
        Assert.Equal((3, 2), (shop.Ms.Single().EntryId, shop.MsSerial));
    }

    [Fact]
    public void TheMallTakesItsExchangeLists()
    {
        var mall = _t.State.Mall;
        // The list id decides where a page goes: the one ending in 03 becomes category 3, and the
        // one ending in 09 the recent purchases. Entry 32 has neither product nor ingredient and
        // is left out.
        _t.Receive($"D0 D=990001103 D=1 D=1 D D=2 {Entry(31, 57, 1, 58, 1L << 40)} D=32 C B26 H=0 H=0",
            $"D0 D=990001101 D=1 D=0 D D=1 {Entry(11, 60, 5, 58, 9)}",
            $"D0 D=990001101 D=2 D=1 D D=1 {Entry(12, 61, 5, 58, 9)}",
            $"D0 D=990001109 D=1 D=1 D D=1 {Entry(31, 57, 1, 58, 7)}");
        Assert.Equal([11, 31, 12], mall.List.Select(p => p.Id));
        // The recent entry is matched by id with the one already known: it keeps category 3 and
        // takes the newer price 7.
        Assert.Equal((3, 7, true), (mall.Recent.Single().Category, mall.Recent[0].Price, mall.Recent[0].HasInfo));

        // A new page 1 replaces both earlier pages of its category, so 11 and 12 go. Its price of
        // 2 to the power of 40 does not fit an int and is held at the maximum.
        _t.Receive($"D0 D=990001101 D=1 D=1 D D=1 {Entry(13, 60, 5, 58, 1L << 40)}");
        Assert.Equal([(13, int.MaxValue), (31, 7)], mall.List.Select(p => (p.Id, p.Price)));
        Assert.Empty(_t.State.Shop.Ms);

        // Result -8 makes the client send a request of its own; the code is written as two bytes,
        // lowest first.
        Assert.Equal(["D08900"], _t.Receive("FE:00D8 D=-8").Sent);
        Assert.Equal("已经过了贩卖时间", mall.LastResult);
        // Result 5 has no text of its own, so the number itself is shown. Of the two items in
        // product 13, the first one describes it.
        _t.Receive("FE:00D8 D=5", "FE:00D7 D=13 D=4 D=2 D=70 D=2 D=3 D=1 D=71 D=9 D=9 D=0");
        Assert.Equal(("商品不对（5）", 70, 2, true), (mall.LastResult, mall.Get(13).ItemId, mall.Get(13).ItemCount, mall.Get(13).Tradable));
    }

    [Theory]
    [InlineData(8, true, true)]
    [InlineData(3, false, true)]
    [InlineData(3, true, false)] // it bought: it may not come back selling
    [InlineData(5, true, false)]
    [InlineData(1, false, false)]
    [InlineData(2, true, false)] // it was not open
    public void OnlyAStoreOfTheSameKindIsResumed(int type, bool selling, bool resumes)
    {
        // Both rounds must give the same result, though in the second the player's store type is
        // already overwritten when the list arrives.
        foreach (var announced in (bool[])[false, true])
        {
            var me = _t.State.World.Me = new PlayerObject { StoreType = type, StoreMsg = "来看", Sitting = true };
            if (announced) me.StoreType = selling ? 2 : 4;   // his own info may come before the list
            _t.Receive(selling ? $"A0 D D=0 Q=9 D=0 D=1 {Item(3, 57, 2)} Q=30 Q=1" : $"BD D Q=9 D=0 D=1 {Item(3, 57, 1)} Q=30 Q=1 Q=2");
            var store = _t.State.MyStore;
            // Every type but 2 counts as a running store. Listed is 2 either way: the selling list
            // has it in the item, the buying list in its last field.
            Assert.Equal((resumes, type is not 2, "来看", type == 8, 2L),
                (store.CanResume, store.WasRunning, store.PrevMsg, store.PrevPackage, store.Listed[0].Count));
            Assert.Equal((selling ? 2 : 4, false), (me.StoreType, me.Sitting));
        }
    }

    [Fact]
    public void OffersAddUpAndTakeTheConfirmationsBack()
    {
        var deal = _t.State.Deal;
        // Object 3 is offered twice, 10 and 5, and must become one entry of 15. The start of the
        // trade also clears the question from 5.
        _t.Receive("70 D=5", $"14 D=5 H=1 {Item(3, 57, 100)}", "1A H=2 H D=3 D=57 Q=10 H H D H B26 H D=3 D=57 Q=5 H H D H B26", "53", "82");
        Assert.Equal((0, 5, true, true, 15L), (deal.AskFrom, deal.Partner, deal.MyOk, deal.TheirOk, deal.MyOffer.Single().Count));
        _t.Receive("1B H=1 H D=4 D=58 Q=1 H H D H=7 B26", "70 D=6");
        // A new offer from the partner takes back both confirmations, so nobody stays bound to
        // what he agreed to before.
        Assert.Equal((false, false, 7), (deal.MyOk, deal.TheirOk, deal.TheirOffer.Single().Enchant));
        _t.Receive("1C");
        // The end of the trade clears partner and goods, but not the question that 6 asked
        // meanwhile.
        Assert.Equal((6, 0, 0, 0), (deal.AskFrom, deal.Partner, deal.Mine.Count, deal.MyOffer.Count));
        TradeRequests.Answer(_t.State, false);
        // Eight packets and the answer each raised the serial by one.
        Assert.Equal((0, 9), (deal.AskFrom, deal.Serial));
    }

    [Fact]
    public void SmallDialogsOpenAndClose()
    {
        var s = _t.State;
        _t.Receive("C8 D=1 D=5 S=乙", $"D2 D=5 Q=9 D=1 {Item(3, 57, 2)} D=3");
        Assert.Equal((5, 1, (5, "乙")), (s.Freight.To, s.Freight.Sendable.Count, s.Freight.Targets.Single()));
        // Sending nothing is no shipment, so the window stays open; only a real one closes it.
        FreightRequests.Send(s, 5, []);
        Assert.True(s.Freight.Open);
        FreightRequests.Send(s, 5, [(3, 2)]);
        Assert.False(s.Freight.Open);

        // The second packet claims ten but has two: the first two slots change, and the rest keep
        // the 4 from before.
        _t.Receive("F6 D=25 25*{D=4}", "F6 D=10 D=7 D=8");
        Assert.Equal([7, 8, 4], s.Preview.Worn[..3]);

        _t.Receive($"FE:0068 C=0 D=1 Q=9 D=60 {Item(3, 57, 1)} Q=5 D=6 {Item(4, 58, 1)}");
        Assert.Equal((58, 5, 6), (s.Auction.NextItem!.ItemId, s.Auction.NextBid, s.Auction.NextStart));
        // The next lot needs 8 + 4 + 68 = 80 bytes. With 79 it counts as missing, and the values
        // of the previous one must not linger.
        Assert.Equal(["Auction.Changed"], _t.Receive($"FE:0068 C=0 D=1 Q=9 D=60 {Item(3, 57, 1)} B79").Raised);
        Assert.Equal((null, 0, 0), (s.Auction.NextItem, s.Auction.NextBid, s.Auction.NextStart));
        // The first field tells a window being opened from a mere update: only 1 raises Opened
        // too.
        Assert.Equal(["Auction.Changed", "Auction.Opened"], _t.Receive($"FE:0068 C=1 D=1 Q=9 D=60 {Item(3, 57, 1)}").Raised);

        _t.Receive("FE:0086 D=1 D=4 D=5 D=57 Q=3 D S=乙");
        Assert.True(s.Premium is { HasGift: true, ListOpen: true, Items: [{ Sender: "乙" }] });
        Assert.Equal(["Premium.Changed"], _t.Receive("FE:0086 D=0").Raised);
        Assert.False(s.Premium.HasGift);
    }

    [Fact]
    public void DetailsAreAResultOnlyWhileSomethingIsMade()
    {
        var recipe = _t.State.Recipe;
        _t.Receive("DC D=0 D=90 D=9 D=3 D D=4 D D");
        Assert.True(recipe is { Dwarven: true, Book: [3, 4] });

        RecipeRequests.Info(_t.State, 3);
        _t.Receive("DD D=3 D=0 D=50 D=90 D=1");
        // Nothing is being made, so the 1 at the end belongs to the page and is not taken as a
        // result.
        Assert.Equal(-1, recipe.LastResult);
        RecipeRequests.Make(_t.State);
        RecipeRequests.Make(_t.State);
        // The second Make is swallowed while the first waits for its answer.
        Assert.Equal(["B803000000"], _t.Sent);
        _t.Receive("DD D=3 D=0 D=50 D=90 D=5");
        // A 5 counts as success: LastResult is only ever compared as 1, 0 or -1 here.
        Assert.Equal((1, false), (recipe.LastResult, recipe.Waiting));

        // That was the beginning, this is the outcome, and then the page comes once more.
        _t.Receive("DD D=3 D=0 D=50 D=90 D=0", "DD D=3 D=0 D=60 D=90 D=-1");
        // The outcome 0 must survive the page that follows with -1.
        Assert.Equal(0, recipe.LastResult);

        // The outcome may take its time, and a word about something else, or the page, come before it.
        var now = DateTime.UtcNow;
        Clock.Use(() => now);
        RecipeRequests.Make(_t.State);
        _t.Receive("62 D=1 D=0", "1F");
        now += TimeSpan.FromSeconds(20);
        RecipeRequests.Make(_t.State);
        // Twenty seconds and two unrelated packets do not end the making, so another Make sends
        // nothing.
        Assert.Empty(_t.Sent);
        _t.Receive("DD D=3 D=0 D=50 D=90 D=-1");
        // The page ends the making without an outcome; the packet after it can still deliver one.
        Assert.Equal((-1, false), (recipe.LastResult, recipe.IsMaking));
        Clock.Use(null);
        _t.Receive("DD D=3 D=0 D=50 D=90 D=1");
        Assert.Equal(1, recipe.LastResult);

        // Nothing answers this one: the next recipe must not look like its result.
        RecipeRequests.Make(_t.State);
        // Asking for another recipe gives up the wait for the first, so the 1 that follows is read
        // as part of the page.
        RecipeRequests.Info(_t.State, 4);
        _t.Receive("DD D=4 D=0 D=50 D=90 D=1");
        Assert.Equal((4, -1, false), (recipe.Current, recipe.LastResult, recipe.Waiting));
        Assert.Equal(["Recipe.Changed"], _t.Receive("DC D=1 D=90 D=1 D=3 D").Raised);
        Assert.Equal(0, recipe.Current);
    }

    [Fact]
    public void AServerThatNeverAnswersHoldsNothingUpForGood()
    {
        var now = new DateTime(2020, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        Clock.Use(() => now);
        ShopRequests.MultiSell(_t.State, 7, 4, 50);
        ShopRequests.MultiSell(_t.State, 7, 5, 50);
        // The requests themselves are not held back: both go out, and Waits only reports.
        Assert.Equal(2, _t.Sent.Count);   // to wait is up to the window
        // The seconds add up, so the checks are made at 0, 2 and 12 seconds after the request.
        foreach (var (seconds, waits) in ((int, bool)[])[(0, true), (2, true), (10, false)])
        {
            now = now.AddSeconds(seconds);
            Assert.Equal(waits, _t.State.Shop.Exchange.Waits());
        }
    }

    [Fact]
    public void AWorkshopShowsItsListAnew()
    {
        var shop = _t.State.RecipeShop;
        _t.Receive("DE D=1 D=-1 D=1 D=1 D=3 D D=1 D=3 D Q=500", "E0 D=5 D=3 D=40 D=90 D=0", "DF D=5 D=40 D=90 Q=9 D=1 D=3 D Q=700");
        // The -1 is read as an unsigned number, 2 to the power of 32 less 1.
        Assert.Equal((4294967295, 500, 700), (shop.MyAdena, shop.Listed.Single().Cost, shop.Offers.Single().Cost));
        // The offers that arrive last clear the recipe shown by E0 before them.
        Assert.Equal((0, -1), (shop.InfoRecipe, shop.LastResult));
    }

    [Theory]
    [InlineData(25, "D028000700000008000000010000001400000000000000", "")]
    [InlineData(19, null, "需要的宝石不够（要 20 个）")]
    public void GemsGoInByThemselves(int gems, string? sent, string note)
    {
        var refine = _t.State.Refine;
        _t.Receive($"11 H=0 H=2 {Item(1, 1402, gems)} {Item(2, 1402, 50)}", "FE:0051", "FE:0053 D=7 D=70 D", "FE:0054 D=8 D=80 D=1402 Q=20 D");
        // Twenty stones are wanted. A first stack of 25 sends objects 7, 8 and 1 and the count as
        // hexadecimal 14; with 19 only the note appears, and the second stack of 50 does not help.
        Assert.Equal((sent, note), (_t.Sent.SingleOrDefault(), refine.Note));

        // Refining before the server has accepted the stones does nothing, not even start a wait.
        RefineRequests.Refine(_t.State);
        Assert.False(refine.Waiting);
        _t.Receive("FE:0055 D=1 D Q D D D");
        RefineRequests.Refine(_t.State);
        RefineRequests.Refine(_t.State);
        RefineRequests.PutTarget(_t.State, 9);
        // While the first request waits, both a second one and a change of target are ignored.
        Assert.Equal(["D041000700000008000000010000001400000000000000"], _t.Sent);
        _t.Receive("FE:0056 D=5 D=6 D=1");
        Assert.Equal((true, false, 0, 1, 5), (refine.MakeOpen, refine.Waiting, refine.TargetObj, refine.LastResult, refine.Stat12));
    }

    [Fact]
    public void AnAugmentationIsTakenAway()
    {
        var refine = _t.State.Refine;
        RefineRequests.PutCancelItem(_t.State, 7);
        _t.Receive("FE:0052", "FE:0057 D=7 D=70 D=5 D=6 Q=900 D");
        Assert.Equal((7, 900L, 6), (refine.CancelObj, refine.CancelPrice, refine.Aug2));
        RefineRequests.CancelRefine(_t.State);
        Assert.Equal(["D0430007000000"], _t.Sent);
        _t.Receive("FE:0058 D=1");
        // The item is cleared for the next one while the window stays open.
        Assert.Equal((true, 0, 1), (refine.CancelOpen, refine.CancelObj, refine.CancelResult));
    }

    [Fact]
    public void TheManorSpeaksInNames()
    {
        var manor = _t.State.Manor;
        // The session has no item table here, so names are made up from the id.
        _t.State.ItemName = id => $"物{id}";
        _t.Receive("FE:0022 D=2 D=1 S=旧名 D=50 S=山庄", "FE:0025 C D=1 D=60 D=12 D=1500 D=2500 C D=7 C D=8");
        Assert.Equal(["物60　Lv12　种子 1,500　作物 2,500　奖励：物7／物8"], manor.Lines);
        _t.Receive("FE:0078 D=60 D=3 D=1 Q=1000 Q=20 C=2 D=50 Q=0 Q=5 C=1 D=70 Q=1 Q=1 C=1");
        // A built-in name wins over the server's 旧名 for castle 1; 50 has only the name that the
        // server sent, and 70 has neither, so its number is shown.
        Assert.Equal(["物60 各庄园收购：", "古鲁丁城　剩 1,000　价 20　奖励 2", "山庄　剩 0　价 5　奖励 1", "城 70　剩 1　价 1　奖励 1"], manor.Lines);
        _t.Receive("EF Q=9 D H=1 H D D=60 Q=1234 H H Q");
        Assert.Equal((7, 9L, "物60 ×1,234"), (manor.Mode, manor.Money, manor.Lines.Single()));

        _t.Receive("FE:002C D=3 D=1 D=9 D=60 D=12 C D=7 C D=8 D=1 Q=100 Q=20 C=2 Q=30",
            "FE:002B D=3 D=1 D=60 D=12 C D=7 C D=8 D=500 D=1 D=2 D=3 Q=4 Q=5 C=1 Q=6 Q=7 C=2");
        // The reward kind 2 stands before the quantities in the row, though it comes after two of
        // them in the packet.
        Assert.Equal(new(9, 60, 12, 7, 8, 1, 2, 100, 20, 30), manor.Sell.Single());
        Assert.Equal(new(60, 12, 7, 8, 500, 0, 2, 3, 4, 5, 1, 6, 7, 2), _t.State.ManorSetting.Rows.Single());
    }
}
