using Zq.Net.Wire;

namespace Zq.State.Party;

public static class PartyExtraRequests
{
    /// <summary>D0:0078  the leader asks for another loot mode: D mode</summary>
    public static void ChangeLooting(GameSession s, int type) => s.Net.Send(Packet.Ex(0x0078).D(type).ToArray());

    /// <summary>D0:0079  votes on the loot mode: D yes</summary>
    public static void AnswerLooting(GameSession s, int yes) => s.Net.Send(Packet.Ex(0x0079).D(yes).ToArray());
}
