/*
 * Keeps an open flag and a screen rectangle; Draw paints nothing.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class BoardWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw() { }
}
