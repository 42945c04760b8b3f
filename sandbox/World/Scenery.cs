using System.Globalization;
using System.Numerics;
using System.Text;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>What stands where. A model's front looks along its yaw: 0 = east, a quarter turn = south.</summary>
public sealed class Scenery(Land land, Ground ground)
{
    public readonly record struct Item(string Model, Vector2 At, float Z, Quaternion Turn, Vector3 Scale);

    public readonly List<Item> Items = [];

    /// <summary>Buildings and the larger things: what people walk round.</summary>
    public readonly List<Obstacle> Obstacles = [];

    public Land Land => land;
    public Ground Ground => ground;

    /// <summary>Shadows fall to the west and a little south, as far as this part of a thing's height.</summary>
    private static readonly Vector2 _shadow = new(-0.5f, 0.28f);

    /// <summary>Stands a model on the ground; lean 1 = upright on the slope itself, 0 = plumb.</summary>
    public void Put(string model, Vector2 at, float yaw = 0, float scale = 1, float lift = 0, float lean = 0) =>
        PutAt(model, at, land.At(at) + lift, yaw, new Vector3(scale), lean);

    public void PutAt(string model, Vector2 at, float z, float yaw, Vector3 scale, float lean = 0)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw);
        if (lean > 0)
        {
            var up = Vector3.Normalize(Vector3.Lerp(Vector3.UnitY, land.Normal(at, 60), lean));
            var axis = Vector3.Cross(Vector3.UnitY, up);
            if (axis.LengthSquared() > 1e-6f)
                turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Acos(Math.Clamp(up.Y, -1, 1))) * turn;
        }
        Items.Add(new(model, at, z, turn, scale));
    }

    /// <summary>A building: takes its ground, darkens it and treads the earth round it.</summary>
    public void Build(string model, Vector2 at, float yaw, float width, float depth, float shade = 90, bool solid = true)
    {
        Put(model, at, yaw);
        if (solid) Obstacles.Add(new(at, yaw, depth / 2 + 20, width / 2 + 20));
        if (Houses.Styles.FirstOrDefault(style => style.Name == model) is { } house) Obstacles.AddRange(Houses.Annexes(house, at, yaw));
        Ground.Stamp(ground.Taken, at, yaw, depth / 2 + 28, width / 2 + 28, 1);
        Ground.Stamp(ground.Dirt, at, yaw, depth / 2 + 16, width / 2 + 16, 70, 0.7f);
        Ground.Stamp(ground.Shade, at + _shadow * shade, yaw, depth / 2, width / 2, 60, 0.85f);
    }

    /// <summary>A small thing that nothing else may stand in.</summary>
    public void Set(string model, Vector2 at, float yaw = 0, float radius = 30, float scale = 1)
    {
        Put(model, at, yaw, scale);
        if (radius >= 100) Obstacles.AddRange(Obstacle.Round(at, radius));
        else if (radius >= 45) Obstacles.Add(new(at, yaw, radius, radius)); // a lamp or a flower stops nobody
        ground.Take(at, radius);
    }

    public void Tree(string model, Vector2 at, float yaw, float scale, float crown)
    {
        Put(model, at, yaw, scale, -4);
        Ground.Stamp(ground.Shade, at + _shadow * crown * 0.9f, crown * 0.45f, crown * 1.05f, 0.75f);
        ground.Take(at, 40);
    }

    /// <summary>A block's list, nearest things in no special order; numbers short, since there are thousands.</summary>
    public string List(int column, int row)
    {
        var corner = new Vector2((column - 20) * BlockSize, (row - 18) * BlockSize) - Square;
        var text = new StringBuilder("{\"objects\":[\n");
        bool first = true;
        foreach (var item in Items)
        {
            var inside = item.At - corner;
            if (inside.X < 0 || inside.Y < 0 || inside.X >= BlockSize || inside.Y >= BlockSize) continue;
            if (!first) text.Append(",\n");
            first = false;
            text.Append(CultureInfo.InvariantCulture,
                $"{{\"file\":\"{Catalogue.File(item.Model)}\",\"zq\":[{item.At.X + Square.X:0.#},{item.At.Y + Square.Y:0.#},{item.Z:0.#}],"
                + $"\"rot\":[{item.Turn.X:0.####},{item.Turn.Y:0.####},{item.Turn.Z:0.####},{item.Turn.W:0.####}],"
                + $"\"scale\":[{item.Scale.X:0.###},{item.Scale.Y:0.###},{item.Scale.Z:0.###}]}}");
        }
        return text.Append("\n]}\n").ToString();
    }
}
