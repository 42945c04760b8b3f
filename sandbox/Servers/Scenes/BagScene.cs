using Zq.Net.Wire;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>Things: worn, used, dropped, picked up.</summary>
public static class BagScene
{
    private const int Changed = 2;

    public static void Register(SceneTable on)
    {
        on.Packet("14", (p, r) => p.Send(Packets.Inventory(p.Me, open: true)));
        on.Packet("19", (p, r) => { if (p.Me.Find(r.ReadD()) is { } item) Use(p, item); });
        on.Packet("17", Throw);
        on.Packet("60", (p, r) => p.Me.TakeOut(r.ReadD(), r.ReadQ()));
        on.Packet("2F", (p, r) => { if (p.Me.TakeOut(r.ReadD(), 1) is not null) p.Me.Put(1402, 5); });
        on.Packet("D0:000D", (p, r) => p.Send(Packet.ServerEx(0x000C).D(r.ReadD()).D(r.ReadD())));
        on.Command("give", Give);
    }

    /// <summary>"//give 1002 1": anything that the sample tables name.</summary>
    private static void Give(Player p, string text)
    {
        var words = text.Split(' ');
        if (int.TryParse(words[0], out var id) && Catalog.FindItem(id) is not null) p.Me.Put(id, words.Length > 1 && long.TryParse(words[1], out var count) ? count : 1);
        else p.Tell(string.Join("、", Catalog.Items.Select(i => $"{i.Id} {i.Name}")));
    }

    private static void Use(Player p, Item item)
    {
        var me = p.Me;
        if (item.Kind.Slot >= 0) Wear(p, item);
        else if (item.Kind.Id is 1301 or 1302 && me.TakeOut(item.ObjectId, 1) is not null)
        {
            if (item.Kind.Id == 1301) me.Hp = Math.Min(me.MaxHp, me.Hp + item.Kind.Power);
            else me.Mp = Math.Min(me.MaxMp, me.Mp + item.Kind.Power);
            p.Send(Packets.Status(me));
        }
        else if (item.Kind.Id == 1303 && me.TakeOut(item.ObjectId, 1) is not null) WalkScene.Teleport(p.World, me, Town.X, Town.Y);
        else p.World.Scenes.Run(p, $"use-{item.Kind.Id} {item.ObjectId}"); // scrolls and stones open windows of other scenes
    }

    /// <summary>Puts it on and the one in its place off; two-handed weapons need the other hand too.</summary>
    private static void Wear(Player p, Item item)
    {
        var me = p.Me;
        var on = !item.Worn;
        foreach (var other in me.Items.Where(o => o.Worn && (o.Kind.Slot == item.Kind.Slot || (on && (item.Kind, o.Kind) is ({ TwoHanded: true }, { Slot: 7 }) or ({ Slot: 7 }, { TwoHanded: true })))).ToArray())
        {
            other.Worn = false;
            p.Send(Packets.ItemChange(Changed, other));
        }
        if (on)
        {
            item.Worn = true;
            p.Send(Packets.ItemChange(Changed, item));
        }
        p.Send(Packets.UserInfo(me));
        p.World.Broadcast(me, Packets.CharInfo(me), except: p);
    }

    /// <summary>17  D object id, Q count, D x, D y, D z</summary>
    private static void Throw(Player p, PacketReader r)
    {
        if (p.Me.TakeOut(r.ReadD(), r.ReadQ()) is { } item) Drop(p.World, p.Me, item.Kind.Id, item.Count);
    }

    /// <summary>16  D who dropped it, D object id, D item id, D x, D y, D z, D stackable, Q count</summary>
    public static void Drop(World world, Creature by, int itemId, long count)
    {
        var kind = Catalog.Item(itemId);
        var item = new Item(world.NewId(), kind) { Count = count };
        var (x, y) = ((int)by.X + world.Random.Next(-30, 31), (int)by.Y + world.Random.Next(-30, 31));
        world.Ground[item.ObjectId] = (item, x, y, by.Z);
        world.Announce(Packet.Op(0x16).D(by.ObjectId).D(item.ObjectId).D(itemId).D(x).D(y).D(by.Z).D(kind.Stackable ? 1 : 0).Q(count));
    }

    public static void PickUp(Player p, int id)
    {
        var (_, x, y, _) = p.World.Ground[id];
        p.World.Walk(p.Me, x, y, () =>
        {
            if (!p.World.Ground.Remove(id, out var lying)) return;
            p.World.Announce(Packet.Op(0x17).D(p.Me.ObjectId).D(id).D(x).D(y).D(p.Me.Z));
            p.World.Announce(Packet.Op(0x08).D(id).D(0));
            p.Me.Put(lying.Item.Kind.Id, lying.Item.Count);
        });
    }
}
