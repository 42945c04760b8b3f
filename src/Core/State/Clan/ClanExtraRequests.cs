using Zq.Net.Wire;

namespace Zq.State.Clan;

public static class ClanExtraRequests
{
    /// <summary>c:67  asks for a clan's crest: D id</summary>
    public static void PledgeCrest(GameSession s, int crestId) => s.Net.Send(Packet.Op(0x67).D(crestId).ToArray());

    /// <summary>c:92  asks for an alliance's crest: D id</summary>
    public static void AllyCrest(GameSession s, int crestId) => s.Net.Send(Packet.Op(0x92).D(crestId).ToArray());

    /// <summary>D0:0010  asks for a clan's large crest: D id</summary>
    public static void LargeCrest(GameSession s, int crestId) => s.Net.Send(Packet.Ex(0x0010).D(crestId).ToArray());

    /// <summary>c:2E  asks for the alliance</summary>
    public static void AllyInfo(GameSession s) => s.Net.Send(Packet.Op(0x2E).ToArray());

    /// <summary>c:65  asks for a clan's name: D clan</summary>
    public static void PledgeInfo(GameSession s, int clanId) => s.Net.Send(Packet.Op(0x65).D(clanId).ToArray());

    /// <summary>c:03  declares war: S clan</summary>
    public static void StartWar(GameSession s, string clan) => ClanRequests.StartWar(s, clan);

    /// <summary>c:05  ends a war: S clan</summary>
    public static void StopWar(GameSession s, string clan) => ClanRequests.StopWar(s, clan);

    /// <summary>c:07  surrenders: S clan</summary>
    public static void SurrenderWar(GameSession s, string clan) => s.Net.Send(Packet.Op(0x07).S(clan).ToArray());
}
