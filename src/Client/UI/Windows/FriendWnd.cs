/*
 * Accepts the friend state in two empty drawing calls; Open and both rectangles are left to
 * callers.
 */
using Zq.Engine;
using Zq.State.Friends;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class FriendWnd
{
    public bool Open;
    public Rect ScreenRect, AskRect;
    public void Draw(FriendState friends) { }
    public void DrawAsk(FriendState friends) { }
}
