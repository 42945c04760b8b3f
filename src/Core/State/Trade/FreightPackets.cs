using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

public static class FreightPackets
{
    /// <summary>C8  the account's other characters: D count, then D id, S name</summary>
    public static void ToList(PacketReader r, GameSession s)
    {
        s.Freight.Targets.Clear();
        s.Freight.To = 0;
        s.Freight.Sendable.Clear();
        r.ReadList(s.Freight.Targets, r.ReadD(), 0, r => (r.ReadD(), r.ReadS()));
        s.Freight.Open = true;
        s.Freight.Raise();
        s.Freight.RaiseOpened();
    }

    /// <summary>D2  what can be sent: D to whom, Q money, D count, then an item record, D -</summary>
    public static void Sendable(PacketReader r, GameSession s)
    {
        s.Freight.To = r.ReadD();
        s.Freight.Adena = r.ReadQ();
        s.Freight.Sendable.Clear();
        r.ReadList(s.Freight.Sendable, r.ReadD(), 0, InventoryState.ReadStored);
        s.Freight.Open = true;
        s.Freight.Raise();
    }
}
