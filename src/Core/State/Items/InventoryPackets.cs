using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemList
{
    /// <summary>11  the whole bag: H open the window, H count, then item records</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (open, count) = (r.ReadH() != 0, r.ReadH());
        var questItems = s.Inventory.QuestItems.ToList();
        s.Inventory.Items.Clear();
        InventoryState.ReadAll(r, count, s.Inventory.Items);
        if (s.Inventory.QuestItems.Any()) s.Inventory.QuestItemsApart = false;
        else if (s.Inventory.QuestItemsApart == true)
            foreach (var item in questItems) InventoryState.Store(s.Inventory.Items, item);
        s.Inventory.Loaded = true;
        s.Inventory.ForgetSpentShots();
        s.Inventory.RaiseChanged();
        if (open) s.Inventory.RaiseOpenWindow();
    }
}

public static class InventoryUpdate
{
    /// <summary>21  changes in the bag: H count, then H change (3 removed, else added or changed) and an item record</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        InventoryState.ReadChanges(r, s.Inventory.Items);
        s.Inventory.ForgetSpentShots();
        s.Inventory.RaiseChanged();
    }
}
