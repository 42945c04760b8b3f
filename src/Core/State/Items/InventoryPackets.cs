using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemList
{
    /// <summary>11  the whole bag: H open the window, H count, then item records</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (open, count) = (r.ReadH() != 0, r.ReadH());
        s.Inventory.Items.Clear();
        r.ReadList(count, 0, r => InventoryUpdate.Store(s, InventoryState.Read(r)));
        s.Inventory.Loaded = true;
        s.Inventory.RaiseChanged();
        if (open) s.Inventory.RaiseOpenWindow();
    }
}

public static class InventoryUpdate
{
    private const int Removed = 3;

    /// <summary>21  changes in the bag: H count, then H change (3 removed, else added or changed) and an item record</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        r.ReadList(r.ReadH(), 0, r =>
        {
            var change = r.ReadH();
            var item = InventoryState.Read(r);
            if (change == Removed) s.Inventory.Items.Remove(item.ObjectId);
            else Store(s, item);
        });
        s.Inventory.RaiseChanged();
    }

    internal static void Store(GameSession s, InventoryItem item) => s.Inventory.Items[item.ObjectId] = item;
}
