using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class AuctionRequests
{
    /// <summary>D0:0039  bids: D auction, Q bid</summary>
    public static void Bid(GameSession s, long bid)
    {
        if (bid > 0) s.Net.Send(Packet.Ex(0x0039).D(s.Auction.Instance).Q(bid).ToArray());
    }

    /// <summary>D0:003A  asks how it stands: D auction</summary>
    public static void Refresh(GameSession s) => s.Net.Send(Packet.Ex(0x003A).D(s.Auction.Instance).ToArray());

    /// <summary>Closes the window; the server need not know.</summary>
    public static void Close(GameSession s)
    {
        (s.Auction.Open, s.Auction.Left) = (false, true);
        s.Auction.Raise();
    }
}
