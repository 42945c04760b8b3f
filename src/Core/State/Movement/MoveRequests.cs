using Zq.Net.Wire;

namespace Zq.State.Movement;

/// <summary>The own character moves when the server answers, not before.</summary>
public static class MoveRequests
{
    /// <summary>c:0F  walks to a point from where the own character is; nothing before the own character is known</summary>
    public static void MoveTo(GameSession s, int x, int y, int z)
    {
        if (s.World.Me?.Here is { } me) MoveFrom(s, me.X, me.Y, me.Z, x, y, z);
    }

    /// <summary>c:0F  walks to a point: D x, D y, D z of the end, D x, D y, D z of the start, D 1</summary>
    public static void MoveFrom(GameSession s, int fx, int fy, int fz, int x, int y, int z) =>
        s.Net.Send(Packet.Op(0x0F).D(x).D(y).D(z).D(fx).D(fy).D(fz).D(1).ToArray());

    /// <summary>c:59  tells where the own character is shown: D x, D y, D z, D heading, D 0</summary>
    public static void Validate(GameSession s, int x, int y, int z, int heading) =>
        s.Net.Send(Packet.Op(0x59).D(x).D(y).D(z).D(heading).D(0).ToArray());
}
