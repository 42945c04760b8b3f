/*
 * Builds the window for collecting items, brings it to the front on opening, and sends withdrawals
 * and the closing as requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Premium;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindPremium()
    {
        _premWnd = new();
        S.Premium.Opened += () => Front("领取道具");

        _premWnd.ItemName = Names.Item;

        _premWnd.OnWithdraw = (item, count) => PremiumRequests.Withdraw(S, item, count);
        _premWnd.OnClose = () => PremiumRequests.Close(S);
    }
}
