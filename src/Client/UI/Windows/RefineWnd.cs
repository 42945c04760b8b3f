/*
 * Takes the refining and inventory states and draws nothing; both areas change only from outside.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Refine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class RefineWnd
{
    public Rect ScreenRect, CancelRect;
    public void Draw(RefineState refine, InventoryState inv) { }
    public void DrawCancel(RefineState refine, InventoryState inv) { }
}
