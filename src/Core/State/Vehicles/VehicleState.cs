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

    internal void Place(int x, int y, int z) => (X, Y, Z, PlaceSeq) = (x, y, z, PlaceSeq + 1);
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
}

/// <summary>One stop of an airship.</summary>
/// <param name="Index">What the choice sends back.</param>
public readonly record struct AirTeleport(int Index, int Fuel, int X, int Y, int Z);

public sealed class VehicleState(WorldObjects world)
{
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
        // No packet need take away what a teleport has left behind, so the farthest makes room.
        if (Vehicles.Count >= Limits.Vehicles) Vehicles.Remove(Vehicles.Values.MaxBy(WayFromPlayer)!.ObjectId);
        return Vehicles[id] = new Vehicle { ObjectId = id, AirShip = airShip };
    }

    private long WayFromPlayer(Vehicle vehicle) => world.Me is { } me ? Math.Abs((long)vehicle.X - me.X) + Math.Abs((long)vehicle.Y - me.Y) : 0;

    /// <summary>The passenger with this player's id, added when new.</summary>
    internal Passenger P(int playerId)
    {
        if (!Passengers.TryGetValue(playerId, out var passenger))
            Limits.Remember(world, Passengers, playerId, passenger = new Passenger { PlayerId = playerId });
        return passenger;
    }
}
