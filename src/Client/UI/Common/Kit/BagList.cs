using Zq.State.Items;

namespace Zq.UI.Common;

/// <summary>
/// Some of the bag's items in an order, picked and sorted again only when the bag or the key has changed. The key is
/// whatever else the choice depends on, such as a tab:
/// <code>private readonly BagList _gear = new((item, scroll) => item.IsGear &amp;&amp; item.ItemId != scroll, BagList.WornFirst);</code>
/// </summary>
public sealed class BagList(Func<InventoryItem, int, bool> wanted, Comparison<InventoryItem>? order = null)
{
    /// <summary>What is worn, then by item id.</summary>
    public static readonly Comparison<InventoryItem> WornFirst = (a, b) => (!a.Equipped, a.ItemId, a.ObjectId).CompareTo((!b.Equipped, b.ItemId, b.ObjectId));

    private readonly List<InventoryItem> _items = [];
    private (InventoryState? Bag, int Version, int Count, int Key) _pickedFor;

    public List<InventoryItem> Of(InventoryState bag, int key = 0)
    {
        var now = (bag, bag.Version, bag.Items.Count, key);
        if (now == _pickedFor) return _items;
        _pickedFor = now;
        _items.Clear();
        foreach (var item in bag.Items.Values)
            if (wanted(item, key)) _items.Add(item);
        if (order != null) _items.Sort(order);
        return _items;
    }
}
