using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class StoreRequests
{
    /// <summary>c:83  buys from a store: D owner, D count, then D object id, Q count, Q price</summary>
    public static void Buy(GameSession s, int storeId, IReadOnlyCollection<(int ObjectId, long Count, long Price)> lines) =>
        s.Net.Send(Packet.Op(0x83).D(storeId).D(lines.Count).Each(lines, (w, l) => w.D(l.ObjectId).Q(l.Count).Q(l.Price)).ToArray());

    /// <summary>c:9F  sells to a store: D owner, D count, then D own object id, D item id, H 0, H 0, Q count, Q price</summary>
    public static void Sell(GameSession s, int storeId, IReadOnlyCollection<(int ObjectId, int ItemId, long Count, long Price)> lines) =>
        s.Net.Send(Packet.Op(0x9F).D(storeId).D(lines.Count)
            .Each(lines, (w, l) => w.D(l.ObjectId).D(l.ItemId).H(0).H(0).Q(l.Count).Q(l.Price)).ToArray());
}
