namespace Zq.State.PartyMatch;

/// <summary>A room in which a party looks for members.</summary>
public sealed class RoomInfo
{
    public int Id;

    /// <summary>The region's number.</summary>
    public int Location;

    public int MinLv, MaxLv;
    public int MaxMembers;

    /// <summary>How many the server lists.</summary>
    public int Members;

    /// <summary>The loot mode.</summary>
    public int Loot;

    public string Title = "";
    public string Owner = "";
    public readonly List<(int ClassId, string Name)> People = [];
}

public readonly record struct RoomMember(int ObjectId, string Name, int ClassId, int Level, int Role);

/// <summary>A player who waits for a party.</summary>
public readonly record struct Waiter(string Name, int ClassId, int Level);

public sealed class PartyMatchState
{
    public readonly List<RoomInfo> Rooms = [];
    public readonly List<Waiter> Waiting = [];

    /// <summary>The room that the player is in, or owns.</summary>
    public RoomInfo? MyRoom;

    /// <summary>Who is in <see cref="MyRoom"/>.</summary>
    public readonly List<RoomMember> Members = [];

    public int Serial;
    public event Action? Changed;
    public event Action? Opened;

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }

    internal void RaiseOpened()
    {
        Serial++;
        Opened?.Invoke();
        Changed?.Invoke();
    }
}
