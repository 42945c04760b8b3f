using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State.Objects;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>
/// One creature of the world as it is seen. The server says where it set out and where it goes; the view walks there, on
/// the ground or in the water, and jumps only when it is far off. This file is its motion; the others are its body, its
/// clips and its casts.
/// </summary>
public sealed partial class ActorView : Component, IUpdate
{
    public const float ModelYawOffset = CharacterRig.ModelYawOffset;

    // Farther from the server's position than this, it jumps: when a move begins, and while it stands.
    private const float MoveJump = 60, StandJump = 64;

    // A second.
    private const float LeastSpeed = 20, WalkingTurn = 720, StandingTurn = 360, FloorSpeed = 300;

    private const float LastStep = 20, FloorJump = 400;

    /// <summary>Who is too far for a model looks for the floor only every so many frames.</summary>
    private const int FramesPerFloor = 4;

    /// <summary>Deeper than this below the terrain is a cave.</summary>
    public const float CaveDepth = 150;

    // It swims in water that is deeper than the one, with its feet the other below the surface.
    private const float SwimDepth = 40, Draught = 32;

    /// <summary>Scene height of the terrain at a server position.</summary>
    public Func<int, int, float?>? Ground;

    /// <summary>Scene height of the floor at a server position, its z as a hint among several.</summary>
    public Func<int, int, int, float?>? Geo;

    /// <summary>Where on a ship, as it is shown, the object with that id stands; null for one who is on none.</summary>
    public Func<int, Vector3?>? Deck;

    private Vector3 _pos;

    /// <summary>The server's position during the last walk.</summary>
    private Vector3? _setOut;

    private float _yaw, _floor = float.NaN;
    private (Vector3 At, float? Height) _found;
    private int _moveSeq = -1;

    /// <summary>The object's <see cref="WorldObject.MoveSeq"/> when it last stood on a deck.</summary>
    private int _deckSeq = -1;

    private bool _swimming, _walking;

    public override int Order => FrameOrder.Actors;

    /// <summary>There from the set-up on.</summary>
    public WorldObject Obj { get; private set; } = null!;

    public bool IsMe { get; set; }
    public Vector3 ViewPos => _pos;

    /// <summary>How far it last jumped to catch up with the server.</summary>
    public float LastSnap { get; private set; }

    public Vector3 HeadPosition => Object.Position + new Vector3(0, MathF.Max(30, 2 * Obj.CollisionHeight + 8), 0);

    private Vector3 ServerPos => WorldCoords.ToScene(Obj.X, Obj.Y, Obj.Z);

    /// <summary>Where it belongs at rest. A death ends a walk without saying where: then that is where it fell.</summary>
    private Vector3 RestPos => _setOut == ServerPos && (Obj.DestX, Obj.DestY) != (Obj.X, Obj.Y) ? _pos : ServerPos;

    /// <summary>A passenger's place, whatever he casts or strikes there; null for anybody else. When his ship is gone he stays until he is moved.</summary>
    private Vector3? Aboard => Deck?.Invoke(Obj.ObjectId) ?? (_deckSeq == Obj.MoveSeq ? _pos : Obj.LastMoveKind == "Vehicle" ? ServerPos : null);

    public void OnStateChanged()
    {
        if (Obj.LastMoveKind == "TeleportToLocation") (_pos, _floor) = (ServerPos, float.NaN);
        else if (!Obj.Moving && Aboard == null && Level(RestPos - _pos).Length() > StandJump) _pos = RestPos with { Y = _pos.Y };
        ChangeWhenRead();
    }

    public void Update() => Step(Time.Delta);

    /// <summary>With 0 it only takes its place and its pose.</summary>
    internal void Step(float seconds)
    {
        if (Obj == null) return;
        if (_changing != null) ChangeWhenRead();
        if (Aboard is { } deck)
        {
            Ride(deck);
            return;
        }
        CatchUp();
        _walking = Walk(seconds);
        SnapGround();
        Float();
        Apply();
        Animate(_walking);
    }

    public void SnapGround()
    {
        var wanted = Obj.Moving ? _pos.Y : RestPos.Y;
        var (x, y, z) = WorldCoords.FromScene(_pos with { Y = wanted });
        if (FloorAt(x, y, z) is { } floor)
        {
            var most = FloorSpeed * Time.Delta;
            _floor = float.IsNaN(_floor) || MathF.Abs(floor - _floor) > FloorJump ? floor : Math.Clamp(floor, _floor - most, _floor + most);
            wanted = _floor;
        }
        // Not in a cave, nor on a bridge or a roof.
        else if (Ground?.Invoke(x, y) is { } ground && wanted >= ground - CaveDepth && wanted <= ground + 8) wanted = ground;
        _pos.Y = wanted;
    }

    public void Apply()
    {
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(_yaw));
        if (Object.LocalPosition != _pos) Object.LocalPosition = _pos;
        if (Object.LocalRotation != rotation) Object.LocalRotation = rotation;
    }

    private float? FloorAt(int x, int y, int z)
    {
        var at = new Vector3(x, y, z);
        var far = !IsMe && Lod?.Distance > DisplayTiers.Current.CharOrig;
        var due = !far || float.IsNaN(_floor) || (Time.Frame + Obj.ObjectId) % FramesPerFloor == 0;
        if (due || Vector3.Distance(at, _found.At) > LastStep) _found = (at, Geo?.Invoke(x, y, z));
        return _found.Height;
    }

    /// <summary>Stands where the server has the object; a view that only changes its body stays where it is.</summary>
    private void Take(WorldObject o)
    {
        if (Obj == o) return;
        (Obj, o.Shown) = (o, Shown);
        (_pos, _yaw, _floor) = (ServerPos, WorldCoords.HeadingToYaw(o.Heading), float.NaN);
    }

    private Whereabouts Shown()
    {
        var (x, y, z) = WorldCoords.FromScene(_pos);
        return new(x, y, z, WorldCoords.YawToHeading(_yaw), _walking);
    }

    protected override void OnDestroyed()
    {
        if (Obj?.Shown?.Target == this) Obj.Shown = null;
    }

    private void CatchUp()
    {
        if (Obj.MoveSeq == _moveSeq) return;
        _moveSeq = Obj.MoveSeq;
        var off = Level(ServerPos - _pos).Length();
        if (off > MoveJump) (_pos, LastSnap) = (ServerPos, off);
    }

    /// <summary>True while it is on its way.</summary>
    private bool Walk(float seconds)
    {
        var o = Obj;
        if (o.Moving) _setOut = ServerPos;
        var goal = o.Moving ? WorldCoords.ToScene(o.DestX, o.DestY, o.DestZ) : RestPos;
        var way = goal - _pos;
        var distance = Level(way).Length();
        var rest = distance - (o.Moving ? Math.Max(0, o.StopDistance) : 0);
        if (rest <= 1 || o.IsDead)
        {
            if (!o.Moving && o.TargetId == 0) TurnTo(WorldCoords.HeadingToYaw(o.Heading), StandingTurn * seconds);
            return false;
        }
        if (rest <= LastStep && !o.Moving)
        {
            _pos = goal with { Y = _pos.Y };
            return false;
        }

        var step = MathF.Min(MathF.Max(LeastSpeed, o.Speed) * seconds, rest);
        _pos += way * (step / distance);
        TurnTo(YawOf(way), WalkingTurn * seconds);
        return step > 0 || o.Moving;
    }

    /// <summary>A passenger stands on the deck, whatever lies below. The ship sails on between the server's reports, and he with it.</summary>
    private void Ride(Vector3 deck)
    {
        (_pos, _deckSeq, _floor, _swimming, _walking) = (deck, Obj.MoveSeq, float.NaN, false, false);
        Apply();
        Animate(false);
    }

    private void Float()
    {
        var (x, y, z) = WorldCoords.FromScene(_pos);
        var depth = WaterSurface.SurfaceZ(x, y) - z ?? 0;
        _swimming = depth > SwimDepth && !Obj.IsDead && !(Ground?.Invoke(x, y) - CaveDepth > _pos.Y);   // a lake may lie above a cave
        if (_swimming) _pos.Y += depth - Draught;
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
        if (Level(target - _pos).LengthSquared() > 1) _yaw = YawOf(target - _pos);
    }

    private static float YawOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
    private static Vector2 Level(Vector3 way) => new(way.X, way.Z);
}
