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
    /// <param name="Covers">Adds the pixels that it took when it was last drawn.</param>
    private sealed record GuiLayer(string Key, Action Draw, Action<List<Rect>> Covers);

    /// <summary>Bottom first. Windows and base panels change their order, which outlives a session.</summary>
    private readonly List<GuiLayer> _notices, _baseZ, _z, _popups, _questions;

    /// <summary>The window that was called to the front since the last paint: the NPC's page makes room for it.</summary>
    private GuiLayer? _opened;

    /// <summary>The NPC's page: over the windows, under every question.</summary>
    private readonly GuiLayer _page;

    public GameScreen()
    {
        (_notices, _baseZ, _z, _popups, _questions) = (Notices(), BasePanels(), Windows(), Popups(), Questions());
        _page = new("NPC 对话", DrawNpcPage, r => r.Add(_dlg?.Area ?? default));
    }

    private List<GuiLayer> Notices() =>
    [
        new("施法与讯息", DrawNotices, _ => { }),
        new("决斗", DrawDuel, _ => { }),
        new("世界小事件", () => _evHud.Draw(S.Events), _ => { }),
        new("计时", () => _timerHud.Draw(S.UiTimer), _ => { }),
        new("状态文字", () => _extra.DrawLines(S), _ => { }),
        new("奥林匹亚", DrawMatch, r => r.Add(_olyWnd.CtrlRect)),
    ];

    private List<GuiLayer> BasePanels() =>
    [
        new("选单", _menu.Draw, r => r.Add(_menu.ScreenRect)),
        new("聊天", DrawChat, ChatCovers),
        new("快捷栏", DrawShortcuts, r => r.Add(_bar.ScreenRect)),
        new("队伍", () => _partyWnd.Draw(S.Party, S.Pet, S.Skills), r => r.AddRange(_partyWnd.ScreenRect, _partyWnd.PetRect, _partyWnd.BuffRect)),
    ];

    private List<GuiLayer> Windows() =>
    [
        Wnd("状态", () => _stWnd.Draw(S.World.Me!, S.World.My), () => _stWnd.Open, () => _stWnd.ScreenRect),
        Wnd("道具", () => _invWnd.Draw(S.Inventory, S.World.My), () => _invWnd.Open, () => _invWnd.ScreenRect),
        Wnd("技能", () => _skWnd.Draw(S.Skills), () => _skWnd.Open, () => _skWnd.ScreenRect),
        Wnd("技能强化", DrawSkillEnchant, () => _enWnd.Open, () => _enWnd.ScreenRect),
        Wnd("动作", () => _actWnd.Draw(), () => _actWnd.Open, () => _actWnd.ScreenRect),
        Wnd("召唤", () => _petWnd.Draw(S.Pet), () => _petWnd.Open, () => _petWnd.ScreenRect),
        Wnd("任务", () => _questWnd.Draw(S.Quests), () => _questWnd.Open, () => _questWnd.ScreenRect),
        Wnd("摊位", () => _psWnd.Draw(S.Store, S.Inventory), () => _psWnd.Open, () => _psWnd.ScreenRect),
        Wnd("商店", () => _shopWnd.Draw(S.Shop, S.Inventory), () => _shopWnd.Open, () => _shopWnd.ScreenRect),
        Wnd("兑换", () => _msWnd.Draw(S.Shop), () => _msWnd.Open, () => _msWnd.ScreenRect),
        Wnd("我的摊位", () => _myStoreWnd.Draw(S.MyStore, S.Inventory), () => _myStoreWnd.Open, () => _myStoreWnd.ScreenRect),
        Wnd("交易", () => _tradeWnd.Draw(S.Deal, S.Inventory), () => S.Deal.Partner != 0, () => _tradeWnd.ScreenRect),
        Wnd("仓库", () => _whWnd.Draw(S.Warehouse, S.Inventory), () => _whWnd.Open, () => _whWnd.ScreenRect),
        Wnd("血盟", () => _clanWnd.Draw(S.Clan), () => _clanWnd.Open, () => _clanWnd.ScreenRect),
        Wnd("地图", () => _mapWnd.Draw(), () => _mapWnd.Open, () => _mapWnd.ScreenRect),
        Wnd("物品强化", () => _ieWnd.Draw(S.EnchantItem, S.Inventory), () => S.EnchantItem.Open, () => _ieWnd.ScreenRect),
        Wnd("纹样", () => _hennaWnd.Draw(S.Henna, S.Inventory), () => S.Henna.Open, () => _hennaWnd.ScreenRect),
        Wnd("生产", () => _recipeWnd.Draw(S.Recipe), () => S.Recipe.Open, () => _recipeWnd.ScreenRect),
        Wnd("好友", () => _friendWnd.Draw(S.Friends), () => _friendWnd.Open, () => _friendWnd.ScreenRect),
        Wnd("按键宏", () => _macroWnd.Draw(S.Macros), () => _macroWnd.Open, () => _macroWnd.ScreenRect),
        Wnd("邮件箱", () => _mailWnd.Draw(S.Mail, S.Inventory), () => _mailWnd.Open, () => _mailWnd.ScreenRect),
        Wnd("工坊", () => _rsWnd.Draw(S.RecipeShop, S.Inventory), () => _rsWnd.Open, () => _rsWnd.ScreenRect),
        Wnd("寻找队友", () => _pmWnd.Draw(S.PartyMatch), () => _pmWnd.Open, () => _pmWnd.ScreenRect),
        Wnd("自由传送", () => _bmWnd.Draw(S.Bookmarks), () => _bmWnd.Open, () => _bmWnd.ScreenRect),
        Wnd("诉求", () => _ptnWnd.Draw(), () => _ptnWnd.Open, () => _ptnWnd.ScreenRect),
        Wnd("商城", () => _mallWnd.Draw(S.Mall), () => _mallWnd.Open, () => _mallWnd.ScreenRect),
        Wnd("布告栏", () => _boardWnd.Draw(), () => _boardWnd.Open, () => _boardWnd.ScreenRect),
        Wnd("精炼", () => _refWnd.Draw(S.Refine, S.Inventory), () => S.Refine.MakeOpen, () => _refWnd.ScreenRect),
        Wnd("取消精炼", () => _refWnd.DrawCancel(S.Refine, S.Inventory), () => S.Refine.CancelOpen, () => _refWnd.CancelRect),
        Wnd("属性强化", () => _attrWnd.Draw(S.Attribute, S.Inventory), () => S.Attribute.EnchantOpen, () => _attrWnd.ScreenRect),
        Wnd("属性去除", () => _attrWnd.DrawRemove(S.Attribute, S.Inventory), () => S.Attribute.RemoveOpen, () => _attrWnd.RemoveRect),
        Wnd("领取道具", () => _premWnd.Draw(S.Premium), () => S.Premium.ListOpen, () => _premWnd.ScreenRect),
        Wnd("奥林匹亚比赛", () => _olyWnd.DrawList(S.Olympiad), () => S.Olympiad.ListOpen, () => _olyWnd.ListRect),
        Wnd("奥林匹亚结果", () => _olyWnd.DrawResult(S.Olympiad), () => S.Olympiad.ResultOpen, () => _olyWnd.ResultRect),
        Wnd("英雄名单", () => _olyWnd.DrawHeroes(S.Olympiad), () => S.Olympiad.HeroOpen, () => _olyWnd.HeroRect),
        Wnd("攻城资讯", () => _siegeWnd.DrawInfo(S.Siege), () => S.Siege.InfoOpen, () => _siegeWnd.InfoRect),
        Wnd("城堡一览", () => _siegeWnd.DrawCastles(S.Siege), () => S.Siege.CastlesOpen, () => _siegeWnd.CastlesRect),
        Wnd("要塞一览", () => _siegeWnd.DrawForts(S.Siege), () => S.Siege.FortsOpen, () => _siegeWnd.FortsRect),
        Wnd("领地战", () => _siegeWnd.DrawDominion(S.Siege), () => S.Siege.DominionOpen, () => _siegeWnd.DomRect),
        Wnd("货运", () => _freightWnd.Draw(S.Freight, S.Inventory), () => S.Freight.Open, () => _freightWnd.ScreenRect),
        Wnd("试穿", () => _previewWnd.Draw(S.Preview, S.Inventory), () => S.Preview.Open, () => _previewWnd.ScreenRect),
        Wnd("物品拍卖", () => _auctionWnd.Draw(S.Auction), () => S.Auction.Open, () => _auctionWnd.ScreenRect),
        Wnd("庄园", () => _manorWnd.Draw(S.Manor, S.Inventory), () => S.Manor.Mode != 0, () => _manorWnd.ScreenRect),
        Wnd("庄园设定", () => _manorSetWnd.Draw(S.ManorSetting), () => S.ManorSetting.Mode != 0, () => _manorSetWnd.ScreenRect),
        Wnd("技能学习", () => _learnWnd.Draw(S.Learn), () => S.Learn.Open, () => _learnWnd.ScreenRect),
        Wnd("系统", () => _sysWnd.Draw(), () => _sysWnd.Open, () => _sysWnd.ScreenRect),
    ];

    private List<GuiLayer> Popups() =>
    [
        new("道具通知", () => _premWnd.DrawAlarm(), r => r.Add(_premWnd.AlarmRect)),
        new("钓鱼", () => _fishWnd.Draw(S.RideFish), r => r.Add(_fishWnd.ScreenRect)),
        new("更多功能", () => _extra.Draw(S), r => r.AddRange(_extra.Rects)),
    ];

    /// <summary>Those that wait as long as the player likes lie under those of others, which run out.</summary>
    private List<GuiLayer> Questions() =>
    [
        new("物品操作", DrawItemOps, r => r.AddRange(_itemOps.ScreenRect, _itemOps.AskRect)),
        new("回村", () => _restartWnd.Draw(), r => r.Add(_restartWnd.ScreenRect)),
        new("组队邀请", () => _invite.Draw(S.Party.InviteFrom), r => r.Add(_invite.ScreenRect)),
        new("交易邀请", () => _tradeWnd.DrawAsk(S.Deal), r => r.Add(_tradeWnd.AskRect)),
        new("血盟邀请", () => _clanWnd.DrawInvite(S.Clan), r => r.Add(_clanWnd.InviteRect)),
        new("好友邀请", () => _friendWnd.DrawAsk(S.Friends), r => r.Add(_friendWnd.AskRect)),
        new("其他提问", () => _extra.DrawPrompts(S), r => r.Add(_extra.PromptRect)),
        new("确认框", () => _confirm.Draw(S.Prompt), r => r.Add(_confirm.ScreenRect)),
    ];

    private static GuiLayer Wnd(string key, Action draw, Func<bool> isOpen, Func<Rect> rect) => new(key, draw, covers =>
    {
        if (isOpen()) covers.Add(rect());
    });

    /// <summary>Lays the window of that key over the others.</summary>
    private void Front(string key)
    {
        var index = _z.FindIndex(window => window.Key == key);
        if (index >= 0) _opened = _z[index];
        ToTop(_z, index);
    }

    private static void ToTop(List<GuiLayer> layers, int index)
    {
        if (index < 0) return;
        layers.Add(layers[index]);
        layers.RemoveAt(index);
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

    private void ChatCovers(List<Rect> covers)
    {
        if (ZqGui.IsMobile) covers.AddRange(_chatWnd.TouchRects);
        else covers.Add(_chatWnd.ScreenRect);
        covers.Add(_premWnd.BtnRect);
    }

    private void DrawShortcuts()
    {
        Rect bar = _bar.ScreenRect, menu = _menu.ScreenRect;
        _bar.BottomLimit = bar.W > 0 && menu.W > 0 && bar.X < menu.Right && menu.X < bar.Right ? menu.Y - 4 : 0;
        _bar.Room = ShortcutRoom();
        _bar.Draw(S.Shortcuts);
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
            if (CoversOf(_opened) is [var window]) _dlg?.StepAside(window);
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
