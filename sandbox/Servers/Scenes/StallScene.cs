using System.Runtime.CompilerServices;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Stores that players keep where they stand. The keepers of the town fill theirs when the first customer comes.</summary>
public static class StallScene
{
    private const int Sells = 1, SetsUpToSell = 2, Buys = 3, SetsUpToBuy = 4, Makes = 5, SellsAllTogether = 8;

    private sealed class Stall
    {
        public bool Filled;

        /// <summary>By object id.</summary>
        public readonly List<(int Id, long Count, long Price)> Goods = [];

        /// <summary>By item id.</summary>
        public readonly List<(int Id, long Count, long Price)> Wanted = [];
    }

    private static readonly ConditionalWeakTable<Character, Stall> Stalls = [];

    public static void Register(SceneTable on)
    {
        on.Action(30, p => SetUpToSell(p, together: false));
        on.Action(33, p => SetUpToSell(p, together: true));
        on.Action(31, SetUpToBuy);
        on.Command("stall", LookAtOne);
        on.Packet("97", (p, r) => p.Me.Sign = r.ReadS());
        on.Packet("9D", (p, r) => p.Me.Sign = r.ReadS());
        on.Packet("31", OpenToSell);
        on.Packet("9A", OpenToBuy);
        on.Packet("96", (p, r) => Become(p.World, p.Me, 0));
        on.Packet("9C", (p, r) => Become(p.World, p.Me, 0));
        on.Packet("83", Buy);
        on.Packet("9F", Sell);
        on.Entering(p => { if (p.Me.StoreType != 0) Become(p.World, p.Me, 0); });
    }

    /// <summary>Whoever comes up to another player looks at his store.</summary>
    public static void Visit(Player p, Character keeper)
    {
        var stall = Stalls.GetOrCreateValue(keeper);
        if (keeper.Player is null && !stall.Filled) Fill(keeper, stall);
        stall.Goods.RemoveAll(line => !Has(keeper, line.Id, line.Count)); // he may have used some himself
        if (keeper.StoreType is Sells or SellsAllTogether) ShowGoods(p, keeper, stall);
        else if (keeper.StoreType == Buys) ShowWanted(p, keeper, stall);
        else if (keeper.StoreType == Makes) CraftScene.Visit(p, keeper);
    }

    /// <summary>The town's store of that type, from wherever the player stands.</summary>
    private static void LookAtOne(Player p, string text)
    {
        var type = text.Number() ?? Sells;
        if (p.World.Creatures.Values.OfType<Character>().FirstOrDefault(c => c != p.Me && c.StoreType == type) is { } keeper) Visit(p, keeper);
        else p.Tell("//stall 1 出售、3 收购、5 工坊、8 整批");
    }

    private static void Fill(Character keeper, Stall stall)
    {
        stall.Filled = true;
        keeper.Earn(1_000_000);
        var goods = keeper.StoreType == SellsAllTogether
            ? Wares.Of(Grade.D, ItemKind.Robe, ItemKind.Skirt, ItemKind.Mitts, ItemKind.Shoes)
            : Wares.Of(Grade.None, ItemKind.Potion).Take(8);
        foreach (var kind in goods)
        {
            var item = new Item(kind, kind.Stackable ? 40 : 1);
            keeper.Put(item);
            stall.Goods.Add((item.ObjectId, item.Count, kind.Price * 9 / 10));
        }
        foreach (var kind in Wares.Of(Grade.None, ItemKind.Ore, ItemKind.Leather)) stall.Wanted.Add((kind.Id, 200, kind.Price * 8 / 10));
    }

    /// <summary>A1  D keeper, D all together, Q own money, D count, then an item record, Q price, Q merchant's price</summary>
    private static void ShowGoods(Player p, Character keeper, Stall stall) => p.Send(Packet.Op(0xA1)
        .D(keeper.ObjectId).D(keeper.StoreType == SellsAllTogether ? 1 : 0).Q(p.Me.Money())
        .D(stall.Goods.Count).Each(stall.Goods, (w, line) => Offered(w, keeper, line)));

    /// <summary>An item record with the count that is offered, Q price, Q merchant's price</summary>
    private static void Offered(PacketWriter w, Character keeper, (int Id, long Count, long Price) line)
    {
        var item = keeper.Find(line.Id)!;
        w.Item(new Item(item.ObjectId, item.Kind) { Count = line.Count, Enchant = item.Enchant, Augmentation = item.Augmentation })
            .Q(line.Price).Q(ShopScene.HisPrice(item));
    }

    /// <summary>BE  D keeper, Q own money, D count, then an item record, D own object id, Q price, Q merchant's price, Q wanted</summary>
    private static void ShowWanted(Player p, Character keeper, Stall stall) => p.Send(Packet.Op(0xBE)
        .D(keeper.ObjectId).Q(p.Me.Money()).D(stall.Wanted.Count).Each(stall.Wanted, (w, line) =>
        {
            var own = p.Me.Items.Find(i => i.Kind.Id == line.Id && !i.Worn);
            var item = own ?? new Item(0, Catalog.Item(line.Id));
            w.Item(item).D(own?.ObjectId ?? 0).Q(line.Price).Q(ShopScene.HisPrice(item)).Q(line.Count);
        }));

    /// <summary>83  D keeper, D count, then D object id, Q count, Q price</summary>
    private static void Buy(Player p, PacketReader r)
    {
        var keeper = p.World.Creatures.GetValueOrDefault(r.ReadD()) as Character;
        var lines = new List<(int Id, long Count, long Price)>();
        r.ReadList(lines, r.ReadD(), 20, r => (r.ReadD(), r.ReadQ(), r.ReadQ()));
        if (keeper is not { StoreType: Sells or SellsAllTogether } || keeper == p.Me || lines.Count == 0) return;

        var stall = Stalls.GetOrCreateValue(keeper);
        var whole = lines.Count == stall.Goods.Count && lines.All(stall.Goods.Contains);
        if (!Fits(lines, stall.Goods) || (keeper.StoreType == SellsAllTogether && !whole) || lines.Exists(l => !Has(keeper, l.Id, l.Count)))
            p.Refuse("摊上的东西变了，再看看。");
        else if (!p.Me.Pay(Total(lines))) p.Tell(Message.NoMoney);
        else
        {
            keeper.Earn(Total(lines));
            foreach (var (id, count, _) in lines)
            {
                p.TellGot(keeper.Find(id)!.Kind, count);
                p.Me.Put(keeper.TakeOut(id, count)!);
            }
            Settle(p.World, keeper, stall.Goods, lines);
            keeper.Player?.Tell($"{p.Me.Name} 买走了你摊上的东西，收入 {Total(lines):N0} 金币。");
        }
    }

    /// <summary>9F  D keeper, D count, then D object id, D item id, H -, H -, Q count, Q price</summary>
    private static void Sell(Player p, PacketReader r)
    {
        var keeper = p.World.Creatures.GetValueOrDefault(r.ReadD()) as Character;
        var lines = new List<(int Own, (int Id, long Count, long Price) Line)>();
        r.ReadList(lines, r.ReadD(), 28, r =>
        {
            var (own, item, _) = (r.ReadD(), r.ReadD(), r.ReadD());
            return (own, (item, r.ReadQ(), r.ReadQ()));
        });
        if (keeper is not { StoreType: Buys } || keeper == p.Me || lines.Count == 0) return;

        var stall = Stalls.GetOrCreateValue(keeper);
        List<(int Id, long Count, long Price)> sale = [.. lines.Select(l => l.Line)];
        if (!Fits(sale, stall.Wanted) || lines.Exists(l => !Has(p.Me, l.Own, l.Line.Count) || p.Me.Find(l.Own)!.Kind.Id != l.Line.Id)) p.Refuse("他不收这些。");
        else if (!keeper.Pay(Total(sale))) p.Refuse("他的金币不够了。");
        else
        {
            p.Me.Earn(Total(sale));
            foreach (var (own, line) in lines) keeper.Put(p.Me.TakeOut(own, line.Count)!);
            Settle(p.World, keeper, stall.Wanted, sale);
        }
    }

    /// <summary>What the customer has seen may have changed since.</summary>
    private static bool Fits(List<(int Id, long Count, long Price)> lines, List<(int Id, long Count, long Price)> offered) =>
        lines.DistinctBy(l => l.Id).Count() == lines.Count
        && lines.All(l => l.Count > 0 && offered.Exists(o => o.Id == l.Id && o.Price == l.Price && o.Count >= l.Count));

    private static bool Has(Character who, int id, long count) => who.Find(id) is { Worn: false } item && item.Count >= count;

    private static long Total(List<(int Id, long Count, long Price)> lines) => lines.Sum(l => checked(l.Count * l.Price));

    /// <summary>Takes what has changed hands from the list; an empty store closes.</summary>
    private static void Settle(World world, Character keeper, List<(int Id, long Count, long Price)> offered, List<(int Id, long Count, long Price)> lines)
    {
        foreach (var (id, count, price) in lines)
        {
            var index = offered.FindIndex(o => o.Id == id);
            offered[index] = (id, offered[index].Count - count, price);
        }
        offered.RemoveAll(o => o.Count == 0);
        if (offered.Count == 0) Become(world, keeper, 0);
    }

    /// <summary>A0  D own object id, D all together, Q money, D count, then an item record, Q merchant's price; D listed, then the goods</summary>
    private static void SetUpToSell(Player p, bool together)
    {
        var goods = Stalls.GetOrCreateValue(p.Me).Goods;
        goods.RemoveAll(line => !Has(p.Me, line.Id, line.Count));
        var own = p.Me.Items.Where(i => !i.Worn && i.Kind.Class is not (ItemClass.Money or ItemClass.Quest)).ToArray();
        p.Send(Packet.Op(0xA0).D(p.Me.ObjectId).D(together ? 1 : 0).Q(p.Me.Money())
            .D(own.Length).Each(own, (w, item) => w.Item(item).Q(ShopScene.HisPrice(item)))
            .D(goods.Count).Each(goods, (w, line) => Offered(w, p.Me, line)));
        p.Me.StoreType = SetsUpToSell;
    }

    /// <summary>
    /// BD  D own object id, Q money, D count, then an item record, Q merchant's price; D listed, then an item record,
    /// Q price, Q merchant's price, Q count
    /// </summary>
    private static void SetUpToBuy(Player p)
    {
        var wanted = Stalls.GetOrCreateValue(p.Me).Wanted;
        var known = p.Me.Items.Where(i => i.Kind.Class is not (ItemClass.Money or ItemClass.Quest)).DistinctBy(i => i.Kind.Id).ToArray();
        p.Send(Packet.Op(0xBD).D(p.Me.ObjectId).Q(p.Me.Money())
            .D(known.Length).Each(known, (w, item) => w.Item(item).Q(ShopScene.HisPrice(item)))
            .D(wanted.Count)
            .Each(wanted, (w, line) => w.Item(new Item(0, Catalog.Item(line.Id))).Q(line.Price).Q(Catalog.Item(line.Id).Price / 2).Q(line.Count)));
        p.Me.StoreType = SetsUpToBuy;
    }

    /// <summary>31  D all together, D count, then D object id, Q count, Q price</summary>
    private static void OpenToSell(Player p, PacketReader r)
    {
        var goods = Stalls.GetOrCreateValue(p.Me).Goods;
        var together = r.ReadD() != 0;
        r.Refill(goods, r.ReadD(), 20, r => (r.ReadD(), r.ReadQ(), r.ReadQ()));
        goods.RemoveAll(line => line.Price < 0 || line.Count < 1 || !Has(p.Me, line.Id, line.Count)
            || p.Me.Find(line.Id)!.Kind.Class is ItemClass.Money or ItemClass.Quest);
        Become(p.World, p.Me, goods.Count == 0 ? 0 : together ? SellsAllTogether : Sells);
    }

    /// <summary>9A  D count, then D item id, D enchant, Q count, Q price, D x 4 -</summary>
    private static void OpenToBuy(Player p, PacketReader r)
    {
        var wanted = Stalls.GetOrCreateValue(p.Me).Wanted;
        r.Refill(wanted, r.ReadD(), 40, r =>
        {
            var (item, _, count, price) = (r.ReadD(), r.ReadD(), r.ReadQ(), r.ReadQ());
            r.Skip(16);
            return (item, count, price);
        });
        wanted.RemoveAll(line => line.Price < 0 || line.Count < 1 || Catalog.FindItem(line.Id) is null);
        Become(p.World, p.Me, wanted.Count == 0 ? 0 : Buys);
    }

    /// <summary>Opens, changes or closes a store; everybody around sees it.</summary>
    public static void Become(World world, Character keeper, int storeType)
    {
        keeper.StoreType = storeType;
        if (storeType == 0) keeper.Sign = "";
        else world.Halt(keeper);
        keeper.Player?.Send(Packets.UserInfo(keeper));
        world.Broadcast(keeper, Packets.CharInfo(keeper), except: keeper.Player);
        if (storeType != 0) world.Broadcast(keeper, Packets.Sign(keeper));
    }
}
