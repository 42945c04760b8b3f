using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

public static class AuctionPackets
{
    private const int NextLotSize = 8 + 4 + InventoryState.RecordSize;

    /// <summary>
    /// FE:0068  the lots: C bring the window up even if the player has closed it, D auction, Q highest bid, D seconds left, an item record;
    /// where there is a next one Q first bid, D begin, an item record
    /// </summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var auction = s.Auction;
        var show = r.ReadC() != 0;
        auction.Instance = r.ReadD();
        auction.Bid = r.ReadQ();
        auction.TimeLeft = r.ReadD();
        auction.At = Clock.UtcNow;
        auction.Item = InventoryState.Read(r);
        (auction.NextBid, auction.NextStart, auction.NextItem) =
            r.Remaining >= NextLotSize ? (r.ReadQ(), r.ReadD(), InventoryState.Read(r)) : (0, 0, null);

        var wasOpen = auction.Open;
        auction.Open |= show || !auction.Left;
        auction.Raise();
        if (auction.Open && (show || !wasOpen)) auction.RaiseOpened();
    }
}
