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
    private const float EyeHeight = 45, CameraClearance = 15, CameraRadius = 8, ArrivedWithin = 15;

    public Camera? Cam;
    public WorldStreamer? World;

    /// <summary>Whether a point (from the top left) lies on a button or panel of the screen.</summary>
    public Func<Vector2, bool>? IsOverButtons;

    /// <summary>Told when the figure begins or stops to run.</summary>
    public Action<bool>? OnRunning;

    public float RunSpeed = 130, CamDist = 260, Yaw, Pitch = 18;
    public string Status = "";

    private readonly Gestures _gestures = new();
    private Vector3? _target;
    private bool _running;

    /// <summary>Once the fields are set.</summary>
    public void Init()
    {
        var forward = Object.Forward;
        Yaw = float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z));
    }

    public void Update()
    {
        if (Cam == null) return;
        var input = _gestures.ReadInput(IsOverButtons);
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
        if (GroundRay.Find(origin, direction, Ground) is not { } distance)
        {
            Status = "那里没有地面";
            return;
        }
        _target = origin + direction * distance;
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

    private GuiStyle? _knob;
}
