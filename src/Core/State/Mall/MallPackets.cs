using Zq.Net.Wire;

namespace Zq.State.Mall;

public static class MallPackets
{
    /// <summary>FE:00D5</summary>
    public static void Points(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00D6</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00D7</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00D8</summary>
    public static void Bought(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00DC</summary>
    public static void RecentList(PacketReader r, GameSession s) => throw new NotImplementedException();
}
