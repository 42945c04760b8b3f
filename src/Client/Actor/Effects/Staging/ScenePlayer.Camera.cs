using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.Actor.Effects;

// From shot to shot: each glides in from wherever the camera was, then sweeps round what it looks at.
public sealed partial class ScenePlayer
{
    /// <summary>What the camera keeps between itself and a body.</summary>
    private const float Clearance = 15;

    private const float WaitHeight = 300;

    /// <summary>The pose when the shot began.</summary>
    private CameraPose _shotFrom;

    private Dictionary<string, object?>? _cam;
    private float _camAt;
    private bool _wide;

    private readonly record struct Sight(Vector3 Point, Vector3 Facing, float MinDistance = float.NegativeInfinity);

    /// <summary>The world is loaded round the camera. For a scene without a place that is the player's.</summary>
    private void WaitForMap()
    {
        if (Location is not { } at) Owner?.Leave(CameraDriver.Film);
        else if (Owner is { } owner) Drive(owner, owner.Now with { Position = ToScene(at) + WaitHeight * Vector3.UnitY });
    }

    private void BeginShot(Dictionary<string, object?> shot, float at) =>
        (_cam, _camAt, _shotFrom, _wide) = (shot, at, Owner?.Now ?? default, B(shot, "IsWide"));

    private void UpdateCamera(float now)
    {
        if (Owner is not { } owner || _cam is not { } shot) return;
        var sight = SightOf(I(shot, "TargetIndex"), owner.Own);
        var (glideMs, sweepMs) = (F(shot, "Time"), F(shot, "Duration"));
        var sweep = sweepMs <= 0 ? 1 : Math.Clamp((now - _camAt - glideMs) / sweepMs, 0, 1);
        var yaw = F(shot, "Yaw") + sweep * F(shot, "RelYaw") + (B(shot, "IsRelAngle") ? HeadingOf(sight.Facing) : 0);
        var orbit = Rotations.Turn(F(shot, "Pitch") + sweep * F(shot, "RelPitch"), yaw);

        var goal = sight.Point + MathF.Max(F(shot, "dist"), sight.MinDistance) * Vector3.Transform(Vector3.UnitZ, orbit);
        var aim = Vector3.DistanceSquared(goal, sight.Point) > 1 ? Rotations.Towards(sight.Point - goal) : orbit;
        var roll = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(F(shot, "RelRoll")));
        var glide = glideMs <= 0 || B(shot, "IsImmTarget") ? 1 : (now - _camAt) / glideMs;
        var fov = F(shot, "CameraFov") is > 1 and var wanted ? MathF.Min(wanted, 179) : owner.Own.Fov;

        Drive(owner, _shotFrom.Glide(goal, aim * roll, glide) with { Fov = fov });
    }

    private static void Drive(CameraOwner owner, CameraPose pose)
    {
        owner.Drive(CameraDriver.Film, pose);
        DisplayTiers.SetEye(pose.Position);
    }

    /// <summary>Without an actor of that number, 0 is the player's own character.</summary>
    private Sight SightOf(int target, CameraPose players)
    {
        if (ActorOf(target) is { } actor)
        {
            var sight = new Sight(actor.Go.Position + actor.H * Vector3.UnitY, actor.Go.Forward);
            return actor.Rig != null ? sight with { MinDistance = actor.R + Clearance } : sight;
        }
        if (target != 0 || Me is not { Obj: { } own } me) return new Sight(players.Ahead, Vector3.UnitZ);
        return new Sight(me.Object.Position + MathF.Max(10, own.CollisionHeight) * Vector3.UnitY, me.Object.Forward, own.CollisionRadius + Clearance);
    }

    private static Vector3 ToScene(Vector3 serverPoint) => WorldCoords.ToScene(serverPoint.X, serverPoint.Y, serverPoint.Z);
}
