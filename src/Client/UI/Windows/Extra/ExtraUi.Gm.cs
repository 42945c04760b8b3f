/*
 * Lists what the GmView state holds about another player, as rows of text. Bind opens a panel
 * under "GM " and the title that the event brings, and DrawPanel passes each key with that prefix
 * to DrawGm. There the full key picks one method, which appends its rows to the shared _rows, and
 * DrawRows shows them.
 */
using Zq.State;
using Zq.State.Gm;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// What a game master sees of another player, one panel for each page.
public sealed partial class ExtraUi
{
    private void DrawGm(Panel panel, GameSession s)
    {
        // The key must match to the letter. With any other title no row is added, and the window
        // opens with "（没有资料）", as List does for an empty list.
        switch (panel.Key)
        {
            case "GM 角色": GmCharacter(s.GmView); break;
            case "GM 血盟": GmClan(s.GmView); break;
            case "GM 技能": GmSkills(s.GmView); break;
            case "GM 任务": GmQuests(s.GmView); break;
            case "GM 物品": GmItems(s.GmView); break;
            case "GM 仓库": GmWarehouse(s.GmView); break;
            case "GM 纹样": GmHennas(s.GmView); break;
        }
        DrawRows(panel, _rows);
    }

    private void GmCharacter(GmViewState gm)
    {
        Row($"{gm.CharName}　Lv{gm.CharLevel}　{ClassName(gm.CharClass)}");
        Row($"位置 ({gm.CharX},{gm.CharY},{gm.CharZ})　经验 {gm.CharExp}");
    }

    private void GmClan(GmViewState gm)
    {
        Row($"{gm.PledgeName} Lv{gm.PledgeLevel}　盟主 {gm.PledgeLeader}　声望 {gm.PledgeRep}");
        foreach (var member in gm.PledgeMembers) Row($"{member.Name}　Lv{member.Level}　{ClassName(member.ClassId)}{(member.OnlineId != 0 ? "　在线" : "")}");
    }

    private void GmSkills(GmViewState gm)
    {
        Row(gm.SkillOwner);
        foreach (var skill in gm.Skills) Row($"{SkillName(skill.SkillId)} Lv{skill.Level}{(skill.Passive ? "（被动）" : "")}");
    }

    private void GmQuests(GmViewState gm)
    {
        Row(gm.QuestOwner);
        foreach (var (id, progress) in gm.Quests) Row($"任务 {id}　进度 {progress}");
    }

    private void GmItems(GmViewState gm)
    {
        Row($"{gm.ItemOwner}　上限 {gm.ItemLimit}");
        // The enchant is added from 1 upwards, so an item with 0 shows only its name and count.
        foreach (var item in gm.ItemList) Row($"{ItemName(item.ItemId)} ×{item.Count}{(item.Enchant >= 1 ? Texts.Of($" +{item.Enchant}") : "")}");
    }

    private void GmWarehouse(GmViewState gm)
    {
        Row($"{gm.WhOwner}　金币 {gm.WhAdena}");
        foreach (var item in gm.WhList) Row($"{ItemName(item.ItemId)} ×{item.Count}");
    }

    private void GmHennas(GmViewState gm)
    {
        var stats = gm.HennaStats;
        // The stats are read by position: HennaStats must hold at least six values, in the order
        // INT, STR, CON, MEN, DEX, WIT.
        Row($"INT {stats[0]} STR {stats[1]} CON {stats[2]} MEN {stats[3]} DEX {stats[4]} WIT {stats[5]}");
        foreach (var id in gm.Hennas) Row($"纹样 {id}");
    }
}
