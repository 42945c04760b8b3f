namespace Zq.State.Map;

/// <summary>The game clock, the period of the seven signs, and where the party's members are.</summary>
public sealed class MapState
{
    private const int MinutesPerDay = 1440;
    private const int DefaultRate = 6;

    private int _minute = -1;
    private int _daysPerDay = DefaultRate;
    private DateTime _at;

    /// <summary>1 and 2 are the two seal periods; any other value is the competition.</summary>
    public int SevenSigns;

    /// <summary>By object id.</summary>
    public readonly Dictionary<int, (int X, int Y, int Z)> PartyPos = [];

    /// <summary>The server has told the time.</summary>
    public bool HasTime => _minute >= 0;

    /// <summary>The minute of the game's day, 0 to 1439, carried on from the server's last word; noon until there is one.</summary>
    public int GameMinute
    {
        get
        {
            if (!HasTime) return 720;
            var seconds = (Clock.UtcNow - _at).TotalSeconds;
            var minute = (seconds * _daysPerDay * MinutesPerDay / 86400 + _minute) % MinutesPerDay;
            // Never negative, whatever the clock.
            return (int)(minute + MinutesPerDay) % MinutesPerDay;
        }
    }

    /// <param name="minute">Of the game's day.</param>
    /// <param name="daysPerDay">Game days in a real one.</param>
    public void SetTime(int minute, int daysPerDay)
    {
        _minute = minute;
        _daysPerDay = daysPerDay > 0 ? daysPerDay : DefaultRate;
        _at = Clock.UtcNow;
    }
}
