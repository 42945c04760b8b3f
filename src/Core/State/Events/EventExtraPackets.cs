using Zq.Net.Wire;

namespace Zq.State.Events;

public static class EventExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("E3", MonsterRace);
        s.Bind("FB", SsqStatus);
        s.Bind("FE:000F", MatchMessage);
        s.Bind("FE:007E", PvpRecord);
        s.Bind("FE:007F", PvpScore);
        s.Bind("FE:0089", CcState);
        s.Bind("FE:008A", CcPoints);
        s.Bind("FE:008B", CcRetired);
        s.Bind("FE:0097", Cube);
        s.Bind("FE:0098", CubeState);
        s.Bind("FE:00BC", BrEvent);
        s.Bind("FE:00BD", BrTop);
        s.Bind("FE:008F", Birthday);
        s.Bind("FE:0034", BossRecord);
        s.Bind("FE:00A1", SeedMap);
        s.Bind("FE:0093", Wards);
        s.Bind("FE:0016", Agits);
        s.Bind("FD", AgitDeco);
        s.Bind("FE:00C2", ClientEffect);
    }

    /// <summary>
    /// E3  the monster race: D, D, D count, then D object id, D template id + 1000000, D x, D y, D z of the start, D x, D y,
    /// D z of the end, F height, F radius, D -, 20 speeds, D -, D -
    /// </summary>
    public static void MonsterRace(PacketReader r, GameSession s)
    {
        (s.EventExtra.RaceA, s.EventExtra.RaceB) = (r.ReadD(), r.ReadD());
        var count = r.ReadD();
        s.EventExtra.Race.Clear();
        r.ReadList(s.EventExtra.Race, count, 80, static r =>
        {
            var runner = new RaceMonster
            {
                ObjectId = r.ReadD(),
                NpcId = r.ReadD() - 1000000,
                StartX = r.ReadD(),
                StartY = r.ReadD(),
                StartZ = r.ReadD(),
                EndX = r.ReadD(),
                EndY = r.ReadD(),
                EndZ = r.ReadD(),
                Height = r.ReadF(),
                Radius = r.ReadF(),
            };
            r.Skip(4);
            runner.Speeds = r.ReadB(20);
            r.Skip(8);
            return runner;
        });
        s.EventExtra.Raise();
    }

    /// <summary>
    /// FB  dusk against dawn: C page, C period, and on page 1 D cycle, D message, D its end, C own side, C own seal, Q stones,
    /// Q money, then for dusk and for dawn Q stones, Q festival, Q total, C percent
    /// </summary>
    public static void SsqStatus(PacketReader r, GameSession s)
    {
        var state = s.EventExtra;
        (state.SsqPage, state.SsqPeriod) = (r.ReadC(), r.ReadC());
        if (state.SsqPage == 1)
        {
            (state.SsqCycle, state.SsqMsgPeriod, state.SsqMsgUntil) = (r.ReadD(), r.ReadD(), r.ReadD());
            (state.SsqMyCabal, state.SsqMySeal) = (r.ReadC(), r.ReadC());
            (state.SsqStones, state.SsqAdena) = (r.ReadQ(), r.ReadQ());
            (state.DuskStone, state.DuskFestival, state.DuskTotal, state.DuskPct) = (r.ReadQ(), r.ReadQ(), r.ReadQ(), r.ReadC());
            (state.DawnStone, state.DawnFestival, state.DawnTotal, state.DawnPct) = (r.ReadQ(), r.ReadQ(), r.ReadQ(), r.ReadC());
        }
        else state.SsqPages[state.SsqPage] = Rest(r);
        state.Raise();
    }

    /// <summary>FE:000F  a message of a match: C type, S text</summary>
    public static void MatchMessage(PacketReader r, GameSession s)
    {
        s.EventExtra.MatchMsgType = r.ReadC();
        s.EventExtra.MatchMsg = r.ReadS();
        s.EventExtra.Raise();
    }

    /// <summary>FE:007E  a match's record: D type, D winner, D -, D kills of blue, D of red, then blue's and red's members</summary>
    public static void PvpRecord(PacketReader r, GameSession s)
    {
        s.EventExtra.PvpType = r.ReadD();
        s.EventExtra.PvpWinner = r.ReadD();
        r.Skip(4);
        s.EventExtra.PvpBlueKills = r.ReadD();
        s.EventExtra.PvpRedKills = r.ReadD();
        ReadTeam(r, s.EventExtra.PvpBlue);
        ReadTeam(r, s.EventExtra.PvpRed);
        s.EventExtra.Raise();
    }

    /// <summary>D count, then S name, D kills, D deaths</summary>
    private static void ReadTeam(PacketReader r, List<PvpMember> team)
    {
        var count = r.ReadD();
        team.Clear();
        r.ReadList(team, count, 10, static r => new PvpMember(r.ReadS(), r.ReadD(), r.ReadD()));
    }

    /// <summary>FE:007F  a match's score: D kills of red, D of blue (the record has them the other way round)</summary>
    public static void PvpScore(PacketReader r, GameSession s)
    {
        s.EventExtra.PvpRedKills = r.ReadD();
        s.EventExtra.PvpBlueKills = r.ReadD();
        s.EventExtra.Raise();
    }

    /// <summary>FE:0089  a contest for points: D state, D count, then S name, D points</summary>
    public static void CcState(PacketReader r, GameSession s)
    {
        s.EventExtra.CcState = r.ReadD();
        var count = r.ReadD();
        s.EventExtra.CcRecord.Clear();
        r.ReadList(s.EventExtra.CcRecord, count, 6, static r => (r.ReadS(), r.ReadD()));
        s.EventExtra.Raise();
    }

    /// <summary>FE:008A  the player's points in it: D points</summary>
    public static void CcPoints(PacketReader r, GameSession s)
    {
        s.EventExtra.CcMyPoints = r.ReadD();
        s.EventExtra.Raise();
    }

    /// <summary>FE:008B  the player is out of it: no fields</summary>
    public static void CcRetired(PacketReader r, GameSession s) => s.EventExtra.RaiseRetired();

    /// <summary>FE:0097  an event's data: D number, the rest</summary>
    public static void Cube(PacketReader r, GameSession s)
    {
        (s.EventExtra.CubeSub, s.EventExtra.CubeData) = (r.ReadD(), Rest(r));
        s.EventExtra.Raise();
    }

    /// <summary>FE:0098  the same event's state: D number, the rest</summary>
    public static void CubeState(PacketReader r, GameSession s)
    {
        (s.EventExtra.CubeStateSub, s.EventExtra.CubeState) = (r.ReadD(), Rest(r));
        s.EventExtra.Raise();
    }

    /// <summary>FE:00BC  announces an event: D id, D state, D x 5 parameters, S text, S text</summary>
    public static void BrEvent(PacketReader r, GameSession s)
    {
        s.EventExtra.BrEventId = r.ReadD();
        s.EventExtra.BrEventState = r.ReadD();
        for (var i = 0; i < 5; i++) s.EventExtra.BrParams[i] = r.ReadD();
        s.EventExtra.BrText1 = r.ReadS();
        s.EventExtra.BrText2 = r.ReadS();
        s.EventExtra.Raise();
    }

    /// <summary>FE:00BD  an event's ranking: D event, D day, D count, D best, D own</summary>
    public static void BrTop(PacketReader r, GameSession s)
    {
        s.EventExtra.TopEvent = r.ReadD();
        s.EventExtra.TopDay = r.ReadD();
        s.EventExtra.TopCount = r.ReadD();
        s.EventExtra.TopBest = r.ReadD();
        s.EventExtra.TopMine = r.ReadD();
        s.EventExtra.Raise();
    }

    /// <summary>FE:008F  the character's birthday: no fields</summary>
    public static void Birthday(PacketReader r, GameSession s) => s.EventExtra.RaiseBirthday();

    /// <summary>FE:0034  points for great monsters: D rank, D points, D count, then D NPC, D points, D -</summary>
    public static void BossRecord(PacketReader r, GameSession s)
    {
        s.EventExtra.BossRank = r.ReadD();
        s.EventExtra.BossPoints = r.ReadD();
        var count = r.ReadD();
        s.EventExtra.BossRecord.Clear();
        r.ReadList(s.EventExtra.BossRecord, count, 12, static r =>
        {
            var row = (r.ReadD(), r.ReadD());
            r.Skip(4);
            return row;
        });
        s.EventExtra.Raise();
    }

    /// <summary>FE:00A1  the seed map: D count, then D, D, D, D</summary>
    public static void SeedMap(PacketReader r, GameSession s) => ReadMap(r, s, s.EventExtra.SeedMap);

    /// <summary>FE:0093  the wards: the same</summary>
    public static void Wards(PacketReader r, GameSession s) => ReadMap(r, s, s.EventExtra.Wards);

    private static void ReadMap(PacketReader r, GameSession s, List<MapEntry> map)
    {
        var count = r.ReadD();
        map.Clear();
        r.ReadList(map, count, 16, static r => new MapEntry(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD()));
        s.EventExtra.Raise();
    }

    /// <summary>FE:0016  the clan halls: D count, then D id, S clan, S its leader, D type</summary>
    public static void Agits(PacketReader r, GameSession s)
    {
        var count = r.ReadD();
        s.EventExtra.Agits.Clear();
        r.ReadList(s.EventExtra.Agits, count, 8, static r => new AgitInfo(r.ReadD(), r.ReadS(), r.ReadS(), r.ReadD()));
        s.EventExtra.Raise();
    }

    /// <summary>FD  a clan hall's decoration: D id, the rest</summary>
    public static void AgitDeco(PacketReader r, GameSession s)
    {
        (s.EventExtra.AgitDecoId, s.EventExtra.AgitDeco) = (r.ReadD(), Rest(r));
        s.EventExtra.Raise();
    }

    /// <summary>FE:00C2  an effect for an object: D, D, D value</summary>
    public static void ClientEffect(PacketReader r, GameSession s)
    {
        Limits.Remember(s.EventExtra.ClientEffects, (r.ReadD(), r.ReadD()), r.ReadD());
        s.EventExtra.Raise();
    }

    private static byte[] Rest(PacketReader r) => r.ReadB(r.Remaining);
}
