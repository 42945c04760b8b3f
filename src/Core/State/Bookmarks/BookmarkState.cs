namespace Zq.State.Bookmarks;

public sealed class BookmarkState
{
}
