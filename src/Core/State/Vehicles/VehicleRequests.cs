using Zq.Net.Wire;

namespace Zq.State.Vehicles;

public static class VehicleRequests
{
    /// <summary>D0:0038  sends the airship to a stop of the list: D 4, D index</summary>
    public static void AirTeleport(GameSession s, int index) => s.Net.Send(Packet.Ex(0x0038).D(4).D(index).ToArray());
}
