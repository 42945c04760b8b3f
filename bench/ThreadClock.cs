using System.Runtime.InteropServices;

namespace Zq.Bench;

/// <summary>The processor time of the calling thread, which other work on the machine hardly changes.</summary>
internal static partial class ThreadClock
{
    private const int ThreadTime = 3;

    /// <summary>0 where the system doesn't tell.</summary>
    public static double Ms => OperatingSystem.IsLinux() && clock_gettime(ThreadTime, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : 0;

    private struct Timespec
    {
        public long Seconds, Nanoseconds;
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Timespec time);
}
