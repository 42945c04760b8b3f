namespace Zq.State.Siege;

public sealed class SiegeState
{
}
