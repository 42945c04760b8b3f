namespace Zq.State.Target;

/// <summary>The player's own target: whom the server confirmed, which is what he sees, and whom he means, which may be ahead of it.</summary>
public sealed class TargetState
{
    /// <summary>Seconds that a request may go unanswered, and what is left of them once something has come that may be its answer.</summary>
    private const double Patience = 3, Rest = 0.75;

    private int _meant;
    private DateTime _until;

    /// <summary>0 for none.</summary>
    public int MyTargetId;

    /// <summary>What the player last asked for, a thing or a creature; 0 when he let his target go.</summary>
    public int AskedId { get; private set; }

    /// <summary>
    /// Who "the target" is for whatever is aimed at it: whoever was last asked for, until the server has answered; then the
    /// confirmed one. 0 for none.
    /// </summary>
    public int AimId => Clock.UtcNow < _until ? _meant : MyTargetId;

    /// <summary>The target's colour code as the server sends it.</summary>
    public int Color;

    /// <summary>The new target id, 0 when cleared.</summary>
    public event Action<int>? Changed;

    /// <param name="isThing">On the ground, or a door: it leaves the target as it is.</param>
    internal void Ask(int id, bool isThing = false)
    {
        AskedId = id;
        if (!isThing) (_meant, _until) = (id, Clock.UtcNow.AddSeconds(Patience));
    }

    /// <summary>No answer says to which request, and there may have been several: the right one is close behind.</summary>
    internal void MayBeAnswered()
    {
        var soon = Clock.UtcNow.AddSeconds(Rest);
        if (soon < _until) _until = soon;
    }

    internal void Set(int id, int color)
    {
        MyTargetId = id;
        Color = color;
        MayBeAnswered();
        Changed?.Invoke(id);
    }

    internal void Clear()
    {
        if (MyTargetId != 0) Set(0, 0);
    }
}
