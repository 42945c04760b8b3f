using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemList
{
    /// <summary>11</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class InventoryUpdate
{
    /// <summary>21</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
