/*
 * Leads a new player through the first steps with a greeting, help pages and a short course of
 * lessons. Greet runs on entering, ShowHelp serves both the topic list and a single topic, and
 * Teach shows one lesson whose link calls "_lesson" with the next number until none is left.
 */
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>How a newcomer finds his way: the greeting, the guide's page, "//help", the tutorial's question marks.</summary>
public static class GuideScene
{
    private const int Announcement = 10;

    /// <summary>By the number of the question mark, from 1.</summary>
    private static readonly string[] Lessons =
    [
        "走路：点两下地面，或者按 W、A、S、D。\n转动视角：按住鼠标右键拖动。\n拉近拉远：滚轮。\n说话、捡东西：对着人或东西点两下。\n聊天：按回车。\n※ 迷路了就在聊天栏输入 /unstuck，马上回到广场。",
        "怪物在四道城门外，点两下就会一直打到底。\n下面的快捷栏里有技能、药水、下一个目标、捡起和坐下。点一下灵魂弹，每一击的威力都会加倍。\n受了伤就喝药水，或者坐下歇一会儿。\n※ 快捷栏要用鼠标点，键盘上的 F 键不管用。",
        "按 Alt+I 打开背包：里面有一把更好的剑和一个新人礼盒，点两下就能用。\n广场东边有武器店和防具店，北街的两位导师教新的技能。\n※ 把技能或道具拖到快捷栏的空格里，以后点一下就能用。",
    ];

    public static void Register(SceneTable on)
    {
        on.Command("help", ShowHelp);
        on.Offer(Town.Guide, "教教我怎么玩", "tutorial");
        on.Offer(Town.Guide, "带我去打怪", "go 南门外");
        on.Offer(Town.Guide, "带我去别处看看", "go");
        on.Offer(Town.Guide, "这里还能做什么？", "help");
        on.Entering(Greet);

        on.Command("tutorial", (p, text) => Teach(p, 1, marks: true));
        // Reached from the link that Teach writes into each page; without a number it starts at
        // lesson 1.
        on.Command("_lesson", (p, text) => Teach(p, text.Number() ?? 1));
        on.Packet("87", (p, r) => Teach(p, r.ReadD()));
        on.Packet("88", (p, r) => { }); // no lesson waits for anything
    }

    private static void Greet(Player p)
    {
        p.Tell(Message.Welcome);
        p.Send(Packets.Say(0, Announcement, "", "点两下地面或按 WASD 走路，右键拖动转视角。"));
        p.Send(Packets.Say(0, Announcement, "", "有事就点两下向导小鹿，或者按回车输入 //help。"));
        // Any experience marks a character as no newcomer, so the delayed welcome is skipped.
        if (p.Me.Exp > 0) return;

        // First throws when no guide is found, so the guide has to be in the world before players
        // enter.
        var (me, guide) = (p.Me, p.World.Creatures.Values.First(c => c is NpcCreature { Row.Id: Town.Guide }));
        p.World.After(3000, () =>
        {
            // Checked only when the delay is over, as the player may have selected another
            // character or walked more than 500 away by then.
            if (p.Selected != me || guide.DistanceTo(me) > 500) return;
            p.Proclaim("欢迎来到说话之岛村庄！点两下地面走路，点两下向导小鹿问路", ms: 9000);
            p.Send(Packets.Say(guide.ObjectId, 0, guide.Name, $"{me.Name}，这边！点我两下，我带你认认路。"));
        });
    }

    private static void ShowHelp(Player p, string name)
    {
        // No name, or one that matches no topic, leads to the list of topics; its links call
        // "help" again with a name that does match.
        if (Array.Find(Help.Topics, topic => topic.Name == name) is not { } topic)
        {
            TalkScene.Page(p, 0, "想试试什么？", [.. Help.Topics.Select(topic => (topic.Name, $"help {topic.Name}"))], "帮助");
            return;
        }
        var links = topic.Commands.Select(command => ($"{command.About}　//{command.Name}", command.Name));
        TalkScene.Page(p, 0, "点一下，或者在聊天栏输入：", [.. links, ("返回", "help")], name);
    }

    /// <summary>A6  S page; A7  D question mark; A9  closes the page after the last lesson</summary>
    private static void Teach(Player p, int lesson, bool marks = false)
    {
        // Lessons count from 1 and the array from 0. With three lessons, number 4 finds nothing
        // and closes the page, as do 0 and negative numbers.
        if (Lessons.ElementAtOrDefault(lesson - 1) is not { } text)
        {
            p.Send(Packet.Op(0xA9));
            return;
        }
        var next = lesson < Lessons.Length ? "然后呢？" : "我明白了";
        p.Send(Packet.Op(0xA6).S(TalkScene.Html(text, [(next, $"_lesson {lesson + 1}")], $"怎么玩 {lesson}/{Lessons.Length}")));
        // Only the "tutorial" command asks for marks: starting at lesson 1 of 3, it sends marks 2
        // and 3.
        for (var mark = lesson + 1; marks && mark <= Lessons.Length; mark++) p.Send(Packet.Op(0xA7).D(mark));
    }
}
