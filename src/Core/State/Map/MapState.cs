namespace Zq.State.Map;

public sealed class MapState
{
}
