using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Pets;

public static class PetInventoryPackets
{
    /// <summary>B3  the pet's bag: H count, then item records</summary>
    public static void List(PacketReader r, GameSession s)
    {
        s.PetInv.Items.Clear();
        InventoryState.ReadAll(r, r.ReadH(), s.PetInv.Items);
        if (!s.World.All.ContainsKey(s.PetInv.Owner)) s.PetInv.Owner = 0;   // the next one's, told before it
        s.PetInv.Raise();
    }

    /// <summary>B4  changes in the pet's bag: H count, then H change (3 removed, else added or changed) and an item record</summary>
    public static void Update(PacketReader r, GameSession s)
    {
        InventoryState.ReadChanges(r, s.PetInv.Items);
        s.PetInv.Raise();
    }
}
