using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

public static class WarehousePackets
{
    /// <summary>41  what can be put in: H kind, Q money, H count, then an item record, D -</summary>
    public static void DepositList(PacketReader r, GameSession s) => List(r, s, deposit: true);

    /// <summary>42  what can be taken out: the same</summary>
    public static void WithdrawList(PacketReader r, GameSession s) => List(r, s, deposit: false);

    private static void List(PacketReader r, GameSession s, bool deposit)
    {
        s.Warehouse.Deposit = deposit;
        s.Warehouse.Kind = r.ReadH();
        s.Warehouse.Adena = r.ReadQ();
        r.Refill(s.Warehouse.Items, r.ReadH(), 0, InventoryState.ReadStored);
        s.Warehouse.RaiseOpened();
    }
}
