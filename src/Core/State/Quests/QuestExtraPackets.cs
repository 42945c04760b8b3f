using Zq.Net.Wire;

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

    /// <summary>A7</summary>
    public static void TutorialMark(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>A8</summary>
    public static void TutorialEvent(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>A9</summary>
    public static void TutorialClose(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0020</summary>
    public static void QuestInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0021</summary>
    public static void MarkedQuest(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00C5</summary>
    public static void NpcLog(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00C6</summary>
    public static void QuestItems(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0038</summary>
    public static void GuideBook(PacketReader r, GameSession s) => throw new NotImplementedException();
}
