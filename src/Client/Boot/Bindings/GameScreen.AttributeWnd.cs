/*
 * Joins the attribute window to the session for both putting an element on an item and removing
 * one.
 */
using Zq.Data.Zqtext;
using Zq.State.Attribute;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindAttribute()
    {
        _attrWnd = new();
        // LastOpened is read when the event fires, because enchanting and removing share it.
        S.Attribute.Opened += () => Front(S.Attribute.LastOpened);

        _attrWnd.ItemName = Names.Item;

        _attrWnd.OnEnchant = id => AttributeRequests.Enchant(S, id);
        _attrWnd.OnCancelEnchant = () => AttributeRequests.CancelEnchant(S);
        _attrWnd.OnRemove = (id, element) => AttributeRequests.Remove(S, id, element);
        _attrWnd.OnCloseRemove = () => AttributeRequests.CloseRemove(S);
    }
}
