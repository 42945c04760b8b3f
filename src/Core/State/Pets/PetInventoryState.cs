using Zq.State.Items;

namespace Zq.State.Pets;

/// <summary>What the pet carries.</summary>
public sealed class PetInventoryState
{
    /// <summary>By object id.</summary>
    public readonly OrderedDictionary<int, InventoryItem> Items = [];

    /// <summary>The pet whose bag it is, also while a summon is beside it; 0 for a bag that was told before its pet.</summary>
    public int Owner;

    public int Serial;
    public event Action? Changed;

    /// <summary>A pet that comes back has what it had. Another one's bag may be empty, and not be told.</summary>
    internal void PassTo(int pet)
    {
        if (Owner != 0 && Owner != pet)
        {
            Items.Clear();
            Raise();
        }
        Owner = pet;
    }

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }
}
