using System.Numerics;
using Zq.Data.Common;
using Zq.World.Render;

namespace Zq.World.Map;

/// <summary>One line of a block's scenery list: which model, where (server position), turned and scaled how (scene axes).</summary>
/// <param name="Flaw">What makes the line useless; null for a good one.</param>
public readonly record struct Placement(string File, Vector3 Zq, Quaternion Rotation, Vector3 Scale, string? Flaw)
{
    /// <summary>
    /// The list ordered by distance from the focus (server x and y; NaN: the middle of the block), lines without a
    /// position last. Needs no main thread.
    /// </summary>
    public static Placement[] ReadOrdered(string path, string block, float focusX, float focusY)
    {
        var objects = MiniJson.A(MiniJson.Parse(System.IO.File.ReadAllText(path)), "objects") ?? [];
        if (float.IsNaN(focusX) || float.IsNaN(focusY)) (focusX, focusY) = Middle(block);

        var placements = new Placement[objects.Count];
        var distances = new double[objects.Count];
        for (var i = 0; i < placements.Length; i++)
        {
            placements[i] = Read(objects[i]);
            distances[i] = MiniJson.A(objects[i], "zq") is { Count: >= 2 }
                ? Square(placements[i].Zq.X - focusX) + Square(placements[i].Zq.Y - focusY)
                : double.PositiveInfinity;
        }
        Array.Sort(distances, placements);
        return placements;
    }

    private static double Square(double d) => d * d;

    private static (float X, float Y) Middle(string block) =>
        WorldStreamer.TryParse(block, out var bx, out var by)
            ? (WorldStreamer.LeftOf(bx) + WorldStreamer.BlockSize / 2, WorldStreamer.BottomOf(by) + WorldStreamer.BlockSize / 2)
            : (0, 0);

    private static Placement Read(object? o)
    {
        var file = MiniJson.S(o, "file") ?? "";
        var (zq, rot, scale) = (MiniJson.A(o, "zq"), MiniJson.A(o, "rot"), MiniJson.A(o, "scale"));
        var flaw = o is not Dictionary<string, object?> ? "不是物件"
            : zq is not { Count: >= 3 } ? "缺 zq"
            : rot is not { Count: >= 4 } ? "缺 rot"
            : scale is not { Count: >= 3 } ? "缺 scale"
            : null;
        return new Placement(file, Vector(zq), new Quaternion(Vector(rot), ModelMaterials.F(rot, 3, 0)), Vector(scale), flaw);
    }

    private static Vector3 Vector(List<object?>? list) => new(ModelMaterials.F(list, 0, 0), ModelMaterials.F(list, 1, 0), ModelMaterials.F(list, 2, 0));
}
