using Zq.Net.Wire;

namespace Zq.State.CommandChannel;

public static class CommandChannelPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("FE:0012", Opened);
        s.Bind("FE:0013", Closed);
        s.Bind("FE:001A", Invitation);
        s.Bind("FE:0031", Parties);
        s.Bind("FE:004B", ShownMembers);
        s.Bind("FE:005B", PartyUpdate, unasked: true);
    }

    /// <summary>FE:0012  the party is in a channel</summary>
    public static void Opened(PacketReader r, GameSession s)
    {
        s.Channel.Open = true;
        s.Channel.Raise();
    }

    /// <summary>FE:0013  the party is in a channel no more</summary>
    public static void Closed(PacketReader r, GameSession s)
    {
        s.Channel.Open = false;
        s.Channel.Parties.Clear();
        s.Channel.ShownMembers.Clear();
        s.Channel.Raise();
    }

    /// <summary>FE:001A  an invitation into a channel: S who invites</summary>
    public static void Invitation(PacketReader r, GameSession s) => s.Channel.RaiseInvite(r.ReadS());

    /// <summary>
    /// FE:0031  the channel: S leader, D loot mode, D players, D count of parties, then S leader, D leader's object id, D members
    /// </summary>
    public static void Parties(PacketReader r, GameSession s)
    {
        (s.Channel.Leader, s.Channel.Loot, s.Channel.TotalMembers) = (r.ReadS(), r.ReadD(), r.ReadD());
        r.Refill(s.Channel.Parties, r.ReadD(), 10, ReadParty);
        s.Channel.Open = true;
        s.Channel.Raise();
    }

    private static ChannelParty ReadParty(PacketReader r) => new(r.ReadLabel(), r.ReadD(), r.ReadD());

    /// <summary>FE:004B  the members of the party asked for: D count, then S name, D object id, D class</summary>
    public static void ShownMembers(PacketReader r, GameSession s)
    {
        r.Refill(s.Channel.ShownMembers, r.ReadD(), 10, r => new ChannelMember(r.ReadS(), r.ReadD(), r.ReadD()));
        s.Channel.Raise();
    }

    /// <summary>FE:005B  one party comes, changes or goes: S leader, D leader's object id, D members, D 1 = is there</summary>
    public static void PartyUpdate(PacketReader r, GameSession s)
    {
        var party = ReadParty(r);
        var there = r.ReadD() == 1;
        s.Channel.Parties.RemoveAll(p => p.LeaderId == party.LeaderId);
        if (there) Limits.Add(s.Channel.Parties, party, Limits.Entries, "联合的队伍");
        s.Channel.Raise();
    }
}
