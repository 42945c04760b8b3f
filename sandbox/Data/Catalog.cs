namespace Zq.Sandbox.Data;

/// <summary>What an item is to the client: its class in the item record.</summary>
public enum ItemClass
{
    Weapon = 0,
    Armour = 1,
    Jewel = 2,
    Quest = 3,
    Money = 4,
    Other = 5,
}

/// <param name="Slot">Where it is worn (the slots of the equipment panel), -1 for things that are not.</param>
public sealed record Ware(int Id, string Name, ItemClass Class, int Slot = -1, long Price = 0, bool TwoHanded = false, int Power = 0)
{
    public bool Stackable => Slot < 0;
    public int BodyPart => Slot < 0 ? 0 : TwoHanded ? 0x4000 : 1 << Slot;

    /// <summary>Its row in the sample tables.</summary>
    public Item Row => Items.Get(Id);
}

/// <summary>
/// The items and classes that the servers know best. Everything else that the sample tables name has the rules
/// of its kind (<see cref="Wares"/>).
/// </summary>
public static class Catalog
{
    public const int Money = 57;

    public static readonly Ware[] Items =
    [
        new(Money, "金币", ItemClass.Money),
        new(1001, "见习短剑", ItemClass.Weapon, 5, 500, Power: 9),
        new(1002, "青钢长剑", ItemClass.Weapon, 5, 12_000, Power: 24),
        new(1003, "双手巨剑", ItemClass.Weapon, 5, 38_000, TwoHanded: true, Power: 40),
        new(1004, "学徒木杖", ItemClass.Weapon, 5, 450, TwoHanded: true, Power: 7),
        new(1005, "猎人短弓", ItemClass.Weapon, 5, 9_000, TwoHanded: true, Power: 22),
        new(1006, "铁匕首", ItemClass.Weapon, 5, 3_200, Power: 15),
        new(1011, "橡木圆盾", ItemClass.Armour, 7, 1_500),
        new(1101, "皮帽", ItemClass.Armour, 1, 800),
        new(1102, "皮背心", ItemClass.Armour, 6, 2_400),
        new(1103, "皮裤", ItemClass.Armour, 11, 1_900),
        new(1104, "皮手套", ItemClass.Armour, 10, 900),
        new(1105, "皮靴", ItemClass.Armour, 12, 900),
        new(1112, "锁子甲", ItemClass.Armour, 6, 26_000),
        new(1113, "锁子护腿", ItemClass.Armour, 11, 19_000),
        new(1121, "见习长袍", ItemClass.Armour, 6, 2_200),
        new(1201, "铜耳环", ItemClass.Jewel, 8, 700),
        new(1202, "铜戒指", ItemClass.Jewel, 13, 600),
        new(1203, "银项链", ItemClass.Jewel, 4, 2_000),
        new(1301, "回春药水", ItemClass.Other, Price: 60, Power: 60),
        new(1302, "魔力药水", ItemClass.Other, Price: 90, Power: 50),
        new(1303, "回城卷轴", ItemClass.Other, Price: 400),
        new(1304, "武器强化卷轴", ItemClass.Other, Price: 20_000),
        new(1305, "强化辅助石", ItemClass.Other, Price: 8_000),
        new(1401, "生命石", ItemClass.Other, Price: 30_000),
        new(1402, "晶石", ItemClass.Other, Price: 1_000),
        new(1403, "火之石", ItemClass.Other, Price: 15_000),
        new(1501, "铁矿石", ItemClass.Other, Price: 30),
        new(1502, "兽皮", ItemClass.Other, Price: 25),
        new(1503, "木炭", ItemClass.Other, Price: 12),
        new(1601, "磨坊主的信", ItemClass.Quest),
        new(1602, "狼牙", ItemClass.Quest),
        new(1603, "被偷的麦种", ItemClass.Quest),
        new(1835, "灵魂弹：无级", ItemClass.Other, Price: 7),
        new(2509, "魔灵弹：无级", ItemClass.Other, Price: 15),
    ];

    /// <summary>Base classes: id, name, race, race's name, mystic.</summary>
    public static readonly (int Id, string Name, int Race, bool Mystic)[] Classes =
    [
        (0, "人族武徒", 0, false),
        (10, "人族灵徒", 0, true),
        (18, "精灵武徒", 1, false),
        (25, "精灵灵徒", 1, true),
        (31, "黑暗精灵武徒", 2, false),
        (38, "黑暗精灵灵徒", 2, true),
        (44, "兽人武徒", 3, false),
        (49, "兽人灵徒", 3, true),
        (53, "矮人工徒", 4, false),
        (123, "黑翼武徒", 5, false),
        (124, "黑翼剑徒", 5, false),
    ];

    /// <summary>Every base class in each sex that it has: 123 is only male, 124 only female.</summary>
    public static readonly (int Id, string Name, bool Female)[] Bodies =
        [.. from c in Classes from female in new[] { false, true } where c.Id != (female ? 123 : 124) select (c.Id, c.Name, female)];

    private static readonly Dictionary<int, Ware> ItemById = Items.ToDictionary(i => i.Id);
    private static readonly int[] Fighter = [21, 40, 43, 25, 30, 11], Mystic = [41, 22, 27, 39, 21, 20];

    public static Ware? FindItem(int id) => ItemById.GetValueOrDefault(id) ?? Wares.Find(id);
    public static Ware Item(int id) => FindItem(id) ?? throw new KeyNotFoundException($"没有物品 {id}");
    public static bool IsMystic(int classId) => Classes.Any(c => c.Id == classId && c.Mystic);

    /// <summary>In the order of <see cref="Dyes.Abilities"/>.</summary>
    public static int[] Abilities(int classId) => IsMystic(classId) ? Mystic : Fighter;
}
