using System.Numerics;
using Zq.Sandbox.Data;
using Zq.Sandbox.World;
using Seat = Zq.Sandbox.World.Throne;

namespace Zq.Sandbox.Servers;

/// <summary>
/// Who stands where, in units from the market square: x to the east, y to the south. A heading of 0 looks to the
/// east, 16384 to the south, 32768 to the west, 49152 to the north.
/// </summary>
public static class Town
{
    public const int X = SampleWorld.StartX, Y = SampleWorld.StartY, Z = SampleWorld.StartZ;

    /// <summary>A new character looks over the fountain at the guildhall.</summary>
    public const int StartHeading = 45056;

    public const int Guide = 1022;

    /// <summary>No stroller stops so near the start, where he would take the clicks that are meant for the guide and the merchants.</summary>
    public const int KeptFree = 260;

    /// <summary>The peace zone ends at the walls.</summary>
    public const int WallRadius = 1135;

    /// <summary>The seat on the north side of the square, in server coordinates.</summary>
    public static readonly (int StaticId, int X, int Y, int Z, int Heading) Throne = (Seat.StaticId, Seat.X, Seat.Y, Seat.Z, Seat.Heading);

    public static Vector2 At(float x, float y) => new(X + x, Y + y);

    public static readonly (int Npc, int X, int Y, int Heading)[] Villagers =
    [
        (1001, -15, -250, 12000), (1014, -745, 10, 4000), (1015, -15, 440, 49152), // by the throne, and in the streets
        (1002, 190, -165, 16384), (1005, 240, 55, 36000), (1018, 215, 150, 36000), (1019, -240, 105, 0), (1020, -165, 190, 57344), // at their stalls
        (1003, 330, -75, 30000), (1004, 285, -150, 28000), (1010, 420, 20, 24000), (1021, 510, 60, 44000), // smiths and armourers
        (1006, -170, 15, 4000), (1009, -400, -10, 2000), (1011, -470, 92, 49152), // the western side
        (1012, 285, 280, 45000), (1013, 220, 255, 40000), (1025, -75, 235, 52000), (1023, -105, 160, 12000), (1024, -65, 175, 30000),
        (1007, -35, -560, 8000), (1008, 85, -640, 24000), (1016, -560, 60, 0), (1017, 10, 930, 0), (Guide, 50, -45, 22000),
        (1101, 1030, 25, 0), (1101, 1030, -85, 0), (1102, -1030, 170, 32768), (1102, -1030, 60, 32768), (1103, 30, 1060, 16384),
        (1031, -3010, 232, 6000), (1032, -3330, 290, 16384), (1033, -2840, 400, 56000), (1034, -2810, 110, 8000), // on the pier and at its foot
    ];

    /// <summary>Where the others live: all of a place's NPCs stand or roam within the radius.</summary>
    public static readonly (string Place, int X, int Y, int Radius)[] Places =
    [
        ("lighthouse", -4450, 2700, 90), ("windmill", 1250, -3700, 90), ("temple", 2350, 1330, 120),
        ("beach", -2600, 1100, 700), ("field", 5300, 1400, 1100), ("forest", 300, 4300, 1500), ("ruins", 1500, 8100, 800),
        ("stones", 6400, 2300, 700), ("pass", 13600, -600, 900), ("north", 1100, -8200, 1200), ("lake", 22000, 2600, 1200),
        ("hamlet", 6200, 23500, 450), ("shrine", 29600, 26150, 900),
    ];

    /// <summary>The first prey of new characters, just outside the gates.</summary>
    public static readonly (int Npc, int Count, int X, int Y, int Radius)[] Prey =
    [
        (2010, 6, 150, 1420, 200), (2013, 5, -350, 1800, 350), (2020, 3, 900, 2400, 350), // south
        (2010, 4, 120, -1350, 150), (2011, 4, 1450, -80, 220), (2001, 4, -1420, 170, 200), // north, east, west
    ];

    /// <summary>Other players: some stroll, some stand, some keep a store: 1 sells, 3 buys, 5 makes things, 8 sells everything at once.</summary>
    public static readonly (string Name, int Class, bool Female, int Level, int X, int Y, bool Strolls, int StoreType, string Sign, int[] Items)[] Players =
    [
        ("晨曦", 0, true, 18, 20, 300, true, 0, "", [1002, 1011, 1102, 1103, 1104, 1105]),
        ("老北风", 44, false, 25, -480, 40, true, 0, "", [1003, 1112, 1113, 1104, 1105]),
        ("星落", 25, true, 21, 30, -430, true, 0, "", [1004, 1121]),
        ("小麦", 53, true, 14, 135, 260, false, 1, "药水便宜卖", [1006, 1102, 1103]),
        ("石榴", 53, true, 22, -150, 200, false, 3, "收矿石皮革", [1006, 1121]),
        ("老铁头", 53, false, 41, -20, 620, false, 5, "自带材料，代打装备", [1002, 1112, 1113]),
        ("阿舟", 10, false, 19, 660, 40, false, 8, "搬家，整套带走", [1004, 1121]),
        ("夜行人", 31, false, 30, 20, -980, false, 0, "", [1005, 1102, 1103, 1105]),
        ("渔夫阿远", 0, false, 22, -2800, -690, false, 0, "", [240, 1102, 1103]),
    ];

    /// <summary>Colours are blue, green, red from the high byte down.</summary>
    public static readonly Dictionary<string, (string Text, int Colour)> Titles = new()
    {
        ["老北风"] = ("听潮盟主", 0x40C8FF),
        ["星落"] = ("追星星的人", 0xFF90E0),
        ["渔夫阿远"] = ("愿者上钩", 0x80FF80),
    };

    public static readonly (int Id, int Item, long Count, int X, int Y)[] OnTheGround =
    [
        (700001, 1301, 3, 90, 30),
        (700002, Catalog.Money, 125, -70, 60),
    ];
}
