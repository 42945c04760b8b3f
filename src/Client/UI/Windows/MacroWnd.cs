/*
 * Holds an open flag and a rectangle; Draw does nothing.
 */
using Zq.Engine;
using Zq.State.Macros;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class MacroWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(MacroState macros) { }
}
