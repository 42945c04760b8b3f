namespace Zq.Boot;

/// <summary>
/// Decides when an attack spell is cast again: as soon as its last cast is over and its cooldown too. When the server shows
/// no cast, it tries a few times more. Times are game seconds.
/// </summary>
internal sealed class AutoRepeat
{
    private const double AfterHit = 0.1, RetryGap = 0.5, CooldownSlack = 0.05;
    private const int MostTries = 4;

    private int _repTries;
    private double _repSentAt, _meCastEnd;

    /// <summary>0 while no cast of the skill was seen since the last request.</summary>
    private double _repCastEnd;

    /// <summary>0 while nothing repeats.</summary>
    public int Skill { get; private set; }

    public int Target { get; private set; }

    public bool Repeats(int skill) => Skill != 0 && Skill == skill;

    /// <summary>After the first request has gone out.</summary>
    public void Start(int skill, int target, double now)
    {
        (Skill, Target) = (skill, target);
        Sent(now, tries: 0);
    }

    public void Cancel() => Skill = 0;

    /// <summary>The player has begun to cast this or any other skill.</summary>
    public void SeeCast(int skill, int hitTimeMs, double now)
    {
        var end = now + hitTimeMs / 1000.0 + AfterHit;
        if (hitTimeMs > 0) _meCastEnd = end;   // a potion or a shot goes off beside the cast that he is at
        if (Repeats(skill)) _repCastEnd = end;
    }

    /// <summary>True when the skill is to be asked for now.</summary>
    public bool Next(double now, double cooldownLeft, bool moving)
    {
        if (Skill == 0) return false;
        var seen = _repCastEnd > 0;
        if (!seen && (moving || now < _meCastEnd)) _repSentAt = now;
        if (now < (seen ? _repCastEnd : _repSentAt + RetryGap)) return false;
        if (cooldownLeft > CooldownSlack || !seen && _repTries >= MostTries)
        {
            Cancel();
            return false;
        }
        Sent(now, seen ? 0 : _repTries + 1);
        return true;
    }

    private void Sent(double now, int tries) => (_repCastEnd, _repSentAt, _repTries) = (0, now, tries);
}
