/*
 * Keeps an open flag and a rectangle; Draw does nothing.
 */
using Zq.Engine;
using Zq.State.Objects;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class StatusWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(PlayerObject me, MyStats my) { }
}
