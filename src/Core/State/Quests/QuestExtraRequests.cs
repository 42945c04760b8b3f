using Zq.Net.Wire;

namespace Zq.State.Quests;

public static class QuestExtraRequests
{
    /// <summary>c:87  clicks a question mark, which is then gone: D mark</summary>
    public static void TutorialMarkClicked(GameSession s, int mark)
    {
        s.Net.Send(Packet.Op(0x87).D(mark).ToArray());
        s.QuestExtra.TutorialMarks.Remove(mark);
        s.QuestExtra.Raise();
    }

    /// <summary>c:88  something that the tutorial waits for has happened: D event</summary>
    public static void TutorialClientEvent(GameSession s, int id) => s.Net.Send(Packet.Op(0x88).D(id).ToArray());
}
