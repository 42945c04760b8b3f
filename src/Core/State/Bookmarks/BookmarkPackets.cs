using Zq.Net.Wire;

namespace Zq.State.Bookmarks;

public static class BookmarkPackets
{
    /// <summary>FE:0084  saved places: D -, D slots, D count, then D id, D x, D y, D z, S name, D icon, S tag</summary>
    public static void Info(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.Bookmarks.Slots = r.ReadD();
        var count = r.ReadD();
        s.Bookmarks.List.Clear();
        r.ReadList(s.Bookmarks.List, count, 0, static r => new Bookmark
        {
            Id = r.ReadD(),
            X = r.ReadD(),
            Y = r.ReadD(),
            Z = r.ReadD(),
            Name = r.ReadS(),
            Icon = r.ReadD(),
            Tag = r.ReadS(),
        });
        s.Bookmarks.Raise();
    }
}
