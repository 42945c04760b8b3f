using Zq.Net.Wire;

namespace Zq.State.Siege;

public static class SiegeRequests
{
    /// <summary>c:AB  asks for the attackers: D castle</summary>
    public static void Attackers(GameSession s, int castleId) => s.Net.Send(Packet.Op(0xAB).D(castleId).ToArray());

    /// <summary>c:AC  asks for the defenders: D castle</summary>
    public static void Defenders(GameSession s, int castleId) => s.Net.Send(Packet.Op(0xAC).D(castleId).ToArray());

    /// <summary>c:AB, c:AC  asks for both sides of the castle shown</summary>
    public static void Sides(GameSession s)
    {
        Attackers(s, s.Siege.CastleId);
        Defenders(s, s.Siege.CastleId);
    }

    /// <summary>c:AD  registers the own clan, or withdraws it: D castle, D attacks, D registers</summary>
    public static void Join(GameSession s, int castleId, bool attacker, bool join) =>
        s.Net.Send(Packet.Op(0xAD).D(castleId).D(attacker ? 1 : 0).D(join ? 1 : 0).ToArray());

    /// <summary>c:AE  approves or refuses a defender: D castle, D clan, D yes</summary>
    public static void Approve(GameSession s, int castleId, int clanId, bool ok) => s.Net.Send(Packet.Op(0xAE).D(castleId).D(clanId).D(ok ? 1 : 0).ToArray());

    /// <summary>c:AF  chooses the time of the siege: D castle, D time</summary>
    public static void SetTime(GameSession s, int castleId, int time) => s.Net.Send(Packet.Op(0xAF).D(castleId).D(time).ToArray());

    /// <summary>D0:003C  asks for all castles</summary>
    public static void AllCastles(GameSession s) => s.Net.Send(Packet.Ex(0x003C).ToArray());

    /// <summary>D0:003D  asks for all fortresses</summary>
    public static void AllForts(GameSession s) => s.Net.Send(Packet.Ex(0x003D).ToArray());

    /// <summary>D0:003F  asks for the sieges of fortresses</summary>
    public static void FortSiege(GameSession s) => s.Net.Send(Packet.Ex(0x003F).ToArray());

    /// <summary>D0:0048  asks for a fortress' barracks: D fortress</summary>
    public static void FortMap(GameSession s, int fortId) => s.Net.Send(Packet.Ex(0x0048).D(fortId).ToArray());

    /// <summary>D0:0057  registers for the war of the territories, or withdraws: D territory, D as a clan, D registers</summary>
    public static void JoinDominion(GameSession s, int territoryId, bool asClan, bool join) =>
        s.Net.Send(Packet.Ex(0x0057).D(territoryId).D(asClan ? 1 : 0).D(join ? 1 : 0).ToArray());

    /// <summary>D0:0058  asks for the territories</summary>
    public static void DominionInfo(GameSession s) => s.Net.Send(Packet.Ex(0x0058).ToArray());
}
