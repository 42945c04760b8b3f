using System.Numerics;

namespace Zq.Sandbox.Actors;

/// <summary>A skeleton at one moment; what isn't turned rests. Parents are to be posed before their children.</summary>
public sealed class Pose(Skeleton skeleton)
{
    /// <summary>Each joint's turn against its parent.</summary>
    public readonly Quaternion[] Turns = [.. skeleton.Joints.Select(_ => Quaternion.Identity)];
    /// <summary>How far the root joint is from its resting place.</summary>
    public Vector3 Shift;

    /// <summary>Degrees: X nods forwards, Y turns to the right, Z leans to the left.</summary>
    public static Quaternion Angles(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <summary>The turn that brings +Z to <paramref name="ahead"/> and +Y as near to <paramref name="up"/> as it can.</summary>
    public static Quaternion Facing(Vector3 ahead, Vector3 up)
    {
        var z = Vector3.Normalize(ahead);
        var x = Vector3.Normalize(Vector3.Cross(up, z));
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    public void Turn(string joint, Vector3 degrees) => Turns[skeleton.Number(joint)] = Angles(degrees);

    /// <summary>Turns a joint against the ground instead of its parent.</summary>
    public void Face(string joint, Quaternion turn)
    {
        int number = skeleton.Number(joint);
        Turns[number] = Quaternion.Normalize(Quaternion.Conjugate(TurnOf(skeleton.Parents[number])) * turn);
    }

    public Quaternion TurnOf(string joint) => TurnOf(skeleton.Number(joint));

    public Vector3 PlaceOf(string joint) => PlaceOf(skeleton.Number(joint));

    /// <summary>
    /// Bends the two joints above <paramref name="end"/> so that it comes as near to the target as it can. The knee or elbow
    /// points towards <paramref name="bend"/>; <paramref name="restingBend"/> says where it points in the resting pose.
    /// </summary>
    public void Reach(string end, Vector3 target, Vector3 bend, Vector3 restingBend)
    {
        int last = skeleton.Number(end), lower = skeleton.Parents[last], upper = skeleton.Parents[lower];
        float a = skeleton.Offset(lower).Length(), b = skeleton.Offset(last).Length();
        var way = target - PlaceOf(upper);
        float far = Math.Clamp(way.Length(), MathF.Abs(a - b) + 0.1f * a, (a + b) * 0.999f);
        var along = Vector3.Normalize(way);
        var hinge = Vector3.Normalize(Vector3.Cross(along, bend));
        float foot = (a * a - b * b + far * far) / (2 * far);
        var knee = along * foot + Vector3.Cross(hinge, along) * MathF.Sqrt(MathF.Max(0, a * a - foot * foot));
        var restingHinge = Vector3.Cross(skeleton.Offset(lower) + skeleton.Offset(last), restingBend);
        Face(skeleton.Joints[upper].Name, Facing(knee, hinge) * Quaternion.Conjugate(Facing(skeleton.Offset(lower), restingHinge)));
        Face(skeleton.Joints[lower].Name, Facing(along * far - knee, hinge) * Quaternion.Conjugate(Facing(skeleton.Offset(last), restingHinge)));
    }

    private Quaternion TurnOf(int joint) => joint < 0 ? Quaternion.Identity : TurnOf(skeleton.Parents[joint]) * Turns[joint];

    private Vector3 PlaceOf(int joint) =>
        joint < 0 ? Shift : PlaceOf(skeleton.Parents[joint]) + Vector3.Transform(skeleton.Offset(joint), TurnOf(skeleton.Parents[joint]));
}
