using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Quests are begun, advanced by a hunt, and ended with a reward. The same link of the giver does all of it.</summary>
public static class QuestScene
{
    private const int Wage = 5000, LeftMiddle = 4;

    /// <param name="Home">The place where the giver lives.</param>
    /// <param name="Ground">The place where the prey lives.</param>
    /// <param name="Trophy">The quest item that each of the prey leaves.</param>
    private sealed record Hunt(int Quest, int Giver, string Home, int Prey, string Ground, int Count, int Trophy, int Reward, string Plea, string Thanks);

    /// <summary>From the weakest prey to the strongest: each giver sends the player on to the next.</summary>
    private static readonly Hunt[] Hunts =
    [
        new(19, Town.Guide, "广场", 2010, "南门外", 3, 1603, 101,
            "南门外的田鼠把今年的麦种拖走了。它们胆子小，正好给你练练手。",
            "干得漂亮！先去东边的防具店添几件衣甲，再到北街找导师学一招吧。"),
        new(100, 1031, "码头", 2001, "海滩", 5, 906, 1061,
            "沉船的金币冲上了海滩，全让小蟹夹走了。替我讨回来，少不了你的那一份。",
            "一枚不少！往后想坐船，跟我说一声就行。"),
        new(2, 1036, "灯塔", 2002, "海滩", 3, 905, 1062,
            "硬壳蟹喜欢发亮的东西，把我的备用镜片搬到海滩上去了。没有镜片，灯就照不远。",
            "今晚的灯会很亮。海上的人都会谢谢你。"),
        new(3, 1037, "磨坊", 2012, "野地", 2, 902, 541,
            "磨坊夜里自己转，原来是稻草怪在拆齿轮！它们天一亮就躲回东边的野地。",
            "总算能睡个整觉了。"),
        new(1, 1025, "广场", 2020, "南门外", 3, 1602, 481,
            "灰狼就在南门外的林子边上。它们见人就扑，带足药水再去。",
            "羊圈太平了！再往南是林中遗迹，那里的东西可比狼凶得多。"),
    ];

    public static void Register(SceneTable on)
    {
        on.Packet("62", (p, r) => Send(p));
        on.Packet("63", (p, r) => End(p, r.ReadD(), Message.QuestGivenUp));
        on.Command("quest", (p, text) => Talk(p, text.Number() ?? Hunts[0].Quest));
        on.Command("quests", BeginMany);
        on.Command("quest-next", (p, text) => Skip(p));
        foreach (var hunt in Hunts) on.Offer(hunt.Giver, $"任务：{NameOf(hunt.Quest)}", $"quest {hunt.Quest}", first: true);
        on.Slaying(Count);
        on.Entering(Resume);
    }

    /// <summary>The other quests of the tables go like the first.</summary>
    private static Hunt HuntOf(int quest) => Array.Find(Hunts, hunt => hunt.Quest == quest) ?? Hunts[0];

    private static string? NameOf(int quest) => Array.Find(Quests.All, row => row.Id == quest)?.Name;

    private static void Resume(Player p)
    {
        if (!p.World.Terse) Send(p);
        if (p.Me.Quests.Count == 0) return;
        var (quest, slain) = p.Me.Quests.Last();
        var hunt = HuntOf(quest);
        if (slain < hunt.Count) Point(p, hunt.Prey, hunt.Ground);
        else Point(p, hunt.Giver, hunt.Home);
    }

    private static void Talk(Player p, int quest)
    {
        if (NameOf(quest) is not { } name) return;
        var hunt = HuntOf(quest);
        if (p.Me.Quests.TryAdd(quest, 0))
        {
            p.Tell(Message.QuestBegun, name);
            Send(p);
        }
        if (p.Me.Quests[quest] < hunt.Count) Brief(p, quest, name);
        else Reward(p, quest, name);
    }

    private static void Brief(Player p, int quest, string name)
    {
        var hunt = HuntOf(quest);
        var text = $"{hunt.Plea}\n※ 目标：打倒{Npcs.Get(hunt.Prey).Name} {p.Me.Quests[quest]}/{hunt.Count}，再回来找我\n※ 谢礼：{Catalog.Item(hunt.Reward).Name}、{Wage} 金币\n"
            + "画面上的黄色箭头会给你指路。";
        Page(p, name, text, [($"送我去{hunt.Ground}", $"go {hunt.Ground}"), ("我自己走过去", TalkScene.Close)]);
        Point(p, hunt.Prey, hunt.Ground);
    }

    private static void Reward(Player p, int quest, string name)
    {
        var hunt = HuntOf(quest);
        End(p, quest, Message.QuestDone);
        p.Receive(hunt.Reward, 1);
        p.Receive(Catalog.Money, Wage);
        DeathScene.Gain(p, 150 * Npcs.Get(hunt.Prey).Level * hunt.Count, 300);

        var text = $"{hunt.Thanks}\n※ {Catalog.Item(hunt.Reward).Name}在背包里（Alt+I），点两下就能用。";
        if (Hunts.ElementAtOrDefault(Array.IndexOf(Hunts, hunt) + 1) is not { } next)
        {
            Page(p, name, text, [("再见", TalkScene.Close)]);
            return;
        }
        text += $"\n听说{next.Home}的{Npcs.Get(next.Giver).Name}也在找帮手，跟着黄色箭头就能找到。";
        Page(p, name, text, [("我先准备一下", TalkScene.Close), ($"送我去{next.Home}", $"go {next.Home}")]);
        Point(p, next.Giver, next.Home);
    }

    /// <summary>FE:008D  a quest's page: D NPC, S html, D quest</summary>
    private static void Page(Player p, string title, string text, (string Text, string Command)[] links)
    {
        p.Send(Packet.ServerEx(0x008D).D(0).S(TalkScene.Html(text, links, title)).D(0));
        p.Talking = true;
    }

    /// <summary>Two for each tab of the journal.</summary>
    private static void BeginMany(Player p, string text)
    {
        foreach (var row in Quests.All.GroupBy(row => row.Tab).SelectMany(tab => tab.Take(2))) p.Me.Quests.TryAdd(row.Id, 0);
        Send(p);
    }

    /// <summary>One step of the latest quest without the walk.</summary>
    private static void Skip(Player p)
    {
        var (quest, slain) = p.Me.Quests.Count > 0 ? p.Me.Quests.Last() : new(Hunts[0].Quest, int.MaxValue);
        if (slain < HuntOf(quest).Count) Advance(p, quest);
        else Talk(p, quest);
    }

    private static void Count(Player p, NpcCreature prey)
    {
        foreach (var (quest, slain) in p.Me.Quests.ToArray())
            if (HuntOf(quest).Prey == prey.Row.Id && slain < HuntOf(quest).Count) Advance(p, quest);
    }

    private static void Advance(Player p, int quest)
    {
        var (hunt, slain) = (HuntOf(quest), ++p.Me.Quests[quest]);
        p.Receive(hunt.Trophy, 1);
        p.Tell(Message.QuestAdvanced);
        p.Proclaim(slain < hunt.Count ? $"{Npcs.Get(hunt.Prey).Name} {slain}/{hunt.Count}" : $"够了！回{hunt.Home}找{Npcs.Get(hunt.Giver).Name}", LeftMiddle);
        if (slain == hunt.Count) Point(p, hunt.Giver, hunt.Home);
        Send(p);
    }

    private static void End(Player p, int quest, Message how)
    {
        if (!p.Me.Quests.Remove(quest, out var slain)) return;
        p.Me.TakeAll([(HuntOf(quest).Trophy, slain)]);
        p.Tell(how, NameOf(quest)!);
        p.Send(Packet.ServerEx(0x00C5).D(quest).C(0));
        Radar.Clear(p);
        Send(p);
    }

    /// <summary>To the home of that NPC of the kind which lives nearest to the place.</summary>
    private static void Point(Player p, int npcId, string place)
    {
        Radar.Clear(p);
        var goal = p.World.Creatures.Values.OfType<NpcCreature>().Where(npc => npc.Row.Id == npcId && !npc.Extra)
            .MinBy(npc => Vector2.Distance(npc.At, WalkScene.PlaceOf(place)));
        if (goal is not null) Radar.Mark(p, new(goal.HomeX, goal.HomeY));
    }

    /// <summary>
    /// 86  H count, then D quest, D step; FE:00C5  D quest, C count, then D template id, C 0, D slain;
    /// FE:00C6  H count, then the records of the quest items
    /// </summary>
    private static void Send(Player p)
    {
        var (quests, trophies) = (p.Me.Quests, p.Me.Items.FindAll(item => item.Kind.Class == ItemClass.Quest));
        p.Send(Packet.Op(0x86).H(quests.Count).Each(quests, (w, quest) => w.D(quest.Key).D(quest.Value < HuntOf(quest.Key).Count ? 1 : 2)));
        foreach (var (quest, slain) in quests) p.Send(Packet.ServerEx(0x00C5).D(quest).C(1).D(HuntOf(quest).Prey + Npcs.WireOffset).C(0).D(slain));
        p.Send(Packet.ServerEx(0x00C6).H(trophies.Count).Each(trophies, (w, item) => w.Item(item)));
    }
}
