using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class MyStoreRequests
{
    /// <summary>
    /// Opens the store, first its sign, then its list.
    /// To sell c:97 S sign; c:31 D all together, D count, then D object id, Q count, Q price.
    /// To buy c:9D S sign; c:9A D count, then D item id, D 0, Q count, Q price, D x 4 0.
    /// </summary>
    public static void Start(GameSession s, bool selling, bool package, string? message, IReadOnlyCollection<MyStoreLine> lines)
    {
        s.Net.Send(Packet.Op(selling ? 0x97 : 0x9D).S(message).ToArray());
        s.Net.Send(selling
            ? Packet.Op(0x31).D(package ? 1 : 0).D(lines.Count).Each(lines, (w, l) => w.D(l.Item.ObjectId).Q(l.Count).Q(l.Price)).ToArray()
            : Packet.Op(0x9A).D(lines.Count).Each(lines, (w, l) => w.D(l.Item.ItemId).D(0).Q(l.Count).Q(l.Price).Zero(16)).ToArray());
    }

    /// <summary>c:96, to buy c:9C  gives the store up</summary>
    public static void Quit(GameSession s, bool selling) => s.Net.Send(Packet.Op(selling ? 0x96 : 0x9C).ToArray());
}
