namespace Zq.State.Target;

/// <summary>The player's own target, as the server confirmed it.</summary>
public sealed class TargetState
{
    /// <summary>0 for none.</summary>
    public int MyTargetId;

    /// <summary>Whom the player last asked for; 0 when he let his target go.</summary>
    public int AskedId;

    /// <summary>The target's colour code as the server sends it.</summary>
    public int Color;

    /// <summary>The new target id, 0 when cleared.</summary>
    public event Action<int>? Changed;

    internal void Set(int id, int color)
    {
        MyTargetId = id;
        Color = color;
        Changed?.Invoke(id);
    }

    internal void Clear()
    {
        if (MyTargetId != 0) Set(0, 0);
    }
}
