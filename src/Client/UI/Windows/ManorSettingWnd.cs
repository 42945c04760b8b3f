/*
 * Holds a screen rectangle; Draw takes the state and does nothing.
 */
using Zq.Engine;
using Zq.State.Manor;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ManorSettingWnd
{
    public Rect ScreenRect;
    public void Draw(ManorSettingState setting) { }
}
