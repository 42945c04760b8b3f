using System.Numerics;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The marks that show a player the way. F1  D 0 sets one or 2 takes all away, D 1, D x, D y, D z</summary>
public static class Radar
{
    public static void Mark(Player p, Vector2 at) => p.Send(Packet.Op(0xF1).D(0).D(1).At(at));

    public static void Clear(Player p) => p.Send(Packet.Op(0xF1).D(2).Zero(16));
}
