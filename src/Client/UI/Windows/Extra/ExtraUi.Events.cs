using Zq.State;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// What the server's events open, and what they say in the chat.
public sealed partial class ExtraUi
{
    /// <summary>Once; the subscriptions end with the session.</summary>
    public void Bind(GameSession s)
    {
        s.ClanExtra.WarEvent += text => Chat("【血盟】" + text);
        s.PartyExtra.JoinResponded += code => Chat(code != 0 ? "对方同意入队。" : "对方拒绝入队。");
        s.LobbyExtra.LoginFailed += reason => Chat(LoginFailure(reason));
        s.Channel.Changed += () => Follow(ChannelKey, s.Channel.Open);
        s.EventExtra.BirthdayPopup += () => _birthday = true;
        s.StatusExtra.PcCouponOpen += () => _coupon = true;
        s.Vehicles.TeleportListOpen += () => Open(AirKey);
        s.GmView.WindowOpened += title => Open("GM " + title);
        s.Screen.CalculatorOpen += _ => Open("计算器");
        s.Screen.TownMapOpen += () => Open("城镇地图");
        s.Screen.PetitionVoteOpen += () => Chat("求助已处理，请为这次服务评分（手机版先记下）。");
        s.QuestExtra.GuideBookOpened += () => Chat("冒险者指南：手机版先在布告栏里看。");
        s.QuestExtra.QuestInfoOpened += () => Chat("任务说明：请打开任务视窗。");
        s.EventExtra.CcRetired += () => Chat("你已退出比赛。");
        s.SkillExtra.Canceled += id =>
        {
            if (s.World.Me?.ObjectId == id) Chat("施法被打断了。");
        };
        s.ItemExtra.LinkArrived += item => Chat(LinkText(item));
        object? told = null;
        s.EventExtra.Changed += () =>
        {
            if (s.EventExtra.Race is not [var first, ..] || first == told) return;   // news of other contests: he may have closed this one
            told = first;
            Follow(RaceKey, true);
        };
    }

    public static string LoginFailure(int reason) => $"游戏服认证失败（原因 {reason}）";

    /// <summary>Opens or closes; a panel that is open already stays scrolled as it is.</summary>
    private void Follow(string key, bool open)
    {
        if (!open) Close(key);
        else if (!IsOpen(key)) Open(key);
    }

    private string LinkText(InventoryItem item) => $"【物品】{Texts.ItemTitle(ItemName, item.ItemId, item.Enchant)}{(item.Count >= 2 ? $" ×{item.Count}" : "")}";
}
