/*
 * Handles chat, typed commands, page links, targets and the dialogue pages of NPCs. Commands,
 * links and some of the slash command numbers end in Command, which has the scene table run the
 * line. Touch selects a creature through Target, which stores TargetId, and a second touch on the
 * same id goes to Meet, which attacks, talks or visits a stall. Greet shows a page with the
 * figure's offers and sets Talking; ClosePage clears both.
 */
using System.Net;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Chat, targets, and what NPCs say.</summary>
public static class TalkScene
{
    private const int NearBy = 0, Whisper = 2;
    private const int ChatterMs = 45_000, ConfirmMs = 300;

    /// <summary>Rows of <see cref="NpcLines"/> that anybody may say.</summary>
    private static readonly int[] SmallTalk = [2, 4, 5, 6, 8, 12, 14, 15];

    /// <summary>The link that closes a page.</summary>
    public const string Close = "_close";

    public static void Register(SceneTable on)
    {
        on.Packet("49", Say);
        on.Packet("74", (p, r) => Command(p, r.ReadS()));
        on.Packet("23", (p, r) => FollowLink(p, r.ReadS()));
        on.Packet("22", (p, r) => Command(p, r.ReadS()));
        on.Packet("B3", UserCommand);
        on.Packet("1F", Touch);
        on.Packet("48", (p, r) => Untarget(p));
        on.Command(Close, (p, text) => ClosePage(p));
        on.Every(ChatterMs, Chatter);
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
        // The name is in the packet only for a whisper, so it is read after the other channels
        // have returned.
        var name = r.ReadS();
        var listener = p.World.FindCharacter(name);
        if (listener is null)
        {
            p.Tell(Message.Offline, name);
            return;
        }
        // A character without a player receives nothing, but the sender still gets the echo, and
        // 1.5 seconds later an answer in that character's name.
        listener.Player?.Send(line);
        p.Send(Packets.Say(p.Me.ObjectId, channel, $"->{listener.Name}", text));
        if (listener.Player is null) p.World.After(1500, () => p.Send(Packets.Say(listener.ObjectId, channel, listener.Name, "我先逛逛，晚点聊！")));
    }

    /// <summary>The greeting would lie over the window that an offer opens.</summary>
    private static void FollowLink(Player p, string line)
    {
        // Closed before the command runs, so that the closing packet goes out ahead of whatever
        // the offer sends.
        if (p.World.Scenes.IsOffer(line)) ClosePage(p);
        Command(p, line);
    }

    public static void ClosePage(Player p)
    {
        p.Talking = false;
        p.Send(Packet.Op(0x19).D(0).S("").D(0));
    }

    private static void Command(Player p, string line)
    {
        if (!p.World.Scenes.Run(p, line)) p.Tell($"这里不懂「{line}」。输入 //help 看看有哪些命令。");
    }

    /// <summary>B3  D number of the slash command</summary>
    private static void UserCommand(Player p, PacketReader r)
    {
        var me = p.Me;
        // Guarded cases must stay above unguarded ones with the same number: 81 names the members
        // if there is a party and otherwise reaches NoParty. A number whose guards all fail ends
        // in default, as 61 does for someone already mounted and 99 for a clan member.
        switch (r.ReadD())
        {
            case 0: p.Tell(Message.Position, (int)me.X, (int)me.Y, me.Z); break;
            case 52: Command(p, "go 广场"); break;
            case 61 when me.Mount == 0: Command(p, "ride"); break;
            case 62 when me.Mount != 0: Command(p, "ride"); break;
            case 77: Command(p, "time"); break;
            case 81 when me.Party is { } party: p.Tell(Message.Members, string.Join('、', party.Members.Select(m => m.Name))); break;
            case 81: p.Tell(Message.NoParty); break;
            case 88 or 89 or 90 or 99 or 100 when me.Clan == "": p.Tell(Message.NoClan); break;
            case 88 or 89 or 90: p.Tell(Message.NoWars); break;
            case 100: p.Tell(Message.NoPenalty); break;
            case 109: p.Tell(Message.ArenaRecord, 0, 0, 10); break;
            case 114: p.Tell(Message.NoInstance); break;
            case 126: p.Tell(Message.Birthday, p.World.Now.Month, p.World.Now.Day); break;
            default: p.Tell(Message.NotNow); break;
        }
    }

    /// <summary>Now and then a villager near a player has something to say.</summary>
    private static void Chatter(World world)
    {
        // A player gets at most one line per round, from a random titled villager less than 500
        // away; it is sent to that player alone, as it carries their name.
        foreach (var p in world.Players)
        {
            var near = world.Creatures.Values.OfType<NpcCreature>()
                .Where(npc => npc.Row is { Kind: NpcKind.Villager, Title: not "" } && npc.DistanceTo(p.Me) < 500).ToArray();
            if (near.Length > 0) p.Send(Messages.Speech(world.Random.GetItems(near, 1)[0], world.Random.GetItems(SmallTalk, 1)[0], p.Me.Name));
        }
    }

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
            // An id that is neither on the ground nor a creature is offered to the scenes; if none
            // takes it, a bare 1F still answers the request.
            if (!p.World.Scenes.Touch(p, id)) p.Send(Packet.Op(0x1F));
            return;
        }
        if (p.Me.TargetId == id) Meet(p, target);
        else Target(p, target);
    }

    /// <summary>
    /// B9  D target, H levels above it, D 0; 23  D who, D target, D x 3, D 0. A contrary server lets the old one go first, is done with
    /// the request (1F), and confirms the new one later.
    /// </summary>
    public static void Target(Player p, Creature target)
    {
        if (p.World.Contrary)
        {
            // Has to run before TargetId is overwritten below, since the old value tells whether
            // there is a target to let go.
            if (p.Me.TargetId != 0) p.Send(Untargeted(p.Me));
            p.Send(Packet.Op(0x1F));
            // The target may change within the 300 ms, so the confirmation goes out only if this
            // one is still selected.
            p.World.After(ConfirmMs, () => { if (p.Selected?.TargetId == target.ObjectId) Confirm(); });
        }
        else Confirm();
        // Stored at once even when the confirmation is delayed, so a second touch during the wait
        // already counts as meeting the target.
        var id = p.Me.TargetId = target.ObjectId;
        p.Send(Packets.Status(target));
        p.World.Broadcast(p.Me, Packet.Op(0x23).D(p.Me.ObjectId).D(id).D((int)p.Me.X).D((int)p.Me.Y).D(p.Me.Z).D(0));

        // The level gap is the player's level minus the monster's: 40 against 43 sends -3. A
        // target that is not a monster gets 0.
        void Confirm() => p.Send(Packet.Op(0xB9).D(target.ObjectId).H(target is NpcCreature { IsMonster: true } ? p.Me.Level - target.Level : 0).D(0));
    }

    private static PacketWriter Untargeted(Character who) => Packet.Op(0x24).D(who.ObjectId).D((int)who.X).D((int)who.Y).D(who.Z).D(0);

    /// <summary>
    /// The order of the tests decides. Monsters and the player's own pet come before SetOut is
    /// asked, while the branches below it need SetOut to succeed. A character with neither player
    /// nor store is greeted like an NPC; other characters are visited as stalls. Greeting and visit
    /// are callbacks handed to Approach with a distance of 60.
    /// </summary>
    private static void Meet(Player p, Creature target)
    {
        if (target is NpcCreature { IsMonster: true }) FightScene.Attack(p, target);
        else if (target is NpcCreature pet && pet.Owner == p.Me) p.Send(Packet.Op(0xB1).D(1));
        else if (target == p.Me || !WalkScene.SetOut(p)) return;
        else if (target is NpcCreature npc) p.World.Approach(p.Me, npc, 60, () => Greet(p, npc));
        else if (target is Character { Player: null, StoreType: 0 } figure) p.World.Approach(p.Me, figure, 60, () => Greet(p, figure));
        else if (target is Character other) p.World.Approach(p.Me, other, 60, () => StallScene.Visit(p, other));
    }

    private static void Greet(Player p, NpcCreature npc)
    {
        npc.FaceTo(p.Me.X, p.Me.Y);
        p.World.Broadcast(npc, Packet.Op(0x61).D(npc.ObjectId).D(npc.Heading).D(0)); // has turned
        Greet(p, npc, Greetings.Of(npc.Row.Id), npc.Row.Id);
    }

    private static void Greet(Player p, Character figure) => Greet(p, figure, "哦，是你！有什么事吗？", SceneTable.Townsfolk);

    /// <summary>
    /// Both greetings meet here: offers is the NPC's row id or the shared Townsfolk number. The
    /// goodbye link is added last, so a figure without offers still has a way to close the page.
    /// </summary>
    private static void Greet(Player p, Creature who, string words, int offers)
    {
        Page(p, who.ObjectId, words, [.. p.World.Scenes.OffersOf(offers), ("再见", Close)]);
        p.Talking = true;
    }

    public static void Untarget(Player p)
    {
        p.Me.TargetId = 0;
        p.Me.Enemy = null;
        p.World.Broadcast(p.Me, Untargeted(p.Me));
    }

    /// <summary>19  D NPC, S html, D item</summary>
    public static void Page(Player p, int npc, string text, (string Text, string Command)[] links, string title = "") =>
        p.Send(Packet.Op(0x19).D(npc).S(Html(text, links, title)).D(0));

    /// <summary>Lines of text, those that begin with "※" in gold, then links; each runs a command.</summary>
    public static string Html(string text, (string Text, string Command)[] links, string title = "")
    {
        // Encoded line by line, so that angle brackets or an ampersand in the text show as written
        // instead of becoming markup.
        var lines = text.Split('\n').Select(line => $"{(line.StartsWith('※') ? "<font color=LEVEL>" : "")}{WebUtility.HtmlEncode(line)}<br>");
        // The command is encoded as well, because it sits in a quoted attribute that a quotation
        // mark would end.
        var buttons = links.Select(link => $"<a action=\"bypass -h {WebUtility.HtmlEncode(link.Command)}\">{WebUtility.HtmlEncode(link.Text)}</a><br>");
        return $"<html><title>{WebUtility.HtmlEncode(title)}</title><body>{string.Concat(lines)}{string.Concat(buttons)}</body></html>";
    }
}
