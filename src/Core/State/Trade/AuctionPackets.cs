using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class AuctionPackets
{
    /// <summary>FE:0068</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();
}
