/*
 * Keeps an open flag and a screen rectangle; Draw paints nothing.
 */
using Zq.Engine;
using Zq.State.Bookmarks;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class BookmarkWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(BookmarkState bookmarks) { }
}
