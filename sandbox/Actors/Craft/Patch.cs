using System.Numerics;

namespace Zq.Sandbox.Actors;

/// <summary>How finely patches are cut into triangles: a factor on their sides, and the parts into which each row is split.</summary>
public readonly record struct Detail(float Sides, int Splits)
{
    public static readonly Detail Sparse = new(0.7f, 1), Coarse = new(1, 1), Fine = new(1.1f, 2);
}

/// <summary>
/// One painted surface of a figure, most often made by <see cref="Loft"/>:
/// <c>Loft.Upright(8, rings).Held("Arm_R").Painted(s => Stuff.Cloth(red, s)).Pair()</c>.
/// </summary>
/// <param name="At">The point at a share of the way round (0.5 is in front, less is to the right) and a row from 0 to <paramref name="Rows"/>.</param>
public sealed record Patch(Func<float, float, Vector3> At, int Sides, int Rows)
{
    public Func<Vector3, Grip>? Hold { get; init; }
    public Func<Spot, Vector3> Paint { get; init; } = _ => Vector3.One;
    /// <summary>Also there as its mirror image, which shares its picture.</summary>
    public bool Paired { get; init; }
    /// <summary>Also seen from behind.</summary>
    public bool Lined { get; init; }
    /// <summary>Texels a unit, against the other patches of its picture.</summary>
    public float Sharpness { get; init; } = 1;

    public Patch Held(Grip grip) => this with { Hold = _ => grip };
    public Patch Held(Func<Vector3, Grip> hold) => this with { Hold = hold };
    public Patch Painted(Func<Spot, Vector3> paint) => this with { Paint = paint };
    public Patch Pair() => this with { Paired = true };
    public Patch Line() => this with { Lined = true };
    public Patch Sharp(float factor) => this with { Sharpness = Sharpness * factor };
    public Patch Formed(Func<Vector3, Vector3> form) => this with { At = (u, row) => form(At(u, row)) };

    /// <summary>Only the part between two shares of the way round; beyond 1 it goes on over the back.</summary>
    public Patch Cut(float from, float to) => this with { At = (u, row) => At(from + (to - from) * u, row) };

    /// <summary>Somewhere else, painted as it was where it was made.</summary>
    public Patch Moved(Vector3 way) => Formed(p => p + way).Painted(s => Paint(s with { P = s.P - way }));

    /// <summary>Points by row and side. Three or four sides are meant as edges and stay so many.</summary>
    public Vector3[,] Grid(Detail detail)
    {
        int sides = Sides <= 4 ? Sides : Math.Max(3, (int)MathF.Round(Sides * detail.Sides / 2, MidpointRounding.AwayFromZero)) * 2;
        var grid = new Vector3[Rows * detail.Splits + 1, sides + 1];
        for (int row = 0; row < grid.GetLength(0); row++)
            for (int side = 0; side <= sides; side++) grid[row, side] = At((float)side / sides, (float)row / detail.Splits);
        return grid;
    }

    public static bool Same(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-6f;

    /// <summary>Smooth normals of a grid, across its seam and round its tips too.</summary>
    public static Vector3[,] Normals(Vector3[,] grid)
    {
        int rows = grid.GetLength(0), last = grid.GetLength(1) - 1;
        var normals = new Vector3[rows, last + 1];
        for (int row = 0; row + 1 < rows; row++)
            for (int side = 0; side < last; side++)
            {
                var across = Vector3.Cross(grid[row + 1, side + 1] - grid[row, side], grid[row + 1, side] - grid[row, side + 1]);
                across /= MathF.Sqrt(across.Length()) + 1e-9f;
                for (int corner = 0; corner < 4; corner++) normals[row + corner / 2, side + corner % 2] += across;
            }
        for (int row = 0; row < rows; row++)
        {
            Vector3 sum = default;
            for (int side = 0; side <= last; side++) sum += normals[row, side];
            bool tip = Same(grid[row, 0], grid[row, last / 2]);
            if (Same(grid[row, 0], grid[row, last])) normals[row, 0] = normals[row, last] += normals[row, 0];
            for (int side = 0; side <= last; side++) normals[row, side] = Vector3.Normalize((tip ? sum : normals[row, side]) + new Vector3(0, 1e-6f, 0));
        }
        return normals;
    }
}
