namespace Zq.State.Bookmarks;

/// <summary>A place to which the player can teleport.</summary>
public sealed class Bookmark
{
    public int Id;
    public int X, Y, Z;
    public int Icon;
    public string Name = "";
    public string Tag = "";
}

public sealed class BookmarkState
{
    /// <summary>How many places the player may keep.</summary>
    public int Slots;

    public readonly List<Bookmark> List = [];
    public int Serial;
    public event Action? Changed;

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }
}
