/*
 * Draws the world map and four town maps and saves them as JPEG files in the client's map folder.
 * Write makes one picture after another, each on its own Sheet, whose area is given in world
 * units, so places are drawn at their world coordinates. Both kinds begin with Mainland.Draw and
 * put names on top; only the world map adds the island, compasses and a margin.
 */
using System.Numerics;
using SkiaSharp;
using static Zq.Sandbox.Skin.Colors;

namespace Zq.Sandbox.Maps;

/// <summary>The pictures of the map window. Each covers just the part of the world that the window stretches it over.</summary>
public static class SampleMaps
{
    /// <summary>Finer than 200 units a pixel, since the island has no town map for the closer zoom steps.</summary>
    private const int WorldPixels = 5592;

    private const int TownPixels = 1024;
    private const float TownSide = TownPixels * 20.25f;

    /// <summary>
    /// 559200 units over 5592 pixels make 100 units a pixel. Change one and the scale moves with
    /// it.
    /// </summary>
    private static readonly SKRect World = SKRect.Create(-327680, -262144, 559200, 524000);

    /// <summary>
    /// X and Y are the north-west corner, not the town's middle. Each map reaches 1024 * 20.25 =
    /// 20736 units east and south from there.
    /// </summary>
    private static readonly (string File, float X, float Y)[] TownMaps =
    [
        ("TownMap_map_giran_castle_town", 73600, 139520),
        ("TownMap_map_town_of_aden", 136704, 20608),
        ("TownMap_map_union_base_of_kserth", -184704, 228480),
        ("TownMap_fortress_22_20", 69376, 78592),
    ];

    public static void Write(string clientData)
    {
        var folder = Directory.CreateDirectory(Path.Join(clientData, "UI", "地图")).FullName;
        File.WriteAllBytes(Path.Join(folder, "WorldMap.jpg"), WorldMap());
        foreach (var (file, x, y) in TownMaps) File.WriteAllBytes(Path.Join(folder, file + ".jpg"), TownMap(SKRect.Create(x, y, TownSide, TownSide)));
    }

    /// <summary>
    /// The order matters: the island's wash goes over the mainland's sea, names go over both, and
    /// the margin comes last to cover whatever runs to the edge.
    /// </summary>
    private static byte[] WorldMap()
    {
        using var sheet = new Sheet(World, WorldPixels);
        Mainland.Draw(sheet, step: 280);
        IslandChart.Draw(sheet);
        foreach (var town in Mainland.Towns) sheet.Name(town.Name, town.At + new Vector2(0, 1.3f * town.Radius + 3000), 4200);
        sheet.Name("说 话 之 岛", Sandbox.World.Geography.Square + new Vector2(19000, -18500), 4200);
        sheet.Name("亚 丁 大 陆", new(85000, 2000), 14000, Rgb(0x6A2E1C));
        sheet.Name("格勒西亚大陆", new(-235000, 108000), 12000, Rgb(0x6A2E1C));
        Compass(sheet, new(-122000, 208000), 9000);
        Compass(sheet, new(-225000, -150000), 42000);
        Margin(sheet);
        return sheet.ToJpeg();
    }

    private static byte[] TownMap(SKRect area)
    {
        using var sheet = new Sheet(area, TownPixels);
        // Three pixels a step, about 61 units, against 280 for the whole world.
        Mainland.Draw(sheet, step: 3 * sheet.Pixel);
        foreach (var town in Mainland.Towns) sheet.Name(town.Name, town.At + new Vector2(0, 1.25f * town.Radius), 800);
        return sheet.ToJpeg();
    }

    private static void Compass(Sheet sheet, Vector2 at, float radius)
    {
        sheet.Canvas.DrawCircle(at.X, at.Y, 0.62f * radius, sheet.Line(Sheet.Paper.WithAlpha(170), 0.025f * radius));
        // The short diagonal points come first, so that the four long ones cover their feet.
        foreach (var eighth in new[] { 1, 3, 5, 7, 0, 2, 4, 6 })
        {
            var (sin, cos) = MathF.SinCos(eighth * MathF.Tau / 8);
            // Side is way turned by a quarter. It splits each point lengthwise into a light and a
            // dark half. Eighth 6 points north, as y grows southwards.
            Vector2 way = new Vector2(cos, sin) * radius, side = new(-way.Y, way.X), tip = at + way * (eighth % 2 == 0 ? 1 : 0.6f);
            sheet.Shape([at, tip, at + 0.13f * (way + side)], Sheet.Paper);
            sheet.Shape([at, tip, at + 0.13f * (way - side)], Rgb(0x2E4A5C));
        }
        sheet.Name("北", at + new Vector2(0, -1.2f * radius), 0.26f * radius);
    }

    /// <summary>The painting runs out into the window's own ground: the island's south lies beyond the picture.</summary>
    private static void Margin(Sheet sheet)
    {
        // Strokes centred on the border: the two opaque ones cover 200 units inside it, and the
        // faint ones thin out to 2500.
        for (var width = 200f; width <= 5000; width += 200) sheet.Canvas.DrawRect(World, sheet.Line(Rgb(0xCCC7B3, width <= 400 ? 1 : 0.11f), width));
    }
}
