using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The dyer draws the dyes of the bag on a character, and washes them off.</summary>
public static class DyeScene
{
    private const int Dyer = 1011, Places = 3, Needed = 10, Returned = 5, Fee = 2000;

    public static void Register(SceneTable on)
    {
        on.Use(ItemKind.Dye, (p, item) => OfferDyes(p));
        on.Command("dye", Demonstrate);
        on.Command("undye", (p, text) => OfferRemoval(p));
        on.Offer(Dyer, "给我画一道纹", "dye");
        on.Offer(Dyer, "把纹洗掉", "undye");
        on.Packet("C4", (p, r) => { if (Find(r.ReadD()) is { } dye) Describe(p, dye, remove: false); });
        on.Packet("71", (p, r) => { if (Find(r.ReadD()) is { } dye) Describe(p, dye, remove: true); });
        on.Packet("6F", (p, r) => { if (Find(r.ReadD()) is { } dye) Draw(p, dye); });
        on.Packet("72", (p, r) => { if (Find(r.ReadD()) is { } dye) Wash(p, dye); });
        on.Entering(SendWorn);
    }

    private static Dye? Find(int symbol) => Dyes.All.ElementAtOrDefault(symbol - 1);

    private static void Demonstrate(Player p, string text)
    {
        foreach (var dye in Dyes.All.Where(dye => dye.Symbol % 8 == 1)) p.Me.Put(dye.Item, Needed - p.Me.CountOf(dye.Item));
        OfferDyes(p);
    }

    /// <summary>EE  Q money, D free places, D count, then D symbol, D item id, Q dyes, Q fee, D allowed</summary>
    private static void OfferDyes(Player p)
    {
        var held = Dyes.All.Where(dye => p.Me.CountOf(dye.Item) > 0).ToArray();
        p.Send(Packet.Op(0xEE).Q(p.Me.Money()).D(Places - p.Me.Dyes.Count).D(held.Length)
            .Each(held, (w, dye) => w.D(dye.Symbol).D(dye.Item).Q(Needed).Q(Fee).D(1)));
    }

    /// <summary>E6  Q money, D 0, D count, then D symbol, D item id, D dyes, D 0, D fee, D 0, D allowed</summary>
    private static void OfferRemoval(Player p) => p.Send(Packet.Op(0xE6).Q(p.Me.Money()).D(0).D(p.Me.Dyes.Count)
        .Each(p.Me.Dyes, (w, dye) => w.D(dye.Symbol).D(dye.Item).D(Returned).D(0).D(Fee).D(0).D(1)));

    /// <summary>E4, to remove E7  D symbol, D item id, Q dyes, Q fee, D allowed, Q money, then for each ability D now, C afterwards</summary>
    private static void Describe(Player p, Dye dye, bool remove) =>
        p.Send(Packet.Op(remove ? 0xE7 : 0xE4).D(dye.Symbol).D(dye.Item).Q(remove ? Returned : Needed).Q(Fee).D(1).Q(p.Me.Money())
            .Each(Enumerable.Range(0, 6), (w, ability) => w.D(p.Me.Ability(ability)).C(p.Me.Ability(ability) + dye.BonusOf(ability) * (remove ? -1 : 1))));

    private static void Draw(Player p, Dye dye)
    {
        if (p.Me.Dyes.Count == Places) p.Tell(Message.NoDyePlace);
        else if (!p.Me.TakeAll([(dye.Item, Needed), (Catalog.Money, Fee)])) p.Tell(p.Me.Money() < Fee ? Message.NoMoney : Message.NoMaterials);
        else
        {
            p.Me.Dyes.Add(dye);
            Changed(p, Message.Dyed);
        }
    }

    private static void Wash(Player p, Dye dye)
    {
        if (!p.Me.Dyes.Contains(dye)) return;
        if (!p.Me.Pay(Fee))
        {
            p.Tell(Message.NoMoney);
            return;
        }
        p.Me.Dyes.Remove(dye);
        p.Receive(dye.Item, Returned);
        Changed(p, Message.DyeRemoved);
    }

    private static void Changed(Player p, Message how)
    {
        p.Tell(how);
        SendWorn(p);
        p.World.Show(p.Me);
    }

    /// <summary>E5  C x 6 what they add, D places, D count, then D symbol, D 1</summary>
    private static void SendWorn(Player p) => p.Send(Packet.Op(0xE5).Each(Enumerable.Range(0, 6), (w, ability) => w.C(p.Me.DyeBonus(ability)))
        .D(Places).D(p.Me.Dyes.Count).Each(p.Me.Dyes, (w, dye) => w.D(dye.Symbol).D(1)));
}
