using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

public static class PrivateStoreManageListSell
{
    /// <summary>
    /// A0  sets up a store to sell: D -, D all together, Q money, D count, then an item record, Q merchant's price;
    /// D listed, then an item record, Q price, Q merchant's price
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var store = s.MyStore;
        r.Skip(4);
        store.Selling = true;
        store.Package = r.ReadD() != 0;
        store.Adena = r.ReadQ();
        r.Refill(store.Have, r.ReadD(), 0, r => Line(r, priced: false));
        r.Refill(store.Listed, r.ReadD(), 0, r => Line(r, priced: true));
        store.RaiseOpened(s);
    }

    private static MyStoreLine Line(PacketReader r, bool priced)
    {
        var item = InventoryState.Read(r);
        return new MyStoreLine { Item = item, Count = item.Count, Price = priced ? r.ReadQ() : 0, RefPrice = r.ReadQ() };
    }
}

public static class PrivateStoreManageListBuy
{
    /// <summary>
    /// BD  sets up a store to buy: D -, Q money, D count, then an item record, Q merchant's price;
    /// D listed, then an item record, Q price, Q merchant's price, Q count
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var store = s.MyStore;
        r.Skip(4);
        store.Selling = store.Package = false;
        store.Adena = r.ReadQ();
        r.Refill(store.Have, r.ReadD(), 0, r => new MyStoreLine { Item = InventoryState.Read(r), RefPrice = r.ReadQ(), Count = 1 });
        r.Refill(store.Listed, r.ReadD(), 0, r => new MyStoreLine
        {
            Item = InventoryState.Read(r),
            Price = r.ReadQ(),
            RefPrice = r.ReadQ(),
            Count = r.ReadQ(),
        });
        store.RaiseOpened(s);
    }
}
