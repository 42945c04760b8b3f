/*
 * Holds presents for each character until they are collected, whole or in parts. Register ties the
 * merchant's offer to Show, which lists the shelf, and the collecting packet to Collect, which
 * lowers the amount left and hands the items over. Arrive adds a present and sends the same notice
 * that a character with a filled shelf gets on entering.
 */
using System.Runtime.CompilerServices;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Presents that wait at the dimension merchant's until they are collected.</summary>
public static class GiftScene
{
    private const int Merchant = 1018;

    private sealed record Gift(int Number, int Item, string From)
    {
        /// <summary>
        /// What is still to be collected; Collect lowers it and drops the gift at 0.
        /// </summary>
        public long Left;
    }

    private sealed class Shelf
    {
        public readonly List<Gift> Gifts = [new(1, 1060, "说话之岛村庄") { Left = 1 }, new(2, 600, "顾长明") { Left = 30 }, new(3, 584, "秦大娘") { Left = 1 }];
        /// <summary>
        /// The highest number given out so far. It must match the gifts above, so that the next one
        /// becomes 4 and numbers stay unique on the shelf.
        /// </summary>
        public int Last = 3;
    }

    /// <summary>
    /// Weak keys let a shelf go together with its character. GetOrCreateValue builds a missing
    /// shelf with its starting gifts.
    /// </summary>
    private static readonly ConditionalWeakTable<Character, Shelf> Shelves = [];

    public static void Register(SceneTable on)
    {
        on.Offer(Merchant, "有我的东西吗？", "gifts");
        on.Command("gifts", (p, text) => Show(p));
        // Text that is no number, or a number the catalog does not know, falls back to item 1061.
        on.Command("gift", (p, text) => Arrive(p, int.TryParse(text, out var item) && Catalog.FindItem(item) is not null ? item : 1061));
        on.Packet("D0:0052", Collect);
        on.Entering(p => { if (Shelves.GetOrCreateValue(p.Me).Gifts.Count > 0) p.Send(Packet.ServerEx(0x0085)); });
    }

    private static void Arrive(Player p, int item)
    {
        var shelf = Shelves.GetOrCreateValue(p.Me);
        shelf.Gifts.Add(new Gift(++shelf.Last, item, "晨曦") { Left = 1 });
        p.Send(Packet.ServerEx(0x0085));
    }

    /// <summary>FE:0086  D count, then D number, D character, D item id, Q count, D -, S from whom</summary>
    private static void Show(Player p)
    {
        var gifts = Shelves.GetOrCreateValue(p.Me).Gifts;
        p.Send(Packet.ServerEx(0x0086).D(gifts.Count).Each(gifts, (w, gift) => w.D(gift.Number).D(p.Me.ObjectId).D(gift.Item).Q(gift.Left).D(0).S(gift.From)));
    }

    /// <summary>D0:0052  D number, D character, Q count</summary>
    private static void Collect(Player p, PacketReader r)
    {
        var (number, _, count) = (r.ReadD(), r.ReadD(), r.ReadQ());
        var gifts = Shelves.GetOrCreateValue(p.Me).Gifts;
        // Of 30 pieces, taking 10 leaves 20; asking for 31, 0 or a negative count takes nothing.
        if (gifts.Find(g => g.Number == number) is { } gift && count > 0 && count <= gift.Left)
        {
            gift.Left -= count;
            if (gift.Left == 0) gifts.Remove(gift);
            p.Receive(gift.Item, count);
        }
        // Sent after a refused request too, so the client's list matches the shelf again.
        if (!p.World.Terse) Show(p);
    }
}
