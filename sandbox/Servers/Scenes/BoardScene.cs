/*
 * Builds the pages of the notice board as HTML strings and sends them through Show, which puts the
 * tab links before the content. Register ties each tab's command to a page: most are a Head
 * followed by a table with one Row for each Card, while Travel sends its page in several pieces.
 * The buttons on a page carry commands, so a click comes back as a command for this class or
 * another scene. Nothing is stored between calls; counts, money and clan are read from the player
 * and the world each time a page opens.
 */
using System.Net;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The notice board of the town, a page for each tab, and petitions to the game masters.</summary>
public static class BoardScene
{
    /// <summary>
    /// One line of a page's table. Command is written after "bypass " in the button, so it has to
    /// be a command that some scene answers. The strings go into the markup unencoded, so keep
    /// quotes and angle brackets out of them.
    /// </summary>
    private sealed record Card(string Icon, string Title, string Text, string Caption, string Command);

    private const char Separator = '\u0008';
    private const string CardColor = "2B261D", Foot = "</center></body></html>";
    /// <summary>
    /// Both Show and Leave write these in this order, and the packet holds exactly eight link
    /// strings with no count before them, so adding or dropping one would shift the content that
    /// follows.
    /// </summary>
    private static readonly string[] Links = ["_bbshome", "_bbsgetfav", "_bbslink", "_bbsloc", "_bbsclan", "_bbsmemo", "_bbsmail", "_bbsfriends"];

    private static readonly Card[] News =
    [
        new("action_run", "想出门走走", "灯塔、神庙、磨坊，还有山那边的湖，一眨眼就到。", "去看看", "_bbsloc"),
        new("action_bookmark", "村庄守则", "初来乍到的旅人请先读一遍，一共三条。", "读一读", "_bbsmemo"),
        new("action_match", "招募同伴", "有人正在找帮手，一起去清理南边的林子。", "应征", "room"),
        new("skill_clan", "城堡的消息", "下一场攻城的日子定下来了，各血盟正在登记。", "攻城资讯", "siege"),
        new("action_duel", "竞技场的比赛", "今天的对阵已经排好，看台上还有空位。", "比赛一览", "arena"),
        new("skill_fishing", "鱼汛到了", "码头的老渔夫说，这几天的鱼特别肯咬钩。", "甩一竿", "_bbsleave fish"),
    ];

    private static readonly Card[] Shops =
    [
        new("action_buy", "杂货", "药水、卷轴和出门要带的零碎。", "逛逛", "shop"),
        new("action_trade", "以物易物", "拿野外捡来的材料换些有用的东西。", "兑换", "exchange"),
        new("action_charm", "试衣间", "先穿上照照，合意了再买。", "试穿", "try"),
        new("action_sell", "拍卖行", "难得一见的东西，价高者得。", "去出价", "auction"),
    ];

    private static readonly Card[] Blessings =
    [
        new("skill_heal", "疗伤", "体力和魔力一次补满。", "恢复体力", "heal"),
        new("skill_bless", "祝祷", "神庙的八样祝福，出门前都带上。", "接受祝福", "buffs"),
        new("skill_potion", "热汤", "慢慢喝，伤口会一点点好起来。", "来一碗", "regen"),
    ];

    private static readonly Card[] Lessons =
    [
        new("skill_slash", "武技导师 沈砚", "刀剑弓弩，从握法教起。", "学武技", "learn fighter"),
        new("skill_fire", "灵法导师 云岫", "风火水土，先学会听，再学会唤。", "学灵法", "learn mystic"),
    ];

    /// <summary>
    /// Kept apart from ClanAffairs because ClanPage puts it first only for a player whose clan is
    /// the empty string.
    /// </summary>
    private static readonly Card Joining = new("action_match", $"「{ClanScene.Name}」正在招人", "村里的血盟，谁来都欢迎。", "我想加入", "clan");

    private static readonly Card[] ClanAffairs =
    [
        new("skill_clan", "下一场攻城", "看看谁报了名，也可以替血盟登记。", "攻城资讯", "siege"),
        new("action_bookmark", "城堡", "各座城堡归谁，税收多少。", "城堡一览", "castles"),
        new("action_record", "要塞", "哪几座正在交战，营房还剩几间。", "要塞一览", "forts"),
    ];

    private static readonly Card[] Belongings =
    [
        new("action_record", "信箱", "也许有人给你捎了东西。", "去拿信", "letter"),
        new("action_bulk", "寄放", "背包太沉，就把用不着的留在仓库。", "存入", "deposit"),
        new("action_pickup", "领回", "取出放在仓库里的东西。", "取出", "withdraw"),
    ];

    public static void Register(SceneTable on)
    {
        on.Packet("5E", (p, r) => Home(p));
        on.Packet("89", Petition);
        on.Command("_bbshome", (p, text) => Home(p));
        on.Command("_bbsgetfav", (p, text) => Show(p, Page("商店", "今日推荐：回城卷轴。不想跑腿的话，在这里就能买。", Shops)));
        on.Command("_bbslink", (p, text) => Show(p, Page("状态大师", "喝口热汤再上路。", Blessings)));
        on.Command("_bbsloc", (p, text) => Travel(p));
        // Not one of the tabs: cards and travel buttons put it before another command, as in
        // "_bbsleave fish", when the board has to close first.
        on.Command("_bbsleave", Leave);
        on.Command("_bbsclan", (p, text) => Show(p, ClanPage(p.Me.Clan)));
        // This page is plain text cut up by Separator instead of HTML, so it goes to Show without
        // Page, Head or Foot.
        on.Command("_bbsmemo", (p, text) => Show(p, $"1002{Separator}村庄守则{Separator}一、灯不能灭。{Separator}二、钟响三声，人不下海。{Separator}三、别喂大黄。"));
        on.Command("_bbsmail", (p, text) => Show(p, Page("个人柜", $"你带着 {p.Me.Items.Count} 样东西，{p.Me.Money():N0} 金币。", Belongings)));
    }

    private static void Home(Player p) =>
        Show(p, Page("村庄公告", $"今天村里有 {p.World.Players.Count + p.World.Townsfolk().Count()} 位旅人。林子里的狼又多了，出南门请结伴。", News));

    /// <summary>The clan window's button and the board's tab "转职" send the same link, so one page answers both.</summary>
    private static string ClanPage(string clan) => clan == ""
        ? Page("血盟与转职", "你还没有血盟。想学本事，两位导师在北边的练武场等你。", [Joining, .. ClanAffairs, .. Lessons])
        : Page("血盟与转职", $"「{clan}」盟主留言：今晚灯塔下集合，别迟到。", [.. ClanAffairs, .. Lessons]);

    /// <summary>A long page: its first part, some in the middle, the last.</summary>
    private static void Travel(Player p)
    {
        // The first piece opens the document and the table, the 102 pieces add rows, and the 103
        // piece closes both. The markup is whole only when they are joined in this order, so every
        // Show here depends on the others.
        Show(p, $"101{Separator}{Head("传送", "想去哪里？村里替你出路费。")}<table cellspacing=8 cellpadding=8>");
        // Four places fill a row and the last row takes what is left: ten places would give rows
        // of 4, 4 and 2, thus three 102 packets.
        foreach (var row in WalkScene.PlaceNames.Chunk(4))
            Show(p, $"102{Separator}<tr>{string.Concat(row.Select(Destination))}</tr>");
        Show(p, $"103{Separator}</table><br>一路顺风。{Foot}");
    }

    private static string Destination(string place) =>
        $"<td width=160 align=center bgcolor={CardColor}>{Icon("action_bookmark")}<br1>{Button(place, $"_bbsleave go {place}", 120)}</td>";

    /// <summary>7B  C 0 puts the board away, for a command that takes the player elsewhere.</summary>
    private static void Leave(Player p, string command)
    {
        // The links go out bare here, whereas Show puts "bypass " before each; the content is an
        // empty string.
        p.Send(Packet.Op(0x7B).C(0).Each(Links, (w, link) => w.S(link)).S(""));
        // Runs after the closing packet, so whatever the command sends reaches the client when the
        // board has already been put away.
        p.World.Scenes.Run(p, command);
    }

    private static string Page(string title, string text, Card[] cards) =>
        $"{Head(title, text)}<table width=700 cellspacing=0 cellpadding=12>{string.Concat(cards.Select(Row))}</table>{Foot}";

    /// <summary>
    /// Text is encoded because it can hold values from the game, such as a clan's name in ClanPage.
    /// The title is not, as callers pass only fixed titles.
    /// </summary>
    private static string Head(string title, string text) =>
        $"<html><body><center><br><font color=\"LEVEL\">◆　{title}　◆</font><br><br>{WebUtility.HtmlEncode(text)}<br><br>";

    private static string Row(Card card, int i)
    {
        // Select hands in the index from 0, so the rows 0, 2 and 4 are shaded. The colour is
        // repeated on each cell of the row, not set on the row itself.
        var ground = i % 2 == 0 ? $" bgcolor={CardColor}" : "";
        // The three cells measure 60 + 490 + 150 = 700, the width that Page gives the table;
        // change them together.
        return $"<tr><td width=60{ground}>{Icon(card.Icon)}</td><td width=490{ground}><font color=\"LEVEL\">{card.Title}</font><br1>{card.Text}</td>"
            + $"<td width=150 align=center{ground}>{Button(card.Caption, card.Command, 110)}</td></tr>";
    }

    private static string Icon(string name) => $"<img src=\"Icon.{name}_i00\" width=32 height=32>";

    private static string Button(string caption, string command, int width) =>
        $"<button value=\"{caption}\" action=\"bypass {command}\" width={width} height=26>";

    /// <summary>7B  C shown, S x 8 links of the tabs, S content</summary>
    private static void Show(Player p, string content) => p.Send(Packet.Op(0x7B).C(1).Each(Links, (w, link) => w.S($"bypass {link}")).S(content));

    /// <summary>89  S text, D kind</summary>
    private static void Petition(Player p, PacketReader r)
    {
        // The tuple is evaluated from left to right, which matches the packet: the string has to
        // be read before the number.
        var (text, kind) = (r.ReadS(), r.ReadD());
        p.Tell($"诉求已经收下（第 {kind} 类，{text.Length} 字）。");
        p.World.After(4000, () => p.Send(Packets.Say(0, 2, "管理员小满", "你好！已经看到你的诉求，马上处理。")));
    }
}
