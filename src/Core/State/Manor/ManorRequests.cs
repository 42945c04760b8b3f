using Zq.Net.Wire;

namespace Zq.State.Manor;

public static class ManorRequests
{
    /// <summary>c:C5  buys seeds: D manor, D count, then D item id, Q count</summary>
    public static void BuySeeds(GameSession s, IReadOnlyCollection<(int ItemId, long Count)> seeds)
    {
        if (seeds.Count == 0) return;
        var request = Packet.Op(0xC5).D(s.Manor.ManorId).D(seeds.Count).Each(seeds, (w, seed) => w.D(seed.ItemId).Q(seed.Count));
        s.Manor.Purchase.Send(s, request.ToArray(), Deed.Bag);
    }

    /// <summary>D0:0002  sells crops: D count, then D object id, D crop, D manor, Q count</summary>
    public static void SellCrops(GameSession s, IReadOnlyList<SellCrop> crops, IReadOnlyList<long> counts)
    {
        if (crops.Count > 0)
            s.Net.Send(Packet.Ex(0x0002).D(crops.Count)
                .Each(crops.Zip(counts), (w, sale) => w.D(sale.First.Obj).D(sale.First.CropId).D(sale.First.Manor).Q(sale.Second)).ToArray());
    }

    /// <summary>Closes the window; the server need not know.</summary>
    public static void Close(GameSession s)
    {
        s.Manor.Mode = 0;
        s.Manor.Raise();
    }
}
