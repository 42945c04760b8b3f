/*
 * Turns each patch into a grid of points at the chosen detail, moves the points to their place in
 * the file and adds them to one growing part as vertices and triangles. Cut runs Add once per
 * patch, and again with X negated for a paired one; Add fixes grips and places, then Sheet writes
 * the surface. The atlas must have been built from the same patch instances, since it finds them
 * by reference.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>Cuts patches into the triangles of one mesh: skinned to a skeleton, or stiff without one.</summary>
/// <param name="place">Where a point with its grip goes in the file.</param>
public sealed class Mesher(Atlas atlas, Detail detail, Skeleton? skeleton, Func<Vector3, Grip, Vector3> place)
{
    private static readonly Grip _loose = new();

    /// <summary>How far normals lean upwards, below 1. Under a high sun whatever stands upright would be dim, and faces most.</summary>
    public float Skyward { get; init; }

    public GlbPart Cut(IEnumerable<Patch> patches)
    {
        var part = new GlbPart();
        foreach (var patch in patches)
        {
            Add(part, patch, mirrored: false);
            if (patch.Paired) Add(part, patch, mirrored: true);
        }
        return part;
    }

    /// <summary>
    /// With a skeleton the patch needs a Hold. It is asked at the unmirrored point, and the sides
    /// of the joint names are swapped afterwards.
    /// </summary>
    private void Add(GlbPart part, Patch patch, bool mirrored)
    {
        var grid = patch.Grid(detail);
        var grips = new Grip[grid.GetLength(0), grid.GetLength(1)];
        foreach (var (row, side) in Points(grid))
        {
            var p = grid[row, side];
            var grip = skeleton == null ? _loose : patch.Hold!(p);
            grips[row, side] = mirrored ? grip.Mirrored() : grip;
            grid[row, side] = place(mirrored ? p with { X = -p.X } : p, grips[row, side]);
        }
        Sheet(part, patch, grid, grips, mirrored);
        // The back needs vertices of its own because its normals point the other way. Mirroring
        // already reverses the winding, so the back of a mirrored patch is the unflipped one.
        if (patch.Lined) Sheet(part, patch, grid, grips, !mirrored);
    }

    private void Sheet(GlbPart part, Patch patch, Vector3[,] grid, Grip[,] grips, bool flipped)
    {
        int first = part.Positions.Count, sides = grid.GetLength(1) - 1;
        var normals = Patch.Normals(grid);
        var uv = atlas.PlaceOf(patch);
        foreach (var (row, side) in Points(grid))
        {
            part.Positions.Add(grid[row, side]);
            part.Normals.Add(Vector3.Normalize((flipped ? -normals[row, side] : normals[row, side]) + Vector3.UnitY * Skyward));
            part.Uvs.Add(uv((float)side / sides, (float)row / detail.Splits));
            if (skeleton != null) Bind(part, grips[row, side].Holds);
            if (row == 0 || side == 0) continue;
            // Points come row by row, so the other three corners of this face are already in the
            // part. With 8 sides and first 0, row 1 side 1 gives corner 10 and above 1: the face
            // 0, 1, 10, 9.
            int corner = first + row * (sides + 1) + side, above = corner - sides - 1;
            // The diagonals of the two halves mirror each other, or a face would come out lopsided.
            if (side * 2 <= sides)
            {
                Triangle(part, above - 1, above, corner, flipped);
                Triangle(part, above - 1, corner, corner - 1, flipped);
            }
            else
            {
                Triangle(part, above - 1, above, corner - 1, flipped);
                Triangle(part, above, corner, corner - 1, flipped);
            }
        }
    }

    private void Bind(GlbPart part, (string Joint, float Weight)[] holds)
    {
        part.Joints.Add((Number(0), Number(1), Number(2), Number(3)));
        part.Weights.Add(new(Weight(0), Weight(1), Weight(2), Weight(3)));

        // Slots beyond the grip's joints name joint 0 with weight 0, so they pull nothing.
        int Number(int i) => i < holds.Length ? skeleton!.Number(holds[i].Joint) : 0;
        float Weight(int i) => i < holds.Length ? holds[i].Weight : 0;
    }

    private static void Triangle(GlbPart part, int a, int b, int c, bool flipped)
    {
        var at = part.Positions;
        // Where a ring shrinks to a point, corners coincide and the triangle would have no area.
        if (Patch.Same(at[a], at[b]) || Patch.Same(at[b], at[c]) || Patch.Same(at[c], at[a])) return;
        part.Triangles.AddRange([a, flipped ? c : b, flipped ? b : c]);
    }

    private static IEnumerable<(int Row, int Side)> Points(Vector3[,] grid)
    {
        for (int row = 0; row < grid.GetLength(0); row++)
            for (int side = 0; side < grid.GetLength(1); side++) yield return (row, side);
    }
}
