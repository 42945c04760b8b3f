using Zq.Net.Wire;

namespace Zq.State.Friends;

public static class PostContactRequests
{
    /// <summary>D0:0084  adds a name to the address book: S name</summary>
    public static void Add(GameSession s, string name) => s.Net.Send(Packet.Ex(0x0084).S(name).ToArray());

    /// <summary>D0:0085  takes a name out of the address book: S name</summary>
    public static void Remove(GameSession s, string name) => s.Net.Send(Packet.Ex(0x0085).S(name).ToArray());

    /// <summary>D0:0086  asks for the address book</summary>
    public static void List(GameSession s) => s.Net.Send(Packet.Ex(0x0086).ToArray());
}
