/*
 * Keeps an open flag and a rectangle; Draw does nothing.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class SystemMenuWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw() { }
}
