using Zq.Net.Wire;

namespace Zq.State.Friends;

public static class PostContactPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("FE:00D2", Added);
        s.Bind("FE:00D3", List);
    }

    /// <summary>FE:00D2</summary>
    public static void Added(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00D3</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();
}
