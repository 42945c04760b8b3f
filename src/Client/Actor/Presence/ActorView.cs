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
/// One creature of the world as it is seen. It walks where the server says, on the ground or in the water, and jumps only
/// when it is far off. This file is its place and its ground; the others are its walk, its body, its clips and its casts.
/// </summary>
public sealed partial class ActorView : Component, IUpdate
{
    public const float ModelYawOffset = CharacterRig.ModelYawOffset;

    private const float FloorSpeed = 300, FloorJump = 400, SameFloor = 20;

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

    /// <summary>The creature with that id, for who follows it; null when it isn't in sight.</summary>
    public Func<int, WorldObject?>? Known;

    private Vector3 _pos;
    private float _yaw, _floor = float.NaN;
    private (Vector3 At, float? Height) _found;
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

    /// <summary>A passenger's place, whatever he casts or strikes there; null for anybody else. When his ship is gone he stays until he is moved.</summary>
    private Vector3? Aboard => Deck?.Invoke(Obj.ObjectId) ?? (_walk.Aboard ? _walk.Goal : null);

    public void OnStateChanged()
    {
        Heed();
        ChangeWhenRead();
    }

    public void Update() => Step(Time.Delta);

    /// <summary>With 0 it only takes its place and its pose.</summary>
    internal void Step(float seconds)
    {
        if (Obj == null) return;
        if (_changing != null) ChangeWhenRead();
        Heed();
        if (Aboard is { } deck)
        {
            Ride(deck);
            return;
        }
        _walking = Advance(seconds);
        SnapGround();
        Float();
        Apply();
        Animate(_walking);
    }

    public void SnapGround()
    {
        var wanted = _walk.On ? _pos.Y : _walk.Goal.Y;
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
        if (due || Vector3.Distance(at, _found.At) > SameFloor) _found = (at, Geo?.Invoke(x, y, z));
        return _found.Height;
    }

    /// <summary>Stands where the server has the object; a view that only changes its body stays where it is.</summary>
    internal void Take(WorldObject o)
    {
        if (Obj == o) return;
        (Obj, o.Shown) = (o, Shown);
        (_pos, _floor) = (ServerPos, float.NaN);
        _yaw = _facing = WorldCoords.HeadingToYaw(o.Heading);
        (_heeded, _walk) = (Said, o.Moving ? SetOut() : Stand());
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

    /// <summary>A passenger stands on the deck, whatever lies below. The ship sails on between the server's reports, and he with it.</summary>
    private void Ride(Vector3 deck)
    {
        (_pos, _walk, _floor, _swimming, _walking) = (deck, new(deck, Aboard: true), float.NaN, false, false);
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

    private static Vector2 Level(Vector3 way) => new(way.X, way.Z);
}
