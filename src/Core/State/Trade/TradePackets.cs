using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class TradePackets
{
    /// <summary>70</summary>
    public static void Ask(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>14</summary>
    public static void Start(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>1A</summary>
    public static void OwnAdd(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>1B</summary>
    public static void OtherAdd(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>82</summary>
    public static void OtherOk(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>53</summary>
    public static void OwnOk(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>1C</summary>
    public static void Done(PacketReader r, GameSession s) => throw new NotImplementedException();
}
