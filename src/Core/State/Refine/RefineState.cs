namespace Zq.State.Refine;

public sealed class RefineState
{
}
