/*
 * Builds a new shop window and ties it to the session: the Opened event shows it, and its
 * callbacks send the requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Mall;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindMall()
    {
        _mallWnd = new();
        S.Mall.Opened += () => Show(ref _mallWnd.Open, "商城");

        _mallWnd.ItemName = Names.Item;

        _mallWnd.NeedInfo = product => MallRequests.Info(S, product);
        _mallWnd.OnBuy = (product, count) => MallRequests.Buy(S, product, count);
        _mallWnd.OnRecent = () => MallRequests.Recent(S);
    }
}
