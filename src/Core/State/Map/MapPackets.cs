using Zq.Net.Wire;

namespace Zq.State.Map;

public static class MapPackets
{
    /// <summary>F2  game time: D minute of the day, D game days in a real one (may be missing)</summary>
    public static void Time(PacketReader r, GameSession s) => s.Map.SetTime(r.ReadD(), r.Remaining >= 4 ? r.ReadD() : 0);

    /// <summary>73  period of the seven signs: H 256 + period</summary>
    public static void Ssq(PacketReader r, GameSession s) => s.Map.SevenSigns = (r.ReadH() & 0xFFFF) - 256;

    /// <summary>BA  where the party is: D count, then D object id, D x, D y, D z</summary>
    public static void PartyPos(PacketReader r, GameSession s)
    {
        var count = r.ReadD();
        s.Map.PartyPos.Clear();
        for (; count > 0 && r.Remaining >= 16; count--) s.Map.PartyPos[r.ReadD()] = (r.ReadD(), r.ReadD(), r.ReadD());
    }
}
