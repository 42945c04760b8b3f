using System.Net;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers.Scenes;

/// <summary>Chat, targets, and what NPCs say.</summary>
public static class TalkScene
{
    private const int Whisper = 2;

    /// <summary>What an NPC offers besides its words: text of the link, command.</summary>
    public static readonly Dictionary<int, (string Text, string Command)[]> Offers = new()
    {
        [30003] = [("我想去别的地方", "go")],
        [30006] = [("狼的事交给我吧", "quest 1")],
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
            p.World.Broadcast(line);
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
        p.Send(Packet.Op(0xB9).D(id).H(target is Npc { Kind.Monster: true } ? p.Me.Level - target.Level : 0).D(0));
        p.Send(Packets.Status(target));
        p.World.Broadcast(Packet.Op(0x23).D(p.Me.ObjectId).D(id).D((int)p.Me.X).D((int)p.Me.Y).D(p.Me.Z).D(0));
    }

    private static void Meet(Player p, Creature target)
    {
        if (target is Npc { Kind.Monster: true }) FightScene.Attack(p, target);
        else if (target is Npc npc) p.World.Approach(p.Me, npc, 60, () => Greet(p, npc));
        else if (target != p.Me) p.World.Approach(p.Me, target, 60, () => { });
    }

    private static void Greet(Player p, Npc npc)
    {
        npc.FaceTo(p.Me.X, p.Me.Y);
        Page(p, npc.ObjectId, $"{npc.Name}：{npc.Kind.Page}", Offers.GetValueOrDefault(npc.Kind.Id) ?? []);
    }

    public static void Untarget(Player p)
    {
        p.Me.TargetId = 0;
        p.Me.Enemy = null;
        p.World.Broadcast(Packet.Op(0x24).D(p.Me.ObjectId).D((int)p.Me.X).D((int)p.Me.Y).D(p.Me.Z).D(0));
    }

    /// <summary>A page with its links; each runs a command.</summary>
    public static void Page(Player p, int npc, string text, (string Text, string Command)[] links)
    {
        var lines = links.Select(link => $"<a action=\"bypass -h {WebUtility.HtmlEncode(link.Command)}\">{WebUtility.HtmlEncode(link.Text)}</a><br>");
        p.Send(Packet.Op(0x19).D(npc).S($"<html><body>{WebUtility.HtmlEncode(text)}<br><br>{string.Concat(lines)}</body></html>").D(0));
    }
}
