/*
 * Holds the command list as plain data, grouped by topic; nothing here runs a command. A topic
 * pairs its heading with command names and one-line descriptions, both in the order in which they
 * are written, so whoever walks through Topics gets them in that order.
 */
namespace Zq.Sandbox.Servers;

/// <summary>The commands by topic, as "//help" and the guide show them. Each does something sensible without an argument.</summary>
public static class Help
{
    /// <summary>
    /// Commands takes its pairs through params, so a topic is written as a heading followed by any
    /// number of tuples, and one without tuples gets an empty array, not null. As a record it
    /// compares by value, but the array inside compares by reference: two topics with equal texts
    /// in separate arrays are not equal.
    /// </summary>
    public sealed record Topic(string Name, params (string Name, string About)[] Commands);

    /// <summary>
    /// Names stand without the leading slashes: Topics[0] is "战斗", and its first command is the
    /// pair "spawn" and "叫来一只怪物". An argument worth knowing is told in the description, as "crowd"
    /// does with its 0. Take care with names that differ by little, such as "gift" and "gifts" or
    /// "quest" and "quests": they are separate entries with separate descriptions. Readonly guards
    /// only the reference; the array is shared, so a caller that sorts or overwrites it changes it
    /// for all.
    /// </summary>
    public static readonly Topic[] Topics =
    [
        new("战斗",
            ("spawn", "叫来一只怪物"), ("cast", "施放任何技能"), ("cast-other", "看别人施放"), ("buffs", "得到祝祷"), ("heal", "完全恢复"), ("hurt", "受点伤"),
            ("regen", "慢慢回复"), ("kill", "打倒目标"), ("die", "倒下"), ("cancel", "施法被打断"), ("cooldowns", "技能全部冷却")),
        new("成长与任务",
            ("level", "升一级"), ("learn", "学技能"), ("skills", "学会全部技能"), ("enchant-skill", "强化技能"), ("vitality", "活力变化"),
            ("quest", "接任务、交任务"), ("quest-next", "任务进一步"), ("quests", "接一堆任务"), ("tutorial", "新手教学")),
        new("外观",
            ("weapon", "换武器"), ("armor", "换一套防具"), ("wear", "穿上指定装备"), ("undress", "全部脱下"), ("class", "换种族"), ("hero", "成为英雄"),
            ("karma", "紫名、红名"), ("title", "称号颜色")),
        new("打造",
            ("give", "得到物品"), ("enchant", "淬炼"), ("crystal", "碎解"), ("element", "加属性"), ("unelement", "去掉属性"), ("dye", "画纹样"),
            ("undye", "洗纹样"), ("refine", "精炼"), ("unrefine", "去掉精炼"), ("recipes", "配方书"), ("exchange", "以物换物")),
        new("买卖",
            ("shop", "商店"), ("shadowmall", "随身商店"), ("try", "试穿"), ("trade", "交易"), ("deposit", "存仓库"), ("withdraw", "取仓库"), ("freight", "托运"),
            ("stall", "逛摊位"), ("auction", "拍卖"), ("hammer", "拍卖落槌"), ("gift", "收到礼物"), ("gifts", "领取礼物"), ("mall-lists", "商城兑换")),
        new("旅行与伙伴",
            ("go", "传送"), ("bookmarks", "传送书签"), ("pet", "宠物"), ("summon", "召唤兽"), ("ride", "骑乘"), ("ferry", "坐船"), ("airship", "坐飞空艇"),
            ("fish", "钓鱼"), ("door", "神庙的门"), ("throne", "坐上王座")),
        new("朋友与队伍",
            ("party", "组队"), ("loot", "改分配方式"), ("room", "队伍招募"), ("channel", "指挥频道"), ("friend", "交朋友"), ("friends", "好友名单"),
            ("letter", "收到邮件"), ("duel", "决斗"), ("bow", "对礼"), ("highfive", "击掌"), ("dance", "对舞")),
        new("血盟与竞赛",
            ("clan", "加入血盟"), ("clan-skills", "血盟技能"), ("ally", "同盟"), ("siege", "攻城战"), ("castles", "城堡"), ("forts", "要塞"),
            ("dominion", "领地战报名"), ("war", "领地战开打"), ("arena", "竞技场"), ("match", "上场比赛"), ("heroes", "英雄榜")),
        new("庄园",
            ("manor-seeds", "买种子"), ("manor-crops", "卖作物"), ("manor-seed-info", "种子一览"), ("manor-crop-info", "作物一览"), ("manor-prices", "行情"),
            ("manor-who", "谁在收购"), ("manor-mine", "我的作物"), ("manor-plan-seeds", "安排种子"), ("manor-plan-crops", "安排收购"), ("manor-next", "下一期")),
        new("天色与场面",
            ("day", "白天"), ("dusk", "黄昏"), ("night", "夜晚"), ("time", "现在几点"), ("redsky", "天空变红"), ("quake", "地震"), ("camera", "环绕镜头"),
            ("movie", "过场动画"), ("sound", "声音"), ("observe", "观战"), ("crowd", "人山人海（//crowd 0 散场）")),
        new("画面上的提示",
            ("screen", "画面讯息"), ("timer", "倒计时"), ("gauge", "进度条"), ("icons", "状态图示"), ("radar", "方向标记"), ("dice", "掷骰子"),
            ("text", "角落的文字"), ("chat", "各个频道"), ("link", "物品连结"), ("ask", "限时的提问"), ("points", "网咖点数")),
        new("其他面板",
            ("calculator", "计算器"), ("townmap", "城镇地图"), ("race", "怪物赛跑"), ("seal", "七封印换期"), ("password", "二次密码"), ("rename", "要求改名"),
            ("birthday", "生日"), ("coupon", "兑换券"), ("petition", "求助评分"), ("guidebook", "冒险者指南"), ("quest-info", "任务说明"), ("retire", "退出比赛"),
            ("gm", "管理员视图"), ("hide", "管理员隐身"), ("kick", "被请下线")),
    ];
}
