using Zq.Net.Wire;

namespace Zq.State.Social;

public static class RideFishPackets
{
    /// <summary>8C  somebody mounts or dismounts: D object id, D mounted, D -, D template id, D x 3 -</summary>
    public static void Ride(PacketReader r, GameSession s)
    {
        var (id, mounted, _, npc) = (r.ReadD(), r.ReadD() != 0, r.ReadD(), r.ReadD());
        r.Skip(12);
        if (mounted) Limits.RememberNear(s.World, s.RideFish.Mounts, id, npc);
        else s.RideFish.Mounts.Remove(id);
        s.RideFish.RaiseRide(id, mounted, npc);
        s.RideFish.Raise();
    }

    /// <summary>FE:001E  a line goes out: D object id, D fish type, D x, D y, D z of the float, C night, C -</summary>
    public static void Start(PacketReader r, GameSession s)
    {
        var fish = s.RideFish;
        var (id, type, x, y, z, night) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadC() != 0);
        r.Skip(1);
        Limits.RememberNear(s.World, fish.Floats, id, (x, y, z), Limits.Floats);
        fish.Hooked.Remove(id);
        if (Mine(s, id)) (fish.Fishing, fish.Fighting, fish.FishType, fish.Night, fish.Result) = (true, false, type, night, -1);
        fish.Raise();
    }

    /// <summary>FE:0027  a fish bites: D object id, D seconds, D strength, C mode, C lure, C feints</summary>
    public static void Combat(PacketReader r, GameSession s)
    {
        var fish = s.RideFish;
        var (id, time, hp, mode, lure, deceptive) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadC(), r.ReadC(), r.ReadC() != 0);
        if (fish.Hooked.Count >= Limits.Facts) fish.Hooked.IntersectWith(fish.Floats.Keys);
        fish.Hooked.Add(id);
        if (!Mine(s, id) || s.World.Me!.IsDead) return;
        (fish.Fishing, fish.Fighting, fish.Result) = (true, true, -1);
        (fish.Time, fish.TimeAt, fish.Hp, fish.MaxHp) = (time, Clock.UtcNow, hp, Math.Max(1, hp));
        (fish.Mode, fish.Lure, fish.Deceptive, fish.LastGood) = (mode, lure, deceptive, 0);
        fish.Raise();
    }

    /// <summary>FE:0028  the fight goes on: D object id, D seconds, D strength, C mode, C verdict, C -, D penalty, C purple bar</summary>
    public static void Regen(PacketReader r, GameSession s)
    {
        var fish = s.RideFish;
        var (id, time, hp, mode, good) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadC(), r.ReadC());
        r.Skip(1);
        var (penalty, purple) = (r.ReadD(), r.ReadC() != 0);
        if (!Mine(s, id)) return;
        (fish.Time, fish.TimeAt, fish.Hp, fish.MaxHp) = (time, Clock.UtcNow, hp, Math.Max(fish.MaxHp, hp));
        (fish.Mode, fish.LastGood, fish.Penalty, fish.PurpleBar) = (mode, good, penalty, purple);
        // Who walks is taken to have given up. When the fight goes on, he has only taken a few steps.
        if (fish.Result < 0 && s.World.Me is { IsDead: false, LastMoveKind: not "TeleportToLocation" }) (fish.Fishing, fish.Fighting) = (true, true);
        fish.Raise();
    }

    /// <summary>FE:001F  a line comes in: D object id, C caught</summary>
    public static void End(PacketReader r, GameSession s)
    {
        var fish = s.RideFish;
        var (id, caught) = (r.ReadD(), r.ReadC() != 0);
        fish.Floats.Remove(id);
        fish.Hooked.Remove(id);
        if (Mine(s, id)) (fish.Fishing, fish.Fighting, fish.Result, fish.ResultAt) = (false, false, caught ? 1 : 0, Clock.UtcNow);
        fish.Raise();
    }

    private static bool Mine(GameSession s, int obj) => s.World.Me?.ObjectId == obj;
}
