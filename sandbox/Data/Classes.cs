/*
 * Turns an embedded text table into the list of character classes, once, when Classes is first
 * used. Sheet.Read yields one row per class, and each row takes its race and its fighter or mystic
 * side from the section header above it. SampleTables then writes only the id and name to the
 * classname table.
 */
namespace Zq.Sandbox.Data;

public sealed record CharacterClass(int Id, string Name, int Race, bool Mystic);

/// <summary>Every class: the ones that characters begin with, and what they become at levels 20, 40 and 76.</summary>
public static class Classes
{
    /// <summary>
    /// A header holds the race number and then fighter or mystic. Ids need not run on within a
    /// section: race 0 fighters go from 9 to 88. The base classes also stand in Catalog.Classes
    /// with the same race and side, so change both together.
    /// </summary>
    private const string Rows = """
        [0 fighter]
        0|人族武徒
        1|断岳武士
        2|裂阵先锋
        3|孤锋剑豪
        4|铁壁卫士
        5|金城守将
        6|暮光骑卫
        7|逐风游侠
        8|夜行飞刃
        9|千步猎手
        88|破军统帅
        89|剑极宗师
        90|不动天将
        91|永夜骑主
        92|无影刺君
        93|贯日神射
        [0 mystic]
        10|人族灵徒
        11|星火术士
        12|焚天炎师
        13|唤骨咒师
        14|契兽使
        15|晨钟侍者
        16|圣泉医师
        17|祝铭司祭
        94|焚星大贤
        95|冥骨君主
        96|百兽盟主
        97|圣泉国手
        98|铭光教宗
        [1 fighter]
        18|精灵武徒
        19|林誓卫士
        20|月桂骑士
        21|咏剑行者
        22|风羽斥候
        23|掠林影步
        24|银弦射手
        99|月华圣骑
        100|剑歌天音
        101|林海无踪
        102|银月神弓
        [1 mystic]
        25|精灵灵徒
        26|潮音术士
        27|沧澜法师
        28|唤灵水使
        29|碧叶祝者
        30|长青祭司
        103|沧海贤者
        104|万灵水主
        105|长青圣者
        [2 fighter]
        31|黑暗精灵武徒
        32|幽誓卫士
        33|黯甲骑士
        34|刃舞行者
        35|夜雾斥候
        36|噬影刺客
        37|暗弦射手
        106|永黯骑主
        107|刃舞绝响
        108|噬影之主
        109|暗月神弓
        [2 mystic]
        38|黑暗精灵灵徒
        39|冥风术士
        40|裂空咒师
        41|唤影使
        42|幽月祝者
        43|晦明祭司
        110|裂空贤者
        111|万影之主
        112|晦明圣者
        [3 fighter]
        44|兽人武徒
        45|狂血斗士
        46|碎岳狂士
        47|赤拳行者
        48|伏虎拳师
        113|崩山狂王
        114|伏虎拳尊
        [3 mystic]
        49|兽人灵徒
        50|图腾侍者
        51|先祖代言
        52|战鼓祭师
        115|万灵代言
        116|震天鼓师
        [4 fighter]
        53|矮人工徒
        54|寻脉人
        55|掘宝猎手
        56|炉火匠人
        57|铸铁名匠
        117|地藏宝主
        118|天工宗匠
        [5 fighter]
        123|黑翼武徒
        124|黑翼剑徒
        125|单翼武士
        126|单翼弩手
        127|狂翼剑士
        128|噬魂武者
        129|噬魂剑姬
        130|穿云弩手
        131|劫翼战王
        132|断魂武尊
        133|断魂剑尊
        134|诛星神弩
        135|明断使
        136|天律使
        """;

    /// <summary>
    /// Row 11 under "0 mystic" becomes race 0 with Mystic true. Any second word other than "mystic"
    /// silently means fighter, whereas a race that is not a number throws.
    /// </summary>
    public static readonly CharacterClass[] All =
        [.. Sheet.Read(Rows).Select(row => new CharacterClass(row.Id, row[0], int.Parse(row.Section[0]), row.Section[1] == "mystic"))];
}
