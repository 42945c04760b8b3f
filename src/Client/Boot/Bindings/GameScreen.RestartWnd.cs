/*
 * Shows the restart window at the player's own death and hides it at his revival; events about
 * other objects are ignored by their id.
 */
using Zq.State.Combat;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindRestart()
    {
        _restartWnd = new();

        // the server opens it
        S.Combat.Died += death =>
        {
            if (death.ObjectId == MyId()) _restartWnd.Show(death);
        };
        S.Combat.Revived += id =>
        {
            if (id == MyId()) _restartWnd.Hide();
        };

        // what it sends
        _restartWnd.OnPick = type => CombatRequests.RestartPoint(S, type);
    }
}
