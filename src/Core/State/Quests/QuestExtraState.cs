using Zq.State.Items;

namespace Zq.State.Quests;

/// <summary>How often something has happened with an NPC for a quest.</summary>
public readonly record struct QuestNpcLog(int NpcId, int Count);

/// <summary>Tutorial, tracking, and the windows around the quests.</summary>
public sealed class QuestExtraState
{
    /// <summary>Question marks that wait to be clicked, in order of arrival.</summary>
    public readonly List<int> TutorialMarks = [];

    /// <summary>What the tutorial wants to hear of when it happens here.</summary>
    public readonly HashSet<int> TutorialEvents = [];

    /// <summary>The quest to follow; 0 until the server names one.</summary>
    public int MarkedQuest;

    /// <summary>By quest.</summary>
    public readonly Dictionary<int, List<QuestNpcLog>> NpcLogs = [];

    /// <summary>By object id.</summary>
    public readonly OrderedDictionary<int, InventoryItem> QuestItems = [];

    public event Action? Changed;
    public event Action? TutorialClosed;
    public event Action? QuestInfoOpened;
    public event Action? GuideBookOpened;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseClose() => TutorialClosed?.Invoke();
    internal void RaiseInfo() => QuestInfoOpened?.Invoke();
    internal void RaiseGuide() => GuideBookOpened?.Invoke();
}
