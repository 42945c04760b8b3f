namespace Zq.State.Party;

public sealed class PartyExtraState
{
}
