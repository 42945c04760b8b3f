namespace Zq;

internal static class Garbage
{
    /// <summary>
    /// The bytes that the work takes every time: the least of several runs. One run alone may also pay for the runtime's
    /// compiler, or for a pool that a collection has just emptied.
    /// </summary>
    public static long Of(Action work, int times = 1)
    {
        var least = long.MaxValue;
        for (var run = 0; run < 6 && least > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < times; i++) work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
