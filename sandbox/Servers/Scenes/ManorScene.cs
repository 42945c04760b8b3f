using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.State.Siege;

namespace Zq.Sandbox.Servers;

/// <summary>
/// The castles' manors: seeds to buy, crops to sell, and the lord's plan for the next period, which "//manor-next" begins.
/// </summary>
public sealed class ManorScene
{
    private const int Home = 1, Castles = 9, Fields = 6, FirstCrop = 960;

    /// <summary>One period of a seed or a crop.</summary>
    private readonly record struct Plan(long Amount, long Price, int Reward);

    private sealed class Field
    {
        public required int Seed, Level, Reward1, Reward2;
        public int Crop => Seed + 10;
        public Plan Sale, Purchase, NextSale, NextPurchase;
        public long SeedsLeft, CropsLeft;

        public void Begin() => (Sale, Purchase, SeedsLeft, CropsLeft) = (NextSale, NextPurchase, NextSale.Amount, NextPurchase.Amount);
    }

    private readonly Dictionary<int, Field[]> _manors = Enumerable.Range(1, Castles).ToDictionary(id => id, Sow);

    public static void Register(SceneTable on)
    {
        var scene = new ManorScene();
        (string Text, string Command, Action<Player> Show)[] views =
        [
            ("买种子", "manor-seeds", scene.SellSeeds), ("卖作物", "manor-crops", p => scene.BuyCrops(Harvest(p))),
            ("庄园的种子", "manor-seed-info", scene.SeedInfo), ("庄园收购的作物", "manor-crop-info", scene.CropInfo),
            ("各种作物的行情", "manor-prices", scene.Prices), ("谁在收青麦", "manor-who", scene.WhoBuys),
            ("我有哪些作物", "manor-mine", p => Mine(Harvest(p))),
            ("我是城主：安排种子", "manor-plan-seeds", scene.PlanSeeds), ("我是城主：安排收购", "manor-plan-crops", scene.PlanCrops),
        ];
        foreach (var (text, command, show) in views)
        {
            on.Offer(1045, text, command);
            on.Offer(1016, text, command);
            on.Command(command, (p, _) => show(p));
        }
        on.Command("manor-next", (p, text) => { foreach (var field in scene._manors.Values.SelectMany(fields => fields)) field.Begin(); });
        on.Packet("C5", scene.SellSeeds);
        on.Packet("D0:0002", scene.BuyCrops);
        on.Packet("D0:0003", (p, r) => scene.TakePlan(p, r, crops: false));
        on.Packet("D0:0004", (p, r) => scene.TakePlan(p, r, crops: true));
        on.Entering(p => { if (!p.World.Terse) SendNames(p); });
    }

    private static Field[] Sow(int manor) =>
    [
        .. Enumerable.Range(0, Fields).Select(row =>
        {
            var seed = 950 + row;
            var field = new Field { Seed = seed, Level = 10 + row * 8, Reward1 = 700 + row % 3, Reward2 = 740 + row % 3 };
            field.NextSale = new(2000 - manor * 100, Catalog.Item(seed).Price + manor, 0);
            field.NextPurchase = new((row + manor) % 3 == 0 ? 0 : 1500, Catalog.Item(field.Crop).Price + manor * 2, 1 + row % 2);
            field.Begin();
            return field;
        })
    ];

    /// <summary>Nothing can be sown here, so whoever comes without crops is given some.</summary>
    private static Player Harvest(Player p)
    {
        if (OwnCrops(p).Length > 0) return p;
        for (var row = 0; row < 3; row++) p.Receive(FirstCrop + row, 30 - 10 * row);
        return p;
    }

    private static Item[] OwnCrops(Player p) => [.. p.Me.Items.Where(i => i.Kind.Id is >= FirstCrop and < FirstCrop + Fields)];

    /// <summary>FE:0022  D count, then D manor, S name</summary>
    private static void SendNames(Player p) =>
        p.Send(Packet.ServerEx(0x0022).D(Castles).Each(Enumerable.Range(1, Castles), (w, id) => w.D(id).S(SiegeState.Castle(id))));

    /// <summary>E9  Q money, D manor, H count, then an item record, Q price</summary>
    private void SellSeeds(Player p) => p.Send(Packet.Op(0xE9).Q(p.Me.Money()).D(Home)
        .H(_manors[Home].Length).Each(_manors[Home], (w, f) => w.Item(new Item(0, Catalog.Item(f.Seed)) { Count = f.SeedsLeft }).Q(f.Sale.Price)));

    /// <summary>C5  D manor, D count, then D item id, Q count</summary>
    private void SellSeeds(Player p, PacketReader r)
    {
        if (!_manors.TryGetValue(r.ReadD(), out var fields)) return;
        foreach (var (seed, count) in r.ReadLines())
        {
            if (Array.Find(fields, f => f.Seed == seed) is not { } field || count < 1 || count > field.SeedsLeft) p.Refuse("没有那么多种子。");
            else if (!p.Me.Pay(field.Sale.Price * count)) p.Refuse(Message.NoMoney);
            else
            {
                field.SeedsLeft -= count;
                p.Receive(seed, count);
            }
        }
        if (!p.World.Terse) SellSeeds(p);
    }

    /// <summary>
    /// FE:002C  D manor, D count, then D object id, D crop, D level, rewards, D buying manor, Q left, Q price, C kind of
    /// reward, Q owned. The manor that pays most buys.
    /// </summary>
    private void BuyCrops(Player p)
    {
        var own = OwnCrops(p);
        p.Send(Packet.ServerEx(0x002C).D(Home).D(own.Length).Each(own, (w, item) =>
        {
            var (manor, field) = _manors.Select(m => (m.Key, Field: m.Value.First(f => f.Crop == item.Kind.Id)))
                .OrderByDescending(m => m.Field.CropsLeft > 0 ? m.Field.Purchase.Price : 0).First();
            w.D(item.ObjectId).D(field.Crop).D(field.Level).Rewards(field.Reward1, field.Reward2)
                .D(field.CropsLeft > 0 ? manor : 0).Q(field.CropsLeft).Q(field.Purchase.Price).C(field.Purchase.Reward).Q(item.Count);
        }));
    }

    /// <summary>D0:0002  D count, then D object id, D crop, D manor, Q count. Paid in goods.</summary>
    private void BuyCrops(Player p, PacketReader r)
    {
        r.ReadList(r.ReadD(), 20, r =>
        {
            var (id, crop, manor, count) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadQ());
            if (!_manors.TryGetValue(manor, out var fields) || Array.Find(fields, f => f.Crop == crop) is not { } field) return;
            if (count > field.CropsLeft || p.Me.Find(id)?.Kind.Id != crop || p.Me.TakeOut(id, count) is null) return;
            field.CropsLeft -= count;
            var reward = Catalog.Item(field.Purchase.Reward == 2 ? field.Reward2 : field.Reward1);
            p.Receive(reward.Id, Math.Max(1, field.Purchase.Price * count / reward.Price));
        });
        if (!p.World.Terse) BuyCrops(p);
    }

    /// <summary>FE:0023  C -, D manor, D -, D count, then D seed, Q left, Q at first, Q price, D level, rewards</summary>
    private void SeedInfo(Player p) => p.Send(Packet.ServerEx(0x0023).C(0).D(Home).D(0).D(_manors[Home].Length)
        .Each(_manors[Home], (w, f) => w.D(f.Seed).Q(f.SeedsLeft).Q(f.Sale.Amount).Q(f.Sale.Price).D(f.Level).Rewards(f.Reward1, f.Reward2)));

    /// <summary>FE:0024  the same, with C kind of reward before the level</summary>
    private void CropInfo(Player p) => p.Send(Packet.ServerEx(0x0024).C(0).D(Home).D(0).D(_manors[Home].Length)
        .Each(_manors[Home], (w, f) =>
            w.D(f.Crop).Q(f.CropsLeft).Q(f.Purchase.Amount).Q(f.Purchase.Price).C(f.Purchase.Reward).D(f.Level).Rewards(f.Reward1, f.Reward2)));

    /// <summary>FE:0025  C -, D count, then D crop, D level, D seed's price, D crop's price, rewards</summary>
    private void Prices(Player p) => p.Send(Packet.ServerEx(0x0025).C(0).D(_manors[Home].Length)
        .Each(_manors[Home], (w, f) =>
            w.D(f.Crop).D(f.Level).D((int)Catalog.Item(f.Seed).Price).D((int)Catalog.Item(f.Crop).Price).Rewards(f.Reward1, f.Reward2)));

    /// <summary>FE:0078  D crop, D count, then D manor, Q left, Q price, C kind of reward</summary>
    private void WhoBuys(Player p) => p.Send(Packet.ServerEx(0x0078).D(FirstCrop).D(Castles)
        .Each(_manors, (w, m) => w.D(m.Key).Q(m.Value[0].CropsLeft).Q(m.Value[0].Purchase.Price).C(m.Value[0].Purchase.Reward)));

    /// <summary>EF  Q money, D -, H count, then H -, D object id, D item id, Q count, H -, H -, Q -</summary>
    private static void Mine(Player p)
    {
        var own = OwnCrops(p);
        p.Send(Packet.Op(0xEF).Q(p.Me.Money()).D(0).H(own.Length).Each(own, (w, item) => w.H(0).D(item.ObjectId).D(item.Kind.Id).Q(item.Count).H(0).H(0).Q(0)));
    }

    /// <summary>
    /// FE:0026  D manor, D count, then D seed, D level, rewards, D most, D usual price, D least, D highest, and both periods: Q amount, Q price
    /// </summary>
    private void PlanSeeds(Player p) => p.Send(Packet.ServerEx(0x0026).D(Home).D(_manors[Home].Length).Each(_manors[Home], (w, f) =>
    {
        var usual = (int)Catalog.Item(f.Seed).Price;
        w.D(f.Seed).D(f.Level).Rewards(f.Reward1, f.Reward2).D(5000).D(usual).D(usual / 2).D(usual * 10)
            .Q(f.Sale.Amount).Q(f.Sale.Price).Q(f.NextSale.Amount).Q(f.NextSale.Price);
    }));

    /// <summary>FE:002B  the same for the crops, with C kind of reward after each price</summary>
    private void PlanCrops(Player p) => p.Send(Packet.ServerEx(0x002B).D(Home).D(_manors[Home].Length).Each(_manors[Home], (w, f) =>
    {
        var usual = (int)Catalog.Item(f.Crop).Price;
        w.D(f.Crop).D(f.Level).Rewards(f.Reward1, f.Reward2).D(5000).D(0).D(usual / 2).D(usual * 10)
            .Q(f.Purchase.Amount).Q(f.Purchase.Price).C(f.Purchase.Reward).Q(f.NextPurchase.Amount).Q(f.NextPurchase.Price).C(f.NextPurchase.Reward);
    }));

    /// <summary>D0:0003 seeds, D0:0004 crops: D manor, D count, then D id, Q amount, Q price, for crops C kind of reward</summary>
    private void TakePlan(Player p, PacketReader r, bool crops)
    {
        if (!_manors.TryGetValue(r.ReadD(), out var fields)) return;
        r.ReadList(r.ReadD(), 20, r =>
        {
            var (id, plan) = (r.ReadD(), new Plan(r.ReadQ(), r.ReadQ(), crops ? r.ReadC() : 0));
            if (Array.Find(fields, f => (crops ? f.Crop : f.Seed) == id) is not { } field) return;
            if (crops) field.NextPurchase = plan;
            else field.NextSale = plan;
        });
        p.Tell($"下一期的{(crops ? "收购" : "种子")}安排好了。");
    }
}

internal static class ManorWriter
{
    /// <summary>C 1, D first reward, C 1, D second reward</summary>
    public static PacketWriter Rewards(this PacketWriter w, int first, int second) => w.C(1).D(first).C(1).D(second);
}
