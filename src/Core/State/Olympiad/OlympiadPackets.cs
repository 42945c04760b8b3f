using Zq.Net.Wire;

namespace Zq.State.Olympiad;

public static class OlympiadPackets
{
    /// <summary>FE:007C</summary>
    public static void Mode(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:007A</summary>
    public static void UserInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:007B</summary>
    public static void Spelled(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:002D</summary>
    public static void MatchEnd(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00D4</summary>
    public static void Receive(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0079</summary>
    public static void HeroList(PacketReader r, GameSession s) => throw new NotImplementedException();
}
