namespace Zq.State.Items;

public sealed class GroundItemState
{
}
