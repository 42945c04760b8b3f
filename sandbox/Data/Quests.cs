/*
 * Parses an embedded table of quests into rows, once, when Quests is first used; SampleTables
 * writes them out as the questname table.
 */
namespace Zq.Sandbox.Data;

public sealed record QuestRow(int Id, string Name, int Tab);

/// <summary>Quests by the journal's tabs: 0 once, 1 repeatable, 2 epic, 3 change of class, 4 special.</summary>
public static class Quests
{
    /// <summary>
    /// The header is the tab number for the rows below it, so moving a row to another section
    /// changes its tab but not its id.
    /// </summary>
    private const string Rows = """
        [0]
        1|羊圈外的狼
        2|灯塔下的蟹
        3|磨坊的怪声
        4|失踪的渔船
        5|采药人的请求
        6|褪色的合影
        7|桥下的影子
        8|石阵的低语
        9|瀑布后面
        10|祖父的烟斗
        11|鹿隐村的客人
        12|神社的铃铛
        13|遗迹的石门
        14|山口的强盗
        15|湖心的月亮
        16|沉船里的金币
        17|钟声为谁而鸣
        18|最后一盏灯
        19|初到说话之岛
        [1]
        100|清理海滩
        101|狼皮收购
        102|矿坑里的麻烦
        103|今日鲜鱼
        104|香菇与毒菇
        105|巡夜
        106|骨粉换药
        107|赛兽场的饲料
        [2]
        200|潮汐之书
        201|沉没的王城
        202|龙的耳语
        203|星落之夜
        [3]
        300|第一次抉择：武
        301|第一次抉择：灵
        302|师父的考验
        303|双路印记
        304|无名之阶
        [4]
        400|灯会
        401|丰收祭
        402|血盟的旗帜
        403|领地密令
        404|新人的一周
        """;

    /// <summary>
    /// Quest 200 under header 2 gets Tab 2; a header that is not a number throws.
    /// </summary>
    public static readonly QuestRow[] All = [.. Sheet.Read(Rows).Select(row => new QuestRow(row.Id, row[0], int.Parse(row.Section[0])))];
}
