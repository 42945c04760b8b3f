/*
 * Builds a sphere or a capsule from rings of points, bottom to top, and joins each ring to the one
 * below with two triangles per side.
 */
using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>One across and one high, round their middle.</summary>
public static class RoundMeshes
{
    private const int Sides = 12, RingsOfCap = 4;

    public static Mesh Sphere(string name) => Make(name, straight: 0);
    public static Mesh Capsule(string name) => Make(name, straight: 0.5f);

    /// <param name="straight">The height between the two caps.</param>
    private static Mesh Make(string name, float straight)
    {
        var (points, normals, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<int>());
        for (var ring = 0; ring < 2 * (RingsOfCap + 1); ring++)
        {
            var lower = ring <= RingsOfCap;
            // The angle runs from -90 to 90 degrees. Rings 4 and 5 both lie at 0, and the straight
            // part spans the gap between them; in a sphere they coincide.
            var (up, round) = MathF.SinCos(((lower ? ring : ring - 1) / (float)RingsOfCap - 1) * MathF.PI / 2);
            for (var side = 0; side < Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
                points.Add(new Vector3(sin * round, up * (1 - straight) + (lower ? -straight : straight), cos * round) / 2);
                // The caps are squashed by 1 - straight, so the normal's height is divided by it
                // to stay upright to the surface.
                normals.Add(Vector3.Normalize(new Vector3(sin * round, up / (1 - straight), cos * round)));
                var (here, next) = (ring * Sides + side, ring * Sides + (side + 1) % Sides);
                if (ring > 0) triangles.AddRange([here - Sides, next - Sides, here, next - Sides, next, here]);
            }
        }
        return new Mesh(name, [.. points], [.. normals], null, [.. triangles]);
    }
}
