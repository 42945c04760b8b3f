namespace Zq.State.Shortcuts;

public sealed class ShortcutState
{
}
