/*
 * Builds the siege window, brings it to the front under the title last opened, and turns its
 * choices into requests for castles, forts and territories.
 */
using Zq.State.Siege;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireSiege()
    {
        _siegeWnd = new();
        S.Siege.Opened += () => Front(S.Siege.LastOpened);

        _siegeWnd.OnJoin = (castle, attacker, join) =>
        {
            SiegeRequests.Join(S, castle, attacker, join);
            // Sent after the change, so the list of sides is asked for again once the joining or
            // leaving has gone out.
            SiegeRequests.Sides(S);
        };
        _siegeWnd.OnApprove = (castle, clan, ok) =>
        {
            SiegeRequests.Approve(S, castle, clan, ok);
            SiegeRequests.Sides(S);
        };
        _siegeWnd.OnSetTime = (castle, time) => SiegeRequests.SetTime(S, castle, time);
        _siegeWnd.OnFortMap = fort => SiegeRequests.FortMap(S, fort);
        _siegeWnd.OnJoinDominion = (territory, asClan, join) => SiegeRequests.JoinDominion(S, territory, asClan, join);
    }
}
