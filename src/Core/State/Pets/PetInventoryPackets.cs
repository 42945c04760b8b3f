using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Pets;

public static class PetInventoryPackets
{
    private const int Removed = 3;

    /// <summary>B3  the pet's bag: H count, then item records</summary>
    public static void List(PacketReader r, GameSession s)
    {
        s.PetInv.Items.Clear();
        r.ReadList(r.ReadH(), 0, r => Store(s, InventoryState.Read(r)));
        s.PetInv.Raise();
    }

    /// <summary>B4  changes in the pet's bag: H count, then H change (3 removed, else added or changed) and an item record</summary>
    public static void Update(PacketReader r, GameSession s)
    {
        r.ReadList(r.ReadH(), 0, r =>
        {
            var change = r.ReadH();
            var item = InventoryState.Read(r);
            if (change == Removed) s.PetInv.Items.Remove(item.ObjectId);
            else Store(s, item);
        });
        s.PetInv.Raise();
    }

    private static void Store(GameSession s, InventoryItem item) => s.PetInv.Items[item.ObjectId] = item;
}
