using Zq.State.Items;

namespace Zq.State.Trade;

/// <summary>Sending items to another character of the account: first to whom, then what.</summary>
public sealed class FreightState : WindowState
{
    /// <summary>The window writes it back when it is closed.</summary>
    public bool Open;

    public readonly List<(int Id, string Name)> Targets = [];

    /// <summary>The chosen character; 0 while the player chooses.</summary>
    public int To;

    public long Adena;
    public readonly List<InventoryItem> Sendable = [];
}
