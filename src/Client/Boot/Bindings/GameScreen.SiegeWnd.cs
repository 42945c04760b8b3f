using Zq.State.Siege;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireSiege()
    {
        _siegeWnd = new();
        S.Siege.Opened += () =>
        {
            if (S.Siege.InfoOpen) Front("攻城资讯");
            if (S.Siege.CastlesOpen) Front("城堡一览");
            if (S.Siege.FortsOpen) Front("要塞一览");
            if (S.Siege.DominionOpen) Front("领地战");
        };

        _siegeWnd.OnJoin = (castle, attacker, join) =>
        {
            SiegeRequests.Join(S, castle, attacker, join);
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
