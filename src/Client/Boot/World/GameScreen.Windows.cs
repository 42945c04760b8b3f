using Zq.Engine;
using Zq.UI.Common;
using Zq.UI.Hud;
using Zq.UI.Windows;

namespace Zq.Boot;

// The windows of the world, and the order in which they lie over each other. Bars and HUD live as long as the screen; each
// session's bindings make the others anew, so the layers ask for a window's field whenever they draw.
public sealed partial class GameScreen
{
    private StatusWnd _stWnd = new();
    private InventoryWnd _invWnd = new();
    private readonly MenuBar _menu = new();
    private readonly ShortcutBar _bar = new(Shell.Preferences);
    private ChatWnd _chatWnd = new(Shell.Preferences);
    private SkillWnd _skWnd = new();
    private SkillEnchantWnd _enWnd = new();
    private ActionWnd _actWnd = new();
    private SystemMenuWnd _sysWnd = new();
    private readonly PartyWnd _partyWnd = new();
    private PetWnd _petWnd = new();
    private InviteBox _invite = new();
    private QuestWnd _questWnd = new(Shell.Preferences);
    private PrivateStoreWnd _psWnd = new();
    private NpcShopWnd _shopWnd = new();
    private MultiSellWnd _msWnd = new();
    private MyStoreWnd _myStoreWnd = new();
    private TradeWnd _tradeWnd = new();
    private WarehouseWnd _whWnd = new();
    private ClanWnd _clanWnd = new();
    private MapWnd _mapWnd = new();
    private RestartWnd _restartWnd = new();
    private ConfirmBox _confirm = new();
    private ItemEnchantWnd _ieWnd = new();
    private readonly CastBar _castBar = new();
    private readonly ScreenMsg _scrMsg = new();
    private ItemOpsWnd _itemOps = new();
    private readonly EtcStatusIcons _etcIcons = new();
    private HennaWnd _hennaWnd = new();
    private RecipeWnd _recipeWnd = new();
    private FriendWnd _friendWnd = new();
    private ExtraUi _extra = new();
    private MacroWnd _macroWnd = new();
    private PartyMatchWnd _pmWnd = new();
    private PetitionWnd _ptnWnd = new();
    private MallWnd _mallWnd = new();
    private BoardWnd _boardWnd = new();
    private RefineWnd _refWnd = new();
    private AttributeWnd _attrWnd = new();
    private PremiumWnd _premWnd = new();
    private PetInvPanel _petInv = new();
    private DuelWnd _duelWnd = new();
    private FishWnd _fishWnd = new();
    private OlympiadWnd _olyWnd = new();
    private SiegeWnd _siegeWnd = new();
    private FreightWnd _freightWnd = new();
    private PreviewWnd _previewWnd = new();
    private AuctionWnd _auctionWnd = new();
    private ManorSettingWnd _manorSetWnd = new();
    private ManorWnd _manorWnd = new();
    private readonly UiTimerHud _timerHud = new();
    private readonly WorldEventsHud _evHud = new();
    private AcquireSkillWnd _learnWnd = new();
    private BookmarkWnd _bmWnd = new();
    private MailWnd _mailWnd = new();
    private RecipeShopWnd _rsWnd = new();

    /// <summary>Something of the interface that lies over or under the others as a whole.</summary>
    private sealed class GuiLayer(string key, Action draw)
    {
        public readonly string Key = key;
        public readonly Action Draw = draw;

        /// <summary>How often it has come up without a press. Its buttons are new then: a press a moment later was meant for what lay over them.</summary>
        public int Calls;
    }

    /// <summary>Bottom first. Windows and base panels change their order, which outlives a session.</summary>
    private readonly List<GuiLayer> _notices, _baseZ, _z, _questions;

    /// <summary>The window that was called to the front since the last paint: the NPC's page makes room for it.</summary>
    private GuiLayer? _opened;

    /// <summary>The HUD lies under everything, or directly over the NPC's page once it was pressed.</summary>
    private readonly GuiLayer _gauges, _page, _panels;

    /// <summary>The NPC's page and the panels of 更多功能: over the windows, under every question, what was asked for or pressed last on top.</summary>
    private readonly List<GuiLayer> _overZ;

    public GameScreen()
    {
        (_notices, _baseZ, _z, _questions) = (Notices(), BasePanels(), Windows(), Questions());
        (_page, _panels, _gauges) = (new("NPC 对话", DrawNpcPage), new("更多功能", () => _extra.Draw(S)), new("战斗画面", () => _hud!.Draw()));
        _overZ = [_page, _panels];
    }

    private List<GuiLayer> Notices() =>
    [
        new("施法与讯息", DrawNotices),
        new("决斗", DrawDuel),
        new("世界小事件", () => _evHud.Draw(S.Events)),
        new("计时", () => _timerHud.Draw(S.UiTimer)),
        new("状态文字", () => _extra.DrawLines(S)),
        new("奥林匹亚", DrawMatch),
    ];

    private List<GuiLayer> BasePanels() =>
    [
        new("选单", _menu.Draw),
        new("聊天", DrawChat),
        new("快捷栏", DrawShortcuts),
        new("队伍", () => _partyWnd.Draw(S.Party, S.Pet, S.Skills)),
    ];

    private List<GuiLayer> Windows() =>
    [
        new("状态", () => _stWnd.Draw(S.World.Me!, S.World.My)),
        new("道具", () => _invWnd.Draw(S.Inventory, S.World.My)),
        new("技能", () => _skWnd.Draw(S.Skills)),
        new("技能强化", DrawSkillEnchant),
        new("动作", () => _actWnd.Draw()),
        new("召唤", () => _petWnd.Draw(S.Pet)),
        new("任务", () => _questWnd.Draw(S.Quests)),
        new("摊位", () => _psWnd.Draw(S.Store, S.Inventory)),
        new("商店", () => _shopWnd.Draw(S.Shop, S.Inventory)),
        new("兑换", () => _msWnd.Draw(S.Shop)),
        new("我的摊位", () => _myStoreWnd.Draw(S.MyStore, S.Inventory)),
        new("交易", () => _tradeWnd.Draw(S.Deal, S.Inventory)),
        new("仓库", () => _whWnd.Draw(S.Warehouse, S.Inventory)),
        new("血盟", () => _clanWnd.Draw(S.Clan)),
        new("地图", () => _mapWnd.Draw()),
        new("物品强化", () => _ieWnd.Draw(S.EnchantItem, S.Inventory)),
        new("纹样", () => _hennaWnd.Draw(S.Henna, S.Inventory)),
        new("生产", () => _recipeWnd.Draw(S.Recipe)),
        new("好友", () => _friendWnd.Draw(S.Friends)),
        new("按键宏", () => _macroWnd.Draw(S.Macros)),
        new("邮件箱", () => _mailWnd.Draw(S.Mail, S.Inventory)),
        new("工坊", () => _rsWnd.Draw(S.RecipeShop, S.Inventory)),
        new("寻找队友", () => _pmWnd.Draw(S.PartyMatch)),
        new("自由传送", () => _bmWnd.Draw(S.Bookmarks)),
        new("诉求", () => _ptnWnd.Draw()),
        new("商城", () => _mallWnd.Draw(S.Mall)),
        new("布告栏", () => _boardWnd.Draw()),
        new("精炼", () => _refWnd.Draw(S.Refine, S.Inventory)),
        new("取消精炼", () => _refWnd.DrawCancel(S.Refine, S.Inventory)),
        new("属性强化", () => _attrWnd.Draw(S.Attribute, S.Inventory)),
        new("属性去除", () => _attrWnd.DrawRemove(S.Attribute, S.Inventory)),
        new("领取道具", () => _premWnd.Draw(S.Premium)),
        new("奥林匹亚比赛", () => _olyWnd.DrawList(S.Olympiad)),
        new("奥林匹亚结果", () => _olyWnd.DrawResult(S.Olympiad)),
        new("英雄名单", () => _olyWnd.DrawHeroes(S.Olympiad)),
        new("攻城资讯", () => _siegeWnd.DrawInfo(S.Siege)),
        new("城堡一览", () => _siegeWnd.DrawCastles(S.Siege)),
        new("要塞一览", () => _siegeWnd.DrawForts(S.Siege)),
        new("领地战", () => _siegeWnd.DrawDominion(S.Siege)),
        new("货运", () => _freightWnd.Draw(S.Freight, S.Inventory)),
        new("试穿", () => _previewWnd.Draw(S.Preview, S.Inventory)),
        new("物品拍卖", () => _auctionWnd.Draw(S.Auction)),
        new("庄园", () => _manorWnd.Draw(S.Manor, S.Inventory)),
        new("庄园设定", () => _manorSetWnd.Draw(S.ManorSetting)),
        new("技能学习", () => _learnWnd.Draw(S.Learn)),
        new("系统", () => _sysWnd.Draw()),
    ];

    /// <summary>Those that wait as long as the player likes lie under those of others, which run out.</summary>
    private List<GuiLayer> Questions() =>
    [
        new("道具通知", () => _premWnd.DrawAlarm()),
        new("钓鱼", () => _fishWnd.Draw(S.RideFish)),
        new("物品操作", DrawItemOps),
        new("回村", () => _restartWnd.Draw()),
        new("组队邀请", () => _invite.Draw(S.Party.InviteFrom)),
        new("交易邀请", () => _tradeWnd.DrawAsk(S.Deal)),
        new("血盟邀请", () => _clanWnd.DrawInvite(S.Clan)),
        new("好友邀请", () => _friendWnd.DrawAsk(S.Friends)),
        new("其他提问", () => _extra.DrawPrompts(S)),
        new("确认框", () => _confirm.Draw(S.Prompt)),
    ];

    /// <summary>Lays the window of that key over the others.</summary>
    private void Front(string key)
    {
        _opened = _z.Find(window => window.Key == key) ?? throw new ArgumentException($"no window is called {key}");
        ToTop(_z, _opened);
    }

    private static void ToTop(List<GuiLayer> layers, GuiLayer layer)
    {
        if (layers.Remove(layer)) layers.Add(layer);
    }

    // ---- layers that take more than one call ----

    /// <summary>Object id of the inventory's selected item, which the item operations stand beside; 0 for none.</summary>
    private int _invSelObj;

    private void DrawNotices()
    {
        _castBar.Draw(S.Prompt);
        _scrMsg.Draw(S.Prompt);
        _etcIcons.Under = _hud?.MeRect ?? default;
        _etcIcons.Avoid = _partyWnd.ScreenRect.W > 0 ? _partyWnd.ScreenRect : _partyWnd.PetRect;
        _etcIcons.Draw(S.Etc);
    }

    private void DrawMatch()
    {
        _olyWnd.Target = ZqGui.Units(_hud?.TargetRect ?? default);
        _olyWnd.DrawHud(S.Olympiad);
    }

    private void DrawChat()
    {
        _chatWnd.Draw();
        _premWnd.DrawButton(S.Premium, _chatWnd.ScreenRect);
    }

    private void DrawSkillEnchant()
    {
        _enWnd.Beside = ZqGui.Units(_skWnd.ScreenRect);
        _enWnd.Draw(S.Skills.Enchant, _enWnd.Open ? S.Skills.Find(S.Skills.Enchant.SkillId)?.Level ?? 0 : 0);
    }

    private void DrawNpcPage()
    {
        if (ZqGui.Painting && _opened != null)
        {
            if (ZqGui.Extent(_opened) is { W: > 0 } window) _dlg?.StepAside(window);
            _opened = null;
        }
        _dlg?.Draw();
    }

    private void DrawItemOps()
    {
        _itemOps.Draw(_invWnd.ScreenRect, _invWnd.Open ? S.Inventory.Items.GetValueOrDefault(_invSelObj) : null);
        _itemOps.DrawAsk(S.Inventory);
    }
}
