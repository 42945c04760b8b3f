using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("4B", EquipChanged, unasked: true);
        s.Bind("FE:002F", Limits);
        s.Bind("FE:006C", ItemLink);
        s.Bind("F8", SealItem);
        s.Bind("FE:0083", NicknameColor);
    }

    /// <summary>4B  somebody's equipment has changed: D, D, D</summary>
    public static void EquipChanged(PacketReader r, GameSession s) => s.ItemExtra.RaiseEquip(r.ReadD(), r.ReadD(), r.ReadD());

    /// <summary>
    /// FE:002F  slots: D bag, D warehouse, D clan warehouse, D store to sell, D store to buy, D dwarven recipes,
    /// D common recipes, D extra, D quest items
    /// </summary>
    public static void Limits(PacketReader r, GameSession s)
    {
        var limits = s.ItemExtra.Limits;
        limits.Inventory = r.ReadD();
        limits.Warehouse = r.ReadD();
        limits.ClanWarehouse = r.ReadD();
        limits.PrivateSell = r.ReadD();
        limits.PrivateBuy = r.ReadD();
        limits.DwarfRecipe = r.ReadD();
        limits.CommonRecipe = r.ReadD();
        limits.ExtraSlots = r.ReadD();
        limits.QuestItems = r.ReadD();
        s.ItemExtra.Raise();
    }

    /// <summary>FE:006C  an item that somebody links to: an item record without its last 6 bytes</summary>
    public static void ItemLink(PacketReader r, GameSession s) => s.ItemExtra.RaiseLink(InventoryState.ReadWithoutTail(r));

    /// <summary>F8  the seal item: D item id</summary>
    public static void SealItem(PacketReader r, GameSession s)
    {
        s.ItemExtra.XmasSealItem = r.ReadD();
        s.ItemExtra.Raise();
    }

    /// <summary>FE:0083  an item that changes the nickname's colour: D object id</summary>
    public static void NicknameColor(PacketReader r, GameSession s) => s.ItemExtra.RaiseNicknameColor(r.ReadD());
}
