using Zq.Net.Wire;

namespace Zq.State.Items;

/// <summary>The player's bag.</summary>
public sealed class InventoryState
{
    /// <summary>The money item.</summary>
    public const int AdenaId = 57;

    /// <summary>Bytes of one item record on the wire.</summary>
    public const int RecordSize = 68;

    private const int Altered = 2, Removed = 3;

    /// <summary>By object id.</summary>
    public readonly OrderedDictionary<int, InventoryItem> Items = [];

    /// <summary>The full list has arrived at least once.</summary>
    public bool Loaded;

    /// <summary>The server leaves the quest items out of the full list, and lists them apart. None until that is known.</summary>
    internal bool? QuestItemsApart;

    /// <summary>Item ids of the shots that are used by themselves.</summary>
    public readonly HashSet<int> AutoShots = [];

    /// <summary>Destroying, dropping or crystallizing, by object id.</summary>
    public readonly Deed Parting = new();

    /// <summary>Putting on or taking off, by object id. Who was stunned, and told so by a message alone, tries again soon.</summary>
    public readonly Deed Dressing = new(patience: 2);

    /// <summary>Grows with every change; readers compare it with the value that they last saw.</summary>
    public int Version;

    public event Action? Changed;
    public event Action<bool>? OpenWindowRequested;

    public long Adena
    {
        get
        {
            var sum = 0L;
            foreach (var item in Items.Values)
                if (item.ItemId == AdenaId) sum += item.Count;
            return sum;
        }
    }

    public IEnumerable<InventoryItem> QuestItems => Items.Values.Where(item => item.Type2 == InventoryItem.QuestItem);

    /// <summary>How many places are taken. Quest items that are listed apart take none.</summary>
    public int PlacesTaken => QuestItemsApart == true ? Items.Count - QuestItems.Count() : Items.Count;

    /// <summary>How many of that very item can be given away now; what is worn can't.</summary>
    public long Loose(int objectId) => Items.GetValueOrDefault(objectId) is { Equipped: false } item ? item.Count : 0;

    public InventoryItem? FindByItemId(int itemId)
    {
        foreach (var item in Items.Values)
            if (item.ItemId == itemId) return item;
        return null;
    }

    /// <summary>
    /// The item record, the same in every packet that describes an item: D object id, D item id, D location, Q count,
    /// H class, H -, H equipped, D body part, H enchant, H -, D augmentation, D mana, D time, H attack element,
    /// H its power, H x 6 element defences, 6 bytes -
    /// </summary>
    public static InventoryItem Read(PacketReader r)
    {
        var item = ReadWithoutTail(r);
        r.Skip(6);
        return item;
    }

    /// <summary>An item that lies elsewhere: the item record, D object id once more</summary>
    internal static InventoryItem ReadStored(PacketReader r)
    {
        var item = Read(r);
        r.Skip(4);
        return item;
    }

    /// <summary>As many item records as announced, into a bag.</summary>
    internal static void ReadAll(PacketReader r, int count, OrderedDictionary<int, InventoryItem> bag)
    {
        for (; count > 0; count--) Store(bag, Read(r));
    }

    /// <summary>What has changed in a bag: H count, then H change (3 removed, else added or changed) and an item record</summary>
    internal static void ReadChanges(PacketReader r, OrderedDictionary<int, InventoryItem> bag)
    {
        for (var count = r.ReadH(); count > 0; count--)
        {
            var change = r.ReadH();
            var item = Read(r);
            // Some servers tell a stack that is used up as changed, to none.
            if (change == Removed || change == Altered && item.Count == 0) bag.Remove(item.ObjectId);
            else Store(bag, item);
        }
    }

    internal static void Store(OrderedDictionary<int, InventoryItem> bag, InventoryItem item) => Limits.Put(bag, item.ObjectId, item, Limits.Items, "物品");

    /// <summary>No packet need say that a shot of which none is left is no longer used by itself.</summary>
    internal void ForgetSpentShots()
    {
        if (Loaded) AutoShots.RemoveWhere(shot => FindByItemId(shot) == null);
    }

    /// <summary>A link to an item ends with the element defences.</summary>
    internal static InventoryItem ReadWithoutTail(PacketReader r)
    {
        var item = new InventoryItem
        {
            ObjectId = r.ReadD(),
            ItemId = r.ReadD(),
            Location = r.ReadD(),
            Count = r.ReadQ(),
            Type2 = r.ReadH(),
        };
        r.Skip(2);
        item.Equipped = r.ReadH() != 0;
        item.BodyPart = r.ReadD();
        item.Enchant = r.ReadH();
        r.Skip(2);
        item.Augmentation = r.ReadD();
        item.Mana = r.ReadD();
        item.Time = r.ReadD();
        item.AttackElement = r.ReadH();
        item.AttackElementPower = r.ReadH();
        for (var i = 0; i < 6; i++) item.ElementDefense[i] = r.ReadH();
        return item;
    }

    internal void RaiseChanged()
    {
        Version++;
        Changed?.Invoke();
    }

    internal void RaiseOpenWindow() => OpenWindowRequested?.Invoke(true);
}
