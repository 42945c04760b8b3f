/*
 * Takes the quest state and draws nothing, whatever Open says.
 */
using Zq.Engine;
using Zq.State.Quests;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class QuestWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(QuestState quests) { }
}
