/*
 * Paints an invented mainland onto a sheet. Everything follows from Towns: Ways joins each to the
 * town its road comes from, and Height makes land near those ways and inside the Wilderness
 * circles, with noise for coast, hills and mountains. Draw lays down the wash first, then trees,
 * roads and towns, each over the last. The noise and hashes have fixed seeds, so the world map and
 * the town maps show the same coast and roads.
 */
using System.Numerics;
using Zq.Sandbox.World;
using static Zq.Sandbox.Skin.Colors;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Maps;

/// <summary>The lands beyond the sea. Nobody can go there: they are made up round the towns that the map window knows.</summary>
internal static class Mainland
{
    /// <param name="From">The town that its road comes from; one without lies on a land of its own.</param>
    public sealed record Town(string Name, Vector2 At, float Radius, string? From = null);

    /// <summary>
    /// How far land stretches from a road before the noise moves the coast.
    /// </summary>
    private const float Reach = 34000;

    /// <summary>
    /// From must match the name of exactly one town in the list, or building Ways throws.
    /// </summary>
    public static readonly Town[] Towns =
    [
        new("奇岩城镇", new(83400, 147943), 5200),
        new("狄恩城镇", new(15670, 142983), 3400, "奇岩城镇"),
        new("芙罗兰村庄", new(17144, 170156), 2200, "狄恩城镇"),
        new("古鲁丁城镇", new(-12672, 122776), 3400, "狄恩城镇"),
        new("古鲁丁村庄", new(-80826, 149775), 2200, "古鲁丁城镇"),
        new("水上都市海音斯", new(111396, 219000), 3800, "奇岩城镇"),
        new("河谷要塞", new(79744, 88960), 2800, "奇岩城镇"),
        new("欧瑞城镇", new(82956, 53162), 3400, "河谷要塞"),
        new("猎人村庄", new(116819, 76994), 2200, "欧瑞城镇"),
        new("精灵村庄", new(46934, 51467), 2200, "欧瑞城镇"),
        new("黑暗精灵村庄", new(9745, 15606), 2200, "精灵村庄"),
        new("亚丁城镇", new(146783, 25808), 4200, "猎人村庄"),
        new("高达德城镇", new(147928, -55273), 3400, "亚丁城镇"),
        new("卢云城镇", new(43799, -47727), 3400, "高达德城镇"),
        new("修加特城镇", new(87386, -143246), 3400, "卢云城镇"),
        new("矮人村庄", new(115113, -178212), 2200, "修加特城镇"),
        new("半兽人村庄", new(-44133, -113911), 2200, "修加特城镇"),
        new("暗天使村庄", new(-117251, 46771), 2200),
        new("联合基地", new(-174336, 238848), 3600),
        new("西境哨站", new(-205000, 196000), 2200, "联合基地"),
        new("落日港", new(-262000, 168000), 2200, "西境哨站"),
    ];

    /// <summary>Wide country far from any road.</summary>
    private static readonly (Vector2 At, float Radius)[] Wilderness =
    [
        (new(30000, 95000), 52000), (new(85000, 0), 62000), (new(150000, 120000), 56000), (new(110000, -95000), 56000),
        (new(60000, 195000), 40000), (new(178000, 0), 40000), (new(-245000, 212000), 42000), (new(-215000, 155000), 32000),
    ];

    /// <summary>
    /// Static fields are set in the order they are written, so this must stay below Towns. A town
    /// without a road gets a way of no length: Draw skips it, but OffRoad still counts it, which
    /// gives the town its land.
    /// </summary>
    private static readonly (Vector2 From, Vector2 To)[] Ways =
    [
        .. Towns.Select(town => (town.From == null ? town.At : Towns.Single(t => t.Name == town.From).At, town.At)),
    ];

    public static void Draw(Sheet sheet, float step)
    {
        Wash.Paint(sheet, sheet.Area, step, Height, (p, color) => Vector3.Lerp(color, Wash.Rgb(0x5F8448), 0.35f * Forest(p)));
        Woods(sheet);
        sheet.Roads([.. Ways.Where(way => way.From != way.To).Select(way => (Winding(way.From, way.To), 260f))]);
        foreach (var town in Towns) TownPlan.Draw(sheet, town.At, town.Radius);
    }

    /// <summary>
    /// Above zero is land, below it sea. First comes inland, the distance from the shore, as the
    /// greatest that the roads and the wild circles offer; the heights are then built on it.
    /// </summary>
    private static float Height(Vector2 p)
    {
        var offRoad = OffRoad(p);
        var inland = Reach - offRoad;
        foreach (var (at, radius) in Wilderness) inland = MathF.Max(inland, radius - Vector2.Distance(p, at));
        // Far out at sea the noise is spared: 80000 from a road and outside the circles, inland is
        // -46000.
        if (inland < -32000) return -1000;

        // The coast noise fades to nothing within 4000 of a road, so roads and towns stay on dry
        // land.
        inland += (Cloud(p.X / 34000, p.Y / 34000, 6, seed: 711) - 0.55f) * 62000 * Step(4000, 24000, offRoad);
        if (inland < 0) return inland * 0.06f;
        var hills = Cloud(p.X / 6000, p.Y / 6000, 4, seed: 712) * 700;
        // Mountains need all three at once: high noise, at least 9000 from a road and 2000 from
        // the shore.
        var range = Step(0.4f, 0.62f, Cloud(p.X / 45000, p.Y / 45000, 2, seed: 713)) * Step(9000, 22000, offRoad) * Step(2000, 16000, inland);
        return MathF.Min(inland * 0.06f, 100) + Step(0, 7000, inland) * hills + (range > 0 ? range * Peaks(p) : 0);
    }

    /// <summary>Turned and bent, or the ridges would follow the grid of the noise.</summary>
    private static float Peaks(Vector2 p)
    {
        var bend = new Vector2(Cloud(p.X / 13000, p.Y / 13000, 2, seed: 721), Cloud(p.X / 13000, p.Y / 13000, 2, seed: 722));
        var q = Vector2.Transform(p / 12000, Matrix3x2.CreateRotation(0.6f)) + 1.6f * bend;
        // Squaring narrows the ridges: 1 gives 4200, but 0.5 only 1050.
        return MathF.Pow(Ridge(q.X, q.Y, 5, seed: 714), 2) * 4200;
    }

    /// <summary>
    /// The distance to the nearest way, taken as a straight line. Squares are compared and the root
    /// drawn once at the end.
    /// </summary>
    private static float OffRoad(Vector2 p)
    {
        var least = float.MaxValue;
        foreach (var (from, to) in Ways)
        {
            // The 1 guards ways of no length from a division by zero; their nearest point is then
            // the town itself.
            var along = Math.Clamp(Vector2.Dot(p - from, to - from) / MathF.Max(1, Vector2.DistanceSquared(from, to)), 0, 1);
            least = MathF.Min(least, Vector2.DistanceSquared(p, Vector2.Lerp(from, to, along)));
        }
        return MathF.Sqrt(least);
    }

    private static float Forest(Vector2 p) => Step(0.52f, 0.6f, Cloud(p.X / 11000, p.Y / 11000, 3, seed: 715));

    private static void Woods(Sheet sheet)
    {
        // At least nine pixels between trees, or the world map would clog: 900 units there, but
        // 330 on a town map.
        var spacing = MathF.Max(330, 9 * sheet.Pixel);
        for (var row = 0; row < sheet.Area.Height / spacing; row++)
            for (var column = 0; column < sheet.Area.Width / spacing; column++)
            {
                var at = new Vector2(sheet.Area.Left, sheet.Area.Top) + new Vector2(column + Hash(column, row, 716), row + Hash(column, row, 717)) * spacing;
                var luck = Hash(column, row, 718);
                // Outside the forests only the lowest luck passes, which leaves a few lone trees.
                // The cheap test stands first, since Height is costly.
                if (luck > Forest(at) + 0.02f || Height(at) is not (> 110 and < 1500 and var z) || InTown(at)) continue;
                var pine = z > 800 || at.Y < -70000;
                sheet.Tree(at, spacing * (0.4f + 0.15f * luck), Rgb(pine ? 0x4C7A4Eu : luck < 0.5f ? 0x5F8C3Cu : 0x7C9E44u), pine);
            }
    }

    private static bool InTown(Vector2 p) => Towns.Any(town => Vector2.Distance(p, town.At) < 1.7f * town.Radius);

    /// <summary>
    /// The way's ends stay in place and the points between move up to 2750 on each axis. The towns
    /// must lie at least 9000 apart, as the number of bends is a divisor: 27213 gives 3 bends and
    /// two moved points.
    /// </summary>
    private static Vector2[] Winding(Vector2 from, Vector2 to)
    {
        var bends = (int)(Vector2.Distance(from, to) / 9000);
        Vector2 Aside(int i) => i == 0 || i == bends ? default : new Vector2(Hash(i, (int)to.X, 719) - 0.5f, Hash(i, (int)to.Y, 720) - 0.5f) * 5500;
        return Geography.Curve([.. Enumerable.Range(0, bends + 1).Select(i => Vector2.Lerp(from, to, (float)i / bends) + Aside(i))], 500);
    }
}
