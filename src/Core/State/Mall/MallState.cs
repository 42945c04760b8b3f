namespace Zq.State.Mall;

public sealed class MallState
{
}
