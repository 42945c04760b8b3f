/*
 * Joins the community board and the petition window to the session: pages come from the board's
 * state, while clicks and petitions go out as requests.
 */
using Zq.State.Board;
using Zq.State.Npc;

namespace Zq.Boot;

// The community board, and petitions.
public sealed partial class GameScreen
{
    private void BindBoard()
    {
        (_boardWnd, _ptnWnd) = (new(), new());

        // the server opens it
        S.Board.Hidden += _boardWnd.Close;
        S.Board.Opened += () =>
        {
            // The page is handed over before the window comes to the front, so it doesn't rise
            // with the previous one.
            _boardWnd.Show(S.Board.Html, S.Board.Links, S.Board.Serial);
            Front("布告栏");
        };

        // what they send
        _boardWnd.Log = line => S.Log(line);
        _boardWnd.Waits = action => NpcRequests.Waits(S, action);
        _boardWnd.OnAction = (action, unfilled) => NpcRequests.Click(S, action, unfilled);
        _ptnWnd.OnSend = (text, type) => BoardRequests.Petition(S, text, type);
    }
}
