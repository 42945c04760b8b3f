using Zq.Net.Wire;

namespace Zq.State.Clan;

public static class ClanExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("63", WarDeclared);
        s.Bind("65", WarStopped);
        s.Bind("67", WarSurrendered);
        s.Bind("6A", PledgeCrest, unasked: true);
        s.Bind("AF", AllyCrest, unasked: true);
        s.Bind("FE:001B", LargeCrest, unasked: true);
        s.Bind("89", ClanName, unasked: true);
        s.Bind("B5", AllyInfo);
        s.Bind("CD", ClanIds, unasked: true);
        s.Bind("FE:003A", Skills);
        s.Bind("FE:003B", SkillAdded);
        s.Bind("FE:0076", SubPledgeSkillAdded);
        s.Bind("FE:0040", SubPledge);
    }

    /// <summary>63  a clan declares war: S who, S on whom</summary>
    public static void WarDeclared(PacketReader r, GameSession s) => s.ClanExtra.RaiseWar($"{r.ReadS()} 向 {r.ReadS()} 宣战");

    /// <summary>65  a clan ends a war: S with whom, S who</summary>
    public static void WarStopped(PacketReader r, GameSession s)
    {
        var (other, who) = (r.ReadS(), r.ReadS());
        s.ClanExtra.RaiseWar($"{who} 与 {other} 停战");
    }

    /// <summary>67  a clan surrenders: S to whom, S who</summary>
    public static void WarSurrendered(PacketReader r, GameSession s)
    {
        var (other, who) = (r.ReadS(), r.ReadS());
        s.ClanExtra.RaiseWar($"{who} 向 {other} 投降");
    }

    /// <summary>6A  a clan's crest: D id, D length, bytes</summary>
    public static void PledgeCrest(PacketReader r, GameSession s) => Crest(r, s, s.ClanExtra.PledgeCrests);

    /// <summary>AF  an alliance's crest: D id, D length, bytes</summary>
    public static void AllyCrest(PacketReader r, GameSession s) => Crest(r, s, s.ClanExtra.AllyCrests);

    /// <summary>FE:001B  a clan's large crest: D -, D id, D length, bytes</summary>
    public static void LargeCrest(PacketReader r, GameSession s)
    {
        r.Skip(4);
        Crest(r, s, s.ClanExtra.LargeCrests);
    }

    private static void Crest(PacketReader r, GameSession s, Dictionary<int, byte[]> into)
    {
        var (id, length) = (r.ReadD(), r.ReadD());
        if (length < 0 || length > r.Remaining) length = 0;
        Limits.Check(length, Limits.CrestBytes, "徽章的字节");
        Limits.Remember(into, id, r.ReadB(length), Limits.Crests);
        s.ClanExtra.RaiseCrest(id);
    }

    /// <summary>89  a clan's name: D clan, S name, S alliance</summary>
    public static void ClanName(PacketReader r, GameSession s)
    {
        Limits.Remember(s.ClanExtra.ClanNames, r.ReadD(), (r.ReadLabel(), r.ReadLabel()));
        s.ClanExtra.Raise();
    }

    /// <summary>
    /// B5  the alliance: S name, D members, D online, S leading clan, S leader, D count, then S clan, D -, D level, S leader,
    /// D members, D online
    /// </summary>
    public static void AllyInfo(PacketReader r, GameSession s)
    {
        var extra = s.ClanExtra;
        (extra.AllyName, extra.AllyTotal, extra.AllyOnline) = (r.ReadS(), r.ReadD(), r.ReadD());
        (extra.AllyLeaderClan, extra.AllyLeader) = (r.ReadS(), r.ReadS());
        r.Refill(extra.AllyClans, r.ReadD(), 6, r =>
        {
            var (name, _, level, leader) = (r.ReadS(), r.ReadD(), r.ReadD(), r.ReadS());
            return new AllyClan(name, leader, level, r.ReadD(), r.ReadD());
        });
        extra.Raise();
    }

    /// <summary>CD  D leader, D clan, D crest, D alliance, D its crest</summary>
    public static void ClanIds(PacketReader r, GameSession s)
    {
        var extra = s.ClanExtra;
        (extra.LeaderId, extra.ClanId, extra.CrestId, extra.AllyId, extra.AllyCrestId) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        extra.Raise();
    }

    /// <summary>FE:003A  the clan's skills: D count, D count for units, then D skill, D level; then D unit, D skill, D level</summary>
    public static void Skills(PacketReader r, GameSession s)
    {
        var (count, forUnits) = (r.ReadD(), r.ReadD());
        s.ClanExtra.Skills.Clear();
        r.ReadList(s.ClanExtra.Skills, count, 8, r => new ClanSkill(-1, r.ReadD(), r.ReadD()));
        r.ReadList(s.ClanExtra.Skills, forUnits, 12, r => new ClanSkill(r.ReadD(), r.ReadD(), r.ReadD()));
        s.ClanExtra.Raise();
    }

    /// <summary>FE:003B  a new skill of the clan: D skill, D level</summary>
    public static void SkillAdded(PacketReader r, GameSession s) => Put(s, new ClanSkill(-1, r.ReadD(), r.ReadD()));

    /// <summary>FE:0076  a new skill of a unit: D unit, D skill, D level</summary>
    public static void SubPledgeSkillAdded(PacketReader r, GameSession s) => Put(s, new ClanSkill(r.ReadD(), r.ReadD(), r.ReadD()));

    private static void Put(GameSession s, ClanSkill skill)
    {
        s.ClanExtra.Skills.RemoveAll(old => old.SubType == skill.SubType && old.SkillId == skill.SkillId);
        Limits.Add(s.ClanExtra.Skills, skill, Limits.Entries, "血盟技能");
        s.ClanExtra.Raise();
    }

    /// <summary>FE:0040  a unit: D -, D unit, S name, S leader</summary>
    public static void SubPledge(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var unit = new SubPledgeInfo(r.ReadD(), r.ReadLabel(), r.ReadLabel());
        s.ClanExtra.SubPledges.RemoveAll(old => old.Id == unit.Id);
        Limits.Add(s.ClanExtra.SubPledges, unit, Limits.Parts, "血盟的部队");
        s.ClanExtra.Raise();
    }
}
