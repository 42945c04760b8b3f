using Zq.Net.Wire;

namespace Zq.State.Friends;

public static class FriendPackets
{
    private const int Added = 1;

    /// <summary>75  the friends: D count, then D char id, S name, D online, D object id</summary>
    public static void All(PacketReader r, GameSession s) => ReadList(r, s, extended: false);

    /// <summary>58  the friends: as 75, with D class, D level after each</summary>
    public static void AllExt(PacketReader r, GameSession s) => ReadList(r, s, extended: true);

    private static void ReadList(PacketReader r, GameSession s, bool extended)
    {
        r.Refill(s.Friends.List, r.ReadD(), 8, r =>
        {
            var friend = ReadFriend(r);
            if (extended) (friend.ClassId, friend.Level) = (r.ReadD(), r.ReadD());
            return friend;
        });
        s.Friends.Raise();
    }

    private static Friend ReadFriend(PacketReader r) => new() { CharId = r.ReadD(), Name = r.ReadLabel(), Online = r.ReadD() != 0, ObjectId = r.ReadD() };

    /// <summary>76  one friend comes or goes: D change (1 = new), D char id, S name, D online, D object id</summary>
    public static void One(PacketReader r, GameSession s)
    {
        var change = r.ReadD();
        var friend = ReadFriend(r);
        if (s.Friends.Find(friend.Name) is { } old) s.Friends.List.Remove(old);
        if (change == Added) Limits.Add(s.Friends.List, friend, Limits.People, "好友");
        s.Friends.Raise();
    }

    /// <summary>77  a friend comes or goes online: D online, S name, then D object id where the server sends it</summary>
    public static void Status(PacketReader r, GameSession s)
    {
        var (online, name) = (r.ReadD() != 0, r.ReadLabel());
        var id = r.Remaining >= 4 ? r.ReadD() : 0;
        if (s.Friends.Find(name) is { } friend)
        {
            friend.Online = online;
            if (!online) friend.ObjectId = 0;
            else if (id != 0) friend.ObjectId = id;
        }
        s.Friends.Raise();
    }

    /// <summary>78  a private message: D -, S receiver, S sender, S text</summary>
    public static void Say(PacketReader r, GameSession s)
    {
        r.Skip(4);
        r.ReadS();
        s.Friends.RaiseSaid(r.ReadS(), r.ReadS());
    }

    /// <summary>83  somebody wants to be a friend: S name</summary>
    public static void Ask(PacketReader r, GameSession s)
    {
        s.Friends.InviteFrom = r.ReadS();
        s.Friends.Raise();
    }
}
