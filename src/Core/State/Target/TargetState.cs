namespace Zq.State.Target;

/// <summary>The player's own target: whom the server confirmed, which is what he sees, and whom he means, which may be ahead of it.</summary>
public sealed class TargetState
{
    /// <summary>Seconds. A refusal doesn't say what it answers, so it is the time that ends a request without a confirmation.</summary>
    private const double Patience = 2;

    private (int Id, DateTime Until) _meant;

    /// <summary>0 for none.</summary>
    public int MyTargetId;

    /// <summary>What the player last asked for, a thing or a creature; 0 when he let his target go.</summary>
    public int AskedId { get; private set; }

    /// <summary>The creature last asked for, whether or not it has become the target.</summary>
    public int MeantId => _meant.Id;

    /// <summary>Who "the target" is for whatever is aimed at it: whoever was last asked for, until the server has answered. 0 for none.</summary>
    public int AimId => Clock.UtcNow < _meant.Until ? _meant.Id : MyTargetId;

    /// <summary>The target's colour code as the server sends it.</summary>
    public int Color;

    /// <summary>The new target id, 0 when cleared.</summary>
    public event Action<int>? Changed;

    /// <param name="isThing">On the ground, or a door: it leaves the target as it is.</param>
    internal void Ask(int id, bool isThing = false)
    {
        AskedId = id;
        if (!isThing) _meant = (id, Clock.UtcNow.AddSeconds(Patience));
    }

    internal void Set(int id, int color)
    {
        MyTargetId = id;
        Color = color;
        if (id == _meant.Id) _meant.Until = default;   // else it answers an earlier request
        Changed?.Invoke(id);
    }

    internal void Clear()
    {
        if (MyTargetId != 0) Set(0, 0);
    }
}
