using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

/// <summary>An exchange face to face. Only the server ends it.</summary>
public sealed class TradeState
{
    /// <summary>Who asks the player to trade; 0 for nobody.</summary>
    public int AskFrom;

    /// <summary>With whom the player trades; 0 for nobody.</summary>
    public int Partner;

    /// <summary>What the player may put on the table.</summary>
    public readonly List<InventoryItem> Mine = [];

    /// <summary>What lies there, one entry for each object id.</summary>
    public readonly List<InventoryItem> MyOffer = [], TheirOffer = [];

    /// <summary>By object id.</summary>
    public readonly Deed Adding = new();

    public bool MyOk, TheirOk;
    public int Serial;
    public event Action? Changed;

    /// <summary>
    /// The item record of an offer, shorter than the shared one: H -, D object id, D item id, Q count, H class, H -,
    /// D body part, H enchant, 26 bytes -
    /// </summary>
    public static InventoryItem ReadTradeItem(PacketReader r)
    {
        r.Skip(2);
        var item = new InventoryItem { ObjectId = r.ReadD(), ItemId = r.ReadD(), Count = r.ReadQ(), Type2 = r.ReadH() };
        r.Skip(2);
        (item.BodyPart, item.Enchant) = (r.ReadD(), r.ReadH());
        r.Skip(26);
        return item;
    }

    /// <summary>More of an item that lies there already adds up.</summary>
    public static void AddTo(List<InventoryItem> offer, InventoryItem item)
    {
        if (offer.Find(o => o.ObjectId == item.ObjectId) is { } same) same.Count += item.Count;
        else Limits.Add(offer, item, Limits.Entries, "交易的物品");
    }

    internal void ClearTable()
    {
        Mine.Clear();
        MyOffer.Clear();
        TheirOffer.Clear();
        MyOk = TheirOk = false;
    }

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }
}
