using Zq.Net.Wire;

namespace Zq.State.Mall;

public static class MallRequests
{
    /// <summary>D0:0089  asks for the points</summary>
    public static void Points(GameSession s) => s.Net.Send(Packet.Ex(0x0089).ToArray());

    /// <summary>D0:008A  asks for the products, after the points</summary>
    public static void Open(GameSession s)
    {
        Points(s);
        s.Net.Send(Packet.Ex(0x008A).ToArray());
    }

    /// <summary>D0:008B  asks for the details of a product, once: D product</summary>
    public static void Info(GameSession s, Product? product)
    {
        if (product is not { InfoAsked: false }) return;
        product.InfoAsked = true;
        s.Net.Send(Packet.Ex(0x008B).D(product.Id).ToArray());
    }

    /// <summary>D0:008C  buys: D product, D count</summary>
    public static void Buy(GameSession s, int product, int count) =>
        s.Mall.Purchase.Send(s, Packet.Ex(0x008C).D(product).D(count).ToArray(), "FE:00D8");

    /// <summary>D0:008D  asks for the recent purchases</summary>
    public static void Recent(GameSession s) => s.Net.Send(Packet.Ex(0x008D).ToArray());
}
