using Zq.Net.Wire;

namespace Zq.State.Olympiad;

public static class OlympiadPackets
{
    /// <summary>FE:007C  the player enters or leaves an arena: C mode, 0 = leaves</summary>
    public static void Mode(PacketReader r, GameSession s)
    {
        var watched = s.Olympiad.Watching;
        s.Olympiad.Mode = r.ReadC();
        if (watched || s.Olympiad.Mode == 0) s.Olympiad.Fighters.Clear();   // who watches may go from one match to the next
        if (s.Olympiad.Mode == 0) s.Olympiad.ListOpen = false;
        else s.Olympiad.MatchEnded = false;
        s.Olympiad.Raise();
    }

    /// <summary>FE:007A  a fighter: C side, D object id, S name, D class, D hp, D max hp, D cp, D max cp</summary>
    public static void UserInfo(PacketReader r, GameSession s)
    {
        var side = r.ReadC();
        var fighter = s.Olympiad.Get(r.ReadD());
        (fighter.Side, fighter.Name, fighter.ClassId) = (side, r.ReadLabel(), r.ReadD());
        (fighter.Hp, fighter.MaxHp, fighter.Cp, fighter.MaxCp) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        s.World.TellHp(fighter.ObjectId, fighter.Hp, fighter.MaxHp);
        s.Olympiad.Raise();
    }

    /// <summary>FE:007B  a fighter's buffs: D object id, D count, then D skill, H level, D seconds</summary>
    public static void Spelled(PacketReader r, GameSession s)
    {
        var buffs = s.Olympiad.Get(r.ReadD()).Buffs;
        r.Refill(buffs, r.ReadD(), 10, r => (r.ReadD(), r.ReadH(), r.ReadD()));
        s.Olympiad.Raise();
    }

    /// <summary>FE:002D  the match is over</summary>
    public static void MatchEnd(PacketReader r, GameSession s)
    {
        s.Olympiad.MatchEnded = true;
        s.Olympiad.EndAt = Clock.UtcNow;
        s.Olympiad.Raise();
    }

    /// <summary>FE:00D4  D 0 = <see cref="Matches"/>, else <see cref="Result"/></summary>
    public static void Receive(PacketReader r, GameSession s)
    {
        if (r.ReadD() == 0) Matches(r, s);
        else Result(r, s);
    }

    /// <summary>D count, D -, then D stadium, D kind, D state, S x 2 players. A list that is only renewed opens no window.</summary>
    private static void Matches(PacketReader r, GameSession s)
    {
        s.Olympiad.Matches.Clear();
        var count = r.ReadD();
        r.Skip(4);
        r.ReadList(s.Olympiad.Matches, count, 0, r => new OlyMatch(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadS(), r.ReadS()));
        var wasOpen = s.Olympiad.ListOpen;
        s.Olympiad.ListOpen = true;
        s.Olympiad.Raise();
        if (!wasOpen) s.Olympiad.RaiseOpened("奥林匹亚比赛");
    }

    /// <summary>D tie, S winner, D winning team, its rows, D losing team, its rows</summary>
    private static void Result(PacketReader r, GameSession s)
    {
        var olympiad = s.Olympiad;
        (olympiad.Tie, olympiad.Winner, olympiad.WinTeam) = (r.ReadD() != 0, r.ReadS(), r.ReadD());
        Rows(r, olympiad.Winners);
        olympiad.LoseTeam = r.ReadD();
        Rows(r, olympiad.Losers);
        olympiad.ResultOpen = true;
        olympiad.Raise();
        olympiad.RaiseOpened("奥林匹亚结果");
    }

    /// <summary>D count, then S name, S clan, D clan, D class, D damage, D points, D difference</summary>
    private static void Rows(PacketReader r, List<OlyResultRow> into)
    {
        into.Clear();
        r.ReadList(into, r.ReadD(), 0, r => new OlyResultRow(r.ReadS(), r.ReadS(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD()));
    }

    /// <summary>FE:0079  the heroes: D count, then S name, D class, S clan, D its crest, S alliance, D its crest, D how often</summary>
    public static void HeroList(PacketReader r, GameSession s)
    {
        r.Refill(s.Olympiad.Heroes, r.ReadD(), 0, r => new HeroRow(r.ReadS(), r.ReadD(), r.ReadS(), r.ReadD(), r.ReadS(), r.ReadD(), r.ReadD()));
        s.Olympiad.HeroOpen = true;
        s.Olympiad.Raise();
        s.Olympiad.RaiseOpened("英雄名单");
    }
}
