using Zq.Net.Wire;

namespace Zq.State.Social;

public static class DuelPackets
{
    /// <summary>FE:004D</summary>
    public static void Ready(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:004E</summary>
    public static void Start(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:004F</summary>
    public static void End(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0050</summary>
    public static void UserInfo(PacketReader r, GameSession s) => throw new NotImplementedException();
}
