/*
 * Remakes the action window and sorts its two gestures: picking makes an action pending as a
 * shortcut, using performs it.
 */
using Zq.State.Shortcuts;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireAction()
    {
        _actWnd = new() { Open = _actWnd.Open };

        // what it sends
        _actWnd.OnPick = action => Pend(ShortcutType.Action, action.Id, 0, action.Name);
        _actWnd.OnUse = action =>
        {
            // Using drops any pending shortcut first.
            _bar.Pending = null;
            DoAction(action.Id);
        };
    }
}
