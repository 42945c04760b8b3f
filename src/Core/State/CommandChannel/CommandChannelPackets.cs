using Zq.Net.Wire;

namespace Zq.State.CommandChannel;

public static class CommandChannelPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("FE:0012", Opened);
        s.Bind("FE:0013", Closed);
        s.Bind("FE:001A", Invitation);
        s.Bind("FE:0031", Parties);
        s.Bind("FE:004B", ShownMembers);
        s.Bind("FE:005B", PartyUpdate);
    }

    /// <summary>FE:0012</summary>
    public static void Opened(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0013</summary>
    public static void Closed(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:001A</summary>
    public static void Invitation(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0031</summary>
    public static void Parties(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:004B</summary>
    public static void ShownMembers(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:005B</summary>
    public static void PartyUpdate(PacketReader r, GameSession s) => throw new NotImplementedException();
}
