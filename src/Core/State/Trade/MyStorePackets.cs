using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class PrivateStoreManageListSell
{
    /// <summary>A0</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class PrivateStoreManageListBuy
{
    /// <summary>BD</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
