using Zq.Net.Wire;

namespace Zq.State.Clan;

public static class ClanRequests
{
    private const int PenaltyCommand = 100;

    /// <summary>c:4D  asks for the members</summary>
    public static void RequestMembers(GameSession s) => s.Net.Send(Packet.Op(0x4D).ToArray());

    /// <summary>c:26  invites a player: D object id, D unit 0</summary>
    public static void Invite(GameSession s, int objId) => s.Net.Send(Packet.Op(0x26).D(objId).D(0).ToArray());

    /// <summary>c:27  answers an invitation: D yes</summary>
    public static void Answer(GameSession s, bool yes)
    {
        s.Clan.InviteFrom = null;
        s.Net.Send(Packet.Op(0x27).D(yes ? 1 : 0).ToArray());
    }

    /// <summary>c:28  leaves the clan</summary>
    public static void Leave(GameSession s) => s.Net.Send(Packet.Op(0x28).ToArray());

    /// <summary>D0:0016  asks about a member: D 0, S name</summary>
    public static void MemberInfo(GameSession s, string name)
    {
        s.Clan.HasInfo = false;
        s.Net.Send(Packet.Ex(0x0016).D(0).S(name).ToArray());
    }

    /// <summary>D0:0014  asks for a member's privileges: D 0, S name</summary>
    public static void PowerInfo(GameSession s, string name)
    {
        s.Clan.HasPower = false;
        s.Net.Send(Packet.Ex(0x0014).D(0).S(name).ToArray());
    }

    /// <summary>D0:0017  asks for the wars, once for each side: D 0, D side</summary>
    public static void WarList(GameSession s)
    {
        for (var side = 0; side < 2; side++) s.Net.Send(Packet.Ex(0x0017).D(0).D(side).ToArray());
    }

    /// <summary>D0:0013  asks for the grades. What was known of one's privileges may have been changed since.</summary>
    public static void GradeList(GameSession s)
    {
        s.Clan.HasEditMask = false;
        s.Net.Send(Packet.Ex(0x0013).ToArray());
    }

    /// <summary>c:03  declares war: S clan</summary>
    public static void StartWar(GameSession s, string clan) => s.Net.Send(Packet.Op(0x03).S(clan).ToArray());

    /// <summary>c:05  ends a war: S clan</summary>
    public static void StopWar(GameSession s, string clan) => s.Net.Send(Packet.Op(0x05).S(clan).ToArray());

    /// <summary>c:CC  asks for a grade's privileges, to edit them: D grade, D 1</summary>
    public static void RankPower(GameSession s, int rank)
    {
        s.Clan.EditRank = rank;
        s.Clan.HasEditMask = false;
        s.Clan.Asking.Await(s, "2A");
        s.Net.Send(Packet.Op(0xCC).D(rank).D(1).ToArray());
    }

    /// <summary>c:CC  sets a grade's privileges: D grade, D 2, D mask</summary>
    public static void SetRankPower(GameSession s, int rank, int mask) => s.Net.Send(Packet.Op(0xCC).D(rank).D(2).D(mask).ToArray());

    /// <summary>D0:0015  gives a member another grade: S name, D grade</summary>
    public static void SetGrade(GameSession s, string name, int grade) => s.Net.Send(Packet.Ex(0x0015).S(name).D(grade).ToArray());

    /// <summary>c:0B  gives a member a title: S name, S title</summary>
    public static void SetTitle(GameSession s, string name, string? title) => s.Net.Send(Packet.Op(0x0B).S(name).S(title).ToArray());

    /// <summary>c:42  invites a member into the party: S name, D loot mode 0</summary>
    public static void PartyInvite(GameSession s, string name) => s.Net.Send(Packet.Op(0x42).S(name).D(0).ToArray());

    /// <summary>c:B3  asks for the clan's penalties, which come as a message: D user command</summary>
    public static void Penalty(GameSession s) => s.Net.Send(Packet.Op(0xB3).D(PenaltyCommand).ToArray());

    /// <summary>c:09  takes the crest away: D 0 bytes</summary>
    public static void DeleteCrest(GameSession s) => s.Net.Send(Packet.Op(0x09).D(0).ToArray());

    /// <summary>c:29  expels a member: S name</summary>
    public static void Oust(GameSession s, string name) => s.Net.Send(Packet.Op(0x29).S(name).ToArray());
}
