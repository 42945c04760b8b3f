/*
 * Accepts the bag and the player's stats and draws nothing; Open is left to callers.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Objects;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class InventoryWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(InventoryState inv, MyStats my) { }
}
