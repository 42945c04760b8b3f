using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class WarehouseRequests
{
    /// <summary>c:3B puts in, c:3C takes out: D count, then D object id, Q count</summary>
    public static void Send(GameSession s, bool deposit, IReadOnlyCollection<(int ObjectId, long Count)> lines) =>
        s.Net.Send(Packet.Op(deposit ? 0x3B : 0x3C).D(lines.Count).Each(lines, (w, l) => w.D(l.ObjectId).Q(l.Count)).ToArray());
}
