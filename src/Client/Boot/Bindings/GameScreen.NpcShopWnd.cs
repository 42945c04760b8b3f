/*
 * Builds the NPC shop and exchange windows and ties both to the session. ShowNpcShop picks the tab
 * before showing the shop, and trades go out with the list id held at that moment.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;
using Zq.UI.Windows;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindNpcShop()
    {
        (_shopWnd, _msWnd) = (new(), new());
        S.Shop.Opened += ShowNpcShop;
        S.Shop.MsOpened += () => Show(ref _msWnd.Open, "兑换");

        _shopWnd.ItemName = _msWnd.ItemName = Names.Item;
        _msWnd.Have = Stock;

        _shopWnd.OnBuy = lines => ShopRequests.Buy(S, S.Shop.ListId, lines);
        _shopWnd.OnSell = lines => ShopRequests.Sell(S, S.Shop.ListId, lines);
        _shopWnd.OnRefund = indexes => ShopRequests.Refund(S, S.Shop.ListId, indexes);
        _msWnd.OnChoose = (list, entry, amount) => ShopRequests.MultiSell(S, list, entry, amount);
    }

    private void ShowNpcShop()
    {
        // With nothing to buy but something to sell, the sell tab comes up. Otherwise only a
        // closed window is set to the buy tab, so an open one keeps the player's tab.
        if (S.Shop is { Buy.Count: 0, Sell.Count: > 0 }) _shopWnd.Tab = NpcShopWnd.SellTab;
        else if (!_shopWnd.Open) _shopWnd.Tab = NpcShopWnd.BuyTab;
        Show(ref _shopWnd.Open, "商店");
    }
}
