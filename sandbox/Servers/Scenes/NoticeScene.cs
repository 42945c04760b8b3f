using System.Numerics;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>What the server lays over the screen: messages, the timer, bars, marks, status icons, lines of chat.</summary>
public static class NoticeScene
{
    private const int Host = 1012, Die = 906, TimeLeft = 208;
    private const int InTown = 12, Outside = 15;

    private static readonly (int Channel, string Name)[] Channels =
    [
        (0, "一般"), (1, "喊话"), (2, "密语"), (3, "队伍"), (4, "血盟"), (5, "管理员"), (8, "交易"), (9, "同盟"), (10, "公告"), (14, "招募"),
        (15, "指挥"), (16, "频道"), (17, "英雄"), (18, "紧急公告"),
    ];

    public static void Register(SceneTable on)
    {
        on.Command("screen", ProclaimAround);
        on.Command("timer", Timer);
        on.Command("gauge", (p, text) => p.Send(Packet.Op(0x6B).D(p.Me.ObjectId).D(text.Number() ?? 2).D(10_000).D(10_000)));
        on.Command("radar", MarkAround);
        on.Command("dice", Throw);
        on.Offer(Host, "掷一把骰子", "dice");
        on.Command("text", PlaceText);
        on.Command("icons", Icons);
        on.Command("vitality", (p, text) => SupplyScene.SetVitality(p, text.Number() ?? (p.Me.Vitality + 15_001) % (Character.MostVitality + 1)));
        on.Command("chat", SayEverywhere);
        on.Command("link", (p, text) => Link(p, p.Me.Weapon ?? p.Me.Provide(1002)));
        on.Packet("D0:001E", (p, r) => { if (p.Me.Find(r.ReadD()) is { } item) Link(p, item); });
        on.Command("ask", Ask);
        on.Answer("C6", r => { r.Skip(4); return r.ReadD(); });

        var zones = new Dictionary<Player, int>();
        on.Every(1000, world => { foreach (var p in world.Players) WatchZone(p, zones); });
        on.Leaving(p => zones.Remove(p));
    }

    /// <summary>At all eight positions, or a row of the table at one. FE:0039 ends with D row, S parameters then.</summary>
    private static void ProclaimAround(Player p, string text)
    {
        if (text.Number() is { } at) p.Send(Packet.ServerEx(0x0039).D(1).D(-1).D(at).D(0).D(2).D(0).D(0).D(1).D(8000).D(1).D(206).S(p.Me.Name).S("3"));
        else
            for (var position = 1; position <= 8; position++) p.Proclaim($"灯会开始了（{position}）", position, size: position == 5 ? 3 : 0, ms: 8000);
    }

    /// <summary>FE:008E  D who, D 0 starts, 1 hides, 2 pauses or 3 goes on, D 0, D 0, S counts up, S x 2 start, S x 2 end, D row of the title</summary>
    private static void Timer(Player p, string text)
    {
        var kind = text switch { "off" => 1, "pause" => 2, "go" => 3, _ => 0 };
        var (start, end) = text == "up" ? (0, 300) : (text.Number() ?? 30, 0);
        p.Send(Packet.ServerEx(0x008E).D(p.Me.ObjectId).D(kind).D(0).D(0).S(text == "up" ? "1" : "0")
            .S($"{start / 60}").S($"{start % 60}").S($"{end / 60}").S($"{end % 60}").D(TimeLeft));
    }

    /// <summary>One mark ahead and one behind.</summary>
    private static void MarkAround(Player p, string text)
    {
        Radar.Clear(p);
        if (text == "off") return;
        Radar.Mark(p, p.Me.Ahead(300));
        Radar.Mark(p, p.Me.Ahead(900, 2.5f));
    }

    /// <summary>DA  D who, D item id, D points, D x, D y, D z</summary>
    private static void Throw(Player p, string text)
    {
        foreach (var who in new[] { p.Me, p.Companion() })
            p.World.Broadcast(who, Packet.Op(0xDA).D(who.ObjectId).D(Die).D(p.World.Random.Next(1, 7)).At(who));
    }

    /// <summary>B0  C id, C shown, C font size, D from the right, D from the top, D 0xRRGGBB, S text</summary>
    private static void PlaceText(Player p, string text) =>
        p.Send(Packet.Op(0xB0).C(1).C(text == "off" ? 0 : 1).C(0).D(40).D(260).D(0x80E0FF).S(text is "" or "off" ? "今晚八点，广场灯会" : text));

    /// <summary>F9  D charges, D weight, D chat refused, D danger, D weapon penalty, D armour penalty, D charm, D death penalty, D souls</summary>
    private static void Icons(Player p, string text) =>
        p.Send(text == "off" ? Packet.Op(0xF9).Zero(36) : Packet.Op(0xF9).D(3).D(2).D(1).D(1).D(1).D(2).D(1).D(4).D(12));

    private static void SayEverywhere(Player p, string text)
    {
        var other = p.Companion();
        foreach (var (channel, name) in Channels) p.Send(Packets.Say(other.ObjectId, channel, other.Name, $"这是{name}频道。"));
        if (p.World.Creatures.Values.OfType<NpcCreature>().MinBy(p.Me.DistanceTo) is { } npc) p.Send(Messages.Speech(npc, line: 4, p.Me.Name));
        p.Tell(Message.Welcome);
    }

    /// <summary>FE:006C  an item that is linked to</summary>
    private static void Link(Player p, Item item) => p.Send(Packet.ServerEx(0x006C).LinkedItem(item));

    /// <summary>F3  a system message, D ms to answer, D who asks. The dead are asked whether they want to get up.</summary>
    private static void Ask(Player p, string text)
    {
        const int Fare = 100;
        const string Goal = "灯塔";
        var (asker, raise) = (p.Companion(), p.Me.Dead);
        var question = raise ? Packet.Op(0xF3).Message(Message.AskRaise, asker, 50) : Packet.Op(0xF3).Message(Message.AskTravel, Goal, Fare);
        p.World.Ask(p.Me, "C6", question.D(1000 * (text.Number() ?? 20)).D(asker.ObjectId), yes =>
        {
            if (!yes) return;
            if (raise) DeathScene.GetUp(p);
            else if (p.Me.Pay(Fare)) WalkScene.GoTo(p, Goal);
            else p.Tell(Message.NoMoney);
        });
    }

    /// <summary>FE:0033  D the kind of ground under the player</summary>
    private static void WatchZone(Player p, Dictionary<Player, int> zones)
    {
        var zone = Vector2.Distance(p.Me.At, Town.At(0, 0)) < Town.WallRadius ? InTown : Outside;
        if (zones.TryGetValue(p, out var before) && before == zone) return;
        zones[p] = zone;
        p.Send(Packet.ServerEx(0x0033).D(zone));
        if (before != 0) p.Tell(zone == InTown ? Message.EnteredPeace : Message.LeftPeace);
    }
}
