using Zq.Net.Wire;

namespace Zq.State.Bookmarks;

/// <summary>All five are D0:0051 with a command number.</summary>
public static class BookmarkRequests
{
    /// <summary>D0:0051  asks for the list: D 0</summary>
    public static void Load(GameSession s) => s.Net.Send(Packet.Ex(0x0051).D(0).ToArray());

    /// <summary>D0:0051  saves the place where the player stands: D 1, S name, D icon, S tag</summary>
    public static void Save(GameSession s, string name, int icon, string? tag) =>
        s.Net.Send(Packet.Ex(0x0051).D(1).S(name).D(icon).S(tag).ToArray());

    /// <summary>D0:0051  renames a place: D 2, D id, S name, D icon, S tag</summary>
    public static void Modify(GameSession s, int id, string name, int icon, string? tag) =>
        s.Net.Send(Packet.Ex(0x0051).D(2).D(id).S(name).D(icon).S(tag).ToArray());

    /// <summary>D0:0051  deletes a place: D 3, D id</summary>
    public static void Delete(GameSession s, int id) => s.Net.Send(Packet.Ex(0x0051).D(3).D(id).ToArray());

    /// <summary>D0:0051  teleports there: D 4, D id</summary>
    public static void Teleport(GameSession s, int id) => s.Net.Send(Packet.Ex(0x0051).D(4).D(id).ToArray());
}
