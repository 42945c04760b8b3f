using Zq.Net.Wire;

namespace Zq.State.Quests;

public static class QuestRequests
{
    /// <summary>c:62  asks for the active quests</summary>
    public static void RequestList(GameSession s) => s.Net.Send(Packet.Op(0x62).ToArray());

    /// <summary>c:63  gives a quest up: D quest</summary>
    public static void Abort(GameSession s, int id) => s.Net.Send(Packet.Op(0x63).D(id).ToArray());
}
