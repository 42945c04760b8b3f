/*
 * Builds both manor windows and ties them to the session. The Opened events bring each to the
 * front by its title, and the callbacks send the requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Manor;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireManor()
    {
        (_manorWnd, _manorSetWnd) = (new(), new());
        S.Manor.Opened += () => Front("庄园");
        S.ManorSetting.Opened += () => Front("庄园设定");

        _manorWnd.ItemName = _manorSetWnd.ItemName = Names.Item;
        _manorSetWnd.ManorName = id => S.Manor.ManorName(id);

        // The window hands over one seed and its count, but the request takes a list, so the pair
        // is wrapped.
        _manorWnd.OnBuySeeds = (seed, count) => ManorRequests.BuySeeds(S, [(seed, count)]);
        _manorWnd.OnSellCrops = (crops, counts) => ManorRequests.SellCrops(S, crops, counts);
        _manorWnd.OnClose = () => ManorRequests.Close(S);
        _manorSetWnd.OnSend = (amounts, prices, rewards) => ManorSettingRequests.Send(S, amounts, prices, rewards);
        _manorSetWnd.OnClose = () => ManorSettingRequests.Close(S);
    }
}
