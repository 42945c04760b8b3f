/*
 * Joins the bookmark window to the session. Saving, modifying and deleting all pass through one
 * helper; teleporting leaves the list as it is, so it only sends and closes the window.
 */
using Zq.State;
using Zq.State.Bookmarks;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindBookmark()
    {
        _bmWnd = new();

        // what it sends
        _bmWnd.OnSave = (name, tag) => ChangeBookmarks(s => BookmarkRequests.Save(s, name, icon: 1, tag));
        _bmWnd.OnModify = (id, name, icon, tag) => ChangeBookmarks(s => BookmarkRequests.Modify(s, id, name, icon, tag));
        _bmWnd.OnDelete = id => ChangeBookmarks(s => BookmarkRequests.Delete(s, id));
        _bmWnd.OnTeleport = id =>
        {
            BookmarkRequests.Teleport(S, id);
            _bmWnd.Open = false;
        };
    }

    /// <summary>
    /// Sends the change first, then asks for the bookmarks.
    /// </summary>
    private void ChangeBookmarks(Action<GameSession> request)
    {
        request(S);
        Ask("自由传送");
    }
}
