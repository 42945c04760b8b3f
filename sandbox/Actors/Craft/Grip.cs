using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>The joints that a point of a surface follows, and how much each. A joint's name alone is a grip.</summary>
public sealed class Grip(params (string Joint, float Weight)[] holds)
{
    public readonly (string Joint, float Weight)[] Holds = holds;

    public static implicit operator Grip(string joint) => new((joint, 1));

    /// <summary>Keeps the four strongest joints, as many as a vertex can name.</summary>
    public static Grip Mix(Grip a, Grip b, float share)
    {
        if (share <= 0 || share >= 1) return share <= 0 ? a : b;
        var all = a.Holds.Select(h => (h.Joint, Weight: h.Weight * (1 - share))).Concat(b.Holds.Select(h => (h.Joint, Weight: h.Weight * share)));
        var kept = all.GroupBy(h => h.Joint, (joint, same) => (joint, Weight: same.Sum(h => h.Weight))).OrderByDescending(h => h.Weight).Take(4).ToList();
        float sum = kept.Sum(h => h.Weight);
        return new([.. kept.Select(h => (h.joint, h.Weight / sum))]);
    }

    /// <summary>Passes from joint to joint between the marks, which come from the greatest measure down.</summary>
    public static Grip Between(float at, params (float At, string Joint)[] marks)
    {
        int i = 0;
        while (i < marks.Length - 2 && at < marks[i + 1].At) i++;
        return Mix(marks[i].Joint, marks[i + 1].Joint, Noise.Step(marks[i].At, marks[i + 1].At, at));
    }

    public static Func<Vector3, Grip> ByHeight(params (float At, string Joint)[] marks) => p => Between(p.Y, marks);

    /// <summary>The same grip on the other side of the body.</summary>
    public Grip Mirrored() => new([.. Holds.Select(h => (Opposite(h.Joint), h.Weight))]);

    private static string Opposite(string joint) => joint.EndsWith("_R") ? joint[..^1] + "L" : joint.EndsWith("_L") ? joint[..^1] + "R" : joint;
}
