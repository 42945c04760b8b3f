using Zq.Engine.Devices;
using Zq.State;
using Zq.State.Board;
using Zq.State.Clan;
using Zq.State.Items;
using Zq.State.Mail;
using Zq.State.Mall;
using Zq.State.Quests;
using Zq.State.Skills;
using Zq.State.WorldInfo;
using Zq.World.Render;

namespace Zq.Boot;

// What the menu bar, the system menu and the keys with Alt open.
public sealed partial class GameScreen
{
    internal void MenuPick(string key)
    {
        switch (key)
        {
            case "Character": Toggle(ref _stWnd.Open, "状态"); break;
            case "Inventory": Toggle(ref _invWnd.Open, "道具", ItemRequests.RequestList); break;
            case "Action": Toggle(ref _actWnd.Open, "动作"); break;
            case "Skill": Toggle(ref _skWnd.Open, "技能", SkillRequests.RequestList); break;
            case "Quest": Toggle(ref _questWnd.Open, "任务", QuestRequests.RequestList); break;
            case "Clan": Toggle(ref _clanWnd.Open, "血盟", S.Clan.InClan ? ClanRequests.RequestMembers : null); break;
            case "Map": Toggle(ref _mapWnd.Open, "地图", WorldInfoRequests.Load); break;
            case "SystemMenu": Toggle(ref _sysWnd.Open, "系统"); break;
            case "Board": SystemPick("Board"); break;
            case "Shop": Toggle(ref _mallWnd.Open, "商城", MallRequests.Open); break;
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

    private void TickHotkeys()
    {
        if (Input.Pressed(Key.T, Modifiers.Alt)) MenuPick("Character");
        if (Input.Pressed(Key.I, Modifiers.Alt)) MenuPick("Inventory");
        if (Input.Pressed(Key.R, Modifiers.Alt)) SystemPick("Macro");
        if (Input.Pressed(Key.B, Modifiers.Alt)) SystemPick("Board");
    }

    /// <summary>Opens a window that has a flag of its own, over the others.</summary>
    private void Show(ref bool open, string key)
    {
        open = true;
        Front(key);
    }

    private void Toggle(ref bool open, string key, Action<GameSession>? fill = null)
    {
        open = !open;
        Front(key);
        if (open) fill?.Invoke(S);
    }

    private void OpenMail()
    {
        S.Mail.Leave();
        _mailWnd.Show(0);
        Front("邮件箱");
        MailRequests.Inbox(S);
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
