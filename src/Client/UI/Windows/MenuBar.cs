/*
 * Draws nothing; ScreenRect keeps its default unless set from outside.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class MenuBar
{
    public Rect ScreenRect;
    public void Draw() { }
}
