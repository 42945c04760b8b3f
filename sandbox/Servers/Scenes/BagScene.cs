using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Things: worn, used, dropped, picked up.</summary>
public static class BagScene
{
    private const int Changed = 2, ShieldSlot = 7, LootMs = 90_000;

    /// <summary>The slots for what is worn more than once, by the first of them: ornaments, earrings, rings, bracelets, talismans.</summary>
    private static readonly Dictionary<int, int[]> Twins = new()
    {
        [2] = [2, 3], [8] = [8, 9], [13] = [13, 14], [16] = [16, 15], [17] = [17, 18, 19, 20, 21, 22],
    };

    public static void Register(SceneTable on)
    {
        on.Packet("14", (p, r) => p.Send(Packets.Inventory(p.Me, open: true)));
        on.Packet("19", (p, r) => { if (p.Me.Find(r.ReadD()) is { } item) Use(p, item); });
        on.Packet("17", (p, r) => { if (Part(p, r.ReadD(), r.ReadQ()) is { } item) Drop(p.World, p.Me, item, new(r.ReadD(), r.ReadD())); });
        on.Packet("60", (p, r) => { if (Part(p, r.ReadD(), r.ReadQ()) is { } item) p.Tell(Message.Gone, item.Kind); });
        on.Command("give", Give);
    }

    /// <summary>"//give 1002 1": anything that the sample tables name.</summary>
    private static void Give(Player p, string text)
    {
        if (text.Pick(Items.All, row => row.Id, row => row.Name) is { } row) p.Receive(row.Id, Math.Max(1, text.Number(1) ?? 1));
        else TalkScene.Page(p, 0, "//give 编号或名字 数量", [.. Catalog.Items.Select(kind => ($"{kind.Id} {kind.Name}", $"give {kind.Id}"))], "得到物品");
    }

    private static void Use(Player p, Item item)
    {
        if (item.Kind.Slot < 0)
        {
            if (p.Me.Dead || !p.World.Scenes.Use(p, item)) p.Refuse(Message.CannotUse);
            return;
        }
        Wear(p, item, !item.Worn);
        if (item is { Worn: true, Enchant: > 0 }) p.Tell(Message.PutOnEnchanted, item.Enchant, item.Kind);
        else p.Tell(item.Worn ? Message.PutOn : Message.TookOff, item.Kind);
    }

    /// <summary>Puts it on and what is in its way off, or takes it off.</summary>
    public static void Wear(Player p, Item item, bool on)
    {
        var me = p.Me;
        if (item.Worn == on) return;
        if (on)
        {
            item.Slot = Twins.GetValueOrDefault(item.Kind.Slot, []).FirstOrDefault(slot => me.Worn(slot) is null, item.Kind.Slot);
            foreach (var other in me.Items.Where(other => other.Worn && Clash(item, other)))
            {
                other.Worn = false;
                p.Send(Packets.ItemChange(Changed, other));
            }
        }
        item.Worn = on;
        p.Send(Packets.ItemChange(Changed, item));
        p.World.Show(me);
    }

    /// <summary>Two-handed weapons need the other hand too.</summary>
    private static bool Clash(Item a, Item b) => a.Slot == b.Slot || (a.Kind.TwoHanded && b.Slot == ShieldSlot) || (b.Kind.TwoHanded && a.Slot == ShieldSlot);

    /// <summary>Takes something out of the bag, and before that off the body.</summary>
    public static Item? Part(Player p, int objectId, long count)
    {
        if (p.Me.Find(objectId) is { } item && count == 1) Wear(p, item, on: false);
        return p.Me.TakeOut(objectId, count);
    }

    /// <summary>16  D who dropped it, D object id, D item id, D x, D y, D z, D stackable, Q count</summary>
    public static void Drop(World world, Creature by, Item item, Vector2 near)
    {
        var at = Ways.Reach(near, near + 25 * Ways.Direction(world.Random.NextSingle() * MathF.Tau));
        var (x, y, z) = ((int)at.X, (int)at.Y, Ways.HeightAt(at.X, at.Y));
        world.Ground[item.ObjectId] = (item, x, y, z);
        world.Announce(Packet.Op(0x16).D(by.ObjectId).D(item.ObjectId).D(item.Kind.Id).D(x).D(y).D(z).D(item.Kind.Stackable ? 1 : 0).Q(item.Count));
        if (by is NpcCreature) world.After(LootMs, () => Decay(world, item.ObjectId, (x, y)));
    }

    /// <summary>Loot that nobody wants goes, or a hunting ground is soon paved with it. Not what was picked up and laid down elsewhere.</summary>
    private static void Decay(World world, int id, (int X, int Y) at)
    {
        if (!world.Ground.TryGetValue(id, out var lying)) return;
        var (_, x, y, _) = lying;
        if ((x, y) != at) return;
        world.Ground.Remove(id);
        world.Announce(Packet.Op(0x08).D(id).D(0));
    }

    public static void PickUp(Player p, int id)
    {
        if (!WalkScene.SetOut(p)) return;
        var (_, x, y, _) = p.World.Ground[id];
        p.World.GoTo(p.Me, new(x, y), () =>
        {
            if (Math.Abs(p.Me.X - x) + Math.Abs(p.Me.Y - y) > 100) p.Refuse(Message.CannotSee);
            else if (Lift(p.World, p.Me, id) is { } item)
            {
                p.TellGot(item.Kind, item.Count);
                p.Me.Put(item);
            }
        });
    }

    /// <summary>17  D who picks it up, D object id, D x, D y, D z; none when somebody else was quicker</summary>
    public static Item? Lift(World world, Creature who, int id)
    {
        if (!world.Ground.Remove(id, out var lying)) return null;
        world.Announce(Packet.Op(0x17).D(who.ObjectId).D(id).At(who));
        world.Announce(Packet.Op(0x08).D(id).D(0));
        return lying.Item;
    }
}
