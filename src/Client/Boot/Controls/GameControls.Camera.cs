using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

// The camera: on a rod behind the character, above every floor and before every wall.
public sealed partial class GameControls
{
    private const float CamMax = 1200, EyeHeight = 45, FloorClearance = 15, CamRadius = 6;

    /// <summary>Units a second at which the camera goes back out; in it goes at once.</summary>
    private const float CamReturn = 400;

    /// <summary>From nearer than this, head and shoulders fill the picture.</summary>
    private const float CrampedWithin = 45;

    private const uint Scenery = 1u << StaticLod.GroundLayer;

    /// <summary>Degrees; a positive pitch looks down.</summary>
    public float Yaw, Pitch = 18;

    public float CamDist = 300, CamMin = 6;

    private float _camHit = 1e9f;

    /// <summary>A wall, not the player's zoom, has pushed the camera so near that the character hides the view.</summary>
    public bool Cramped => _camHit < CrampedWithin && _camHit < CamDist / 2 && Owner!.Driver == CameraDriver.Player;

    /// <summary>Coming close, the camera looks at the chest, and at last out of the eyes.</summary>
    private float PivotHeight => CamDist > 60 ? EyeHeight : CamDist > 14 ? 30 + 15 * (CamDist - 14) / 46 : 47;

    private void Turn(Vector2 look, float zoom)
    {
        Yaw += 0.25f * look.X;
        Pitch = Math.Clamp(Pitch - 0.2f * look.Y, -35, 75);
        CamDist = MathF.Max(MathF.Min(CamDist * zoom, CamMax), CamMin);
    }

    private bool Underground(Vector3 feet) => feet.Y < Ground(feet) - ActorView.CaveDepth;

    private void PlaceCamera(Vector3 feet)
    {
        if (Owner!.Driver != CameraDriver.Film) DisplayTiers.SetEye(feet + EyeHeight * Vector3.UnitY);
        var pivot = feet + PivotHeight * Vector3.UnitY;
        var at = pivot - Rotations.Forward(Pitch, Yaw) * CamDist;
        if (!Underground(feet)) at.Y = MathF.Max(at.Y, Ground(at) + FloorClearance);
        var reach = pivot.Y - at.Y + 400;
        if (reach > 0 && Scene.Colliders.Raycast(at with { Y = pivot.Y }, -Vector3.UnitY, reach, Scenery, out var floor))
            at.Y = MathF.Max(at.Y, floor.Point.Y + FloorClearance);
        Owner.PlaceOwn(BeforeWalls(pivot, at), pivot);
    }

    private Vector3 BeforeWalls(Vector3 pivot, Vector3 wanted)
    {
        var length = Vector3.Distance(pivot, wanted);
        if (length <= 1) return wanted;
        var back = (wanted - pivot) / length;
        var free = Scene.Colliders.SphereCast(pivot, CamRadius, back, length, Scenery, out var wall) ? MathF.Max(wall.Distance - 4, 6) : length;
        _camHit = MathF.Min(free, _camHit + CamReturn * Time.Delta);
        return pivot + back * MathF.Min(_camHit, length);
    }
}
