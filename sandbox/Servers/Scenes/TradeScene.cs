/*
 * Runs an exchange of items between two characters, from the question to the handover. A question
 * waits in _asked until it is answered; Begin then seats both sides at one shared Table, which
 * _tables holds under each of them. Add lays items down, Confirm passes on a player's word, and
 * Agree moves the goods once both have agreed. End clears both seats after success, refusal or
 * departure alike. Characters without a player act through delayed calls, which check the state
 * again because it may have changed meanwhile.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Trade face to face, between players or with one of the town's figures, who always has something to give.</summary>
public sealed class TradeScene
{
    /// <summary>
    /// Offers hold object ids and counts, not items: the goods stay in their owner's bag until the
    /// handover, and one id may stand in a list several times.
    /// </summary>
    private sealed class Table(Character first, Character second)
    {
        public readonly Dictionary<Character, List<(int Id, long Count)>> Offers = new() { [first] = [], [second] = [] };
        public readonly HashSet<Character> Agreed = [];
        public Character Other(Character who) => who == first ? second : first;
    }

    /// <summary>
    /// Both partners are keys to the same Table object, so entries are added and removed in pairs.
    /// </summary>
    private readonly Dictionary<Character, Table> _tables = [];

    /// <summary>Who has been asked, and by whom.</summary>
    private readonly Dictionary<Character, Character> _asked = [];

    public static void Register(SceneTable on)
    {
        var scene = new TradeScene();
        on.Packet("1A", (p, r) => scene.Ask(p, p.World.Creatures.GetValueOrDefault(r.ReadD()) as Character));
        on.Packet("55", (p, r) => scene.Answer(p, yes: r.ReadD() != 0));
        on.Packet("1B", scene.Add);
        on.Packet("1C", (p, r) => scene.Confirm(p, ok: r.ReadD() != 0));
        on.Command("trade", (p, text) => scene.BeAsked(p, p.World.FindCharacter(text) ?? p.Companion()));
        on.Offer(SceneTable.Townsfolk, "换点东西吗？", "trade");
        on.Leaving(p => scene.End(p.Me));
    }

    private void Ask(Player p, Character? other)
    {
        if (other is null || other == p.Me) return;
        if (_tables.ContainsKey(other) || other.StoreType != 0) p.Tell($"{other.Name} 正忙着。");
        else if (other.Player is { } player)
        {
            // Keyed by the one who is asked, so a newer question takes the place of an older one.
            _asked[other] = p.Me;
            player.Send(Packet.Op(0x70).D(p.Me.ObjectId));
        }
        else p.World.After(800, () => Begin(p.World, p.Me, other));
    }

    private void BeAsked(Player p, Character? figure)
    {
        if (figure is not { Player: null } || _tables.ContainsKey(p.Me)) return;
        _asked[p.Me] = figure;
        p.Send(Packet.Op(0x70).D(figure.ObjectId));
    }

    private void Answer(Player p, bool yes)
    {
        // Taking the entry out lets a question be answered once; an answer without a question does
        // nothing.
        if (!_asked.Remove(p.Me, out var asker)) return;
        if (yes) Begin(p.World, asker, p.Me);
        else asker.Player?.Tell($"{p.Me.Name} 现在不想交易。");
    }

    /// <summary>14  D partner, H count, then item records of what may be offered</summary>
    private void Begin(World world, Character first, Character second)
    {
        if (_tables.ContainsKey(first) || _tables.ContainsKey(second) || !world.Creatures.ContainsKey(first.ObjectId)
            || !world.Creatures.ContainsKey(second.ObjectId)) return;
        var table = _tables[first] = _tables[second] = new Table(first, second);
        foreach (var (who, other) in new[] { (first, second), (second, first) })
        {
            var own = who.Items.Where(item => item.MayGo).ToArray();
            who.Player?.Send(Packet.Op(0x14).D(other.ObjectId).H(own.Length).Each(own, (w, item) => w.Item(item)));
            if (who.Player is null) world.After(1500, () => OfferGift(table, who));
        }
    }

    private void OfferGift(Table table, Character figure)
    {
        // Compares the table itself, since within the 1.5 seconds this trade may have ended and
        // another begun.
        if (_tables.GetValueOrDefault(figure) != table) return;
        var gift = new Item(Catalog.Item(600), 3);
        figure.Put(gift);
        // Lay comes before Agree, because laying anything down clears the agreements. The item is
        // looked up in the bag so that the offer carries the object id found there.
        Lay(table, figure, figure.Items.Find(i => i.Kind == gift.Kind)!, 3);
        Agree(table, figure);
    }

    /// <summary>1B  D partner, D object id, Q count</summary>
    private void Add(Player p, PacketReader r)
    {
        var (_, id, count) = (r.ReadD(), r.ReadD(), r.ReadQ());
        if (!_tables.TryGetValue(p.Me, out var table) || p.Me.Find(id) is not { } item || !item.MayGo) return;
        // Parts already offered count against the stack: of 10 with 4 and 3 laid down, at most 3
        // more are accepted.
        if (count < 1 || count > item.Count - table.Offers[p.Me].Where(o => o.Id == id).Sum(o => o.Count)) return;
        Lay(table, p.Me, item, count);
    }

    /// <summary>1A own, 1B the partner's: H count, then H -, D object id, D item id, Q count, H class, H -, D body part, H enchant, 26 bytes -</summary>
    private static void Lay(Table table, Character who, Item item, long count)
    {
        table.Offers[who].Add((item.ObjectId, count));
        // A changed offer voids both agreements, so each side has to agree again to what now lies
        // there.
        table.Agreed.Clear();
        who.Player?.Send(Added(0x1A));
        table.Other(who).Player?.Send(Added(0x1B));

        PacketWriter Added(int key) => Packet.Op(key).H(1).H(0).D(item.ObjectId).D(item.Kind.Id).Q(count)
            .H((int)item.Kind.Class).H(0).D(item.Kind.BodyPart).H(item.Enchant).Zero(26);
    }

    private void Confirm(Player p, bool ok)
    {
        if (!_tables.TryGetValue(p.Me, out var table)) return;
        var other = table.Other(p.Me);
        if (!ok || !p.World.Creatures.ContainsKey(other.ObjectId))
        {
            End(p.Me);
            return;
        }
        Agree(table, p.Me);
        // The figure agrees a second later, and only if the player's agreement still stands;
        // anything laid down meanwhile has cleared it.
        if (other.Player is null) p.World.After(1000, () => { if (table.Agreed.Contains(p.Me)) Agree(table, other); });
    }

    /// <summary>53 tells that the own word counts, 82 that the partner agrees.</summary>
    private void Agree(Table table, Character who)
    {
        if (_tables.GetValueOrDefault(who) != table || !table.Agreed.Add(who)) return;
        who.Player?.Send(Packet.Op(0x53));
        table.Other(who).Player?.Send(Packet.Op(0x82));
        if (table.Agreed.Count < 2) return;

        // Something may have been used up or put on in the meantime: then nothing changes hands.
        var offers = table.Offers
            .SelectMany(side => side.Value.GroupBy(o => o.Id).Select(o => (From: side.Key, Id: o.Key, Count: o.Sum(part => part.Count)))).ToArray();
        // Offers were summed per object id, so 4 and 3 of one stack are tested as 7. The tests all
        // finish before anything is taken, and ToArray completes the taking on both sides before
        // the first Put.
        if (offers.All(o => o.From.Find(o.Id) is { Worn: false } item && item.Count >= o.Count))
            foreach (var (from, item) in offers.Select(o => (o.From, o.From.TakeOut(o.Id, o.Count)!)).ToArray())
            {
                table.Other(from).Player?.TellGot(item.Kind, item.Count);
                table.Other(from).Put(item);
            }
        End(who);
    }

    /// <summary>1C  the trade is over</summary>
    private void End(Character who)
    {
        // Done before the table is looked up, since someone who leaves may have a question open
        // but no table.
        _asked.Remove(who);
        if (!_tables.Remove(who, out var table)) return;
        _tables.Remove(table.Other(who));
        who.Player?.Send(Packet.Op(0x1C));
        table.Other(who).Player?.Send(Packet.Op(0x1C));
    }
}
