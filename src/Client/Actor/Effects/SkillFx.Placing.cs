/*
 * Turns an effect's data into a position and a rotation in the scene. Put places an effect on the
 * caster or the target, and Launch sends one from the caster to the target. Both resolve ids
 * through View, find a bone or a point on the body's axis, and end in Spawn, which may return
 * null. Bodies registered with AddBody are shared by all instances and stay until RemoveBody.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Scenes;
using EngineLog = Zq.Engine.Basics.Log;

namespace Zq.Actor.Effects;

// Where on a body an effect sits, and how it is turned.
public sealed partial class SkillFx
{
    /// <summary>From the feet to the middle of one whose size is not known.</summary>
    private const float CommonHeight = 23;

    private static readonly Dictionary<int, Body> _extra = [];
    /// <summary>
    /// Names already logged as missing, so that each is reported once.
    /// </summary>
    private readonly HashSet<string> _missing = [];

    /// <summary>Anything that an effect can sit on: a character's view, or an actor of a cut-scene with its rig.</summary>
    public sealed class Body
    {
        public required SceneObject T;
        /// <summary>
        /// When this is set, bones are looked up in the view's rigs and Rig is ignored.
        /// </summary>
        public ActorView? View;
        public CharacterRig? Rig;

        /// <summary>Whether it has a collision cylinder; the height reaches to the middle of the body.</summary>
        public bool HasObj;
        public float ColR, ColH;

        /// <summary>Seconds after the hit time: the release, the end of the casting effects, the end of the animation.</summary>
        public float ReleaseLead, StopLead, ReleaseFull;
    }

    /// <summary>Brightness of what lies at the caster's feet.</summary>
    public static float FeetBright { get; set; } = 0.35f;

    /// <summary>It wins over a view of the same id.</summary>
    public static void AddBody(int id, Body body) => _extra[id] = body;

    public static void RemoveBody(int id) => _extra.Remove(id);

    /// <summary>
    /// The numbers are copied, so a Body kept for long goes stale; View makes a new one at each
    /// call.
    /// </summary>
    public static Body FromView(ActorView view) => new()
    {
        T = view.Object,
        View = view,
        HasObj = view.Obj != null,
        ColR = view.Obj?.CollisionRadius ?? 0,
        ColH = view.Obj?.CollisionHeight ?? 0,
        ReleaseLead = view.ReleaseLead,
        StopLead = view.CastFxStopLead,
        ReleaseFull = view.ReleaseFull,
    };

    /// <summary>
    /// A cylinder height below 10 counts as 10, so even a flat body has a middle above its feet.
    /// </summary>
    public static float H(Body body) => body.HasObj ? MathF.Max(10, body.ColH) : CommonHeight;

    public static Vector3 Center(Body body) => body.T.Position + Vector3.UnitY * H(body);

    public static SceneObject? FindBone(Body body, string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        // The fine rig serves only while it is shown; otherwise the bone comes from Orig, so that
        // the effect sits on the rig in use.
        var rig = body.View == null ? body.Rig : body.View.Lod?.Fine is { Shown: true } fine ? fine : body.View.Lod?.Orig;
        return rig?.Bone(name) is { Exists: true } bone ? bone : null;
    }

    /// <summary>The rotation that looks level from one place towards another; null when they lie over one another.</summary>
    public static Quaternion? Facing(Vector3 from, Vector3 to)
    {
        // Height is dropped first, so a target straight overhead gives null: 0.6 along both x and
        // z makes 0.72, which is not above 1.
        var way = (to - from) with { Y = 0 };
        return way.LengthSquared() > 1 ? Rotations.Towards(way) : null;
    }

    private Body? View(int id)
    {
        if (id == 0) return null;
        // A registered body whose object is gone gives null; it does not fall back to the
        // director's view.
        if (_extra.TryGetValue(id, out var extra)) return extra.T.Exists ? extra : null;
        return ViewOf(id) is { } view ? FromView(view) : null;
    }

    /// <summary>
    /// The named bone comes first, then the hand that On asks for, then a point on the axis. With H
    /// at 23 that point is 23 above the feet, or 46 for Above.
    /// </summary>
    private static (Vector3 Point, SceneObject? Bone) AttachPoint(Body body, Item item)
    {
        var bone = FindBone(body, item.Bone) ?? item.On switch
        {
            Item.RightHand => FindBone(body, WeaponModels.RightBone),
            Item.LeftHand => FindBone(body, WeaponModels.LeftBone) ?? FindBone(body, WeaponModels.ShieldBone),
            _ => null,
        };
        return (bone?.Position ?? body.T.Position + Vector3.UnitY * H(body) * (item.On == Item.Above ? 2 : 1), bone);
    }

    private static Vector3 Offset(Item item, Body? body, Quaternion facing)
    {
        // With radius 8 and height 20, an Off of (1, 0, -1) means 8 forward and 20 down, which
        // leads from the middle to the feet. Without a cylinder Off is in plain scene units.
        var (radius, height) = item.Cyl && body is { HasObj: true } ? (MathF.Max(4, body.ColR), H(body)) : (1, 1);
        return Vector3.Transform(new Vector3(item.Off.Y * radius, item.Off.Z * height, item.Off.X * radius), facing);
    }

    private static Quaternion Turned(Item item, Quaternion facing)
    {
        var own = item.Rot is { } rot ? Rotations.Euler(Vector3.DegreesToRadians(new Vector3(-rot.X, rot.Y, -rot.Z))) : Quaternion.Identity;
        // The item's own turn is applied first and the facing after it.
        return item.Abs ? own : facing * own;
    }

    private SceneObject? Put(Item item, int caster, int target, Vector3 targetPoint, float hold, bool forceTarget)
    {
        var onTarget = forceTarget || item.Tgt;
        // A target without a body still gets its effect, at the point that the cast named; a
        // caster without one gets none.
        if (View(onTarget ? target : caster) is not { } anchor)
            return onTarget ? Spawn(item, targetPoint + Vector3.UnitY * CommonHeight, Turned(item, Quaternion.Identity), hold) : null;

        // On a target the effect looks towards the caster. Where that gives no direction, the
        // body's own rotation serves.
        var facing = (onTarget && View(caster) is { } other ? Facing(anchor.T.Position, other.T.Position) : null) ?? anchor.T.Rotation;
        var (point, bone) = AttachPoint(anchor, item);
        // Offsets start from the middle of the body, so about one height down is the ground.
        var atFeet = !onTarget && item.Cyl && item.Off.Z <= -0.9f;
        var effect = Spawn(item, point + Offset(item, anchor, facing), Turned(item, facing), hold, atFeet ? FeetBright : 1);
        // What a release spawns carries a hold of -1, so it follows only when CoordFollow is set.
        if (effect != null && !item.Abs && (hold > 0 || FxLibrary.CoordFollow)) FxFollow.Attach(effect, bone ?? anchor.T);
        return effect;
    }

    private void Launch(Item item, in Job job)
    {
        var (caster, target) = (View(job.Caster), View(job.Target));
        // The offset belongs to the fallback at the centre only; a start at a bone is used as it
        // is.
        var start = caster == null ? job.TargetPos + Offset(item, null, Quaternion.Identity)
            : (FindBone(caster, item.Bone) ?? FindBone(caster, WeaponModels.RightBone))?.Position ?? Center(caster) + Offset(item, caster, caster.T.Rotation);
        var end = target != null ? Center(target) : job.TargetPos + Vector3.UnitY * CommonHeight;
        // Points within 0.1 of each other give no usable direction.
        var rotation = Vector3.DistanceSquared(start, end) > 0.01f ? Rotations.Towards(end - start) : Quaternion.Identity;
        if (Spawn(item, start, rotation, job.E.FlyTime + 0.5f) is not { } projectile) return;

        var flight = projectile.Add<FxMove>();
        (flight.From, flight.To, flight.Duration) = (start, end, job.E.FlyTime);
        // The end is kept relative to the target, so that the flight can be led to one who moves.
        if (target != null) (flight.Target, flight.TargetOffset) = (target.T, end - target.T.Position);
    }

    private SceneObject? Spawn(Item item, Vector3 position, Quaternion rotation, float hold, float bright = 1)
    {
        if (!HasRoom()) return null;
        var effect = Started(FxLibrary.Spawn(item.Fx, position, rotation, hold, item.Scale, bright));
        if (effect == null) Missing(item.Fx);
        return effect;
    }

    private void Missing(string name)
    {
        if (_missing.Add(name)) EngineLog.Info("[技能特效] 效果 " + name + " 特效库建不起来（记账：拖光／光束／震屏等还没做）");
    }
}
