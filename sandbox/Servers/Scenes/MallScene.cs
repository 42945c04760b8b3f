using System.Runtime.CompilerServices;
using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.State.Mall;

namespace Zq.Sandbox.Servers;

/// <summary>The item mall with its own money. "//mall-lists" sends the same goods the way servers without a mall do.</summary>
public static class MallScene
{
    private const int Done = 1, TooPoor = -1, BagFull = -4, NoSuchThing = -10;
    private const int BagSize = 100;

    /// <summary>By the category of the window, from 1.</summary>
    private static readonly ItemKind[][] Categories =
    [
        [ItemKind.Sword, ItemKind.Bow, ItemKind.Staff, ItemKind.Rapier], [ItemKind.Plate, ItemKind.Jacket, ItemKind.Robe, ItemKind.Cloak],
        [ItemKind.HairOrnament], [ItemKind.Ore, ItemKind.Cloth, ItemKind.Leather],
        [ItemKind.Potion, ItemKind.Scroll], [ItemKind.Book], [ItemKind.WeaponScroll, ItemKind.ArmorScroll, ItemKind.LifeStone],
        [ItemKind.Crystal, ItemKind.Gem],
    ];

    /// <summary>A product has the number of its item, after 5,000,000.</summary>
    private static readonly Dictionary<int, (int Category, Ware Item, int Count, int Price)> Products =
        Categories.SelectMany((kinds, index) => Wares.Of(Grade.B, kinds).Select(item => (Category: index + 1, Item: item, Count: item.Stackable ? 10 : 1)))
            .ToDictionary(row => 5_000_000 + row.Item.Id, row => (row.Category, row.Item, row.Count, (int)(row.Item.Price * row.Count / 100) + 1));

    private sealed class Account
    {
        public long Points = 3000;
        public readonly List<int> Recent = [];
    }

    private static readonly ConditionalWeakTable<Character, Account> Accounts = [];

    public static void Register(SceneTable on)
    {
        on.Packet("D0:0089", (p, r) => p.Send(Packet.ServerEx(0x00D5).D(0).Q(Accounts.GetOrCreateValue(p.Me).Points)));
        on.Packet("D0:008A", (p, r) => SendList(p, 0x00D6, Products.Keys));
        on.Packet("D0:008D", (p, r) => SendList(p, 0x00DC, Accounts.GetOrCreateValue(p.Me).Recent));
        on.Packet("D0:008B", SendDetails);
        on.Packet("D0:008C", (p, r) =>
        {
            p.Send(Packet.ServerEx(0x00D8).D(Buy(p.Me, r.ReadD(), r.ReadD())));
            if (p.World.Contrary) SendList(p, 0x00D6, Products.Keys);
        });
        on.Command("mall-lists", (p, text) => SendExchangeLists(p));
    }

    /// <summary>D count, then D product, H category, D price, D flag, and when it is sold: D from, D to, C x 5, D left, D most</summary>
    private static void SendList(Player p, int key, IReadOnlyCollection<int> products) => p.Send(Packet.ServerEx(key)
        .D(products.Count).Each(products, (w, id) => w.D(id).H(Products[id].Category).D(Products[id].Price).D(0).Zero(21)));

    /// <summary>FE:00D7  D product, D price, D parts, then D item id, D count, D weight, D tradable</summary>
    private static void SendDetails(Player p, PacketReader r)
    {
        var id = r.ReadD();
        if (Products.TryGetValue(id, out var product))
            p.Send(Packet.ServerEx(0x00D7).D(id).D(product.Price).D(1).D(product.Item.Id).D(product.Count).D(120).D(1));
    }

    private static int Buy(Character me, int id, int count)
    {
        var account = Accounts.GetOrCreateValue(me);
        if (!Products.TryGetValue(id, out var product) || count is < 1 or > 99) return NoSuchThing;
        if (account.Points < (long)product.Price * count) return TooPoor;
        if (me.Items.Count >= BagSize) return BagFull;
        account.Points -= (long)product.Price * count;
        account.Recent.Remove(id);
        account.Recent.Insert(0, id);
        me.Put(product.Item.Id, (long)product.Count * count);
        return Done;
    }

    private static void SendExchangeLists(Player p)
    {
        foreach (var category in Products.GroupBy(row => row.Value.Category))
            ExchangeScene.Send(p, MallState.ExFirst + category.Key - 1, [.. category.Select(row => AsExchange(row.Key))]);
        ExchangeScene.Send(p, MallState.ExRecent, [.. Accounts.GetOrCreateValue(p.Me).Recent.Select(AsExchange)]);
    }

    private static Exchange AsExchange(int id) => new(id, [(Products[id].Item.Id, Products[id].Count)], [(Catalog.Money, Products[id].Price)]);
}
