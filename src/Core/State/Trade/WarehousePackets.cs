using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class WarehousePackets
{
    /// <summary>41</summary>
    public static void DepositList(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>42</summary>
    public static void WithdrawList(PacketReader r, GameSession s) => throw new NotImplementedException();
}
