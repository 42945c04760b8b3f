/*
 * Turns the contest results in the session's EventExtra state into rows of text. DrawPanel empties
 * the shared _rows and picks a method by the panel's key; the method appends its rows, and
 * DrawRows shows them in a scrolling window. DrawSsq calls DrawRows itself, while the others hand
 * back _rows, which is the shared list and not a copy. The state is only read, and no request is
 * sent.
 */
using Zq.State;

namespace Zq.UI.Windows;

// Standings: dusk against dawn, bosses, the monster race, team battles and the cube game.
public sealed partial class ExtraUi
{
    private void DrawSsq(Panel panel, GameSession s)
    {
        var e = s.EventExtra;
        var side = e.SsqMyCabal switch { 1 => "黄昏", 2 => "黎明", _ => "未加入" };
        var seal = e.SsqMySeal switch { 1 => "贪婪封印", 2 => "启示封印", 3 => "战略封印", _ => "无" };
        Row($"第 {e.SsqCycle} 期　时期 {e.SsqPeriod}");
        Row($"我的阵营：{side}　封印：{seal}");
        Row($"已交封印石分数 {e.SsqStones}　可领古代金币 {e.SsqAdena}");
        Row($"黄昏：封印石 {e.DuskStone}　祭典 {e.DuskFestival}　合计 {e.DuskTotal}（{e.DuskPct}%）");
        Row($"黎明：封印石 {e.DawnStone}　祭典 {e.DawnFestival}　合计 {e.DawnTotal}（{e.DawnPct}%）");
        DrawRows(panel, _rows);
    }

    private List<string> BossRows(GameSession s)
    {
        Row($"名次 {s.EventExtra.BossRank}　总分 {s.EventExtra.BossPoints}");
        foreach (var (npc, points) in s.EventExtra.BossRecord) Row($"{NpcName(npc)}　{points} 分");
        return _rows;
    }

    private List<string> RaceRows(GameSession s)
    {
        var race = s.EventExtra.Race;
        // Shown numbers start at 1, so race[0] reads "1 号".
        for (var i = 0; i < race.Count; i++) Row($"{i + 1} 号　{NpcName(race[i].NpcId)}");
        return _rows;
    }

    private List<string> PvpRows(GameSession s)
    {
        var e = s.EventExtra;
        // 0 adds nothing to the score row and 1 names blue; any other value counts as red.
        var winner = e.PvpWinner switch { 0 => "", 1 => "　赢：蓝", _ => "　赢：红" };
        Row($"蓝队 {e.PvpBlueKills} 杀　红队 {e.PvpRedKills} 杀{winner}");
        foreach (var member in e.PvpBlue) Row($"蓝　{member.Name}　{member.Kills} 杀 {member.Deaths} 死");
        foreach (var member in e.PvpRed) Row($"红　{member.Name}　{member.Kills} 杀 {member.Deaths} 死");
        foreach (var (name, points) in e.CcRecord) Row($"{name}　{points} 分");
        if (e.CcMyPoints > 0) Row($"我的分数 {e.CcMyPoints}");
        return _rows;
    }

    private List<string> CubeRows(GameSession s)
    {
        // Of the data only the length is shown; its content is not read here.
        Row($"方块游戏 子种类 {s.EventExtra.CubeSub}（资料 {s.EventExtra.CubeData.Length} 字节）");
        Row($"状态 子种类 {s.EventExtra.CubeStateSub}");
        return _rows;
    }
}
