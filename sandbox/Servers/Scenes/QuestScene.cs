using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Quests are begun, advanced by a hunt, and ended with a reward. The same link of the giver does all of it.</summary>
public static class QuestScene
{
    /// <param name="Trophy">The quest item that each of the prey leaves.</param>
    private sealed record Hunt(int Quest, int Giver, string Link, int Prey, int Count, int Trophy, int Reward);

    private static readonly Hunt[] Hunts =
    [
        new(19, Town.Guide, "任务：城门外的田鼠", 2010, 3, 903, 101),
        new(1, 1025, "任务：羊圈外的狼", 2020, 3, 1602, 481),
        new(2, 1036, "任务：灯塔下的蟹", 2002, 3, 905, 1062),
        new(3, 1037, "任务：磨坊的怪声", 2012, 2, 902, 541),
        new(100, 1031, "任务：清理海滩", 2001, 5, 906, 1061),
    ];

    public static void Register(SceneTable on)
    {
        on.Packet("62", (p, r) => Send(p));
        on.Packet("63", (p, r) => End(p, r.ReadD(), Message.QuestGivenUp));
        on.Command("quest", (p, text) => Talk(p, text.Number() ?? Hunts[0].Quest));
        on.Command("quests", BeginMany);
        on.Command("quest-next", (p, text) => Skip(p));
        foreach (var hunt in Hunts) on.Offer(hunt.Giver, hunt.Link, $"quest {hunt.Quest}");
        on.Slaying(Count);
        on.Entering(Send);
    }

    /// <summary>The other quests of the tables go like the first.</summary>
    private static Hunt HuntOf(int quest) => Array.Find(Hunts, hunt => hunt.Quest == quest) ?? Hunts[0];

    private static string? NameOf(int quest) => Array.Find(Quests.All, row => row.Id == quest)?.Name;

    private static void Talk(Player p, int quest)
    {
        if (NameOf(quest) is not { } name) return;
        var hunt = HuntOf(quest);
        if (p.Me.Quests.TryAdd(quest, 0))
        {
            p.Tell(Message.QuestBegun, name);
            Send(p);
        }
        var left = hunt.Count - p.Me.Quests[quest];
        if (left > 0)
        {
            Page(p, $"「{name}」：再打倒 {left} 只{Npcs.Get(hunt.Prey).Name}，然后回来找我。跟着黄色的箭头走。");
            Point(p, hunt.Prey);
            return;
        }
        End(p, quest, Message.QuestDone);
        Page(p, $"「{name}」：多亏了你！这些是谢礼，在背包里。");
        p.Receive(hunt.Reward, 1);
        p.Receive(Catalog.Money, 5000);
        DeathScene.Gain(p, 150 * Npcs.Get(hunt.Prey).Level * hunt.Count, 300);
    }

    /// <summary>FE:008D  a quest's page: D NPC, S html, D quest</summary>
    private static void Page(Player p, string text) => p.Send(Packet.ServerEx(0x008D).D(0).S($"<html><body>{text}</body></html>").D(0));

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
        p.Proclaim(slain < hunt.Count ? $"{Npcs.Get(hunt.Prey).Name} {slain}/{hunt.Count}" : $"回去找{Npcs.Get(hunt.Giver).Name}", position: 7);
        if (slain == hunt.Count) Point(p, hunt.Giver);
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

    /// <summary>To the nearest home of an NPC of that kind.</summary>
    private static void Point(Player p, int npcId)
    {
        Radar.Clear(p);
        var goal = p.World.Creatures.Values.OfType<NpcCreature>().Where(npc => npc.Row.Id == npcId && !npc.Extra).MinBy(p.Me.DistanceTo);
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
