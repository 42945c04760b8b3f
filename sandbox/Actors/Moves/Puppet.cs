using System.Numerics;
using static System.MathF;

namespace Zq.Sandbox.Actors;

/// <summary>Brings a body of any build into the postures of the pattern body, with hands and feet where these put them.</summary>
public sealed class Puppet(Physique physique)
{
    /// <summary>Where a foot rolls over, from under its ankle.</summary>
    private const float Ball = 3.4f, Heel = -1.7f;

    private readonly Skeleton _skeleton = physique.Skeleton();

    /// <summary>The length of its steps against the pattern's.</summary>
    public float Stride => physique.Size * physique.Legs;

    public Motion Perform(Move move, string suffix = "") => new(move.Name + suffix, move.Seconds, t => Take(move.At(t)), move.KeysASecond);

    public Pose Take(Posture p)
    {
        var pose = new Pose(_skeleton);
        var tilt = Pose.Angles(new(p.Tilt, 0, 0));
        Trunk(pose, p, tilt);
        Leg(pose, "R", 1, p.RightFoot, p.Tilt);
        Leg(pose, "L", -1, p.LeftFoot, p.Tilt);
        var between = (pose.PlaceOf("Arm_R") + pose.PlaceOf("Arm_L")) / 2;
        var aim = Vector3.Transform(Aim(p.Right, 1), tilt);
        Arm(pose, "R", 1, p.Right, between + Vector3.Transform(Reach(p.Right, 1), tilt), aim);
        var wrist = between + Vector3.Transform(Reach(p.Left, -1), tilt);
        Arm(pose, "L", -1, p.Left, wrist, Vector3.Transform(Aim(p.Left, -1), tilt));
        // Where the wrist must be depends on how the hand lies, and that on the wrist: a few rounds settle it.
        for (int round = 0; round < 3 && p.Both > 0; round++)
        {
            var onHilt = pose.PlaceOf("Weapon_R_Bone") + aim * p.Apart * physique.Size - (pose.PlaceOf("Weapon_L_Bone") - pose.PlaceOf("Hand_L"));
            Arm(pose, "L", -1, p.Left with { Firm = p.Both }, Vector3.Lerp(wrist, onHilt, p.Both), aim);
        }
        var spin = Pose.Angles(new(0, p.Spin, 0));
        pose.Turns[0] = spin * pose.Turns[0];
        pose.Shift = Vector3.Transform(pose.Shift, spin);
        return pose;
    }

    private void Trunk(Pose pose, Posture p, Quaternion tilt)
    {
        pose.Face("Pelvis", tilt * Pose.Angles(p.Chest * new Vector3(0.35f, 0.45f, -0.3f)));
        pose.Face("Spine", tilt * Pose.Angles(p.Chest * new Vector3(0.7f, 0.72f, 0.5f)));
        pose.Face("Chest", tilt * Pose.Angles(p.Chest));
        pose.Face("Neck", tilt * Pose.Angles((p.Chest + p.Look) / 2));
        pose.Face("Head", tilt * Pose.Angles(p.Look));
        pose.Face("Mane", tilt * Pose.Angles(new(Max(p.Chest.X, p.Look.X * 0.3f) + p.Wind * 0.7f, (p.Chest.Y + p.Look.Y) / 2, 0)));
        pose.Face("Cape", tilt * Pose.Angles(new(Max(p.Chest.X * 0.8f, 0) + p.Wind, p.Chest.Y * 0.8f, 0)));

        // The pelvis is never in the ground, nor so high that a foot would hang.
        pose.Shift = p.Hips * Stride;
        float height = _skeleton.PlaceOf("Pelvis").Y;
        pose.Shift.Y = Max(p.Hips.Y * height / 24, 2.9f * physique.Scale("Pelvis").Z - height);
        if (p.Tilt == 0) pose.Shift.Y -= Max(0, Max(Strain(pose, "R", Ankle(p.RightFoot, 1)), Strain(pose, "L", Ankle(p.LeftFoot, -1))));
    }

    /// <summary>How far the hip must come down for the leg to reach.</summary>
    private float Strain(Pose pose, string side, Vector3 ankle)
    {
        var way = pose.PlaceOf("Thigh_" + side) - ankle;
        float leg = (_skeleton.PlaceOf("Thigh_R").Y - _skeleton.PlaceOf("Foot_R").Y) * 0.997f;
        return way.Y - Sqrt(Max(leg * leg * 0.25f, leg * leg - way.X * way.X - way.Z * way.Z));
    }

    private Vector3 Ankle(Foot foot, float x)
    {
        var pivot = Vector3.UnitZ * (foot.Pitch > 0 ? Ball : Heel);
        var rolled = pivot + Vector3.Transform(Vector3.UnitY * Physique.AnkleY - pivot, Pose.Angles(new(foot.Pitch, 0, 0)));
        float aside = _skeleton.PlaceOf("Foot_R").X + (foot.X - Physique.LegX) * Stride;
        return new Vector3(x * aside, foot.Y * Stride, foot.Z * Stride)
            + Vector3.Transform(rolled * physique.Scale("Foot"), Pose.Angles(new(0, x * foot.Yaw, 0)));
    }

    private void Leg(Pose pose, string side, float x, Foot foot, float tilt)
    {
        var ankle = Ankle(foot, x);
        var hinge = Vector3.Transform(Vector3.UnitX, Pose.Angles(new(0, x * foot.Yaw * Cos(float.DegreesToRadians(tilt)), 0)));
        pose.Reach("Foot_" + side, ankle, Vector3.Cross(ankle - pose.PlaceOf("Thigh_" + side), hinge), Vector3.UnitZ);
        pose.Face("Foot_" + side, Pose.Angles(new(foot.Pitch, x * foot.Yaw, 0)));
    }

    private Vector3 Reach(Hand hand, float x)
    {
        float arm = physique.Size * physique.Arms, within = Math.Clamp(hand.At.X, -Physique.ShoulderX, Physique.ShoulderX);
        // Low hands have to pass the hips, which may be wider than the shoulders.
        float broad = float.Lerp(physique.Shoulders, Max(physique.Shoulders, physique.Hips * 1.05f), Math.Clamp(-hand.At.Y / 10, 0, 1));
        float aside = within * broad * physique.Size + (hand.At.X - within) * Max(arm, physique.Size * physique.Limbs);
        return new(x * aside, hand.At.Y * arm, hand.At.Z * Max(arm, physique.Scale("Chest").Z * 0.9f));
    }

    private static Vector3 Aim(Hand hand, float x) => Vector3.Transform(Vector3.UnitZ, Pose.Angles(new(-hand.Pitch, x * hand.Yaw, 0)));

    private static void Arm(Pose pose, string side, float x, Hand hand, Vector3 wrist, Vector3 aim)
    {
        // The elbow's way is carried over from an arm held out at ease, so that it flips nowhere within reach.
        var chest = pose.TurnOf("Chest");
        var along = Vector3.Normalize(wrist - pose.PlaceOf("Arm_" + side));
        var easy = Vector3.Transform(Vector3.Normalize(new(x * 0.15f, -0.5f, 0.85f)), chest);
        var swing = Quaternion.Normalize(new(Vector3.Cross(easy, along), 1 + Vector3.Dot(easy, along)));
        var bend = Vector3.Transform(new Vector3(0, -0.86f, -0.5f),
            Quaternion.CreateFromAxisAngle(along, x * float.DegreesToRadians(hand.Elbow)) * swing * chest);
        pose.Reach("Hand_" + side, wrist, bend, -Vector3.UnitZ);
        var forearm = pose.TurnOf("Forearm_" + side);
        var firm = Pose.Facing(aim, Vector3.Transform(new Vector3(0, 1, 0.6f), forearm));
        pose.Face("Hand_" + side, Quaternion.Slerp(forearm, firm, hand.Firm));
    }
}
