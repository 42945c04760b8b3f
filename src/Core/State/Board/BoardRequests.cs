using Zq.Net.Wire;

namespace Zq.State.Board;

public static class BoardRequests
{
    /// <summary>c:5E  opens the notice board: D 1</summary>
    public static void Open(GameSession s) => s.Net.Send(Packet.Op(0x5E).D(1).ToArray());

    /// <summary>c:89  writes to the game masters: S text, D kind, from 1</summary>
    public static void Petition(GameSession s, string? text, int type) => s.Net.Send(Packet.Op(0x89).S(text).D(type).ToArray());
}
