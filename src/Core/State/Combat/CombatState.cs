namespace Zq.State.Combat;

public readonly record struct Hit(int TargetId, int Damage, int Flags)
{
    public bool Soulshot => (Flags & 0x10) != 0;
    public bool Critical => (Flags & 0x20) != 0;
    public bool Shield => (Flags & 0x40) != 0;
    public bool Miss => (Flags & 0x80) != 0;
}

public sealed class AttackInfo
{
    public int AttackerId;
    public int AttackerX, AttackerY, AttackerZ;

    /// <summary>Where the first target stands.</summary>
    public int TargetX, TargetY, TargetZ;

    /// <summary>Never empty.</summary>
    public readonly List<Hit> Hits = [];
}

/// <summary>A death, with the ways back that the server offers.</summary>
public sealed class DeathInfo
{
    public int ObjectId;
    public bool CanTeleport;
    public bool ToHideout;
    public bool ToCastle;
    public bool ToSiegeHq;
    public bool Sweepable;
    public bool FixedRes;
    public bool ToFortress;
}

/// <summary>Keeps nothing: the hub of the combat events.</summary>
public sealed class CombatState
{
    public event Action<AttackInfo>? Attacked;

    /// <summary>Object id; true when it entered combat, false when it left.</summary>
    public event Action<int, bool>? CombatMode;

    public event Action<DeathInfo>? Died;
    public event Action<int>? Revived;
    public event Action? ActionFailed;

    internal void RaiseAttacked(AttackInfo attack) => Attacked?.Invoke(attack);
    internal void RaiseCombatMode(int id, bool entered) => CombatMode?.Invoke(id, entered);
    internal void RaiseDied(DeathInfo death) => Died?.Invoke(death);
    internal void RaiseRevived(int id) => Revived?.Invoke(id);
    internal void RaiseActionFailed() => ActionFailed?.Invoke();
}
