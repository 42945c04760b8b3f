namespace Zq.State.Objects;

public enum ObjectKind
{
    Player = 0,
    Npc = 1,
}

/// <summary>Where a creature is, which way it faces and whether it is on its way, in the server's units.</summary>
public readonly record struct Whereabouts(int X, int Y, int Z, int Heading, bool Moving);

/// <summary>
/// A creature as the server last described it. Nothing here is interpolated: whoever draws it compares
/// <see cref="MoveSeq"/> with the value last acted on, and moves the figure from these fields.
/// </summary>
public class WorldObject
{
    public int ObjectId;
    public ObjectKind Kind;
    public string Name = "";

    /// <summary>During a walk and after it, where it set out: a server need not report an arrival. See <see cref="Here"/>.</summary>
    public int X, Y, Z;

    /// <summary>65536 units are a full turn.</summary>
    public int Heading
    {
        get;
        set => (field, HeadingSeq) = (value, HeadingSeq + 1);
    }

    /// <summary>Grows with every packet that tells the heading, even the same.</summary>
    public int HeadingSeq { get; private set; }

    /// <summary>Equal to the position whenever a packet places the object at rest.</summary>
    public int DestX, DestY, DestZ;

    public bool Moving;
    public int CurHp { get => IsDead ? 0 : field; set; }
    public int MaxHp;
    public int CurMp, MaxMp;

    /// <summary>Whom it targets or moves towards; 0 for none.</summary>
    public int TargetId;

    /// <summary>How far from its target a movement stops; 0 after a plain move.</summary>
    public int StopDistance;

    public bool Running = true;
    public bool InCombat;
    public bool IsDead;
    public bool Sitting;
    public bool FakeDeath;
    public int RunSpeed = 120;
    public int WalkSpeed = 80;
    public float CollisionRadius = 8;
    public float CollisionHeight = 23;
    public int CastSpd = 333;
    public float AtkMul = 1;

    /// <summary>Grows with every packet that places the object, even on the same spot.</summary>
    public int MoveSeq;

    /// <summary>Which kind of packet that was: "MoveToLocation", "StopMove", "Attack" ...</summary>
    public string LastMoveKind = "";

    /// <summary>How often it has been elsewhere at once.</summary>
    public int Teleports;

    /// <summary>Set by whoever draws it.</summary>
    public Func<Whereabouts>? Shown;

    /// <summary>For all who ask where it is now: where it is shown, or without a figure the server's last word.</summary>
    public Whereabouts Here => Shown?.Invoke() ?? new(X, Y, Z, Heading, Moving);

    public int Speed => Running ? RunSpeed : WalkSpeed;

    /// <summary>At rest on this spot, as an info packet says it: no movement is counted.</summary>
    internal void StandAt(int x, int y, int z)
    {
        (X, Y, Z) = (x, y, z);
        (DestX, DestY, DestZ) = (x, y, z);
        Moving = false;
    }

    /// <summary>Places the object at rest and counts the movement.</summary>
    internal void Place(int x, int y, int z, string moveKind)
    {
        StandAt(x, y, z);
        Moved(moveKind);
    }

    internal void Moved(string moveKind)
    {
        LastMoveKind = moveKind;
        MoveSeq++;
    }

    public override string ToString() => $"{Kind} {ObjectId} {Name} @({X},{Y},{Z})";
}

public sealed class PlayerObject : WorldObject
{
    /// <summary>Types of stores that stand open.</summary>
    public const int SellingStore = 1, BuyingStore = 3, Workshop = 5, PackageStore = 8;

    public int Race;
    public int Sex;
    public int BaseClass;
    public int Level;
    public int HairStyle, HairColor, Face;
    public string Title = "";
    public int NameColor = 0xFFFFFF;
    public int TitleColor = 0xFFFF77;
    public int Karma;
    public int PvpFlag;

    /// <summary>0 when the player runs no store; <see cref="StoreOpen"/> tells one that sells from one still being set up.</summary>
    public int StoreType
    {
        get;
        set => StoreBeforeSetup = (field = value) == 0 || StoreOpen ? value : StoreBeforeSetup;
    }

    /// <summary>The last <see cref="StoreType"/> that was no set-up, until the set-up opens and keeps it itself.</summary>
    public int StoreBeforeSetup;

    public string StoreMsg = "";
    public bool Hero;
    public int WeaponEnchant;

    /// <summary>The item id shown in each of the 26 equipment slots.</summary>
    public readonly int[] PaperdollDisplay = new int[26];

    /// <summary>What the own figure shows in those slots while he tries things on; set by whoever draws it.</summary>
    public int[]? Fitting;

    /// <summary>What is to be drawn. What he really wears is in <see cref="PaperdollDisplay"/>.</summary>
    public int[] Shows => Fitting ?? PaperdollDisplay;

    public bool StoreOpen => StoreType is SellingStore or BuyingStore or Workshop or PackageStore;
}

/// <summary>An NPC, a monster or a summoned pet.</summary>
public sealed class NpcObject : WorldObject
{
    /// <summary>The template id, as the NPC name table has it.</summary>
    public int NpcId;

    public bool Attackable;
    public int RHand;
    public int LHand;
    public int Chest;

    /// <summary>It was dead already when it came into view: no death to play.</summary>
    public bool SpawnedDead;
}

/// <summary>Every creature around the player by object id, the own character included.</summary>
public sealed class WorldObjects
{
    /// <summary>The own character; none until its first info packet.</summary>
    public PlayerObject? Me;

    public readonly MyStats My = new();
    public readonly Dictionary<int, WorldObject> All = [];

    public event Action<WorldObject>? Appeared;
    public event Action<WorldObject>? Changed;
    public event Action<int>? Disappeared;

    /// <summary>The first info packet of the own character has been read.</summary>
    public event Action? EnteredWorld;

    /// <summary>An object of the other kind under the same id is replaced. Raises nothing.</summary>
    /// <param name="always">Also when there are too many already.</param>
    public T GetOrAdd<T>(int id, out bool isNew, bool always = false) where T : WorldObject, new()
    {
        isNew = !(All.TryGetValue(id, out var known) && known is T);
        if (!isNew) return (T)known!;
        var added = new T { ObjectId = id };
        Limits.Put(All, id, added, always ? int.MaxValue : Limits.Creatures, "周围的角色");
        return added;
    }

    public void Remove(int id)
    {
        if (All.Remove(id)) Disappeared?.Invoke(id);
    }

    /// <summary>How another one is, as the party, a duel or the arena tells it: nobody else need.</summary>
    internal void TellHp(int id, int hp, int max)
    {
        if (max <= 0 || id == Me?.ObjectId || All.GetValueOrDefault(id) is not { } o) return;
        // Shares of a hundred stay so, for the next word of them may leave the hundred out.
        (o.CurHp, o.MaxHp) = o.MaxHp == 100 ? ((int)(100L * hp / max), 100) : (hp, max);
    }

    public void RaiseAppeared(WorldObject o) => Appeared?.Invoke(o);
    public void RaiseChanged(WorldObject o) => Changed?.Invoke(o);
    public void RaiseEntered() => EnteredWorld?.Invoke();

    /// <summary>Other players; the own character does not count.</summary>
    public int CountPlayers()
    {
        var count = 0;
        foreach (var o in All.Values)
            if (o.Kind == ObjectKind.Player && o != Me) count++;
        return count;
    }

    public int CountNpcs()
    {
        var count = 0;
        foreach (var o in All.Values)
            if (o.Kind == ObjectKind.Npc) count++;
        return count;
    }
}
