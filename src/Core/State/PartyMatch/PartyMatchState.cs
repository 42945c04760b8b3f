namespace Zq.State.PartyMatch;

public sealed class PartyMatchState
{
}
