using Zq.State.Shortcuts;

namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void DoAction(int id) { }
    private void UseSlot(int slot) { }
    private void Pend(ShortcutType type, int id, int level, string name) { }
}
