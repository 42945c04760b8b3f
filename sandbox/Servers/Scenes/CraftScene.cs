using System.Runtime.CompilerServices;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Recipes: learnt from blueprints, made alone, or made for others in a workshop.</summary>
public static class CraftScene
{
    private const int Smith = 1010, Dwarven = 0, Common = 1, SetsUp = 6, Makes = 5;

    private sealed class Crafter
    {
        /// <summary>Everybody knows the first ones.</summary>
        public readonly SortedSet<int> Known = [1, 2, 3, 5, 6, 13];

        public readonly List<(int Recipe, long Price)> Offers = [];
    }

    private static readonly Dictionary<int, Craft> ById = Crafts.All.ToDictionary(craft => craft.Id);
    private static readonly ConditionalWeakTable<Character, Crafter> Crafters = [];

    public static void Register(SceneTable on)
    {
        on.Offer(Smith, "看看我的配方书", "recipes");
        on.Command("recipes", (p, text) => SendBook(p, text == "0" ? Dwarven : Common));
        foreach (var craft in Crafts.All) on.Use(craft.Book, (p, item) => Learn(p, craft, item.ObjectId));
        on.Packet("B5", (p, r) => SendBook(p, r.ReadD()));
        on.Packet("B6", (p, r) => { if (Crafters.GetOrCreateValue(p.Me).Known.Remove(r.ReadD())) SendBook(p, Common); });
        on.Packet("B7", (p, r) => SendRecipe(p, r.ReadD(), done: false));
        on.Packet("B8", (p, r) => { var recipe = r.ReadD(); SendRecipe(p, recipe, Make(p, p.Me, p.Me, recipe)); });

        on.Action(32, SetUp);
        on.Packet("BA", (p, r) => p.Me.Sign = r.ReadS());
        on.Packet("BB", OpenWorkshop);
        on.Packet("BC", (p, r) => StallScene.Become(p.World, p.Me, 0));
        on.Packet("BE", (p, r) => Look(p, r.ReadD(), r.ReadD(), result: -1));
        on.Packet("BF", Order);
        on.Packet("C0", (p, r) => { }); // back to the list, which the client still has
    }

    /// <summary>What strong smiths make stands in the book of the dwarves.</summary>
    private static int BookOf(Craft craft) => craft.Level >= 2 ? Dwarven : Common;

    private static IEnumerable<int> Known(Character who, int book) => Crafters.GetOrCreateValue(who).Known.Where(id => BookOf(ById[id]) == book);

    private static void Learn(Player p, Craft craft, int blueprint)
    {
        if (!Crafters.GetOrCreateValue(p.Me).Known.Add(craft.Id)) p.Tell("这个你已经会了。");
        else if (p.Me.TakeOut(blueprint, 1) is not null) SendBook(p, BookOf(craft));
    }

    /// <summary>DC  D book, D most mana, D count, then D recipe, D place</summary>
    private static void SendBook(Player p, int book)
    {
        var known = Known(p.Me, book).ToArray();
        p.Send(Packet.Op(0xDC).D(book).D(p.Me.MaxMp).D(known.Length).Each(known.Index(), (w, row) => w.D(row.Item).D(row.Index + 1)));
    }

    /// <summary>DD  D recipe, D book, D mana, D most mana, D done</summary>
    private static void SendRecipe(Player p, int recipe, bool done)
    {
        if (ById.TryGetValue(recipe, out var craft)) p.Send(Packet.Op(0xDD).D(recipe).D(BookOf(craft)).D(p.Me.Mp).D(p.Me.MaxMp).D(done ? 1 : 0));
    }

    /// <summary>The customer brings the materials and gets the thing, the crafter gives the mana.</summary>
    private static bool Make(Player p, Character crafter, Character customer, int recipe)
    {
        if (!Crafters.GetOrCreateValue(crafter).Known.Contains(recipe)) return false;
        var craft = ById[recipe];
        if (crafter.Mp < craft.Mp) p.Tell(Message.NoMp);
        else if (!customer.TakeAll(craft.Parts)) p.Tell(Message.NoMaterials);
        else
        {
            crafter.Mp -= craft.Mp;
            p.World.Broadcast(crafter, Packets.Status(crafter));
            if (p.World.Random.Next(100) >= craft.Rate) return false;
            customer.Put(craft.Product, craft.Count);
            return true;
        }
        return false;
    }

    /// <summary>DE  D own object id, D money, D common, D count, then D recipe, D place; D offered, then D recipe, D -, Q price</summary>
    private static void SetUp(Player p)
    {
        var (known, offers) = (Known(p.Me, Dwarven).ToArray(), Crafters.GetOrCreateValue(p.Me).Offers);
        p.Send(Packet.Op(0xDE).D(p.Me.ObjectId).D((int)Math.Min(p.Me.Money(), int.MaxValue)).D(0)
            .D(known.Length).Each(known.Index(), (w, row) => w.D(row.Item).D(row.Index + 1))
            .D(offers.Count).Each(offers, (w, offer) => w.D(offer.Recipe).D(0).Q(offer.Price)));
        p.Me.StoreType = SetsUp;
    }

    /// <summary>BB  D count, then D recipe, Q price</summary>
    private static void OpenWorkshop(Player p, PacketReader r)
    {
        var crafter = Crafters.GetOrCreateValue(p.Me);
        crafter.Offers.Clear();
        crafter.Offers.AddRange(r.ReadLines().Where(line => line.Count >= 0 && crafter.Known.Contains(line.Id)));
        StallScene.Become(p.World, p.Me, crafter.Offers.Count == 0 ? 0 : Makes);
    }

    /// <summary>DF  D crafter, D mana, D most mana, Q own money, D count, then D recipe, D -, Q price</summary>
    public static void Visit(Player p, Character keeper)
    {
        var crafter = Crafters.GetOrCreateValue(keeper);
        if (keeper.Player is null && crafter.Offers.Count == 0)
        {
            keeper.Mp = keeper.MaxMp;
            foreach (var craft in Crafts.All.Where(craft => craft.Level <= 4)) crafter.Known.Add(craft.Id);
            crafter.Offers.AddRange(crafter.Known.Select(id => (id, 150L * ById[id].Level * ById[id].Level)));
        }
        p.Send(Packet.Op(0xDF).D(keeper.ObjectId).D(keeper.Mp).D(keeper.MaxMp).Q(p.Me.Money())
            .D(crafter.Offers.Count).Each(crafter.Offers, (w, offer) => w.D(offer.Recipe).D(0).Q(offer.Price)));
    }

    /// <summary>E0  D crafter, D recipe, D mana, D most mana, D result (-1 none)</summary>
    private static void Look(Player p, int keeper, int recipe, int result)
    {
        if (p.World.Creatures.TryGetValue(keeper, out var crafter)) p.Send(Packet.Op(0xE0).D(keeper).D(recipe).D(crafter.Mp).D(crafter.MaxMp).D(result));
    }

    /// <summary>BF  D crafter, D recipe, Q price</summary>
    private static void Order(Player p, PacketReader r)
    {
        var (id, recipe, price) = (r.ReadD(), r.ReadD(), r.ReadQ());
        if (p.World.Creatures.GetValueOrDefault(id) is not Character { StoreType: Makes } keeper || keeper == p.Me) return;
        if (!Crafters.GetOrCreateValue(keeper).Offers.Contains((recipe, price))) return;
        if (p.Me.Money() < price) p.Tell(Message.NoMoney);
        var done = p.Me.Money() >= price && Make(p, keeper, p.Me, recipe);
        if (done && p.Me.Pay(price)) keeper.Earn(price);
        Look(p, id, recipe, done ? 1 : 0);
    }
}
