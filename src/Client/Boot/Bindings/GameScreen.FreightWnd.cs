/*
 * Joins the freight window to the session, from choosing a receiving character to sending the
 * items.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireFreight()
    {
        _freightWnd = new();
        S.Freight.Opened += () => Front("货运");

        _freightWnd.ItemName = Names.Item;

        _freightWnd.OnPick = character => FreightRequests.Pick(S, character);
        // Ids and counts are paired by position; a surplus in the longer list is dropped.
        _freightWnd.OnSend = (to, objectIds, counts) => FreightRequests.Send(S, to, [.. objectIds.Zip(counts)]);
    }
}
