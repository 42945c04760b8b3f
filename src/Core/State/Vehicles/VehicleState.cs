using System.Numerics;
using Zq.State.Objects;

namespace Zq.State.Vehicles;

/// <summary>A boat or an airship.</summary>
public sealed class Vehicle
{
    public int ObjectId;
    public int X, Y, Z, Heading;
    public int DestX, DestY, DestZ;
    public int MoveSpeed, RotationSpeed;
    public int State;

    /// <summary>Settled by the packet that first named it.</summary>
    public bool AirShip;

    /// <summary>The player at the helm; 0 for none.</summary>
    public int Captain;

    public int Helm;
    public int Fuel, MaxFuel;
    public bool Moving;

    /// <summary>Grows with every packet that tells its position, even the same one. Under way, a position soon lies far behind.</summary>
    public int PlaceSeq;

    /// <summary>The last step of a ship may end some units from where it was bound for.</summary>
    internal bool HasArrived => Vector3.Distance(new(X, Y, Z), new(DestX, DestY, DestZ)) < 10;

    internal void Place(int x, int y, int z) => (X, Y, Z, PlaceSeq) = (x, y, z, PlaceSeq + 1);

    /// <summary>On the level, from a point to the stretch on which it is somewhere.</summary>
    internal float DistanceToCourse(Vector2 point)
    {
        var start = new Vector2(X, Y);
        var way = Moving ? new Vector2(DestX, DestY) - start : default;
        var share = Math.Clamp(Vector2.Dot(point - start, way) / Math.Max(1, way.LengthSquared()), 0, 1);
        return Vector2.Distance(point, start + share * way);
    }
}

/// <summary>A player on a vehicle. The coordinates count from the vehicle's position.</summary>
public sealed class Passenger
{
    public int PlayerId;
    public int VehicleId;
    public int X, Y, Z;
    public int Heading;
    public int DestX, DestY, DestZ;

    /// <summary>Walks about on the vehicle.</summary>
    public bool Moving;

    /// <summary>He has been out of sight since the last word of him as a passenger, and may have got off unheard.</summary>
    internal bool Unseen;
}

/// <summary>One stop of an airship.</summary>
/// <param name="Index">What the choice sends back.</param>
public readonly record struct AirTeleport(int Index, int Fuel, int X, int Y, int Z);

public sealed class VehicleState(WorldObjects world)
{
    /// <summary>How far from his ship's course a passenger may be announced.</summary>
    private const float DeckReach = 300;

    /// <summary>By object id.</summary>
    public readonly Dictionary<int, Vehicle> Vehicles = [];

    /// <summary>By the player's object id.</summary>
    public readonly Dictionary<int, Passenger> Passengers = [];

    /// <summary>The dock for which <see cref="Teleports"/> holds.</summary>
    public int TeleportDock;

    public readonly List<AirTeleport> Teleports = [];

    public event Action? Changed;
    public event Action? TeleportListOpen;

    internal void Raise() => Changed?.Invoke();
    internal void RaiseTeleports() => TeleportListOpen?.Invoke();

    /// <summary>The vehicle with this id, added when it is new.</summary>
    internal Vehicle V(int id, bool airShip)
    {
        if (Vehicles.TryGetValue(id, out var vehicle)) return vehicle;
        // Nobody promises to take away what lies out of sight, so the farthest makes room.
        if (Vehicles.Count >= Limits.Vehicles) Vehicles.Remove(Vehicles.Values.MaxBy(WayFromPlayer)!.ObjectId);
        return Vehicles[id] = new Vehicle { ObjectId = id, AirShip = airShip };
    }

    private long WayFromPlayer(Vehicle vehicle) => world.Me is { } me ? Math.Abs((long)vehicle.X - me.X) + Math.Abs((long)vehicle.Y - me.Y) : 0;

    /// <summary>The passenger with this player's id, added when new.</summary>
    internal Passenger P(int playerId)
    {
        if (!Passengers.TryGetValue(playerId, out var passenger))
            Limits.RememberNear(world, Passengers, playerId, passenger = new Passenger { PlayerId = playerId });
        passenger.Unseen = false;
        return passenger;
    }

    internal void LoseSightOf(int objectId) => Passengers.GetValueOrDefault(objectId)?.Unseen = true;

    /// <summary>A passenger who comes back into sight away from his ship is none any more.</summary>
    internal void SeeAgain(WorldObject o)
    {
        if (!Passengers.TryGetValue(o.ObjectId, out var on) || !on.Unseen) return;
        on.Unseen = false;
        var aboard = Vehicles.GetValueOrDefault(on.VehicleId)?.DistanceToCourse(new(o.X - on.X, o.Y - on.Y)) <= DeckReach;
        if (!aboard) Passengers.Remove(o.ObjectId);
    }
}
