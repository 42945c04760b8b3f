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
using Zq.State.Trade;
using Zq.World.Coords;

namespace Zq.Actor.Presence;

/// <summary>
/// Keeps one view for each creature that the session knows, and tells the views of blows, casts, gestures and deaths.
/// Set the hooks, then call <see cref="Init"/>.
/// </summary>
public sealed class ActorDirector : Component, IUpdate
{
    private const int StalePerFrame = 8;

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

    /// <summary>Whether the world is hidden from the player. Then nobody minds a long frame, and a player costs no more than an NPC.</summary>
    public Func<bool>? Covered;

    public Action<ActorView>? OnSpawned;

    /// <summary>All who were there at <see cref="Init"/> are out.</summary>
    public Action? InitialActorsReady;

    private readonly Dictionary<int, ActorView> _views = [];

    /// <summary>Of those who have no body yet: they walk from the first, and nobody comes into sight behind his time.</summary>
    private readonly Dictionary<int, ActorView> _bodiless = [];

    /// <summary>Newcomers whose files workers are still reading, or for whom their frame had no room.</summary>
    private readonly List<Waiter> _waiting = [];

    /// <summary>Those whose views may have lacked what the last pack has brought, or need another body.</summary>
    private readonly List<Waiter> _stale = [];

    private GameSession? _s;
    private byte[]? _playerGlb;
    private DataCaches.News _news;
    private bool _inSequence;
    private int _spent;

    private sealed class Waiter(WorldObject o)
    {
        public readonly WorldObject Obj = o;
        public Task? Reading;
        public bool SinceEntry;
    }

    public override int Order => FrameOrder.Actors - 1;

    /// <summary>By object id. Not to be changed from outside; a foreach over it makes no garbage.</summary>
    public Dictionary<int, ActorView> Views => _views;

    /// <summary>The view of the own character, once it is out.</summary>
    public ActorView? Me => _s?.World.Me is { } me ? ViewOf(me.ObjectId) : null;

    /// <summary>True from <see cref="InitialActorsReady"/> on.</summary>
    public bool Ready { get; private set; }

    private WorldObjects World => _s!.World;

    public ActorView? ViewOf(int objectId) => _views.GetValueOrDefault(objectId);

    private ActorView? AnyViewOf(int objectId) => ViewOf(objectId) ?? _bodiless.GetValueOrDefault(objectId);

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
        session.Skills.Cast += OnCast;
        session.SkillExtra.Canceled += OnCanceled;
        session.Social.Played += OnSocial;
        session.Preview.Changed += OnFitting;
        foreach (var o in World.All.Values) Newcomer(o);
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
        _s.Skills.Cast -= OnCast;
        _s.SkillExtra.Canceled -= OnCanceled;
        _s.Social.Played -= OnSocial;
        _s.Preview.Changed -= OnFitting;
    }

    public void Update()
    {
        if (_s == null) return;
        while (_spent < FrameBudget && NearestRead() is { } next) Spawn(next);
        _spent = 0;
        RefreshStale();
    }

    /// <summary>At once; nothing when it has a view already.</summary>
    public void Spawn(WorldObject? o)
    {
        if (o == null) return;
        StopWaitingFor(o.ObjectId);
        if (!Exists || _views.ContainsKey(o.ObjectId)) return;
        _spent += o is PlayerObject && Covered?.Invoke() != true ? PlayerCost : 1;
        var view = _views[o.ObjectId] = Newcomer(o);
        _bodiless.Remove(o.ObjectId);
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

    private ActorView Newcomer(WorldObject o)
    {
        if (_bodiless.TryGetValue(o.ObjectId, out var view))
        {
            if (view.Obj == o) return view;
            view.Object.Destroy();
        }
        var holder = new SceneObject($"{o.Kind} {o.ObjectId} {o.Name}", Object);
        holder.Add<WorldObjectTag>().ObjectId = o.ObjectId;
        view = _bodiless[o.ObjectId] = holder.Add<ActorView>();
        (view.Ground, view.Geo, view.Deck, view.Known) = (Ground, Geo, Deck, World.All.GetValueOrDefault);
        view.Take(o);
        return view;
    }

    public void OnAppeared(WorldObject o)
    {
        if (ViewOf(o.ObjectId) is { } view)
        {
            if (!view.Fits(o)) ChangeBody(view, o);
            return;
        }
        Newcomer(o).OnStateChanged();
        if (!_inSequence || o is not PlayerObject) Admit(o);
    }

    public void OnChanged(WorldObject o)
    {
        if (o == World.Me) World.Me.Fitting = Fitted(World.Me, _s!.Preview);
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

    /// <summary>The NPCs whose files have been read, then the own character and the players: like all newcomers, nearest first and a few a frame.</summary>
    private IEnumerator InitialSequence()
    {
        _inSequence = true;
        Enqueue(World.All.Values.OfType<NpcObject>());
        while (NearestRead() != null) yield return null;

        _inSequence = false;
        Enqueue(World.All.Values.Where(o => o is not NpcObject));
        while (_waiting.Exists(static waiter => waiter.SinceEntry)) yield return null;
        Ready = true;
        InitialActorsReady?.Invoke();
    }

    private void Enqueue(IEnumerable<WorldObject> objects)
    {
        List<WorldObject> list = [.. objects.Where(o => ViewOf(o.ObjectId) == null && WaiterOf(o.ObjectId) == null)];
        SortNearPlayer(list, World.Me);
        foreach (var o in list) _waiting.Add(new Waiter(o) { SinceEntry = true, Reading = Prefetch(o) });
    }

    /// <summary>Spawns a newcomer now if that holds up no frame and passes nobody who waits, else when its turn comes.</summary>
    private void Admit(WorldObject o)
    {
        if (WaiterOf(o.ObjectId)?.Obj == o) return;
        StopWaitingFor(o.ObjectId);
        var reading = Prefetch(o);
        if (Crowd == null || _waiting.Count == 0 && _spent < FrameBudget && reading.IsCompleted) Spawn(o);
        else _waiting.Add(new Waiter(o) { Reading = reading });
    }

    private Task Prefetch(WorldObject o) => Crowd == null ? Task.CompletedTask : ActorFiles.Prefetch(o, o == World.Me);

    private bool IsRead(Waiter waiter) => Crowd == null || ActorFiles.AreRead(waiter.Obj, waiter.Obj == World.Me, ref waiter.Reading);

    /// <summary>Of those who wait, the nearest whose files have been read.</summary>
    private WorldObject? NearestRead()
    {
        while (true)
        {
            Waiter? nearest = null;
            foreach (var waiter in _waiting)
            {
                if (waiter.Reading is { IsCompleted: false }) continue;
                if (nearest == null || SquaredDistance(waiter.Obj, World.Me) < SquaredDistance(nearest.Obj, World.Me)) nearest = waiter;
            }
            if (nearest == null || IsRead(nearest)) return nearest?.Obj;
        }
    }

    private Waiter? WaiterOf(int id)
    {
        foreach (var waiter in _waiting)
            if (waiter.Obj.ObjectId == id) return waiter;
        return null;
    }

    private void StopWaitingFor(int id)
    {
        if (WaiterOf(id) is { } waiter) _waiting.Remove(waiter);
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

    /// <summary>A player who becomes another keeps his old body until the new one has been read.</summary>
    private void ChangeBody(ActorView view, WorldObject o)
    {
        if (view.Obj != o || Prefetch(o).IsCompleted) Embody(view, o);
        else if (!_stale.Exists(stale => stale.Obj == view.Obj)) _stale.Insert(0, new Waiter(o));
    }

    /// <summary>Views get the bodies and clothes that a late pack has brought: the nearest first, so the own character before all.</summary>
    private void RefreshStale()
    {
        if (_news.Arrived() && Crowd != null)
        {
            _stale.Clear();
            _stale.AddRange(_views.Values.Select(view => new Waiter(view.Obj)).OrderBy(stale => SquaredDistance(stale.Obj, World.Me)));
        }
        for (int i = 0, seen = 0; i < _stale.Count && seen < StalePerFrame; seen++)
        {
            var view = ViewOf(_stale[i].Obj.ObjectId);
            if (view != null && !IsRead(_stale[i]))
            {
                i++;
                continue;
            }
            _stale.RemoveAt(i);
            if (view != null && Refresh(view)) return;
        }
    }

    /// <summary>True when that was work enough for one frame: a new body, or a player's clothes.</summary>
    private bool Refresh(ActorView view)
    {
        if (!view.Fits(view.Obj) || ModelsOf(view.Obj) is var (fine, orig) && (fine, orig) != (view.Lod?.Fine?.Source, view.Lod?.Orig?.Source))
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
        StopWaitingFor(id);
        if (!_views.Remove(id, out var view) && !_bodiless.Remove(id, out view)) return;
        LeaveCrowd(view);
        view.Object.Destroy();
    }

    private void OnAttacked(AttackInfo attack)
    {
        AnyViewOf(attack.AttackerId)?.PlayAttack(WorldCoords.ToScene(attack.TargetX, attack.TargetY, attack.TargetZ));
        foreach (var hit in attack.Hits)
            if (!hit.Miss) ViewOf(hit.TargetId)?.PlayHurt();
    }

    private void OnCast(CastInfo cast)
    {
        if (AnyViewOf(cast.CasterId) is not { } caster) return;
        if (cast.HitTimeMs > 0) caster.Halt();
        if (!ShotSkills.IsShot(cast.SkillId)) caster.PlayCast(cast.HitTimeMs, WorldCoords.ToScene(cast.TargetX, cast.TargetY, cast.TargetZ), cast.SkillId);
    }

    private void OnFitting()
    {
        if (World.Me is { } me) OnChanged(me);
    }

    /// <summary>The own clothes with those over them that a tailor lets him try on; null when there are none.</summary>
    private static int[]? Fitted(PlayerObject me, PreviewState tailor)
    {
        // The server may name all that he has on: what isn't the tailor's is his own.
        var tried = tailor.Open ? Array.FindAll(tailor.Worn, id => tailor.Items.Exists(item => item.ItemId == id)) : [];
        if (tried.Length == 0) return null;
        int[] shown = [.. me.PaperdollDisplay];
        foreach (var id in tried)
        {
            (shown[7], shown[8]) = WeaponModels.TakeUp(id, shown[7], shown[8]);
            ArmorModels.PutOn(shown, RaceModels.Key(me), id);
        }
        return shown;
    }

    private void OnCanceled(int caster) => AnyViewOf(caster)?.BreakOff();
    private void OnSocial(int id, int actionId) => ViewOf(id)?.PlaySocial(actionId);
}
