using Zq.Net.Wire;

namespace Zq.State.Events;

public static class EventExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("E3", MonsterRace);
        s.Bind("FB", SsqStatus);
        s.Bind("FE:000F", MatchMessage);
        s.Bind("FE:007E", PvpRecord);
        s.Bind("FE:007F", PvpScore);
        s.Bind("FE:0089", CcState);
        s.Bind("FE:008A", CcPoints);
        s.Bind("FE:008B", CcRetired);
        s.Bind("FE:0097", Cube);
        s.Bind("FE:0098", CubeState);
        s.Bind("FE:00BC", BrEvent);
        s.Bind("FE:00BD", BrTop);
        s.Bind("FE:008F", Birthday);
        s.Bind("FE:0034", BossRecord);
        s.Bind("FE:00A1", SeedMap);
        s.Bind("FE:0093", Wards);
        s.Bind("FE:0016", Agits);
        s.Bind("FD", AgitDeco);
        s.Bind("FE:00C2", ClientEffect);
    }

    /// <summary>E3</summary>
    public static void MonsterRace(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FB</summary>
    public static void SsqStatus(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:000F</summary>
    public static void MatchMessage(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:007E</summary>
    public static void PvpRecord(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:007F</summary>
    public static void PvpScore(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0089</summary>
    public static void CcState(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:008A</summary>
    public static void CcPoints(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:008B</summary>
    public static void CcRetired(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0097</summary>
    public static void Cube(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0098</summary>
    public static void CubeState(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00BC</summary>
    public static void BrEvent(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00BD</summary>
    public static void BrTop(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:008F</summary>
    public static void Birthday(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0034</summary>
    public static void BossRecord(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00A1</summary>
    public static void SeedMap(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0093</summary>
    public static void Wards(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0016</summary>
    public static void Agits(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FD</summary>
    public static void AgitDeco(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00C2</summary>
    public static void ClientEffect(PacketReader r, GameSession s) => throw new NotImplementedException();
}
