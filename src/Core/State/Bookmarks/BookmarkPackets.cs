using Zq.Net.Wire;

namespace Zq.State.Bookmarks;

public static class BookmarkPackets
{
    /// <summary>FE:0084</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();
}
