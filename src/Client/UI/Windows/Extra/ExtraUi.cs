using Zq.Engine;
using Zq.State;
using Zq.State.Clan;
using Zq.State.Friends;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// The small features that have no window class of their own: panels opened by name, notices over the world, and questions
/// of the server. Unlike the other windows it is given the whole session and sends its requests itself. This file: which
/// panels there are, which of them are open, and the hub that offers them.
/// </summary>
/// <param name="last">That of the last session, whose calculator goes on.</param>
public sealed partial class ExtraUi(ExtraUi? last = null)
{
    private const string Prefix = "补齐.";
    private const string ChannelKey = "指挥频道", AllyKey = "同盟资讯", ContactsKey = "邮件联络人", RaceKey = "怪物赛跑", AirKey = "飞空艇传送";

    private static readonly string[] Hub =
    [
        ChannelKey, AllyKey, "血盟技能", ContactsKey, "七封印", "任务道具", "打怪计数",
        "首领纪录", "活力与推荐", "仓位上限", RaceKey, "PVP 战绩", "方块游戏", "盟屋一览",
    ];

    public Func<int, string> ClassName = id => Texts.Of($"职业 {id}");
    public Func<int, string> ItemName = id => Texts.Of($"物品 {id}");
    public Func<int, string> NpcName = id => Texts.Of($"NPC {id}");
    public Func<int, string> SkillName = id => Texts.Of($"技能 {id}");
    public Action<string> Chat = _ => { };
    public Action Opened = () => { };

    /// <summary>An open panel, and the first visible row of each of its lists.</summary>
    private sealed class Panel(string key)
    {
        public readonly string Key = key;
        public WindowFrame? Frame;
        public int Scroll, SecondScroll;
    }

    /// <summary>In the order of their opening, which is that of drawing. A panel may open or close one while they are drawn, hence the copy.</summary>
    private readonly List<Panel> _open = [], _pass = [];

    /// <summary>Over the others, also when it was open already: they all appear in one place, and might hide it.</summary>
    public void Open(string key)
    {
        Close(key);
        _open.Add(new Panel(key));
        Opened();
    }

    public void Close(string key)
    {
        if (Find(key) is { } panel) _open.Remove(panel);
    }

    public bool IsOpen(string key) => Find(key) != null;

    private Panel? Find(string key) => _open.Find(panel => panel.Key == key);

    public void Draw(GameSession? s)
    {
        if (s == null) return;
        Notices(s);
        _pass.Clear();
        _pass.AddRange(_open);
        foreach (var panel in _pass) DrawPanel(panel, s);
    }

    private void DrawPanel(Panel panel, GameSession s)
    {
        _rows.Clear();
        switch (panel.Key)
        {
            case "更多功能": DrawHub(panel, s); break;
            case ChannelKey: DrawChannel(panel, s); break;
            case AllyKey: DrawAlly(panel, s); break;
            case "血盟技能": DrawClanSkills(panel, s); break;
            case ContactsKey: DrawContacts(panel, s); break;
            case "七封印": DrawSsq(panel, s); break;
            case "任务道具": DrawRows(panel, QuestItemRows(s)); break;
            case "打怪计数": DrawRows(panel, NpcLogRows(s)); break;
            case "首领纪录": DrawRows(panel, BossRows(s)); break;
            case "活力与推荐": DrawRows(panel, VitalityRows(s)); break;
            case "仓位上限": DrawRows(panel, LimitRows(s)); break;
            case RaceKey: DrawRows(panel, RaceRows(s)); break;
            case "PVP 战绩": DrawRows(panel, PvpRows(s)); break;
            case "方块游戏": DrawRows(panel, CubeRows(s)); break;
            case "盟屋一览": DrawRows(panel, AgitRows(s)); break;
            case AirKey: DrawAirTeleport(panel, s); break;
            case "计算器": DrawCalc(panel); break;
            case "城镇地图": DrawTownMap(panel, s); break;
            case var key when key.StartsWith("GM ", StringComparison.Ordinal): DrawGm(panel, s); break;
        }
    }

    private void DrawHub(Panel panel, GameSession s)
    {
        using var w = Win(panel, 230, (Hub.Length + 1) / 2 * 30 + 80);
        if (!w.Shown) return;
        var half = w.Content.W / 2;
        for (var i = 0; i < Hub.Length; i++)
        {
            if (!ZqGui.Button(w.Content.At(i % 2 * half, i / 2 * 30, half - 4, 26), Hub[i])) continue;
            Open(Hub[i]);
            if (Hub[i] == AllyKey) ClanExtraRequests.AllyInfo(s);
            if (Hub[i] == ContactsKey) PostContactRequests.List(s);
        }
    }
}
