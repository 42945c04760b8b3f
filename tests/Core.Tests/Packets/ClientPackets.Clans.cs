/*
 * Pairs clan, siege, olympiad and world info requests with the packets they must send.
 * ClientPackets.Rows finds the arrays by reflection through their type Request[], so a new private
 * static array joins the test without being registered. A row's name is its array and index, which
 * means that inserting a row renames those after it. The lambdas run only when ClientPacketTests
 * calls Send, each with its own session.
 */
using Zq.State.Clan;
using Zq.State.Olympiad;
using Zq.State.Siege;
using Zq.State.WorldInfo;

namespace Zq.Core.Tests.Packets;

public static partial class ClientPackets
{
    /// <summary>
    /// Several requests share a key and differ in a later field: CC carries 1 to ask for the power
    /// of a rank and 2 to set it, with the new value behind. WarList sends two packets, 0 first and
    /// then 1, and their order counts. A null title must still be written, as an empty text, or the
    /// packet would lack its last field.
    /// </summary>
    private static readonly Request[] Clans =
    [
        new(ClanRequests.RequestMembers, "4D"),
        new(s => ClanRequests.Invite(s, 7), "26 D=7 D=0"),
        new(s => ClanRequests.Answer(s, false), "27 D=0"),
        new(ClanRequests.Leave, "28"),
        new(s => ClanRequests.MemberInfo(s, "小友"), "D0:0016 D=0 S=小友"),
        new(s => ClanRequests.PowerInfo(s, "小友"), "D0:0014 D=0 S=小友"),
        new(ClanRequests.WarList, "D0:0017 D=0 D=0", "D0:0017 D=0 D=1"),
        new(ClanRequests.GradeList, "D0:0013"),
        new(s => ClanRequests.StartWar(s, "听潮"), "03 S=听潮"),
        new(s => ClanRequests.StopWar(s, "听潮"), "05 S=听潮"),
        new(s => ClanRequests.RankPower(s, 3), "CC D=3 D=1"),
        new(s => ClanRequests.SetRankPower(s, 3, 6), "CC D=3 D=2 D=6"),
        new(s => ClanRequests.SetGrade(s, "小友", 3), "D0:0015 S=小友 D=3"),
        new(s => ClanRequests.SetTitle(s, "小友", null), "0B S=小友 S="),
        new(s => ClanRequests.PartyInvite(s, "小友"), "42 S=小友 D=0"),
        new(ClanRequests.Penalty, "B3 D=100"),
        new(ClanRequests.DeleteCrest, "09 D=0"),
        new(s => ClanRequests.Oust(s, "小友"), "29 S=小友"),

        new(s => ClanExtraRequests.PledgeCrest(s, 5), "67 D=5"),
        new(s => ClanExtraRequests.AllyCrest(s, 5), "92 D=5"),
        new(s => ClanExtraRequests.LargeCrest(s, 5), "D0:0010 D=5"),
        new(ClanExtraRequests.AllyInfo, "2E"),
        new(s => ClanExtraRequests.PledgeInfo(s, 5), "65 D=5"),
        new(s => ClanExtraRequests.StartWar(s, "听潮"), "03 S=听潮"),
        new(s => ClanExtraRequests.StopWar(s, "听潮"), "05 S=听潮"),
        new(s => ClanExtraRequests.SurrenderWar(s, "听潮"), "07 S=听潮"),
    ];

    /// <summary>
    /// Flags travel as D fields of 1 or 0, in the order of the parameters. Watch takes an index
    /// from 0 but the command counts from 1, so index 0 becomes field=1. Load sends two packets,
    /// the second being the same as that of DominionInfo.
    /// </summary>
    private static readonly Request[] Contests =
    [
        new(s => SiegeRequests.Attackers(s, 3), "AB D=3"),
        new(s => SiegeRequests.Defenders(s, 3), "AC D=3"),
        new(s => SiegeRequests.Join(s, 3, attacker: true, join: false), "AD D=3 D=1 D=0"),
        new(s => SiegeRequests.Approve(s, 3, 9, ok: true), "AE D=3 D=9 D=1"),
        new(s => SiegeRequests.SetTime(s, 3, 1000), "AF D=3 D=1000"),
        new(SiegeRequests.AllCastles, "D0:003C"),
        new(SiegeRequests.AllForts, "D0:003D"),
        new(SiegeRequests.FortSiege, "D0:003F"),
        new(s => SiegeRequests.FortMap(s, 101), "D0:0048 D=101"),
        new(s => SiegeRequests.JoinDominion(s, 83, asClan: false, join: true), "D0:0057 D=83 D=0 D=1"),
        new(SiegeRequests.DominionInfo, "D0:0058"),

        new(OlympiadRequests.MatchList, "D0:002E"),
        new(OlympiadRequests.EndObserve, "D0:0029"),
        new(s => OlympiadRequests.Watch(s, 0), "23 S=_olympiad?command=move_op_field&field=1"),
        new(WorldInfoRequests.Load, "D0:002B", "D0:0058"),
    ];
}
