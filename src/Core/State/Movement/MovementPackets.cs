using System.Numerics;
using Zq.Net.Wire;
using Zq.State.Objects;

namespace Zq.State.Movement;

public static class MoveToLocation
{
    /// <summary>2F  walks to a point: D object id, D x, D y, D z of the end, D x, D y, D z of the start</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        if (!s.World.All.TryGetValue(r.ReadD(), out var o)) return;
        (o.DestX, o.DestY, o.DestZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        (o.X, o.Y, o.Z) = (r.ReadD(), r.ReadD(), r.ReadD());
        o.StopDistance = 0;
        SetOff(o, s, "MoveToLocation");
    }

    internal static void SetOff(WorldObject o, GameSession s, string kind)
    {
        o.Moving = true;
        o.Moved(kind);
        // Who walks off neither sits nor lies nor fishes any more, and nobody need say so. A few units only set his place right.
        if (Vector2.Distance(new(o.X, o.Y), new(o.DestX, o.DestY)) > o.StopDistance + 10)
        {
            o.Sitting = o.FakeDeath = false;
            s.WorldExtra.SittingOn.Remove(o.ObjectId);
            s.RideFish.GiveUp(o.ObjectId, o == s.World.Me);
        }
        s.World.RaiseChanged(o);
    }
}

public static class MoveToPawn
{
    /// <summary>72  walks up to another: D object id, D target, D stop distance, D x, D y, D z, D x, D y, D z of the target</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, target, distance) = (r.ReadD(), r.ReadD(), r.ReadD());
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        var (targetX, targetY, targetZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        if (!s.World.All.TryGetValue(id, out var o)) return;
        (o.X, o.Y, o.Z) = (x, y, z);
        (o.DestX, o.DestY, o.DestZ) = (targetX, targetY, targetZ);
        o.TargetId = target;
        o.StopDistance = distance;
        MoveToLocation.SetOff(o, s, "MoveToPawn");
    }
}

public static class StopMove
{
    /// <summary>47  stops: D object id, D x, D y, D z, D heading</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        if (!s.World.All.TryGetValue(r.ReadD(), out var o)) return;
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        o.Heading = r.ReadD();
        o.Place(x, y, z, "StopMove");
        s.World.RaiseChanged(o);
    }
}

public static class ValidateLocation
{
    /// <summary>79  sets a position right, moving or not: D object id, D x, D y, D z, D heading</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        if (!s.World.All.TryGetValue(r.ReadD(), out var o)) return;
        (o.X, o.Y, o.Z) = (r.ReadD(), r.ReadD(), r.ReadD());
        o.Heading = r.ReadD();
        o.Moved("ValidateLocation");
        s.World.RaiseChanged(o);
    }
}

public static class ChangeMoveType
{
    /// <summary>28  runs or walks from now on: D object id, D 1 runs, D -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, type) = (r.ReadD(), r.ReadD());
        r.Skip(4);
        if (!s.World.All.TryGetValue(id, out var o)) return;
        o.Running = type == 1;
        s.World.RaiseChanged(o);
    }
}

public static class TeleportToLocation
{
    /// <summary>As far as he may click: 3000 from a camera that stands up to 1200 behind him.</summary>
    private const int Sight = 4200;

    /// <summary>22  teleports: D object id, D x, D y, D z, D -, D heading; c:3A tells the server that the own character is there</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        var heading = r.ReadD();
        // A passenger that has been taken off the ship must not be drawn back by the ship's next position.
        if (s.Vehicles.Passengers.Remove(id)) s.Vehicles.Raise();
        s.WorldExtra.SittingOn.Remove(id);
        if (!s.World.All.TryGetValue(id, out var o)) return;

        var own = o == s.World.Me;
        s.RideFish.GiveUp(id, own);
        if (own)
        {
            // Nobody need take back what is out of sight now. Of what isn't, only the creatures need be told anew.
            var place = new Vector2(x, y);
            foreach (var other in s.World.All.Keys.Where(key => key != id).ToList()) s.World.Remove(other);
            foreach (var item in s.Ground.All.Values)
                if (Vector2.Distance(place, new(item.X, item.Y)) > Sight) s.Ground.Remove(item.ObjectId);
            foreach (var ship in s.Vehicles.Vehicles.Values)
                if (ship.DistanceToCourse(place) > Sight && s.Vehicles.Vehicles.Remove(ship.ObjectId)) s.Vehicles.Raise();
        }
        o.Heading = heading;
        o.Teleports++;
        o.Place(x, y, z, "TeleportToLocation");
        s.World.RaiseChanged(o);
        if (!own) return;
        // Nobody need say that what he was at is over.
        if (!s.World.All.ContainsKey(s.Target.MyTargetId)) s.Target.Clear();
        s.Log($"瞬移到 ({x},{y},{z})");
        s.Net.Send(Packet.Op(0x3A).ToArray());
    }
}
