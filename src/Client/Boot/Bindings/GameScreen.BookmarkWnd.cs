using Zq.State.Bookmarks;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindBookmark()
    {
        // what the last session left
        _bmWnd.Reset();

        // what it sends
        _bmWnd.OnSave = (name, tag) => BookmarkRequests.Save(S, name, icon: 1, tag);
        _bmWnd.OnModify = (id, name, icon, tag) => BookmarkRequests.Modify(S, id, name, icon, tag);
        _bmWnd.OnDelete = id => BookmarkRequests.Delete(S, id);
        _bmWnd.OnTeleport = id =>
        {
            BookmarkRequests.Teleport(S, id);
            _bmWnd.Open = false;
        };
    }
}
