using Zq.Net.Wire;

namespace Zq.State.Attribute;

public static class AttributePackets
{
    /// <summary>FE:0062</summary>
    public static void Choose(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0061</summary>
    public static void EnchantResult(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0074</summary>
    public static void RemoveWindow(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0075</summary>
    public static void RemoveResult(PacketReader r, GameSession s) => throw new NotImplementedException();
}
