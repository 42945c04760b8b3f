using System.Numerics;

namespace Zq.Sandbox.Effects;

/// <summary>The meshes of the effects, of radius and height 1.</summary>
public static class Forms
{
    /// <summary>An open tube that stands on the origin; a funnel is wider at the top.</summary>
    public const string Column = "fx_column", Funnel = "fx_funnel";

    /// <summary>Pointed at both ends of Z; a spike stands on the origin. Both take their shading from <see cref="Looks.Facets"/>.</summary>
    public const string Crystal = "fx_crystal", Spike = "fx_spike";

    public sealed record Form(List<float> Pos, List<float> Uv, List<int> Idx);

    public static IEnumerable<(string Name, Form Form)> All =>
    [
        (Column, Tube(1)),
        (Funnel, Tube(3)),
        (Crystal, Faceted(5, (x, y) => new Vector3(x, y, -0.3f), Vector3.UnitZ, -Vector3.UnitZ)),
        (Spike, Faceted(5, (x, y) => new Vector3(y, 0.2f, x), Vector3.UnitY, Vector3.Zero)),
    ];

    private static Form Tube(float top)
    {
        const int sides = 16;
        var form = new Form([], [], []);
        for (var i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / sides);
            form.Pos.AddRange([cos, 0, sin, cos * top, 1, sin * top]);
            form.Uv.AddRange([(float)i / sides, 1, (float)i / sides, 0]);
            if (i < sides) form.Idx.AddRange([2 * i, 2 * i + 1, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 2]);
        }
        return form;
    }

    /// <summary>Two pyramids on one waist, every face of its own grey.</summary>
    private static Form Faceted(int sides, Func<float, float, Vector3> waist, Vector3 tip, Vector3 foot)
    {
        var form = new Form([], [], []);
        for (var i = 0; i < sides; i++)
        {
            var grey = 0.1f + 0.8f * (i * 2 % sides) / (sides - 1);
            Face(Corner(i), Corner(i + 1), tip, grey, 1);
            Face(Corner(i + 1), Corner(i), foot, grey * 0.6f, 0);
        }
        return form;

        Vector3 Corner(int i) => waist(MathF.Cos(MathF.Tau * i / sides), MathF.Sin(MathF.Tau * i / sides));

        void Face(Vector3 a, Vector3 b, Vector3 point, float grey, float pointGrey)
        {
            form.Idx.AddRange(Enumerable.Range(form.Idx.Count, 3));
            form.Pos.AddRange([a.X, a.Y, a.Z, b.X, b.Y, b.Z, point.X, point.Y, point.Z]);
            form.Uv.AddRange([grey, 0.5f, grey, 0.5f, (grey + pointGrey) / 2, 0.5f]);
        }
    }
}
