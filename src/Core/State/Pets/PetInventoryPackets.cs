using Zq.Net.Wire;

namespace Zq.State.Pets;

public static class PetInventoryPackets
{
    /// <summary>B3</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>B4</summary>
    public static void Update(PacketReader r, GameSession s) => throw new NotImplementedException();
}
