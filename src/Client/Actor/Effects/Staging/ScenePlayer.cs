/*
 * Takes a scene from its start to its end. Play looks it up, resets the state and takes over the
 * interface and display tier; AfterUpdate then moves the clock on in each frame, runs the items
 * that have fallen due and updates actors and camera. Stop, reached from the clock, the skip
 * button, a new Play or destruction, gives back what was taken. A non-zero _id marks a running
 * scene, and while the map is awaited the clock stands still, so no item is missed.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.World.Render;

namespace Zq.Actor.Effects;

/// <summary>Plays one cut-scene at a time. This file: its start, its clock and its end, at which all that it took is given back.</summary>
public sealed partial class ScenePlayer : CameraEffect, IAfterUpdate, IGuiPass
{
    private const float MapWaitSeconds = 15, LongestStepSeconds = 0.25f, LingerMs = 200;

    public string ClientData = "";

    /// <summary>Whether the map round a server point is loaded.</summary>
    public Func<float, float, bool>? MapReady;

    public Action<float, float>? LoadMap;
    public Action<bool>? MuteMapMusic, HideUi;
    public Action<int>? SendEndPacket;
    public Func<int, IReadOnlyList<string?>?, string> SysMsg = (_, _) => "";
    public Func<SceneObject?>? MakeAirship;

    private GameSession? _s;

    /// <summary>The running scene; 0 for none.</summary>
    private int _id;

    private bool _fromServer;
    private List<object?> _items = [];
    /// <summary>
    /// Index of the first item not run yet. Items must stand in order of their "t", as an early one
    /// behind a later one would wait for it.
    /// </summary>
    private int _next;
    private float _endMs;

    private bool _waitMap;
    private double _waitUntil;

    /// <summary>
    /// The display tier to go back to; -1 while none is remembered.
    /// </summary>
    private int _tierBefore = -1;

    public static ScenePlayer? Instance { get; private set; }
    public static bool Playing => Instance is { Exists: true, _id: not 0 };

    /// <summary>The scene's clock.</summary>
    public float Ms { get; private set; }

    /// <summary>Where the running scene plays, in server coordinates; null for one that plays wherever the player is, and for none.</summary>
    public Vector3? Location { get; private set; }

    public override int Order => FrameOrder.CutScene;

    private ActorView? Me => _s?.World.Me is { } me ? ViewOf(me.ObjectId) : null;

    /// <summary>
    /// False without a place or without the hook, since null == false doesn't hold; such scenes
    /// start at once.
    /// </summary>
    private bool LacksMap => Location is { } at && MapReady?.Invoke(at.X, at.Y) == false;

    public void Init(GameSession session) => (_s, Instance) = (session, this);

    /// <summary>A scene that it replaces ends without a report.</summary>
    public void Play(int id, bool fromServer)
    {
        LoadAll(ClientData);
        // This must come before the tier is remembered below; otherwise the running scene's raised
        // tier would be taken for the player's own.
        Stop(sendEnd: false);
        if (Find(id) is not { } scene)
        {
            Log.Warning("[过场] 没有第 " + id + " 段");
            // The server gets its report for an unknown scene too, as no Stop will follow to send
            // one.
            if (fromServer) SendEnd(id);
            return;
        }

        (_id, _fromServer, _items, _next, Ms) = (id, fromServer, MiniJson.A(scene, "items") ?? [], 0, 0);
        // PlanMoves lets last moves run until _endMs, so the end is worked out first.
        _endMs = EndOf(_items);
        PlanMoves();
        ClearOverlay();
        PrefetchActors();
        BeginMapWait();
        (_cam, _wide) = (null, false);
        HideUi?.Invoke(true);
        _tierBefore = DisplayTiers.Index;
        DisplayTiers.Set(DisplayTiers.All.Length - 1);
        Log.Info($"[过场] 开始第 {id} 段 {S(scene, "name")}（{_items.Count} 项、约 {_endMs / 1000:F1} 秒）{(_waitMap ? "，先等地图" : "")}");
    }

    public void Stop(bool sendEnd)
    {
        if (_id == 0) return;
        // The number is kept for the report, and _id is cleared before the hooks run, so a Stop
        // called from within one returns at once.
        var id = _id;
        (_id, Location) = (0, null);
        RemoveActors();
        Owner?.Leave(CameraDriver.Film);
        StopSounds();
        MuteMapMusic?.Invoke(false);
        HideUi?.Invoke(false);
        if (_tierBefore >= 0) DisplayTiers.Set(_tierBefore);
        _tierBefore = -1;
        if (sendEnd && _fromServer) SendEnd(id);
        Log.Info($"[过场] 结束第 {id} 段");
    }

    public void AfterUpdate()
    {
        if (_id == 0) return;
        // A cover holds the scene for as long as it lasts. Without one, a wait already under way
        // goes on while the map is lacking and the deadline hasn't passed; map loss alone doesn't
        // begin a new wait.
        _waitMap = Covered?.Invoke() == true || _waitMap && Time.RealNow <= _waitUntil && LacksMap;
        if (_waitMap)
        {
            WaitForMap();
            return;
        }

        // A frame that took 2 seconds moves the clock by just 250 ms, so a hitch doesn't swallow
        // part of the scene.
        Ms += 1000 * MathF.Min(Time.UnscaledDelta, LongestStepSeconds);
        // Several overdue items run in one frame, in their order. The index moves on before an
        // item runs, so one that throws isn't tried again in the next frame.
        try
        {
            while (_next < _items.Count && Ms >= F(_items[_next], "t")) Run(_items[_next++], Ms);
            MoveActors(Time.Delta);
            UpdateCamera(Ms);
        }
        finally
        {
            if (Ms > _endMs + LingerMs) Stop(sendEnd: true);   // also a scene that fails in every frame ends
        }
    }

    private void BeginMapWait()
    {
        // LacksMap reads Location, so the place has to be set first.
        Location = FirstLocation(_items);
        (_waitMap, _waitUntil) = (LacksMap, Time.RealNow + MapWaitSeconds);
        if (_waitMap && Location is { } at) LoadMap?.Invoke(at.X, at.Y);
    }

    private void Run(object? item, float now)
    {
        foreach (var command in CommandsOf(item)) RunNpc(command);
        // A shot counts from its planned time, so a late frame doesn't delay its course; the
        // screen effects count from the present clock.
        if (MiniJson.O(item, "cam") is { } shot) BeginShot(shot, F(item, "t"));
        if (MiniJson.O(item, "scr") is { } screen) RunScreen(screen, now);
        if (MiniJson.O(item, "music") is { } sound) RunSound(sound);
    }

    /// <summary>
    /// A failing hook is logged and goes no further, so Play and Stop can finish their work.
    /// </summary>
    private void SendEnd(int id)
    {
        try
        {
            SendEndPacket?.Invoke(id);
        }
        catch (Exception e)
        {
            Log.Warning("[过场] 回报结束失败：" + e.Message);
        }
    }

    protected override void OnDestroyed()
    {
        // A later player may have put itself here through Init, and must not be cleared by an
        // older one's end.
        if (Instance == this) Instance = null;
        Stop(sendEnd: false);
    }
}
