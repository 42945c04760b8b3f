using Zq.Net.Wire;

namespace Zq.State.Vehicles;

public static class VehiclePackets
{
    public static void Register(GameSession s)
    {
        s.Bind("60", BoatInfo, unasked: true);
        s.Bind("6C", BoatMove, unasked: true);
        s.Bind("6D", BoatInfo, unasked: true);
        s.Bind("C0", BoatState, unasked: true);
        s.Bind("6E", BoatBoard);
        s.Bind("6F", BoatLeave);
        s.Bind("7E", BoatWalk, unasked: true);
        s.Bind("7F", StopIn, unasked: true);
        s.Bind("80", StopIn, unasked: true);
        s.Bind("FE:0060", AirInfo);
        s.Bind("FE:0063", AirBoard);
        s.Bind("FE:0064", AirLeave);
        s.Bind("FE:0065", AirMove, unasked: true);
        s.Bind("FE:0066", AirStop);
        s.Bind("FE:006D", AirWalk, unasked: true);
        s.Bind("FE:006E", StopIn);
        s.Bind("FE:006F", StopIn);
        s.Bind("FE:009A", AirTeleports);

        s.World.Disappeared += s.Vehicles.LoseSightOf;
        s.World.Appeared += s.Vehicles.SeeAgain;
    }

    /// <summary>60, 6D  a boat, at rest or under way: D id, D x, D y, D z, D heading</summary>
    public static void BoatInfo(PacketReader r, GameSession s)
    {
        var boat = s.Vehicles.V(r.ReadD(), airShip: false);
        boat.Place(r.ReadD(), r.ReadD(), r.ReadD());
        boat.Heading = r.ReadD();
        if (boat.HasArrived) boat.Moving = false;
        s.Vehicles.Raise();
        Follow(s, boat.ObjectId);
    }

    /// <summary>6C  a boat sets off: D id, D speed, D turning speed, D x, D y, D z of the end</summary>
    public static void BoatMove(PacketReader r, GameSession s)
    {
        var boat = s.Vehicles.V(r.ReadD(), airShip: false);
        boat.MoveSpeed = r.ReadD();
        boat.RotationSpeed = r.ReadD();
        (boat.DestX, boat.DestY, boat.DestZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        boat.Moving = true;
        s.Vehicles.Raise();
    }

    /// <summary>C0  a boat's state: D id, D state, 0 lies still</summary>
    public static void BoatState(PacketReader r, GameSession s)
    {
        var boat = s.Vehicles.V(r.ReadD(), airShip: false);
        boat.State = r.ReadD();
        boat.Moving = boat.State != 0;
        s.Vehicles.Raise();
    }

    /// <summary>6E  a player boards: D player, D vehicle, D x, D y, D z on it; placed with the vehicle's next position</summary>
    public static void BoatBoard(PacketReader r, GameSession s)
    {
        var passenger = s.Vehicles.P(r.ReadD());
        passenger.VehicleId = r.ReadD();
        (passenger.X, passenger.Y, passenger.Z) = (r.ReadD(), r.ReadD(), r.ReadD());
        s.Vehicles.Raise();
    }

    /// <summary>6F  a player leaves: D player, D -, D x, D y, D z in the world</summary>
    public static void BoatLeave(PacketReader r, GameSession s)
    {
        var player = r.ReadD();
        r.Skip(4);
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        s.Vehicles.Passengers.Remove(player);
        s.Vehicles.Raise();
        if (!s.World.All.TryGetValue(player, out var o)) return;
        o.Place(x, y, z, "GetOffVehicle");
        s.World.RaiseChanged(o);
    }

    /// <summary>7E  walks on a boat: D player, D vehicle, D x, D y, D z of the end, D x, D y, D z of the start, all on it</summary>
    public static void BoatWalk(PacketReader r, GameSession s)
    {
        var passenger = s.Vehicles.P(r.ReadD());
        passenger.VehicleId = r.ReadD();
        (passenger.DestX, passenger.DestY, passenger.DestZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        (passenger.X, passenger.Y, passenger.Z) = (r.ReadD(), r.ReadD(), r.ReadD());
        passenger.Moving = true;
        s.Vehicles.Raise();
    }

    /// <summary>7F, 80, FE:006E, FE:006F  stands still on a vehicle: D player, D vehicle, D x, D y, D z on it, D heading</summary>
    public static void StopIn(PacketReader r, GameSession s)
    {
        var passenger = s.Vehicles.P(r.ReadD());
        passenger.VehicleId = r.ReadD();
        (passenger.X, passenger.Y, passenger.Z) = (r.ReadD(), r.ReadD(), r.ReadD());
        passenger.Heading = r.ReadD();
        passenger.Moving = false;
        s.Vehicles.Raise();
        Follow(s, passenger.VehicleId);
    }

    /// <summary>
    /// FE:0060  an airship: D id, D x, D y, D z, D heading, D captain, D speed, D turning speed, D helm, 24 bytes -,
    /// D fuel, D max fuel
    /// </summary>
    public static void AirInfo(PacketReader r, GameSession s)
    {
        var ship = s.Vehicles.V(r.ReadD(), airShip: true);
        ship.Place(r.ReadD(), r.ReadD(), r.ReadD());
        ship.Heading = r.ReadD();
        ship.Captain = r.ReadD();
        ship.MoveSpeed = r.ReadD();
        ship.RotationSpeed = r.ReadD();
        ship.Helm = r.ReadD();
        r.Skip(24);
        ship.Fuel = r.ReadD();
        ship.MaxFuel = r.ReadD();
        s.Vehicles.Raise();
        Follow(s, ship.ObjectId);
    }

    /// <summary>FE:0063  a player boards an airship, as 6E</summary>
    public static void AirBoard(PacketReader r, GameSession s) => BoatBoard(r, s);

    /// <summary>FE:0064  a player leaves an airship, as 6F</summary>
    public static void AirLeave(PacketReader r, GameSession s) => BoatLeave(r, s);

    /// <summary>FE:0065  an airship sets off: D id, D x, D y, D z of the end, D x, D y, D z of the start</summary>
    public static void AirMove(PacketReader r, GameSession s)
    {
        var ship = s.Vehicles.V(r.ReadD(), airShip: true);
        (ship.DestX, ship.DestY, ship.DestZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        ship.Place(r.ReadD(), r.ReadD(), r.ReadD());
        ship.Moving = true;
        s.Vehicles.Raise();
    }

    /// <summary>FE:0066  an airship stops: D id, D x, D y, D z, D heading (may be missing)</summary>
    public static void AirStop(PacketReader r, GameSession s)
    {
        var ship = s.Vehicles.V(r.ReadD(), airShip: true);
        ship.Place(r.ReadD(), r.ReadD(), r.ReadD());
        if (r.Remaining >= 4) ship.Heading = r.ReadD();
        ship.Moving = false;
        s.Vehicles.Raise();
        Follow(s, ship.ObjectId);
    }

    /// <summary>FE:006D  walks on an airship: D player, D vehicle, D x, D y, D z of the end on it, D heading</summary>
    public static void AirWalk(PacketReader r, GameSession s)
    {
        var passenger = s.Vehicles.P(r.ReadD());
        passenger.VehicleId = r.ReadD();
        (passenger.DestX, passenger.DestY, passenger.DestZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        passenger.Heading = r.ReadD();
        passenger.Moving = true;
        s.Vehicles.Raise();
    }

    /// <summary>FE:009A  where an airship can go: D dock, D count, then D index, D fuel, D x, D y, D z</summary>
    public static void AirTeleports(PacketReader r, GameSession s)
    {
        s.Vehicles.TeleportDock = r.ReadD();
        var count = r.ReadD();
        s.Vehicles.Teleports.Clear();
        r.ReadList(s.Vehicles.Teleports, count, 20, static r => new AirTeleport(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD()));
        s.Vehicles.RaiseTeleports();
    }

    /// <summary>Places everyone on a vehicle where it now is.</summary>
    internal static void Follow(GameSession s, int vehicleId)
    {
        if (!s.Vehicles.Vehicles.TryGetValue(vehicleId, out var vehicle)) return;
        foreach (var passenger in s.Vehicles.Passengers.Values)
        {
            if (passenger.VehicleId != vehicleId || !s.World.All.TryGetValue(passenger.PlayerId, out var o)) continue;
            o.Place(vehicle.X + passenger.X, vehicle.Y + passenger.Y, vehicle.Z + passenger.Z, "Vehicle");
            s.World.RaiseChanged(o);
        }
    }
}
