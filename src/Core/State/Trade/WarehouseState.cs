namespace Zq.State.Trade;

public sealed class WarehouseState
{
}
