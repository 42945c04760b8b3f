using Zq.Net.Wire;

namespace Zq.State.Siege;

public static class SiegePackets
{
    /// <summary>C9</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>CA</summary>
    public static void Attackers(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>CB</summary>
    public static void Defenders(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0014</summary>
    public static void Castles(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0015</summary>
    public static void Forts(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0017</summary>
    public static void FortSiege(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:007D</summary>
    public static void FortMap(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0090</summary>
    public static void Dominion(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00A3</summary>
    public static void WarStart(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00A4</summary>
    public static void WarEnd(PacketReader r, GameSession s) => throw new NotImplementedException();
}
