using Zq.Net.Wire;

namespace Zq.State.PartyMatch;

public static class PartyMatchPackets
{
    /// <summary>9C</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>9D</summary>
    public static void Detail(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0008</summary>
    public static void Members(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0009</summary>
    public static void Close(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:000A</summary>
    public static void Manage(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0035</summary>
    public static void Ask(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0036</summary>
    public static void WaitList(PacketReader r, GameSession s) => throw new NotImplementedException();
}
