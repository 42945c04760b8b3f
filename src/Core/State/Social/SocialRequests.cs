using Zq.Net.Wire;

namespace Zq.State.Social;

public static class SocialRequests
{
    /// <summary>D0:007A  answers who wants to do something together: D social action, D yes, D object id of who asked</summary>
    public static void AnswerCouple(GameSession s, int social, int yes, int from) => s.Net.Send(Packet.Ex(0x007A).D(social).D(yes).D(from).ToArray());

    /// <summary>D0:001B  challenges a player: S name, D between parties</summary>
    public static void Duel(GameSession s, string name, int party) => s.Net.Send(Packet.Ex(0x001B).S(name).D(party).ToArray());

    /// <summary>D0:001C  answers a challenge: D between parties, D 0, D yes</summary>
    public static void AnswerDuel(GameSession s, int party, int yes) => s.Net.Send(Packet.Ex(0x001C).D(party).D(0).D(yes).ToArray());

    /// <summary>D0:0045  gives a duel up</summary>
    public static void Surrender(GameSession s) => s.Net.Send(Packet.Ex(0x0045).ToArray());

    /// <summary>c:8C  invites a clan into the alliance: D object id of its leader</summary>
    public static void InviteAlly(GameSession s, int objId) => s.Net.Send(Packet.Op(0x8C).D(objId).ToArray());

    /// <summary>c:8D  answers an invitation into an alliance: D yes</summary>
    public static void AnswerAlly(GameSession s, int yes) => s.Net.Send(Packet.Op(0x8D).D(yes).ToArray());

    /// <summary>D0:000C  makes a member the party's leader: S name</summary>
    public static void ChangeLeader(GameSession s, string name) => s.Net.Send(Packet.Ex(0x000C).S(name).ToArray());

    /// <summary>D0:007E  recommends a player: D object id</summary>
    public static void Recommend(GameSession s, int objId) => s.Net.Send(Packet.Ex(0x007E).D(objId).ToArray());
}
