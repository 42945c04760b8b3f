using Zq.Net.Wire;

namespace Zq.State.Clan;

public static class ClanPackets
{
    /// <summary>
    /// 5A  the members of the clan (flag and unit 0) or of a sub-unit: D flag, D clan, D unit, S name, S leader, D crest, D level,
    /// D castle, D hideout, D fortress, D rank, D reputation, D -, D -, D alliance, S its name, D -, D at war, D -, D count,
    /// then S name, D level, D class, D sex, D race, D object id while online, D -
    /// </summary>
    public static void All(PacketReader r, GameSession s)
    {
        var clan = s.Clan;
        var (flag, id, unit, name, leader) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadS(), r.ReadS());
        var (crest, level, castle, hideout, fort, rank, reputation) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(8);
        var (ally, allyName) = (r.ReadD(), r.ReadS());
        r.Skip(4);
        var atWar = r.ReadD() != 0;
        r.Skip(4);
        var count = r.ReadD();

        if (flag == 0 && unit == 0)
        {
            s.ClanExtra.Keep(clan.ClanId = id);
            (clan.Name, clan.Leader, clan.AllyName) = (name, leader, allyName);
            (clan.CrestId, clan.Level, clan.Reputation, clan.AllyId) = (crest, level, reputation, ally);
            (clan.CastleId, clan.HideoutId, clan.FortId, clan.Rank, clan.AtWar) = (castle, hideout, fort, rank, atWar);
            clan.Members.RemoveAll(m => m.PledgeType == 0);
        }
        r.ReadList(count, 0, r =>
        {
            var member = new ClanMember { PledgeType = unit, Name = r.ReadLabel(), Level = r.ReadD(), ClassId = r.ReadD() };
            (member.Sex, member.Race, member.OnlineId) = (r.ReadD(), r.ReadD(), r.ReadD());
            r.Skip(4);
            if (clan.Find(member.Name) is { } old) clan.Members.Remove(old);
            Limits.Add(clan.Members, member, Limits.People, "血盟成员");
        });
        clan.RaiseChanged();
    }

    /// <summary>5B  a member changes: S name, D level, D class, D sex, D race, D object id while online, D unit (only then)</summary>
    public static void Update(PacketReader r, GameSession s)
    {
        var member = FindOrAdd(s.Clan, r.ReadLabel());
        (member.Level, member.ClassId, member.Sex, member.Race, member.OnlineId) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        var unit = r.ReadD();
        if (member.Online) member.PledgeType = unit;
        s.Clan.RaiseChanged();
    }

    /// <summary>5C  a member joins: S name, D level, D class, D -, D -, D object id while online, D unit</summary>
    public static void Add(PacketReader r, GameSession s)
    {
        var member = FindOrAdd(s.Clan, r.ReadLabel());
        (member.Level, member.ClassId) = (r.ReadD(), r.ReadD());
        r.Skip(8);
        (member.OnlineId, member.PledgeType) = (r.ReadD(), r.ReadD());
        s.Clan.RaiseChanged();
    }

    private static ClanMember FindOrAdd(ClanState clan, string name)
    {
        var member = clan.Find(name);
        if (member is null) Limits.Add(clan.Members, member = new ClanMember { Name = name }, Limits.People, "血盟成员");
        return member;
    }

    /// <summary>5D  a member has left: S name</summary>
    public static void Delete(PacketReader r, GameSession s)
    {
        if (s.Clan.Find(r.ReadLabel()) is { } member) s.Clan.Members.Remove(member);
        s.Clan.RaiseChanged();
    }

    /// <summary>88  the player is in no clan any more</summary>
    public static void DeleteAll(PacketReader r, GameSession s)
    {
        s.Clan.Clear();
        s.Clan.RaiseChanged();
    }

    /// <summary>
    /// 8E  the clan changes: D clan, D crest, D level, D castle, D hideout, D fortress, D rank, D reputation, D -, D -, D alliance,
    /// S its name, D -, D at war, and what follows does not matter. Also comes for other clans.
    /// </summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var clan = s.Clan;
        var id = r.ReadD();
        if (clan.InClan && clan.ClanId != id) return;
        s.ClanExtra.Keep(clan.ClanId = id);
        (clan.CrestId, clan.Level, clan.CastleId, clan.HideoutId, clan.FortId) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (clan.Rank, clan.Reputation) = (r.ReadD(), r.ReadD());
        r.Skip(8);
        (clan.AllyId, clan.AllyName) = (r.ReadD(), r.ReadS());
        r.Skip(4);
        clan.AtWar = r.ReadD() != 0;
        clan.RaiseChanged();
    }

    /// <summary>2C  an invitation into a clan: D -, then texts; the last that is not empty names the clan</summary>
    public static void Ask(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var from = r.ReadS();
        try
        {
            while (r.Remaining >= 2)
                if (r.ReadS() is { Length: > 0 } text) from = text;
        }
        catch (FormatException)
        {
            // A text cut short: the one before it serves.
        }
        s.Clan.InviteFrom = from;
        s.Clan.RaiseChanged();
    }

    /// <summary>2D  the player is in a clan: D clan; c:4D asks for its members</summary>
    public static void Joined(PacketReader r, GameSession s)
    {
        s.ClanExtra.Keep(s.Clan.ClanId = r.ReadD());
        ClanRequests.RequestMembers(s);
        s.Clan.RaiseChanged();
    }

    /// <summary>FE:003E  the member asked about: D unit, S name, S title, D grade, S name of the unit, S sponsor</summary>
    public static void MemberInfo(PacketReader r, GameSession s)
    {
        var clan = s.Clan;
        (clan.InfoPledgeType, clan.InfoName, clan.InfoTitle) = (r.ReadD(), r.ReadS(), r.ReadS());
        (clan.InfoGrade, clan.InfoUnit, clan.InfoSponsor) = (r.ReadD(), r.ReadS(), r.ReadS());
        clan.HasInfo = true;
        clan.RaiseChanged();
    }

    /// <summary>FE:003D  a member's privileges: D grade, S name, D mask</summary>
    public static void PowerInfo(PacketReader r, GameSession s)
    {
        (s.Clan.PowerGrade, s.Clan.PowerName, s.Clan.PowerMask) = (r.ReadD(), r.ReadS(), r.ReadD());
        s.Clan.HasPower = true;
        s.Clan.RaiseChanged();
    }

    /// <summary>FE:003F  clan wars: D 1 = declared on this clan, else by it, D -, D count, then S clan, D -, D -</summary>
    public static void WarList(PacketReader r, GameSession s)
    {
        var wars = s.Clan.Wars[r.ReadD() == 1 ? 1 : 0];
        r.Skip(4);
        r.Refill(wars, r.ReadD(), 0, r =>
        {
            var name = r.ReadS();
            r.Skip(8);
            return name;
        });
        s.Clan.RaiseChanged();
    }

    /// <summary>FE:003C  the grades: D count, then D grade, D members</summary>
    public static void GradeList(PacketReader r, GameSession s)
    {
        r.Refill(s.Clan.Grades, r.ReadD(), 0, r => (r.ReadD(), r.ReadD()));
        s.Clan.RaiseChanged();
    }

    /// <summary>2A  the privileges of the grade asked for: D -, D -, D mask. It doesn't say which grade: the last answer holds.</summary>
    public static void ManagePower(PacketReader r, GameSession s)
    {
        r.Skip(8);
        s.Clan.EditMask = r.ReadD();
        s.Clan.HasEditMask = true;
        s.Clan.RaiseChanged();
    }
}
