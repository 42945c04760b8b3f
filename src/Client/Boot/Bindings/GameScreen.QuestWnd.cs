/*
 * Rebuilds the quest window, keeping it open or shut as it was; aborting a quest sends the
 * request, then calls Ask.
 */
using Zq.Data.Zqtext;
using Zq.State.Quests;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireQuest()
    {
        _questWnd = new(Shell.Preferences) { Open = _questWnd.Open };
        _questWnd.Name = Names.Quest;
        _questWnd.Tab = Names.QuestTab;

        _questWnd.OnAbort = id =>
        {
            QuestRequests.Abort(S, id);
            Ask("任务");
        };
    }
}
