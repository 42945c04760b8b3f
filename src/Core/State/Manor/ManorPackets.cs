using Zq.Net.Wire;
using Zq.State.Items;
using Zq.State.Siege;

namespace Zq.State.Manor;

public static class ManorPackets
{
    /// <summary>FE:0022  the manors: D count, then D id, S name. Castles are called as everywhere else.</summary>
    public static void List(PacketReader r, GameSession s)
    {
        s.Manor.Manors.Clear();
        r.ReadList(r.ReadD(), 0, r =>
        {
            var (id, name) = (r.ReadD(), r.ReadS());
            s.Manor.Manors[id] = SiegeState.Names.GetValueOrDefault(id) ?? name;
        });
        s.Manor.Raise();
    }

    /// <summary>E9  the seed shop: Q money, D manor, H count, then an item record, Q price</summary>
    public static void BuySeed(PacketReader r, GameSession s)
    {
        (s.Manor.Money, s.Manor.ManorId) = (r.ReadQ(), r.ReadD());
        s.Manor.SeedShop.Clear();
        r.ReadList(s.Manor.SeedShop, r.ReadH(), 0, r => (InventoryState.Read(r), r.ReadQ()));
        s.Manor.Open(1);
    }

    /// <summary>
    /// FE:002C  the player's crops and who buys them: D manor, D count, then D object id, D crop, D level, rewards,
    /// D buying manor, Q left to buy, Q price, C kind of reward, Q owned
    /// </summary>
    public static void SellCrops(PacketReader r, GameSession s)
    {
        s.Manor.ManorId = r.ReadD();
        s.Manor.Sell.Clear();
        r.ReadList(s.Manor.Sell, r.ReadD(), 0, r =>
        {
            var (item, crop, level, rewards, manor) = (r.ReadD(), r.ReadD(), r.ReadD(), Rewards(r), r.ReadD());
            var (left, price, kind, mine) = (r.ReadQ(), r.ReadQ(), r.ReadC(), r.ReadQ());
            return new SellCrop(item, crop, level, rewards.First, rewards.Second, manor, kind, left, price, mine);
        });
        s.Manor.Open(2);
    }

    /// <summary>FE:0023  the manor's seeds: C -, D manor, D -, D count, then D seed, Q left, Q at first, Q price, D level, rewards</summary>
    public static void SeedInfo(PacketReader r, GameSession s)
    {
        Header(r, s);
        s.Manor.Seeds.Clear();
        r.ReadList(s.Manor.Seeds, r.ReadD(), 0, r =>
        {
            var (id, left, start, price, level, rewards) = (r.ReadD(), r.ReadQ(), r.ReadQ(), r.ReadQ(), r.ReadD(), Rewards(r));
            return new SeedRow(id, level, rewards.First, rewards.Second, left, start, price);
        });
        s.Manor.Open(3);
    }

    /// <summary>FE:0024  the crops it buys: the same, with C kind of reward before the level</summary>
    public static void CropInfo(PacketReader r, GameSession s)
    {
        Header(r, s);
        s.Manor.Crops.Clear();
        r.ReadList(s.Manor.Crops, r.ReadD(), 0, r =>
        {
            var (id, left, start, price, kind) = (r.ReadD(), r.ReadQ(), r.ReadQ(), r.ReadQ(), r.ReadC());
            var (level, rewards) = (r.ReadD(), Rewards(r));
            return new CropRow(id, level, rewards.First, rewards.Second, kind, left, start, price);
        });
        s.Manor.Open(4);
    }

    private static void Header(PacketReader r, GameSession s)
    {
        r.Skip(1);
        s.Manor.ManorId = r.ReadD();
        r.Skip(4);
    }

    /// <summary>FE:0025  what all crops are worth: C -, D count, then D crop, D level, D price of the seed, D of the crop, rewards</summary>
    public static void DefaultInfo(PacketReader r, GameSession s)
    {
        r.Skip(1);
        s.Manor.Lines.Clear();
        r.ReadList(s.Manor.Lines, r.ReadD(), 0, r =>
        {
            var (crop, level, seedPrice, cropPrice, rewards) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), Rewards(r));
            return $"{s.ItemName(crop)}　Lv{level}　种子 {seedPrice:N0}　作物 {cropPrice:N0}　奖励：{s.ItemName(rewards.First)}／{s.ItemName(rewards.Second)}";
        });
        s.Manor.Open(5);
    }

    /// <summary>FE:0078  who buys a crop: D crop, D count, then D manor, Q left, Q price, C kind of reward</summary>
    public static void ProcureDetail(PacketReader r, GameSession s)
    {
        var crop = r.ReadD();
        s.Manor.Lines.Clear();
        s.Manor.Lines.Add($"{s.ItemName(crop)} 各庄园收购：");
        r.ReadList(s.Manor.Lines, r.ReadD(), 0, r =>
            $"{s.Manor.ManorName(r.ReadD())}　剩 {r.ReadQ():N0}　价 {r.ReadQ():N0}　奖励 {r.ReadC()}");
        s.Manor.Open(6);
    }

    /// <summary>EF  the crops that the player can hand in: Q money, D -, H count, then H -, D -, D item id, Q count, H x 2 -, Q -</summary>
    public static void SellListProcure(PacketReader r, GameSession s)
    {
        s.Manor.Money = r.ReadQ();
        r.Skip(4);
        s.Manor.Lines.Clear();
        r.ReadList(s.Manor.Lines, r.ReadH(), 0, r =>
        {
            r.Skip(6);
            var line = $"{s.ItemName(r.ReadD())} ×{r.ReadQ():N0}";
            r.Skip(12);
            return line;
        });
        s.Manor.Open(7);
    }

    /// <summary>The two items that a crop can be paid with: C -, D item id, C -, D item id</summary>
    internal static (int First, int Second) Rewards(PacketReader r)
    {
        r.Skip(1);
        var first = r.ReadD();
        r.Skip(1);
        return (first, r.ReadD());
    }
}
