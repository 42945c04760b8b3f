using System.Numerics;

namespace Zq.Sandbox.Actors;

/// <summary>One oval cross-section: its middle and its half widths sideways and forwards. One without width closes an end.</summary>
public readonly record struct Ring(Vector3 Middle, float Side, float Front);

/// <summary>Patches drawn over rings.</summary>
public static class Loft
{
    private readonly record struct Section(Vector3 Middle, Vector3 Aside, Vector3 Ahead);

    public static Ring R(float x, float y, float z, float side, float front) => new(new(x, y, z), side, front);

    public static Ring R(float x, float y, float z, float radius = 0) => new(new(x, y, z), radius, radius);

    /// <summary>Level rings, from the top down.</summary>
    public static Patch Upright(int sides, params Ring[] rings) => Straight(-Vector3.UnitY, Vector3.UnitZ, sides, rings);

    /// <summary>Rings that all lie across one axis and follow each other in its direction.</summary>
    public static Patch Straight(Vector3 axis, Vector3 front, int sides, params Ring[] rings) => Over(sides, rings, _ => axis, _ => front);

    /// <summary>Rings that turn with the path through their middles, their fronts as near to <paramref name="front"/> as can be.</summary>
    public static Patch Tube(Vector3 front, int sides, params Ring[] rings) => Tube(_ => front, sides, rings);

    public static Patch Tube(Func<Vector3, Vector3> front, int sides, params Ring[] rings) =>
        Over(sides, rings, i => rings[Math.Min(i + 1, rings.Length - 1)].Middle - rings[Math.Max(i - 1, 0)].Middle, front);

    public static Patch Ball(Vector3 middle, Vector3 radii, int sides = 6)
    {
        int rows = sides / 2 + 1;
        return Upright(sides, [.. Enumerable.Range(0, rows + 1).Select(row =>
        {
            var (sin, cos) = float.SinCosPi((float)row / rows);
            return new Ring(middle + Vector3.UnitY * radii.Y * cos, radii.X * sin, radii.Z * sin);
        })]);
    }

    /// <summary>A horn, thorn or feather: from its root over a bend to a point.</summary>
    public static Patch Spike(Vector3 root, Vector3 bend, Vector3 tip, float side, float front, float belly = 0.75f) =>
        Tube(MathF.Abs(Vector3.Normalize(tip - root).Z) > 0.9f ? Vector3.UnitY : Vector3.UnitZ, 4,
            new(root, side, front), new(bend, side * belly, front * belly), new(tip, 0, 0));

    private static Patch Over(int sides, Ring[] rings, Func<int, Vector3> direction, Func<Vector3, Vector3> front)
    {
        var sections = new Spline<Section>([.. rings.Select((ring, i) =>
        {
            var along = Vector3.Normalize(direction(i));
            var aside = Vector3.Normalize(Vector3.Cross(front(ring.Middle), along));
            return ((float)i, new Section(ring.Middle, aside * ring.Side, Vector3.Cross(along, aside) * ring.Front));
        })]);
        return new((u, row) =>
        {
            var (sin, cos) = float.SinCosPi(1 - 2 * u);
            var section = sections[row];
            return section.Middle + section.Aside * sin + section.Ahead * cos;
        }, sides, rings.Length - 1);
    }
}
