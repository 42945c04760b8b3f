namespace Zq.State.Henna;

public sealed class HennaState
{
}
