using Zq.State.Items;

namespace Zq.State.Trade;

/// <summary>A warehouse list: what can be put in, or what can be taken out.</summary>
public sealed class WarehouseState
{
    public bool Deposit;

    /// <summary>1 the player's own, 2 the clan's, 3 the castle's, 4 freight.</summary>
    public int Kind;

    public long Adena;
    public readonly List<InventoryItem> Items = [];
    public int Serial;
    public event Action? Opened;

    internal void RaiseOpened()
    {
        Serial++;
        Opened?.Invoke();
    }
}
