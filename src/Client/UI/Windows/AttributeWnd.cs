/*
 * Holds two screen rectangles; Draw and DrawRemove accept attribute and inventory state and draw
 * nothing.
 */
using Zq.Engine;
using Zq.State.Attribute;
using Zq.State.Items;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class AttributeWnd
{
    public Rect ScreenRect, RemoveRect;
    public void Draw(AttributeState state, InventoryState inv) { }
    public void DrawRemove(AttributeState state, InventoryState inv) { }
}
