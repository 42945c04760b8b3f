namespace Zq.State.Objects;

public sealed class DoorObject
{
    public int ObjectId;

    /// <summary>The door's number in the map data.</summary>
    public int DoorId;

    public int Hp, MaxHp;

    /// <summary>Damage grade.</summary>
    public int Damage;

    public bool Closed = true;
    public bool Enemy;
}

/// <summary>A thing that belongs to the map, with a state on the server.</summary>
public sealed class StaticObject
{
    public int StaticId;
    public int ObjectId;
    public int Type;

    /// <summary>Which of its meshes to show.</summary>
    public int MeshIndex;

    public int Hp, MaxHp;
    public int DamageGrade;
    public bool Targetable;
    public bool Closed;
    public bool Enemy;
    public bool ShowHp;
}

/// <summary>A thing that the server has put into the world, outside the NPC packets.</summary>
public sealed class ServerObject
{
    public int ObjectId;

    /// <summary>The template id, as the NPC name table has it.</summary>
    public int NpcId;

    public int X, Y, Z, Heading;
    public int Hp, MaxHp;
    public int Type;
    public int Effects;
    public string Name = "";
    public bool Attackable;
    public double CollisionRadius, CollisionHeight;
}

/// <summary>How another player stands to this one.</summary>
/// <param name="AutoAttackable">May be attacked without forcing.</param>
public readonly record struct Relation(int ObjectId, int Value, bool AutoAttackable, int Karma, int PvpFlag);

public readonly record struct FenceObject(int ObjectId, int State, int X, int Y, int Z, int Width, int Length);

/// <summary>A flight from the origin to the destination.</summary>
public readonly record struct FlyEvent(int ObjectId, int DestX, int DestY, int DestZ, int OrgX, int OrgY, int OrgZ, int Type);

/// <summary>What is around the player besides creatures.</summary>
public sealed class WorldExtraState
{
    // By object id:
    public readonly Dictionary<int, DoorObject> Doors = [];
    public readonly Dictionary<int, StaticObject> Statics = [];
    public readonly Dictionary<int, ServerObject> ServerObjects = [];
    public readonly Dictionary<int, Relation> Relations = [];
    public readonly Dictionary<int, FenceObject> Fences = [];

    /// <summary>Trigger id: on.</summary>
    public readonly Dictionary<int, bool> EventTriggers = [];

    public readonly Dictionary<int, int> NpcStates = [];
    public readonly Dictionary<int, int> EventEffects = [];
    public readonly Dictionary<int, bool> Premium = [];

    /// <summary>Player: the object on which that player sits.</summary>
    public readonly Dictionary<int, int> SittingOn = [];

    public event Action? Changed;

    /// <summary>Object id, heading, side, speed.</summary>
    public event Action<int, int, int, int>? RotationStarted;

    /// <summary>Object id, heading, speed.</summary>
    public event Action<int, int, int>? RotationStopped;

    public event Action<FlyEvent>? Flew;

    /// <summary>The emitter's object id and the player's.</summary>
    public event Action<int, int>? EmitterSpawned;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseRotStart(int o, int d, int side, int sp) => RotationStarted?.Invoke(o, d, side, sp);
    internal void RaiseRotStop(int o, int d, int sp) => RotationStopped?.Invoke(o, d, sp);
    internal void RaiseFly(FlyEvent flight) => Flew?.Invoke(flight);
    internal void RaiseEmitter(int npc, int pc) => EmitterSpawned?.Invoke(npc, pc);
}
