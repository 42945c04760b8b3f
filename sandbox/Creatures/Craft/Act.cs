using Zq.Sandbox.Actors;

namespace Zq.Sandbox.Creatures;

/// <summary>What a creature is doing with its body, whatever that is like. All values are 0 at rest and about 1 at their fullest.</summary>
/// <param name="Right">With <paramref name="Left"/>: a paw, claw or arm is raised; below 0 it has come down on its prey.</param>
public readonly record struct Act(
    float Lunge = 0, float Crouch = 0, float Hop = 0, float Rear = 0, float Twist = 0,
    float Nod = 0, float Look = 0, float Jaw = 0, float Right = 0, float Left = 0, float Fallen = 0)
{
    public float Arm(float side) => side > 0 ? Right : Left;
}

/// <summary>The clips of every beast, under the names by which the game looks for them. Blows land half a second in.</summary>
public static class Acts
{
    public static IEnumerable<(string Clip, Pace Pace, Func<float, Act> At)> All(Pace walk, Pace run) =>
    [
        Through("Wait", (0.7f, new(Nod: 0.1f)), (1.2f, new(Look: 0.7f, Twist: 0.06f)), (1.9f, new(Look: 0.75f, Nod: -0.15f, Twist: 0.08f)),
            (2.5f, new(Look: -0.5f, Crouch: 0.1f, Right: 0.15f)), (3.2f, new(Look: -0.55f, Nod: 0.3f, Crouch: 0.15f, Jaw: 0.2f, Left: 0.15f)), (4, default)),
        ("Walk", walk, _ => default),
        ("Run", run, _ => new(Jaw: 0.3f)),
        Through("Atk01",
            (0.3f, new(Lunge: -0.5f, Crouch: 0.8f, Nod: -0.3f, Jaw: 0.6f, Right: 0.3f, Left: 0.3f)),
            (0.42f, new(Lunge: 0.5f, Hop: 0.7f, Rear: 0.3f, Nod: -0.4f, Jaw: 1, Right: 0.8f, Left: 0.8f)),
            (0.5f, new(Lunge: 1, Crouch: 0.3f, Rear: -0.15f, Nod: 0.8f, Right: -0.8f, Left: -0.8f)),
            (0.72f, new(Lunge: 0.85f, Crouch: 0.4f, Nod: 0.3f, Look: 0.5f, Right: -0.4f, Left: -0.4f)), (1.3f, default)),
        Through("Atk02",
            (0.1f, new(Crouch: 0.4f, Nod: 0.3f)),
            (0.35f, new(Lunge: -0.25f, Rear: 1, Nod: -0.5f, Jaw: 1, Right: 1, Left: 0.8f)),
            (0.5f, new(Lunge: 0.9f, Crouch: 0.7f, Rear: -0.3f, Nod: 1, Jaw: 0.3f, Right: -1, Left: -1)),
            (0.75f, new(Lunge: 0.7f, Crouch: 0.5f, Nod: 0.5f, Right: -0.6f, Left: -0.6f)), (1.3f, default)),
        Through("Atk03",
            (0.32f, new(Lunge: -0.3f, Crouch: 0.4f, Rear: 0.3f, Twist: 1, Nod: 0.5f, Look: 0.6f, Jaw: 0.8f, Right: 1)),
            (0.5f, new(Lunge: 0.85f, Crouch: 0.2f, Twist: -0.8f, Nod: -0.5f, Look: -0.7f, Jaw: 0.2f, Right: -1, Left: 0.3f)),
            (0.72f, new(Lunge: 0.7f, Crouch: 0.2f, Twist: -1, Nod: -0.7f, Look: -0.8f, Right: -0.6f)), (1.3f, default)),
        Through("Damage",
            (0.09f, new(Lunge: -0.55f, Crouch: 0.4f, Rear: 0.2f, Twist: 0.3f, Nod: -0.9f, Look: 0.5f, Jaw: 0.8f, Right: 0.5f, Left: 0.4f)),
            (0.22f, new(Lunge: -0.35f, Crouch: 0.6f, Nod: 0.3f, Jaw: 0.3f)), (0.5f, default)),
        Through("Death",
            (0.18f, new(Lunge: -0.3f, Rear: 0.55f, Nod: -1, Jaw: 1, Right: 1, Left: 0.7f)),
            (0.5f, new(Crouch: 0.9f, Nod: 0.6f, Jaw: 0.5f, Fallen: 0.12f)),
            (0.82f, Dead), (0.95f, Dead with { Fallen = 0.9f }), (1.12f, Dead), (1.3f, Dead)),
        ("DeathWait", new(0.5f), _ => Dead),
    ];

    private static Act Dead => new(Jaw: 0.5f, Fallen: 1);

    /// <summary>From rest through key acts at their seconds.</summary>
    private static (string, Pace, Func<float, Act>) Through(string clip, params (float At, Act Act)[] keys)
    {
        var spline = new Spline<Act>([(0, default), .. keys]) { Eased = true };
        return (clip, new(spline.End), t => spline[t * spline.End]);
    }
}
