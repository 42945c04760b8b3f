using Zq.Net.Wire;
using Zq.State.Items;
using Zq.State.Mall;

namespace Zq.State.Trade;

public static class ExBuySellList
{
    /// <summary>
    /// FE:00B7  D 0, goods of a merchant: Q money, D list id, H count, then an item record, Q price;
    /// otherwise what he takes: H count, then the same, and gives back: H count, then an item record, D index, Q price
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var shop = s.Shop;
        if (r.ReadD() == 0)
        {
            shop.Money = r.ReadQ();
            var before = shop.ListId;
            shop.ListId = r.ReadD();
            r.Refill(shop.Buy, r.ReadH(), 0, Line);
            if (shop.ListId != before) shop.Sell.Clear();   // after a deal the same merchant may send his goods alone
        }
        else
        {
            r.Refill(shop.Sell, r.ReadH(), 0, Line);
            r.Refill(shop.Refund, r.ReadH(), 0, r => new ShopLine { Item = InventoryState.Read(r), Index = r.ReadD(), Price = r.ReadQ() });
        }
        shop.RaiseOpened();
    }

    private static ShopLine Line(PacketReader r) => new() { Item = InventoryState.Read(r), Price = r.ReadQ() };
}

public static class MultiSellList
{
    /// <summary>
    /// D0  a page of an exchange list: D list id, D page from 1, D last page, D -, D count, then D entry, C stackable,
    /// 26 bytes -, H products, H ingredients, products, ingredients
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (list, page, last) = (r.ReadD(), r.ReadD(), r.ReadD() != 0);
        r.Skip(4);
        var entries = new List<MultiSellEntry>();
        r.ReadList(entries, r.ReadD(), 0, Entry);

        if (MallState.IsExchangeList(list))
        {
            s.Mall.FromExchange(list, page, last, entries.Where(e => e.Products.Count > 0).Select(MallRow));
            return;
        }
        if (page < 2 || list != s.Shop.MsListId)
        {
            s.Shop.Ms.Clear();
            s.Shop.MsListId = list;
        }
        Limits.Check(s.Shop.Ms.Count + entries.Count, Limits.ShopLines, "兑换项目");
        s.Shop.Ms.AddRange(entries);
        if (last) s.Shop.RaiseMs();
    }

    private static ExchangeRow MallRow(MultiSellEntry entry) =>
        new(entry.EntryId, entry.Products[0].ItemId, entry.Products[0].Count, entry.Products[0].Enchant, entry.Ingredients.FirstOrDefault().Count);

    private static MultiSellEntry Entry(PacketReader r)
    {
        var entry = new MultiSellEntry { EntryId = r.ReadD(), Stackable = r.ReadC() != 0 };
        r.Skip(26);
        var (products, ingredients) = (r.ReadH(), r.ReadH());
        Limits.Check(Math.Max(products, ingredients), Limits.Parts, "一项兑换的物品");
        r.ReadList(entry.Products, products, 0, r => Part(r, product: true));
        r.ReadList(entry.Ingredients, ingredients, 0, r => Part(r, product: false));
        return entry;
    }

    /// <summary>D item id, D - (products only), H class, Q count, H enchant, 24 bytes -</summary>
    private static MultiSellPart Part(PacketReader r, bool product)
    {
        var item = r.ReadD();
        if (product) r.Skip(4);
        var part = new MultiSellPart(item, r.ReadH(), r.ReadQ(), r.ReadH());
        r.Skip(24);
        return part;
    }
}
