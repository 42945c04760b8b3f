namespace Zq.State.Manor;

public sealed class ManorState
{
}
