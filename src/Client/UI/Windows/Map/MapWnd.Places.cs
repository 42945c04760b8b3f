/*
 * Holds the fixed geography of the map in world units: the area of the world picture, the detailed
 * town pictures and the named towns. Place turns a position into a label, testing for the western
 * continent first and taking the nearest town otherwise. The same western test picks the continent
 * tab, and the view's drawing code looks up the picture areas here and fetches the pictures
 * through _tex.
 */
using System.Numerics;
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// What the map knows of the world: where its pictures lie, and what the places are called.
public sealed partial class MapWnd
{
    /// <summary>A picture of 1024 pixels a side with its corner in the world, and the world units to a pixel.</summary>
    public readonly record struct TownMap(string File, float X0, float Y0, float Upp)
    {
        public Rect Area => new(X0, Y0, 1024 * Upp, 1024 * Upp);

        /// <summary>
        /// All four edges count as inside. The first of TownMaps spans 1024 * 20.25 = 20736 units,
        /// so X from 73600 to 94336 and Y from 139520 to 160256.
        /// </summary>
        public bool Holds(Vector2 p) => p.X >= X0 && p.X <= Area.Right && p.Y >= Y0 && p.Y <= Area.Bottom;
    }

    public readonly record struct Town(string Name, int X, int Y);

    private const string WorldMap = "WorldMap", WestName = "格勒西亚大陆";
    private const float OX = -327680, OY = -262144, U = 200, WorldW = 2796, WorldH = 2620;
    private const double TownReach = 6000;

    private static readonly Rect WorldArea = new(OX, OY, WorldW * U, WorldH * U);

    public static readonly Vector2 WestCenter = new(-196352, 208640), EastCenter = new(83400, 147943);

    public static readonly TownMap[] TownMaps =
    [
        new("TownMap_map_giran_castle_town", 73600, 139520, 20.25f),
        new("TownMap_map_town_of_aden", 136704, 20608, 20.25f),
        new("TownMap_map_union_base_of_kserth", -184704, 228480, 20.25f),
        new("TownMap_fortress_22_20", 69376, 78592, 20.25f),
    ];

    public static readonly Town[] Towns =
    [
        new("说话之岛村庄", -84108, 244604),
        new("精灵村庄", 46934, 51467),
        new("黑暗精灵村庄", 9745, 15606),
        new("半兽人村庄", -44133, -113911),
        new("矮人村庄", 115113, -178212),
        new("古鲁丁村庄", -80826, 149775),
        new("古鲁丁城镇", -12672, 122776),
        new("狄恩城镇", 15670, 142983),
        new("芙罗兰村庄", 17144, 170156),
        new("奇岩城镇", 83400, 147943),
        new("欧瑞城镇", 82956, 53162),
        new("猎人村庄", 116819, 76994),
        new("亚丁城镇", 146783, 25808),
        new("水上都市海音斯", 111396, 219000),
        new("高达德城镇", 147928, -55273),
        new("卢云城镇", 43799, -47727),
        new("修加特城镇", 87386, -143246),
        new("暗天使村庄", -117251, 46771),
    ];

    /// <summary>The folder of the pictures.</summary>
    public static string? Dir { get; set; }

    private readonly MapPictures _tex = new();

    /// <summary>
    /// Both bounds are strict and both must hold: X -84108 with Y 244604 is still east.
    /// </summary>
    private static bool InWest(Pt at) => at is { X: < -150000, Y: > 120000 };

    /// <summary>The western continent as a whole; elsewhere the nearest town.</summary>
    public static string Place(Pt at)
    {
        if (InWest(at)) return WestName;
        var (nearest, least) = ("", double.MaxValue);
        foreach (var town in Towns)
        {
            // Widened before subtracting, since a distance of 100000 squared is 10^10, more than
            // an int holds.
            double dx = (double)at.X - town.X, dy = (double)at.Y - town.Y, squared = dx * dx + dy * dy;
            if (squared < least) (nearest, least) = (town.Name, squared);
        }
        // Compared as squares, which saves the root. At exactly 6000 units the name already gets
        // the suffix: 83400, 153943 gives 奇岩城镇附近.
        return least < TownReach * TownReach ? nearest : Texts.Of($"{nearest}附近");
    }
}
