/*
 * Joins the bag and its item operations to the session. Selecting an item makes it a pending
 * shortcut; using it first offers it to an open enchant, refine or attribute dialog, and only then
 * sends an ordinary use. Dropping, destroying and crystallizing end with the selection cleared.
 */
using Zq.Data.Zqtext;
using Zq.State.Attribute;
using Zq.State.Items;
using Zq.State.Refine;
using Zq.State.Shortcuts;
using Zq.UI.Windows;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireInventory()
    {
        _invWnd = new() { Open = _invWnd.Open };
        _itemOps = new();

        _invWnd.ItemName = _itemOps.ItemName = Names.Item;
        // Asked anew at each call, and false without a session.
        _itemOps.CanCrystallize = () => _s?.Skills.Find(ItemOpsRequests.CrystallizeSkill) != null;

        S.EnchantItem.Opened += _invWnd.ForgetTap;
        S.Refine.Opened += _invWnd.ForgetTap;
        S.Attribute.Opened += _invWnd.ForgetTap;

        _invWnd.OnSelect = SelectBagItem;
        _invWnd.OnUse = UseBagItem;
        _itemOps.OnDo = PartWithItem;
    }

    private void SelectBagItem(InventoryItem item)
    {
        _invSelObj = item.ObjectId;
        Pend(ShortcutType.Item, item.ObjectId, 0, Names.Item(item.ItemId));
    }

    private void UseBagItem(InventoryItem item)
    {
        _bar.Pending = null;
        // The dialog comes first, or an item meant for it would be used up or worn instead. An
        // item that WaitsLast accepts is not sent either.
        if (PutIntoOpenDialog(item) || S.Inventory.Dressing.WaitsLast(item.ObjectId)) return;
        ItemRequests.Use(S, item.ObjectId);
        AddChat("使用 " + ItemLabel(item));
    }

    /// <summary>A dialog that waits for such an item gets it; false when none does.</summary>
    private bool PutIntoOpenDialog(InventoryItem item)
    {
        // The first match wins, so the order matters: with enchanting open, gear becomes the
        // target even if one is set, and only other items can be support. Refining fills its
        // target before its refiner: while TargetObj is 0 a weapon or jewel goes in, afterwards an
        // item of type Other.
        var (enchant, refine, id) = (S.EnchantItem, S.Refine, item.ObjectId);
        if (enchant.Open && item.IsGear) EnchantItemRequests.PutTarget(S, id);
        else if (enchant is { Open: true, TargetObj: not 0 } && _ieWnd.IsSupport(item)) EnchantItemRequests.PutSupport(S, id);
        else if (refine is { MakeOpen: true, TargetObj: not 0, RefinerObj: 0 } && item.Type2 == InventoryItem.Other) RefineRequests.PutRefiner(S, id);
        else if (refine is { MakeOpen: true, TargetObj: 0 } && item.Type2 is InventoryItem.Weapon or InventoryItem.Jewel) RefineRequests.PutTarget(S, id);
        else if (refine.CancelOpen && item.Augmentation != 0) RefineRequests.PutCancelItem(S, id);
        else if (S.Attribute.EnchantOpen && AttributeWnd.TakesElement(item)) AttributeRequests.Enchant(S, id);
        else return false;
        return true;
    }

    /// <summary>
    /// Every kind but Drop and Destroy is crystallized, so a new ItemOp needs its own branch.
    /// </summary>
    private void PartWithItem(ItemOp kind, int objectId, long count)
    {
        if (kind == ItemOp.Drop) ItemOpsRequests.Drop(S, objectId, count);
        else if (kind == ItemOp.Destroy) ItemOpsRequests.Destroy(S, objectId, count);
        else ItemOpsRequests.Crystallize(S, objectId, count);
        _invSelObj = 0;
        _bar.Pending = null;
    }
}
