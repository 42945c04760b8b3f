using System.Net;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>Chat, targets, and what NPCs say.</summary>
public static class TalkScene
{
    private const int NearBy = 0, Whisper = 2;

    /// <summary>What an NPC says to somebody who comes up to it, and what it offers: text of the link, command.</summary>
    public static readonly Dictionary<int, (string Words, (string Text, string Command)[] Offers)> Pages = new()
    {
        [1001] = ("欢迎来到望潮镇。小镇不大，麻烦可不少。", []),
        [1002] = ("买点什么？旅行要用的东西，我这里都有。", []),
        [1003] = ("好剑会自己说话。你听见了吗？", []),
        [1004] = ("皮子要贴身，先试了再买。", []),
        [1005] = ("姐姐戴这个好看！", []),
        [1006] = ("伤口别沾海水。来，先坐下。", []),
        [1009] = ("放在我这里的东西，一件也不会少。", []),
        [1010] = ("火正旺。材料带了没有？", []),
        [1016] = ("庄园的种子到了，趁潮气种下去。", []),
        [1018] = ("别处的东西，总有一天会到我这里。", []),
        [1020] = ("今天的东西可不多见，出价要快！", []),
        [1021] = ("好兵器都有一条命，看你敢不敢点醒它。", []),
        [1022] = ("第一次来？我带你认认路！想去哪里，说一声就行。", [("带我去看看", "go")]),
        [1025] = ("昨晚羊又少了两只，准是林子里的狼！你要是能打几只，我就谢天谢地。", [("狼的事交给我吧", "quest 1")]),
        [1036] = ("灯不能灭。海上还有人没回来。", [("这里出什么事了？", "quest 2")]),
        [1037] = ("磨坊夜里自己转，我可不敢进去。", [("我去看看", "quest 3")]),
    };

    public static void Register(SceneTable on)
    {
        on.Packet("49", Say);
        on.Packet("74", (p, r) => Command(p, r.ReadS()));
        on.Packet("23", (p, r) => Command(p, r.ReadS()));
        on.Packet("22", (p, r) => Command(p, r.ReadS()));
        on.Packet("B3", UserCommand);
        on.Packet("1F", Touch);
        on.Packet("48", (p, r) => Untarget(p));
        on.Command("help", (p, text) => Page(p, 0, "小镇的命令：", [.. p.World.Scenes.Commands.Order().Select(c => ($"//{c}", c))]));
    }

    /// <summary>49  S text, D channel, S to whom (only a whisper)</summary>
    private static void Say(Player p, PacketReader r)
    {
        var text = r.ReadS();
        var channel = r.ReadD();
        var line = Packets.Say(p.Me.ObjectId, channel, p.Me.Name, text);
        if (channel != Whisper)
        {
            if (channel == NearBy) p.World.Broadcast(p.Me, line);
            else p.World.Announce(line);
            return;
        }
        var name = r.ReadS();
        var listener = p.World.FindCharacter(name);
        if (listener is null)
        {
            p.Tell($"找不到「{name}」。");
            return;
        }
        listener.Player?.Send(line);
        p.Send(Packets.Say(p.Me.ObjectId, channel, $"->{listener.Name}", text));
        if (listener.Player is null) p.World.After(1500, () => p.Send(Packets.Say(listener.ObjectId, channel, listener.Name, "我先逛逛，晚点聊！")));
    }

    private static void Command(Player p, string line)
    {
        if (!p.World.Scenes.Run(p, line)) p.Tell($"这里不懂「{line}」。");
    }

    private static void UserCommand(Player p, PacketReader r) => p.Tell(r.ReadD() switch
    {
        0 => $"你在 {(int)p.Me.X}, {(int)p.Me.Y}, {p.Me.Z}。",
        77 => $"现在是 {DateTime.Now:HH:mm}。",
        100 => p.Me.Clan == "" ? "你没有血盟。" : "血盟没有处罚。",
        var id => $"没有什么可说的（{id}）。",
    });

    /// <summary>1F  the first touch makes it the target, the second meets it: talk, fight, pick up</summary>
    private static void Touch(Player p, PacketReader r)
    {
        var id = r.ReadD();
        if (p.World.Ground.ContainsKey(id))
        {
            BagScene.PickUp(p, id);
            return;
        }
        if (!p.World.Creatures.TryGetValue(id, out var target))
        {
            p.Send(Packet.Op(0x1F));
            return;
        }
        if (p.Me.TargetId == id)
        {
            Meet(p, target);
            return;
        }
        p.Me.TargetId = id;
        p.Send(Packet.Op(0xB9).D(id).H(target is NpcCreature { IsMonster: true } ? p.Me.Level - target.Level : 0).D(0));
        p.Send(Packets.Status(target));
        p.World.Broadcast(p.Me, Packet.Op(0x23).D(p.Me.ObjectId).D(id).D((int)p.Me.X).D((int)p.Me.Y).D(p.Me.Z).D(0));
    }

    private static void Meet(Player p, Creature target)
    {
        if (target is NpcCreature { IsMonster: true }) FightScene.Attack(p, target);
        else if (target is NpcCreature npc) p.World.Approach(p.Me, npc, 60, () => Greet(p, npc));
        else if (target is Character { Player: null, StoreType: 0 } figure) p.World.Approach(p.Me, figure, 60, () => Greet(p, figure));
        else if (target is Character other && other != p.Me) p.World.Approach(p.Me, other, 60, () => StallScene.Visit(p, other));
    }

    private static void Greet(Player p, NpcCreature npc)
    {
        npc.FaceTo(p.Me.X, p.Me.Y);
        var (words, offers) = Pages.GetValueOrDefault(npc.Row.Id, ("今天海风不错。", []));
        Page(p, npc.ObjectId, $"{npc.Name}：{words}", [.. offers, .. p.World.Scenes.OffersOf(npc.Row.Id)]);
    }

    private static void Greet(Player p, Character figure) =>
        Page(p, figure.ObjectId, $"{figure.Name}：哦，是你！有什么事吗？", [.. p.World.Scenes.OffersOf(SceneTable.Townsfolk)]);

    public static void Untarget(Player p)
    {
        p.Me.TargetId = 0;
        p.Me.Enemy = null;
        p.World.Broadcast(p.Me, Packet.Op(0x24).D(p.Me.ObjectId).D((int)p.Me.X).D((int)p.Me.Y).D(p.Me.Z).D(0));
    }

    /// <summary>A page with its links; each runs a command.</summary>
    public static void Page(Player p, int npc, string text, (string Text, string Command)[] links)
    {
        var lines = links.Select(link => $"<a action=\"bypass -h {WebUtility.HtmlEncode(link.Command)}\">{WebUtility.HtmlEncode(link.Text)}</a><br>");
        p.Send(Packet.Op(0x19).D(npc).S($"<html><body>{WebUtility.HtmlEncode(text)}<br><br>{string.Concat(lines)}</body></html>").D(0));
    }
}
