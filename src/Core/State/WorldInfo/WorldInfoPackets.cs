using Zq.Net.Wire;

namespace Zq.State.WorldInfo;

public static class WorldInfoPackets
{
    /// <summary>FE:0046</summary>
    public static void CursedList(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0047</summary>
    public static void CursedLocation(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0092</summary>
    public static void Dominion(PacketReader r, GameSession s) => throw new NotImplementedException();
}
