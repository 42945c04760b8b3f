using Zq.State.Items;

namespace Zq.State.Trade;

/// <summary>The lot under the hammer and the one after it.</summary>
public sealed class AuctionState : WindowState
{
    public bool Open;

    /// <summary>The player has closed it, and followed no link since.</summary>
    public bool Left;

    /// <summary>Which auction it is; the bids name it.</summary>
    public int Instance;

    /// <summary>The highest so far.</summary>
    public long Bid;

    /// <summary>Seconds, counted from <see cref="At"/>.</summary>
    public int TimeLeft;

    public DateTime At;
    public InventoryItem? Item;

    public InventoryItem? NextItem;

    /// <summary>What the next lot begins with.</summary>
    public long NextBid;

    /// <summary>When it begins, in seconds since 1970 UTC; 0 when that is not known.</summary>
    public int NextStart;
}
