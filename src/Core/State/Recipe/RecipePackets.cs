using Zq.Net.Wire;

namespace Zq.State.Recipe;

public static class RecipeBookItemList
{
    /// <summary>DC</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class RecipeItemMakeInfo
{
    /// <summary>DD</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
