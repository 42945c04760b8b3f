/*
 * Takes a store state and draws nothing; callers own both fields.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class MyStoreWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(MyStoreState store) { }
}
