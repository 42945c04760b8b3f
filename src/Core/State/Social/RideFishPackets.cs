using Zq.Net.Wire;

namespace Zq.State.Social;

public static class RideFishPackets
{
    /// <summary>8C</summary>
    public static void Ride(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:001E</summary>
    public static void Start(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0027</summary>
    public static void Combat(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0028</summary>
    public static void Regen(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:001F</summary>
    public static void End(PacketReader r, GameSession s) => throw new NotImplementedException();
}
