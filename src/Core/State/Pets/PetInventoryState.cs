using Zq.State.Items;

namespace Zq.State.Pets;

/// <summary>What the pet carries.</summary>
public sealed class PetInventoryState
{
    /// <summary>By object id.</summary>
    public readonly OrderedDictionary<int, InventoryItem> Items = [];

    public int Serial;
    public event Action? Changed;

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }
}
