namespace Zq.Actor.Presence;

/// <summary>A sequence of clips fitted to the time of a cast. All times are seconds from the cast's beginning.</summary>
/// <param name="Seconds">How long each step plays.</param>
/// <param name="Speed">Of the steps that are not stretched.</param>
/// <param name="Release">The end of the held step; −1 without one.</param>
/// <param name="Shot">When the skill leaves the caster.</param>
public readonly record struct CastPlan(float[] Seconds, float Speed, float Release, float Shot)
{
    /// <summary>Without a held step the clips end this long before the hit.</summary>
    private const float OrigTail = 0.2f;

    /// <summary>The held step ends this long before the hit.</summary>
    private const float OrigLaunchEarly = 0.4f;

    /// <summary>How far into the step after the held one the shot leaves.</summary>
    private const float OrigShotFrame = 0.33f;

    private const float UsualCastSpeed = 333;

    public float End => Seconds.Sum();

    /// <summary>When the effect of casting ends.</summary>
    public float FxStop => Release >= 0 ? Release : Shot;

    /// <param name="lengths">Of each step's clip; 0 for a step without one.</param>
    public static CastPlan Fit(float[] lengths, int hold, float hitTime, int castSpeed)
    {
        var slowest = castSpeed > 0 ? MathF.Max(0.2f, castSpeed / UsualCastSpeed) : 1;
        return hold >= 0 && hold < lengths.Length ? Held(lengths, hold, hitTime, slowest) : Even(lengths, hitTime, slowest);
    }

    private static CastPlan Held(float[] lengths, int hold, float hitTime, float slowest)
    {
        var due = MathF.Max(0, hitTime - OrigLaunchEarly);
        var natural = lengths[..(hold + 1)].Sum();
        var hurried = natural / slowest > due && due > 0.01f;
        var speed = hurried ? natural / due : slowest;
        var seconds = Array.ConvertAll(lengths, length => length / speed);
        var before = seconds[..hold].Sum();
        if (!hurried) seconds[hold] = MathF.Max(seconds[hold], due - before);
        var release = before + seconds[hold];
        return new CastPlan(seconds, speed, release, release + OrigShotFrame / speed);
    }

    private static CastPlan Even(float[] lengths, float hitTime, float speed)
    {
        var (available, natural) = (MathF.Max(0.1f, hitTime - OrigTail), lengths.Sum());
        var seconds = natural > 0 ? Array.ConvertAll(lengths, length => length * available / natural) : lengths;
        return new CastPlan(seconds, speed, -1, 0.55f * seconds.Sum());
    }
}
