/*
 * Keeps two rectangles; Draw and DrawAsk leave the deal untouched.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class TradeWnd
{
    public Rect ScreenRect, AskRect;
    public void Draw(TradeState deal) { }
    public void DrawAsk(TradeState deal) { }
}
