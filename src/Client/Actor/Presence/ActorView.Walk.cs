using System.Numerics;
using Zq.State.Objects;
using Zq.World.Coords;

namespace Zq.Actor.Presence;

// Its walk. A server tells where one begins and need say no more: neither that it goes on, whatever else is told of the
// walker meanwhile, nor where and how he stands at its end. So the view keeps it, and the state cannot know.
public sealed partial class ActorView
{
    // Farther from the server's position than this, it jumps: for a movement, and when another packet tells the place.
    private const float MoveJump = 60, StandJump = 64;

    // A second.
    private const float LeastSpeed = 20, WalkingTurn = 720, StandingTurn = 360;

    /// <summary>Who stands this near to where he belongs is put there without a step.</summary>
    private const float LastStep = 20;

    /// <summary>What the last packets said, as far as it concerns the walk.</summary>
    private (int Move, Vector3 At, bool Down, int Turn) _heeded;

    private Walk _walk;

    /// <summary>The way it turns to while it stands.</summary>
    private float _facing;

    /// <param name="Goal">At rest, where it belongs.</param>
    /// <param name="Short">How far from the goal it stops.</param>
    /// <param name="Prey">Whom it follows: then the goal is wherever he is.</param>
    /// <param name="Teleports">The prey's at the beginning.</param>
    private readonly record struct Walk(Vector3 Goal, bool On = false, float Short = 0, WorldObject? Prey = null, int Teleports = 0, bool Aboard = false);

    private (int, Vector3, bool, int) Said => (Obj.MoveSeq, ServerPos, Seated || Obj.FakeDeath || Obj.IsDead, Obj.HeadingSeq);

    /// <summary>Ends the walk where the server has the object: for a cast that takes time.</summary>
    public void Halt()
    {
        Heed();
        if (Aboard == null) _walk = Stand();
    }

    /// <summary>Takes in what the server has said since the last time. Only what really ends a walk does so.</summary>
    private void Heed()
    {
        var (last, o) = (_heeded, Obj);
        _heeded = Said;
        if (_heeded == last) return;
        var moved = _heeded.Move != last.Move;
        var placed = moved || _heeded.At != last.At;
        var sank = _heeded.Down && !last.Down;
        var passing = o.LastMoveKind is "ValidateLocation" or "Cast";   // of a walker they tell only where he is by now

        if (moved && !passing) _walk = o.Moving ? SetOut() : Stand();
        else if (!_walk.Aboard && (sank || placed && !_walk.On)) _walk = placed ? Stand() : new(_pos);

        if (placed && o.LastMoveKind == "TeleportToLocation") (_pos, _floor) = (ServerPos, float.NaN);
        else if (placed && Aboard == null && Level(ServerPos - _pos).Length() is var off && off > (moved ? MoveJump : StandJump))
            (_pos, LastSnap) = (ServerPos, off);
        if (_heeded.Turn != last.Turn && !_walk.On) _facing = WorldCoords.HeadingToYaw(o.Heading);
    }

    private Walk Stand() => new(ServerPos, Aboard: Obj.LastMoveKind == "Vehicle");

    private Walk SetOut()
    {
        var prey = Obj.LastMoveKind == "MoveToPawn" ? Known?.Invoke(Obj.TargetId) : null;
        return new(WorldCoords.ToScene(Obj.DestX, Obj.DestY, Obj.DestZ), On: true, Math.Max(0, Obj.StopDistance), prey, prey?.Teleports ?? 0);
    }

    /// <summary>True while it is on its way.</summary>
    private bool Advance(float seconds)
    {
        if (_walk.Prey is { } prey) _walk = Follow(prey);
        var way = _walk.Goal - _pos;
        var distance = Level(way).Length();
        var rest = distance - _walk.Short;
        if (rest <= 1 || Obj.IsDead)
        {
            if (_walk.On) _walk = new(_pos);
            TurnTo(_facing, StandingTurn * seconds);
            return false;
        }
        if (rest <= LastStep && !_walk.On)
        {
            _pos = _walk.Goal with { Y = _pos.Y };
            return false;
        }

        var step = MathF.Min(MathF.Max(LeastSpeed, Obj.Speed) * seconds, rest);
        _pos += way * (step / distance);
        if (_walk.On) _facing = YawOf(way);   // a few steps that only put him right don't change how he stands
        TurnTo(YawOf(way), WalkingTurn * seconds);
        return step > 0 || _walk.On;
    }

    /// <summary>Until he is gone, or elsewhere at once.</summary>
    private Walk Follow(WorldObject prey)
    {
        var lost = Known?.Invoke(prey.ObjectId) != prey || prey.Teleports != _walk.Teleports;
        var at = prey.Here;
        return lost ? new(_pos) : _walk with { Goal = WorldCoords.ToScene(at.X, at.Y, at.Z) };
    }

    /// <summary>The shorter way round, by at most so many degrees.</summary>
    private void TurnTo(float yaw, float most)
    {
        var left = yaw - _yaw;
        left -= 360 * MathF.Round(left / 360);
        _yaw = MathF.Abs(left) <= most ? yaw : _yaw + MathF.CopySign(most, left);
    }

    private void Face(Vector3 target)
    {
        if (Level(target - _pos).LengthSquared() > 1) _yaw = _facing = YawOf(target - _pos);
    }

    private static float YawOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
}
