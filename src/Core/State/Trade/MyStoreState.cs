using Zq.State.Items;
using Zq.State.Objects;

namespace Zq.State.Trade;

public sealed class MyStoreLine
{
    public required InventoryItem Item;
    public long Price;

    /// <summary>What a merchant would take for it.</summary>
    public long RefPrice;

    public long Count;
}

/// <summary>The player's own store while it is being set up.</summary>
public sealed class MyStoreState
{
    /// <summary>It will sell; otherwise it will buy.</summary>
    public bool Selling;

    /// <summary>It will sell everything together or nothing.</summary>
    public bool Package;

    public long Adena;

    /// <summary>What may go into the store, and what it holds.</summary>
    public readonly List<MyStoreLine> Have = [], Listed = [];

    public int Serial;

    /// <summary>A store with something in it was open before: of which type, under which sign, all together or not.</summary>
    public bool WasRunning;

    public int PrevType;
    public string PrevMsg = "";
    public bool PrevPackage;

    public event Action? Opened;

    /// <summary>
    /// Closing the set-up may start the former store again. One of another kind may not come back with this list: it
    /// would offer what the player never offered.
    /// </summary>
    public bool CanResume => WasRunning && Listed.Count > 0
        && (Selling ? PrevType is PlayerObject.SellingStore or PlayerObject.PackageStore : PrevType == PlayerObject.BuyingStore);

    /// <summary>The player sits down to set up the store; what was there before is kept for <see cref="CanResume"/>.</summary>
    internal void RaiseOpened(GameSession s)
    {
        if (s.World.Me is { } me)
        {
            WasRunning = me.StoreBeforeSetup != 0 && Listed.Count > 0;
            (PrevType, PrevMsg, PrevPackage) = (me.StoreBeforeSetup, me.StoreMsg, me.StoreBeforeSetup == PlayerObject.PackageStore);
            me.Sitting = false;
            (me.StoreType, me.StoreBeforeSetup) = (Selling ? 2 : 4, 0);
            s.World.RaiseChanged(me);
        }
        Serial++;
        Opened?.Invoke();
    }
}
