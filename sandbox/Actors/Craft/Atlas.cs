using System.IO.Compression;
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>A point of a patch that is being painted.</summary>
/// <param name="P">Its place on the resting figure.</param>
/// <param name="N">The way it faces.</param>
/// <param name="U">Round the patch: 0 in front, -1 and 1 at the back.</param>
/// <param name="Down">Units from the first ring.</param>
/// <param name="Left">Units to the last ring.</param>
/// <param name="Girth">Units round the patch where it is widest.</param>
public readonly record struct Spot(Vector3 P, Vector3 N, float U, float Down, float Left, float Girth)
{
    /// <summary>0 at the first ring, 1 at the last.</summary>
    public float V => Down / (Down + Left);

    /// <summary>Units round from the front.</summary>
    public float Round => U * Girth / 2;
}

/// <summary>
/// One picture for many patches: each gets a place as large as it deserves and is painted there. The places depend on the
/// shapes alone, so that the same shapes in other colours fit the same mesh.
/// </summary>
public sealed class Atlas
{
    private const int Margin = 2;
    /// <summary>Of each colour channel: a third of all look the same and pack much smaller.</summary>
    private const int Shades = 85;

    private sealed class Plot(Patch patch)
    {
        public readonly Patch Patch = patch;
        public readonly Vector3[,] Grid = patch.Grid(Detail.Fine);
        /// <summary>Units from the first row of the grid to each.</summary>
        public float[] Marks = [];
        /// <summary>Units from the first side to each, on the widest row.</summary>
        public float[] Rounds = [0];
        public float Girth => Rounds[^1];
        public int X, Y, Width, Height;
    }

    private readonly int _width, _height;
    private readonly List<Plot> _plots;

    public Atlas(IEnumerable<Patch> patches, int width, int height)
    {
        (_width, _height) = (width, height);
        _plots = [.. patches.Select(Measure).OrderByDescending(plot => plot.Marks[^1] * plot.Patch.Sharpness)];
        float density = MathF.Sqrt(width * height / _plots.Sum(plot => plot.Girth * plot.Marks[^1] * plot.Patch.Sharpness * plot.Patch.Sharpness));
        while (!Pack(density))
        {
            density *= 0.97f;
            if (density < 0.01f) throw new ArgumentException("Too many patches for a picture of this size.");
        }
    }

    /// <summary>Texture coordinates for the arguments of <see cref="Patch.At"/>; rows may be whole or half.</summary>
    public Func<float, float, Vector2> PlaceOf(Patch patch)
    {
        var plot = _plots.First(plot => ReferenceEquals(plot.Patch, patch));
        return (u, row) =>
            new((plot.X + u * plot.Width) / _width, 1 - (plot.Y + plot.Marks[(int)(row * Detail.Fine.Splits)] / plot.Marks[^1] * plot.Height) / _height);
    }

    public byte[] ToPng()
    {
        var picture = new Picture(_width, _height);
        // Far away the gaps blend into the patches, so they get a colour of the largest.
        var filler = Colour(_plots[0], Patch.Normals(_plots[0].Grid), 0.3f, 0.5f);
        for (int y = 0; y < _height; y++)
            for (int x = 0; x < _width; x++) picture.Set(x, y, filler);
        foreach (var plot in _plots)
        {
            var normals = Patch.Normals(plot.Grid);
            for (int y = -Margin; y < plot.Height + Margin; y++)
                for (int x = -Margin; x < plot.Width + Margin; x++)
                    picture.Set(plot.X + x, plot.Y + y, Colour(plot, normals, (x + 0.5f) / plot.Width, (y + 0.5f) / plot.Height));
        }
        return picture.ToPng(CompressionLevel.Optimal);
    }

    private static Plot Measure(Patch patch)
    {
        var plot = new Plot(patch);
        int rows = plot.Grid.GetLength(0), sides = plot.Grid.GetLength(1) - 1;
        plot.Marks = new float[rows];
        for (int row = 0; row < rows; row++)
        {
            var rounds = new float[sides + 1];
            float step = 0;
            for (int side = 0; side < sides; side++)
            {
                rounds[side + 1] = rounds[side] + Vector3.Distance(plot.Grid[row, side], plot.Grid[row, side + 1]);
                if (row > 0) step += Vector3.Distance(plot.Grid[row, side], plot.Grid[row - 1, side]) / sides;
            }
            if (rounds[^1] > plot.Girth) plot.Rounds = rounds;
            if (row > 0) plot.Marks[row] = plot.Marks[row - 1] + step + 1e-4f;
        }
        return plot;
    }

    /// <summary>Lets each plot, the tallest first, rise to the highest place that is free.</summary>
    private bool Pack(float density)
    {
        var filled = new int[_width];
        foreach (var plot in _plots)
        {
            plot.Width = Math.Clamp((int)(plot.Girth * plot.Patch.Sharpness * density), 2, _width - 2 * Margin);
            plot.Height = Math.Clamp((int)(plot.Marks[^1] * plot.Patch.Sharpness * density), 2, _height - 2 * Margin);
            int wide = plot.Width + 2 * Margin, left = 0, top = int.MaxValue;
            for (int x = 0; x + wide <= _width; x++)
            {
                if (x > 0 && filled[x] == filled[x - 1]) continue;
                int level = filled[x..(x + wide)].Max();
                if (level < top) (left, top) = (x, level);
            }
            if (top + plot.Height + 2 * Margin > _height) return false;
            filled.AsSpan(left, wide).Fill(top + plot.Height + 2 * Margin);
            (plot.X, plot.Y) = (left + Margin, top + Margin);
        }
        return true;
    }

    private static Vector3 Colour(Plot plot, Vector3[,] normals, float u, float v)
    {
        u = Math.Clamp(u, 0, 1);
        int sides = plot.Grid.GetLength(1) - 1, side = Math.Min((int)(u * sides), sides - 1), row = 0;
        float length = plot.Marks[^1], down = Math.Clamp(v, 0, 1) * length;
        while (row < plot.Marks.Length - 2 && down > plot.Marks[row + 1]) row++;
        float across = u * sides - side, along = (down - plot.Marks[row]) / (plot.Marks[row + 1] - plot.Marks[row]);
        float round = float.Lerp(plot.Rounds[side], plot.Rounds[side + 1], across) / plot.Girth;
        var normal = Vector3.Normalize(Blend(normals) + new Vector3(1e-6f));
        var colour = plot.Patch.Paint(new(Blend(plot.Grid), normal, 2 * round - 1, down, length - down, plot.Girth));
        return Vector3.Round(colour * Shades) / Shades;

        Vector3 Blend(Vector3[,] of) =>
            Vector3.Lerp(Vector3.Lerp(of[row, side], of[row, side + 1], across), Vector3.Lerp(of[row + 1, side], of[row + 1, side + 1], across), along);
    }
}
