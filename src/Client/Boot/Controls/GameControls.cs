using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.State;
using Zq.State.Movement;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Boot;

/// <summary>
/// Turns the player's <see cref="Gestures"/> into requests to move and to select, and keeps the camera behind his character.
/// This file: the frame, and running.
/// </summary>
public sealed partial class GameControls : Component, IUpdate, IGuiPass
{
    /// <summary>Steering is a row of runs to a point so far ahead, renewed so often or at a turn of so many degrees.</summary>
    private const float StickAhead = 250, StickSeconds = 0.25f, StickDegrees = 15;

    public Camera? Cam;
    public CameraOwner? Owner;
    public GameSession? S;
    public ActorDirector? Dir;
    public WorldStreamer? World;

    /// <summary>Whether a point (pixels from the top left) belongs to the interface.</summary>
    public Func<Vector2, bool>? IsOverUi;

    /// <summary>Whether the player can't see his character: then nothing that he holds down moves him.</summary>
    public Func<bool>? IsBlind;

    public Action<string>? Notice;

    /// <summary>Told when the player runs off, or taps on nothing.</summary>
    public Action? Moved;

    /// <summary>What came of the last tap.</summary>
    public string Status = "";

    private readonly Gestures _gestures = new();
    private Vector3 _lastDir;
    private double _nextSend, _noticeAt;
    private bool _sticking;

    public ActorView? Me => Dir?.Me;

    public override int Order => FrameOrder.Controls;

    public void Update()
    {
        if (Me is not { } me || Cam == null) return;
        var wishes = _gestures.ReadInput(IsOverUi);
        if (IsBlind?.Invoke() == true) wishes = new Wishes();
        Turn(wishes.Look, wishes.Zoom);
        if (wishes.SingleTap is { } single) OnTap(single, dbl: false);
        if (wishes.DoubleTap is { } second) OnTap(second, dbl: true);
        InteractWhenConfirmed();
        Steer(me.ViewPos, wishes.Stick);
        PlaceCamera(me.Object.Position);
    }

    public void OnGui() => _gestures.Watch(Gui.Event!);

    private void Steer(Vector3 from, Vector2 stick)
    {
        if (stick == default)
        {
            if (_sticking) SendMove(from, from + _lastDir * 2);   // so short that it stops him
            _sticking = false;
            return;
        }
        var way = Vector3.Normalize(Vector3.Transform(new Vector3(stick.X, 0, stick.Y), Rotations.Turn(0, Yaw)));
        var turned = Vector3.Dot(way, _lastDir) < MathF.Cos(float.DegreesToRadians(StickDegrees));
        if (_sticking && !turned && Time.Now < _nextSend) return;
        SendMove(from, from + way * StickAhead);
        (_nextSend, _lastDir, _sticking) = (Time.Now + StickSeconds, way, true);
    }

    /// <summary>Between scene points; the height of the second is looked up anew.</summary>
    private void SendMove(Vector3 from, Vector3 to)
    {
        if (S!.World.Me!.StoreOpen)
        {
            if (Time.Now < _noticeAt) return;
            _noticeAt = Time.Now + 3;
            Notice?.Invoke("（摆摊中不能移动，要先收摊）");
            return;
        }
        var start = WorldCoords.FromScene(from);
        var (x, y, _) = WorldCoords.FromScene(to);
        var z = GeoData.HeightIfLoaded(x, y, start.Z) ?? (World?.HeightAt(x, y) is { } ground ? (int)MathF.Round(ground) : start.Z);
        MoveRequests.MoveFrom(S, start.X, start.Y, start.Z, x, y, z);
        Moved?.Invoke();
    }

    /// <summary>Height of the terrain at a scene point; far below everything where there is none.</summary>
    private float Ground(Vector3 point) => World?.HeightUnder(point) ?? -100_000;
}
