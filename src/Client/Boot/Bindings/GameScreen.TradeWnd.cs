/*
 * Builds the trade window, gives it names to show and passes the player's answers, additions and
 * confirmations on to TradeRequests.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindTrade()
    {
        _tradeWnd = new();
        S.Deal.Changed += () =>
        {
            // A change that leaves Partner at 0 brings nothing to the front.
            if (S.Deal.Partner != 0) Front("交易");
        };

        _tradeWnd.NameOf = NameOf;
        _tradeWnd.ItemName = Names.Item;

        _tradeWnd.OnAnswer = yes => TradeRequests.Answer(S, yes);
        _tradeWnd.OnAdd = (objectId, count) => TradeRequests.Add(S, objectId, count);
        _tradeWnd.OnConfirm = ok => TradeRequests.Confirm(S, ok);
    }
}
