using System.Runtime.CompilerServices;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Merchants: their goods, what they take, what they give back.</summary>
public static class ShopScene
{
    private const int MostSold = 12;
    private const long MostAtOnce = 100_000;

    /// <summary>By merchant; his list has the same number.</summary>
    private static readonly Dictionary<int, Ware[]> Goods = new()
    {
        [1002] = [.. Wares.Of(Grade.D, ItemKind.Arrow, ItemKind.Bolt, ItemKind.SoulShot, ItemKind.SpiritShot, ItemKind.Scroll,
            ItemKind.WeaponScroll, ItemKind.ArmorScroll, ItemKind.Book, ItemKind.Ore, ItemKind.Wood, ItemKind.Cloth, ItemKind.Leather, ItemKind.Bone)],
        [1003] = [.. Wares.Of(Grade.C, ItemKind.Sword, ItemKind.GreatSword, ItemKind.Blunt, ItemKind.Staff, ItemKind.Wand,
            ItemKind.Dagger, ItemKind.Bow, ItemKind.Spear, ItemKind.Shield)],
        [1004] = [.. Wares.Of(Grade.D, ItemKind.Plate, ItemKind.PlateLegs, ItemKind.Helmet, ItemKind.Jacket, ItemKind.Trousers,
            ItemKind.Cap, ItemKind.Gloves, ItemKind.Boots, ItemKind.Robe, ItemKind.Skirt)],
        [1005] = [.. Wares.Of(Grade.C, ItemKind.Necklace, ItemKind.Earring, ItemKind.Ring, ItemKind.Belt)],
        [1006] = [.. Wares.Of(Grade.None, ItemKind.Potion, ItemKind.Herb)],
        [1011] = [.. Wares.Of(Grade.None, ItemKind.Dye)],
        [1019] = [.. Wares.Of(Grade.None, ItemKind.ElementStone)],
        [1017] = [.. Wares.Of(Grade.None, ItemKind.PetFood, ItemKind.PetWhistle, ItemKind.PetGear)],
    };

    /// <summary>What each character has sold lately. Its number is the object id: it must hold until the next list, which may not follow.</summary>
    private static readonly ConditionalWeakTable<Character, List<(Item Item, long Price)>> Sold = [];

    public static void Register(SceneTable on)
    {
        foreach (var merchant in Goods.Keys) on.Offer(merchant, "买卖东西", $"shop {merchant}", first: true);
        on.Command("shop", (p, text) => Show(p, int.TryParse(text, out var list) ? list : Goods.Keys.First()));
        on.Command("shadowmall", (p, _) => Show(p, 1006));   // the shortcut bar's carried shop
        on.Packet("40", Buy);
        on.Packet("37", Sell);
        on.Packet("D0:0075", BuyBack);
    }

    /// <summary>FE:00B7  first what he sells, then what he takes and gives back</summary>
    private static void Show(Player p, int list)
    {
        if (!Goods.TryGetValue(list, out var goods)) return;
        p.Send(Packet.ServerEx(0x00B7).D(0).Q(p.Me.Money()).D(list)
            .H(goods.Length).Each(goods, (w, kind) => w.Item(new Item(0, kind) { Count = 0 }).Q(kind.Price)));
        var own = p.Me.Items.Where(i => !i.Worn && HisPrice(i) > 0).ToArray();
        var sold = Sold.GetOrCreateValue(p.Me);
        p.Send(Packet.ServerEx(0x00B7).D(1)
            .H(own.Length).Each(own, (w, item) => w.Item(item).Q(HisPrice(item)))
            .H(sold.Count).Each(sold, (w, row) => w.Item(row.Item).D(row.Item.ObjectId).Q(row.Price)));
    }

    public static long HisPrice(Item item) => item.Kind.Price / 2;

    /// <summary>40  D list, D count, then D item id, Q count</summary>
    private static void Buy(Player p, PacketReader r)
    {
        var list = r.ReadD();
        var lines = r.ReadLines();
        if (!Goods.TryGetValue(list, out var goods) || lines.Exists(l => l.Count is < 1 or > MostAtOnce || goods.All(kind => kind.Id != l.Id))) return;
        if (p.Me.Pay(lines.Sum(l => Catalog.Item(l.Id).Price * l.Count))) lines.ForEach(l => p.Receive(l.Id, l.Count));
        else p.Refuse(Message.NoMoney);
        if (!p.World.Terse) Show(p, list);
    }

    /// <summary>37  D list, D count, then D object id, D item id, Q count</summary>
    private static void Sell(Player p, PacketReader r)
    {
        var list = r.ReadD();
        var sold = Sold.GetOrCreateValue(p.Me);
        r.ReadList(r.ReadD(), 16, r =>
        {
            var (id, _, count) = (r.ReadD(), r.ReadD(), r.ReadQ());
            if (p.Me.Find(id) is not { } own || HisPrice(own) == 0 || p.Me.TakeOut(id, count) is not { } item) return;
            var price = HisPrice(item) * item.Count;
            p.Receive(Catalog.Money, price);
            sold.Add((item, price));
        });
        sold.RemoveRange(0, Math.Max(0, sold.Count - MostSold));
        if (!p.World.Terse) Show(p, list);
    }

    /// <summary>D0:0075  D list, D count, then D index</summary>
    private static void BuyBack(Player p, PacketReader r)
    {
        var list = r.ReadD();
        var sold = Sold.GetOrCreateValue(p.Me);
        r.ReadList(r.ReadD(), 4, r =>
        {
            var index = r.ReadD();
            var row = sold.Find(row => row.Item.ObjectId == index);
            if (row.Item is null || !p.Me.Pay(row.Price)) return;
            sold.Remove(row);
            p.Me.Put(row.Item);
        });
        if (!p.World.Terse) Show(p, list);
    }
}
