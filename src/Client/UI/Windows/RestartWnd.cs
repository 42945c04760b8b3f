/*
 * Draws nothing; ScreenRect stays at its default unless set elsewhere.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class RestartWnd
{
    public Rect ScreenRect;
    public void Draw() { }
}
