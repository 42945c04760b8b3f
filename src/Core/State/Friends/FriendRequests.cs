using Zq.Net.Wire;

namespace Zq.State.Friends;

public static class FriendRequests
{
    /// <summary>c:77  asks a player to be a friend: S name</summary>
    public static void Invite(GameSession s, string name) => s.Net.Send(Packet.Op(0x77).S(name).ToArray());

    /// <summary>c:78  answers who wants to be a friend: D yes</summary>
    public static void Answer(GameSession s, int yes)
    {
        s.Friends.InviteFrom = null;
        s.Friends.Raise();
        s.Net.Send(Packet.Op(0x78).D(yes).ToArray());
    }

    /// <summary>c:7A  takes somebody off the list: S name</summary>
    public static void Delete(GameSession s, string name) => s.Net.Send(Packet.Op(0x7A).S(name).ToArray());

    /// <summary>c:6B  a private message: S text, S receiver</summary>
    public static void Send(GameSession s, string to, string text) => s.Net.Send(Packet.Op(0x6B).S(text).S(to).ToArray());
}
