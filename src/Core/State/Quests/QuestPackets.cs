using Zq.Net.Wire;

namespace Zq.State.Quests;

public static class QuestPackets
{
    /// <summary>86</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();
}
