using Zq.Net.Wire;

namespace Zq.State.Party;

public static class PartyPackets
{
    /// <summary>
    /// 4E  the whole party: D leader, D loot mode, D count, then D object id, S name, stats, D -, D race, D -, D -, D summon,
    /// and only with a summon D its template id + 1000000, D -, S name, D hp, D max hp, D mp, D max mp, D level
    /// </summary>
    public static void All(PacketReader r, GameSession s)
    {
        s.Party.LeaderId = r.ReadD();
        s.Party.Distribution = r.ReadD();
        var count = r.ReadD();
        Limits.Check(count, Limits.Fighters, "队员");
        r.Refill(s.Party.Members, count, 0, ReadMember);
        s.Party.Members.RemoveAll(m => m.ObjectId == s.World.Me?.ObjectId);
        foreach (var member in s.Party.Members)
        {
            s.World.TellHp(member.ObjectId, member.Hp, member.MaxHp);
            s.World.TellHp(member.PetObjectId, member.PetHp, member.PetMaxHp);
        }
        s.Party.RaiseChanged();
    }

    private static PartyMember ReadMember(PacketReader r)
    {
        var m = new PartyMember { ObjectId = r.ReadD(), Name = r.ReadLabel() };
        PartyState.ReadStats(r, m);
        r.Skip(4);
        m.Race = r.ReadD();
        r.Skip(8);
        m.PetObjectId = r.ReadD();
        if (m.PetObjectId == 0) return m;
        m.PetNpcId = r.ReadD() - 1000000;
        r.Skip(4);
        m.PetName = r.ReadLabel();
        (m.PetHp, m.PetMaxHp, m.PetMp, m.PetMaxMp) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        m.PetLevel = r.ReadD();
        return m;
    }

    /// <summary>4F  a member joins: D leader, D loot mode, D object id, S name, stats</summary>
    public static void Add(PacketReader r, GameSession s)
    {
        s.Party.LeaderId = r.ReadD();
        s.Party.Distribution = r.ReadD();
        var id = r.ReadD();
        var member = s.Party.Find(id);
        if (member is null) Limits.Add(s.Party.Members, member = new PartyMember { ObjectId = id }, Limits.Fighters, "队员");
        member.Name = r.ReadLabel();
        PartyState.ReadStats(r, member);
        s.World.TellHp(id, member.Hp, member.MaxHp);
        if (s.World.Me?.ObjectId == id) s.Party.Members.Remove(member);
        s.Party.RaiseChanged();
    }

    /// <summary>50  the party is over</summary>
    public static void DeleteAll(PacketReader r, GameSession s)
    {
        s.Party.Members.Clear();
        s.Party.LeaderId = 0;
        s.Party.RaiseChanged();
    }

    /// <summary>51  a member has left: D object id. It may go to them all, and so to the one who has left.</summary>
    public static void Delete(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        s.Party.Members.RemoveAll(m => m.ObjectId == id || id == s.World.Me?.ObjectId);
        s.Party.RaiseChanged();
    }

    /// <summary>52  a member's gauges: D object id, S name, stats</summary>
    public static void Update(PacketReader r, GameSession s)
    {
        var member = s.Party.Find(r.ReadD()) ?? new PartyMember();
        member.Name = r.ReadLabel();
        PartyState.ReadStats(r, member);
        s.World.TellHp(member.ObjectId, member.Hp, member.MaxHp);
        s.Party.RaiseChanged();
    }

    /// <summary>39  an invitation: S who invites, D loot mode</summary>
    public static void Ask(PacketReader r, GameSession s)
    {
        var who = r.ReadS();
        r.Skip(4);
        s.Party.RaiseInvited(who);
    }
}
