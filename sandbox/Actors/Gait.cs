using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>Turns of joints and the way of the hips at one moment; what isn't named rests.</summary>
public sealed class Pose
{
    public readonly Dictionary<string, Quaternion> Turns = [];
    public Vector3 Hips;

    /// <summary>Degrees: nodding forward, turning to the right, leaning to the left.</summary>
    public void Turn(string joint, float nod, float turn = 0, float lean = 0) =>
        Turns[joint] = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(turn), float.DegreesToRadians(nod), float.DegreesToRadians(lean));

    /// <summary>Puts an ankle somewhere (forwards of the hip, above the ground); the knee follows. The sole is tipped by that many degrees, toes down.</summary>
    public void Step(string side, float forwards, float height, float sole)
    {
        float drop = Skeleton.Hip + Hips.Y - height, reach = MathF.Min(MathF.Sqrt(drop * drop + forwards * forwards), Skeleton.Thigh + Skeleton.Shin - 0.02f);
        float aim = float.RadiansToDegrees(MathF.Atan2(forwards, drop)), thigh = Corner(Skeleton.Thigh, reach, Skeleton.Shin), shin = Corner(Skeleton.Shin, reach, Skeleton.Thigh);
        Turn($"Thigh_{side}", -aim - thigh);
        Turn($"Shin_{side}", thigh + shin);
        Turn($"Foot_{side}", aim - shin + sole);
    }

    /// <summary>The angle between two sides of a triangle, across from the third.</summary>
    private static float Corner(float a, float b, float across) =>
        float.RadiansToDegrees(MathF.Acos(Math.Clamp((a * a + b * b - across * across) / (2 * a * b), -1, 1)));
}

/// <summary>How people stand, walk and run. A clip is a function from its part 0 to 1 to a pose, and ends as it begins.</summary>
public static class Gait
{
    private const int KeysASecond = 20;

    public static readonly (string Name, float Seconds, Func<float, Pose> Pose)[] Clips = [("Wait", 4, Wait), ("Walk", 0.9f, Walk), ("Run", 0.56f, Run)];

    public static IEnumerable<GlbChannel> Record(int[] nodes, float seconds, Func<float, Pose> clip)
    {
        int keys = (int)(seconds * KeysASecond) + 1;
        var times = Enumerable.Range(0, keys).Select(k => seconds * k / (keys - 1)).ToArray();
        var poses = times.Select(t => clip(t / seconds)).ToArray();
        for (int j = 0; j < nodes.Length; j++)
        {
            var (name, _, place) = Skeleton.Joints[j];
            yield return new(nodes[j], times, [.. poses.Select(p => p.Turns.GetValueOrDefault(name, Quaternion.Identity))], null);
            if (name == "Pelvis") yield return new(nodes[j], times, null, [.. poses.Select(p => place + p.Hips)]);
        }
    }

    private static float Wave(float part, float shift = 0) => MathF.Sin((part + shift) * MathF.Tau);

    private static Pose Wait(float t)
    {
        float breath = Wave(t * 2), sway = Wave(t);
        var pose = new Pose { Hips = new(0.35f * sway, -0.25f + 0.06f * breath, 0) };
        pose.Turn("Pelvis", 0, 8, 1.2f * sway);
        pose.Turn("Spine", 1 - 0.6f * breath, -3, -0.8f * sway);
        pose.Turn("Chest", 1 - 1.4f * breath, -4, -0.6f * sway);
        pose.Turn("Head", -1 + 1.2f * breath, -2 + 4 * sway);
        pose.Step("R", -1.6f, Skeleton.Ankle, 0);
        pose.Step("L", 1.4f, Skeleton.Ankle, 0);
        pose.Turn("Arm_R", 4 + breath, 0, -13 - breath);
        pose.Turn("Arm_L", -2 + breath, 0, 13 + breath);
        pose.Turn("Forearm_R", -18 - 2 * breath);
        pose.Turn("Forearm_L", -14 - 2 * breath);
        return pose;
    }

    private static Pose Walk(float t)
    {
        var pose = new Pose { Hips = new(0.35f * Wave(t), -0.55f - 0.4f * MathF.Cos(t * 2 * MathF.Tau), 0) };
        Stride(pose, "R", t, 7.5f, 0.58f, 1.2f);
        Stride(pose, "L", t + 0.5f, 7.5f, 0.58f, 1.2f);
        Upper(pose, t, 3, 5, 24, 16, 14);
        return pose;
    }

    private static Pose Run(float t)
    {
        var pose = new Pose { Hips = new(0, -1.1f - 0.9f * MathF.Cos(t * 2 * MathF.Tau + 0.6f), 0) };
        Stride(pose, "R", t, 10.5f, 0.38f, 8.5f);
        Stride(pose, "L", t + 0.5f, 10.5f, 0.38f, 8.5f);
        Upper(pose, t, 13, 9, 42, 78, 12);
        return pose;
    }

    /// <summary>One foot: on the ground it goes evenly from front to back, for that part of the time; then it swings forwards.</summary>
    private static void Stride(Pose pose, string side, float t, float reach, float ground, float lift)
    {
        t -= MathF.Floor(t);
        if (t < ground)
        {
            float s = t / ground, roll = Noise.Step(0.62f, 1, s);
            pose.Step(side, reach * (1 - 2 * s), Skeleton.Ankle + 2.4f * roll, 32 * roll - 12 * Noise.Step(0.16f, 0, s));
            return;
        }
        float swing = (t - ground) / (1 - ground), up = MathF.Sin(swing * MathF.PI);
        pose.Step(side, reach * (2 * Noise.Ease(swing) - 1), Skeleton.Ankle + 2.4f * (1 - Noise.Step(0, 0.7f, swing)) + lift * up * (1 - 0.35f * swing),
            Noise.Mix(32, -12, Noise.Ease(swing)) + 2.5f * lift * up);
    }

    /// <summary>Shoulders turn against the hips and arms swing against the legs; t counts from the right foot's first touch.</summary>
    private static void Upper(Pose pose, float t, float bow, float twist, float swing, float bent, float inwards)
    {
        float beat = MathF.Cos(t * MathF.Tau);       // 1: right foot and left arm in front
        pose.Turn("Pelvis", bow * 0.3f, -twist * beat, 0);
        pose.Turn("Spine", bow * 0.4f, twist * beat);
        pose.Turn("Chest", bow * 0.4f, twist * beat);
        pose.Turn("Head", -bow * 0.8f, -twist * beat);
        foreach (var (side, x) in new[] { ("R", 1f), ("L", -1f) })
        {
            pose.Turn($"Arm_{side}", swing * beat * x + bow * 0.5f, 0, -inwards * x);
            pose.Turn($"Forearm_{side}", -bent + swing * 0.4f * beat * x);
        }
    }
}
