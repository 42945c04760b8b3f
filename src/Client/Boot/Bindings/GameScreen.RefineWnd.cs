/*
 * Builds the refining window, which handles both refining and its cancelling. Items put in, the
 * two confirmations and the two ways of closing each have a request of their own.
 */
using Zq.Data.Zqtext;
using Zq.State.Refine;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindRefine()
    {
        _refWnd = new();
        // The title is read when the event fires, so the latest opening decides what comes to the
        // front.
        S.Refine.Opened += () => Front(S.Refine.LastOpened);

        _refWnd.ItemName = Names.Item;

        _refWnd.OnPutTarget = objectId => RefineRequests.PutTarget(S, objectId);
        _refWnd.OnPutRefiner = objectId => RefineRequests.PutRefiner(S, objectId);
        _refWnd.OnRefine = () => RefineRequests.Refine(S);
        _refWnd.OnCloseMake = () => RefineRequests.CloseMake(S);
        _refWnd.OnPutCancel = objectId => RefineRequests.PutCancelItem(S, objectId);
        _refWnd.OnCancelRefine = () => RefineRequests.CancelRefine(S);
        _refWnd.OnCloseCancel = () => RefineRequests.CloseCancel(S);
    }
}
