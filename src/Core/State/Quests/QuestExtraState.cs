namespace Zq.State.Quests;

public sealed class QuestExtraState
{
}
