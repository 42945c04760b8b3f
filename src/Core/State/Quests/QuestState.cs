namespace Zq.State.Quests;

/// <param name="Cond">How far the quest is, in the server's numbers.</param>
public readonly record struct QuestEntry(int Id, int Cond);

public sealed class QuestState
{
    /// <summary>How many quests the player can have at a time.</summary>
    public const int Max = 40;

    public readonly List<QuestEntry> Active = [];

    public event Action? Changed;

    internal void RaiseChanged() => Changed?.Invoke();
}
