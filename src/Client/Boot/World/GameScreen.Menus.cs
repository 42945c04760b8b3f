using Zq.Engine.Devices;
using Zq.State;
using Zq.State.Board;
using Zq.State.Bookmarks;
using Zq.State.Clan;
using Zq.State.Items;
using Zq.State.Mail;
using Zq.State.Mall;
using Zq.State.Quests;
using Zq.State.Skills;
using Zq.State.WorldInfo;
using Zq.UI.Common;
using Zq.UI.Windows;
using Zq.World.Render;

namespace Zq.Boot;

// What the menu bar, the system menu and the keys with Alt open.
public sealed partial class GameScreen
{
    /// <summary>What a window asks the server for when it opens: nobody promises that the server has told it before.</summary>
    private static readonly Dictionary<string, Action<GameSession>> Asks = new()
    {
        ["道具"] = ItemRequests.RequestList,
        ["技能"] = SkillRequests.RequestList,
        ["任务"] = QuestRequests.RequestList,
        ["血盟"] = AskClan,
        ["地图"] = WorldInfoRequests.Load,
        ["商城"] = MallRequests.Open,
        ["邮件箱"] = MailRequests.Inbox,
        ["自由传送"] = BookmarkRequests.Load,
    };

    internal void MenuPick(string key)
    {
        switch (key)
        {
            case "Character": Toggle(ref _stWnd.Open, "状态"); break;
            case "Inventory": Toggle(ref _invWnd.Open, "道具"); break;
            case "Action": Toggle(ref _actWnd.Open, "动作"); break;
            case "Skill": Toggle(ref _skWnd.Open, "技能"); break;
            case "Quest": Toggle(ref _questWnd.Open, "任务"); break;
            case "Clan": Toggle(ref _clanWnd.Open, "血盟"); break;
            case "Map": Toggle(ref _mapWnd.Open, "地图"); break;
            case "SystemMenu": Toggle(ref _sysWnd.Open, "系统"); break;
            case "Board": SystemPick("Board"); break;
            case "Shop": Toggle(ref _mallWnd.Open, "商城"); break;
            default: AddChat($"（{key} 视窗还没做，下一批）"); break;
        }
    }

    internal void SystemPick(string key)
    {
        if (key is "Friend" or "Post" or "Board" or "Macro" or "Petition" or "More" or "ReStart") _sysWnd.Open = false;
        switch (key)
        {
            case "Friend": Show(ref _friendWnd.Open, "好友"); break;
            case "Post": OpenMail(); break;
            case "Board": BoardRequests.Open(S); break;
            case "Macro": Show(ref _macroWnd.Open, "按键宏"); break;
            case "Petition": Show(ref _ptnWnd.Open, "诉求"); break;
            case "Homepage": OpenHomepage(); break;
            case "More": _extra.Open("更多功能"); break;
            case "Option": DisplayTiers.Cycle(); break;
            case "Debug": ToggleDebug(); break;
            case "ReStart": TearDown(); break;
            case "Exit": Shell.Quit(); break;
            default: AddChat("（这一项还没做，下一批）"); break;
        }
    }

    private void Hotkeys()
    {
        if (WithAlt(Key.T)) MenuPick("Character");
        if (WithAlt(Key.I)) MenuPick("Inventory");
        if (WithAlt(Key.R)) SystemPick("Macro");
        if (WithAlt(Key.B)) SystemPick("Board");

        static bool WithAlt(Key key) => Input.Pressed(key, Modifiers.Alt) && Keys.Pressed(key);
    }

    /// <summary>Asks for what that window shows: when it opens, and after a deed of the player's that changes it.</summary>
    private void Ask(string window) => Asks.GetValueOrDefault(window)?.Invoke(S);

    /// <summary>For those left open, and what others look into: the bag for all that is paid, the skills for macros, the quests for the map.</summary>
    private void AskForOpenWindows()
    {
        foreach (var (key, window) in MenuBar.Items)
            if (key is "Inventory" or "Skill" or "Quest" || _menu.IsOn(key)) Ask(window);
    }

    private static void AskClan(GameSession s)
    {
        if (s.Clan.InClan || s.World.My.ClanId != 0) ClanRequests.RequestMembers(s);
    }

    /// <summary>Opens a window that has a flag of its own, over the others.</summary>
    private void Show(ref bool open, string key)
    {
        open = true;
        Front(key);
    }

    private void Toggle(ref bool open, string key)
    {
        open = !open;
        Front(key);
        if (open) Ask(key);
    }

    private void OpenMail()
    {
        S.Mail.Leave();
        _mailWnd.Show(0);
        Front("邮件箱");
        Ask("邮件箱");
    }

    private void OpenHomepage()
    {
        if (!Browser.Open(TestSettings.Read()?.GetValueOrDefault("homepage"))) AddChat("（官方网站开不了：测试设定.txt 的 homepage 要是 http 或 https 网址）");
    }

    private void ToggleDebug()
    {
        _showDebug = !_showDebug;
        _dlg?.ShowMissing = _showDebug;
    }
}
