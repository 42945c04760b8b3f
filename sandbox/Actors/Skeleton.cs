using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>
/// The joints of a person, 46 units high, arms a little away from the body. Everything is thought of as looking along
/// +Z with its right hand at +X; model files look along +X, so the whole stands under one turned node.
/// </summary>
public static class Skeleton
{
    public const float Thigh = 11, Shin = 10.3f, Ankle = 2.7f, Hip = Ankle + Shin + Thigh;

    /// <summary>Parents stand before their children; places are those in the resting pose.</summary>
    public static readonly (string Name, string Parent, Vector3 Place)[] Joints =
    [
        ("Pelvis", "", new(0, 25, 0)),
        ("Spine", "Pelvis", new(0, 28, 0)),
        ("Chest", "Spine", new(0, 32, -0.2f)),
        ("Neck", "Chest", new(0, 37.6f, -0.3f)),
        ("Head", "Neck", new(0, 39.4f, 0)),
        .. Side("R", 1), .. Side("L", -1),
        ("Shield_L_Bone", "Hand_L", new(-9.4f, 25, 0.4f)),
    ];

    private static readonly Dictionary<string, int> _numbers = Joints.Select((j, i) => (j.Name, i)).ToDictionary(j => j.Name, j => j.i);

    private static (string, string, Vector3)[] Side(string side, float x) =>
    [
        ($"Arm_{side}", "Chest", new(x * 5, 36, -0.2f)),
        ($"Forearm_{side}", $"Arm_{side}", new(x * 7.5f, 30, -0.2f)),
        ($"Hand_{side}", $"Forearm_{side}", new(x * 9.7f, 24.4f, 0.4f)),
        ($"Weapon_{side}_Bone", $"Hand_{side}", new(x * 10.4f, 22.4f, 0.8f)),
        ($"Thigh_{side}", "Pelvis", new(x * 2.5f, Hip, 0)),
        ($"Shin_{side}", $"Thigh_{side}", new(x * 2.5f, Ankle + Shin, 0.2f)),
        ($"Foot_{side}", $"Shin_{side}", new(x * 2.5f, Ankle, -0.3f)),
    ];

    /// <summary>The joint's place in <see cref="Joints"/>, by which the vertices of a part name it.</summary>
    public static int Number(string joint) => _numbers[joint];

    public static Vector3 PlaceOf(string joint) => Joints[Number(joint)].Place;

    /// <summary>From the way figures are thought of to the way their files look.</summary>
    public static Vector3 Turned(Vector3 v) => new(v.Z, v.Y, -v.X);

    /// <summary>Adds the nodes below the root. The answer goes from a joint's number to its node.</summary>
    public static int[] Write(GlbWriter glb, int root)
    {
        int turned = glb.Node("Figure", root, rotation: Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2));
        var nodes = new int[Joints.Length];
        for (int i = 0; i < nodes.Length; i++)
        {
            var (name, parent, place) = Joints[i];
            nodes[i] = parent == "" ? glb.Node(name, turned, place) : glb.Node(name, nodes[Number(parent)], place - PlaceOf(parent));
        }
        return nodes;
    }
}
