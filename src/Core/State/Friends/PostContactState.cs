namespace Zq.State.Friends;

/// <summary>The address book of the mail, which the server keeps.</summary>
public sealed class PostContactState
{
    public readonly List<string> Names = [];

    /// <summary>The last name that the player wanted to add, and whether the server took it.</summary>
    public string LastAdded = "";
    public bool LastAddOk;

    public event Action? Changed;

    internal void Raise() => Changed?.Invoke();
}
