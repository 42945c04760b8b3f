using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class ShopRequests
{
    /// <summary>c:40  buys goods: D list id, D count, then D item id, Q count</summary>
    public static void Buy(GameSession s, int listId, IReadOnlyCollection<(int ItemId, long Count)> lines) =>
        Deal(s, Packet.Op(0x40).D(listId).D(lines.Count).Each(lines, (w, l) => w.D(l.ItemId).Q(l.Count)));

    /// <summary>c:37  sells things: D list id, D count, then D object id, D item id, Q count</summary>
    public static void Sell(GameSession s, int listId, IReadOnlyCollection<(int ObjectId, int ItemId, long Count)> lines) =>
        Deal(s, Packet.Op(0x37).D(listId).D(lines.Count).Each(lines, (w, l) => w.D(l.ObjectId).D(l.ItemId).Q(l.Count)));

    /// <summary>D0:0075  buys back what was sold: D list id, D count, then D index</summary>
    public static void Refund(GameSession s, int listId, IReadOnlyCollection<int> indexes) =>
        Deal(s, Packet.Ex(0x0075).D(listId).D(indexes.Count).Each(indexes, (w, index) => w.D(index)));

    private static void Deal(GameSession s, PacketWriter request) => s.Shop.Dealing.Send(s, request.ToArray(), "FE:00B7 " + Deed.Bag);

    /// <summary>c:B0  exchanges: D list id, D entry, Q times, H 0, D 0, D 0, 16 bytes 0</summary>
    public static void MultiSell(GameSession s, int listId, int entryId, long amount) =>
        s.Shop.Exchange.Send(s, Packet.Op(0xB0).D(listId).D(entryId).Q(amount).Zero(26).ToArray(), Deed.Bag);
}
