using Zq.Net.Wire;

namespace Zq.State.PartyMatch;

public static class PartyMatchRequests
{
    /// <summary>c:7F  asks for the rooms, and waits for a party: D 1, D region, D all levels</summary>
    public static void Open(GameSession s, int allLevels, int region) => s.Net.Send(Packet.Op(0x7F).D(1).D(region).D(allLevels).ToArray());

    /// <summary>c:80  opens a room (id 0) or changes it: D id, D max members, D min level, D max level, D loot mode, S title</summary>
    public static void SaveRoom(GameSession s, int roomId, int maxMembers, int minLv, int maxLv, int loot, string? title) =>
        s.Net.Send(Packet.Op(0x80).D(roomId).D(maxMembers).D(minLv).D(maxLv).D(loot).S(title).ToArray());

    /// <summary>c:81  enters a room: D id, D 0, D 0, D 0</summary>
    public static void Join(GameSession s, int roomId) => s.Net.Send(Packet.Op(0x81).D(roomId).D(0).D(0).D(0).ToArray());

    /// <summary>c:81  enters any room that fits: D 0, D -1, D 1, D 1</summary>
    public static void AutoJoin(GameSession s) => s.Net.Send(Packet.Op(0x81).D(0).D(-1).D(1).D(1).ToArray());

    /// <summary>D0:000B  leaves the room: D id, D 0</summary>
    public static void Leave(GameSession s, int roomId) => s.Net.Send(Packet.Ex(0x000B).D(roomId).D(0).ToArray());

    /// <summary>D0:000A  closes the own room: D id, D 0</summary>
    public static void Dismiss(GameSession s, int roomId) => s.Net.Send(Packet.Ex(0x000A).D(roomId).D(0).ToArray());

    /// <summary>D0:0009  expels somebody from the own room: D object id</summary>
    public static void Oust(GameSession s, int objId) => s.Net.Send(Packet.Ex(0x0009).D(objId).ToArray());

    /// <summary>D0:0025  waits no longer</summary>
    public static void ExitWaiting(GameSession s) => s.Net.Send(Packet.Ex(0x0025).ToArray());

    /// <summary>D0:002F  invites a player into the own room: S name</summary>
    public static void Invite(GameSession s, string name) => s.Net.Send(Packet.Ex(0x002F).S(name).ToArray());

    /// <summary>D0:0030  answers an invitation into a room: D yes</summary>
    public static void Answer(GameSession s, int yes) => s.Net.Send(Packet.Ex(0x0030).D(yes).ToArray());

    /// <summary>D0:0031  asks who waits for a party: D 1, D min level, D max level, D 1</summary>
    public static void WaitList(GameSession s, int minLv, int maxLv) => s.Net.Send(Packet.Ex(0x0031).D(1).D(minLv).D(maxLv).D(1).ToArray());
}
