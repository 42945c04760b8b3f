using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>How a newcomer finds his way: the greeting, the guide's page, "//help", the tutorial's question marks.</summary>
public static class GuideScene
{
    private const int Announcement = 10;

    /// <summary>By the number of the question mark, from 1.</summary>
    private static readonly string[] Lessons =
    [
        "点两下地面就能走过去，也可以按 WASD，或按住画面左半边拖动。按住右半边拖动可以转动视角，滚轮拉近拉远。点两下村里的人，就能和他说话。",
        "怪物在四道城门外。点两下就会攻击；快捷栏上有技能和药水。受了伤就坐下歇一会儿。",
        "背包里有一把更好的剑和一个新人礼盒。北街的两位导师会教你新的技能。",
    ];

    public static void Register(SceneTable on)
    {
        on.Command("help", ShowHelp);
        on.Offer(Town.Guide, "带我去打怪", "go 南门外");
        on.Offer(Town.Guide, "带我去别处看看", "go");
        on.Offer(Town.Guide, "教教我怎么玩", "tutorial");
        on.Offer(Town.Guide, "这里还能做什么？", "help");
        on.Entering(Greet);

        on.Command("tutorial", (p, text) => Teach(p, 1, marks: true));
        on.Command("_lesson", (p, text) => Teach(p, text.Number() ?? 1));
        on.Packet("87", (p, r) => Teach(p, r.ReadD()));
        on.Packet("88", (p, r) => { }); // no lesson waits for anything
    }

    private static void Greet(Player p)
    {
        p.Tell(Message.Welcome);
        p.Send(Packets.Say(0, Announcement, "", "点两下地面或按 WASD 走路，点两下怪物攻击。"));
        p.Send(Packets.Say(0, Announcement, "", "有事就点两下向导小鹿，或者按回车输入 //help。"));
        if (p.Me.Exp > 0) return;

        var (me, guide) = (p.Me, p.World.Creatures.Values.First(c => c is NpcCreature { Row.Id: Town.Guide }));
        p.World.After(3000, () =>
        {
            if (p.Selected != me || guide.DistanceTo(me) > 500) return;
            p.Proclaim("欢迎来到说话之岛村庄！点两下地面走路，点两下向导小鹿问路", ms: 9000);
            p.Send(Packets.Say(guide.ObjectId, 0, guide.Name, $"{me.Name}，这边！点我两下，我带你认认路。"));
        });
    }

    private static void ShowHelp(Player p, string name)
    {
        if (Array.Find(Help.Topics, topic => topic.Name == name) is not { } topic)
        {
            TalkScene.Page(p, 0, "想试试什么？", [.. Help.Topics.Select(topic => (topic.Name, $"help {topic.Name}"))]);
            return;
        }
        var links = topic.Commands.Select(command => ($"{command.About}　//{command.Name}", command.Name));
        TalkScene.Page(p, 0, $"{name}（点一下，或者在聊天栏输入）", [.. links, ("返回", "help")]);
    }

    /// <summary>A6  S page; A7  D question mark; A9  closes the page after the last lesson</summary>
    private static void Teach(Player p, int lesson, bool marks = false)
    {
        if (Lessons.ElementAtOrDefault(lesson - 1) is not { } text)
        {
            p.Send(Packet.Op(0xA9));
            return;
        }
        var next = lesson < Lessons.Length ? "然后呢？" : "我明白了";
        p.Send(Packet.Op(0xA6).S($"<html><body>{text}<br><br><a action=\"bypass -h _lesson {lesson + 1}\">{next}</a></body></html>"));
        for (var mark = lesson + 1; marks && mark <= Lessons.Length; mark++) p.Send(Packet.Op(0xA7).D(mark));
    }
}
