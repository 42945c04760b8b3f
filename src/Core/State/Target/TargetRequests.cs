using Zq.Net.Wire;

namespace Zq.State.Target;

public static class TargetRequests
{
    /// <summary>c:1F  selects or, when it is the target already, uses an object: D object id, D x, D y, D z, C shift</summary>
    public static void Select(GameSession s, int id, bool shift)
    {
        if (s.World.Me?.Here is not { } me) return;
        s.Target.Ask(id, isThing: s.Ground.All.ContainsKey(id) || s.WorldExtra.Doors.ContainsKey(id) || s.WorldExtra.Statics.ContainsKey(id));
        s.Net.Send(Packet.Op(0x1F).D(id).D(me.X).D(me.Y).D(me.Z).C(shift ? 1 : 0).ToArray());
    }

    /// <summary>c:48  lets the target go: H 0</summary>
    public static void Cancel(GameSession s)
    {
        s.Target.Ask(0);
        s.Net.Send(Packet.Op(0x48).H(0).ToArray());
    }
}
