namespace Zq.State.Henna;

/// <summary>A dye that can be drawn or removed.</summary>
/// <param name="Fee">What the dyer takes, in money.</param>
/// <param name="Allowed">The player's class may wear it.</param>
public readonly record struct HennaEntry(int Symbol, int DyeItem, long DyeCount, long Fee, bool Allowed);

/// <summary>What a dye costs and does.</summary>
public sealed class HennaDetail
{
    /// <summary>The details are for removing it.</summary>
    public bool Remove;

    public int Symbol;
    public int DyeItem;
    public long DyeCount;
    public long Fee;

    /// <summary>The player's money.</summary>
    public long Adena;

    public bool Allowed;

    /// <summary>The six attributes now and afterwards, in the server's order.</summary>
    public readonly int[] Before = new int[6], After = new int[6];
}

/// <summary>The dyer's window, and the dyes that the player wears.</summary>
public sealed class HennaState
{
    public bool Open;

    /// <summary>The list shows dyes to remove, not to draw.</summary>
    public bool RemoveMode;

    /// <summary>The player's money.</summary>
    public long Adena;

    /// <summary>Free places for dyes.</summary>
    public int Slots;

    public readonly List<HennaEntry> List = [];

    /// <summary>The dye last asked about.</summary>
    public HennaDetail? Detail;

    public readonly Topic Page = new();

    /// <summary>What the worn dyes add to the six attributes, in the server's order.</summary>
    public readonly int[] Bonus = new int[6];

    /// <summary>The symbols of the worn dyes.</summary>
    public readonly List<int> Worn = [];

    public event Action? Changed;
    public event Action? Opened;

    internal void Raise() => Changed?.Invoke();

    internal void Show(bool remove)
    {
        Leave();
        RemoveMode = remove;
        Open = true;
        Changed?.Invoke();
        Opened?.Invoke();
    }

    private void Leave()
    {
        Detail = null;
        Page.Turn(0);
    }

    internal void Close()
    {
        Leave();
        Open = false;
        Changed?.Invoke();
    }
}
