namespace Zq.State.WorldInfo;

public sealed class WorldInfoState
{
}
