/*
 * Lists the alliance, the clan's skills and units, and the clan halls from the session's state,
 * and sends nothing. All three fill the shared _rows; two draw it themselves, while AgitRows
 * returns it for its caller to draw.
 */
using Zq.State;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The alliance, the clan's skills and units, and the clan halls.
public sealed partial class ExtraUi
{
    private void DrawAlly(Panel panel, GameSession s)
    {
        using var w = Win(panel, 300, 300);
        if (!w.Shown) return;
        var (c, ally) = (w.Content, s.ClanExtra);
        // An empty alliance name stands for having none; the totals below are drawn in either
        // case.
        var head = ally.AllyName == "" ? "（没有同盟）" : Texts.Of($"{ally.AllyName}　盟主 {ally.AllyLeader}（{ally.AllyLeaderClan}）");
        ZqGui.Label(c.At(2, 0, c.W, 14), head, ZqGui.TextGold);
        ZqGui.Label(c.At(2, 15, c.W, 14), $"总人数 {ally.AllyTotal}　在线 {ally.AllyOnline}");
        foreach (var clan in ally.AllyClans) Row($"{clan.Name} Lv{clan.Level}　{clan.Leader}　{clan.Online}/{clan.Total}");
        List(c.Below(34), _rows, ref panel.Scroll);
    }

    private void DrawClanSkills(Panel panel, GameSession s)
    {
        // A negative SubType marks a skill of the whole clan; from 0 up it is the number of the
        // unit that has it.
        foreach (var skill in s.ClanExtra.Skills)
            Row($"{(skill.SubType < 0 ? "血盟" : Texts.Of($"小队 {skill.SubType}"))}　{SkillName(skill.SkillId)} Lv{skill.Level}");
        foreach (var unit in s.ClanExtra.SubPledges) Row($"小队 {unit.Name}　队长 {unit.Leader}");
        DrawRows(panel, _rows);
    }

    private List<string> AgitRows(GameSession s)
    {
        foreach (var hall in s.EventExtra.Agits) Row($"盟屋 {hall.Id}　{(hall.Clan == "" ? "（无主）" : Texts.Of($"{hall.Clan}　{hall.Leader}"))}");
        return _rows;
    }
}
