using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class FreightPackets
{
    /// <summary>C8</summary>
    public static void ToList(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D2</summary>
    public static void Sendable(PacketReader r, GameSession s) => throw new NotImplementedException();
}
