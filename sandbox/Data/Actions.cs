namespace Zq.Sandbox.Data;

public sealed record ActionRow(int Id, string Name, int Category, string Icon);

/// <summary>
/// What a character can do without a skill. Social actions have the id 100 + the number
/// under which the server plays them: 112 is the dance 12.
/// </summary>
public static class Actions
{
    public const int FirstSocial = 100;

    // The section is the list that shows them: 1 basic, 2 party, 3 social, 4 pet, 5 summon, 0 none.
    private const string Rows = """
        [1]
        0|坐下／站起|sit
        1|走路／跑步|run
        2|攻击|attack
        3|交易|trade
        4|下一个目标|next
        5|捡起|pickup
        6|协助|assist
        30|摆摊出售|sell
        31|摆摊收购|buy
        32|摆摊制作|workshop
        33|整批出售|bulk
        34|骑乘／下来|ride
        40|推荐|recommend
        58|申请决斗|duel
        59|认输|surrender
        64|自由传送|bookmark
        [2]
        7|邀请入队|invite
        8|离开队伍|leave
        9|驱逐队员|kick
        11|寻找队友|match
        50|移交队长|leader
        56|邀请同盟|ally
        60|队伍决斗|partyduel
        [3]
        102|点头|nod
        103|胜利|victory
        104|冲锋|charge
        105|摇头|no
        106|答应|yes
        107|鞠躬|bow
        108|不解|unaware
        109|等候|wait
        110|大笑|laugh
        111|鼓掌|clap
        112|跳舞|dance
        113|难过|sad
        114|俏皮|charm
        115|害羞|shy
        116|对礼|couplebow
        117|击掌|highfive
        118|情侣对舞|coupledance
        [4]
        200|宠物攻击|attack
        201|宠物停止|stop
        202|宠物跟随|follow
        203|宠物捡取|pickup
        204|收回宠物|return
        205|宠物撕咬|bite
        [5]
        220|召唤兽攻击|attack
        221|召唤兽停止|stop
        222|召唤兽跟随|follow
        223|解除召唤|return
        224|召唤兽震击|bite
        225|召唤兽护主|guard
        [0]
        55|录制影像|record
        57|搜寻商店|search
        63|小游戏|game
        """;

    public static readonly ActionRow[] All =
        [.. Sheet.Read(Rows).Select(row => new ActionRow(row.Id, row[0], int.Parse(row.Section[0]), $"Icon.action_{row[1]}_i00"))];
}
