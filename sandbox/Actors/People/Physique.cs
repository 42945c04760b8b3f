using System.Numerics;

namespace Zq.Sandbox.Actors;

/// <summary>
/// The build of a person as factors on one pattern body, 46 units high, for which all clothes, heads and poses are drawn.
/// </summary>
/// <param name="Size">Of the whole.</param>
/// <param name="Limbs">Thickness of arms and legs.</param>
/// <param name="Paws">Size of hands and feet.</param>
public sealed record Physique(float Size, float Legs, float Trunk, float Arms, float Shoulders, float Waist, float Hips, float Limbs, float Paws, float Head)
{
    public const float ShoulderX = 5, LegX = 2.3f, AnkleY = 2.6f;

    public static readonly Skeleton Pattern = new(
    [
        new("Pelvis", "", new(0, 24, 0)),
        new("Spine", "Pelvis", new(0, 27, 0)),
        new("Chest", "Spine", new(0, 31, 0)),
        new("Neck", "Chest", new(0, 36.3f, -0.3f)),
        new("Head", "Neck", new(0, 38.4f, -0.2f)),
        new("Mane", "Head", new(0, 42, -3.6f)),
        new("Crown", "Head", new(0, 46, 0), Socket: true),   // the client measures a body by its bones
        new("Cape", "Chest", new(0, 35, -2.8f)),
        .. Side("R", 1),
        .. Side("L", -1),
        new("Shield_L_Bone", "Forearm_L", new(-ShoulderX - 1.7f, 24.4f, 0), Socket: true),
    ]);

    public Skeleton Skeleton()
    {
        var places = new Vector3[Pattern.Joints.Length];
        for (int i = 1; i < places.Length; i++)
            places[i] = places[Pattern.Parents[i]] + Pattern.Offset(i) * Scale(Pattern.Joints[i].Parent);
        var up = Vector3.UnitY * (AnkleY * Scale("Foot_R").Y - places[Pattern.Number("Foot_R")].Y);
        return new(Pattern.Joints.Select((joint, i) => joint with { Place = places[i] + up }));
    }

    /// <summary>An empty model file that fits whatever is put into it to this build.</summary>
    public RigFile File(string name)
    {
        var skeleton = Skeleton();
        Vector3[] scales = [.. skeleton.Joints.Select(joint => Scale(joint.Name))];
        return new(name, skeleton, (p, grip) =>
        {
            Vector3 sum = default;
            foreach (var (joint, weight) in grip.Holds)
            {
                int i = Pattern.Number(joint);
                sum += weight * (skeleton.Joints[i].Place + (p - Pattern.Joints[i].Place) * scales[i]);
            }
            return sum;
        });
    }

    /// <summary>How what hangs on a joint is stretched.</summary>
    public Vector3 Scale(string joint) => Size * joint.Split('_')[0] switch
    {
        "Pelvis" => new Vector3(Hips, Trunk, Hips),
        "Spine" => new(Waist, Trunk, Waist * 0.8f + 0.2f),
        "Chest" => new(Shoulders, Trunk, (Shoulders + Waist) * 0.4f + 0.2f),
        "Cape" => new(MathF.Max(Shoulders, Hips), (Trunk + 2 * Legs) / 3, Hips),
        "Neck" => new(Shoulders, Trunk, Shoulders),
        "Head" or "Mane" => new(Head),
        "Arm" or "Forearm" => new(Limbs, Arms, Limbs),
        "Thigh" => new((Hips * 2 + Limbs) / 3, Legs, (Hips * 2 + Limbs) / 3),
        "Shin" => new((Hips + Limbs) / 2, Legs, (Hips + Limbs) / 2),
        "Weapon" or "Shield" => Vector3.One,
        _ => new(Paws),
    };

    private static Joint[] Side(string side, float x) =>
    [
        new($"Arm_{side}", "Chest", new(x * ShoulderX, 34.7f, 0)),
        new($"Forearm_{side}", $"Arm_{side}", new(x * ShoulderX, 28.5f, 0)),
        new($"Hand_{side}", $"Forearm_{side}", new(x * ShoulderX, 22.8f, 0)),
        new($"Weapon_{side}_Bone", $"Hand_{side}", new(x * (ShoulderX - 0.15f), 20.9f, 0), Socket: true),
        new($"Thigh_{side}", "Pelvis", new(x * LegX, 23, 0)),
        new($"Shin_{side}", $"Thigh_{side}", new(x * LegX, 12.8f, 0)),
        new($"Foot_{side}", $"Shin_{side}", new(x * LegX, AnkleY, 0)),
    ];
}
