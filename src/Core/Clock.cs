using System.Diagnostics;

namespace Zq;

/// <summary>
/// The clock behind every time stamp: the calendar at the start, carried on by a stopwatch, since the system's clock may be
/// set while somebody plays. A test replaces it for its own flow of calls.
/// </summary>
public static class Clock
{
    private static readonly DateTime Start = DateTime.UtcNow;
    private static readonly long Ticks = Stopwatch.GetTimestamp();
    private static readonly AsyncLocal<Func<DateTime>?> Replacement = new();

    public static DateTime UtcNow => Replacement.Value?.Invoke() ?? Start + Stopwatch.GetElapsedTime(Ticks);

    /// <summary>What is left of so many seconds that began then.</summary>
    public static int Left(int seconds, DateTime since) => Math.Max(0, seconds - (int)Math.Max(0, (UtcNow - since).TotalSeconds));

    /// <summary>Null goes back to the real one.</summary>
    public static void Use(Func<DateTime>? source) => Replacement.Value = source;
}
