using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

public sealed class Party(Character leader, int loot)
{
    public Character Leader = leader;
    public int Loot = loot;
    public readonly List<Character> Members = [leader];

    /// <summary>Those of them whom somebody plays.</summary>
    public IEnumerable<Player> Players => Members.Select(m => m.Player).OfType<Player>();
}

/// <summary>Parties: who is in, how they are, who leads and who gets the loot. Mystics of the town bring a summon.</summary>
public static class PartyScene
{
    private const int GaugesMs = 2000, Summon = 3201, SummonIds = 0x01000000;

    public static void Register(SceneTable on)
    {
        on.Packet("42", (p, r) => Invite(p, r.ReadS(), r.ReadD()));
        on.Answer("43", r => r.ReadD());
        on.Packet("44", (p, r) => Leave(p.World, p.Me));
        on.Packet("45", (p, r) => { if (Led(p, r.ReadS()) is { } member) Leave(p.World, member); });
        on.Packet("D0:000C", (p, r) => { if (Led(p, r.ReadS()) is { } member) Lead(member); });
        on.Packet("D0:0078", (p, r) => { if (p.Me.Party is { } party && party.Leader == p.Me) Vote(p.World, party, p.Me, r.ReadD()); });
        on.Answer("D0:0079", r => r.ReadD());
        on.Leaving(p => Leave(p.World, p.Me));
        on.Command("party", (p, text) => BeInvited(p));
        on.Command("loot", (p, text) => BeAskedAboutLoot(p));
        on.Offer(SceneTable.Townsfolk, "一起组队吧", "party");
        on.Offer(SceneTable.Townsfolk, "战利品换个分法？", "loot");
    }

    /// <summary>39  S who invites, D loot mode; 3A  D answer</summary>
    private static void Invite(Player p, string name, int loot)
    {
        if (p.World.FindCharacter(name) is not { Party: null } guest || guest == p.Me)
        {
            p.Tell($"「{name}」现在不能入队。");
            return;
        }
        p.World.Ask(guest, "43", Packet.Op(0x39).S(p.Me.Name).D(loot), yes =>
        {
            p.Send(Packet.Op(0x3A).D(yes ? 1 : 0));
            if (yes) Join(p.Me.Party ?? Found(p.World, p.Me, loot), guest);
        });
    }

    /// <summary>Somebody of the town asks the player into a party of two.</summary>
    private static void BeInvited(Player p)
    {
        var host = p.Companion();
        if (host.Party is null && p.World.Townsfolk().Where(c => c != host && c.Party is null).MaxBy(HasSummon) is { } friend)
            Join(Found(p.World, host, 0), friend);
        if (host.Party is { } party) p.World.Ask(p.Me, "43", Packet.Op(0x39).S(host.Name).D(party.Loot), yes => { if (yes) Join(party, p.Me); });
    }

    private static Party Found(World world, Character leader, int loot)
    {
        var party = leader.Party = new Party(leader, loot);
        world.After(GaugesMs, () => TellGauges(world, party));
        return party;
    }

    /// <summary>4F  D leader, D loot mode, D object id, S name, gauges; FE:0018  a summon</summary>
    private static void Join(Party party, Character guest)
    {
        if (guest.Party is not null) return;
        foreach (var player in party.Players)
        {
            player.Send(Packet.Op(0x4F).D(party.Leader.ObjectId).D(party.Loot).Member(guest));
            if (HasSummon(guest)) player.Send(Packet.ServerEx(0x0018).SummonOf(guest));
        }
        party.Members.Add(guest);
        guest.Party = party;
        TellAll(party, guest);
    }

    /// <summary>
    /// 4E  D leader, D loot mode, D count, members: D object id, S name, gauges, D 0, D race, D 0, D 0, D summon (D template id,
    /// D 0, S name, D x 4 gauges, D level)
    /// </summary>
    private static void TellAll(Party party, Character to)
    {
        var others = party.Members.Where(m => m != to).ToArray();
        to.Player?.Send(Packet.Op(0x4E).D(party.Leader.ObjectId).D(party.Loot).D(others.Length).Each(others, (w, m) =>
        {
            w.Member(m).D(0).D(m.Race).D(0).D(0).D(HasSummon(m) ? m.ObjectId + SummonIds : 0);
            if (HasSummon(m)) w.D(Summon + Npcs.WireOffset).D(0).SummonGauges();
        }));
        foreach (var m in others.Where(HasSummon)) to.Player?.Send(Packet.ServerEx(0x0018).SummonOf(m));
    }

    private static bool HasSummon(Character c) => c.Player is null && Catalog.IsMystic(c.ClassId);

    /// <summary>D object id, D template id, D kind, D owner, S name, D x 4 gauges, D level</summary>
    private static PacketWriter SummonOf(this PacketWriter w, Character owner) =>
        w.D(owner.ObjectId + SummonIds).D(Summon + Npcs.WireOffset).D(1).D(owner.ObjectId).SummonGauges();

    private static PacketWriter SummonGauges(this PacketWriter w) => w.S(Npcs.Get(Summon).Name).D(280).D(300).D(90).D(100).D(25);

    private static PacketWriter Member(this PacketWriter w, Character c) => w
        .D(c.ObjectId).S(c.Name).D(c.MaxHp / 2).D(c.MaxHp / 2).D(c.Hp).D(c.MaxHp).D(c.Mp).D(c.MaxMp).D(c.Level).D(c.ClassId);

    /// <summary>52  a member's gauges; FE:0019  its summon's; F4  its buffs; BA  where everybody is</summary>
    private static void TellGauges(World world, Party party)
    {
        if (party.Members.Count < 2) return;
        var now = world.Now;
        foreach (var player in party.Players)
        {
            foreach (var m in party.Members.Where(m => m != player.Me))
            {
                player.Send(Packet.Op(0x52).Member(m));
                if (HasSummon(m)) player.Send(Packet.ServerEx(0x0019).SummonOf(m));
                player.Send(Packet.Op(0xF4).D(0).D(m.ObjectId).D(m.Buffs.Count)
                    .Each(m.Buffs, (w, b) => w.D(b.Id).H(b.Level).D((int)(b.End - now).TotalSeconds)));
            }
            player.Send(Packet.Op(0xBA).D(party.Members.Count).Each(party.Members, (w, m) => w.D(m.ObjectId).D((int)m.X).D((int)m.Y).D(m.Z)));
        }
        world.After(GaugesMs, () => TellGauges(world, party));
    }

    /// <summary>51  D who has left; 50  the party is over; FE:006A  D summon that is gone, D owner, S name</summary>
    private static void Leave(World world, Character who)
    {
        if (who.Party is not { } party) return;
        party.Members.Remove(who);
        who.Party = null;
        who.Player?.Send(Packet.Op(0x50));
        if (party.Members is [var last]) Leave(world, last);
        else if (party.Leader == who && party.Members is [var next, ..]) Lead(next);
        else foreach (var m in party.Members) m.Player?.Send(Packet.Op(0x51).D(who.ObjectId));
        if (HasSummon(who)) foreach (var m in party.Members) m.Player?.Send(Packet.ServerEx(0x006A).D(who.ObjectId + SummonIds).D(who.ObjectId).S(""));
    }

    private static void Lead(Character member)
    {
        if (member.Party is not { } party) return;
        party.Leader = member;
        party.Members.ForEach(m => TellAll(party, m));
    }

    /// <summary>Another member proposes the next way of sharing, also in a party that the player leads.</summary>
    private static void BeAskedAboutLoot(Player p)
    {
        if (p.Me.Party is not { } party) p.Tell(Message.NoParty);
        else Vote(p.World, party, party.Leader != p.Me ? party.Leader : party.Members.First(m => m != p.Me), (party.Loot + 1) % 5);
    }

    /// <summary>FE:00BF  S who asks, D loot mode; FE:00C0  D agreed, D loot mode</summary>
    private static void Vote(World world, Party party, Character asker, int loot)
    {
        var (open, agreed) = (party.Members.Count - 1, true);
        foreach (var m in party.Members.Where(m => m != asker))
        {
            world.Ask(m, "D0:0079", Packet.ServerEx(0x00BF).S(asker.Name).D(loot), yes =>
            {
                agreed &= yes;
                if (--open > 0) return;
                if (agreed) party.Loot = loot;
                party.Members.ForEach(m => m.Player?.Send(Packet.ServerEx(0x00C0).D(agreed ? 1 : 0).D(loot)));
            });
        }
    }

    /// <summary>A member of the party that the player leads.</summary>
    private static Character? Led(Player p, string name) =>
        p.Me.Party is { } party && party.Leader == p.Me ? party.Members.Find(m => m.Name == name && m != p.Me) : null;
}
