/*
 * Takes a private store's state and draws nothing, whatever Open says.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PrivateStoreWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(PrivateStoreState store) { }
}
