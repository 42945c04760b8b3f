using System.Collections;

namespace Zq.World.Map;

/// <summary>
/// Helpers for work that is cut into steps: an iterator that pauses wherever it may be interrupted, and yields a
/// task when it can't go on before that.
/// </summary>
internal static class Steps
{
    /// <summary>Runs all steps now, waiting on this thread for the tasks that they need.</summary>
    public static void RunToEnd(IEnumerator<object?> steps)
    {
        using (steps)
            while (steps.MoveNext())
                if (steps.Current is Task task) Task.WaitAny(task);   // the iterator itself looks at the outcome
    }

    /// <summary>Runs one step, and more as long as the milliseconds last and none has to wait; true when the last one is done.</summary>
    public static bool RunFor(IEnumerator steps, double ms)
    {
        var slice = new Slice();
        slice.Begin();
        while (!Waits(steps))
        {
            if (!steps.MoveNext()) return true;
            if (slice.Ms > ms) break;
        }
        return false;
    }

    /// <summary>Whether the last step ended because something is still under way.</summary>
    public static bool Waits(IEnumerator steps) => steps.Current is Task { IsCompleted: false };
}

/// <summary>The time since the frame's work began.</summary>
internal struct Slice
{
    private long _start;

    /// <summary>The longest slice so far, in milliseconds.</summary>
    public double Longest { get; private set; }

    public void Begin() => _start = System.Diagnostics.Stopwatch.GetTimestamp();
    public readonly double Ms => System.Diagnostics.Stopwatch.GetElapsedTime(_start).TotalMilliseconds;
    public void End() => Longest = Math.Max(Longest, Ms);
    public void Note(double ms) => Longest = Math.Max(Longest, ms);
}
