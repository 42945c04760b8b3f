using Zq.Net.Wire;

namespace Zq.State.Manor;

public static class ManorPackets
{
    /// <summary>FE:0022</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>E9</summary>
    public static void BuySeed(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:002C</summary>
    public static void SellCrops(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0023</summary>
    public static void SeedInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0024</summary>
    public static void CropInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0025</summary>
    public static void DefaultInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0078</summary>
    public static void ProcureDetail(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>EF</summary>
    public static void SellListProcure(PacketReader r, GameSession s) => throw new NotImplementedException();
}
