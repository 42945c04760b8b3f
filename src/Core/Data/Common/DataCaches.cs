namespace Zq.Data.Common;

/// <summary>
/// Tells whoever remembers client data when to forget it. A table is a <see cref="FileTable{T}"/>; a static library registers once:
/// <code>static NpcModels() => DataCaches.Register(all: Forget, misses: Cache.Clear);</code>
/// What is built from files and stays in the scene keeps its <see cref="SourceFiles"/> beside it.
/// </summary>
public static class DataCaches
{
    private static Action? _all, _misses, _ahead;
    private static int _news;
    private static readonly Lock Gate = new();

    /// <param name="all">Forgets and frees all that was read: the next question reads another folder.</param>
    /// <param name="misses">Forgets what was not found; what is in use stays valid.</param>
    /// <param name="ahead">On a worker, before that: reads anew what the pack has replaced.</param>
    public static void Register(Action all, Action? misses = null, Action? ahead = null)
    {
        lock (Gate)
        {
            _all += all;
            _misses += misses;
            _ahead += ahead;
        }
    }

    /// <summary>A pack has been unpacked and will be announced. On a worker.</summary>
    public static void ReadAhead() => _ahead?.Invoke();

    /// <summary>A pack of client data has come while the program runs. On the main thread.</summary>
    public static void PackInstalled()
    {
        Interlocked.Increment(ref _news);
        _misses?.Invoke();
    }

    /// <summary>As in a new run of the program. Nothing that was read may be in use any more.</summary>
    public static void ForgetAll()
    {
        Interlocked.Increment(ref _news);
        _all?.Invoke();
    }

    /// <summary>Tells once after each new pack that a file may be there now. Who wants to hear of later packs only asks once at his start.</summary>
    public struct News
    {
        private int _seen;

        /// <summary>Tells so at the first question too.</summary>
        public static News Unheard => new() { _seen = -1 };

        public readonly bool Waits => Volatile.Read(ref _news) != _seen;

        public bool Arrived()
        {
            var count = Volatile.Read(ref _news);
            if (count == _seen) return false;
            _seen = count;
            return true;
        }
    }
}
