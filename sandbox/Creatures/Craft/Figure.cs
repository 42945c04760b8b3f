using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Creatures;

/// <summary>The joints and patches of a creature. The first joint is "Root"; the first patch is the trunk, on which it lies when dead.</summary>
public sealed class Figure
{
    public static readonly (string Suffix, float X)[] Sides = [("_R", 1), ("_L", -1)];

    public readonly List<Patch> Patches = [];

    private readonly List<Joint> _joints = [];
    private (Vector3 At, Grip Grip)[]? _trunk;

    public Skeleton Skeleton => field ??= new(_joints);

    /// <summary>One whose name ends in _R brings its mirror image along.</summary>
    public void Joint(string name, string parent, Vector3 place)
    {
        _joints.Add(new(name, parent, place));
        if (name.EndsWith("_R")) _joints.Add(new(name[..^1] + "L", parent.Replace("_R", "_L"), place with { X = -place.X }));
    }

    /// <summary>Joints name0, name1 … at all points but the last, and the grip of what lies along them.</summary>
    public Func<Vector3, Grip> Chain(string name, string side, string parent, params Vector3[] path)
    {
        string[] names = [.. Enumerable.Range(0, path.Length - 1).Select(i => name + i + side)];
        for (int i = 0; i < names.Length; i++) Joint(names[i], i == 0 ? parent : names[i - 1], path[i]);
        return p =>
        {
            float along = Along(path, p);
            int joint = (int)Round(along);
            return joint == 0 || joint >= names.Length
                ? names[Math.Min(joint, names.Length - 1)]
                : Grip.Mix(names[joint - 1], names[joint], Step(-0.35f, 0.35f, along - joint));
        };
    }

    public void Add(params IEnumerable<Patch> patches) => Patches.AddRange(patches);

    /// <summary>Those without a grip of their own follow the joint.</summary>
    public void Add(string joint, params IEnumerable<Patch> patches) => Add(patches.Select(patch => patch.Hold is null ? patch.Held(joint) : patch));

    /// <summary>How far it reaches to the right, up and forwards.</summary>
    public Vector3 Extent() => Patches.SelectMany(patch => patch.Grid(Detail.Fine).Cast<Vector3>()).Aggregate(Vector3.Max);

    /// <summary>Puts the foot of a chain of three joints down at a way from its place; or lets the body carry it there.</summary>
    /// <param name="hang">Degrees by which the last joint tips forwards over its toe.</param>
    public void Stand(Pose pose, string leg, string side, Vector3 way, float hang = 0, float carried = 0)
    {
        Vector3 hip = Skeleton.PlaceOf(leg + 0 + side), knee = Skeleton.PlaceOf(leg + 1 + side), ankle = Skeleton.PlaceOf(leg + 2 + side);
        var tipped = Pose.Angles(new(hang, 0, 0));
        var target = ankle with { Y = 0 } + way + Vector3.Transform(Vector3.UnitY * ankle.Y, tipped);
        var line = Vector3.Normalize(ankle - hip);
        var bend = knee - hip - line * Vector3.Dot(knee - hip, line);
        var body = pose.TurnOf("Root");
        pose.Reach(leg + 2 + side, Vector3.Lerp(target, Carried(pose, "Root", target), carried), Vector3.Transform(bend, body), bend);
        pose.Face(leg + 2 + side, Quaternion.Slerp(Quaternion.Identity, body, carried) * tipped);
    }

    /// <summary>Lowers the trunk by a share of its way to the ground, and never leaves it below.</summary>
    public void Settle(Pose pose, float share)
    {
        if (share <= 0) return;
        float above = Lowest(pose) + 0.4f;
        pose.Shift.Y -= Min(above, above * share);
    }

    /// <summary>The height of the lowest point of the trunk.</summary>
    public float Lowest(Pose pose)
    {
        _trunk ??= [.. Patches[0].Grid(Detail.Coarse).Cast<Vector3>().Select(p => (p, Patches[0].Hold!(p)))];
        return _trunk.Min(point => point.Grip.Holds.Sum(hold => hold.Weight * Carried(pose, hold.Joint, point.At).Y));
    }

    /// <summary>Where a joint takes a point of the resting figure.</summary>
    public Vector3 Carried(Pose pose, string joint, Vector3 p) => pose.PlaceOf(joint) + Vector3.Transform(p - Skeleton.PlaceOf(joint), pose.TurnOf(joint));

    /// <summary>The number of the nearest stretch of a path, with the share of the way along it.</summary>
    private static float Along(Vector3[] path, Vector3 p) => Enumerable.Range(0, path.Length - 1).Select(i =>
    {
        var stretch = path[i + 1] - path[i];
        float share = Math.Clamp(Vector3.Dot(p - path[i], stretch) / stretch.LengthSquared(), 0, 1);
        return (Far: Vector3.Distance(p, path[i] + stretch * share), At: i + share);
    }).Min().At;
}
