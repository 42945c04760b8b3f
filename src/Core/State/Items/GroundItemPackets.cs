using Zq.Net.Wire;

namespace Zq.State.Items;

public static class GroundItemPackets
{
    /// <summary>05  an item lies there: D object id, D item id, D x, D y, D z, D stackable, Q count</summary>
    public static void Spawn(PacketReader r, GameSession s) => s.Ground.Add(Read(r, dropper: 0));

    /// <summary>16  a creature drops an item: D dropper, then the same</summary>
    public static void Drop(PacketReader r, GameSession s) => s.Ground.Add(Read(r, dropper: r.ReadD()));

    /// <summary>17  an item is picked up: D picker, D object id</summary>
    public static void Get(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.Ground.Remove(r.ReadD());
    }

    private static GroundItem Read(PacketReader r, int dropper) => new()
    {
        DropperId = dropper,
        ObjectId = r.ReadD(),
        ItemId = r.ReadD(),
        X = r.ReadD(),
        Y = r.ReadD(),
        Z = r.ReadD(),
        Stackable = r.ReadD() != 0,
        Count = r.ReadQ(),
    };
}
