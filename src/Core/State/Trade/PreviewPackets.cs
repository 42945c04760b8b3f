using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class PreviewPackets
{
    /// <summary>F5</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>F6</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();
}
