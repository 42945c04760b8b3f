/*
 * Joins the clan window to the session. Leaving and answering an invitation are sent directly,
 * while inviting, the other buttons and the typed commands go through methods of their own.
 * Commands arrive as a verb and one argument string, which ClanCommand takes apart and turns into
 * requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Clan;
using Zq.State.Npc;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireClan()
    {
        _clanWnd = new() { Open = _clanWnd.Open };
        _clanWnd.ClassName = Names.Class;
        _clanWnd.MyName = MyName;

        _clanWnd.OnLeave = () => ClanRequests.Leave(S);
        _clanWnd.OnAnswer = yes => ClanRequests.Answer(S, yes);
        _clanWnd.OnInvite = InviteTargetToClan;
        _clanWnd.OnOther = ClanOther;
        _clanWnd.OnCmd = ClanCommand;
    }

    /// <summary>
    /// Needs a target that is neither 0 nor the player; otherwise a chat line tells what to do and
    /// nothing is sent.
    /// </summary>
    private void InviteTargetToClan()
    {
        var target = S.Target.AimId;
        if (target != 0 && target != MyId()) ClanRequests.Invite(S, target);
        else AddChat("（先选中要邀请的人，再按「加入邀请」）");
    }

    /// <summary>
    /// Labels are matched by how they begin, so text after the board's name does no harm. Any other
    /// label is only echoed in the chat.
    /// </summary>
    private void ClanOther(string label)
    {
        if (label.StartsWith("布告栏", StringComparison.Ordinal)) NpcRequests.Click(S, "bypass _bbsclan");
        else AddChat($"（血盟：{label}）");
    }

    /// <summary>A command whose number is none does nothing.</summary>
    private void ClanCommand(string verb, string argument)
    {
        // Two values come in one string, parted by the first line break: "Ann\n3" gives "Ann" and
        // "3". Without a break the whole is the first value and the second is empty, so a verb
        // that needs a number there sends nothing.
        var (first, second) = argument.Split('\n', 2) is [var a, var b] ? (a, b) : (argument, "");
        switch (verb)
        {
            case "驱逐": ClanRequests.Oust(S, argument); break;
            case "战争": ClanRequests.WarList(S); break;
            case "撤销": ClanRequests.StopWar(S, argument); break;
            case "阶级": ClanRequests.GradeList(S); break;
            case "惩罚": ClanRequests.Penalty(S); break;
            case "权限": ClanRequests.PowerInfo(S, argument); break;
            case "宣战": ClanRequests.StartWar(S, argument); break;
            case "情报": ClanRequests.MemberInfo(S, argument); break;
            case "组队": ClanRequests.PartyInvite(S, argument); break;
            case "删徽章": ClanRequests.DeleteCrest(S); break;
            case "看阶级" when int.TryParse(argument, out var rank): ClanRequests.RankPower(S, rank); break;
            case "改权限" when int.TryParse(first, out var rank) && int.TryParse(second, out var mask):
                ClanRequests.SetRankPower(S, rank, mask);
                AddChat($"（血盟：{first} 阶权限已送出，只有盟主改得了）");
                break;
            case "称号":
                // The member's details are asked for after the change, so that the answer can show
                // it; the grade change below does the same.
                ClanRequests.SetTitle(S, first, second);
                ClanRequests.MemberInfo(S, first);
                break;
            case "阶级变更" when int.TryParse(second, out var grade):
                ClanRequests.SetGrade(S, first, grade);
                ClanRequests.MemberInfo(S, first);
                break;
        }
    }
}
