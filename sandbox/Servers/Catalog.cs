/*
 * Holds the fixed tables of items, skills and base classes, with lookups by id. FindItem looks
 * here first and then in Data.Wares, so an entry here wins over a ware of the same id. Skills and
 * classes are looked up in their own tables only.
 */
namespace Zq.Sandbox.Servers;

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
public sealed record ItemKind(int Id, string Name, ItemClass Class, int Slot = -1, long Price = 0, bool TwoHanded = false, int Power = 0)
{
    /// <summary>
    /// Whatever is not worn stacks, quest things and money included. Bag merges such items into one
    /// entry but adds wearable ones singly, so giving a kind a slot also changes how it is stored.
    /// </summary>
    public bool Stackable => Slot < 0;
    /// <summary>
    /// One bit for each slot: slot 6 gives 1 &lt;&lt; 6 = 0x40. A two-handed weapon gets 0x4000
    /// whatever its slot; that is bit 14, above the highest slot used in Items, 13.
    /// </summary>
    public int BodyPart => Slot < 0 ? 0 : TwoHanded ? 0x4000 : 1 << Slot;
}

public enum SkillUse
{
    Passive,
    Strike,
    Heal,
    Buff,
}

/// <param name="Power">Damage, healing, or the seconds that a buff lasts.</param>
public sealed record SkillKind(int Id, string Name, SkillUse Use, int Mp = 0, int HitMs = 0, int ReuseMs = 0, int Range = 0, int Power = 0, string About = "");

/// <summary>
/// The items, skills and classes that the servers know best. Everything else that the sample tables name has the rules
/// of its kind (<see cref="Data.Wares"/>).
/// </summary>
public static class Catalog
{
    /// <summary>
    /// Bag counts, pays and earns with this id. Its kind must stay without a slot, or Put would add
    /// coins one by one and stop at 20.
    /// </summary>
    public const int Money = 57;

    /// <summary>
    /// The fourth value is the slot and the fifth the price, so things that are not worn must name
    /// Price. A bare 60 on a potion would be read as slot 60 and make it wearable.
    /// </summary>
    public static readonly ItemKind[] Items =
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
        new(1835, "灵魂弹：无级", ItemClass.Other, Price: 7),
        new(2509, "魔灵弹：无级", ItemClass.Other, Price: 15),
    ];

    /// <summary>
    /// After the use come Mp, HitMs, ReuseMs, Range and Power: 1177 costs 12, with 2500 and 4000
    /// ms, range 750 and power 40. For the buff 1040 the last number, 300, is seconds. 172 and 1320
    /// name only About, so their numbers are all 0.
    /// </summary>
    public static readonly SkillKind[] Skills =
    [
        new(3, "裂石斩", SkillUse.Strike, 10, 1080, 6000, 60, 45, "用武器重重一击。"),
        new(4, "疾走", SkillUse.Buff, 12, 1000, 30000, 0, 120, "一段时间内跑得更快。"),
        new(16, "透骨刺", SkillUse.Strike, 14, 1080, 9000, 60, 60, "瞄准要害的一刺。"),
        new(1011, "涓流", SkillUse.Heal, 16, 3000, 5000, 600, 90, "恢复目标的体力。"),
        new(1040, "铁壁祝祷", SkillUse.Buff, 14, 2000, 8000, 600, 300, "提高物理防御力。"),
        new(1177, "风刃", SkillUse.Strike, 12, 2500, 4000, 750, 40, "用风刃切开敌人。"),
        new(1230, "火蛇", SkillUse.Strike, 18, 3000, 6000, 750, 70, "掷出一团火焰。"),
        new(172, "名匠制作", SkillUse.Buff, About: "打开匠人的图纸册，制作装备。"),
        new(1320, "日常制作", SkillUse.Buff, About: "打开日常图纸册。"),
        new(141, "剑术", SkillUse.Passive, About: "使用剑时提高攻击力。"),
        new(146, "深池", SkillUse.Passive, About: "提高魔力的上限。"),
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
        (123, "闇天使武徒", 5, false),
        (124, "闇天使剑徒", 5, false),
    ];

    /// <summary>
    /// Static fields are set in the order they are written, so both dictionaries must stay below
    /// the arrays they are built from. An id that occurs twice in one array makes ToDictionary
    /// throw, and the class cannot be used at all.
    /// </summary>
    private static readonly Dictionary<int, ItemKind> ItemById = Items.ToDictionary(i => i.Id);
    private static readonly Dictionary<int, SkillKind> SkillById = Skills.ToDictionary(s => s.Id);

    public static ItemKind? FindItem(int id) => ItemById.GetValueOrDefault(id) ?? Data.Wares.Find(id);
    /// <summary>
    /// For ids that must exist. Bag.Put asks here before it looks at the count, so an unknown id
    /// throws even for a count of 0.
    /// </summary>
    public static ItemKind Item(int id) => FindItem(id) ?? throw new KeyNotFoundException($"没有物品 {id}");
    /// <summary>
    /// Null for an id outside Skills; there is no second source as there is for items.
    /// </summary>
    public static SkillKind? Skill(int id) => SkillById.GetValueOrDefault(id);
    /// <summary>
    /// An unknown class counts as not mystic here, while Character.Race throws for it.
    /// Character.Grow chooses its formula by this: at level 10 a mystic has 200 HP and 230 MP,
    /// others 240 and 140.
    /// </summary>
    public static bool IsMystic(int classId) => Classes.Any(c => c.Id == classId && c.Mystic);
}
