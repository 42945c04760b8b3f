namespace Zq.State.Olympiad;

public sealed class OlympiadState
{
}
