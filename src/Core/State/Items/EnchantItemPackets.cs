using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ChooseInventoryItem
{
    /// <summary>7C</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class EnchantResult
{
    /// <summary>87</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ExPutEnchantTargetItemResult
{
    /// <summary>FE:0081</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ExPutEnchantSupportItemResult
{
    /// <summary>FE:0082</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
