using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>
/// Walks a figure over the streamed ground without a server: a stick on the left half of the screen or the keys run,
/// a drag on the right half looks about, a tap selects one of the crowd, a double tap runs to him or to the point.
/// </summary>
public sealed class PlayerPilot : Component, IUpdate, IGuiPass
{
    private const float EyeHeight = 45, CameraClearance = 15, CameraRadius = 8, AtPoint = 15, AtActor = 60;
    private const float PickPixels = 60, PickHeight = 30, PickDistance = 3000;

    public Camera? Cam;
    public WorldStreamer? World;
    public CrowdLod? Crowd;
    public CharacterRig? Rig;

    /// <summary>Whether a point (from the top left) lies on a button or panel of the screen.</summary>
    public Func<Vector2, bool>? IsOverButtons;

    /// <summary>Told whenever the selection changes.</summary>
    public Action<LodActor?>? OnSelect;

    public float RunSpeed = 130, CamDist = 260, Yaw, Pitch = 18;
    public string Status = "";

    private readonly Gestures _gestures = new(pinches: false);
    private Vector3? _target;
    private LodActor? _targetNpc;
    private string? _runClip, _waitClip;
    private double _actUntil;
    private bool _running;
    private GuiStyle? _knob;

    public LodActor? Selected { get; private set; }

    /// <summary>Once the fields are set.</summary>
    public void Init()
    {
        Rig?.FaceParentForward();
        (_runClip, _waitClip) = (Rig?.FindClip("Run_1HS", "Run"), Rig?.FindClip("Wait_1HS", "Wait"));
        Rig?.Play(_waitClip, loop: true);
        var forward = Object.Forward;
        Yaw = float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z));
    }

    /// <summary>Plays the first clip that it has of these once, facing who is selected.</summary>
    public bool Act(params ReadOnlySpan<string> keys)
    {
        if (Rig?.FindClip(keys) is not { } clip) return false;
        Rig.Play(clip, loop: false, restart: true);
        _actUntil = Time.Now + MathF.Max(0.3f, Rig.ClipLength(clip) - 0.1f);
        var way = Selected == null ? default : WayTo(Selected.Object.Position);
        if (way.Length() > 1) Object.Rotation = Rotations.Towards(way);
        return true;
    }

    public void Select(LodActor? actor)
    {
        if (actor == Selected) return;
        Selected = actor;
        OnSelect?.Invoke(actor);
        if (actor != null && _targetNpc == null) Status = "目标：" + actor.Label;
    }

    public void ClearTarget()
    {
        Selected = null;
        OnSelect?.Invoke(null);
        Status = "取消目标";
    }

    /// <summary>Who is seen nearest to a point (from the bottom left), if near enough.</summary>
    public LodActor? PickActor(Vector2 point)
    {
        if (Crowd == null || Cam == null) return null;
        LodActor? nearest = null;
        var least = MathF.Max(1, Math.Min(Gui.ScreenWidth, Gui.ScreenHeight) / 1080f) * PickPixels;
        foreach (var actor in Crowd.Actors)
        {
            var seen = Cam.WorldToScreen(actor.Object.Position + new Vector3(0, PickHeight, 0));
            var distance = Vector2.Distance(new Vector2(seen.X, seen.Y), point);
            if (actor.Distance <= PickDistance && seen.Z > 0 && distance < least) (nearest, least) = (actor, distance);
        }
        return nearest;
    }

    public void Update()
    {
        if (Cam == null || Rig == null) return;
        var input = _gestures.ReadInput(IsOverButtons);
        if (input.SingleTap is { } point && PickActor(point) is { } picked) Select(picked);
        Yaw += 0.25f * input.Look.X;
        Pitch = Math.Clamp(Pitch - 0.2f * input.Look.Y, -35, 75);
        // The wheel counts towards the user, and takes the camera with it.
        CamDist = Math.Clamp(CamDist * (1 + 0.1f * Input.Wheel), 120, 900);
        if (input.DoubleTap is { } tap) OnDoubleTap(tap);

        var forward = Rotations.Forward(0, Yaw);
        var wish = forward * input.Stick.Y + new Vector3(forward.Z, 0, -forward.X) * input.Stick.X;
        if (wish.LengthSquared() > 0.01f) (_target, _targetNpc) = (null, null);
        else wish = TowardsTarget();

        var moving = wish.LengthSquared() > 0.01f;
        if (moving) Run(Vector3.Normalize(wish));
        // Wrong on purpose during an action, so that the first frame after it starts the right clip.
        if (Time.Now < _actUntil) _running = !moving;
        else if (moving != _running) Rig.Play((_running = moving) ? _runClip : _waitClip, loop: true);
        PlaceCamera();
    }

    private Vector3 WayTo(Vector3 place) => (place - Object.Position) with { Y = 0 };

    private Vector3 TowardsTarget()
    {
        if ((_targetNpc?.Object.Position ?? _target) is not { } target) return default;
        var way = WayTo(target);
        if (way.Length() > (_targetNpc != null ? AtActor : AtPoint)) return Vector3.Normalize(way);
        Status = _targetNpc != null ? "到了：" + _targetNpc.Label : "到了";
        (_target, _targetNpc) = (null, null);
        return default;
    }

    private void Run(Vector3 direction)
    {
        var to = Object.Position + direction * RunSpeed * Time.Delta;
        Object.Position = to with { Y = Ground(to) };
        Object.Rotation = Quaternion.Slerp(Object.Rotation, Rotations.Towards(direction), MathF.Min(1, 10 * Time.Delta));
    }

    private void PlaceCamera()
    {
        var eye = Object.Position + new Vector3(0, EyeHeight, 0);
        DisplayTiers.SetEye(eye);
        var back = -Rotations.Forward(Pitch, Yaw);
        // In front of the wall that would hide the figure.
        var free = Scene.Colliders.SphereCast(eye, CameraRadius, back, CamDist, 1u << StaticLod.GroundLayer, out var wall) ? wall.Distance : CamDist;
        var at = eye + back * free;
        at.Y = MathF.Max(at.Y, Ground(at) + CameraClearance);
        Cam!.LookAt(at, eye);
    }

    /// <summary>Height of the ground under a scene point, or of a bridge over it; the point's own where none is loaded.</summary>
    public float Ground(Vector3 p)
    {
        var (x, y, z) = WorldCoords.FromScene(p);
        if (World?.HeightAt(x, y) is not { } ground) return p.Y;
        // Asked from below, the grid names its lowest floor; where that is another one, there is something to stand on.
        var floor = GeoData.HeightIfLoaded(x, y, z);
        return floor > GeoData.HeightIfLoaded(x, y, (int)ground - 64) ? floor.Value : ground;
    }

    /// <summary>Runs to the one or the ground that is seen at the point.</summary>
    internal void OnDoubleTap(Vector2 at)
    {
        if (PickActor(at) is { } actor)
        {
            Select(actor);
            (_targetNpc, Status) = (actor, "跑向 " + actor.Label);
            return;
        }
        var (origin, direction) = Cam!.ScreenToRay(at);
        if (GroundRay.Find(origin, direction, Ground) is not { } distance)
        {
            Status = "那里没有地面";
            return;
        }
        (_target, _targetNpc) = (origin + direction * distance, null);
        var (x, y, _) = WorldCoords.FromScene(_target.Value);
        Status = $"跑过去：x {x}、y {y}";
    }

    public void OnGui()
    {
        if (_gestures.StickOrigin is not { } pressed) return;
        var radius = Gestures.StickRadius;
        var offset = _gestures.Deflection * radius;
        var origin = pressed with { Y = Gui.ScreenHeight - pressed.Y };
        var knob = origin + new Vector2(offset.X, -offset.Y);
        Gui.Fill(new Rect(origin.X - radius, origin.Y - radius, 2 * radius, 2 * radius), new Color(0, 0, 0, 0.25f));
        Gui.Label(new Rect(knob.X - 24, knob.Y - 24, 48, 48), "●", _knob ??= new GuiStyle(Skin.Label) { FontSize = 40, Align = Align.MiddleCenter });
    }
}
