using System.Collections;
using System.Numerics;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Combat;
using Zq.State.Objects;
using Zq.State.Skills;
using Zq.World.Coords;

namespace Zq.Actor.Presence;

/// <summary>
/// Keeps one view for each creature that the session knows, and tells the views of blows, casts, gestures and deaths.
/// Set the hooks, then call <see cref="Init"/>.
/// </summary>
public sealed class ActorDirector : Component, IUpdate
{
    private const int InitialPerFrame = 4, StalePerFrame = 8;

    // What may be spawned in one frame of play: a player has two bodies to dress, and an NPC may be the first of its kind.
    private const int FrameBudget = 4, PlayerCost = 4;

    /// <summary>Without it every view has a plain body.</summary>
    public CrowdLod? Crowd;

    /// <inheritdoc cref="ActorView.Ground"/>
    public Func<int, int, float?>? Ground;

    /// <inheritdoc cref="ActorView.Geo"/>
    public Func<int, int, int, float?>? Geo;

    /// <inheritdoc cref="ActorView.Deck"/>
    public Func<int, Vector3?>? Deck;

    public Action<ActorView>? OnSpawned;

    /// <summary>All who were there at <see cref="Init"/> are out.</summary>
    public Action? InitialActorsReady;

    private readonly Dictionary<int, ActorView> _views = [];

    /// <summary>Players who came while the NPCs of the entry were brought out.</summary>
    private readonly Dictionary<int, WorldObject> _deferred = [];

    /// <summary>Newcomers whose files workers are still reading, or for whom their frame had no room.</summary>
    private readonly List<WorldObject> _waiting = [];

    /// <summary>Those whose views may have lacked what the last pack has brought.</summary>
    private readonly List<WorldObject> _stale = [];

    private GameSession? _s;
    private byte[]? _playerGlb;
    private DataCaches.News _news;
    private bool _inSequence;
    private int _spent;

    public override int Order => FrameOrder.Actors - 1;

    /// <summary>By object id. Not to be changed from outside; a foreach over it makes no garbage.</summary>
    public Dictionary<int, ActorView> Views => _views;

    /// <summary>The view of the own character, once it is out.</summary>
    public ActorView? Me => _s?.World.Me is { } me ? ViewOf(me.ObjectId) : null;

    /// <summary>True from <see cref="InitialActorsReady"/> on.</summary>
    public bool Ready { get; private set; }

    private WorldObjects World => _s!.World;

    public ActorView? ViewOf(int objectId) => _views.GetValueOrDefault(objectId);

    /// <param name="playerGlb">The model of all players where there is no <see cref="Crowd"/>.</param>
    public void Init(GameSession session, byte[]? playerGlb = null)
    {
        (_s, _playerGlb) = (session, playerGlb);
        _news.Arrived();
        ActorView.OnChair = session.WorldExtra.SittingOn.ContainsKey;
        World.Appeared += OnAppeared;
        World.Changed += OnChanged;
        World.Disappeared += OnDisappeared;
        session.Combat.Attacked += OnAttacked;
        session.Combat.Died += OnDied;
        session.Combat.Revived += OnRevived;
        session.Skills.Cast += OnCast;
        session.Social.Played += OnSocial;
        Scene.Routines.Start(InitialSequence(), this);
    }

    protected override void OnDestroyed()
    {
        if (_s == null) return;
        if (ActorView.OnChair?.Target == _s.WorldExtra.SittingOn) ActorView.OnChair = null;
        World.Appeared -= OnAppeared;
        World.Changed -= OnChanged;
        World.Disappeared -= OnDisappeared;
        _s.Combat.Attacked -= OnAttacked;
        _s.Combat.Died -= OnDied;
        _s.Combat.Revived -= OnRevived;
        _s.Skills.Cast -= OnCast;
        _s.Social.Played -= OnSocial;
    }

    public void Update()
    {
        if (_s == null) return;
        while (_spent < FrameBudget && NearestRead() is { } next) Spawn(next);
        _spent = 0;
        RefreshAfterPack();
    }

    /// <summary>At once; nothing when it has a view already.</summary>
    public void Spawn(WorldObject? o)
    {
        if (o == null) return;
        _waiting.Remove(o);
        if (!Exists || _views.ContainsKey(o.ObjectId)) return;
        _spent += o is PlayerObject ? PlayerCost : 1;
        var holder = new SceneObject($"{o.Kind} {o.ObjectId} {o.Name}", Object);
        holder.Add<WorldObjectTag>().ObjectId = o.ObjectId;
        var view = _views[o.ObjectId] = holder.Add<ActorView>();
        (view.Ground, view.Geo, view.Deck) = (Ground, Geo, Deck);
        Embody(view, o);
        try
        {
            OnSpawned?.Invoke(view);
        }
        catch (Exception e)
        {
            Log.Failure("announcing a view", e, o);
        }
    }

    public void OnAppeared(WorldObject o)
    {
        if (ViewOf(o.ObjectId) is { } view)
        {
            if (!view.Fits(o)) Embody(view, o);
        }
        else if (_inSequence && o is PlayerObject) _deferred[o.ObjectId] = o;
        else if (Crowd == null) Spawn(o);
        else Admit(o);
    }

    public void OnChanged(WorldObject o)
    {
        if (ViewOf(o.ObjectId) is { } view && view.Fits(o)) view.OnStateChanged();
        else OnAppeared(o);
    }

    public static void SortNearPlayer(List<WorldObject> list, WorldObject? me) =>
        list.Sort((a, b) => SquaredDistance(a, me).CompareTo(SquaredDistance(b, me)));

    private static long SquaredDistance(WorldObject o, WorldObject? me)
    {
        var (from, to) = (me?.Here ?? default, o.Here);
        var (x, y) = ((long)to.X - from.X, (long)to.Y - from.Y);
        return x * x + y * y;
    }

    /// <summary>NPCs, then the own character, then the players: nearest first, a few a frame.</summary>
    private IEnumerator InitialSequence()
    {
        List<WorldObject> npcs = [.. World.All.Values.OfType<NpcObject>()];
        List<WorldObject> players = [.. World.All.Values.Where(o => o is not NpcObject)];
        _inSequence = true;
        for (var pace = SpawnPaced(npcs); pace.MoveNext();) yield return null;

        if (World.Me is { } me) Spawn(World.All.GetValueOrDefault(me.ObjectId));
        _inSequence = false;
        players = [.. players.Concat(_deferred.Values).Where(o => o != World.Me).DistinctBy(o => o.ObjectId)];
        _deferred.Clear();
        for (var pace = SpawnPaced(players); pace.MoveNext();) yield return null;
        Ready = true;
        InitialActorsReady?.Invoke();
    }

    private IEnumerator SpawnPaced(List<WorldObject> list)
    {
        SortNearPlayer(list, World.Me);
        for (var i = 0; i < list.Count; i++)
        {
            Spawn(World.All.GetValueOrDefault(list[i].ObjectId));
            if (i % InitialPerFrame == InitialPerFrame - 1) yield return null;
        }
    }

    /// <summary>Spawns a newcomer now if that holds up no frame and passes nobody who waits, else when its turn comes.</summary>
    private void Admit(WorldObject o)
    {
        if (_waiting.Contains(o)) return;
        StopWaitingFor(o.ObjectId);
        ActorFiles.Prefetch(o, o == World.Me);
        if (_waiting.Count == 0 && _spent < FrameBudget && !ActorFiles.Loading(o, o == World.Me)) Spawn(o);
        else _waiting.Add(o);
    }

    /// <summary>Of those who wait, the nearest whose files have been read.</summary>
    private WorldObject? NearestRead()
    {
        WorldObject? nearest = null;
        foreach (var o in _waiting)
        {
            if (nearest != null && SquaredDistance(o, World.Me) >= SquaredDistance(nearest, World.Me)) continue;
            if (!ActorFiles.Loading(o, o == World.Me)) nearest = o;
        }
        return nearest;
    }

    private void StopWaitingFor(int id)
    {
        for (var i = _waiting.Count - 1; i >= 0; i--)
            if (_waiting[i].ObjectId == id) _waiting.RemoveAt(i);
    }

    /// <summary>The prototypes of the object's bodies; null when it is no figure of the crowd.</summary>
    private (CharacterRig? Fine, CharacterRig? Orig)? ModelsOf(WorldObject o) => Crowd == null ? null : o switch
    {
        PlayerObject p => RaceModels.Get(RaceModels.Key(p)),
        NpcObject npc when NpcModels.Get(npc.NpcId) is { } model => (null, model),
        _ => null,
    };

    /// <summary>Gives the view a body, dressed, in place of any that it has. An error leaves the others untouched.</summary>
    private void Embody(ActorView view, WorldObject o)
    {
        try
        {
            LeaveCrowd(view);
            view.IsMe = o == World.Me;
            if (ModelsOf(o) is var (fine, orig)) view.SetupLod(o, Crowd!.Add(view.Object, fine, orig, o.Name), orig);
            else view.Setup(o, o.Kind == ObjectKind.Player ? _playerGlb : null);
            view.ApplyWeapons();
            view.Step(0);   // it is drawn in this frame, and its first update may be in the next
        }
        catch (Exception e)
        {
            Log.Failure("giving a body", e, o);
            if (view.Lod == null) view.Setup(o, null);
        }
    }

    /// <summary>Views get the bodies and clothes that a late pack has brought: the nearest first, so the own character before all.</summary>
    private void RefreshAfterPack()
    {
        if (_news.Arrived() && Crowd != null)
        {
            _stale.Clear();
            foreach (var view in _views.Values) _stale.Add(view.Obj);
            SortNearPlayer(_stale, World.Me);
        }
        for (int i = 0, seen = 0; i < _stale.Count && seen < StalePerFrame; seen++)
        {
            var view = ViewOf(_stale[i].ObjectId);
            if (view != null && !IsRead(view))
            {
                i++;
                continue;
            }
            _stale.RemoveAt(i);
            if (view != null && Refresh(view)) return;
        }

        static bool IsRead(ActorView view)
        {
            ActorFiles.Prefetch(view.Obj, view.IsMe);
            return !ActorFiles.Loading(view.Obj, view.IsMe);
        }
    }

    /// <summary>True when that was work enough for one frame: a new body, or a player's clothes.</summary>
    private bool Refresh(ActorView view)
    {
        if (ModelsOf(view.Obj) is var (fine, orig) && (fine, orig) != (view.Lod?.Fine?.Source, view.Lod?.Orig?.Source))
        {
            Embody(view, view.Obj);
            return true;
        }
        view.Redress();
        return view.Obj is PlayerObject;
    }

    private void LeaveCrowd(ActorView view)
    {
        if (view.Lod != null) Crowd?.Actors.Remove(view.Lod);
    }

    private void OnDisappeared(int id)
    {
        _deferred.Remove(id);
        StopWaitingFor(id);
        if (!_views.Remove(id, out var view)) return;
        LeaveCrowd(view);
        view.Object.Destroy();
    }

    private void OnAttacked(AttackInfo attack)
    {
        ViewOf(attack.AttackerId)?.PlayAttack(WorldCoords.ToScene(attack.TargetX, attack.TargetY, attack.TargetZ));
        foreach (var hit in attack.Hits)
            if (!hit.Miss) ViewOf(hit.TargetId)?.PlayHurt();
    }

    private void OnCast(CastInfo cast)
    {
        if (ShotSkills.IsShot(cast.SkillId)) return;
        ViewOf(cast.CasterId)?.PlayCast(cast.HitTimeMs, WorldCoords.ToScene(cast.TargetX, cast.TargetY, cast.TargetZ), cast.SkillId);
    }

    private void OnSocial(int id, int actionId) => ViewOf(id)?.PlaySocial(actionId);
    private void OnDied(DeathInfo death) => ViewOf(death.ObjectId)?.OnStateChanged();
    private void OnRevived(int id) => ViewOf(id)?.OnStateChanged();
}
