namespace Zq.State.Objects;

public sealed class WorldExtraState
{
}
