using System.Numerics;

namespace Zq.Sandbox.Actors;

/// <param name="Place">Where it is in the resting pose, from the ground under the figure.</param>
/// <param name="Socket">Only carries things: clips leave it alone.</param>
public readonly record struct Joint(string Name, string Parent, Vector3 Place, bool Socket = false);

/// <summary>
/// The joints of a figure, the root first and parents before their children. Figures are thought of as looking along +Z
/// with their right side at +X. Joints that come in pairs end in _R and _L.
/// </summary>
public sealed class Skeleton
{
    public readonly Joint[] Joints;
    /// <summary>The number of each joint's parent; -1 for the root.</summary>
    public readonly int[] Parents;

    private readonly Dictionary<string, int> _numbers;

    public Skeleton(IEnumerable<Joint> joints)
    {
        Joints = [.. joints];
        _numbers = Joints.Index().ToDictionary(j => j.Item.Name, j => j.Index);
        Parents = [.. Joints.Select(j => j.Parent == "" ? -1 : Number(j.Parent))];
    }

    public int Number(string joint) => _numbers[joint];

    public Vector3 PlaceOf(string joint) => Joints[Number(joint)].Place;

    /// <summary>The way from the joint's parent to it, at rest.</summary>
    public Vector3 Offset(int joint) => Joints[joint].Place - (Parents[joint] < 0 ? default : Joints[Parents[joint]].Place);
}
