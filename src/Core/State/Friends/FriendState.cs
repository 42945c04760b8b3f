namespace Zq.State.Friends;

public sealed class Friend
{
    public int CharId;

    /// <summary>0 while offline.</summary>
    public int ObjectId;

    /// <summary>Class and level are 0 where the server does not tell them.</summary>
    public int ClassId;
    public int Level;

    public string Name = "";
    public bool Online;
}

/// <summary>The friends, matched by name: the server does not always send an id.</summary>
public sealed class FriendState
{
    public readonly List<Friend> List = [];

    /// <summary>Who waits for an answer to an invitation.</summary>
    public string? InviteFrom;

    /// <summary>Counts the changes.</summary>
    public int Serial;

    public event Action? Changed;

    /// <summary>A private message: the sender's name, the text.</summary>
    public event Action<string, string>? Said;

    public Friend? Find(string name) => List.Find(f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }

    internal void RaiseSaid(string from, string text) => Said?.Invoke(from, text);
}
