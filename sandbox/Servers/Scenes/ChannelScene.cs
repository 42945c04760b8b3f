using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The town's command channel: two parties of its own and those that come along.</summary>
public sealed class ChannelScene
{
    /// <summary>The leader stands for the party.</summary>
    private readonly List<Character> _leaders = [];

    public static void Register(SceneTable on)
    {
        var scene = new ChannelScene();
        on.Packet("D0:0006", (p, r) => { if (p.World.FindCharacter(r.ReadS()) is { } guest && guest != p.Me) scene.Invite(p.World, p.Me, guest); });
        on.Answer("D0:0007", r => r.ReadD());
        on.Packet("D0:0008", (p, r) => { var name = r.ReadS(); if (scene._leaders.Find(c => c.Name == name && c != p.Me) is { } leader) scene.Leave(leader); });
        on.Packet("D0:002D", Members);
        on.Leaving(p => scene.Leave(p.Me));
        on.Command("channel", (p, text) => scene.InOrOut(p));
        on.Offer(SceneTable.Townsfolk, "听说有个指挥频道？", "channel");
    }

    private void InOrOut(Player p)
    {
        if (_leaders.Contains(p.Me)) Leave(p.Me);
        else Invite(p.World, p.Companion(), p.Me);
    }

    /// <summary>FE:001A  S who invites</summary>
    private void Invite(World world, Character host, Character guest) => world.Ask(guest, "D0:0007", Packet.ServerEx(0x001A).S(host.Name), yes =>
    {
        if (!yes || _leaders.Contains(guest)) return;
        if (_leaders.Count == 0) _leaders.AddRange([host, .. world.Townsfolk().Where(c => c != host).Take(1)]);
        foreach (var leader in _leaders) Tell(leader, Party(Packet.ServerEx(0x005B), guest).D(1));
        _leaders.Add(guest);
        Tell(guest, Packet.ServerEx(0x0012));
        foreach (var member in _leaders) TellAll(member);
    });

    /// <summary>FE:0031  S leader, D loot mode, D players, D count, parties</summary>
    private void TellAll(Character to) => Tell(to, Packet.ServerEx(0x0031)
        .S(_leaders[0].Name).D(0).D(_leaders.Sum(Size)).D(_leaders.Count).Each(_leaders, (w, leader) => Party(w, leader)));

    /// <summary>FE:0013  out of the channel; FE:005B  party, D 0 = has left</summary>
    private void Leave(Character leader)
    {
        if (!_leaders.Remove(leader)) return;
        Tell(leader, Packet.ServerEx(0x0013));
        foreach (var other in _leaders) Tell(other, Party(Packet.ServerEx(0x005B), leader).D(0));
        if (!_leaders.Exists(l => l.Player is not null)) _leaders.Clear();
    }

    /// <summary>D0:002D  D leader's object id; FE:004B  D count, S name, D object id, D class</summary>
    private static void Members(Player p, PacketReader r)
    {
        if (p.World.Creatures.GetValueOrDefault(r.ReadD()) is not Character leader) return;
        var members = leader.Party?.Members ?? [leader];
        p.Send(Packet.ServerEx(0x004B).D(members.Count).Each(members, (w, m) => w.S(m.Name).D(m.ObjectId).D(m.ClassId)));
    }

    private static int Size(Character leader) => leader.Party?.Members.Count ?? 1;

    /// <summary>S leader, D leader's object id, D members</summary>
    private static PacketWriter Party(PacketWriter w, Character leader) => w.S(leader.Name).D(leader.ObjectId).D(Size(leader));

    private static void Tell(Character who, PacketWriter packet) => who.Player?.Send(packet);
}
