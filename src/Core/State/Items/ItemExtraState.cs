namespace Zq.State.Items;

/// <summary>How many slots the player has for each purpose.</summary>
public sealed class StorageLimits
{
    public int Inventory;
    public int Warehouse;
    public int ClanWarehouse;
    public int PrivateSell;
    public int PrivateBuy;
    public int DwarfRecipe;
    public int CommonRecipe;
    public int ExtraSlots;
    public int QuestItems;
}

public sealed class ItemExtraState
{
    public readonly StorageLimits Limits = new();

    /// <summary>Items that players have linked in the chat, by object id.</summary>
    public readonly Dictionary<int, InventoryItem> Links = [];

    public int XmasSealItem;

    /// <summary>The item that opened the nickname-colour window; the window writes 0 back.</summary>
    public int NicknameColorItem;

    public event Action? Changed;

    /// <summary>The three numbers of the packet.</summary>
    public event Action<int, int, int>? EquipChanged;

    public event Action<InventoryItem>? LinkArrived;

    /// <summary>The item's object id.</summary>
    public event Action<int>? NicknameColorOpen;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseEquip(int a, int b, int c) => EquipChanged?.Invoke(a, b, c);

    internal void RaiseLink(InventoryItem item)
    {
        State.Limits.Remember(Links, item.ObjectId, item);
        LinkArrived?.Invoke(item);
    }

    internal void RaiseNicknameColor(int id)
    {
        NicknameColorItem = id;
        NicknameColorOpen?.Invoke(id);
    }
}
