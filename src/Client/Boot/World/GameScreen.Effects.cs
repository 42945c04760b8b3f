using System.Collections;
using Zq.Actor.Effects;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private bool _effectsStarted;

    /// <summary>
    /// A routine. They start with the own character, still under the cover, and don't wait for the crowd. The director has
    /// subscribed by then, and hears of a cast before the effects do.
    /// </summary>
    private IEnumerator StartEffectsSoon()
    {
        yield return ReadTablesAhead();
        while (_dir!.Me == null) yield return null;
        StartEffects();
        _effectsStarted = true;
    }

    private void StartEffects()
    {
        var clientData = TestSettings.ClientData;
        var combat = Make("战斗特效").Add<CombatFx>();
        combat.Cam = _cam;
        combat.Init(S, _dir, clientData);
        Scene.Routines.Start(EffectWarmUp.Run(_cam, combat.Object), combat);
        Make("强化光").Add<EnchantGlow>().Init(S, _dir);
        Make("英雄光环").Add<HeroAura>().Init(S, _dir);
        Make("武器流光").Add<WeaponFlow>().Init(S, _dir);
        Make("坐骑").Add<MountFx>().Init(S, _dir);
        StartStaging(clientData);
        Make("钓鱼画面").Add<FishingFx>().Init(S, _dir);
    }
}
