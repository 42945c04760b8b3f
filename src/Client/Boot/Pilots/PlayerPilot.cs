using System.Numerics;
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
/// a drag on the right half looks about, a double tap runs to the point.
/// </summary>
public sealed class PlayerPilot : Component, IUpdate, IGuiPass
{
    private const int None = -2, Mouse = -1;
    private const float DeadZone = 0.15f, EyeHeight = 45, CameraClearance = 15, CameraRadius = 8, ArrivedWithin = 15;
    private const float TapSeconds = 0.3f, TapPixels = 25, DoubleTapSeconds = 0.35f, DoubleTapPixels = 60;
    private const float RayStep = 40;
    private const int RaySteps = 300, RayHalvings = 12;

    public Camera? Cam;
    public WorldStreamer? World;

    /// <summary>Whether a point (from the top left) lies on a button or panel of the screen.</summary>
    public Func<Vector2, bool>? IsOverButtons;

    /// <summary>Told when the figure begins or stops to run.</summary>
    public Action<bool>? OnRunning;

    public float RunSpeed = 130, CamDist = 260, Yaw, Pitch = 18;
    public string Status = "";

    private readonly HashSet<int> _uiFingers = [];
    private int _stickId = None, _lookId = None;
    private Vector2 _stickOrigin, _stickNow, _lookLast, _downPos, _lastTapPos;
    private double _downTime, _lastTapTime = -1;
    private Vector3? _target;
    private bool _running;

    /// <summary>Once the fields are set.</summary>
    public void Init()
    {
        var forward = Object.Forward;
        Yaw = float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z));
    }

    // ---- input ----

    private readonly record struct Wishes(Vector2 Stick, Vector2 Look, Vector2? DoubleTap);

    private static float StickRadius => MathF.Max(60, 0.12f * Gui.ScreenHeight);

    private Wishes ReadInput()
    {
        var (stick, look) = (Vector2.Zero, Vector2.Zero);
        Vector2? doubleTap = null;
        if (Input.Touches.Count == 0 && _uiFingers.Count == 0) ReadMouse(ref stick, ref look, ref doubleTap);
        else ReadTouches(ref stick, ref look, ref doubleTap);
        if (stick.Length() > 1) stick = Vector2.Normalize(stick);
        return new Wishes(stick.Length() < DeadZone ? Vector2.Zero : stick, look, doubleTap);
    }

    private void ReadMouse(ref Vector2 stick, ref Vector2 look, ref Vector2? doubleTap)
    {
        var at = Input.Pointer;
        if (Input.ButtonPressed(0))
        {
            (_downPos, _downTime) = (at, Time.Now);
            if (!OverButtons(at)) Take(Mouse, at);
        }
        if (Input.ButtonHeld(0))
        {
            if (_stickId == Mouse) _stickNow = at;
            if (_lookId == Mouse) (look, _lookLast) = (at - _lookLast, at);
        }
        if (Input.ButtonReleased(0))
        {
            _stickId = _lookId = None;
            if (!OverButtons(at) && Tap(at)) doubleTap = at;
        }
        if (_stickId == Mouse) stick = (_stickNow - _stickOrigin) / StickRadius;
        var keys = new Vector2(Input.Horizontal, Input.Vertical);
        if (keys.LengthSquared() > 0.01f) stick = Vector2.Normalize(keys);
    }

    private void ReadTouches(ref Vector2 stick, ref Vector2 look, ref Vector2? doubleTap)
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Began)
            {
                if (OverButtons(touch.Position)) _uiFingers.Add(touch.Finger);
                else Take(touch.Finger, touch.Position);
                (_downPos, _downTime) = (touch.Position, Time.Now);
            }
            if (_uiFingers.Contains(touch.Finger)) continue;
            if (touch.Finger == _stickId) _stickNow = touch.Position;
            if (touch.Finger == _lookId) (look, _lookLast) = (look + touch.Delta, touch.Position);
        }
        // A finger that is not in the list any more was lifted since the last frame.
        _uiFingers.RemoveWhere(static f => !Touching(f));
        if (_stickId >= 0 && !Touching(_stickId)) Lift(ref _stickId, _stickNow, ref doubleTap);
        if (_lookId >= 0 && !Touching(_lookId)) Lift(ref _lookId, _lookLast, ref doubleTap);
        if (_stickId >= 0) stick = (_stickNow - _stickOrigin) / StickRadius;
    }

    private static bool Touching(int finger)
    {
        foreach (var touch in Input.Touches)
            if (touch.Finger == finger) return true;
        return false;
    }

    private void Lift(ref int id, Vector2 at, ref Vector2? doubleTap)
    {
        id = None;
        if (Tap(at)) doubleTap = at;
    }

    /// <summary>A new press steers on the left half of the screen and looks about on the right.</summary>
    private void Take(int id, Vector2 at)
    {
        if (at.X < Gui.ScreenWidth / 2f)
        {
            if (_stickId == None) (_stickId, _stickOrigin, _stickNow) = (id, at, at);
        }
        else if (_lookId == None)
        {
            (_lookId, _lookLast) = (id, at);
        }
    }

    /// <summary>Judges a release; true for the second one of a double tap.</summary>
    internal bool Tap(Vector2 at)
    {
        if (Vector2.Distance(at, _downPos) > TapPixels || Time.Now - _downTime > TapSeconds) return false;
        if (_lastTapTime > 0 && Time.Now - _lastTapTime < DoubleTapSeconds && Vector2.Distance(at, _lastTapPos) < DoubleTapPixels)
        {
            _lastTapTime = -1;
            return true;
        }
        (_lastTapTime, _lastTapPos) = (Time.Now, at);
        return false;
    }

    private bool OverButtons(Vector2 at) => IsOverButtons?.Invoke(new Vector2(at.X, Gui.ScreenHeight - at.Y)) ?? false;

    // ---- every frame ----

    public void Update()
    {
        if (Cam == null) return;
        var input = ReadInput();
        Yaw += 0.25f * input.Look.X;
        Pitch = Math.Clamp(Pitch - 0.2f * input.Look.Y, -35, 75);
        // The wheel counts towards the user, and takes the camera with it.
        CamDist = Math.Clamp(CamDist * (1 + 0.1f * Input.Wheel), 120, 900);
        if (input.DoubleTap is { } tap) OnDoubleTap(tap);

        var forward = Rotations.Forward(0, Yaw);
        var wish = forward * input.Stick.Y + new Vector3(forward.Z, 0, -forward.X) * input.Stick.X;
        if (wish.LengthSquared() > 0.01f) _target = null;
        else wish = TowardsTarget();

        var moving = wish.LengthSquared() > 0.01f;
        if (moving) Run(Vector3.Normalize(wish));
        if (moving != _running) OnRunning?.Invoke(_running = moving);
        PlaceCamera();
    }

    private Vector3 TowardsTarget()
    {
        if (_target is not { } target) return default;
        var way = (target - Object.Position) with { Y = 0 };
        if (way.Length() > ArrivedWithin) return Vector3.Normalize(way);
        _target = null;
        Status = "到了";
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

    /// <summary>Runs to the ground that is seen at the point.</summary>
    internal void OnDoubleTap(Vector2 at)
    {
        var (origin, direction) = Cam!.ScreenToRay(at);
        for (var i = 1; i <= RaySteps; i++)
        {
            float above = (i - 1) * RayStep, below = i * RayStep;
            if (!Under(below)) continue;
            for (var k = 0; k < RayHalvings; k++)
            {
                var middle = (above + below) / 2;
                if (Under(middle)) below = middle;
                else above = middle;
            }
            var target = origin + direction * below;
            _target = target;
            var (x, y, _) = WorldCoords.FromScene(target);
            Status = $"跑过去：x {x}、y {y}";
            return;
        }
        Status = "那里没有地面";

        bool Under(float distance)
        {
            var p = origin + direction * distance;
            return p.Y <= Ground(p);
        }
    }

    public void OnGui()
    {
        if (_stickId == None) return;
        var radius = StickRadius;
        var offset = _stickNow - _stickOrigin;
        if (offset.Length() > radius) offset *= radius / offset.Length();
        var origin = new Vector2(_stickOrigin.X, Gui.ScreenHeight - _stickOrigin.Y);
        var knob = origin + new Vector2(offset.X, -offset.Y);
        Gui.Fill(new Rect(origin.X - radius, origin.Y - radius, 2 * radius, 2 * radius), new Color(0, 0, 0, 0.25f));
        Gui.Label(new Rect(knob.X - 24, knob.Y - 24, 48, 48), "●", _knob ??= new GuiStyle(Skin.Label) { FontSize = 40, Align = Align.MiddleCenter });
    }

    private GuiStyle? _knob;
}
