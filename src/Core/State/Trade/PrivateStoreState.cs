using Zq.State.Items;

namespace Zq.State.Trade;

public sealed class StoreLine
{
    public required InventoryItem Item;
    public long Price;

    /// <summary>What a merchant would take for it.</summary>
    public long RefPrice;

    /// <summary>In a store that buys: the player's own item that would be sold.</summary>
    public int MyObjectId;

    /// <summary>In a store that buys: how many are still wanted.</summary>
    public long Want;
}

/// <summary>Another player's store at which the player looks.</summary>
public sealed class PrivateStoreState
{
    /// <summary>Object id of its owner.</summary>
    public int StoreId;

    /// <summary>It sells; otherwise it buys.</summary>
    public bool Selling;

    /// <summary>It sells everything together or nothing.</summary>
    public bool Package;

    public long MyMoney;
    public readonly List<StoreLine> Lines = [];
    public int Serial;
    public event Action? Opened;

    internal void RaiseOpened()
    {
        Serial++;
        Opened?.Invoke();
    }
}
