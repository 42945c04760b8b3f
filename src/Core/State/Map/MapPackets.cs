using Zq.Net.Wire;

namespace Zq.State.Map;

public static class MapPackets
{
    /// <summary>F2</summary>
    public static void Time(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>73</summary>
    public static void Ssq(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>BA</summary>
    public static void PartyPos(PacketReader r, GameSession s) => throw new NotImplementedException();
}
