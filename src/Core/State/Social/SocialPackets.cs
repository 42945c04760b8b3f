using Zq.Net.Wire;

namespace Zq.State.Social;

public static class SocialPackets
{
    /// <summary>27</summary>
    public static void Action(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00BB</summary>
    public static void AskCouple(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00C1</summary>
    public static void Rotation(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:004C</summary>
    public static void AskDuel(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>BB</summary>
    public static void AskAlly(PacketReader r, GameSession s) => throw new NotImplementedException();
}
