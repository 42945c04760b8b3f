using System.Diagnostics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.State.Objects;
using Zq.World.Render;

namespace Zq.Boot;

// The creatures of the world: reading their files ahead, bringing them out, and the ground under their feet.
public sealed partial class GameScreen
{
    private CrowdLod? _crowd;
    private ActorDirector? _dir;
    private bool _actorsInitialized;

    /// <summary>What was hidden of the own character while he watches from elsewhere, or stands right before the camera.</summary>
    private readonly HashSet<Renderer> _obsOff = [];

    private double _obsNext;

    private string CoverState => CoverOn ? "挡着时" : "放人后";

    private void PrefetchActors()
    {
        List<WorldObject> all = [.. S.World.All.Values];
        ActorDirector.SortNearPlayer(all, S.World.Me);
        all.ForEach(PrefetchArmor);
        Log.Info($"[载入画面] 后台先读种族模型 {all.OfType<PlayerObject>().DistinctBy(RaceModels.Key).Count()} 族");
    }

    /// <summary>For those who come before the director starts; from then on it asks for their files itself.</summary>
    private void PrefetchArmor(WorldObject o)
    {
        if (!_actorsInitialized) ActorFiles.Prefetch(o, o == S.World.Me);
    }

    private void BuildActors()
    {
        _crowd = Make("人物").Add<CrowdLod>();
        _crowd.Cam = _cam;
        _dir = Make("角色们").Add<ActorDirector>();
        (_dir.Crowd, _dir.Geo, _dir.OnSpawned) = (_crowd, StandY, AddPlate);
        _dir.Ground = (x, y) => _world?.HeightAt(x, y);
        _dir.Deck = id => _vehicles?.DeckOf(id);
        _dir.Covered = () => CoverOn;
        S.World.Appeared += PrefetchArmor;
        S.World.Changed += PrefetchArmor;
    }

    private void StartInitialActors()
    {
        if (_actorsInitialized || _dir == null) return;
        _actorsInitialized = true;
        DisplayTiers.BeginSceneTransition(1);
        _dir.InitialActorsReady += () => Log.Info($"[载入画面] 开场角色全部出来（{CoverState}）：{ActorLoadClock.Text}");
        var watch = Stopwatch.StartNew();
        _dir.Init(S);
        Log.Info($"[载入画面] 角色开场 {watch.ElapsedMilliseconds} 毫秒（{CoverState}）");
        Scene.Routines.Start(StartEffectsSoon(), _dir);
    }

    /// <summary>Scene height of what a creature stands on at a server position; null where nothing is known.</summary>
    private float? StandY(int x, int y, int zHint) => StandHeight.At(Scene.Colliders, _world, x, y, zHint);

    private void TickActors()
    {
        HideOwnBody();
        NpcModels.Trim();
        ArmorModels.Trim();
    }

    private void HideOwnBody()
    {
        if (!S.Screen.Observing && _ctl is not { Cramped: true })
        {
            foreach (var renderer in _obsOff) renderer.Enabled = true;
            _obsOff.Clear();
            _obsNext = 0;
        }
        // Again and again: he may put something on meanwhile.
        else if (_dir?.Me is { } me && Time.Now >= _obsNext)
        {
            _obsNext = Time.Now + 0.5;
            foreach (var renderer in me.Object.GetInChildren<Renderer>().Where(r => r.Enabled))
            {
                renderer.Enabled = false;
                _obsOff.Add(renderer);
            }
        }
    }

    private void ForgetActors()
    {
        (_crowd, _dir, _hkJob, _actorsInitialized, _effectsStarted) = (null, null, null, false, false);
        _obsOff.Clear();
        DisplayTiers.CompleteSceneTransition();
    }
}
