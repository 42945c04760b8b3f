using System.Numerics;
using SkiaSharp;
using Zq.Sandbox.World;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.Skin.Colors;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.Maps;

/// <summary>The sample island, drawn from the ground, the trees and the houses that the player walks between.</summary>
internal static class IslandChart
{
    private const float TreeSpacing = 640, NameSize = 1750;

    private static readonly SKRect Blocks = SKRect.Create(West, North, Columns * BlockSize, Rows * BlockSize);

    /// <summary>By the beginning of a model's name.</summary>
    private static readonly (string Model, uint Color)[] Leaves =
    [
        ("Pine", 0x4C7A4E), ("Oak", 0x5F8C3C), ("Linden", 0x7C9E44), ("BirchGold", 0xD0A83C), ("Birch", 0x8CAE52),
        ("Amber", 0xD08A34), ("Scarlet", 0xB8522E), ("Cherry", 0xE8A8B8),
    ];

    /// <summary>Each name stands beside its place, so that it hides nothing.</summary>
    private static readonly (string Name, Vector2 At, float Size)[] Names =
    [
        ("说话之岛村庄", new(-9400, 0), 1900),
        ("灯塔", Lighthouse + new Vector2(-2500, 700), NameSize), ("磨坊", Windmill + new Vector2(0, -1600), NameSize),
        ("神庙", Temple + new Vector2(0, 1800), NameSize), ("野地", Stones + new Vector2(2500, 300), NameSize), ("瀑布", Waterfall + new Vector2(0, -1400), NameSize),
        ("林中遗迹", Ruins + new Vector2(4400, 200), NameSize), ("山口", Pass + new Vector2(600, -1700), NameSize), ("湖边", new(20600, 4100), NameSize),
        ("↓鹿隐村", new(5600, 14400), NameSize), ("↓花海神社", new(29800, 14400), NameSize),
    ];

    public static void Draw(Sheet sheet)
    {
        var scenery = SampleWorld.Built();
        Wilds.Grow(scenery);
        Wash.Paint(sheet, Blocks, sheet.Pixel, p => Height(scenery.Land, p), (p, color) => Tint(scenery.Ground, p - Square, color));

        sheet.Canvas.Save();
        sheet.Canvas.Translate(Square.X, Square.Y);
        sheet.Stroke(Land.RiverCurve[..^18], Rgb(0x7DB6C2), 300);
        Woods(sheet, scenery);
        sheet.Roads([.. Land.RoadCurves.Select(r => (r.Curve, r.Road.Width))]);
        Buildings(sheet, scenery);
        foreach (var (name, at, size) in Names) sheet.Name(name, at, size);
        sheet.Canvas.Restore();
    }

    /// <summary>Towards the edge of the blocks the sea sinks to the depth of the open one, so that no seam shows.</summary>
    private static float Height(Land land, Vector2 p)
    {
        var inside = MathF.Min(MathF.Min(p.X - Blocks.Left, Blocks.Right - p.X), MathF.Min(p.Y - Blocks.Top, Blocks.Bottom - p.Y));
        var z = land.Dry(p - Square);
        if (z < 0) return z - 500 * Noise.Step(3000, 0, inside);
        return MathF.Min(land.At(p - Square) - SeaLevel, 12 * z);   // round the lake, z counts from its higher water
    }

    private static Vector3 Tint(Ground ground, Vector2 p, Vector3 color)
    {
        color = Vector3.Lerp(color, Wash.Rgb(0x5F8448), 0.3f * Biome.Forest(p));
        color = Vector3.Lerp(color, Wash.Rgb(0xE0BE5C), ground.Read(ground.Field, p));
        return Vector3.Lerp(color, Wash.Rgb(0xEADCB4), ground.Read(ground.Cobble, p));
    }

    /// <summary>One sign for the trees of a patch, from north to south: the nearer ones cover those behind.</summary>
    private static void Woods(Sheet sheet, Scenery scenery)
    {
        var patches = scenery.Items.Where(item => Catalogue.File(item.Model).Contains("/Trees/") && LeavesOf(item.Model) != 0)
            .GroupBy(tree => (MathF.Floor(tree.At.X / TreeSpacing), MathF.Floor(tree.At.Y / TreeSpacing)))
            .Where(patch => patch.Count() >= 3).Select(patch => patch.ElementAt(patch.Count() / 2));
        foreach (var tree in patches.OrderBy(tree => tree.At.Y))
            sheet.Tree(tree.At, 330 * tree.Scale.X, Rgb(LeavesOf(tree.Model)), pine: tree.Model.StartsWith("Pine"));
    }

    private static uint LeavesOf(string model) => Array.Find(Leaves, kind => model.StartsWith(kind.Model)).Color;

    /// <summary>What stops a walker is drawn: walls and ruins in stone, houses with their roofs. Fenced fields are in the wash.</summary>
    private static void Buildings(Sheet sheet, Scenery scenery)
    {
        var houses = scenery.Items.Where(item => Catalogue.File(item.Model).Contains("/Houses/")).Select(item => item.At).ToHashSet();
        foreach (var (at, yaw, along, across) in scenery.Obstacles.Where(o => MathF.Max(o.Along, o.Across) > 60
            && scenery.Ground.Read(scenery.Ground.Field, o.At) < 0.3f))
            sheet.House(at, yaw, along, across, houses.Contains(at) ? Rgb(0xC8583A) : Rgb(0xD8D0BE));
    }
}
