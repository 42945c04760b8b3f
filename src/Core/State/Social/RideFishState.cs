namespace Zq.State.Social;

/// <summary>Mounts and fishing. The mounts of those who have gone out of sight are kept: whoever draws them looks for the object first.</summary>
public sealed class RideFishState
{
    /// <summary>Who rides on what: object id to template id as received; see <see cref="Template"/>.</summary>
    public readonly Dictionary<int, int> Mounts = [];

    /// <summary>The own line is out.</summary>
    public bool Fishing;

    /// <summary>A fish is on the own line.</summary>
    public bool Fighting;

    public bool Night;
    public int FishType;

    /// <summary>Seconds left when the server told it.</summary>
    public int Time;

    public DateTime TimeAt;

    public int TimeLeft => Clock.Left(Time, TimeAt);

    /// <summary>The fish's strength, and the most it has had in this fight, at least 1.</summary>
    public int Hp, MaxHp;

    /// <summary>1 the fish struggles: reel in; otherwise it rests: pump.</summary>
    public int Mode;

    public int Lure;

    /// <summary>The last move was 1 right, 2 wrong.</summary>
    public int LastGood;

    public int Penalty;

    /// <summary>The fish feints.</summary>
    public bool Deceptive;

    public bool PurpleBar;

    /// <summary>-1 none yet, 0 lost, 1 caught.</summary>
    public int Result = -1;
    public DateTime ResultAt;

    /// <summary>The floats of everybody in sight, by object id.</summary>
    public readonly Dictionary<int, (int X, int Y, int Z)> Floats = [];

    /// <summary>Whose float has a fish on.</summary>
    public readonly HashSet<int> Hooked = [];

    public int Serial;
    public event Action? Changed;

    /// <summary>Object id, mounted, template id as received.</summary>
    public event Action<int, bool, int>? RideChanged;

    /// <summary>The template id of a mount, to which some servers add 1000000.</summary>
    public static int Template(int received) => received > 1_000_000 ? received - 1_000_000 : received;

    /// <summary>Nobody tells when an angler out of sight draws his line in.</summary>
    internal void LoseSightOf(int id)
    {
        Floats.Remove(id);
        Hooked.Remove(id);
    }

    /// <summary>A line is gone without a result.</summary>
    internal void GiveUp(int id, bool own)
    {
        LoseSightOf(id);
        if (!own || !Fishing && !Fighting) return;
        (Fishing, Fighting) = (false, false);
        Raise();
    }

    internal void Raise()
    {
        Serial++;
        Changed?.Invoke();
    }

    internal void RaiseRide(int obj, bool on, int npc) => RideChanged?.Invoke(obj, on, npc);
}
