namespace Zq.State.Clan;

public sealed class ClanExtraState
{
}
