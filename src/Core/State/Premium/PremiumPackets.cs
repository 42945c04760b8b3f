using Zq.Net.Wire;

namespace Zq.State.Premium;

public static class PremiumPackets
{
    /// <summary>FE:0085</summary>
    public static void Notify(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0086</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();
}
