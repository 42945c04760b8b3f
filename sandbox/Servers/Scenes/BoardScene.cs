using System.Net;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>The notice board of the town, a page for each tab, and petitions to the game masters.</summary>
public static class BoardScene
{
    private const char Separator = '\u0008';
    private static readonly string[] Links = ["_bbshome", "_bbsgetfav", "_bbslink", "_bbsloc", "_bbsclan", "_bbsmemo", "_bbsmail", "_bbsfriends"];

    public static void Register(SceneTable on)
    {
        on.Packet("5E", (p, r) => Home(p));
        on.Packet("89", Petition);
        on.Command("_bbshome", (p, text) => Home(p));
        on.Command("_bbsgetfav", (p, text) => Show(p, Page("商店", "今日推荐：回城卷轴。到杂货商人阿青那里买。", ("看看公告", "_bbshome"))));
        on.Command("_bbslink", (p, text) => Show(p, Page("状态大师", "喝口热汤再上路。", ("恢复体力", "heal"))));
        on.Command("_bbsloc", (p, text) => Travel(p));
        on.Command("_bbsgo", Go);
        on.Command("_bbsclan", (p, text) => Show(p, Page("转职", "武技导师沈砚和灵法导师云岫在北边的练武场等你。")));
        on.Command("_bbsmemo", (p, text) => Show(p, $"1002{Separator}小镇守则{Separator}一、灯不能灭。{Separator}二、钟响三声，人不下海。{Separator}三、别喂大黄。"));
        on.Command("_bbsmail", (p, text) => Show(p, Page("个人柜", $"你带着 {p.Me.Items.Count} 样东西，{p.Me.Money():N0} 金币。", ("去拿信", "letter"))));
    }

    private static void Home(Player p) => Show(p, Page("望潮镇公告",
        $"今天镇上有 {p.World.Players.Count + p.World.Townsfolk().Count()} 位旅人。林子里的狼又多了，出南门请结伴。",
        ("想出门走走", "_bbsloc"), ("小镇守则", "_bbsmemo"), ("城堡的消息", "siege"), ("竞技场的比赛", "arena")));

    /// <summary>A long page: its first part, one in the middle, the last.</summary>
    private static void Travel(Player p)
    {
        Show(p, $"101{Separator}<html><body><font color=\"LEVEL\">传送</font><br><br>");
        foreach (var place in WalkScene.PlaceNames) Show(p, $"102{Separator}{Link(place, $"_bbsgo {place}")}");
        Show(p, $"103{Separator}<br>一路顺风。</body></html>");
    }

    /// <summary>7B  C 0 puts the board away.</summary>
    private static void Go(Player p, string place)
    {
        p.Send(Packet.Op(0x7B).C(0).Each(Links, (w, link) => w.S(link)).S(""));
        p.World.Scenes.Run(p, $"go {place}");
    }

    private static string Page(string title, string text, params (string Text, string Command)[] links) =>
        $"<html><body><font color=\"LEVEL\">{title}</font><br><br>{WebUtility.HtmlEncode(text)}<br><br>{string.Concat(links.Select(l => Link(l.Text, l.Command)))}</body></html>";

    private static string Link(string text, string command) => $"<a action=\"bypass {command}\">{text}</a><br>";

    /// <summary>7B  C shown, S x 8 links of the tabs, S content</summary>
    private static void Show(Player p, string content) => p.Send(Packet.Op(0x7B).C(1).Each(Links, (w, link) => w.S($"bypass {link}")).S(content));

    /// <summary>89  S text, D kind</summary>
    private static void Petition(Player p, PacketReader r)
    {
        var (text, kind) = (r.ReadS(), r.ReadD());
        p.Tell($"诉求已经收下（第 {kind} 类，{text.Length} 字）。");
        p.World.After(4000, () => p.Send(Packets.Say(0, 2, "管理员小满", "你好！已经看到你的诉求，马上处理。")));
    }
}
