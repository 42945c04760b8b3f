/*
 * Keeps friendships mutual, tells friends when a character comes or goes, passes private lines
 * between them and holds an address book for each character. An invitation runs from Invite or
 * BeInvited through World.Ask to Join, which writes both friend lists; Part takes both entries out
 * again. Friend lists live on the Character, so those handlers are static, while the address books
 * live in the scene object that Register creates and its lambdas capture.
 */
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>Friends, what they say to each other, and the address book of the mail.</summary>
public sealed class FriendScene
{
    private const int Added = 1, Gone = 2;

    /// <summary>
    /// Filled on first use by Contacts, so read it through that method and not by key.
    /// </summary>
    private readonly Dictionary<Character, List<string>> _contacts = [];

    public static void Register(SceneTable on)
    {
        var scene = new FriendScene();
        on.Packet("77", (p, r) => Invite(p, r.ReadS()));
        // Invite and BeInvited pass the same "78" to World.Ask, so the keys must stay alike for
        // the reply to be matched.
        on.Answer("78", r => r.ReadD());
        // Looks only among the player's own friends; a name that is not there is dropped without a
        // reply.
        on.Packet("7A", (p, r) => { var name = r.ReadS(); if (p.Me.Friends.Find(f => f.Name == name) is { } friend) Part(p.Me, friend); });
        on.Packet("6B", Say);
        on.Packet("D0:0084", (p, r) => scene.AddContact(p, r.ReadS()));
        // Removing a name that is not in the book changes nothing, yet the list still goes out
        // unless the world is terse.
        on.Packet("D0:0085", (p, r) => { scene.Contacts(p).Remove(r.ReadS()); if (!p.World.Terse) scene.TellContacts(p); });
        on.Packet("D0:0086", (p, r) => scene.TellContacts(p));
        on.Entering(Enter);
        on.Leaving(p => Tell(p.Me, online: false));
        on.Command("friend", (p, text) => BeInvited(p));
        on.Command("friends", (p, text) => List(p, withClasses: false));
        on.Offer(SceneTable.Townsfolk, "做个朋友吧", "friend");
    }

    private static void Enter(Player p)
    {
        List(p, withClasses: true);
        Tell(p.Me, online: true);
    }

    /// <summary>58  D count, friends with D class, D level; 75  the same without those, as some servers send it</summary>
    private static void List(Player p, bool withClasses) => p.Send(Packet.Op(withClasses ? 0x58 : 0x75).D(p.Me.Friends.Count).Each(p.Me.Friends, (w, f) =>
    {
        Friend(w, p.World, f);
        if (withClasses) w.D(f.ClassId).D(f.Level);
    }));

    /// <summary>D char id, S name, D online, D object id while online</summary>
    private static PacketWriter Friend(PacketWriter w, World world, Character f)
    {
        // Online means present in the world's creatures, not having a Player, so a character
        // nobody plays can show as online too.
        var online = world.Creatures.ContainsKey(f.ObjectId);
        return w.D(f.ObjectId).S(f.Name).D(online ? 1 : 0).D(online ? f.ObjectId : 0);
    }

    /// <summary>77  D online, S name, D object id</summary>
    private static void Tell(Character who, bool online)
    {
        foreach (var friend in who.Friends) friend.Player?.Send(Packet.Op(0x77).D(online ? 1 : 0).S(who.Name).D(online ? who.ObjectId : 0));
    }

    /// <summary>83  S who asks</summary>
    private static void Invite(Player p, string name)
    {
        // An unknown name, the player himself and an existing friend all get the same refusal.
        if (p.World.FindCharacter(name) is not { } other || other == p.Me || p.Me.Friends.Contains(other)) p.Tell($"不能把「{name}」加为好友。");
        else p.World.Ask(other, "78", Packet.Op(0x83).S(p.Me.Name), yes => { if (yes) Join(p.World, p.Me, other); });
    }

    private static void BeInvited(Player p)
    {
        // The roles are turned round: the question goes to the player himself, in the name of his
        // companion.
        var other = p.Companion();
        if (!p.Me.Friends.Contains(other)) p.World.Ask(p.Me, "78", Packet.Op(0x83).S(other.Name), yes => { if (yes) Join(p.World, p.Me, other); });
    }

    /// <summary>76  D change, friend</summary>
    private static void Join(World world, Character one, Character other)
    {
        // Runs once per direction, because each side keeps its own list. The check is repeated
        // here since the answer comes later than the question, and a side that already has the
        // friend is skipped without a packet.
        foreach (var (who, friend) in new[] { (one, other), (other, one) })
        {
            if (who.Friends.Contains(friend)) continue;
            who.Friends.Add(friend);
            who.Player?.Send(Friend(Packet.Op(0x76).D(Added), world, friend));
        }
    }

    private static void Part(Character one, Character other)
    {
        foreach (var (who, friend) in new[] { (one, other), (other, one) })
        {
            who.Friends.Remove(friend);
            // The two zeros fill the places where Friend writes the online flag and object id, so
            // the layout stays the same as for an added friend.
            who.Player?.Send(Packet.Op(0x76).D(Gone).D(friend.ObjectId).S(friend.Name).D(0).D(0));
        }
    }

    /// <summary>6B  S text, S receiver; 78  D 0, S receiver, S sender, S text</summary>
    private static void Say(Player p, PacketReader r)
    {
        // Tuple parts are evaluated from left to right, so the text is read before the name, as
        // the packet has them.
        var (text, name) = (r.ReadS(), r.ReadS());
        if (p.Me.Friends.Find(f => f.Name == name) is not { } friend) return;
        friend.Player?.Send(Packet.Op(0x78).D(0).S(friend.Name).S(p.Me.Name).S(text));
        // A friend without a Player cannot type, so a stock line comes back after a delay, with
        // sender and receiver swapped.
        if (friend.Player is null) p.World.After(1500, () => p.Send(Packet.Op(0x78).D(0).S(p.Me.Name).S(friend.Name).S("在呢！等我把这只蟹打完。")));
    }

    /// <summary>
    /// Returns the live list, so callers change the stored book directly. A new book starts with
    /// two names; one that was emptied stays empty, because its key still exists.
    /// </summary>
    private List<string> Contacts(Player p)
    {
        if (!_contacts.TryGetValue(p.Me, out var names)) _contacts[p.Me] = names = ["晨曦", "老北风"];
        return names;
    }

    /// <summary>FE:00D2  S name, D success</summary>
    private void AddContact(Player p, string name)
    {
        // Success means that the character exists: adding a name twice answers 1 again but stores
        // it once.
        var known = p.World.FindCharacter(name) is not null;
        if (known && !Contacts(p).Contains(name)) Contacts(p).Add(name);
        p.Send(Packet.ServerEx(0x00D2).S(name).D(known ? 1 : 0));
    }

    /// <summary>FE:00D3  D count, S name</summary>
    private void TellContacts(Player p) => p.Send(Packet.ServerEx(0x00D3).D(Contacts(p).Count).Each(Contacts(p), (w, name) => w.S(name)));
}
