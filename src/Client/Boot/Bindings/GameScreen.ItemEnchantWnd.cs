/*
 * Joins the item enchanting window to the session: target, support, enchanting and cancelling each
 * have a request. Items used from the bag reach the same first two.
 */
using Zq.Data.Zqtext;
using Zq.State.Items;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindItemEnchant()
    {
        _ieWnd = new();
        S.EnchantItem.Opened += () => Front("物品强化");

        _ieWnd.ItemName = Names.Item;

        _ieWnd.OnPut = id => EnchantItemRequests.PutTarget(S, id);
        _ieWnd.OnPutSupport = id => EnchantItemRequests.PutSupport(S, id);
        _ieWnd.OnEnchant = () => EnchantItemRequests.Enchant(S);
        _ieWnd.OnCancel = () => EnchantItemRequests.Cancel(S);
    }
}
