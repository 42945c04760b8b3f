using Zq.Net.Wire;

namespace Zq.State.Quests;

public static class QuestPackets
{
    /// <summary>86  the active quests: H count, then D quest, D condition</summary>
    public static void List(PacketReader r, GameSession s)
    {
        var count = r.ReadH() & 0xFFFF;
        s.Quests.Active.Clear();
        r.ReadList(s.Quests.Active, count, 8, static r => new QuestEntry(r.ReadD(), r.ReadD()));
        s.Quests.RaiseChanged();
    }
}
