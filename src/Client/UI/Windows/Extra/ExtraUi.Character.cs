/*
 * Turns figures from the session into lines of text for panels. Each method here adds its lines to
 * the shared _rows through Row and returns that same list, not a copy, so the caller has to use it
 * before the buffer is cleared or filled again.
 */
using Zq.State;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// Figures of the own character: quest items and kills, vitality, room for things.
public sealed partial class ExtraUi
{
    private const int FullBlessing = 7200;

    private List<string> QuestItemRows(GameSession s)
    {
        foreach (var item in s.Inventory.QuestItems) Row($"{ItemName(item.ItemId)} ×{item.Count}");
        return _rows;
    }

    private List<string> NpcLogRows(GameSession s)
    {
        // Each quest gets a heading row, followed by its kill counts, indented by a wide space.
        foreach (var (quest, logs) in s.QuestExtra.NpcLogs)
        {
            Row($"任务 {quest}");
            foreach (var log in logs) Row($"　{NpcName(log.NpcId)}：{log.Count}");
        }
        return _rows;
    }

    private List<string> VitalityRows(GameSession s)
    {
        var (my, e) = (s.World.My, s.StatusExtra);
        Row($"活力值 {my.Vitality}");
        Row($"推荐：还能推荐 {my.RecLeft}　被推荐 {my.RecHave}　加成 {e.RecomBonusVal}%（剩 {e.RecomBonusLeft} 秒）");
        // Points as a whole percentage of FullBlessing, rounded down: 3600 gives 50. The long
        // factor keeps the product from overflowing an int.
        Row($"娜薇特祝福：{e.NevitPoints * 100L / FullBlessing}%　{(e.NevitRunning ? "计时中" : "暂停")}　效果剩 {e.NevitEffectLeft} 秒");
        Row(e.BuffEventType != 0 ? Texts.Of($"活动增益：种类 {e.BuffEventType}　值 {e.BuffEventValue}") : "活动增益：无");
        Row($"区域代码 {e.CompassZone}");
        // A maximum of 0 means there is no time to show, so a dash stands in for it.
        Row(e.SummonMaxTime > 0 ? Texts.Of($"召唤剩余 {e.SummonRemain}/{e.SummonMaxTime}") : "召唤剩余：—");
        return _rows;
    }

    private List<string> LimitRows(GameSession s)
    {
        var limits = s.ItemExtra.Limits;
        Row($"背包 {limits.Inventory}");
        Row($"仓库 {limits.Warehouse}");
        Row($"血盟仓库 {limits.ClanWarehouse}");
        Row($"摆卖 {limits.PrivateSell}");
        Row($"收购 {limits.PrivateBuy}");
        Row($"矮人配方 {limits.DwarfRecipe}");
        Row($"一般配方 {limits.CommonRecipe}");
        Row($"腰带加格 {limits.ExtraSlots}");
        Row($"任务道具 {limits.QuestItems}");
        return _rows;
    }
}
