using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class TradeRequests
{
    /// <summary>c:1A  asks a player to trade: D object id</summary>
    public static void Request(GameSession s, int id) => s.Net.Send(Packet.Op(0x1A).D(id).ToArray());

    /// <summary>c:55  answers whoever asks: D yes</summary>
    public static void Answer(GameSession s, bool yes)
    {
        s.Deal.AskFrom = 0;
        s.Deal.Raise();
        s.Net.Send(Packet.Op(0x55).D(yes ? 1 : 0).ToArray());
    }

    /// <summary>c:1B  puts items on the table: D partner, D object id, Q count</summary>
    public static void Add(GameSession s, int id, long count) =>
        s.Deal.Adding.Send(s, Packet.Op(0x1B).D(s.Deal.Partner).D(id).Q(count).ToArray(), "1A 14 " + Deed.Refusal, id);

    /// <summary>c:1C  confirms or gives the trade up: D ok</summary>
    public static void Confirm(GameSession s, bool ok) => s.Net.Send(Packet.Op(0x1C).D(ok ? 1 : 0).ToArray());
}
