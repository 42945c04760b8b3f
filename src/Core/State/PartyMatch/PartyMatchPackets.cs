using Zq.Net.Wire;
using Zq.State.Social;

namespace Zq.State.PartyMatch;

public static class PartyMatchPackets
{
    private const int Left = 2;

    /// <summary>
    /// 9C  the rooms: D -, D count, then D id, S title, D region, D min level, D max level, D max members, S owner,
    /// D count of people: D class, S name. Who sees the list is in no room.
    /// </summary>
    public static void List(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var count = r.ReadD();
        s.PartyMatch.Rooms.Clear();
        s.PartyMatch.MyRoom = null;
        s.PartyMatch.Members.Clear();
        r.ReadList(s.PartyMatch.Rooms, count, 0, ReadRoom);
        s.PartyMatch.RaiseOpened();
    }

    private static RoomInfo ReadRoom(PacketReader r)
    {
        var room = new RoomInfo
        {
            Id = r.ReadD(),
            Title = r.ReadS(),
            Location = r.ReadD(),
            MinLv = r.ReadD(),
            MaxLv = r.ReadD(),
            MaxMembers = r.ReadD(),
            Owner = r.ReadS(),
            Members = r.ReadD(),
        };
        r.ReadList(room.People, room.Members, 0, r => (r.ReadD(), r.ReadS()));
        return room;
    }

    /// <summary>9D  the own room: D id, D max members, D min level, D max level, D loot mode, D region, S title</summary>
    public static void Detail(PacketReader r, GameSession s)
    {
        s.PartyMatch.MyRoom = new RoomInfo
        {
            Id = r.ReadD(),
            MaxMembers = r.ReadD(),
            MinLv = r.ReadD(),
            MaxLv = r.ReadD(),
            Loot = r.ReadD(),
            Location = r.ReadD(),
            Title = r.ReadS(),
        };
        s.PartyMatch.RaiseOpened();
    }

    /// <summary>FE:0008  who is in the own room: D -, D count, then a member, D -, D role, D -</summary>
    public static void Members(PacketReader r, GameSession s)
    {
        r.Skip(4);
        r.Refill(s.PartyMatch.Members, r.ReadD(), 0, r =>
        {
            var member = ReadMember(r);
            r.Skip(4);
            member = member with { Role = r.ReadD() };
            r.Skip(4);
            return member;
        });
        s.PartyMatch.Raise();
    }

    /// <summary>FE:000A  one member of the own room: D change (2 = has left), a member, D -, D role</summary>
    public static void Manage(PacketReader r, GameSession s)
    {
        var change = r.ReadD();
        var member = ReadMember(r);
        r.Skip(4);
        member = member with { Role = r.ReadD() };
        if (change == Left && member.ObjectId == s.World.Me?.ObjectId)
        {
            Close(r, s);
            return;
        }
        s.PartyMatch.Members.RemoveAll(m => m.ObjectId == member.ObjectId);
        if (change != Left) Limits.Add(s.PartyMatch.Members, member, Limits.Entries, "房间的成员");
        s.PartyMatch.Raise();
    }

    /// <summary>D object id, S name, D class, D level</summary>
    private static RoomMember ReadMember(PacketReader r) => new(r.ReadD(), r.ReadLabel(), r.ReadD(), r.ReadD(), 0);

    /// <summary>FE:0009  the own room is closed</summary>
    public static void Close(PacketReader r, GameSession s)
    {
        s.PartyMatch.MyRoom = null;
        s.PartyMatch.Members.Clear();
        s.PartyMatch.Raise();
    }

    /// <summary>FE:0035  an invitation into a room: S who invites</summary>
    public static void Ask(PacketReader r, GameSession s) =>
        SocialPackets.Ask(s, $"{r.ReadS()} 邀请你进入他的队伍房间，要进去吗？", yes => PartyMatchRequests.Answer(s, yes ? 1 : 0));

    /// <summary>FE:0036  who waits for a party: D -, D count, then S name, D class, D level</summary>
    public static void WaitList(PacketReader r, GameSession s)
    {
        r.Skip(4);
        r.Refill(s.PartyMatch.Waiting, r.ReadD(), 0, r => new Waiter(r.ReadS(), r.ReadD(), r.ReadD()));
        s.PartyMatch.Raise();
    }
}
