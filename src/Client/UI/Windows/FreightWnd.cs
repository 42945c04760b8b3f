/*
 * Accepts the freight state and draws nothing; ScreenRect is not set here.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class FreightWnd
{
    public Rect ScreenRect;
    public void Draw(FreightState freight) { }
}
