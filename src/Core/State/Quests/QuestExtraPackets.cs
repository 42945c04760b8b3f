using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Quests;

public static class QuestExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("A7", TutorialMark);
        s.Bind("A8", TutorialEvent);
        s.Bind("A9", TutorialClose);
        s.Bind("FE:0020", QuestInfo);
        s.Bind("FE:0021", MarkedQuest);
        s.Bind("FE:00C5", NpcLog);
        s.Bind("FE:00C6", QuestItems);
        s.Bind("FE:0038", GuideBook);
    }

    /// <summary>A7  a question mark appears: D mark</summary>
    public static void TutorialMark(PacketReader r, GameSession s)
    {
        var mark = r.ReadD();
        if (!s.QuestExtra.TutorialMarks.Contains(mark)) Limits.Add(s.QuestExtra.TutorialMarks, mark, Limits.TutorialMarks, "教学的问号");
        s.QuestExtra.Raise();
    }

    /// <summary>A8  the tutorial wants to hear of an event: D event</summary>
    public static void TutorialEvent(PacketReader r, GameSession s)
    {
        Limits.Add(s.QuestExtra.TutorialEvents, r.ReadD(), Limits.Entries, "教学的事件");
        s.QuestExtra.Raise();
    }

    /// <summary>A9  closes the tutorial's page: no fields</summary>
    public static void TutorialClose(PacketReader r, GameSession s) => s.QuestExtra.RaiseClose();

    /// <summary>FE:0020  opens the window about quests: no fields</summary>
    public static void QuestInfo(PacketReader r, GameSession s) => s.QuestExtra.RaiseInfo();

    /// <summary>FE:0021  the quest to follow: D quest</summary>
    public static void MarkedQuest(PacketReader r, GameSession s)
    {
        s.QuestExtra.MarkedQuest = r.ReadD();
        s.QuestExtra.Raise();
    }

    /// <summary>FE:00C5  a quest's NPCs: D quest, C count, then D template id + 1000000, C -, D count</summary>
    public static void NpcLog(PacketReader r, GameSession s)
    {
        var quest = r.ReadD();
        var log = new List<QuestNpcLog>();
        r.ReadList(log, r.ReadC(), 9, static r =>
        {
            var npc = r.ReadD() - 1000000;
            r.Skip(1);
            return new QuestNpcLog(npc, r.ReadD());
        });
        Limits.Remember(s.QuestExtra.NpcLogs, quest, log, Limits.Quests);
        s.QuestExtra.Raise();
    }

    /// <summary>FE:00C6  the quest items, which the bag holds too: H count, then item records</summary>
    public static void QuestItems(PacketReader r, GameSession s)
    {
        var count = Math.Min(r.ReadH() & 0xFFFF, r.Remaining / InventoryState.RecordSize);
        // An empty list proves nothing: a server that has them in the bag may send it, too.
        if (count > 0) s.Inventory.QuestItemsApart ??= true;
        if (s.Inventory.QuestItemsApart == true || s.QuestExtra.QuestItems.Count > 0)
            foreach (var old in s.Inventory.QuestItems.ToList()) s.Inventory.Items.Remove(old.ObjectId);
        s.QuestExtra.QuestItems.Clear();
        InventoryState.ReadAll(r, count, s.QuestExtra.QuestItems);
        foreach (var item in s.QuestExtra.QuestItems.Values) InventoryState.Store(s.Inventory.Items, item);
        s.Inventory.RaiseChanged();
        s.QuestExtra.Raise();
    }

    /// <summary>FE:0038  opens the guide book: no fields</summary>
    public static void GuideBook(PacketReader r, GameSession s) => s.QuestExtra.RaiseGuide();
}
