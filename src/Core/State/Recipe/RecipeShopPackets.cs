using Zq.Net.Wire;

namespace Zq.State.Recipe;

public static class RecipeShopPackets
{
    /// <summary>DE</summary>
    public static void Manage(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>DF</summary>
    public static void Sell(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>E0</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();
}
