namespace Zq.State.Events;

public sealed class WorldEventState
{
}
