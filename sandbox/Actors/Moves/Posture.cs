using System.Numerics;

namespace Zq.Sandbox.Actors;

/// <summary>Where a wrist is, from between the shoulders. X and yaw count outwards, so that one value suits both hands.</summary>
/// <param name="Yaw">With <paramref name="Pitch"/> (upwards), in degrees: where a blade in it points.</param>
/// <param name="Firm">1 when it points so, 0 when it just follows the forearm.</param>
/// <param name="Elbow">Degrees by which the elbow is lifted outwards.</param>
public readonly record struct Hand(Vector3 At, float Yaw, float Pitch, float Firm, float Elbow)
{
    public static Hand Loose(float x, float y, float z, float elbow = 20) => new(new(x, y, z), 0, 30, 0, elbow);

    public static Hand Aimed(float x, float y, float z, float yaw, float pitch, float elbow = 25) => new(new(x, y, z), yaw, pitch, 1, elbow);

    public Hand Moved(float x, float y, float z) => this with { At = At + new Vector3(x, y, z) };
}

/// <summary>Where a sole would lie if it were flat; it then rolls over its ball (pitch above 0) or heel. X and yaw count outwards.</summary>
public readonly record struct Foot(float X, float Y, float Z, float Pitch = 0, float Yaw = 8);

/// <summary>A key pose of the pattern body, in the figure's own space. Angles are those of <see cref="Pose.Angles"/>.</summary>
public readonly record struct Posture
{
    /// <summary>The way of the pelvis from where it rests.</summary>
    public Vector3 Hips { get; init; }
    /// <summary>How the chest stands; pelvis and spine share the way there.</summary>
    public Vector3 Chest { get; init; }
    /// <summary>How the head stands, whatever the chest does.</summary>
    public Vector3 Look { get; init; }
    public Hand Right { get; init; }
    public Hand Left { get; init; }
    public Foot RightFoot { get; init; }
    public Foot LeftFoot { get; init; }
    /// <summary>1 when the left hand holds the right one's weapon too, <see cref="Apart"/> units nearer to its tip.</summary>
    public float Both { get; init; }
    public float Apart { get; init; }
    /// <summary>Degrees by which all but the feet falls forwards.</summary>
    public float Tilt { get; init; }
    /// <summary>Degrees by which the whole turns to the right.</summary>
    public float Spin { get; init; }
    /// <summary>Degrees by which hair and cloak fly.</summary>
    public float Wind { get; init; }

    public Posture Hands(Hand right, Hand left) => this with { Right = right, Left = left };

    public Posture Hands(Hand both) => Hands(both, both);

    public Posture Feet(Foot right, Foot left) => this with { RightFoot = right, LeftFoot = left };

    public Posture Bent(float nod, float turn = 0, float lean = 0) => this with { Chest = new(nod, turn, lean) };

    public Posture Looking(float nod, float turn = 0, float lean = 0) => this with { Look = new(nod, turn, lean) };

    public Posture Shifted(float x, float y, float z) => this with { Hips = Hips + new Vector3(x, y, z) };

    /// <summary>Off the ground, with the knees drawn up a little.</summary>
    public Posture Aloft(float height) =>
        Shifted(0, height, 0).Feet(RightFoot with { Y = height * 1.3f, Pitch = 25 }, LeftFoot with { Y = height * 1.6f, Pitch = 20 });
}

/// <summary>A clip of the pattern body: its posture at each share of its time.</summary>
public sealed record Move(string Name, float Seconds, Func<float, Posture> At, float KeysASecond = 24)
{
    /// <summary>Through key poses at their seconds.</summary>
    public static Move Through(string name, params (float At, Posture Posture)[] keys)
    {
        var spline = new Spline<Posture>(keys) { Eased = true };
        return new(name, spline.End, t => spline[t * spline.End], spline.End > 1.5f ? 15 : 30);
    }

    /// <summary>Stays as it is and breathes.</summary>
    public static Move Idle(string name, float seconds, Posture still, float sway = 1) => new(name, seconds, t =>
    {
        float breath = Wave(2 * t), drift = Wave(t) * sway;
        return still.Shifted(0.3f * drift, 0.09f * sway * (breath - 1), 0)
            .Hands(still.Right.Moved(0.1f * breath, 0, 0.2f * drift), still.Left.Moved(0.1f * breath, 0, -0.2f * drift)) with
        {
            Chest = still.Chest + new Vector3(-1.1f * breath, 0, 1.1f * drift),
            Look = still.Look + new Vector3(0.8f * Wave(2 * t - 0.15f), 4 * sway * Wave(t - 0.1f), 0),
            Wind = still.Wind + 1.5f + 1.5f * Wave(t + 0.3f),
        };
    }, 16 / seconds);

    public static float Wave(float turns) => MathF.Sin(turns * MathF.Tau);
}
