using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class FreightRequests
{
    /// <summary>c:A7  chooses who shall get it: D character</summary>
    public static void Pick(GameSession s, int character) => s.Net.Send(Packet.Op(0xA7).D(character).ToArray());

    /// <summary>c:A8  sends items and closes the window: D character, D count, then D object id, Q count</summary>
    public static void Send(GameSession s, int to, IReadOnlyCollection<(int ObjectId, long Count)> lines)
    {
        if (lines.Count == 0) return;
        s.Net.Send(Packet.Op(0xA8).D(to).D(lines.Count).Each(lines, (w, l) => w.D(l.ObjectId).Q(l.Count)).ToArray());
        s.Freight.Open = false;
        s.Freight.Raise();
    }
}
