namespace Zq.State.Olympiad;

public sealed class OlyFighter
{
    /// <summary>Which of the two sides.</summary>
    public int Side;

    public int ObjectId;
    public string Name = "";
    public int ClassId;
    public int Hp, MaxHp, Cp, MaxCp;
    public readonly List<(int SkillId, int Level, int Seconds)> Buffs = [];
}

/// <param name="Stadium">From 0.</param>
/// <param name="State">2 is fought now, others wait.</param>
public readonly record struct OlyMatch(int Stadium, int Kind, int State, string P1, string P2);

public readonly record struct OlyResultRow(string Name, string Clan, int ClanId, int ClassId, int Damage, int Points, int Diff);

/// <param name="Count">How often a hero.</param>
public readonly record struct HeroRow(string Name, int ClassId, string Clan, int ClanCrest, string Ally, int AllyCrest, int Count);

/// <summary>The arena: a match watched or fought, the matches to watch, results and heroes.</summary>
public sealed class OlympiadState : WindowState
{
    /// <summary>0 none, 3 watches.</summary>
    public int Mode;

    public bool Watching => Mode == 3;

    /// <summary>By object id.</summary>
    public readonly Dictionary<int, OlyFighter> Fighters = [];

    public bool MatchEnded;
    public DateTime EndAt;

    public readonly List<OlyMatch> Matches = [];

    /// <summary>A view's window clears its flag when the player closes it.</summary>
    public bool ListOpen, ResultOpen, HeroOpen;

    public bool Tie;
    public string Winner = "";
    public int WinTeam, LoseTeam;
    public readonly List<OlyResultRow> Winners = [];
    public readonly List<OlyResultRow> Losers = [];
    public readonly List<HeroRow> Heroes = [];

    /// <summary>Their gauges and buffs come in any order, so either makes the fighter known.</summary>
    internal OlyFighter Get(int objectId)
    {
        if (!Fighters.TryGetValue(objectId, out var fighter))
            Limits.Remember(Fighters, objectId, fighter = new OlyFighter { ObjectId = objectId }, Limits.Fighters);
        return fighter;
    }
}
