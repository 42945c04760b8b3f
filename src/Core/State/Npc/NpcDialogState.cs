namespace Zq.State.Npc;

public sealed class NpcDialogState
{
}
