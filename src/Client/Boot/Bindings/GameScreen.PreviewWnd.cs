/*
 * Builds the window for trying on items, brings it to the front on opening, and sends the choice
 * and the closing.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WirePreview()
    {
        _previewWnd = new();
        S.Preview.Opened += () => Front("试穿");

        _previewWnd.ItemName = Names.Item;

        _previewWnd.OnTry = items => PreviewRequests.Try(S, items);
        _previewWnd.OnClose = () => PreviewRequests.Close(S);
    }
}
