using Zq.Net.Wire;

namespace Zq.State.Items;

public static class GroundItemPackets
{
    /// <summary>05</summary>
    public static void Spawn(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>16</summary>
    public static void Drop(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>17</summary>
    public static void Get(PacketReader r, GameSession s) => throw new NotImplementedException();
}
