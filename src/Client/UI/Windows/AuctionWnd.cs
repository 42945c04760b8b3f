/*
 * Holds a screen rectangle; Draw accepts the auction state and draws nothing.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class AuctionWnd
{
    public Rect ScreenRect;
    public void Draw(AuctionState auction) { }
}
