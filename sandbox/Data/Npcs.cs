/*
 * Parses an embedded table of the sample world's characters and creatures into Npc records, once,
 * when Npcs is first used, and finds them by id. A section header supplies kind and place for the
 * rows below it; each row supplies id, name, level and sometimes a title. All must stay above
 * ById, which is built from it. Ids here are bare, without WireOffset, and SampleTables writes
 * them to the npcname table in that form.
 */
namespace Zq.Sandbox.Data;

/// <summary>
/// Section headers in Rows are parsed into these names, so a renamed member needs its headers
/// changed as well.
/// </summary>
public enum NpcKind { Villager, Guard, Monster, Boss, Pet, Summon, Mount }

/// <param name="Place">Where it lives, as a word of the sample world: "village", "beach", "forest" and so on.</param>
public sealed record Npc(int Id, string Name, string Title, NpcKind Kind, string Place, int Level);

/// <summary>
/// NPC ids are a number space of their own: 1001 is a villager here and a short sword in the
/// catalog. The kind comes from the section header alone, never from the range of the id.
/// </summary>
public static class Npcs
{
    /// <summary>On the wire an NPC's id has this added.</summary>
    public const int WireOffset = 1000000;

    // Section: kind and place. Row: id, name, level, title.
    private const string Rows = """
        [Villager village]
        1001|庄守业|30|村长
        1002|阿青|20|杂货商人
        1003|铁三娘|35|武器商人
        1004|费皮匠|33|防具商人
        1005|罗小满|18|首饰商人
        1006|谷雨婆婆|40|药铺掌柜
        1007|沈砚|45|武技导师
        1008|云岫|45|灵法导师
        1009|老葛|38|仓库管理员
        1010|石敢当|50|铁匠
        1011|墨娘子|42|染坊主人
        1012|陶然|25|酒馆老板
        1013|小陶|12|酒馆伙计
        1014|纪无名|48|血盟管理员
        1015|宋传声|22|邮差
        1016|花婶|28|花农
        1017|卫七|30|兽栏管理员
        1018|温玉|36|次元商人
        1019|邵半仙|44|属性师
        1020|方圆|26|拍卖行司仪
        1021|鲁师傅|52|精炼师
        1022|小鹿|15|新人向导
        1023|阿竹|10
        1024|大黄|5|村里的狗
        1025|秦大娘|32
        [Villager pier]
        1031|江海生|34|船长
        1032|钓叟姜老|60|钓鱼协会
        1033|鱼贩阿贵|24
        1034|补网的珍珠|21
        [Villager lighthouse]
        1036|顾长明|58|守灯人
        [Villager windmill]
        1037|麦有粮|37|磨坊主
        [Villager temple]
        1038|静舟|55|神庙祭司
        1039|小沙弥一灯|14
        [Villager hamlet]
        1041|鹿伯|41|鹿隐村村长
        1042|采药人阿苓|27
        1043|猎户石虎|39
        1044|织布的巧云|29
        1045|种子商禾田|31|庄园管理员
        1046|旅商多罗|43|行脚商人
        [Villager lake]
        1048|摆渡人无桨|62
        1049|画师青眠|33
        [Villager shrine]
        1050|神社巫女千寻枝|47
        1051|竞技场司仪雷鼓|50|竞技场管理员

        [Guard village]
        1101|村庄守卫|55|东门
        1102|村庄守卫|55|码头
        1103|守卫队长韩铮|65|村庄守备
        1104|鹿隐村巡丁|45
        1105|山口哨兵|50

        [Monster beach]
        2001|沙滩小蟹|1
        2002|硬壳蟹|3
        2003|海蛞蝓|4
        2004|偷贝壳的海鸥|2
        2005|潮间巨蟹|7
        2006|溺水的水手|10
        [Monster field]
        2010|田鼠|1
        2011|肥田鼠|3
        2012|稻草怪|5
        2013|跳跳菇|4
        2014|红帽跳跳菇|6
        2015|野山羊|5
        2016|疯角山羊|8
        [Monster forest]
        2020|灰狼|8
        2021|林影狼|11
        2022|树皮蜘蛛|9
        2023|毒囊蜘蛛|13
        2024|林中野猪|10
        2025|獠牙野猪|14
        2026|老树精|16
        2027|迷路的灯笼|15
        2028|强盗喽啰|14
        2029|强盗弓手|15
        2030|强盗头目|18
        [Monster ruins]
        2040|碎骨兵|20
        2041|锈甲骨兵|22
        2042|无头卫士|25
        2043|守墓石像|27
        2044|低语的亡灵|24
        2045|抄经亡灵|26
        2046|遗迹蝙蝠|21
        [Monster stones]
        2050|苔石怪|28
        2051|滚石怪|30
        2052|石阵哨兵|33
        [Monster pass]
        2060|山猫|30
        2061|雪线秃鹰|32
        2062|岩角羚|31
        2063|山口巨人|38
        2064|巨人投石手|39
        [Monster lake]
        2070|湖蛙战士|40
        2071|湖蛙咒师|41
        2072|芦苇蛇|42
        2073|水底来客|45
        2074|月影鲤|47
        [Monster north]
        2080|火尾蜥|50
        2081|熔岩蜥|54
        2082|灰烬狐|52
        2083|赤岩甲虫|55
        2084|焦土游魂|58
        2085|双角炎魔|62
        [Monster shrine]
        2090|纸人式神|60
        2091|断铃武士|64
        2092|百目灯妖|66
        2093|九条狐影|70
        2094|无面僧|72
        2095|镇社石狮|75

        [Boss beach]
        2901|潮涌蟹王|15|海滩之主
        [Boss forest]
        2902|白眉狼王|25|林海之主
        [Boss ruins]
        2903|守门将军尉迟骨|35|遗迹之主
        [Boss lake]
        2904|镜湖蛟|55|湖底之主
        [Boss shrine]
        2905|万灯夜行主|80|神社之主

        [Pet none]
        3001|灰狼幼崽|15
        3002|驮货山羊|20
        3003|小蛟|35
        3004|信鸽|10
        [Mount none]
        3101|云角鹿|40
        3102|风鬃马|35
        3103|赤羽蛟|55
        [Summon none]
        3201|火狐|25
        3202|水灵|25
        3203|骨卫|30
        3204|石偶|40
        3205|影鸦|45
        """;

    /// <summary>
    /// The level stands before the title in a row, hence row[2] for the title and Number(1) for the
    /// level. Row 2901 under "Boss beach" becomes a level 15 Boss at "beach" titled 海滩之主. Many rows
    /// stop after the level, so this relies on row[2] being readable when the column is absent. A
    /// misspelt kind in a header throws.
    /// </summary>
    public static readonly Npc[] All =
        [.. Sheet.Read(Rows).Select(row => new Npc(row.Id, row[0], row[2], Enum.Parse<NpcKind>(row.Section[0]), row.Section[1], row.Number(1)))];

    /// <summary>
    /// A repeated id throws here and makes the whole class unusable, whereas Items quietly drops
    /// repeats.
    /// </summary>
    private static readonly Dictionary<int, Npc> ById = All.ToDictionary(npc => npc.Id);

    /// <summary>
    /// Takes the bare id, so an id from the wire needs WireOffset subtracted first: 1001001 becomes
    /// 1001. An unknown id throws KeyNotFoundException.
    /// </summary>
    public static Npc Get(int id) => ById[id];
}
