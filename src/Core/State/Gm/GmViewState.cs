namespace Zq.State.Gm;

public sealed class GmViewState
{
}
