using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class PrivateStoreListSell
{
    /// <summary>A1</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class PrivateStoreListBuy
{
    /// <summary>BE</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
