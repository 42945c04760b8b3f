using Zq.Net.Wire;

namespace Zq.State.Combat;

public static class CombatRequests
{
    /// <summary>c:01  attacks: D object id, D x, D y, D z, C force</summary>
    public static void Attack(GameSession s, int id, bool force)
    {
        if (s.World.Me?.Here is { } me) s.Net.Send(Packet.Op(0x01).D(id).D(me.X).D(me.Y).D(me.Z).C(force ? 1 : 0).ToArray());
    }

    /// <summary>c:7D  comes back after death: D 0 village, 1 hideout, 2 castle, 3 fortress, 4 siege headquarters, 5 in place</summary>
    public static void RestartPoint(GameSession s, int type) => s.Net.Send(Packet.Op(0x7D).D(type).ToArray());
}
