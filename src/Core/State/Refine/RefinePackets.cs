using Zq.Net.Wire;

namespace Zq.State.Refine;

public static class RefinePackets
{
    /// <summary>FE:0051</summary>
    public static void ShowMake(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0052</summary>
    public static void ShowCancel(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0053</summary>
    public static void PutItem(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0054</summary>
    public static void PutRefiner(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0055</summary>
    public static void PutGem(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0056</summary>
    public static void Result(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0057</summary>
    public static void PutCancelItem(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0058</summary>
    public static void CancelResult(PacketReader r, GameSession s) => throw new NotImplementedException();
}
