/*
 * Keeps an open flag and a rectangle; Draw does nothing.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class WarehouseWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(WarehouseState warehouse) { }
}
