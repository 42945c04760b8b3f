using Zq.State.Items;

namespace Zq.State.Trade;

/// <summary>One line of a merchant's list. Windows tell lines apart by reference: a new list never matches an old cart.</summary>
public sealed class ShopLine
{
    public required InventoryItem Item;
    public long Price;

    /// <summary>What can be bought back is asked for by this number; 0 on other lines.</summary>
    public int Index;
}

public readonly record struct MultiSellPart(int ItemId, int Type2, long Count, int Enchant);

/// <summary>One exchange: all the ingredients for all the products.</summary>
public sealed class MultiSellEntry
{
    public int EntryId;

    /// <summary>Can be exchanged many times at once.</summary>
    public bool Stackable;

    public readonly List<MultiSellPart> Products = [], Ingredients = [];

    /// <summary>The same exchange, though the list has come again.</summary>
    public bool Is(MultiSellEntry? other) =>
        EntryId == other?.EntryId && Products.SequenceEqual(other.Products) && Ingredients.SequenceEqual(other.Ingredients);
}

/// <summary>What a merchant sells, takes and gives back, and the exchange list of an NPC.</summary>
public sealed class NpcShopState
{
    /// <summary>Of the last list of goods; selling and buying back name it too.</summary>
    public int ListId;

    /// <summary>The player's money when the list came; what he has now is in the bag.</summary>
    public long Money;

    public readonly List<ShopLine> Buy = [], Sell = [], Refund = [];

    public int Serial;
    public event Action? Opened;

    public int MsListId;

    /// <summary>The pages of the exchange list that have arrived; <see cref="MsOpened"/> tells that it is whole.</summary>
    public readonly List<MultiSellEntry> Ms = [];

    public int MsSerial;
    public readonly Deed Dealing = new(), Exchange = new();
    public event Action? MsOpened;

    internal void RaiseOpened()
    {
        Serial++;
        Opened?.Invoke();
    }

    internal void RaiseMs()
    {
        MsSerial++;
        MsOpened?.Invoke();
    }
}
