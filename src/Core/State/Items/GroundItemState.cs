namespace Zq.State.Items;

public sealed class GroundItem
{
    public int ObjectId;
    public int ItemId;
    public int X, Y, Z;

    /// <summary>Who dropped it; 0 when it lay there already.</summary>
    public int DropperId;

    public long Count;
    public bool Stackable;
}

/// <summary>The items that lie around the player.</summary>
public sealed class GroundItemState
{
    /// <summary>By object id.</summary>
    public readonly Dictionary<int, GroundItem> All = [];

    public event Action<GroundItem>? Added;
    public event Action<int>? Removed;

    internal void Add(GroundItem item)
    {
        // Nobody promises to take away what lies out of sight, so the farthest makes room.
        if (All.Count >= Limits.GroundItems && !All.ContainsKey(item.ObjectId)) Remove(FarthestFrom(item));
        All[item.ObjectId] = item;
        Added?.Invoke(item);
    }

    internal void Remove(int id)
    {
        if (All.Remove(id)) Removed?.Invoke(id);
    }

    private int FarthestFrom(GroundItem item) => All.Values.MaxBy(other => Math.Abs((long)other.X - item.X) + Math.Abs((long)other.Y - item.Y))!.ObjectId;
}
