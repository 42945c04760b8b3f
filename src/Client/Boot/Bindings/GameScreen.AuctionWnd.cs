/*
 * Joins the auction window to the session, which raises it when an auction opens and takes its
 * requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireAuction()
    {
        _auctionWnd = new();
        S.Auction.Opened += () => Front("物品拍卖");

        _auctionWnd.ItemName = Names.Item;

        _auctionWnd.OnBid = bid =>
        {
            // The bid must go before the refresh that asks for its outcome.
            AuctionRequests.Bid(S, bid);
            AuctionRequests.Refresh(S);
        };
        _auctionWnd.OnRefresh = () => AuctionRequests.Refresh(S);
        _auctionWnd.OnClose = () => AuctionRequests.Close(S);
    }
}
