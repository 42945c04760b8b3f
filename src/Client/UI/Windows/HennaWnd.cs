/*
 * Accepts the henna state and draws nothing; ScreenRect is not set here.
 */
using Zq.Engine;
using Zq.State.Henna;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class HennaWnd
{
    public Rect ScreenRect;
    public void Draw(HennaState henna) { }
}
