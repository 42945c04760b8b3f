using Zq.Net.Wire;

namespace Zq.State.Pets;

public static class PetInventoryRequests
{
    /// <summary>c:95  gives the pet an item: D object id, Q count; nothing for none</summary>
    public static void Give(GameSession s, int id, long count)
    {
        if (count > 0) s.Net.Send(Packet.Op(0x95).D(id).Q(count).ToArray());
    }

    /// <summary>c:2C  takes an item from the pet: D object id, Q count, D 0; nothing for none</summary>
    public static void Take(GameSession s, int id, long count)
    {
        if (count > 0) s.Net.Send(Packet.Op(0x2C).D(id).Q(count).D(0).ToArray());
    }

    /// <summary>c:94  has the pet use or put on an item: D object id</summary>
    public static void Use(GameSession s, int id) => s.Net.Send(Packet.Op(0x94).D(id).ToArray());
}
