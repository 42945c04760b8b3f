/*
 * Offers lists of exchanges and carries out the one a player picks. The lists are built once, and
 * Send writes them out in pages. Choose looks the answer up again in Lists by list and exchange
 * id, so amounts come from the server's table and the client supplies only ids and a number of
 * times.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>One exchange: all the ingredients for all the products.</summary>
public sealed record Exchange(int Id, (int Item, long Count)[] Products, (int Item, long Count)[] Ingredients)
{
    /// <summary>
    /// Decides both the flag sent to the client and how many times Choose allows at once; one
    /// product that does not stack makes it false.
    /// </summary>
    public bool Stackable => Products.All(p => Catalog.Item(p.Item).Stackable);
}

/// <summary>NPCs who take things for things: the smith makes what the recipes say, the dealer turns small gems into large ones.</summary>
public static class ExchangeScene
{
    private const int PageSize = 10;
    private const long MostAtOnce = 5000;

    /// <summary>
    /// The keys travel in the packets as list numbers, and the exchange ids must be unique within a
    /// list, because Choose takes the first match. Gems 745 to 748 each turn six into one of the
    /// next: six 745 and 500 money make one 746.
    /// </summary>
    private static readonly Dictionary<int, Exchange[]> Lists = new()
    {
        [1010] = [.. Crafts.All.Where(craft => craft.Level <= 3).Select(craft => new Exchange(craft.Id, [(craft.Product, craft.Count)], craft.Parts))],
        [1018] =
        [
            .. Enumerable.Range(745, 4).Select(gem => new Exchange(gem, [(gem + 1, 1)], [(gem, 6), (Catalog.Money, 500)])),
            new(749, [(749, 2)], [(745, 6), (746, 5), (747, 5), (748, 10), (Catalog.Money, 2000)]),
        ],
    };

    public static void Register(SceneTable on)
    {
        on.Offer(1010, "我带了材料，帮我打一件", "exchange 1010");
        on.Offer(1018, "兑换宝石", "exchange 1018");
        // Text that is no number, or names no list, opens list 1010, so the lookup in Send finds
        // its key.
        on.Command("exchange", (p, text) => Send(p, int.TryParse(text, out var list) && Lists.ContainsKey(list) ? list : 1010));
        on.Packet("B0", Choose);
    }

    private static void Send(Player p, int list) => Send(p, list, Lists[list]);

    /// <summary>D0  in pages: D list, D page, D last, D most on a page, D count, then the exchanges</summary>
    public static void Send(Player p, int list, Exchange[] exchanges)
    {
        // Pages count from 1 and only the last has its flag set: 23 exchanges go out as 10, 10 and
        // 3. An empty array makes no pages, so nothing is sent.
        var pages = exchanges.Chunk(PageSize).ToArray();
        for (var i = 0; i < pages.Length; i++)
            p.Send(Packet.Op(0xD0).D(list).D(i + 1).D(i == pages.Length - 1 ? 1 : 0).D(PageSize).D(pages[i].Length).Each(pages[i], Write));
    }

    /// <summary>
    /// Both counts are written ahead of both arrays, and the order and padding have to stay as the
    /// client reads them.
    /// </summary>
    private static void Write(PacketWriter w, Exchange exchange) => w
        .D(exchange.Id).C(exchange.Stackable ? 1 : 0).Zero(26).H(exchange.Products.Length).H(exchange.Ingredients.Length)
        .Each(exchange.Products, (w, part) =>
            w.D(part.Item).D(Catalog.Item(part.Item).BodyPart).H((int)Catalog.Item(part.Item).Class).Q(part.Count).H(0).Zero(24))
        .Each(exchange.Ingredients, (w, part) => w.D(part.Item).H((int)Catalog.Item(part.Item).Class).Q(part.Count).H(0).Zero(24));

    /// <summary>B0  D list, D exchange, Q times</summary>
    private static void Choose(Player p, PacketReader r)
    {
        var (list, id, times) = (r.ReadD(), r.ReadD(), r.ReadQ());
        if (!Lists.TryGetValue(list, out var exchanges) || Array.Find(exchanges, e => e.Id == id) is not { } chosen) return;
        // Zero and negative times are dropped, since they would turn the costs round. Products
        // that do not stack are made one at a time.
        if (times < 1 || times > (chosen.Stackable ? MostAtOnce : 1)) return;
        // Ingredients go in a single call with their amounts multiplied, and products follow only
        // if it succeeds. Three times exchange 745 takes 18 gems and 1500 money for three 746.
        if (!p.Me.TakeAll([.. chosen.Ingredients.Select(part => (part.Item, part.Count * times))])) p.Refuse(Message.NoMaterials);
        else foreach (var (item, count) in chosen.Products) p.Receive(item, count * times);
        if (p.World.Contrary) Send(p, list);
    }
}
