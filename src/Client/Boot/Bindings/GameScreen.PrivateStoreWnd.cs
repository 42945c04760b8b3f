/*
 * Builds the window for another player's stall and fills in its owner before showing it; trades go
 * to the store id held at that moment.
 */
using Zq.Data.Zqtext;
using Zq.State.Objects;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindPrivateStore()
    {
        _psWnd = new();
        S.Store.Opened += () =>
        {
            _psWnd.StoreName = NameOf(S.Store.StoreId);
            // An owner who isn't among the known objects as a player gives false.
            _psWnd.ForCoins = S.World.All.GetValueOrDefault(S.Store.StoreId) is PlayerObject owner && CoinStore(owner);
            Show(ref _psWnd.Open, "摊位");
        };

        _psWnd.ItemName = Names.Item;
        _psWnd.HaveCount = S.Inventory.Loose;

        _psWnd.OnBuy = lines => StoreRequests.Buy(S, S.Store.StoreId, lines);
        _psWnd.OnSell = lines => StoreRequests.Sell(S, S.Store.StoreId, lines);
    }
}
