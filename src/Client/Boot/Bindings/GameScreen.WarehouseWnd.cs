/*
 * Builds the warehouse window, which the session's Opened event shows and whose OnSend goes
 * straight to WarehouseRequests.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindWarehouse()
    {
        _whWnd = new();
        S.Warehouse.Opened += () => Show(ref _whWnd.Open, "仓库");

        _whWnd.ItemName = Names.Item;

        _whWnd.OnSend = (deposit, lines) => WarehouseRequests.Send(S, deposit, lines);
    }
}
