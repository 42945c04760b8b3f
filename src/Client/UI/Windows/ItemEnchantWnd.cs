/*
 * Accepts the enchant state and the bag and draws nothing; ScreenRect is not set here.
 */
using Zq.Engine;
using Zq.State.Items;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ItemEnchantWnd
{
    public Rect ScreenRect;
    public void Draw(EnchantItemState enchant, InventoryState inv) { }
}
