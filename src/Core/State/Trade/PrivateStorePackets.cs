using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

public static class PrivateStoreListSell
{
    /// <summary>A1  a store that sells: D owner, D all together, Q money, D count, then an item record, Q price, Q merchant's price</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var store = s.Store;
        store.Selling = true;
        store.StoreId = r.ReadD();
        store.Package = r.ReadD() != 0;
        store.MyMoney = r.ReadQ();
        var count = r.ReadD();
        s.Log($"摊位清单（卖）：摊主 {store.StoreId}、整套 {store.Package}、{count} 件");
        r.Refill(store.Lines, count, 0, r => new StoreLine { Item = InventoryState.Read(r), Price = r.ReadQ(), RefPrice = r.ReadQ() });
        store.RaiseOpened();
    }
}

public static class PrivateStoreListBuy
{
    /// <summary>
    /// BE  a store that buys: D owner, Q money, D count, then an item record, D the player's object id, Q price,
    /// Q merchant's price, Q wanted
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var store = s.Store;
        store.Selling = store.Package = false;
        store.StoreId = r.ReadD();
        store.MyMoney = r.ReadQ();
        r.Refill(store.Lines, r.ReadD(), 0, r => new StoreLine
        {
            Item = InventoryState.Read(r),
            MyObjectId = r.ReadD(),
            Price = r.ReadQ(),
            RefPrice = r.ReadQ(),
            Want = r.ReadQ(),
        });
        store.RaiseOpened();
    }
}
