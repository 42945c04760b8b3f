namespace Zq.State.CommandChannel;

public sealed class CommandChannelState
{
}
