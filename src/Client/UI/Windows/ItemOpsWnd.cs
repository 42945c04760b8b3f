/*
 * Accepts an area and an item or null in Draw; both drawing calls are empty.
 */
using Zq.Engine;
using Zq.State.Items;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ItemOpsWnd
{
    public Rect ScreenRect, AskRect;
    public void Draw(Rect inventory, InventoryItem? item) { }
    public void DrawAsk() { }
}
