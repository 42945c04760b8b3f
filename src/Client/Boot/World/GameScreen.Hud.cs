using Zq.UI.Hud;
using Zq.UI.NpcDialog;

namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private HudView? _hud;
    private NpcDialogView? _dlg;

    private void BuildHud() { }
    private void BuildControls() { }
    private void TickHud() { }
    private void ForgetHud() => (_hud, _dlg) = (null, null);
}
