namespace Zq.State.Vehicles;

public sealed class VehicleState
{
}
