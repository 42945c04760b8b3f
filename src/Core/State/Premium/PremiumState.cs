namespace Zq.State.Premium;

public sealed class PremiumState
{
}
