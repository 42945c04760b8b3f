namespace Zq.State.Recipe;

/// <summary>The recipes that the player has learnt, and the one that he makes. What they need is in the recipe table.</summary>
public sealed class RecipeState
{
    public bool Open;

    /// <summary>The book of the dwarves; otherwise the common one.</summary>
    public bool Dwarven;

    public int CurMp, MaxMp;

    /// <summary>Recipe ids.</summary>
    public readonly List<int> Book = [];

    /// <summary>The selected recipe; 0 for none.</summary>
    public int Current;

    /// <summary>An item is being made: the next outcome is its own.</summary>
    public bool Waiting;

    internal DateTime MakingUntil;

    /// <summary>Nothing else can be made until the server shows the recipe again. One that never does doesn't hold him up for good.</summary>
    public bool IsMaking => Waiting && Clock.UtcNow < MakingUntil;

    /// <summary>By recipe. Until they are there, they would pass for the outcome of what is made.</summary>
    public readonly Deed Details = new();

    public readonly Topic Page = new();

    /// <summary>-1 none, 0 failed, 1 done.</summary>
    public int LastResult = -1;

    public event Action? Changed;
    public event Action? Opened;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseOpened() => Opened?.Invoke();
}
