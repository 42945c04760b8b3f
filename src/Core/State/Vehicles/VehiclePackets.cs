using Zq.Net.Wire;

namespace Zq.State.Vehicles;

public static class VehiclePackets
{
    public static void Register(GameSession s)
    {
        s.Bind("60", BoatInfo);
        s.Bind("6C", BoatMove);
        s.Bind("6D", BoatStop);
        s.Bind("C0", BoatState);
        s.Bind("6E", BoatBoard);
        s.Bind("6F", BoatLeave);
        s.Bind("7E", BoatWalk);
        s.Bind("7F", StopIn);
        s.Bind("80", StopIn);
        s.Bind("FE:0060", AirInfo);
        s.Bind("FE:0063", AirBoard);
        s.Bind("FE:0064", AirLeave);
        s.Bind("FE:0065", AirMove);
        s.Bind("FE:0066", AirStop);
        s.Bind("FE:006D", AirWalk);
        s.Bind("FE:006E", StopIn);
        s.Bind("FE:006F", StopIn);
        s.Bind("FE:009A", AirTeleports);
    }

    /// <summary>60</summary>
    public static void BoatInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>6C</summary>
    public static void BoatMove(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>6D</summary>
    public static void BoatStop(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>C0</summary>
    public static void BoatState(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>6E</summary>
    public static void BoatBoard(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>6F</summary>
    public static void BoatLeave(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>7E</summary>
    public static void BoatWalk(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>7F, 80, FE:006E, FE:006F</summary>
    public static void StopIn(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0060</summary>
    public static void AirInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0063</summary>
    public static void AirBoard(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0064</summary>
    public static void AirLeave(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0065</summary>
    public static void AirMove(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0066</summary>
    public static void AirStop(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:006D</summary>
    public static void AirWalk(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:009A</summary>
    public static void AirTeleports(PacketReader r, GameSession s) => throw new NotImplementedException();
}
