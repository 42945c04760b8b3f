namespace Zq.Sandbox.Servers;

/// <summary>
/// Who stands where, in units from the market square: x to the east, y to the south. A heading of 0 looks to the
/// east, 16384 to the south.
/// </summary>
public static class Town
{
    public const int X = -84318, Y = 244579, Z = -3630;

    public static readonly (int Npc, int X, int Y, int Heading)[] Npcs =
    [
        (30001, 260, -180, 24000),
        (30002, 420, 60, 32768),
        (30003, -60, -420, 16384),
        (30004, -380, -150, 2000),
        (30005, -300, 260, 57000),
        (30006, 180, 360, 48000),
        (30007, 60, 860, 16384),
        (30007, -60, 860, 16384),
    ];

    /// <summary>Monsters wander within the radius round their place.</summary>
    public static readonly (int Npc, int Count, int X, int Y, int Radius)[] Monsters =
    [
        (20002, 6, 350, 1500, 350),
        (20001, 6, -500, 2100, 500),
        (20003, 4, 1300, 1400, 400),
        (20004, 1, 2000, 2600, 300),
    ];

    /// <summary>Other players: some stroll, some stand; one keeps a store.</summary>
    public static readonly (string Name, int Class, bool Female, int Level, int X, int Y, bool Strolls, int StoreType, int[] Items)[] Players =
    [
        ("晨曦", 0, true, 18, 120, 120, true, 0, [1002, 1011, 1102, 1103, 1104, 1105]),
        ("老北风", 44, false, 25, -150, 90, true, 0, [1003, 1112, 1113, 1104, 1105]),
        ("星落", 25, true, 21, 60, -240, true, 0, [1004, 1121]),
        ("小麦", 53, true, 14, 330, 240, false, 1, [1006, 1102, 1103]),
        ("夜行人", 31, false, 30, -260, -320, false, 0, [1005, 1102, 1103, 1105]),
    ];

    public static readonly (int Id, int Item, long Count, int X, int Y)[] OnTheGround =
    [
        (700001, 1301, 3, 90, 30),
        (700002, Catalog.Money, 125, -70, 60),
    ];

    /// <summary>Object id, static id, closed.</summary>
    public static readonly (int Id, int Door, bool Closed)[] Doors = [(800001, 1, true), (800002, 2, false)];
}
