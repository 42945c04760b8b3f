/*
 * Holds an open flag and a rectangle; Draw does nothing.
 */
using Zq.Engine;
using Zq.State.Mall;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class MallWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(MallState mall) { }
}
