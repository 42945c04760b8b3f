using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class ExBuySellList
{
    /// <summary>FE:00B7</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class MultiSellList
{
    /// <summary>D0</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
