using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemRequests
{
    /// <summary>c:19  uses an item, puts it on or takes it off: D object id, D 0</summary>
    public static void Use(GameSession s, int id)
    {
        if (s.Inventory.Items.GetValueOrDefault(id) is { IsGear: true }) s.Inventory.Dressing.Await(s, Deed.Bag, id);
        s.Net.Send(Packet.Op(0x19).D(id).D(0).ToArray());
    }

    /// <summary>c:14  asks for the bag</summary>
    public static void RequestList(GameSession s) => s.Net.Send(Packet.Op(0x14).ToArray());
}

/// <summary>Ways to part with an item.</summary>
public static class ItemOpsRequests
{
    /// <summary>The skill without which nothing can be crystallized.</summary>
    public const int CrystallizeSkill = 248;

    /// <summary>c:60  destroys items: D object id, Q count</summary>
    public static void Destroy(GameSession s, int id, long count) => Part(s, id, Packet.Op(0x60).D(id).Q(count));

    /// <summary>c:17  drops items where the player stands: D object id, Q count, D x, D y, D z</summary>
    public static void Drop(GameSession s, int id, long count)
    {
        if (s.World.Me?.Here is { } me) Part(s, id, Packet.Op(0x17).D(id).Q(count).D(me.X).D(me.Y).D(me.Z));
    }

    /// <summary>c:2F  makes crystals of items: D object id, Q count</summary>
    public static void Crystallize(GameSession s, int id, long count) => Part(s, id, Packet.Op(0x2F).D(id).Q(count));

    private static void Part(GameSession s, int id, PacketWriter request) => s.Inventory.Parting.Send(s, request.ToArray(), Deed.Bag, id);
}
