using System.Diagnostics;

namespace Zq.Engine.Basics;

/// <summary>
/// The clocks of the running frame. The frame loop advances them once a frame; a test replaces
/// <see cref="Source"/> or calls <see cref="Advance"/> itself.
/// </summary>
public static class Time
{
    private static readonly long Start = Stopwatch.GetTimestamp();

    /// <summary>Seconds since the start of the process, not stopped by a hitch.</summary>
    public static Func<double> Source { get; set; } = () => Stopwatch.GetElapsedTime(Start).TotalSeconds;

    public static double RealNow => Source();

    /// <summary>Game time in seconds: the sum of <see cref="Delta"/>.</summary>
    public static double Now { get; private set; }

    /// <summary>Seconds of game time since the last frame: capped, so that a hitch moves nothing through a wall.</summary>
    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }
    public static float LongestDelta { get; set; } = 1 / 3f;
    public static int Frame { get; private set; }

    public static void Advance(float seconds)
    {
        UnscaledDelta = seconds;
        Delta = MathF.Min(seconds, LongestDelta);
        Now += Delta;
        Frame++;
    }
}
