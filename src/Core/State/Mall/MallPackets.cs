using Zq.Net.Wire;

namespace Zq.State.Mall;

public static class MallPackets
{
    /// <summary>FE:00D5  the player's points: D -, Q points</summary>
    public static void Points(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.Mall.Points = r.ReadQ();
        s.Mall.Raise();
    }

    /// <summary>FE:00D6  what there is: D count, then D product, H category, D price, D flag, D x 2 -, C x 5 -, D x 2 -</summary>
    public static void List(PacketReader r, GameSession s)
    {
        ReadList(r, s, s.Mall.List);
        s.Mall.RaiseOpened();
    }

    /// <summary>FE:00DC  what the player has bought lately: the same</summary>
    public static void RecentList(PacketReader r, GameSession s)
    {
        ReadList(r, s, s.Mall.Recent);
        s.Mall.Raise();
    }

    private static void ReadList(PacketReader r, GameSession s, List<Product> into) => r.Refill(into, r.ReadD(), 0, r =>
    {
        var product = s.Mall.Get(r.ReadD());
        product.Category = r.ReadH();
        product.Price = r.ReadD();
        product.Flag = r.ReadD();
        r.Skip(21);
        return product;
    });

    /// <summary>FE:00D7  details of a product: D product, D price, D parts, then D item id, D count, D weight, D tradable</summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var product = s.Mall.Get(r.ReadD());
        product.Price = r.ReadD();
        var first = true;
        r.ReadList(r.ReadD(), 0, r =>
        {
            var (item, count, weight, tradable) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD() != 0);
            if (first) (product.ItemId, product.ItemCount, product.Weight, product.Tradable) = (item, count, weight, tradable);
            first = false;
        });
        product.HasInfo = true;
        s.Mall.Raise();
    }

    /// <summary>FE:00D8  what came of a purchase: D result; the points are asked for again</summary>
    public static void Bought(PacketReader r, GameSession s)
    {
        s.Mall.LastResult = r.ReadD() switch
        {
            1 => "购买成功",
            -1 => "点数不够",
            -4 => "背包满了",
            -7 or -8 => "已经过了贩卖时间",
            -9 or -11 => "现在的状态不能购买",
            -10 => "商品的物品不对",
            var code => $"商品不对（{code}）",
        };
        s.Mall.Raise();
        MallRequests.Points(s);
    }
}
