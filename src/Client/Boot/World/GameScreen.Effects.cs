using Zq.Actor.Effects;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    /// <summary>When the first characters are out: the director has subscribed by then, and hears of a cast before the effects do.</summary>
    private void StartEffects()
    {
        var clientData = TestSettings.ClientData;
        var combat = Make("战斗特效").Add<CombatFx>();
        combat.Cam = _cam;
        combat.Init(S, _dir, clientData);
    }
}
