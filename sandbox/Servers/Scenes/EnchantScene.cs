/*
 * Runs the enchanting window and the breaking of gear into crystals. Opening a scroll stores it in
 * _open under its player, PutTarget and PutSupport check what is laid beside it, and Enchant
 * settles the result. Those three answer from the _open entry, so Open has to come first; the
 * entry stays after an attempt, until the window is closed or the player leaves. Crystallize needs
 * no entry and shares only CrystalsOf with the enchanting.
 */
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Scrolls enchant gear, or break it into crystals; crystals can be had without a scroll too.</summary>
public sealed class EnchantScene
{
    private const int Smith = 1010, WeaponScroll = 1304, ArmorScroll = 660, Support = 1305, FirstCrystal = 740, Spare = 111;
    private const int Succeeded = 0, Crystals = 1, Cancelled = 2, BackToZero = 3, Vanished = 4, Unchanged = 5;
    private const int SafeUpTo = 3;

    /// <summary>The scroll that a player's window is open for, and what helps it.</summary>
    private readonly Dictionary<Player, (Item Scroll, Item? Support)> _open = [];

    public static void Register(SceneTable on)
    {
        var scene = new EnchantScene();
        on.Use(ItemKind.WeaponScroll, scene.Open);
        on.Use(ItemKind.ArmorScroll, scene.Open);
        on.Packet("D0:004C", (p, r) => scene.PutTarget(p, r.ReadD()));
        on.Packet("D0:004D", (p, r) => scene.PutSupport(p, r.ReadD()));
        on.Packet("5F", (p, r) => scene.Enchant(p, r.ReadD()));
        on.Packet("D0:004E", (p, r) => scene._open.Remove(p));
        on.Leaving(p => scene._open.Remove(p));
        on.Command("enchant", scene.Demonstrate);
        on.Offer(Smith, "淬炼武器", "enchant");
        on.Offer(Smith, "淬炼防具", "enchant armor");

        on.Packet("2F", (p, r) => Crystallize(p, r.ReadD()));
        on.Command("crystal", GiveSpare);
        on.Offer(Smith, "教我碎解装备", "crystal");
    }

    /// <summary>
    /// The text picks the scroll: "armor" gives 660, a number from 650 to 669 gives that very item,
    /// and anything else, such as "700" or nothing, falls back to 1304.
    /// </summary>
    private void Demonstrate(Player p, string text)
    {
        p.Me.Provide(Support, 5);
        Open(p, p.Me.Provide(text == "armor" ? ArmorScroll : text.Number() is >= 650 and <= 669 and var id ? id : WeaponScroll, 10));
    }

    /// <summary>7C  D item id of the scroll</summary>
    private void Open(Player p, Item scroll)
    {
        // Replaces whatever was open before, so a support chosen for an earlier scroll is not
        // carried over.
        _open[p] = (scroll, null);
        p.Send(Packet.Op(0x7C).D(scroll.Kind.Id));
    }

    /// <summary>
    /// Gives the item only if the player has a window open, still holds its scroll, and the item
    /// can be worn. Weapon scrolls take weapons alone, and the others take wearable things that are
    /// not weapons. Both PutTarget and Enchant ask here, because the bag may change between the two
    /// packets.
    /// </summary>
    private Item? Target(Player p, int id) =>
        _open.TryGetValue(p, out var open) && p.Me.Items.Contains(open.Scroll) && p.Me.Find(id) is { Kind.Slot: >= 0 } item
        && (item.Kind.Class == ItemClass.Weapon) == (open.Scroll.Kind.Row.Kind == ItemKind.WeaponScroll) ? item : null;

    /// <summary>FE:0081  D object id, 0 for a refusal</summary>
    private void PutTarget(Player p, int id)
    {
        var fits = Target(p, id) is not null;
        // A newly accepted target drops the support, which therefore has to be put in after the
        // target.
        if (fits) _open[p] = (_open[p].Scroll, null);
        else p.Tell(Message.CannotUse);
        p.Send(Packet.ServerEx(0x0081).D(fits ? id : 0));
    }

    /// <summary>FE:0082  D object id, 0 for a refusal</summary>
    private void PutSupport(Player p, int id)
    {
        var support = _open.ContainsKey(p) && p.Me.Find(id) is { Kind.Id: Support or 754 } item ? item : null;
        // A refused support leaves an earlier accepted one in place, although the reply carries 0.
        if (support is not null) _open[p] = (_open[p].Scroll, support);
        p.Send(Packet.ServerEx(0x0082).D(support?.ObjectId ?? 0));
    }

    /// <summary>87  D result, D item id of the crystals, Q how many</summary>
    private void Enchant(Player p, int id)
    {
        if (Target(p, id) is not { } item)
        {
            p.Send(Packet.Op(0x87).D(Cancelled).D(0).Q(0));
            return;
        }
        var (scroll, support) = _open[p];
        // The support counts for one attempt only, while the scroll stays, so the rest of its
        // stack can be used without opening it again.
        _open[p] = (scroll, null);
        p.Me.UseUp(scroll);
        // Below +3 it succeeds without a roll. From +3 on, Next(3) gives 0, 1 or 2, and only 0
        // fails, which is one time in three. The support is spent below either way, not just when
        // it saves the item.
        var result = item.Enchant < SafeUpTo || p.World.Random.Next(3) > 0 ? Succeeded : Failure(item, scroll, support is not null);
        if (support is not null) p.Me.UseUp(support);
        Apply(p, item, result);
        // Works after Apply has parted with the item, since a broken item's object keeps its kind
        // and enchant value. Results other than Crystals leave both numbers 0, so nothing is
        // received and the packet carries zeros.
        var (crystal, count) = result == Crystals ? CrystalsOf(item) : default;
        if (count > 0) p.Receive(crystal, count);
        p.Send(Packet.Op(0x87).D(result).D(crystal).Q(count));
    }

    /// <summary>
    /// The order decides: a support saves the item whatever the scroll, then a scroll whose name
    /// begins with 祥云 resets it to 0. Only after these does the grade matter, as items without one
    /// leave no crystals.
    /// </summary>
    private static int Failure(Item item, Item scroll, bool supported) =>
        supported ? Unchanged : scroll.Kind.Name.StartsWith("祥云") ? BackToZero : item.Kind.Row.Grade == Grade.None ? Vanished : Crystals;

    /// <summary>
    /// Unchanged has no case here, so the player learns of it from the 87 packet alone.
    /// </summary>
    private static void Apply(Player p, Item item, int result)
    {
        switch (result)
        {
            case Succeeded:
                item.Enchant = Math.Min(item.Enchant + 1, Item.HighestEnchant);
                p.Tell(Message.Enchanted, item.Kind, item.Enchant);
                p.Show(item);
                break;
            case BackToZero:
                item.Enchant = 0;
                p.Tell(Message.EnchantReset, item.Kind);
                p.Show(item);
                break;
            case Crystals or Vanished:
                BagScene.Part(p, item.ObjectId, 1);
                p.Tell(Message.EnchantBroke, item.Kind);
                break;
        }
    }

    /// <summary>
    /// Grade values 0 and 1 both give item 740, and each higher value gives the next id. The count
    /// grows with the enchant: +0 yields 20 and +5 yields 70.
    /// </summary>
    private static (int Id, int Count) CrystalsOf(Item item) => (FirstCrystal + Math.Max(0, (int)item.Kind.Row.Grade - 1), 20 + item.Enchant * 10);

    private static void Crystallize(Player p, int id)
    {
        // The slot is checked before Part, so that a thing that cannot be worn is refused without
        // being taken away.
        if (p.Me.Find(id) is not { Kind.Slot: >= 0 } || BagScene.Part(p, id, 1) is not { } item)
        {
            p.Refuse(Message.CannotUse);
            return;
        }
        var (crystal, count) = CrystalsOf(item);
        p.Me.Put(crystal, count);
        p.Tell(Message.Crystallized, item.Kind, Catalog.Item(crystal), count);
    }

    private static void GiveSpare(Player p, string text)
    {
        p.Receive(Spare, 1);
        p.Tell("在道具清单里点它一下，再按下面的「结晶化」。");
        p.Send(Packets.Inventory(p.Me, open: true));
    }
}
